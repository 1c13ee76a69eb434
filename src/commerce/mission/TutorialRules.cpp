#include "commerce/mission/TutorialRules.h"

#include "core/state/DataManager.h"

#include <algorithm>

std::optional<State::TUTORIAL> QuestType(int tutorial_mission_id) {
    using enum State::TUTORIAL;
    constexpr int beforeFirst = 891000;
    static const std::pair<State::TUTORIAL, std::vector<int>> steps[] = {
        {MONSTER_KILL, {1, 7, 13, 18, 23, 29, 33, 43, 56, 62, 68, 73, 78}},
        {QUEST_LEVEL_UP, {2, 8, 14, 26, 30, 34, 57, 63, 69}},
        {ATTACK_ANIMA_SUMMON, {3, 24, 38, 47, 58, 79}},
        {ATTACK_ANIMA_ENHANCE, {4, 9, 59, 64}},
        {ORVAN_LEVEL_UP, {5, 10, 16, 21, 27, 31, 35, 41, 45, 49, 51, 54, 60, 65, 71, 76}},
        {STAGE, {6, 11, 17, 22, 28, 32, 37, 42, 46, 50, 53, 61, 66, 72, 77}},
        {ANIMARISE_SKILL_LEVEL_UP, {12, 67}},
        {ORVAN_ENHANCE, {15, 19, 36, 40, 48, 52, 55, 70, 74}},
        {TREASURE_GET, {20, 44, 75}},
        {ANIMA_CHANGE, {25, 80}},
        {TREASURE_ENHANCE, {39}},
    };
    for (const auto& [kind, numbers] : steps)
        if (std::ranges::count(numbers, tutorial_mission_id - beforeFirst)) return kind;
    return std::nullopt;
}

/// The furthest stage as one number: 207 is the seventh of the third chapter.
static int TutorialStageCount() {
    const Model::p_info& info = *Data().p_info;
    const auto& chapters = Data().r_stage_list;
    const auto chapter = std::ranges::find(chapters, info.last_chapter_id, &Model::r_stage::chapter_id);
    return info.stage + (chapter == chapters.end() ? 0 : 100 * int(chapter - chapters.begin()));
}

std::optional<int> CumulativeCount(State::TUTORIAL kind) {
    using enum State::TUTORIAL;
    switch (kind) {
    case ORVAN_LEVEL_UP:
        return Data().p_orvan->orvan_level;
    case STAGE:
        return TutorialStageCount();
    case ANIMARISE_SKILL_LEVEL_UP: {
        const auto skill = Data().p_orvan_skill_list.Find(Model::animaRiseSkill);
        return skill ? skill->skill_level : 0;
    }
    case ORVAN_ENHANCE:
        return Data().p_orvan->orvan_enhance;
    case TREASURE_GET:
        return int(Data().p_treasure_list.size());
    default:
        return std::nullopt;
    }
}

std::shared_ptr<Model::p_tutorial_mission> CurrentTutorialMission() {
    std::shared_ptr<Model::p_tutorial_mission> first;
    for (const auto& mission : Data().p_tutorial_mission_list) {
        if (mission->complete == Model::REWARD_STATE::COMPLETE) return mission;
        if (mission->complete != Model::REWARD_STATE::INCOMPLETE) continue;
        if (!first || mission->tutorial_mission_id < first->tutorial_mission_id) first = mission;
    }
    return first;
}
