/*
 * Shows one builder's state in two places at once, its slot and its figure. UISetting has to run
 * once before init, as it binds the parts and ties the figure to the slot; init can then be
 * repeated whenever the builder or its job changes.
 */
#include "modes/hideout/BuilderInfoCtr.h"

#include "core/state/EventManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "modes/UnitFigure.h"
#include "modes/hideout/HideOutRules.h"

COMPONENT(BuilderInfoCtr);

void BuilderInfoCtr::UISetting(Object& figure, int unit_id) {
    Bind(sprite, "");
    Bind(labelName, "LabelName");
    Bind(label, "Label");
    // Bound to the same object as the label, so the countdown and the fixed texts take turns in
    // one place.
    Bind(countdown, "Label");
    Bind(goLock, "Lock");
    SetClick(object(), {this, &BuilderInfoCtr::Click});

    goFigure = &figure;
    goHammer = figure.Find("Hammer");
    Skeleton& skeleton = *figure.Find("Builder")->Get<Skeleton>();
    SetUnitFigure(skeleton, unit_id, 0.4f);
    skeleton.Play("Idle", true);
}

void BuilderInfoCtr::init(const Model::r_builder& builder) {
    constexpr int beforeFirstBuilder = 541000;
    constexpr Color colorOFF = Color::Hex(0x0d0d0d), colorON = Color::Hex(0xd0571e);
    const bool isOwned = OwnedBuilder(builder.builder_id) != nullptr;
    const BuildJob job = FindJob(builder.builder_id, Model::JobRunning);

    // Pictures are numbered by the distance from the base id: 541003 gives "myroom_slot3" when
    // owned and "myroom_slot3_b" when not.
    sprite->SetSprite("myroom_slot" + std::to_string(builder.builder_id - beforeFirstBuilder) +
                      (isOwned ? "" : "_b"));
    labelName->SetText(Message::GetMessage(builder.builder_name_tk));
    goLock->SetActive(!isOwned);
    goFigure->SetActive(isOwned);
    goHammer->SetActive(job != nullptr);
    label->SetColor(job ? colorON : colorOFF);
    if (job) return countdown->Run(job->complete_time);
    // Has to come before the text, or a countdown from an earlier job could write over it.
    countdown->Stop();
    label->SetText(Message::GetMessage(isOwned ? "BUILD_ABLE" : "COMMON_LOCK"));
}

void BuilderInfoCtr::Click() { Post(BUILDER_POPUP_OPEN, this); }
