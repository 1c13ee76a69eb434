#pragma once

#include "core/model/GuildRecords.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The sender's guild, as the chat writes it; empty without one.
std::string GuildSign(const Model::p_chat_data& message);

/// The line that tells who has sent a message: rank, name and guild. Each has a label of its own, so that no
/// name can bring colours along.
class ChatTitle : public Component {
public:
    /// It begins or ends at the object's place, as the pivot of its widget says.
    void Show(const Model::p_chat_data& message);

    void OnCreate() override;

private:
    Ref<Label> ranking;
    Ref<Label> name;
    Ref<Label> guild;
};

/// Puts a text into a speech bubble, which takes its size. A long one breaks into lines.
void FillBubble(Sprite& bubble, Label& label, const std::string& text);
