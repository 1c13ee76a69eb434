#pragma once

#include "guild/chat/ChatTitle.h"

class Portrait;

/// One message of the chat window: the player's own on the right, everybody else's on the left.
class PF_ChatCtr : public Component {
public:
    using Line = std::shared_ptr<Model::p_chat_data>;

    void SetData(Line data);

    Call<Line> onPortrait; // tapped

    void OnCreate() override;

private:
    struct Side {
        Ref<Object> root;
        Ref<Portrait> portrait;
        Ref<ChatTitle> title;
        Ref<Sprite> bubble;
        Ref<Label> text;
        Ref<Sprite> emoticon;
        Ref<Label> time;
    };
    void BindSide(Side& side, const std::string& path);
    void ClickPortrait() { onPortrait(chat_data); }

    Side mine;
    Side other;
    Line chat_data;
};
