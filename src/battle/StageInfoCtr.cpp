#include "battle/StageInfoCtr.h"

#include "battle/BattleSceneManager.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/Products.h"
#include "core/state/Stages.h"
#include "net/DataUpdateManager.h"
#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/popups/SavingCtr.h"
#include "shell/widgets/Countdown.h"

COMPONENT(StageInfoCtr);

static bool HasOpponentFallen() { return BattleSceneManager::Ins().unitCtr_Monster->battle_unit->hp <= 0; }

void StageInfoCtr::Init() {
    Bind(goContinent, "Continent");
    Bind(labelContinent, "Continent/Label");
    Bind(labelStage, "StageLabel");
    titles = labelStage->object().GetInParents<Table>();
    Bind(goBossInfo, "BossInfoCtr");
    Bind(spriteHp, "BossInfoCtr/BossHp/ForeSprite");
    Bind(labelHp, "BossInfoCtr/BossHp/Label");
    Bind(goBossTime, "BossInfoCtr/BossTime");
    Bind(spriteBossTime, "BossInfoCtr/BossTime/ForeSprite");
    Bind(labelBossTime, "BossInfoCtr/BossTime/Label");
    InitModes();
    EventManager::Ins().AddListener({MONSTER_APPEAR, BOSS_APPEAR, NEXT_CONTINENT, NEXT_FILED,
                                     MONSTER_HP_UPDATE, BOSS_KILL_CHANGE, UNIT_DEAD, STAGE_REFRESH},
                                    {this, &StageInfoCtr::OnEvent});
    goBossTime->SetActive(false);
    ContinentInfoUpdate();
    StageInfoUpdate(1, 10);
    OpenMissedStories();
}

void StageInfoCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case MONSTER_APPEAR:
        StopBossTime();
        ShowOpponent(*parameters[0].Component<UnitCtr>());
        break;
    case BOSS_APPEAR:
        StopBossTime();
        ShowOpponent(*parameters[1].Component<UnitCtr>());
        goBossTime->SetActive(true);
        cBossTime = Start(BossTimeUpdate(parameters[0].Int()));
        break;
    case UNIT_DEAD: // the battle gets this event first, and may have sent the next opponent
        if (HasOpponentFallen()) StopBossTime();
        break;
    case MONSTER_HP_UPDATE:
        HpInfoUpdate(parameters[0].Big(), parameters[1].Big());
        break;
    case NEXT_FILED:
        StageInfoUpdate(parameters[0].Int(), parameters[1].Int());
        Ui().savingCtr->SetField(curFieldCount, maxFieldCount);
        break;
    case BOSS_KILL_CHANGE:
        Start(BossKillChange());
        break;
    case NEXT_CONTINENT:
        ChapterChange();
        break;
    case STAGE_REFRESH:
        ContinentInfoUpdate();
        break;
    default:
        break;
    }
}

// ---- where the player stands

void StageInfoCtr::ContinentInfoUpdate() {
    labelContinent->SetText(CurrentContinentName() + "-" + std::to_string(Data().p_stage->chapter));
    titles->RepositionSoon();
}

void StageInfoCtr::StageInfoUpdate(int curField, int maxField) {
    curFieldCount = curField;
    maxFieldCount = maxField;
    labelStage->SetText(StageLine(*Data().p_stage, curField, maxField));
    titles->RepositionSoon();
}

/// Called when the player has entered a chapter. Clearing the one before may open an episode of the story.
void StageInfoCtr::ChapterChange() {
    ContinentInfoUpdate();
    const DataManager& data = Data();
    const Model::p_stage& now = *data.p_stage;
    std::shared_ptr<Model::r_stage> before; // the last chapter before this one
    for (const auto& each : data.r_stage_list) {
        const bool isBefore = now.chapter > 1
                                  ? each->continent_id == now.continent_id && each->chapter + 1 == now.chapter
                                  : each->continent_id + 1 == now.continent_id;
        if (isBefore && (!before || each->chapter > before->chapter)) before = each;
    }
    if (before) CheckStoryOpen(before->chapter_id);
}

/// Opens the stories of chapters that were cleared so shortly before the game ended that the server hasn't
/// heard of it.
void StageInfoCtr::OpenMissedStories() {
    const DataManager& data = Data();
    for (const auto& story : data.r_story_list) {
        const auto own = FindFirst(data.p_story_list, &Model::p_story::story_id, story->story_id);
        const bool isClosed = own && own->reward_type == 0;
        if (isClosed && story->need_stage_id < data.p_info->last_chapter_id)
            CheckStoryOpen(story->need_stage_id);
    }
}

void StageInfoCtr::CheckStoryOpen(int chapter_id) {
    DataUpdateManager::Ins().CheckStoryOpen(chapter_id, {this, [](int) { Ui().NewMarkCheck(); }});
}

// ---- the opponent

void StageInfoCtr::ShowOpponent(const UnitCtr& unit) {
    HpInfoUpdate(unit.battle_unit->hp, unit.battle_unit->maxhp);
}

void StageInfoCtr::HpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp) {
    labelHp->SetText(Num::MarkNum(hp) + "/" + Num::MarkNum(maxHp));
    spriteHp->SetFill(Num::FillOf(hp, maxHp));
}

Routine StageInfoCtr::BossTimeUpdate(int bossTime) {
    for (int left = bossTime; left >= 0; --left) {
        spriteBossTime->SetFill(left == bossTime ? 1 : float(left) / float(bossTime));
        labelBossTime->SetText(ClockText(left));
        co_await Seconds(1);
        while (!Data().isConnectNetwork) co_await NextFrame(); // no hit counts meanwhile
    }
    // The player may have left the boss for another chapter.
    if (HasOpponentFallen() || !BattleSceneManager::Ins().IsFighting()) co_return;
    FirstDefeat();
    Data().StageBossKillChage(0);
    Post(BOSS_KILL_CHANGE, this);
}

void StageInfoCtr::StopBossTime() {
    cBossTime.Stop();
    goBossTime->SetActive(false);
}

/// Opens an offer of the shop when a boss wins for the first time.
void StageInfoCtr::FirstDefeat() {
    if (PurchaseOf(firstDefeatOffer)) return;
    const auto answered = [](int result) {
        if (result == 1) Ui().EventShopPopupOpen();
    };
    DataUpdateManager::Ins().FirstDefeat({this, answered});
}

/// The fight begins anew, with the stage's boss to come or without it. After a mode, its curtain has to open
/// first, as that gives the battle back.
Routine StageInfoCtr::BossKillChange() {
    while (modeEnd.Running()) co_await NextFrame();
    if (mainScene.mode != Mode::Stage) co_return;
    StopBossTime();
    goBossInfo->SetActive(false);
    const auto closed = [this] {
        // A mode has begun meanwhile; its own curtain follows.
        if (mainScene.mode != Mode::Stage) Post(MAP_CHANGE, this, {Data().p_stage->continent_id});
    };
    const auto opened = [this] {
        if (mainScene.mode == Mode::Stage) goBossInfo->SetActive(true);
    };
    PlayCurtain({this, closed}, {this, opened});
    StageInfoUpdate(curFieldCount, maxFieldCount);
}
