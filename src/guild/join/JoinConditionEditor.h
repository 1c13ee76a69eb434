#pragma once

#include "core/state/State.h"
#include "engine/ui/TextInput.h"

/// Sets who may join a guild: from which account level on, and whether by approval. Used to found a guild and
/// to change one.
class JoinConditionEditor : public Component {
public:
    void OnCreate() override;
    void Show(int level, Model::JOIN_TYPE type);

    int levelLimit = 0; // 0: any level
    Model::JOIN_TYPE joinType = Model::JOIN_TYPE::NEED_PERMISSION;
    Callback<> onLevelEntered;

private:
    void ClickLimitLevelButton();
    void ClickConditionButton();
    void CheckLevelInput();

    WeakRef<TextInput> levelInput;
    WeakRef<Object> goLimitLevelCheck;
    WeakRef<Object> goConditionCheck;
};
