/*
 * Draws one chapter of the profile's list and runs its button. The state is derived from the
 * player's position, the furthest chapter and the claimed rewards, then kept in `btn_state`, by
 * which both the look and the click go. `init` has to come first, as it supplies the chapter that
 * the other methods read. A click claims the reward or asks whether to travel. After a claim the
 * state is derived again, so that the same button can offer the travel.
 */
#include "boot/profile/ChapterInfoCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Stages.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ChapterInfoCtr);

using ChapterState = State::PROFILE_CHAPTER_STATE;

static bool IsRewardClaimed(const Model::r_stage& chapter) {
    const auto reward = FindFirst(Data().p_stage_reward_list, [&](const Model::p_stage_reward& each) {
        // A reward's `chapter_id` is the chapter's number within its continent.
        return each.continent_id == chapter.continent_id && each.chapter_id == chapter.chapter;
    });
    // A chapter without an entry counts as unclaimed, like one whose `get_reward` is below 1.
    return reward && reward->get_reward >= 1;
}

static ChapterState StateOfChapter(const Model::r_stage& chapter) {
    const Model::p_stage& position = *Data().p_stage;
    const int furthest = Data().p_info->last_chapter_id;
    // The position is tested first, so the chapter where the player stands is NOW even if it lies
    // behind the furthest one. For the others, say with a furthest id of 12: 13 is NO_REACH, 12 is
    // GET_END, and 11 is GETABLE until its reward is claimed, then GET_END.
    if (position.continent_id == chapter.continent_id && position.chapter == chapter.chapter)
        return ChapterState::NOW;
    if (chapter.chapter_id > furthest) return ChapterState::NO_REACH;
    return chapter.chapter_id < furthest && !IsRewardClaimed(chapter) ? ChapterState::GETABLE
                                                                      : ChapterState::GET_END;
}

void ChapterInfoCtr::OnCreate() {
    Bind(labelNumber, "LabelNumber");
    Bind(labelChapter, "Label");
    Bind(rewardMark, "Icon");
    Bind(nowTxt, "Now");
    Bind(ButtonBack, "BackButton");
    Bind(buttonBackIcon, "BackButton/Icon");
    Bind(buttonBackLabel, "BackButton/Label");
    BindClickWithSound(this, "BackButton", &ChapterInfoCtr::ClickBtn);
}

void ChapterInfoCtr::init(std::shared_ptr<Model::r_stage> stage) {
    r_stage = std::move(stage);
    labelNumber->SetText(std::to_string(r_stage->chapter));
    labelChapter->SetText(ChapterName(r_stage->chapter) + "\n1-" + std::to_string(r_stage->stage));
    SetBtnState();
}

void ChapterInfoCtr::SetBtnState() {
    constexpr Color nowColor = Color::Hex(0xff7200), noNowColor = Color::Hex(0x5b6dc6);
    btn_state = StateOfChapter(*r_stage);
    const bool isNow = btn_state == ChapterState::NOW, isAhead = btn_state == ChapterState::NO_REACH;
    const bool hasReward = btn_state == ChapterState::GETABLE;

    labelChapter->object().SetActive(!isAhead && IsRewardClaimed(*r_stage));
    // Either the name or the mark shows, never both: the name once the reward is claimed, the mark
    // before that and for chapters ahead.
    rewardMark->SetActive(!labelChapter->object().Active());
    nowTxt->object().SetActive(isNow || isAhead);
    nowTxt->SetText(Message::GetMessage(isNow ? "COMMON_ONGOING" : "COMMON_FAIL_GOAL"));
    nowTxt->SetColor(isNow ? nowColor : noNowColor);
    ButtonBack->SetActive(!isNow && !isAhead);
    buttonBackIcon->SetSprite(hasReward ? "stage_reward_btn" : "stage_restart_btn");
    buttonBackLabel->SetText(Message::GetMessage(hasReward ? "CAPTION_RECEIVE" : "STAGE_MOVE_TITLE"));
}

void ChapterInfoCtr::ClickBtn() {
    // SetBtnState hides the button for NOW and NO_REACH, so a click in a state other than GET_END
    // means GETABLE.
    if (btn_state == ChapterState::GET_END) return AskToMove();
    DataUpdateManager::Ins().GetStageReward(
        r_stage->continent_id, r_stage->chapter,
        DisableButtonUntil(*ButtonBack, this, &ChapterInfoCtr::OnClaimed));
}

void ChapterInfoCtr::AskToMove() {
    const auto moved = [](int result) {
        if (result == 1) Data().StageMove();
    };
    // The lambda holds its own pointer to the chapter. If `init` gives this row another one while
    // the question is open, a "yes" still leads to the place that was named.
    const auto move = [this, moved, chapter = r_stage](Object*) {
        DataUpdateManager::Ins().SaveMoveStage(chapter, {this, moved});
    };
    const std::string place = ContinentName(r_stage->continent_id) + " " + ChapterName(r_stage->chapter);
    PopupManager::Ins().PopupCommonYesNo(Message::GetMessageWith("STAGE_MOVE_TXT", place),
                                         Message::GetMessage("STAGE_MOVE_TITLE"), {this, move});
}

void ChapterInfoCtr::OnClaimed(int result) {
    if (result != 1) return;
    Post(GET_DIA, this);
    ButtonBack->SetActive(false); // appears anew: the second half of a double click doesn't reach "Travel"
    // The button turns to travel only if the reward list already holds the claim at this point.
    SetBtnState();
    Ui().StageClearRewardNewMark();
}
