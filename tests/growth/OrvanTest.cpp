/*
 * Tests the hero's level tab, above all its four buttons for 1, 10, 100 and as many levels as
 * possible. Gold and stats are set in the game's data and announced by events, after which the
 * tests read prices, sprites and texts from the screen. A purchase goes through the server: the
 * gold stays until the reply comes, and the button can't be touched in the meantime. Several tests
 * use that button state to tell when a request has ended.
 */
#include "GrowthTest.h"

using testing::ElementsAre;

struct OrvanTest : GrowthTest {
    const std::string buttons = "OrvanInfo/Level/LevelUp/LevelUpButton_";

    OrvanTest() {
        for (const auto& [id, quest] : data.r_quest_cost_list)
            quest->reward = 0; // so no gold comes in by itself
        Post(ORVAN_INFO_UPDATE2);
    }
    // Gives one text for each button, such as "+10 5023" for levels and price, or "max" where the
    // button is hidden because its levels would pass the highest one.
    std::vector<std::string> Offers() {
        std::vector<std::string> offers;
        for (const char* name : {"1", "10", "100", "Max"})
            offers.push_back(IsShown(buttons + name) ? TextOf(buttons + name + "/LabelLevel") + " " +
                                                           TextOf(buttons + name + "/LabelGold")
                                                     : "max");
        return offers;
    }
    // The sprite tells whether the gold is enough. A button that is off still shows its offer.
    bool IsOn(const std::string& button) {
        return World::Find(buttons + button)->Get<Sprite>()->SpriteName() == "btn_on_version3";
    }
};

TEST_F(OrvanTest, EachButtonTellsThePriceOfItsLevels) {
    // One gold short of ten levels, so "Max" offers nine and the button for ten is off. At 5023
    // both offer ten.
    SetGold(5022);
    EXPECT_THAT(Offers(), ElementsAre("+1 400", "+10 5023", "+100 1.024b", "+9 4405"));
    EXPECT_TRUE(IsOn("1"));
    EXPECT_FALSE(IsOn("10"));
    SetGold(5023);
    EXPECT_TRUE(IsOn("10")) << "exactly the price";
    EXPECT_THAT(Offers()[3], "+10 5023");
    // With too little gold for even one level, "Max" still names the next level and its price but
    // is off.
    SetGold(399);
    Post(GUILD_TREASURE_UPDATE);
    EXPECT_THAT(Offers()[3], "+1 400");
    EXPECT_FALSE(IsOn("Max"));

    // The cost is divided by 1.25, which gives 320. Taking a quarter off would give 300.
    Give(State::OPTION::ORVAN_LEVEL_UP_COST_DOWN, 25);
    EXPECT_THAT(Offers()[0], "+1 320");
    // The gold would pay for far more, but one purchase is limited to 1000 levels.
    SetGold(BigInteger::FromText("1" + std::string(100, '0')));
    EXPECT_TRUE(Offers()[3].starts_with("+1000 ")) << Offers()[3];
}

TEST_F(OrvanTest, NoButtonLeadsPastTheHighestLevel) {
    SetGold(BigInteger::FromText("1" + std::string(100, '0')));
    // Five levels are left, so "Max" stops at five and the button for ten disappears rather than
    // offering fewer.
    data.p_orvan->orvan_level = data.r_orvan_level->max_level - 5;
    Post(ORVAN_INFO_UPDATE, {hero});
    EXPECT_TRUE(Offers()[3].starts_with("+5 "));
    EXPECT_EQ(Offers()[1], "max");
    Give(State::OPTION::ORVAN_MAX_LEVEL_UP, 5);
    Post(GUILD_TREASURE_UPDATE);
    EXPECT_TRUE(Offers()[3].starts_with("+10 "));
    EXPECT_NE(Offers()[1], "max");
    // The stat can't raise the limit without end: option_max_level caps it, so the five levels
    // left grow by that number and not by 10,000.
    Give(State::OPTION::ORVAN_MAX_LEVEL_UP, 10'000);
    Post(GUILD_TREASURE_UPDATE);
    EXPECT_TRUE(Offers()[3].starts_with("+" + std::to_string(5 + data.r_orvan_level->option_max_level)));
    data.p_orvan->orvan_level = data.r_orvan_level->max_level + data.r_orvan_level->option_max_level;
    Post(ORVAN_INFO_UPDATE, {hero});
    EXPECT_THAT(Offers(), ElementsAre("max", "max", "max", "max"));
}

// The gold goes down when the reply arrives, not at the tap. The second tap must not buy ten more
// levels: 6000 - 5023 leaves 977, and level 1 becomes 11.
TEST_F(OrvanTest, ALevelUpIsPaidOnceTheServerHasAgreed) {
    SetGold(6000);
    Listen({CONSUM_GOLD_EFFECT, ORVAN_LEVEL_UP, TUTORIAL_CHECK});
    Tap(buttons + "10");
    EXPECT_EQ(Gold(), 6000);
    Tap(buttons + "10"); // does nothing while the request runs
    ASSERT_TRUE(WaitUntil([&] { return Gold() < 6000; }));
    EXPECT_EQ(Gold(), 977);
    EXPECT_EQ(data.p_orvan->orvan_level, 11);
    EXPECT_THAT(events, ElementsAre(CONSUM_GOLD_EFFECT, ORVAN_LEVEL_UP, TUTORIAL_CHECK));

    // The 977 pay for one level, and what remains is too little for the next.
    Tap(buttons + "Max");
    ASSERT_TRUE(WaitUntil([&] { return Gold() < 977; }));
    EXPECT_EQ(data.p_orvan->orvan_level, 12);
    Tap(buttons + "1"); // too expensive
    // Nothing is expected to happen, so there is no change to wait for; the frames give a wrong
    // purchase time to show.
    Frames(60);
    EXPECT_EQ(data.p_orvan->orvan_level, 12);
}

TEST_F(OrvanTest, ALostOrRefusedRequestCostsNothingAndCanBeTriedAgain) {
    SetGold(1000);
    const auto button = World::Find(buttons + "1")->Get<TouchArea>();
    // The last round has no fault. The check at its top proves that the lost and the refused
    // request cost nothing, and one level for 400 then leaves 600.
    for (const Server::Fault& fault : {Server::Fault{.isRequestLost = true}, {.refusal = -3}, {}}) {
        EXPECT_EQ(Gold(), 1000);
        server->host->SetFault("api/Orvan/OrvanLevelUpEX", fault);
        Tap(buttons + "1");
        EXPECT_FALSE(button->Touchable());
        ASSERT_TRUE(WaitUntil([&] { return button->Touchable(); }));
    }
    EXPECT_EQ(Gold(), 600);
}

/// Purchases that overlap, or whose reply gets lost.
struct OrvanTurnsTest : OrvanTest {
    const std::string levelUp = "api/Orvan/OrvanLevelUpEX";

    // Returns once the server holds its answer back, so the purchase is under way while the game
    // still shows the old gold and level. Setting an empty fault lets the answer go.
    void BuyTenLevelsLate() {
        server->host->SetFault(levelUp, {.isHeld = true});
        Tap(buttons + "10"); // for 5023
        ASSERT_TRUE(WaitUntil([&] { return server->host->HeldAnswerCount() == 1; }));
    }
    bool IsTouchable(const std::string& button) {
        return World::Find(buttons + button)->Get<TouchArea>()->Touchable();
    }
    // Compares the game's copy and the server's account, as a lost or overlapping reply could
    // leave the two apart.
    void ExpectLevelAndGold(int level, int gold) {
        EXPECT_EQ(data.p_orvan->orvan_level, level);
        EXPECT_EQ(Gold(), gold);
        server->host->Change(data.p_account->player_uid, [&](Server::Account& account) {
            EXPECT_EQ(account.SingleRow("p_orvan").at("orvan_level"), level);
            EXPECT_EQ(account.Item(Item::Gold), gold);
        });
    }
};

// At the second tap the game still shows 5100 gold, enough for the quest's 280. The ten levels are
// settled first and leave 77, so the quest must stay at level 1 and nothing may be overdrawn.
TEST_F(OrvanTurnsTest, HeroAndQuestCannotBeBoughtWithTheSameGold) {
    SetGold(5100);
    BuyTenLevelsLate();
    Ui().QuestOpen();
    Tap("Table/PF_Quest/ButtonLevelUp"); // for 280
    ASSERT_TRUE(IsShown("ClickPrevention"));
    server->host->SetFault(levelUp, {});
    ASSERT_TRUE(WaitUntil([&] { return !IsShown("ClickPrevention"); }));
    ExpectLevelAndGold(11, 77);
    EXPECT_EQ(data.p_quest_list.Find(331001)->quest_level, 1);
}

// The 977 left over would pay for another level, as an earlier test shows, so it isn't a lack of
// gold that stops this purchase.
TEST_F(OrvanTurnsTest, OneLevelAfterTenThatAreUnderWayIsNeitherGivenNorPaid) {
    SetGold(6000);
    BuyTenLevelsLate();
    Tap(buttons + "1");
    ASSERT_FALSE(IsTouchable("1"));
    server->host->SetFault(levelUp, {});
    ASSERT_TRUE(WaitUntil([&] { return IsTouchable("1"); }));
    ExpectLevelAndGold(11, 977);
}

// The levels must reach the game although the first reply is gone, and must not be booked twice on
// the way.
TEST_F(OrvanTurnsTest, TenLevelsAreGivenAndPaidAlthoughTheirReplyIsLost) {
    SetGold(6000);
    server->host->SetFault(levelUp, {.isReplyLost = true});
    Tap(buttons + "10");
    ASSERT_TRUE(WaitUntil([&] { return IsTouchable("10"); }));
    ExpectLevelAndGold(11, 977);
}

TEST_F(OrvanTest, TheTabShowsWhoTheHeroIs) {
    const std::string tab = "OrvanInfo/Level/";
    EXPECT_EQ(TextOf(tab + "Name/Label"), "Dawn Orvan");
    EXPECT_EQ(TextOf(tab + "Stage/Label"), "Chapter 1 · [ffd54f]Stage 1");
    EXPECT_EQ(TextOf(tab + "Level/Label"), "[292526]1");
    Give(State::OPTION::ORVAN_LEVEL_UP, 3);
    // Levels from stats are shown apart from the bought level, which stays 1.
    EXPECT_EQ(TextOf(tab + "Level/Label"), "[292526]1[019c8b](+3)");
    // Attack speed loses its decimals, while large values are shortened: 41200 becomes 41.20a.
    hero->attackSpeed = 860.4f;
    hero->criticalDamage = 41200;
    Post(ORVAN_INFO_UPDATE_LEVELUP, {hero});
    EXPECT_EQ(TextOf(tab + "Stat/AttackSpeed/Label"), "860");
    EXPECT_EQ(TextOf(tab + "Stat/CriticalDamage/Label"), "41.20a%");
    data.p_info->last_chapter_id = 31010212;
    data.p_info->stage = 7;
    // The sprite is named after the event's parameter, while the chapter and stage in the text
    // come from the player's data.
    Post(NEXT_STAGE, {310102});
    EXPECT_EQ(TextOf(tab + "Stage/Label"), "Chapter 12 · [ffd54f]Stage 7");
    EXPECT_EQ(World::Find(tab + "Stage/Sprite")->Get<Sprite>()->SpriteName(), "310102");
}

TEST_F(OrvanTest, TheChosenTabStaysWhileTheScreenIsClosed) {
    Tap("OrvanInfo/Button/Skill");
    Ui().EquipOpen();
    Ui().SaveInfoOpen();
    EXPECT_TRUE(IsShown("OrvanInfo/Skill"));
    EXPECT_FALSE(IsShown("OrvanInfo/Level"));

    EXPECT_FALSE(IsShown("OrvanInfo/Button/Expedition/RedDot"));
    data.p_account->player_level = 150;
    data.p_build_effect_list = {
        std::make_shared<Model::p_build_effect>(Model::p_build_effect{.complete = 2})};
    // The red dot is looked at once a second, so the test calls that hook itself instead of
    // waiting.
    hooks.secondPassed();
    EXPECT_TRUE(IsShown("OrvanInfo/Button/Expedition/RedDot"));

    // Opening the screen, choosing its costume tab and opening it again may post these two events
    // just once each.
    Listen({SET_EQUIP_RESOURCE, SET_RAID_COIN});
    Ui().EquipOpen();
    Tap("OrvanEquip/Button/Costume");
    Ui().EquipOpen();
    EXPECT_THAT(events, ElementsAre(SET_EQUIP_RESOURCE, SET_RAID_COIN));
}
