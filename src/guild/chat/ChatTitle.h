#pragma once

#include "core/model/GuildRecords.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The sender's guild, such as "<Name>"; empty without one.
std::string GuildTag(const Model::p_chat_data& message);

/// The line with a message's sender: rank, name and guild. Each has a label of its own, so that colour codes
/// in a name don't reach the others.
class ChatTitle : public Component {
public:
    /// Shows the sender. The line begins or ends at the object's position, as the pivot of its widget says.
    void Show(const Model::p_chat_data& message);

    void OnCreate() override;

private:
    WeakRef<Label> ranking;
    WeakRef<Label> name;
    WeakRef<Label> guild;
};

/// Puts a text into a speech bubble and fits the bubble's size to it. Long texts break into lines.
void FillBubble(Sprite& bubble, Label& label, const std::string& text);
