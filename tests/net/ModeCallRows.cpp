/*
 * Lists the calls of the arena, dungeon, expedition, explore and hideout modes in one table, with
 * the answers and changed tables expected of each. PrepareModes gives one account what the rows
 * need, and the rows then run on what earlier rows have committed. A mode therefore begins with
 * rows that commit, such as a join or a start, followed by the calls that use the result.
 */
#include "AllCalls.h"
#include "server/Calls.h"

// The diamonds cover the amounts that the hideout rows pay in Item::Dia, and the unit added here
// is the one that StartExplore sends out.
static void PrepareModes(Server::Account& account) {
    account.SingleRow("p_account")["player_level"] = 150;
    account.SetItem(Item::Dia, 5000);
    Server::AddUnit(account, 111002, 1);
}

// Shared because the rows of a mode must agree: a duel has to end against the opponent it was
// joined with, and the hideout rows work on the builder that BuyBuilder has committed.
constexpr int champion = 900001, builder = 541001;

// Puts the uid of the joined duel into Data() first, since ArenaResult has no argument for it. The
// 1 after the opponent marks a win.
static void WinDuel(DataUpdateManager& calls, const CallbackRecorder& end) {
    // Comes from the ArenaJoin row, so no row that commits another code may stand between that one
    // and the result.
    Data().arena_battle_uid = committedCode;
    calls.ArenaResult(champion, 1, 7, 8, 90, end);
}

// A single expedition reports just the first of these, while the sweep passes the whole list.
static const std::vector<Model::reward> materials = {{710115, 36}, {710116, 36}, {710117, 36}};

// Rows that would end something early don't commit. Cancelling the exploration is undone for
// GetExploreReward, which comes 4 hours later, exactly the 4 * 3600 seconds that StartExplore
// asked for. In the same way the advert and NowCompleteBuild leave the building under way for
// CompleteBuild, where 2 hours are more than the 5400 seconds it takes. GolemDungeonResult gets
// its uid as an argument and so needs no function of its own, but it too must follow its join
// directly.
static const CallRows modes(
    "Modes", PrepareModes,
    {
        CallRow("api/Arena/GetArenaDataEX", CALL(GetArenaData(end)))
            .CallsBackWith("", "silence")
            .Changes("b_arena_season p_account_arena p_arena_ranking p_costume"),
        CallRow("api/Arena/GetArenaRankingDataEX", CALL(GetArenaRankingData(end)))
            .CallsBackWith("", "silence")
            .Concurrent()
            .Changes("p_account_arena p_arena_ranking"),
        CallRow("api/Arena/ArenaJoinEX", CALL(ArenaJoin(champion, end)))
            .CallsBackWith("uid", "-7", "0")
            .Changes("p_buff p_item p_option p_orvan p_orvan_skill p_unit")
            .AlsoIfRefused()
            .Commits(),
        CallRow("api/Arena/ArenaResultEX", WinDuel)
            .CallsBackWith("1", "1", "0")
            .Changes("p_item")
            .AlsoIfRefused()
            .Commits(), // GetArenaRecordData lists the duel
        CallRow("api/Arena/GetArenaRecordDataEX", CALL(GetArenaRecordData(end)))
            .CallsBackWith("", "silence")
            .Concurrent()
            .Changes("p_account_arena p_arena_record"),

        CallRow("api/Dungeon/GolemDungeonJoinEX", CALL(GolemDungeonJoin(320001, 2, end)))
            .CallsBackWith("uid", "-7", "0")
            .Changes("p_item")
            .Commits(),
        CallRow("api/Dungeon/GolemDungeonResultEX",
                CALL(GolemDungeonResult(committedCode, 320001, 9, 1, 90, 99, 5, end)))
            .CallsBackWith("1", "0", "0")
            .Changes("p_dungeon p_item")
            .Commits(),
        CallRow("api/Dungeon/GolemDungeonSweepEX", CALL(GolemDungeonSweep(320001, 2, 0, 270, 117, 15, end)))
            .CallsBackWith("1", "0", "0")
            .Changes("p_item"),

        CallRow("api/Expedition/JoinExpeditionEX",
                CALL(JoinExpedition(350101, Item::ExpeditionTicket, 2, end)))
            .Changes("p_item")
            .Commits(),
        CallRow("api/Expedition/ExpeditionResultEX", CALL(ExpeditionResult(350101, materials[0], 1, end)))
            .Changes("p_expedition p_item")
            .Commits(),
        CallRow("api/Expedition/SweepExpeditionEX",
                CALL(SweepExpedition(350101, Item::ExpeditionTicket, 1, materials, end)))
            .Changes("p_item"),

        CallRow("api/Explore/BuyExploreSlotEX", CALL(BuyExploreSlot(2, end)))
            .Changes("p_explore p_item")
            .Commits(),
        CallRow("api/Explore/StartExploreEX", CALL(StartExplore(2, 0, 111002, 4 * 3600, end)))
            .Changes("p_explore p_unit serverTime")
            .Commits(),
        CallRow("api/Explore/SeeExploreAdEX", CALL(SeeExploreAd(2, end))).Changes("p_explore"),
        CallRow("api/Explore/CancelExploreEX", CALL(CancelExplore(2, end))).Changes("p_explore p_unit"),
        CallRow("api/Explore/GetExploreRewardEX",
                CALL(GetExploreReward(2, 200, 1, Item::MemoryChest, 1, end)))
            .HoursLater(4)
            .Changes("p_explore p_item p_unit"),

        CallRow("api/HideOut/BuyBuilderEX", CALL(BuyBuilder(builder, 1500, end)))
            .Changes("p_build_change_free p_build_effect p_builder p_item")
            .Commits(),
        CallRow("api/HideOut/EnhanceBuilderEX", CALL(EnhanceBuilder(builder, 5, 1, end)))
            .Changes("p_builder p_item"),
        CallRow("api/HideOut/ChangeBuildMaterialEX", CALL(ChangeBuildMaterial(builder, 0, 0, end)))
            .Changes("p_build_change_free p_build_effect"),
        CallRow("api/HideOut/ChangeBuildGetEffectEX",
                CALL(ChangeBuildGetEffect(builder, Item::Dia, 1400, end)))
            .Changes("p_build_effect p_item"),
        CallRow("api/HideOut/StartBuildEX", CALL(StartBuild(builder, 710115, 25, 5400, end)))
            .Changes("p_build_effect p_item serverTime")
            .Commits(),
        CallRow("api/HideOut/ViewBuildAdsEX", CALL(AdViewBuild(builder, end)))
            .Changes("p_build_effect serverTime")
            .IfRefused("serverTime"),
        CallRow("api/HideOut/NowCompleteBuildEX", CALL(NowCompleteBuild(builder, Item::Dia, 1470, end)))
            .Changes("p_build_effect p_build_effect_value p_item serverTime"),
        CallRow("api/HideOut/CompleteBuildEX", CALL(CompleteBuild(builder, end)))
            .HoursLater(2)
            .Changes("p_build_effect p_build_effect_value"),
        CallRow("api/HideOut/GetBuildStepEX", CALL(GetBuildStep(end))).CallsBackWith("list", "none"),
    });
