#include "RewardsTest.h"

#include "commerce/mission/TutorialRules.h"
#include "core/Lookup.h"
#include "engine/Clock.h"
#include "growth/quest/QuestCtr.h"
#include "growth/unit/UnitRules.h"

#include <ranges>

/// A new player who does what the guide says, on the game's own screens.
struct TutorialJourneyTest : RewardsTest {
    static constexpr auto complete = "TutorialInfoCtr/Complete", claim = "api/Mission/TutorialRewardEX";
    static constexpr int beforeFirst = 891000;
    /// Whether all that the player has is gone before each reward, on nothing that the guide asks for.
    bool spendsAtOnce = false;

    /// Taps a button if that is possible now, and doesn't wait for it otherwise.
    void TapIfPossible(Object& button) {
        if (CanTap(button)) Tap(button);
    }
    void TapIfPossible(std::string_view path) { TapIfPossible(At(path)); }
    /// Opens a tab, after closing whatever is open: a first defeat opens the event shop.
    void OpenTab(const std::string& name) {
        LeavePopups();
        Tap("BottomUI/Button/Button" + name);
    }
    void LeavePopups() {
        for (int left = 40; left > 0 && !IsAllClosed(); --left) PressBack();
    }

    // ---- one try at each kind of mission

    void RaiseQuests() {
        OpenTab("Quest");
        for (QuestCtr* quest : At("UI/Quest").GetInChildren<QuestCtr>() | std::views::reverse) {
            Object& button = *quest->object().Find("ButtonLevelUp");
            if (button.Get<Sprite>()->SpriteName() == "btn_up_on") TapIfPossible(button);
        }
    }
    void OpenHeroTab(const std::string& tab) {
        OpenTab("Orvan");
        TapIfPossible("OrvanInfo/Button/" + tab);
    }
    /// Buys levels: first for income, then for the hero.
    void GrowStronger() {
        RaiseQuests();
        OpenHeroTab("Level");
        TapIfPossible("OrvanInfo/Level/LevelUp/LevelUpButton_Max");
    }
    /// Grows stronger, and challenges the boss again if it has won. Only a mission that asks for a stage is
    /// worth that.
    void Advance() {
        GrowStronger();
        if (Data().p_stage->boss_kill == 0) TapIfPossible("TopRightInfo/ButtonRetreat");
    }
    void Draw(const std::string& offer) {
        TapIfPossible("Gacha/" + offer);
        if (IsShown("PF_CommonYesNo")) SayYes();
        Play(5);
        for (int left = 10; left > 0 && IsShown("ItemGetPopUp"); --left) PressBack();
    }
    void Summon() {
        Tap("TopRightInfo/ButtonGacha");
        Tap("Gacha/Button/ButtonAttacker");
        const bool hasTickets = Balance(Item::UnitTicket) >= 10;
        Draw(std::string("AttackerSummon/Summon/Ten/") + (hasTickets ? "ButtonTicket" : "ButtonDia"));
    }
    /// Leaves only gold, of which more comes in all the time.
    void SpendAll() {
        Sync(); // else the elixir of the last kills would come back
        for (const int item : {Item::Dia, Item::Elixir, Item::Essence, Item::MemoryStone, Item::UnitTicket})
            SetBalance(item, 0);
    }
    /// Taps the button on a tab of the popup of an attacker: the owned one for which `score` is highest.
    void TapForBestAttacker(const std::string& tab,
                            BigInteger (*score)(const Model::r_unit&, const Model::p_unit&)) {
        const auto rank = [=](const auto& unit) -> std::optional<BigInteger> {
            const auto owned = Data().p_unit_list.Find(unit->unit_id);
            return owned && unit->unit_class == 1 ? std::optional(score(*unit, *owned)) : std::nullopt;
        };
        const auto& units = Data().r_unit_list;
        OpenTab("Friend");
        Tap(*At("UnitList/ScrollView/Table")
                 .Child(int(std::ranges::max_element(units, {}, rank) - units.begin())));
        Tap("UnitList/UnitPopup/Button/Button" + tab);
        TapIfPossible("UnitPopup/" + tab + "/Button" + tab);
    }
    /// Enhances the cheapest attacker: whether the stones suffice for another depends on luck.
    void EnhanceAttacker() {
        TapForBestAttacker("Enhance", [](auto& unit, auto& owned) -> BigInteger {
            return 0 - EnhancePrice(unit, &owned).cost;
        });
    }
    /// Summons first if possible: whoever has neither copies nor stones gets them by the guide's tickets.
    void ChangeAttacker() {
        if (Balance(Item::UnitTicket) >= 10) Summon();
        TapForBestAttacker("Change", [](auto&, auto& owned) -> BigInteger { return owned.amount; });
        // The popup offers to convert all copies, for which the stones may not suffice. One always can be
        // paid.
        Tap(*At("UnitPopup/Change/Count").Child(0));
        TapIfPossible("UnitPopup/Change/ButtonChange");
    }
    void RaiseAnimaRise() {
        OpenHeroTab("Skill");
        TapIfPossible(*Row("OrvanInfo/Skill/Bottom/ScrollView/Grid", 0).Find("UpButton"));
    }
    void EnhanceHero() {
        OpenHeroTab("Enhance");
        TapIfPossible("OrvanInfo/Enhance/Evolution/ButtonEvolution");
        TapIfPossible("OrvanInfo/Enhance/Enhance/ButtonEnhance");
        Play(2);
    }
    void BuyJewel() {
        OpenTab("Ooparts");
        TapIfPossible("Relics/Jewel/Bottom/JewelBG/BuyButton");
        if (IsShown("PF_CommonYesNo")) SayYes();
        Play(3);
    }
    void RaiseJewel() {
        OpenTab("Ooparts");
        TapIfPossible(*Row("Relics/Jewel/Bottom/ScrollView/Grid", 0).Find("UpButton"));
    }

    void TryMission(State::TUTORIAL kind) {
        using Kind = State::TUTORIAL;
        using Me = TutorialJourneyTest;
        static const std::map<Kind, void (Me::*)()> ways = {
            {Kind::MONSTER_KILL, &Me::GrowStronger},
            {Kind::QUEST_LEVEL_UP, &Me::RaiseQuests},
            {Kind::ATTACK_ANIMA_SUMMON, &Me::Summon},
            {Kind::ATTACK_ANIMA_ENHANCE, &Me::EnhanceAttacker},
            {Kind::ORVAN_LEVEL_UP, &Me::GrowStronger},
            {Kind::STAGE, &Me::Advance},
            {Kind::ANIMARISE_SKILL_LEVEL_UP, &Me::RaiseAnimaRise},
            {Kind::ORVAN_ENHANCE, &Me::EnhanceHero},
            {Kind::TREASURE_GET, &Me::BuyJewel},
            {Kind::ANIMA_CHANGE, &Me::ChangeAttacker},
            {Kind::TREASURE_ENHANCE, &Me::RaiseJewel},
        };
        (this->*ways.at(kind))();
        LeavePopups();
        Play(1);
    }

    // ---- the way through

    void Finish(int step) {
        constexpr double timeout = 10 * 60; // seconds of play without progress
        const int id = beforeFirst + step;
        ASSERT_EQ(CurrentTutorialMission()->tutorial_mission_id, id);
        // No drops: progress must not depend on luck, and a drop during a claim would look like a reward.
        for (const auto& rate : Data().r_drop_rate_list) rate->drop_rate = 0;
        std::string reached;
        for (double end = 0; !IsShown(complete); TryMission(*QuestType(id))) {
            const std::string count = TextOf("TutorialInfoCtr/Progress/LabelCount");
            if (std::exchange(reached, count) != count) end = Clock::RealTime() + timeout;
            ASSERT_LT(Clock::RealTime(), end) << "stuck at " << count;
        }
        const auto mission =
            FindOne(Data().r_tutorial_mission_list, &Model::r_tutorial_mission::tutorial_mission_id, id);
        const auto withoutIncome = [&] { return Balance(mission->reward) - Data().Gained(mission->reward); };
        LeavePopups();
        if (spendsAtOnce) SpendAll();
        const BigInteger before = withoutIncome();
        Tap(complete);
        Play(1);
        EXPECT_EQ(withoutIncome() - before, mission->reward_count);
        EXPECT_EQ(RequestCount(claim), step);
    }

    /// Plays for a minute without the server: the tutorial's reports wait, and the battle goes on.
    void GoWithoutServer() {
        SetFault("api/Common/verifyNetworkStateEX", lost);
        Play(60);
        SetFault("api/Common/verifyNetworkStateEX", works);
        Play(10);
        LeavePopups();
    }
};

/// Takes over an hour of the game's time.
TEST_F(TutorialJourneyTest, AllMissions) {
    for (int step = 1; step <= 80; ++step) {
        SCOPED_TRACE("mission " + std::to_string(step));
        if (step == 1) GoWithoutServer();
        if (step == 3) {
            Sync();
            Restart();
            LeavePopups();
        }
        ASSERT_NO_FATAL_FAILURE(Finish(step));
    }
    EXPECT_FALSE(IsShown(complete) || IsShown("TutorialInfoCtr/Progress"));
}

TEST_F(TutorialJourneyTest, WhoeverSpendsEverythingAtOnceIsNotHeldUp) {
    spendsAtOnce = true;
    for (int step = 1; step <= 80; ++step) {
        SCOPED_TRACE("mission " + std::to_string(step));
        ASSERT_NO_FATAL_FAILURE(Finish(step));
    }
}
