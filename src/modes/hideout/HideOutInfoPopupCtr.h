#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"

/// An overview of the hideout: its step, the steps of its buildings, and all that
/// these add to the player's stats.
class HideOutInfoPopupCtr : public PopupCtr {
public:
    /// Asks the server for the buildings' steps, and opens when they have arrived. Until then `button` is
    /// disabled.
    void init(Object& button);
    void OnCreate() override;

private:
    void InfoUpdate(std::optional<Model::List<Model::p_build_step>> steps);
    void ShowStep();
    void ShowEffects();

    WeakRef<Sprite> spriteMyRoom;
    WeakRef<Label> labelMyroomTitle;
    WeakRef<Label> labelHideOutStep;
    WeakRef<Label> labelBuildCount;
    WeakRef<Object> buildings;
    WeakRef<Table> effects;
};
