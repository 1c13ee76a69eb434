#pragma once

#include "core/model/PlayerGear.h"
#include "core/state/EventManager.h"
#include "gear/artifact/ArtifactBox.h"

/// One owned artifact, with the buttons that lead to its level-up and its advance.
class ArtifactInfoCtr : public Component {
public:
    void Init(std::shared_ptr<Model::p_artifact> own);

    void OnCreate() override;
    void OnShow() override { PlayerInfoUpdate(); }

private:
    void PlayerInfoUpdate();
    void OnResult(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Enhance() { OpenPopup(ARTIFACT_ENHANCE_POPUP_OPEN); }
    void Advance() { OpenPopup(ARTIFACT_ADVANCE_POPUP_OPEN); }
    void OpenPopup(EVENT_TYPE opening);

    std::shared_ptr<Model::p_artifact> p_artifact; // none in a row that isn't used yet

    WeakRef<ArtifactBox> box;
    WeakRef<Label> labelAmount;
    WeakRef<Label> labelName;
    WeakRef<Label> labelOption;
    WeakRef<Label> labelValue;
    WeakRef<Object> buttonEnhance;
    WeakRef<Object> goMaxEnhance;
    WeakRef<Object> buttonAdvance;
    WeakRef<Object> goMaxAdvance;
};
