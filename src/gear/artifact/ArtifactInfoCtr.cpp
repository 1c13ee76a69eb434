/*
 * Draws one row of the artifact list and starts the level-up or the advance of its artifact. The
 * buttons don't call the popups but post an event with the artifact's record. The result comes
 * back as an event too, upon which the row redraws itself and asks for the stats to be worked out
 * anew.
 */
#include "gear/artifact/ArtifactInfoCtr.h"

#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "gear/artifact/ArtifactRules.h"
#include "shell/services/SoundManager.h"

COMPONENT(ArtifactInfoCtr);

void ArtifactInfoCtr::OnCreate() {
    Bind(box, "PF_SkillIcon/Background");
    Bind(labelAmount, "PF_SkillIcon/Background/Amount");
    Bind(labelName, "Name");
    Bind(labelOption, "Info");
    Bind(labelValue, "Info2");
    Bind(buttonEnhance, "ButtonEnhance");
    Bind(goMaxEnhance, "EnhanceMax");
    Bind(buttonAdvance, "ButtonAdvancement");
    Bind(goMaxAdvance, "AdvancementMax");
    BindClick(this, "ButtonEnhance", &ArtifactInfoCtr::Enhance);
    BindClick(this, "ButtonAdvancement", &ArtifactInfoCtr::Advance);
}

void ArtifactInfoCtr::Init(std::shared_ptr<Model::p_artifact> own) {
    // The list calls Init again whenever it is redrawn, so a row registers just the first time,
    // while it has no artifact.
    if (!p_artifact)
        EventManager::Ins().AddListener({ARTIFACT_LEVELUP_RESULT, ARTIFACT_ADVANCE_RESULT},
                                        {this, &ArtifactInfoCtr::OnResult});
    p_artifact = std::move(own);
    PlayerInfoUpdate();
}

void ArtifactInfoCtr::PlayerInfoUpdate() {
    // A hidden row skips the work, as OnShow catches up on it.
    if (!p_artifact || !Showing()) return;
    const Model::p_artifact& own = *p_artifact;
    const Model::r_option& option = ArtifactOption(own);
    box->Show(own.artifact_id, own.artifact_upgrade);
    labelAmount->SetText(ArtifactCopiesText(own));
    labelName->SetText("Lv." + std::to_string(own.artifact_level) + " " +
                       Message::GetMessage(OwnedStep(own).artifact_name_tk));
    labelOption->SetText(Message::GetMessage(option.option_text_tk));
    labelValue->SetText(ArtifactValueText(option, ArtifactValue(own)));

    // The two are independent: at the highest level of a step that has a next one, the level-up
    // shows its maximum while the advance stays on offer.
    const bool hasLevelsLeft = ArtifactLevelsLeft(own) > 0, hasNextStep = bool(NextStep(own));
    buttonEnhance->SetActive(hasLevelsLeft);
    goMaxEnhance->SetActive(!hasLevelsLeft);
    buttonAdvance->SetActive(hasNextStep);
    goMaxAdvance->SetActive(!hasNextStep);
}

void ArtifactInfoCtr::OnResult(EVENT_TYPE, Component*, const Parameters& parameters) {
    // The event reaches the rows of other artifacts too.
    if (parameters[0].Int() != p_artifact->artifact_id) return;
    PlayerInfoUpdate();
    // Posted even if the row is hidden, since the stats don't depend on what is drawn.
    Post(ARTIFACT_OPTION_UPDATE, this, {OwnedStep(*p_artifact).hold_effect});
}

void ArtifactInfoCtr::OpenPopup(EVENT_TYPE opening) {
    SoundManager::Click();
    Post(opening, this, {p_artifact, ArtifactStep(p_artifact->artifact_id, p_artifact->artifact_upgrade)});
}
