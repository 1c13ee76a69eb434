#pragma once

#include "core/state/State.h"
#include "engine/ui/TextInput.h"

/// Who may join a guild: from which account level on, and whether by approval. For founding a guild and for
/// changing it.
class JoinConditionEditor : public Component {
public:
    void OnCreate() override;
    void Show(int level, Model::JOIN_TYPE type);

    int levelLimit = 0; // 0: any level
    Model::JOIN_TYPE joinType = Model::JOIN_TYPE::NEED_PERMISSION;
    Call<> levelTyped; // a popup may have more to do then

private:
    void ClickLimitLevelButton();
    void ClickConditionButton();
    void CheckLevelInput();

    Ref<TextInput> levelInput;
    Ref<Object> goLimitLevelCheck;
    Ref<Object> goConditionCheck;
};
