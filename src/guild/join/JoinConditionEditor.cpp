/*
 * Keeps a level limit and a join type, and draws both in one place. Both check boxes and a
 * submitted number end in Show, which stores the pair and refreshes the input and the two check
 * marks. The owner reads levelLimit and joinType back; onLevelEntered tells it of submitted text,
 * not of clicks.
 */
#include "guild/join/JoinConditionEditor.h"

#include "core/Json.h"
#include "core/state/Message.h"
#include "guild/GuildLooks.h"
#include "guild/GuildRules.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

COMPONENT(JoinConditionEditor);

void JoinConditionEditor::OnCreate() {
    Bind(levelInput, "LimitLevel/LevelInput");
    Bind(goLimitLevelCheck, "LimitLevel/CheckBox/Check");
    Bind(goConditionCheck, "Condition/CheckBox/Check");
    BindClickWithSound(this, "LimitLevel/CheckBox", &JoinConditionEditor::ClickLimitLevelButton);
    BindClick(this, "Condition/CheckBox", &JoinConditionEditor::ClickConditionButton);
    levelInput->OnSubmit({this, &JoinConditionEditor::CheckLevelInput});
}

void JoinConditionEditor::Show(int level, Model::JOIN_TYPE type) {
    levelLimit = level;
    joinType = type;
    levelInput->DimHint(level == 0);
    Guilds::ClearToHint(*levelInput,
                        level > 0 ? Guilds::LevelText(level) : Message::GetMessage("GUILD_LEVEL_INPUT_TEXT"));
    goLimitLevelCheck->SetActive(level != 0);
    goConditionCheck->SetActive(type == Model::JOIN_TYPE::NEED_PERMISSION);
}

// Without a limit (0) a click sets 1; with one, say 30, it goes back to 0 and the 30 is forgotten.
void JoinConditionEditor::ClickLimitLevelButton() { Show(levelLimit == 0 ? 1 : 0, joinType); }

void JoinConditionEditor::ClickConditionButton() {
    using enum Model::JOIN_TYPE;
    SoundManager::Click();
    Show(levelLimit, joinType == NEED_PERMISSION ? FREE_JOIN : NEED_PERMISSION);
}

void JoinConditionEditor::CheckLevelInput() {
    // The level table must not be empty, since ranges::max needs at least one element.
    const auto highest =
        std::ranges::max(Data().r_account_level_list, {}, &Model::r_account_level::account_lv);
    int level = 0;
    if (!Convert(levelInput->Value(), level)) level = 0; // not a whole number
    // With a highest level of 60, an entered 75 becomes 60 and -3 becomes 0, which means no limit.
    Show(std::clamp(level, 0, highest->account_lv), joinType);
    // Called after Show, so that the listener finds the clamped level in levelLimit.
    onLevelEntered();
}
