#pragma once

#include "guild/GuildPopup.h"
#include "guild/join/JoinConditionEditor.h"
#include "shell/widgets/LitButton.h"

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
    void Created(int code);

    Ref<TextInput> nameInput;
    Ref<Object> warningLabel;
    Ref<JoinConditionEditor> joinCondition;
    Ref<LitButton> createButton;
    Ref<Label> createPriceLabel;
};
