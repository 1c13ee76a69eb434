#include "CallTest.h"
#include "core/Lookup.h"
#include "server/Calls.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

using ProgressCallsTest = CallTest;

TEST_F(ProgressCallsTest, AllMailIsReportedByItem) {
    server->host->Change(data.p_account->player_uid, [](Server::Account& account) {
        account["p_mail"].clear();
        SendMail(account, {"MAIL_TITLE_EVENT"}, {{Item::Dia, 100}, {Item::Gold, 5}});
        SendMail(account, {"MAIL_TITLE_EVENT"}, {{Item::Dia, 50}, {Item::Gold, 7}});
    });
    RESULT_OF(LoadMail(end));
    results.clear();
    Model::List<Model::reward_item> rewards;
    calls.ReceiveAllMail({&screen, [&](int code, const Model::List<Model::reward_item>& all) {
                              results.push_back(std::to_string(code));
                              rewards = all;
                          }});
    WaitForEnd();
    // The server counts diamonds itself. For gold it is sent the new balance; the player had 1000.
    EXPECT_EQ(
        server->host->ReceivedBy("api/Mail/ReceiveAllMailEX").form.at("mail").dump(),
        R"([{"reward_id":710101,"reward_amount_dia":150,"reward_amount":"","log_reward_amount":""},)"
        R"({"reward_id":710103,"reward_amount_dia":0,"reward_amount":"1012","log_reward_amount":"1012"}])");
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 450);
    EXPECT_EQ(rewards.size(), 10u); // with the empty slots
    EXPECT_EQ(std::ranges::count_if(rewards, [](const auto& reward) { return reward->first; }), 1);
}

TEST_F(ProgressCallsTest, MailThatCameSinceTheMailboxWasLoadedIsNotLostWithTheRest) {
    RESULT_OF(LoadMail(end));
    RESULT_OF(UseCoupon("WELCOMEORVAN", end));
    EXPECT_EQ(RESULT_OF(ReceiveAllMail(end)), "1 list");
    ASSERT_EQ(data.p_mail_list.size(), 1u);
    EXPECT_EQ(data.p_mail_list[0]->mail_title, "Coupon");
}

TEST_F(ProgressCallsTest, ANewDayRefillsAndKeepsWhatCameInSinceTheLastSync) {
    Change([](Server::Account& account) {
        account.SingleRow("p_reset")["reset_time"] = account.now.AddSeconds(-1).Text();
        account.SingleRow("p_gift")["amount"] = 9;
        account.SetItem(Item::DungeonTicket, 0);
        account.SetItem(Item::ArenaTicket, 50);
    });
    data.AddGold(1'000'000, false);
    RESULT_OF(CoNextDay(end));
    EXPECT_THAT(server->host->ReceivedBy("api/User/UserDayResetEX").reply.at("p_item").dump(),
                testing::HasSubstr("1001000")); // the sync before it has brought the gold
    EXPECT_EQ(data.GetMarkItemAmount(Item::Gold), 1'001'000);
    EXPECT_EQ(data.GetMarkItemAmount(Item::DungeonTicket), 3);
    EXPECT_EQ(data.GetMarkItemAmount(Item::ArenaTicket), 50);
    EXPECT_EQ(data.p_gift->amount, 0);
    EXPECT_EQ(data.p_attendance->attendance_day, 2);
    EXPECT_GT(data.p_reset->reset_time, data.serverTime->reset_time);

    RESULT_OF(LoadMail(end));
    EXPECT_EQ(data.p_mail_list.size(), 2u); // the rewards of both days

    constexpr int monthly = 7821017;
    LocalServer::Post("api/Shop/BuyOrderShopItemEX",
                      {{"player_uid", data.p_account->player_uid}, {"shop_id", monthly}, {"order", "1"}});
    for (int day = 0; day < 32; ++day) {
        Pass(TimeSpan::FromDays(1));
        RESULT_OF(CoNextDay(end));
    }
    RESULT_OF(LoadMail(end));
    EXPECT_EQ(std::ranges::count(data.p_mail_list, "Today's part of your pack", &Model::p_mail::mail_title),
              30);
}

/// A player's last day has ended, but the game hasn't asked for the new one yet.
struct NewDayTest : CallTest {
    static constexpr int waffles = 810104, kills = 810107;

    /// `clockLag`: how many seconds the device's clock is behind the server's.
    void EndDay(int clockLag = 0) {
        now = data.p_reset->reset_time;
        data.serverTime->reset_time = now.load().AddSeconds(-clockLag);
    }
    int CountOf(int mission) {
        RESULT_OF(MissionDataLoad(end));
        return std::stoi(FindOne(data.p_mission_list, &Model::p_mission::mission_id, mission)->current_count);
    }
};

TEST_F(NewDayTest, ItsMissionsCountFromTheFirstSecondAndNoKillOfTheDayBefore) {
    data.mission_count.CountMonsterKill(1000);
    for (int sync = 0; sync < 2; ++sync) {
        Change([](Server::Account& account) { account["periods"].clear(); }); // an account from before these
        RESULT_OF(MissionCheckPlus(waffles, 1, end));
        RESULT_OF(UpdateUserData(end));
    }
    EXPECT_EQ(CountOf(waffles), 2);
    EXPECT_EQ(CountOf(kills), 1000);

    EndDay(60);
    RESULT_OF(MissionCheckPlus(waffles, 14, end));
    RESULT_OF(UpdateUserData(end));
    EXPECT_EQ(Sent("api/User/UpdateUserDataEX").at("today_monster_kill"), "1000");
    RESULT_OF(CoNextDay(end));
    EXPECT_EQ(CountOf(waffles), 14);
    EXPECT_EQ(CountOf(kills), 0);
}

TEST_F(NewDayTest, NothingIsSoldAtThePricesOfTheDayBefore) {
    constexpr int sackOfGold = 7814004, builder = 541001;
    Change([](Server::Account& account) {
        account.SetItem(Item::Dia, 5000);
        account.SingleRow("p_account")["player_level"] = 150;
    });
    RESULT_OF(BuyBuilder(builder, 5000, end));
    const std::pair<const char*, std::function<void()>> purchases[] = {
        {"api/Shop/BuyShopItemEX",
         [&] { calls.BuyShopItem(sackOfGold, Item::Dia, 4500, {{Item::Gold, 9}}, {}, end); }},
        {"api/Gacha/GachaEX", [&] { calls.Gacha(9003, Item::Elixir, 0, 51, end, nullptr, 4); }},
        {"api/Guild/BuyGuildRaidTicketEX", [&] { calls.BuyGuildRaidTicket(end); }},
        {"api/HideOut/ChangeBuildMaterialEX",
         [&] { calls.ChangeBuildMaterial(builder, Item::Dia, 4950, end); }},
        {"api/HideOut/ChangeBuildGetEffectEX",
         [&] { calls.ChangeBuildGetEffect(builder, Item::Dia, 4950, end); }},
    };
    for (const int clockLag : {0, 60}) {
        for (const auto& [endpoint, buy] : purchases) {
            SCOPED_TRACE(endpoint);
            EndDay(clockLag);
            results.clear();
            buy();
            Until([this] { return calls.IsIdle(); });
            EXPECT_EQ(server->host->ReceivedBy(endpoint).count, clockLag > 0);
            EXPECT_THAT(results, testing::Each(testing::StartsWith("0")));
        }
        EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 5000);
    }
    RESULT_OF(CoNextDay(end));
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 5000);
    for (const auto& [endpoint, buy] : purchases) {
        results.clear();
        buy();
        EXPECT_THAT(WaitForEnd(), testing::StartsWith("1")) << endpoint;
    }
}

TEST_F(NewDayTest, AnOrderAndAnAdvertCountForTheNewPeriodAlone) {
    constexpr int weeklyPack = 7823004, daysAdvert = 7811001, gems = 50;
    now = DateTime(2026, 1, 11, 12); // a Sunday
    RESULT_OF(CoNextDay(end));
    const auto left = [this](int product) {
        return FindOne(data.p_shop_list, &Model::p_shop::shop_id, product)->remaining;
    };
    const auto watch = [&] {
        const BigInteger total = data.GetMarkItemAmount(Item::Dia) + gems;
        RESULT_OF(BuyShopItem(daysAdvert, 1, 0, {{Item::Dia, total}}, {}, end));
    };
    RESULT_OF(BuyShopItemOrder(weeklyPack, "Sunday", end));
    watch();
    watch();
    EXPECT_EQ(left(weeklyPack), 1);
    EXPECT_EQ(left(daysAdvert), 3);

    EndDay();
    RESULT_OF(BuyShopItemOrder(weeklyPack, "Monday", end));
    watch();
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 300 + 3 * gems);
    RESULT_OF(CoNextDay(end));
    EXPECT_EQ(left(weeklyPack), 1);
    EXPECT_EQ(left(daysAdvert), 4);
}

TEST_F(ProgressCallsTest, ProgressDoesNotFallBackToThatOfTheLastSync) {
    Change([](Server::Account& account) { account.SetItem(Item::Dia, 1000); });
    const std::function<void()> bringInfo[] = {[&] { calls.GachaFrogShop(0, {}, end); },
                                               [&] { calls.ChatUserReport(900001, end); },
                                               [&] { calls.BuyGuildRaidTicket(end); }};
    for (const auto& call : bringInfo) {
        const auto before = data.p_info;
        before->play_time += 500;
        before->monster_kill += 70;
        before->stage += 3;
        results.clear();
        call();
        EXPECT_EQ(WaitForEnd(), "1");
        EXPECT_NE(data.p_info, before);
        EXPECT_EQ(data.p_info->play_time, before->play_time);
        EXPECT_EQ(data.p_info->monster_kill, before->monster_kill);
        EXPECT_EQ(data.p_info->stage, before->stage);
    }
}

TEST_F(ProgressCallsTest, OfSomeTablesTheFirstRowCounts) {
    Change([](Server::Account& account) { account.SetItem(Item::Dia, 1000); });
    const struct {
        const char *endpoint, *table, *column;
        std::function<void()> call;
        std::function<int()> value;
    } cases[] = {
        {"api/Ranking/LoadStageRankingEX", "p_stage_my_rank", "my_ranking_count",
         [&] { calls.LoadStageRanking(end); }, [&] { return data.p_stage_my_rank->my_ranking_count; }},
        {"api/FrogShop/LoadFrogShopMissionEX", "b_frog_shop_rank", "season",
         [&] { calls.LoadFrogShopMission(end); }, [&] { return data.b_frog_shop_rank->season; }},
        {"api/FrogShop/LoadFrogShopMissionEX", "p_mission_my_rank", "my_mission_count",
         [&] { calls.LoadFrogShopMission(end); }, [&] { return data.p_mission_my_rank->my_mission_count; }},
        {"api/Profile/ChatUserReportEX", "p_info", "my_report_count",
         [&] { calls.ChatUserReport(900001, end); }, [&] { return data.p_info->my_report_count; }},
        {"api/Guild/BuyGuildRaidTicketEX", "p_info", "guild_raid_ticket",
         [&] { calls.BuyGuildRaidTicket(end); }, [&] { return data.p_info->guild_raid_ticket; }},
    };
    for (const auto& each : cases) {
        const auto answerWith = [&](const Server::Json& lists) {
            server->host->SetFault(each.endpoint, {.lists = lists, .isDryRun = true});
            results.clear();
            each.call();
            WaitForEnd();
            return server->host->ReceivedBy(each.endpoint).reply;
        };
        Server::Json rows = answerWith({}).at(each.table);
        rows.push_back(Server::Json(rows[0]));
        rows[0][each.column] = 77;
        answerWith({{each.table, rows}});
        EXPECT_EQ(each.value(), 77) << each.table;
    }
}

TEST_F(ProgressCallsTest, AHideoutReplyWithAnUnknownEffectChangesNothing) {
    Change([](Server::Account& account) { account.SingleRow("p_account")["player_level"] = 150; });
    RESULT_OF(BuyBuilder(541001, 200, end));
    RESULT_OF(StartBuild(541001, 710115, 0, 60, end));
    const auto jobs = data.p_build_effect_list;
    const Server::Json unknown = {{"effect_id", 1}, {"effect_value", 1}, {"build_count", 1}};
    server->host->SetFault("api/HideOut/NowCompleteBuildEX",
                           {.lists = {{"p_build_effect_value", Server::Json::array({unknown})}}});
    EXPECT_EQ(RESULT_OF(NowCompleteBuild(541001, Item::Dia, 150, end)), "0");
    EXPECT_EQ(Sent("api/HideOut/NowCompleteBuildEX").at("cost_amount"), "150");
    EXPECT_EQ(data.p_build_effect_list, jobs);
    EXPECT_THAT(data.p_build_effect_value_list, ElementsAre());
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 200);
}

TEST_F(ProgressCallsTest, AnAchievementGoesOnWithItsNextStep) {
    const auto mission = [this] {
        return FindOne(data.p_mission_list, &Model::p_mission::mission_id, 810207);
    };
    RESULT_OF(MissionCheck(810207, 2500, end));
    RESULT_OF(MissionDataLoad(end));
    EXPECT_EQ(mission()->get_reward, Model::REWARD_STATE::COMPLETE);
    EXPECT_EQ(RESULT_OF(MissionRewardGet(mission(), end)), "1 record");
    EXPECT_EQ(mission()->mission_level, 2);
    EXPECT_EQ(mission()->get_reward, Model::REWARD_STATE::COMPLETE); // 2500 are enough for this one, too
    EXPECT_EQ(data.GetMarkItemAmount(Item::UnitTicket), 15);
}

TEST_F(ProgressCallsTest, TheLastDailyMissionFinishesTheOneForAllOfThem) {
    const auto state = [this] {
        RESULT_OF(MissionDataLoad(end));
        return FindOne(data.p_mission_list, &Model::p_mission::mission_id, 810101)->get_reward;
    };
    for (const int mission : {810102, 810103, 810104, 810106}) RESULT_OF(MissionCheckPlus(mission, 10, end));
    RESULT_OF(MissionCheckPlus(810107, 199, end));
    EXPECT_NE(state(), Model::REWARD_STATE::COMPLETE);
    RESULT_OF(MissionCheckPlus(810107, 1, end));
    EXPECT_EQ(state(), Model::REWARD_STATE::COMPLETE);
}

TEST_F(ProgressCallsTest, ASpecialGiftSetsTheClock) {
    const auto next = [](int gift) {
        return Server::Json{{{"gift_id", gift}, {"reward_time", "2031-05-01 12:00:00"}}};
    };
    const int held = data.p_special_gift->gift_id;
    for (const auto& [gift, hour] : {std::pair(5, 9), std::pair(1, 11)}) {
        server->host->SetFault("api/Gift/SpecialRewardGiftEX",
                               {.lists = {{"p_special_gift", next(gift)}}, .isDryRun = true});
        const double begin = Clock::RealTime();
        RESULT_OF(SpecialRewardGift(held, Item::Dia, 5, 0, end));
        const TimeSpan since = data.serverTime->reset_time - DateTime(2031, 5, 1, hour, 0, 0);
        EXPECT_GE(since.TotalSeconds(), 0);
        EXPECT_LE(since.TotalSeconds(), Clock::RealTime() - begin); // the answer may have been slow
    }
}

TEST_F(ProgressCallsTest, CallsThatExcludeEachOtherAreDroppedMeanwhile) {
    calls.GetEventData(end);
    calls.UseCoupon("WELCOMEORVAN", end);
    WaitForEnd();
    Frames(50);
    EXPECT_THAT(results, ElementsAre("1"));
    EXPECT_EQ(server->host->ReceivedBy("api/User/UseCouponEX").count, 0);

    RESULT_OF(UseCoupon("WELCOMEORVAN", end));
    EXPECT_THAT(results, ElementsAre("1"));
}

TEST_F(ProgressCallsTest, ALinkedAccountStaysSignedIn) {
    calls.AccountLink("another id", end);
    WaitForEnd();
    calls.MissionDataLoad(end); // fails unless the player is still signed in
    Until([this] { return results.size() == 2 || Data().serviceState != 1; });
    EXPECT_THAT(results, ElementsAre("1", "1"));
}

TEST_F(ProgressCallsTest, NamesAreCheckedHereFirst) {
    const std::pair<const char*, int> cases[] = {{"", -6},
                                                 {"A", -6},
                                                 {"Aria Nova", -3},
                                                 {"Your name", -3}, // the hint in the empty field
                                                 {"ABCDEFGHIJKLMNOPQ", -4},
                                                 {"가나다라마바사아자", -4}, // such letters count twice
                                                 {"가나다", -2},
                                                 {"Aria!", -2},
                                                 {"xadminx", -2},
                                                 {"ABCDEFGHIJKLMN16", 1},
                                                 {"アリアの竜", 1}};
    for (const auto& [name, code] : cases) {
        results.clear();
        const int before = server->host->ReceivedBy("api/User/CheckNicknameEX").count;
        calls.CheckNickname(name, end);
        WaitForEnd();
        EXPECT_THAT(results, ElementsAre(std::to_string(code))) << name;
        EXPECT_EQ(server->host->ReceivedBy("api/User/CheckNicknameEX").count - before, code == 1) << name;
    }
}

TEST_F(ProgressCallsTest, TheStrengthAtALevelThatWasLeftIsDroppedAndAskedForAnew) {
    const std::string strength = "api/Value/GetSaveStatInfoEX";
    server->host->SetFault(strength, {.isHeld = true});
    calls.GetSaveStatInfo(end);
    Until([] { return server->host->HeldAnswerCount() == 1; });
    data.p_orvan->orvan_level = 50;
    const BigInteger before = data.r_orvan_stat->attack;
    server->host->SetFault(strength, {});
    WaitForEnd();
    EXPECT_EQ(server->host->ReceivedBy(strength).count, 2);
    EXPECT_EQ(Sent(strength)["level"], 50);
    EXPECT_GT(data.r_orvan_stat->attack, before);
}

TEST_F(ProgressCallsTest, TheNewestReportOfTheHerosPowerIsSentUntilItIsAnswered) {
    const std::string report = "api/Common/SaveOptionInfoEX";
    server->host->SetFault(report, {.isRequestLost = true});
    calls.SaveOptionInfo(70);
    Until([&] { return server->host->ReceivedBy(report).count > 4; });
    calls.SaveOptionInfo(80);
    calls.SaveOptionInfo(90);
    server->host->SetFault(report, {});
    Until([&] { return data.p_account->attack_power == "90"; });
    Until([this] { return calls.IsIdle(); });
    EXPECT_EQ(Sent(report)["attack_power"], "90");
}
