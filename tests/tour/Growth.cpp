#include "Tour.h"

using NewGrowthTour = Tour<GameTest>;
IN_EACH_LANGUAGE(NewGrowthTour);

TEST_P(NewGrowthTour, WithEmptyPockets) {
    OpenTabs({{"OrvanInfo/Button/Level", "NewLevel"},
              {"OrvanInfo/Button/Enhance", "NewEnhance"},
              {"OrvanInfo/Button/Skill", "NewSkills"}});
    OpenTabs({{"BottomUI/Button/ButtonQuest", "NewQuests"}, {"BottomUI/Button/ButtonFriend", "NewPartners"}});
    Open("UnitList/ScrollView/Table/PF_Unit", "NewPartner");
    OpenTabs({{"UnitPopup/Button/ButtonChange", "NewPartnerChange"},
              {"UnitPopup/Button/ButtonGoodBye", "NewPartnerRelease"}});
}

struct GrowthTour : Tour<> {
    static constexpr int archer = 111001, turtle = 121001;
    static inline const std::string enhance = "UnitList/UnitPopup/Enhance/";

    /// Changes the hero on the device only, which is enough to look at the screen.
    void SetOrvan(int enhancements, int evolutions) {
        Data().p_orvan->orvan_enhance = enhancements;
        Data().p_orvan->orvan_evolution = evolutions;
        ::Post(ORVAN_ENHANCE_UP, nullptr);
        Tap("OrvanInfo/Button/Enhance");
    }
    void OpenPartner(int unit_id) {
        if (IsShown("UnitList/UnitPopup")) PressBack();
        const auto& units = Data().r_unit_list;
        const auto index = std::ranges::find(units, unit_id, &Model::r_unit::unit_id) - units.begin();
        Tap(*At("UnitList/ScrollView/Table").Child(int(index)));
    }
};
IN_EACH_LANGUAGE(GrowthTour);

TEST_P(GrowthTour, Orvan) {
    constexpr auto skills = "OrvanInfo/Skill/Bottom/ScrollView/Grid";
    OpenTabs({{"OrvanInfo/Button/Level", "Level"},
              {"OrvanInfo/Button/Enhance", "Enhance"},
              {"OrvanInfo/Button/Skill", "Skills"}});
    Tap("Skill/Top/LevelUpHundred");
    for (const int skill : {0, 1}) Tap(*Row(skills, skill).Find("UpButton"));
    Data().p_orvan_skill_list.Find(261002)->skill_level = 1000; // its highest
    Tap("OrvanInfo/Button/Skill");
    CheckScreen("SkillsLearned");
    ASSERT_TRUE(CanTap(*Row(skills, RowCount(skills) - 1).Find("UpButton"))); // scrolls down to it
    CheckScreen("SkillsLocked");

    SetOrvan(40, 3);
    CheckScreen("Evolution");
    SetOrvan(95, 9);
    CheckScreen("LastEnhancements");
    SetOrvan(100, 9);
    CheckScreen("LastEvolution");
}

TEST_P(GrowthTour, Quests) {
    OpenTabs({{"BottomUI/Button/ButtonOrvan", "Level"}, {"BottomUI/Button/ButtonQuest", "Quests"}});
    Tap("Quest/Button/100UpButton");
    Tap("UI/Quest/SceneUpDown");
    Play(0.5);
    CheckScreen("QuestsDrawnUp");
}

TEST_P(GrowthTour, Partners) {
    Tap("BottomUI/Button/ButtonFriend");
    OpenTabs(
        {{"UnitList/Button/ButtonDeffence", "Defenders"}, {"UnitList/Button/ButtonAttack", "Attackers"}});
    OpenPartner(archer);
    OpenTabs({{"UnitPopup/Button/ButtonEnhance", "Partner"},
              {"UnitPopup/Button/ButtonGoodBye", "PartnerRelease"},
              {"UnitPopup/Button/ButtonChange", "PartnerChange"}});
    constexpr int highestAttacker = 117001;
    OpenPartner(highestAttacker);
    CheckScreen("PartnerAtTheTop");
    Tap("UnitPopup/Button/ButtonEnhance");
    CheckScreen("PartnerNotOwned");
}

TEST_P(GrowthTour, LinkAndDetail) {
    Data().p_unit_list.Find(turtle)->enhance_lv = 100;
    ChangeAccount([](Server::Account& account) {
        account.FindOrAddRow("p_unit", {{"unit_id", turtle}})["enhance_lv"] = 100;
    });
    Tap("BottomUI/Button/ButtonFriend");
    Tap("UnitList/Button/ButtonDeffence");
    OpenPartner(turtle);
    CheckScreen("PartnerAwaitsLink");
    Open(enhance + "Unit/ButtonLink", "Link");
    Tap(enhance + "Link/ButtonLink");
    Play(1.5);
    CheckScreen("PartnerLinked");
    Open(enhance + "Unit", "PartnerDetail");
    Tap("AnchorBottom/btnVoice");
    Tap("AnchorBottom/Voice/table/Greet");
    CheckScreen("PartnerVoices");
}
