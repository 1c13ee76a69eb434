#pragma once

#include "core/state/EventManager.h"
#include "shell/ScreenCtr.h"
#include "shell/bars/GainText.h"

/// Gold, elixir and diamonds, and beside each what has just come or gone.
class ResourceInfoCtr : public ScreenCtr {
public:
    void Init() override;

    // For whoever changes a balance without an event.
    void UpdateGoldInfo();
    void UpdateElixirInfo();
    void UpdateDiaInfo();
    void UpdateResourceInfo();
    void SetObject(bool _active) { object().SetActive(_active); }

    /// As if its plus were tapped. Without a button there is no click.
    void ClickGoldBtn(Object* go);
    void ClickDiaBtn(Object* go);

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OpenShop(Object* go, int tab);

    Ref<Label> elixir_txt;
    Ref<Label> gold_txt;
    Ref<Label> dia_txt;
    GainText elixir_txt_get;
    GainText gold_txt_get;
    GainText dia_txt_get;
};
