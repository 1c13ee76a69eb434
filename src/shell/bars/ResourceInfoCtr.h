#pragma once

#include "core/state/EventManager.h"
#include "shell/ScreenCtr.h"
#include "shell/bars/GainText.h"

/// Gold, elixir and diamonds, and beside each what has just come or gone.
class ResourceInfoCtr : public ScreenCtr {
public:
    void Init() override;

    // To be called after changing a balance without an event.
    void UpdateGoldInfo();
    void UpdateElixirInfo();
    void UpdateDiaInfo();
    void UpdateResourceInfo();
    void SetObject(bool _active) { object().SetActive(_active); }

    /// Opens the shop, as a tap on the plus beside the balance does. Without a button, it plays no click.
    void ClickGoldBtn(Object* go);
    void ClickDiaBtn(Object* go);

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OpenShop(Object* go, int tab);

    WeakRef<Label> elixir_txt;
    WeakRef<Label> gold_txt;
    WeakRef<Label> dia_txt;
    GainText elixir_txt_get;
    GainText gold_txt_get;
    GainText dia_txt_get;
};
