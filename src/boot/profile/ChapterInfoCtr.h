#pragma once

#include "core/model/Model.h"
#include "core/state/State.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A chapter in the profile. Its button claims the reward for clearing it. Once that is claimed,
/// it moves the battle there.
class ChapterInfoCtr : public Component {
public:
    void init(std::shared_ptr<Model::r_stage> stage);

    void OnCreate() override;

private:
    void SetBtnState();
    void ClickBtn();
    void AskToMove();
    void OnClaimed(int result);

    WeakRef<Label> labelNumber;
    WeakRef<Label> labelChapter;
    WeakRef<Object> rewardMark;
    WeakRef<Label> nowTxt;
    WeakRef<Object> ButtonBack;
    WeakRef<Sprite> buttonBackIcon;
    WeakRef<Label> buttonBackLabel;

    std::shared_ptr<Model::r_stage> r_stage;
    State::PROFILE_CHAPTER_STATE btn_state = State::PROFILE_CHAPTER_STATE::NO_REACH;
};
