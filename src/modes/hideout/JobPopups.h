#pragma once

#include "modes/hideout/BuilderCtr.h"
#include "shell/popups/PopupCtr.h"

#include <array>

// The popups that start a job and that finish it at once for a price. A builder's row opens each with an
// event.

class BuildStartPopupCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void BuildStart();

    std::shared_ptr<Model::r_build> r_build;
    std::shared_ptr<Model::r_builder_effect> r_builder_effect;
    BuildJob p_build_effect;
};

/// Finishes a running job at once. It closes when the job ends by itself.
class BuildNowCompletePopupCtr : public PopupCtr {
public:
    void Refresh() override;
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void NowComplete(Object* go);
    void OnCompleted(BuilderCtr& row, int builder_id, Price paid);

    BuildJob p_build_effect;
    WeakRef<BuilderCtr> builderCtr;
    std::array<Price, 2> prices;
    std::array<WeakRef<Object>, 2> buttons;
    WeakRef<Countdown> countdown;
};
