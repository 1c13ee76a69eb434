/*
 * Shows how far the hideout is built and what its effects add up to. A tap first asks the server
 * for the building steps; the popup is filled and opened only when they arrive and the player is
 * still where the tap was made.
 */
#include "modes/hideout/HideOutInfoPopupCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "modes/hideout/HideOutRules.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(HideOutInfoPopupCtr);

void HideOutInfoPopupCtr::OnCreate() {
    Bind(spriteMyRoom, "MyRoom");
    Bind(labelMyroomTitle, "TitleBG/Label");
    Bind(labelHideOutStep, "CurStep/LabelStep");
    Bind(labelBuildCount, "CurStep/LabelCount");
    Bind(buildings, "BuilderStep");
    Bind(effects, "GetEffect");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
}

void HideOutInfoPopupCtr::init(Object& button) {
    const BackStack& screens = SceneManager::Ins().BackButtonList;
    // The newest entry is remembered at the tap. If another one is on top when the answer comes,
    // the answer is dropped, so the popup does not open over it.
    const auto loaded = [this, &screens, before = screens.Newest()](auto steps) {
        if (screens.Newest() != before) return; // the player has opened something else
        InfoUpdate(std::move(steps));
    };
    DataUpdateManager::Ins().GetBuildStep(DisableButtonUntil(button, this, loaded));
}

void HideOutInfoPopupCtr::InfoUpdate(std::optional<Model::List<Model::p_build_step>> steps) {
    // The popup itself is still closed at this point, so its parent is asked instead.
    if (!object().Parent()->Showing()) return; // the player has moved on to another screen
    // An empty optional means that the request failed; an empty list is a valid answer.
    if (!steps) {
        ShowMessage("COMMON_REQUEST_FAILED");
        return;
    }
    int line = 0;
    // The order of the ids is the order of the lines. A building without an entry in the answer
    // counts as being at step 1.
    for (const int building : {531001, 532001, 533001}) {
        const auto step = FindFirst(*steps, &Model::p_build_step::build_id, building);
        buildings->Child(line++)->Get<Label>()->SetText(BuildingText(building, step ? step->step_id : 1));
    }
    ShowEffects();
    ShowStep();
    Open();
    SoundManager::Click();
}

void HideOutInfoPopupCtr::ShowEffects() {
    const auto& kinds = Data().r_build_effect_list;
    const auto lines = MakeRows<Widget>(effects->object(), kinds.size());
    for (size_t i = 0; i < kinds.size(); ++i) {
        const int id = kinds[i]->effect_id;
        // An effect that the player has not gained yet has no entry and is shown with the value 0.
        const auto total =
            FindFirst(Data().p_build_effect_value_list, &Model::p_build_effect_value::effect_id, id);
        const Object& line = lines[i]->object();
        line.Find("LabelTitle")->Get<Label>()->SetText(EffectName(id));
        line.Find("Label")->Get<Label>()->SetText(EffectValue(id, total ? total->effect_value : 0));
    }
    effects->Reposition();
}

void HideOutInfoPopupCtr::ShowStep() {
    const HideOutStep step = CurrentHideOutStep();
    spriteMyRoom->SetSprite(step.Picture());
    labelMyroomTitle->SetText(Message::GetMessage("HIDEOUT_STEP", {std::to_string(step.index)}));
    labelHideOutStep->SetText(Message::GetMessage("STEP", {std::to_string(step.index)}));
    // With 3 of 5 built this reads "3/5". A needed count of 0 marks the last step, which has
    // nothing left to count.
    labelBuildCount->SetText(step.needed ? std::to_string(step.built) + "/" + std::to_string(step.needed)
                                         : "MAX");
}
