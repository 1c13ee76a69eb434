/*
 * Counts the kills of a run, shows what they earn and reports them at its end. A join stores the
 * level and the id of the run and resets the count; each kill event then raises one counter and
 * recalculates the rewards. When the battle ends, the totals are reported, and a good answer opens
 * the result popup. The display keeps kills and rewards until the next join, so the popup shows
 * what was reported.
 */
#include "modes/dungeon/GolemDungeonBattleCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "net/DataUpdateManager.h"

COMPONENT(GolemDungeonResultCtr);
COMPONENT(GolemDungeonBattleCtr);

void GolemDungeonResultCtr::Show(const Model::r_dungeon& level, GolemKills kills, const Rewards& rewards) {
    Find<Label>("LabelTitle")
        ->SetText(
            Message::GetMessage("GOLEM_DUNGEON_RESULT_TITLE", {Message::GetMessage(level.dungeon_name_tk)}));
    Find<GolemTally>("Kills")->ShowKills(kills);
    Find<RewardRow>("Reward")->Show(ShownRewards(rewards));
    Open();
}

void GolemDungeonBattleCtr::Init() {
    Bind(tally, "Kills");
    Bind(tableReward, "Reward");
    Bind(golemDungronResultCtr, "Popup/DungeonResult");
    EventManager::Ins().AddListener(
        {GOLEMDUNGEON_JOIN, GOLEM_KILL, CRISTALGOLEM_KILL, GOLEMDUNGEON_BATTLE_END, GOLEMDUNGEON_END},
        {this, &GolemDungeonBattleCtr::OnEvent});
}

void GolemDungeonBattleCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case GOLEMDUNGEON_JOIN:
        r_dungeon = parameters[0].Record<Model::r_dungeon>();
        dungeon_battle_uid = parameters[3].Int();
        // Must come before the update, which would otherwise show the kills of the last run.
        kills = {};
        InfoUpdate();
        return CoverTabs();
    case GOLEM_KILL:
        ++kills.golems;
        return InfoUpdate();
    case CRISTALGOLEM_KILL:
        ++kills.crystalGolems;
        return InfoUpdate();
    case GOLEMDUNGEON_BATTLE_END:
        // The end of a battle is reported only while this display is showing.
        if (Showing()) GolemDungeonResult();
        return;
    case GOLEMDUNGEON_END:
        return UncoverTabs();
    default:
        return;
    }
}

void GolemDungeonBattleCtr::InfoUpdate() {
    // The report has fields for these three items only, whatever the level names.
    constexpr std::array items{Item::SoulStone, Item::MemoryStone, Item::Essence};
    // Calculated from all kills rather than added up per kill, since the third reward depends on
    // full tens: nine kills give none, and the tenth gives the first.
    rewards = DungeonRewards(*r_dungeon, kills);
    for (size_t i = 0; i < rewards.size(); ++i) rewards[i].item_id = items.at(i);
    tally->ShowKills(kills);
    // The third reward stays in this table even at zero; the result popup leaves it out.
    tableReward->Show(rewards);
}

void GolemDungeonBattleCtr::GolemDungeonResult() {
    DataUpdateManager::Ins().GolemDungeonResult(
        dungeon_battle_uid, r_dungeon->dungeon_id, kills.golems, kills.crystalGolems, BalanceWith(rewards[0]),
        BalanceWith(rewards[1]), BalanceWith(rewards[2]), {this, &GolemDungeonBattleCtr::OnReported});
}

void GolemDungeonBattleCtr::OnReported(int code) {
    // Without a good answer there is no result to show, so the run is left with the same event
    // that the result popup was constructed with. That event uncovers the tabs.
    if (code != 1) return LeaveWithoutResult(GOLEMDUNGEON_END);
    golemDungronResultCtr->Show(*r_dungeon, kills, rewards);
}
