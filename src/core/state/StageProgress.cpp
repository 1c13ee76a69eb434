#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/LocalCopy.h"
#include "core/state/ServerCalls.h"
#include "core/state/ServerWait.h"
#include "core/state/Stages.h"

#include <nlohmann/json.hpp>

// ---- stages

static bool HasStage(const std::shared_ptr<Model::r_stage>& chapter, int stage) {
    return chapter && stage >= 1 && stage <= chapter->stage;
}

bool DataManager::IsKnownPosition(const Model::p_stage& position) const {
    return HasStage(ChapterAt(position.continent_id, position.chapter), position.cur_stage);
}

static void EnterChapter(Model::p_stage& position, const Model::r_stage& chapter) {
    position.continent_id = chapter.continent_id;
    position.chapter = chapter.chapter;
    position.cur_stage = 1;
}

EVENT_TYPE DataManager::NextStage(std::shared_ptr<Model::r_stage> stage) {
    if (p_stage->cur_stage != stage->stage) {
        ++p_stage->cur_stage;
        LastStageSave(*stage);
        StageDataSave();
        return NEXT_STAGE;
    }
    auto next = ChapterAt(p_stage->continent_id, p_stage->chapter + 1);
    if (!next) next = ChapterAt(p_stage->continent_id + 1, 1);
    if (!next) { // there is no other chapter: the last stage again
        StageDataSave();
        return NEXT_STAGE;
    }
    EnterChapter(*p_stage, *next);
    LastStageSave(*next);
    StageDataSave();
    hooks.stageEntered(next);
    hooks.chapterCleared();
    return NEXT_CONTINENT;
}

void DataManager::LastStageSave(const Model::r_stage& stage) {
    const int before = p_info->last_chapter_id;
    if (stage.chapter_id < before) return;
    if (stage.chapter_id == before && p_stage->cur_stage < p_info->stage) return;
    p_info->last_chapter_id = stage.chapter_id;
    p_info->stage = p_stage->cur_stage;
    InfoDataSave();
    hooks.stageReached();
    Post(TUTORIAL_CHECK, this, {State::TUTORIAL::STAGE, 0});
    if (before < stage.chapter_id) RefreshPlayerData();
}

void DataManager::StageMove() {
    const auto stage = ChapterAt(p_stage->continent_id, p_stage->chapter);
    if (!stage) return;
    EnterChapter(*p_stage, *stage);
    StageDataSave(); // otherwise the next login would go on from the old copy, if that is further on
    hooks.stageEntered(stage);
    const auto known = [this, stage, wait = std::make_shared<ServerWait>()] {
        Post(STAGE_REFRESH, this, {stage->continent_id, stage});
    };
    ServerCalls::Ins().GetStageHp({this, known});
}

void DataManager::StageBossKillChage(int bossKill) {
    p_stage->boss_kill = bossKill;
    StageDataSave();
}

// ---- copies on this device

void DataManager::StageDataSave() {
    p_stage->player_uid = p_account->player_uid;
    SaveCopy("p_stage", ToJson(*p_stage));
}

void DataManager::InfoDataSave() {
    SaveCopy("p_info", ToJson(Model::p_info_save(*p_info, p_account->player_uid)));
}

void DataManager::StageDataLoad() {
    ReadCopy("p_stage", p_account->player_uid, [this](const Row& row) {
        const auto saved = row.Make<Model::p_stage>();
        if (!IsKnownPosition(*saved) || saved->continent_id < p_stage->continent_id) return;
        const bool laterStage = saved->chapter >= p_stage->chapter && saved->cur_stage > p_stage->cur_stage;
        if (!laterStage && saved->chapter <= p_stage->chapter) return;
        p_stage = saved;
        // The login has brought the hit points of the server's stage, not of this one.
        ServerCalls::Ins().GetStageHp(Callback<>(this, [] { hooks.stageHpLoaded(); }));
    });
}

void DataManager::InfoDataLoad() {
    ReadCopy("p_info", p_account->player_uid,
             [this](const Row& row) { RaiseInfo(*row.Make<Model::p_info>()); });
}

void DataManager::RaiseInfo(const Model::p_info& copy) {
    p_info->play_time = std::max(p_info->play_time, copy.play_time);
    p_info->monster_kill = std::max(p_info->monster_kill, copy.monster_kill);
    const auto reached = [](const Model::p_info& info) {
        return std::pair(info.last_chapter_id, info.stage);
    };
    if (!HasStage(ChapterWithId(copy.last_chapter_id), copy.stage) || reached(copy) <= reached(*p_info))
        return;
    p_info->last_chapter_id = copy.last_chapter_id;
    p_info->stage = copy.stage;
    SyncSoon();
}
