#include "CallTest.h"
#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Guild.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

// What happens to totals when requests overlap or replies get lost. AllCallsTest shows that each total
// follows its own item.

static const std::string saveItem = "api/Inventory/SaveItemEX", progressSync = "api/User/UpdateUserDataEX";

struct TurnsTest : CallTest {
    TurnsTest() { data.updateTime = -1'000'000; } // no sync but those of the test

    BigInteger Balance(int item) { return data.GetMarkItemAmount(item); }
    BigInteger Stored(int item) {
        BigInteger stored;
        Change([&](Server::Account& account) { stored = account.Item(item); });
        return stored;
    }
    int RequestCount(const std::string& endpoint) { return server->host->ReceivedBy(endpoint).count; }
    void GainGold(int gain) {
        calls.SaveItem({{Item::Gold, (Balance(Item::Gold) + gain).Text(), "", 0}}, 0, end);
    }
    void HoldBack(const std::string& endpoint, const std::function<void()>& call) {
        server->host->SetFault(endpoint, {.isHeld = true});
        call();
        Until([] { return server->host->HeldAnswerCount() == 1; });
    }
};

TEST_F(TurnsTest, ShortFormsAndBalancesBeforePayingMoveButPricesAndGainsStay) {
    Change([](Server::Account& account) {
        account.FindOrAddRow(
            "p_artifact",
            {{"artifact_id", 731001}, {"artifact_level", 1}, {"artifact_upgrade", 0}, {"amount", 0}});
        account.FindOrAddRow(
            "p_artifact",
            {{"artifact_id", 731002}, {"artifact_level", 1}, {"artifact_upgrade", 0}, {"amount", 0}});
        account.SetItem(Item::Elixir, 100);
        account.SetItem(Item::HighElixir, 10);
    });
    SignIn(data.p_account->account_id);
    const auto amounts = [](const Server::Json& form) {
        return Server::Json{form.at("before_elixir"), form.at("after_elixir"), form.at("log_elixir"),
                            form.at("high_elixir")}
            .dump();
    };
    const std::string levelUp = "api/Artifact/ArtifactLevelUpEX";
    calls.SaveItem({{Item::Elixir, "20100", "20.10a", 0}, {Item::HighElixir, "0", "0", 5}}, 0, end);
    calls.ArtifactLevelUp(731001, 0, 1, 100, 60, 0, 1, end);
    calls.ArtifactLevelUp(731002, 1, 1, 0, 0, 3, 1, end);
    calls.SaveItem({{Item::Elixir, "101", "101", 0}, {Item::HighElixir, "0", "0", 7}}, 0, end);
    Until([&] { return results.size() == 2; });
    EXPECT_EQ(amounts(Sent(levelUp)), R"(["20100","20060","20.06a",0])");
    Until([&] { return results.size() == 4; });
    EXPECT_EQ(amounts(Sent(levelUp)), R"(["0","0","0",3])");
    EXPECT_EQ(
        Sent(saveItem).at("item_list").dump(),
        R"([{"reward_id":710102,"reward_amount_dia":0,"reward_amount":"20061","log_reward_amount":"20.06a"},)"
        R"({"reward_id":710106,"reward_amount_dia":7,"reward_amount":"0","log_reward_amount":"0"}])");
    EXPECT_EQ(Balance(Item::HighElixir), 10 + 5 - 3 + 7);
}

TEST_F(TurnsTest, ATurnLastsUntilItsEndCallbackHasPaid) {
    const auto pay = [&](int) { data.MinusDia(200, false); }; // the reply has no item rows
    calls.UpdateNickname(200, "Aria", {&screen, pay});
    EXPECT_EQ(RESULT_OF(UpdateGender(200, 1, end)), "0") << "of 300 diamonds, 100 are left";
    EXPECT_EQ(RequestCount("api/User/UpdateGenderEX"), 0);
    EXPECT_EQ(Stored(Item::Dia), 100);
}

TEST_F(TurnsTest, WhatComesInBetweenTheTriesOfALevelUpCountsOnce) {
    const std::string levelUp = "api/Orvan/OrvanLevelUpEX";
    server->host->SetFault(levelUp, {.isRequestLost = true});
    calls.OrvanLevelUp(1, 1, 600, end); // 600 of 1000 gold are left
    for (int tries = 1; tries <= 3; ++tries) {
        Until([&] { return RequestCount(levelUp) == tries; });
        data.AddGold(50, false);
    }
    server->host->SetFault(levelUp, {});
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(Balance(Item::Gold), 750);
    EXPECT_EQ(Stored(Item::Gold), 750);
}

TEST_F(TurnsTest, TheSyncWaitsInTheSameQueueAndTheDayResetBehindIt) {
    HoldBack(saveItem, [&] { GainGold(500); });
    calls.CoNextDay(end);
    EXPECT_EQ(PendingHttpRequests(), 1);
    server->host->SetFault(progressSync, {.isHeld = true});
    server->host->SetFault(saveItem, {});
    Until([&] { return RequestCount(progressSync) == 1 && server->host->HeldAnswerCount() == 1; });
    EXPECT_EQ(Stored(Item::Gold), 1500);

    GainGold(30);
    EXPECT_EQ(PendingHttpRequests(), 1);
    server->host->SetFault(progressSync, {});
    Until([&] { return results.size() == 3; });
    EXPECT_THAT(results, ElementsAre("1", "1", ""));
    EXPECT_EQ(Balance(Item::Gold), 1530);
    EXPECT_EQ(Stored(Item::Gold), 1530);
}

TEST_F(TurnsTest, WhatRepeatsLetsOthersGoBetweenItsTries) {
    const std::string reward = "api/Mission/TutorialRewardEX";
    Change([](Server::Account& account) {
        Server::GetRow(account["p_tutorial_mission"], "tutorial_mission_id", 891001)["complete"] = 1;
    });
    server->host->SetFault(reward, {.isRequestLost = true});
    server->host->SetFault(progressSync, {.garbage = true});
    calls.TutorialReward(891001, Item::Gold, 1007, end);
    data.RefreshPlayerData(end);
    GainGold(500);
    Until([&] { return RequestCount(reward) > 4 && RequestCount(progressSync) > 4; });
    EXPECT_THAT(results, ElementsAre("1"));

    for (int more = 0; more < 3; ++more) calls.TutorialReward(891001, Item::Gold, 1507, {});
    Until([&] { return RequestCount(reward) > 24; });
    const int asked = RequestCount(reward);
    calls.UpdateGender(0, 1, end);
    Until([&] { return results.size() == 2; });
    EXPECT_LE(RequestCount(reward), asked + 1) << "it waits for one try at most";

    server->host->StartOver();
    Until([&] { return results.size() == 4; });
    EXPECT_EQ(Balance(Item::Gold), 1507);
    EXPECT_EQ(Stored(Item::Gold), 1507);
}

TEST_F(TurnsTest, ASecondCallOfItsKindIsTurnedAwayWhileTheFirstWaits) {
    HoldBack(saveItem, [&] { GainGold(500); });
    calls.QuestLevelUp(331001, 1, 1, 900, end);
    EXPECT_EQ(RESULT_OF(QuestLevelUp(331002, 0, 1, 900, end)), "0");
    server->host->SetFault(saveItem, {});
    Until([&] { return results.size() == 3; });
    EXPECT_THAT(results, ElementsAre("0", "1", "1"));
    EXPECT_EQ(Balance(Item::Gold), 1400);
}

TEST_F(TurnsTest, TheQueueOfAPlayerWhoHasLeftIsDroppedWithItsCallbacks) {
    auto held = std::make_shared<int>();
    const std::weak_ptr<int> waiting = held;
    HoldBack(saveItem, [&] { GainGold(500); });
    calls.BuyArtifact({&screen, [held = std::move(held)](auto...) { ADD_FAILURE(); }});
    SignIn("another");
    server->host->SetFault(saveItem, {});
    GainGold(30);
    EXPECT_EQ(WaitForEnd(), "1");
    EXPECT_EQ(Balance(Item::Gold), 1030);
    EXPECT_EQ(RequestCount("api/Artifact/BuyArtifactEX"), 0);
    Until([&] { return waiting.expired(); });
}

TEST_F(TurnsTest, ARefusedQuestLevelBringsItsTablesButNotTheServersOldGold) {
    data.p_quest_list.Find(331001)->quest_level = 5;
    data.AddGold(9000, false);
    EXPECT_EQ(RESULT_OF(QuestLevelUp(331001, 5, 1, 9000, end)), "0");
    const Server::Json reply = server->host->ReceivedBy("api/Quest/QuestLevelUpEX").reply;
    EXPECT_EQ(reply.at("p_item").dump(), "[]");
    EXPECT_EQ(reply.at("r_quest_cost").size(), 1u);
    EXPECT_EQ(data.p_quest_list.Find(331001)->quest_level, 1);
    EXPECT_EQ(Balance(Item::Gold), 10'000);
}

// ---- every level-up

namespace {

/// A request that raises something by one level, for 10 of an item.
struct Raise {
    const char* endpoint;
    int item; // 0: the guild pays
    int (*level)();
    void (*start)(DataUpdateManager& calls, int from, const BigInteger& left, const CallbackRecorder& end);
};

#define LEVEL(...) []() -> int { return Data().__VA_ARGS__; }
#define RAISE(...)                                                                                           \
    [](DataUpdateManager& calls, [[maybe_unused]] int from, [[maybe_unused]] const BigInteger& left,         \
       const CallbackRecorder& end) { calls.__VA_ARGS__; }

int CostItemOfUnits() { return Data().r_unit_list.at(0)->cost_num; }
BigInteger Has(int item) { return Data().GetMarkItemAmount(item); }
const Model::r_unit& UnitToLink() { return *Data().r_unit_list.at(1); }

std::vector<Raise> Raises() {
    return {
        {"api/Orvan/OrvanLevelUpEX", Item::Gold, LEVEL(p_orvan->orvan_level),
         RAISE(OrvanLevelUp(from, 1, left, end))},
        {"api/Orvan/OrvanEnhanceEX", Item::SoulStone, LEVEL(p_orvan->orvan_enhance),
         RAISE(OrvanEnhance(from, left, end))},
        {"api/Orvan/OrvanEvolutionEX", Item::Essence, LEVEL(p_orvan->orvan_evolution),
         RAISE(OrvanEvolution(from, Has(Item::SoulStone), left, end))},
        {"api/Orvan/OrvanSkillLevelUpEX", Item::Elixir, LEVEL(p_orvan_skill_list.Find(261001)->skill_level),
         RAISE(OrvanSkillLevelUp(261001, 1, left, from, end))},
        {"api/Quest/QuestLevelUpEX", Item::Gold, LEVEL(p_quest_list.Find(331001)->quest_level),
         RAISE(QuestLevelUp(331001, from, 1, left, end))},
        {"api/Unit/UnitEnhanceEX", CostItemOfUnits(), LEVEL(p_unit_list.Find(111001)->enhance_lv),
         RAISE(UnitEnhance(111001, left, Has(Data().r_unit_list.at(0)->exceed_num), from, end))},
        {"api/Unit/UnitLinkEX", UnitToLink().link_num1, LEVEL(p_unit_list.Find(111002)->link),
         RAISE(UnitLink(111002, left, Has(UnitToLink().link_num2), end))},
        {"api/Costume/CostumeEnhanceEX", Item::Elixir, LEVEL(p_costume_list.Find(100011)->costume_level),
         RAISE(CostumeEnhance(100011, from, 1, Item::Elixir, left, end))},
        {"api/Equip/EquipEffectLevelUpEX", Data().r_equip_list.at(0)->cost_num[0],
         LEVEL(p_equip_list.at(0)->equip_effect_level[0]),
         RAISE(EquipEffectLevelUp(751101, Data().p_equip_list.at(0)->equip_effect[0], from, left, end))},
        {"api/Equip/EquipRemodelingLevelUpEX", Data().r_equip_remodeling_list.at(0)->cost_num,
         LEVEL(p_equip_remodeling_list.at(0)->equip_remodeling_level),
         RAISE(EquipRemodelingLevelUp(761001, left, from, end))},
        {"api/HideOut/EnhanceBuilderEX", Item::HighElixir, LEVEL(p_builder_list.at(0)->enhance_lv),
         RAISE(EnhanceBuilder(541001, left, from, end))},
        {"api/Relics/TreasureLevelUpEX", Item::Elixir, LEVEL(p_treasure_list.Find(721001)->level),
         RAISE(TreasureLevelUp(721001, 0, 1, left, from, end))},
        {"api/Relics/AncientEquipLevelUpEX", Item::Elixir, LEVEL(p_ancient_equip_list.at(0)->enhance_lv),
         RAISE(AncientEquipLevelUp(741101, 0, 1, left, from, end))},
        {"api/Artifact/ArtifactLevelUpEX", Item::Elixir, LEVEL(p_artifact_list.Find(731001)->artifact_level),
         RAISE(ArtifactLevelUp(731001, 0, 1, left + 10, left, 0, from, end))},
        {"api/Guild/GuildTreasureLevelUpEX", 0, LEVEL(p_guild_treasure_list.at(0)->treasure_level),
         RAISE(GuildTreasureLevelUp(Data().Guild->guild_uid, Data().p_guild_treasure_list.at(0)->treasure_uid,
                                    from, end))},
    };
}

void OwnOneOfEach(Server::Account& account) {
    Server::Reply ignored;
    Server::GiveEquip(account, 751101, ignored);
    account.FindOrAddRow(
        "p_unit", {{"unit_id", 111002}, {"enhance_lv", 100}, {"link", 0}, {"is_join", 0}, {"amount", 1}});
    account.FindOrAddRow("p_orvan_skill", {{"skill_id", 261001}, {"skill_level", 1}});
    account.FindOrAddRow("p_equip_remodeling",
                         {{"equip_remodeling_id", 761001}, {"equip_remodeling_level", 1}});
    account.FindOrAddRow("p_builder", {{"builder_id", 541001}, {"enhance_lv", 1}});
    account.FindOrAddRow("p_build_effect", ToJson<Server::Json>(Model::p_build_effect{.builder_id = 541001}));
    account.FindOrAddRow("p_treasure", {{"treasure_id", 721001}, {"level", 1}});
    account.FindOrAddRow("p_ancient_equip", {{"ancient_equip_id", 741101}, {"amount", 9}, {"enhance_lv", 1}});
    account.FindOrAddRow(
        "p_artifact",
        {{"artifact_id", 731001}, {"artifact_level", 1}, {"artifact_upgrade", 0}, {"amount", 0}});
    Server::Join(Server::FoundGuild(account, {{"guild_name", "Elks"}, {"guild_flag", 1000}}), account);
    for (const Raise& raise : Raises())
        if (raise.item) account.SetItem(raise.item, 1000);
}

} // namespace

struct RaiseTest : TurnsTest {
    RaiseTest() {
        Change(OwnOneOfEach);
        SignIn(data.p_account->account_id);
    }
    void Start(const Raise& raise) { raise.start(calls, raise.level(), Balance(raise.item) - 10, end); }
    bool Succeeds(const Raise& raise) {
        results.clear();
        Start(raise);
        return std::stoi(WaitForEnd()) == 1;
    }
    void ExpectPaidOnce(const Raise& raise, const BigInteger& before) {
        if (!raise.item) return;
        EXPECT_EQ(Balance(raise.item), before - 10);
        EXPECT_EQ(Stored(raise.item), before - 10);
    }
};

TEST_F(RaiseTest, ALostReplyCostsNothingMore) {
    for (const Raise& raise : Raises()) {
        SCOPED_TRACE(raise.endpoint);
        const int level = raise.level();
        const BigInteger balance = Balance(raise.item);
        server->host->SetFault(raise.endpoint, {.isReplyLost = true});
        EXPECT_TRUE(Succeeds(raise));
        EXPECT_EQ(raise.level(), level + 1);
        ExpectPaidOnce(raise, balance);
    }
}

TEST_F(RaiseTest, ASecondOneFromTheSameLevelIsNotSent) {
    for (const Raise& raise : Raises()) {
        SCOPED_TRACE(raise.endpoint);
        const int level = raise.level();
        const BigInteger balance = Balance(raise.item);
        results.clear();
        Start(raise);
        Start(raise);
        Until([&] { return results.size() == 2; });
        EXPECT_EQ(RequestCount(raise.endpoint), 1);
        EXPECT_EQ(raise.level(), level + 1);
        ExpectPaidOnce(raise, balance);
    }
}
