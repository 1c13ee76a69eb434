/*
 * Declares popups that keep the record from their latest opening event and work on it until the
 * next one. The list keeps no record: it passes each builder to a BuilderCtr row, whose events
 * open the other two.
 */
#pragma once

#include "engine/ui/Table.h"
#include "modes/hideout/BuilderCtr.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/ItemBalance.h"

// The list of the builders, and the popups that hire and raise them. Each opens upon an event.

class BuilderPopupCtr : public PopupCtr {
public:
    void Refresh() override;
    void OnCreate() override;

private:
    void OnOpen();

    WeakRef<Table> table;
};

class BuilderBuyPopupCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Buy(Object* go);

    // Replaced by each opening. An answer compares it with the record it was sent for before it
    // closes the popup.
    std::shared_ptr<Model::r_builder> r_builder;
    WeakRef<Label> labelMessage;
};

class BuilderEnhancePopupCtr : public PopupCtr {
public:
    void Refresh() override;
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void InfoUpdate();
    void Enhance();
    // When false, the data and the listeners are still updated, but the sound and the sparks are
    // left out.
    void OnEnhanced(bool isStillOpen);

    std::shared_ptr<Model::p_builder> p_builder;
    std::shared_ptr<Model::r_builder_effect> r_next_builder_effect; // none at the highest level

    WeakRef<Label> labelTitle;
    WeakRef<Sprite> spriteUnit;
    WeakRef<Label> labelCurEffectLabel1, labelCurEffectLabel2, labelNextEffectLabel1, labelNextEffectLabel2;
    WeakRef<ItemBalance> balance;
    WeakRef<Object> ButtonEnhance, ButtonConfirm;
    AimedSparks enhanceEffect;
};
