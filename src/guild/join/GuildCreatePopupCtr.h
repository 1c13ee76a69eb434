#pragma once

#include "guild/GuildPopup.h"
#include "guild/join/JoinConditionEditor.h"
#include "shell/widgets/TwoStateButton.h"

/// Names a new guild, sets who may join it, and pays for it.
class GuildCreatePopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void Open() override;
    void ClickClose(Object* button) override;

private:
    void CheckGuildName();
    void ClickCreateButton(Object* button);
    void Create();
    void OnCreated(int code);

    WeakRef<TextInput> nameInput;
    WeakRef<Object> warningLabel;
    WeakRef<JoinConditionEditor> joinCondition;
    WeakRef<TwoStateButton> createButton;
    WeakRef<Label> createPriceLabel;
};
