#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Label.h"
#include "modes/hideout/HideOutRules.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupCtr.h"

#include <array>

/// Lets the server choose another material or another effect for a prepared job, the first time of a day for
/// free. It shows the job before and after the last change.
class BuildChangePopup : public PopupCtr {
public:
    void OnCreate() override;

protected:
    /// What the two popups differ in, besides how they show a job.
    struct Config {
        EVENT_TYPE opening, result;
        const char* title;
        int Model::p_build_change_free::* freeUsed;
        void (DataUpdateManager::*call)(int builder, int item, const BigInteger& cost, Callback<int> end);
    };
    explicit BuildChangePopup(const Config& config)
        : config(config) {}
    virtual std::array<Price, 2> Prices() const = 0;
    virtual void ShowJob(const Object& side, const Model::p_build_effect& job) const = 0;

    std::shared_ptr<Model::r_builder_effect> r_builder_effect;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ButtonInfoUpdaet();
    void ChangeAfterInfoUpdate();
    void ChangeFree();
    void Change(Object* go);
    void Send(Price price);

    Config config;
    BuildJob p_build_effect;
    WeakRef<Label> labelTitle;
    WeakRef<Object> before, after, goAfterMessage;
    WeakRef<Object> buttonFree;
    std::array<WeakRef<Object>, 2> buttonsPaid;
};

class BuildMaterialChangePopup : public BuildChangePopup {
public:
    BuildMaterialChangePopup();

private:
    std::array<Price, 2> Prices() const override;
    void ShowJob(const Object& side, const Model::p_build_effect& job) const override;
};

class BuildGetEffectChangePopupCtr : public BuildChangePopup {
public:
    BuildGetEffectChangePopupCtr();

private:
    std::array<Price, 2> Prices() const override;
    void ShowJob(const Object& side, const Model::p_build_effect& job) const override;
};
