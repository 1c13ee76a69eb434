#pragma once

#include "guild/chat/ChatTitle.h"

class Portrait;

/// One message of the chat window: the player's own on the right, everybody else's on the left.
class PF_ChatCtr : public Component {
public:
    using Line = std::shared_ptr<Model::p_chat_data>;

    void SetData(Line data);

    Callback<Line> onPortraitClick;

    void OnCreate() override;

private:
    struct Side {
        WeakRef<Object> root;
        WeakRef<Portrait> portrait;
        WeakRef<ChatTitle> title;
        WeakRef<Sprite> bubble;
        WeakRef<Label> text;
        WeakRef<Sprite> emoticon;
        WeakRef<Label> time;
    };
    void BindSide(Side& side, const std::string& path);
    void ClickPortrait() { onPortraitClick(chat_data); }

    Side mine;
    Side other;
    Line chat_data;
};
