#include "Tour.h"

#include "core/state/Message.h"
#include "shell/UIManager.h"
#include "shell/popups/ItemGetPopUpCtr.h"

using Server::Json;

/// A grown player, who can be given any gear between two logins.
struct GearTour : Tour<> {
    static inline const std::string equip = "OrvanEquip/Equip/", artifact = "Relics/Artifact/",
                                    ancient = "Relics/Ancient/";

    void ReturnWith(const std::function<void(Server::Account&)>& change) {
        ChangeAccount(change);
        Restart();
    }
    void TapInRow(const std::string& list, int row, const char* path) { Tap(*Row(list, row).Find(path)); }
    void CheckQuestion(const std::string& name) {
        CheckScreen(name);
        SayNo();
    }
    void CheckReveal(const std::string& buyButton, const std::string& name) {
        Tap(buyButton);
        CheckScreen(name + "Question");
        SayYes();
        Play(2.5);
        CheckScreen(name + "Reveal");
        PressBack();
    }
};
IN_EACH_LANGUAGE(GearTour);

TEST_P(GearTour, Costumes) {
    const std::string list = "Costume/ScrollView/Table";
    ReturnWith([](Server::Account& account) {
        for (const auto& [id, level] : {std::pair{100012, 640}, {100013, 1000}, {100021, 12}, {100029, 1}})
            account.FindOrAddRow("p_costume", {{"costume_id", id}, {"costume_level", level}, {"wear", 0}});
    });
    SetBalance(Item::Dia, 1500);
    Tap("BottomUI/Button/ButtonEquip");
    OpenTabs({{"OrvanEquip/Button/Equip", "EquipForSale"}, {"OrvanEquip/Button/Costume", "Costumes"}});
    Tap("Costume/Top/LevelUpHundred");
    TapInRow(list, 1, "ButtonHighElixirEnhance");
    CheckQuestion("CostumeQuestion");
    TapInRow(list, 3, "ButtonView");
    CheckScreen("CostumePreview");
    PressBack();
    TapInRow(list, 6, "ButtonRaidCoinEnhance");
    CheckQuestion("CostumeRaidQuestion");
    CheckScreen("CostumesBelow");
}

TEST_P(GearTour, Equipment) {
    ReturnWith([](Server::Account& account) {
        const struct {
            int id, rare, level;
        } pieces[] = {{752101, 9, 100}, {753101, 5, 6}, {754101, 3, 4}, {755101, 8, 72}};
        for (const auto& [id, rare, level] : pieces) {
            const Json& reference = Server::GetRow(account.content["r_equip"], "equip_id", id);
            Json& own = account.FindOrAddRow("p_equip", {{"equip_id", id}, {"rare", rare}});
            for (const std::string slot : {"equip_effect1", "equip_effect2", "equip_effect3"}) {
                own[slot] = reference.at(slot);
                own[slot + "_level"] = level;
            }
        }
        for (const auto& [id, level] : {std::pair{761003, 100}, {761005, 37}})
            account.FindOrAddRow("p_equip_remodeling",
                                 {{"equip_remodeling_id", id}, {"equip_remodeling_level", level}});
    });
    const std::string pieces = equip + "Equip/ScrollView/Table";
    Tap("BottomUI/Button/ButtonEquip");
    Tap(equip + "Skill/LimitBreak/UpButton");
    CheckQuestion("EquipQuestion");
    Tap(equip + "Top/ButtonFix");
    CheckScreen("RemodelingLocked");
    for (int piece = 1; piece < RowCount(pieces); ++piece) {
        Tap(Row(pieces, piece));
        CheckScreen("Remodeling" + std::to_string(piece));
        Tap(equip + "Top/ButtonEnhance");
        CheckScreen("Equip" + std::to_string(piece));
        Tap(equip + "Top/ButtonFix");
    }
    Tap(Row(pieces, 2));
    Tap(equip + "Skill/LimitBreak/UpButton");
    CheckQuestion("LimitBreakQuestion");
}

TEST_P(GearTour, Jewels) {
    ReturnWith([](Server::Account& account) {
        account["p_treasure"][0]["level"] = 1000;
        for (int id = 721004; id < 721014; ++id)
            account.FindOrAddRow("p_treasure", {{"treasure_id", id}, {"level", 250}});
    });
    Tap("BottomUI/Button/ButtonOoparts");
    OpenTabs({{"Relics/Button/Artifact", "ArtifactsNone"},
              {"Relics/Button/Ancient", "Ancient"},
              {"Relics/Button/Jewel", "Jewels"}});
    CheckReveal("Jewel/Bottom/JewelBG/BuyButton", "Jewel");
    SetBalance(Item::HighElixir, 0);
    Tap("Jewel/Top/LevelUpHundred");
    Tap("Relics/SceneUpDown");
    TapInRow("Jewel/Bottom/ScrollView/Grid", 13, "UpButton");
    CheckScreen("JewelsRaised");
}

TEST_P(GearTour, Artifacts) {
    ReturnWith([](Server::Account& account) {
        for (int i = 0; i < 7; ++i)
            account.FindOrAddRow("p_artifact", {{"artifact_id", 731001 + i},
                                                {"artifact_level", i == 4 ? 500 : 90 + 100 * (i % 5)},
                                                {"artifact_upgrade", i % 5},
                                                {"amount", 12 - 2 * i}});
    });
    const std::string list = artifact + "Bottom/ScrollView/Grid";
    Tap("BottomUI/Button/ButtonOoparts");
    Tap("Relics/Button/Artifact");
    CheckScreen("Artifacts");
    Open(list + "/PF_Artifact/ButtonEnhance", "ArtifactLevelUp");
    PressBack();
    Open(list + "/PF_Artifact/ButtonAdvancement", "ArtifactAdvanceTooEarly");
    PressBack();
    Data().p_account->player_level = 270;
    Sync();
    TapInRow(list, 3, "ButtonAdvancement");
    Tap(artifact + "AdvanceUp/AdvanceButton");
    CheckScreen("ArtifactAdvanceQuestion");
    SayYes();
    Play(1);
    CheckScreen("ArtifactAdvanced");
    PressBack();
    Tap("Relics/SceneUpDown");
    CheckScreen("ArtifactsRaised");
    CheckReveal(artifact + "Bottom/JewelBG/BuyButton", "Artifact");

    const std::string change = artifact + "ArtifactChangePopup/";
    Open(artifact + "Bottom/JewelBG/ChangeButton", "ArtifactChange");
    Tap(Row(change + "ScrollView/Grid", 0));
    Tap(change + "ReplaceTab");
    Tap(Row(change + "ScrollView/Grid", 7));
    CheckScreen("ArtifactChangeChosen");
}

TEST_P(GearTour, ArtifactStore) {
    Tap("BottomUI/Button/ButtonOoparts");
    Tap("Relics/Button/Artifact");
    Open(artifact + "Bottom/JewelBG/StoreButton", "ArtifactStore");
    TapInRow(artifact + "Store/ScrollView/Grid", 0, "BuyButton");
    CheckScreen("ArtifactStoreQuestion");
    for (const auto& slot : Data().p_artifact_store_list) slot->sold_out = 1;
    PressBack();
    PressBack();
    Tap(artifact + "Bottom/JewelBG/StoreButton");
    CheckScreen("ArtifactStoreSoldOut");
    PressBack();

    Data().contents_open_check->ancient_equip_open = 0;
    Tap("Relics/Button/Ancient");
    CheckScreen("RelicsOutOfService");
}

TEST_P(GearTour, AncientEquipment) {
    const std::string sets = ancient + "Bottom/ScrollView/Grid";
    for (const auto& piece : Data().p_ancient_equip_list)
        piece->enhance_lv = 30 + piece->ancient_equip_id % 7;
    Tap("BottomUI/Button/ButtonOoparts");
    Tap("Relics/Button/Ancient");
    Tap("Relics/SceneUpDown");
    CheckScreen("AncientRaised");
    Open(ancient + "Bottom/EquipBG/InfoButton", "AncientPower");
    PressBack();
    for (int set = 0; set < RowCount(sets); ++set) {
        TapInRow(sets, set, "InfoButton");
        CheckScreen("AncientSet" + std::to_string(set));
        PressBack();
    }
    Tap(*Row(sets, 0).Find("Grid")->Child(0));
    Tap(ancient + "LevelUp/TenButton");
    CheckScreen("AncientLevelUp");
}

TEST_P(GearTour, Inventory) {
    const std::string grid = "Inventory/Popup/ScrollView/Grid";
    Open("TopRightInfo/ButtonInventory", "Inventory");
    OpenTabs({{"MenuTap/Resource", "InventoryResources"}, {"MenuTap/Box", "InventoryBoxes"}});
    TapInRow(grid, 0, "Background");
    CheckScreen("InventoryTicket");
    Tap("Inventory/Detail/Button/OKButton");
    Play(1);
    CheckScreen("InventoryTicketUsed");
    Ui().itemGetPopUpCtr->Close();

    Tap("MenuTap/All");
    TapInRow(grid, 0, "Background");
    CheckScreen("InventoryResource");
    PressBack();
    const auto longest = std::ranges::max(Data().r_item_list, {}, [](const auto& item) {
        return Data().item_list.Has(item->item_id) ? Message::GetMessage(item->item_explaination_tk).size()
                                                   : 0;
    });
    SetBalance(longest->item_id, 1);
    Tap("Popup/Fileter");
    TapInRow(grid, 0, "Background");
    CheckScreen("InventoryLongestText");
}

using NewGearTour = Tour<GameTest>;
IN_EACH_LANGUAGE(NewGearTour);

TEST_P(NewGearTour, NothingYet) {
    Tap("BottomUI/Button/ButtonOoparts");
    OpenTabs({{"Relics/Button/Jewel", "JewelsNone"},
              {"Relics/Button/Artifact", "ArtifactsLocked"},
              {"Relics/Button/Ancient", "AncientNone"}});
    for (const auto& [id, item] : Data().item_list) SetBalance(id, 0);
    Tap("TopRightInfo/ButtonInventory");
    CheckScreen("InventoryEmpty");
}
