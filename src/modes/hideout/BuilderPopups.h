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

    Ref<Table> table;
};

class BuilderBuyPopupCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Buy(Object* go);

    std::shared_ptr<Model::r_builder> r_builder;
    Ref<Label> labelMessage;
};

class BuilderEnhancePopupCtr : public PopupCtr {
public:
    void Refresh() override;
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void InfoUpdate();
    void Enhance();
    void Enhanced(int result);

    std::shared_ptr<Model::p_builder> p_builder;
    std::shared_ptr<Model::r_builder_effect> r_next_builder_effect; // none at the highest level

    Ref<Label> labelTitle;
    Ref<Sprite> spriteUnit;
    Ref<Label> labelCurEffectLabel1, labelCurEffectLabel2, labelNextEffectLabel1, labelNextEffectLabel2;
    Ref<ItemBalance> balance;
    Ref<Object> ButtonEnhance, ButtonConfirm;
    AimedSparks enhanceEffect;
};
