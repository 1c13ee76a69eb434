#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/widgets/Countdown.h"

/// A builder's slot in the hideout, and its figure in front of the house. A tap opens the builders' list.
class BuilderInfoCtr : public Component {
public:
    /// `figure` contains the builder's skeleton, which shows this unit, and its hammer.
    void UISetting(Object& figure, int unit_id);
    void init(const Model::r_builder& builder);

private:
    void Click();

    WeakRef<Sprite> sprite;
    WeakRef<Label> labelName;
    WeakRef<Label> label;
    WeakRef<Countdown> countdown;
    WeakRef<Object> goLock;
    WeakRef<Object> goFigure;
    WeakRef<Object> goHammer;
};
