#include "AllCalls.h"

using Server::Json;

static void PrepareGrowth(Server::Account& account) {
    account.FindOrAddRow(
        "p_unit", {{"unit_id", 111002}, {"enhance_lv", 100}, {"link", 0}, {"is_join", 0}, {"amount", 9}});
    account.FindOrAddRow("p_treasure", {{"treasure_id", 721001}, {"level", 1}});
    account.FindOrAddRow("p_ancient_equip", {{"ancient_equip_id", 741101}, {"amount", 9}, {"enhance_lv", 1}});
    account.SingleRow("p_account")["player_level"] = 210; // for an artifact's first advance
    account.FindOrAddRow(
        "p_artifact",
        {{"artifact_id", 731001}, {"artifact_level", 1}, {"artifact_upgrade", 0}, {"amount", 9}});
    account["p_artifact_store"][0]["artifact_id"] = 731001;
    Json& equip = account.FindOrAddRow("p_equip", {{"equip_id", 753101}, {"rare", 3}});
    equip.update({{"equip_effect1", 271040}, {"equip_effect2", 271041}, {"equip_effect3", 271072}});
    for (const char* level : {"equip_effect1_level", "equip_effect2_level", "equip_effect3_level"})
        equip[level] = 10;
    account.FindOrAddRow("p_equip_remodeling",
                         {{"equip_remodeling_id", 761005}, {"equip_remodeling_level", 1}});
    account.SetItem(Item::Dia, 100'000);
    account.SetItem(Item::HighElixir, 100'000);
}

static const CallRows growth(
    "Growth", PrepareGrowth,
    {
        CallRow("api/Orvan/OrvanLevelUpEX", CALL(OrvanLevelUp(1, 2, 900, end)))
            .Changes("gold p_orvan r_orvan_level_cost r_orvan_stat"),
        CallRow("api/Orvan/OrvanEnhanceEX", CALL(OrvanEnhance(0, 5, end))).Changes("p_item p_orvan"),
        CallRow("api/Orvan/OrvanEvolutionEX", CALL(OrvanEvolution(0, 5, 6, end))).Changes("p_item p_orvan"),
        CallRow("api/Orvan/OrvanSkillLevelUpEX", CALL(OrvanSkillLevelUp(261001, 1, 5, 0, end)))
            .Changes("elixir p_orvan_skill"),
        CallRow("api/Quest/QuestLevelUpEX", CALL(QuestLevelUp(331001, 1, 10, 900, end)))
            .Changes("gold p_quest r_quest_cost")
            .AlsoIfRefused(),

        CallRow("api/Unit/UnitJoinEX", CALL(UnitJoin(111002, end))).Changes("p_unit").AlsoIfRefused(),
        CallRow("api/Unit/UnitEnhanceEX", CALL(UnitEnhance(111001, 5, 6, 1, end)))
            .CallsBackWith("1 record", "-7 record", "0 none")
            .Changes("p_item p_unit")
            .AlsoIfRefused(),
        CallRow("api/Unit/UnitLinkEX", CALL(UnitLink(111002, 5, 6, end)))
            .CallsBackWith("1 record", "-7 record", "0 none")
            .Changes("p_item p_unit")
            .AlsoIfRefused(),
        CallRow("api/Unit/UnitChangeEX", CALL(UnitChange(111002, 2, 5, end)))
            .CallsBackWith("1 record", "-7 record", "0 none")
            .Changes("p_item p_unit")
            .AlsoIfRefused(),
        CallRow("api/Unit/UnitGoodbyeEX", CALL(UnitGoodbye(111002, 2, 5, end)))
            .CallsBackWith("1 record", "-7 record", "0 none")
            .Changes("p_item p_unit")
            .AlsoIfRefused(),

        CallRow("api/Relics/BuyTreasureEX", CALL(BuyTreasure(5, end)))
            .CallsBackWith("1 record", "-7 none", "0 none")
            .Changes("p_item p_treasure r_treasure_cost"),
        CallRow("api/Relics/TreasureLevelUpEX", CALL(TreasureLevelUp(721001, 1, 2, 5, 1, end)))
            .CallsBackWith("1 1", "-7 1", "0 0")
            .Changes("p_item p_treasure r_treasure_cost")
            .AlsoIfRefused(),
        CallRow("api/Relics/AncientEquipLevelUpEX", CALL(AncientEquipLevelUp(741101, 1, 2, 5, 1, end)))
            .CallsBackWith("1 1", "-7 1", "0 0")
            .Changes("p_ancient_equip p_item")
            .AlsoIfRefused(),

        CallRow("api/Artifact/BuyArtifactEX", CALL(BuyArtifact(end)))
            .CallsBackWith("1 record", "-7 none", "0 none")
            .Changes("p_artifact p_item"),
        CallRow("api/Artifact/ArtifactLevelUpEX", CALL(ArtifactLevelUp(731001, 1, 2, 0, 0, 5, 1, end)))
            .Changes("p_artifact p_item")
            .AlsoIfRefused(),
        CallRow("api/Artifact/ArtifactAdvanceUpEX", CALL(ArtifactAdvanceUp(731001, end)))
            .Changes("p_artifact p_item")
            .AlsoIfRefused(),
        CallRow("api/Artifact/ChangeArtifactEX", CALL(ChangeArtifact(731001, 731002, 2, end)))
            .CallsBackWith("1 record", "-7 none", "0 none")
            .Changes("p_artifact"),
        CallRow("api/Artifact/BuyArtifactStoreEX", CALL(BuyArtifactStore(731001, end)))
            .CallsBackWith("1", "-7", "-99")
            .Changes("p_artifact p_artifact_store")
            .AlsoIfRefused(),

        CallRow("api/Costume/BuyCostumeEX", CALL(BuyCostume(100012, 5, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_costume p_item"),
        CallRow("api/Costume/CostumeEnhanceEX", CALL(CostumeEnhance(100011, 1, 2, Item::Elixir, 5, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("elixir p_costume"),
        CallRow("api/Costume/CostumeWearEX", CALL(CostumeWear(110011, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_costume"),

        CallRow("api/Equip/BuyEquipEX", CALL(BuyEquip(751101, 5, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_equip p_item serverTime"),
        CallRow("api/Equip/EquipEffectLevelUpEX", CALL(EquipEffectLevelUp(753101, 271041, 10, 5, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_equip p_equip_memorystone p_item"),
        CallRow("api/Equip/EquipLimitBreakEX", CALL(EquipLimitBreak(753101, 5, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_equip p_item"),
        CallRow("api/Equip/BuyEquipRemodelingEX", CALL(BuyEquipRemodeling(761006, 5, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_equip_remodeling p_item"),
        CallRow("api/Equip/EquipRemodelingLevelUpEX", CALL(EquipRemodelingLevelUp(761005, 5, 1, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_equip_remodeling p_item"),
        CallRow("api/Equip/GetMemoryStoneEX", CALL(GetMemoryStone(5, end)))
            .CallsBackWith("1", "-7", "-1")
            .Changes("p_equip_memorystone p_item serverTime"),
    });
