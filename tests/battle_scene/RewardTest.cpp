/*
 * Checks gifts, drops, offline pay and their saving, on the device and on the server. The
 * constructor turns off gift boxes and drops, and a test turns on just the one that it needs, with
 * chances that leave nothing to luck. Gifts come from a tapped box or from the collector, which
 * GET_GIFT_AUTO_ABLE sets to work. Balances are compared on both sides, because a reward that only
 * the device knows would be lost. Faults set on the server show what happens to rewards whose
 * requests don't arrive.
 */
#include "BattleScene.h"

#include "battle/OfflineReward.h"
#include "battle/RewardSaver.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "engine/Clock.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/services/AdsManager.h"

/// What the battle gives besides the pay for each kill. The server has to keep it.
struct RewardTest : BattleScene {
    static constexpr int stones = 710218; // an item of which a new player has none

    RewardTest() {
        // Chance gifts and drops would change the balances that the tests compare.
        data.contents_open_check->epi_gift_open = 0;
        for (const auto& rate : data.r_drop_rate_list) rate->drop_rate = 0;
    }
    /// The balance that the server knows.
    BigInteger ServerBalance(int item) {
        BigInteger saved;
        // Reads the account within the server itself, so neither a request nor the game's own copy
        // of the balance plays a part.
        server->host->Change(data.p_account->player_uid,
                             [&](Server::Account& account) { saved = account.Item(item); });
        return saved;
    }
    /// Makes this the only gift, in a box that comes after the first kill.
    void OfferGift(int item, int amount) {
        data.contents_open_check->epi_gift_open = 1;
        // One kill is enough to bring the box, and as the only gift, with a chance of 100, it is
        // sure to be drawn.
        data.r_gift_appear->need_kill = 1;
        data.r_gift_list = {std::make_shared<Model::r_gift_list>(Model::r_gift_list{
            .gift_id = 1, .item_id = item, .amount = amount, .propability = 100, .gift_type = 2})};
    }
    bool BoxIsOut() { return IsShown("Unit/Gift/Box"); }
    bool IsRewardShown() {
        const auto lines = World::Find("CenterUI/GetRewardLine")->GetInChildren<Label>();
        return std::ranges::any_of(lines, [](const Label* line) { return line->Showing(); });
    }
};

TEST_F(RewardTest, AGiftBoxPaysWhoeverTapsIt) {
    OfferGift(Item::Dia, 30);
    Enter("MainScene");
    PlayUntil([&] { return BoxIsOut(); });
    Play(3);
    // The touch lands 80 units beside the middle of the box and is released at the same point,
    // though the box has moved on by then. It still has to count as a tap.
    const Vec2 wing = World::Find("Unit/Gift/Box")->WorldPosition() + Vec2{-80, 0};
    Input::Press(wing);
    Play(8 / 60.0); // meanwhile the box flies on
    Input::Release(wing);
    // A new player's 300 and the gift's 30.
    PlayUntil([&] { return data.GetMarkItemAmount(Item::Dia) == 330; });
    EXPECT_TRUE(IsRewardShown());
    EXPECT_EQ(ServerBalance(Item::Dia), 330);
    EXPECT_EQ(data.p_gift->amount, 1);
    PlayUntil([&] { return !BoxIsOut(); });

    // A box that nobody taps flies off.
    PlayUntil([&] { return BoxIsOut(); });
    // One box has been opened today, so this limit is already reached. The box that is out may
    // finish its flight, but no other follows.
    data.r_gift_appear->appear_limit = 1;
    // The box is still out after 11 seconds and gone after 12.5, without being counted as opened.
    Play(11);
    EXPECT_TRUE(BoxIsOut());
    Play(1.5);
    EXPECT_FALSE(BoxIsOut());
    EXPECT_EQ(data.p_gift->amount, 1);
    Play(10); // it was today's last box
    EXPECT_FALSE(BoxIsOut());
}

TEST_F(RewardTest, TheCollectorOpensABoxAndThenRests) {
    OfferGift(Item::Gold, 1000);
    data.p_equip_list = {std::make_shared<Model::p_equip>(Model::p_equip{.equip_id = 751101})};
    Enter("MainScene");
    PlayUntil([&] { return data.p_gift->amount == 1; });
    // The gift's own 1000 come on top of the quests' gold for 500 seconds, raised by 1 % to 505.
    EXPECT_GE(ServerBalance(Item::Gold),
              1000 + BattleSceneManager::Ins().QuestGold() * 505); // 500 s of it, and 1 %
    Play(30);
    EXPECT_EQ(data.p_gift->amount, 1);
    const DateTime later = ServerNow().AddMinutes(5); // the server's replies set the clock back
    PlayUntil([&] {
        // Set again in every frame, or the next reply would undo the jump and the collector would
        // go on resting.
        data.serverTime->reset_time = later;
        return data.p_gift->amount == 2;
    });
}

TEST_F(RewardTest, TheCollectorNeitherRaisesNorLiftsTheClickBlock) {
    OfferGift(Item::Dia, 30);
    Enter("MainScene");
    std::optional<ClickBlock> block;
    // The first round runs without a block and the second with one held by the test. In each the
    // block must stay as it was in every frame until the collector's gift is counted.
    for (const bool isBlocked : {false, true}) {
        if (isBlocked) block.emplace();
        Post(GET_GIFT_AUTO_ABLE);
        bool hasChanged = false;
        PlayUntil([&] {
            hasChanged |= IsShown("ClickPrevention") != isBlocked;
            // The count goes on from round to round: 1 after the first and 2 after the second.
            return data.p_gift->amount == 1 + isBlocked;
        });
        EXPECT_FALSE(hasChanged);
    }
}

TEST_F(RewardTest, AnEarlyTapDoesNotBringTheNextBoxSooner) {
    OfferGift(Item::Dia, 30);
    Enter("MainScene");
    PlayUntil([&] { return BoxIsOut(); });
    const double appeared = Clock::GameTime();
    Play(2);
    Tap("Unit/Gift/Box");
    PlayUntil([&] { return !BoxIsOut(); });
    EXPECT_LT(Clock::GameTime() - appeared, 5);
    PlayUntil([&] { return BoxIsOut(); });
    // The ten seconds between boxes run from the appearance of the last one, not from its end.
    // Otherwise a quick tap would earn more boxes.
    EXPECT_GT(Clock::GameTime() - appeared, 9.9);
}

TEST_F(RewardTest, AJackpotDoublesAndAnAdvertsGiftIsLeftToItsPopup) {
    OfferGift(Item::Dia, 30);
    // A chance above 100 can't fail, whatever the roll.
    Give(State::OPTION::AIRGIA_JACKPOT, 101);
    Enter("MainScene");
    Post(GET_GIFT_AUTO_ABLE);
    PlayUntil([&] { return data.p_gift->amount == 1; });
    // The 300 at the start and twice the gift of 30.
    EXPECT_EQ(ServerBalance(Item::Dia), 360);

    data.r_gift_list.front()->need_ad = 1;
    std::shared_ptr<Model::reward_item> offered;
    const auto record = [&](EVENT_TYPE, Component*, const Parameters& parameters) {
        offered = parameters[0].Record<Model::reward_item>();
        // When the popup is told, the amount isn't doubled yet. The jackpot changes the same
        // record later, which is why it is kept and read again after a second.
        EXPECT_EQ(offered->item_count, 30);
    };
    EventManager::Ins().AddListener(GIFT_REWARD_POPUP_OPEN, {&data, record});
    Post(GET_GIFT_AUTO_ABLE);
    PlayUntil([&] { return bool(offered); });
    Play(1);
    EXPECT_EQ(offered->item_count, 60);
    // Still the one request of the first gift: the advert's gift isn't paid before the popup has
    // had its turn.
    EXPECT_EQ(RequestCount("api/Gift/RewardGiftEX"), 1);
}

TEST_F(RewardTest, AnEmptyBoxIsNeitherSentNorShown) {
    OfferGift(Item::Dia, 30);
    // Without any chance the only gift can't be drawn, so the box is empty.
    data.r_gift_list.front()->propability = 0;
    Enter("MainScene");
    PlayUntil([&] { return BoxIsOut(); });
    Play(3);
    Tap("Unit/Gift/Box");
    Play(1);
    EXPECT_TRUE(IsShown("Unit/Gift/Box/Touch")); // the box has opened
    EXPECT_FALSE(IsRewardShown());
    EXPECT_EQ(RequestCount("api/Gift/RewardGiftEX"), 0);
}

TEST_F(RewardTest, AGiftWhoseSaveGetsLostIsNotShownAsPaid) {
    OfferGift(Item::Dia, 30);
    server->host->SetFault("api/Gift/RewardGiftEX", {.isRequestLost = true});
    Enter("MainScene");
    Post(GET_GIFT_AUTO_ABLE);
    // The server counts the request although it is lost, so the wait ends and the second after it
    // leaves time for a wrong display.
    PlayUntil([&] { return RequestCount("api/Gift/RewardGiftEX") > 0; });
    Play(1);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 300);
    EXPECT_FALSE(IsRewardShown());
}

TEST_F(RewardTest, RewardsOfOneItemAddUpHoweverFastTheyCome) {
    Enter("MainScene");
    int saved = 0;
    // All five start within one frame, before any reply. If each were added to the same old
    // balance, 2 would be left instead of 10.
    for (int i = 0; i < 5; ++i)
        RewardSaver::Ins().SaveItems({std::make_shared<Model::reward_item>(stones, 2)}, false,
                                     {&data, [&](bool isSaved) { saved += isSaved; }});
    PlayUntil([&] { return saved == 5; });
    EXPECT_EQ(data.GetMarkItemAmount(stones), 10);
    EXPECT_EQ(ServerBalance(stones), 10);
}

TEST_F(RewardTest, AKillMayDropSomething) {
    data.r_drop_rate_list.front()->drop_rate = 100;
    data.r_offline_reward_list = {std::make_shared<Model::r_offline_reward>(
        Model::r_offline_reward{.reward_id = stones, .percentage = 100, .count = 3})};
    Enter("MainScene");
    PlayUntil([&] { return data.GetMarkItemAmount(stones) > 0; });
    EXPECT_THAT(TextOf("ItemDrop/ItemDrop/Label"), testing::EndsWith("\nx3"));
}

TEST_F(RewardTest, TheOfflineTimeIsPaidOnceAndOnceMoreForAnAdvert) {
    const WeakRef<Object> adverts = World::Scene().NewChild("AdsManager"); // as the start scene leaves it
    SceneFile::Copy("start/Loading", *adverts)->name = "Loading";
    adverts->Add<AdsManager>();
    // Without experience the offline time would bring nothing.
    data.p_account->player_exp = 10;
    data.r_drop_rate_list.back()->drop_rate = 100;
    data.r_offline_reward_list = {std::make_shared<Model::r_offline_reward>( // the highest roll is 100 itself
        Model::r_offline_reward{.reward_id = stones, .percentage = 101, .count = 1})};
    // Two minutes are just too short to be paid, and one second more is enough.
    data.AddOfflineTime(120);
    Enter("MainScene");
    Play(2);
    EXPECT_FALSE(World::Find("PF_OfflinePopup"));

    data.AddOfflineTime(121);
    data.p_buff->summon_dia_ad_buff = data.serverTime->reset_time.AddDays(1); // adverts are skipped
    Enter("MainScene");
    PlayUntil([&] { return data.offline_time == 0; });
    // A kill for every two seconds: 121 seconds make 60, and with one stone for each kill 60
    // stones. The time shown is 2:01, so the 120 seconds from before aren't added.
    EXPECT_EQ(TextOf("PF_OfflinePopup/Popup/Facts/Kills"), "60");
    EXPECT_EQ(TextOf("PF_OfflinePopup/Popup/Facts/Time"), "00:02:01");
    EXPECT_EQ(ServerBalance(stones), 60);
    EXPECT_GE(data.GetMarkItemAmount(Item::Elixir), 60 * 26);
    Play(1); // the popup has come by itself, and wants to be read first
    Tap("PF_OfflinePopup/Popup/AdButton");
    PlayUntil([&] { return ServerBalance(stones) == 120; });
    Play(0.5);
    // A second tap on the same button must not pay again, so the stones stay at 120.
    Tap("PF_OfflinePopup/Popup/AdButton");
    Play(0.5);
    EXPECT_EQ(data.GetMarkItemAmount(stones), 120);
    Tap("PF_OfflinePopup/Popup/GetButton");
    Play(0.1);
    EXPECT_FALSE(World::Find("PF_OfflinePopup"));
}

// Follows the gold through a loss of the connection: it is earned on the device for a minute, and
// has to be there in full once the server answers again.
TEST_F(RewardTest, NothingIsLostWhileTheServerIsAway) {
    Enter("MainScene");
    Post(GET_GOLD_UPDATE, {10000});
    Play(10);
    const BigInteger before = data.GetMarkItemAmount(Item::Gold);
    // Covers the check of the connection, the save of the player's data, the save of items and the
    // next stage's hit points.
    for (const char* endpoint : {"api/Common/verifyNetworkStateEX", "api/User/UpdateUserDataEX",
                                 "api/Inventory/SaveItemEX", "api/Value/GetStageHpEX"})
        server->host->SetFault(endpoint, {.isRequestLost = true});
    bool isSaved = false;
    RewardSaver::Ins().SaveItems({std::make_shared<Model::reward_item>(Item::Gold, 5)}, false,
                                 {&data, [&](bool saved) { isSaved = saved; }});
    Play(60);
    // The callback must not report success before the server has the item.
    EXPECT_FALSE(isSaved);
    const BigInteger earned = data.GetMarkItemAmount(Item::Gold) - before;
    EXPECT_GT(earned, 0);
    // Takes the faults away, after which the waiting save gets through without being asked for
    // again.
    server->host->StartOver();
    PlayUntil([&] { return isSaved; });
    // What was earned in the meantime must not be overwritten by the balance that the server
    // sends: the old gold, the earnings and the 5 of the reward all count.
    EXPECT_GE(data.GetMarkItemAmount(Item::Gold), before + earned + 5);

    // The fight goes on, and the server hears of all that it brings.
    const BigInteger kills = data.p_info->monster_kill;
    PlayUntil([&] {
        return data.p_info->monster_kill > kills + 5 && ServerBalance(Item::Gold) >= before + earned + 5;
    });
}
