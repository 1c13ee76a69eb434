#include "guild/chat/ChatPopups.h"

#include "core/Json.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "shell/services/ChatManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ChannelMovePopup);
COMPONENT(EmoticonPopup);

// ---- channels

void ChannelMovePopup::OnCreate() {
    Bind(input, "Input");
    BindClick(this, "BtnOK", &ChannelMovePopup::ClickChannelMoveOK);
    BindClick(this, "BtnClose", &PopupCtr::ClickClose);
}

void ChannelMovePopup::ClickChannelMoveOK() {
    constexpr int lastChannel = 99;
    SoundManager::Click();
    int number = 0;
    if (!Convert(input->Value(), number)) return;
    if (number < 1 || number == ChatManager::ChosenChannel()) return input->SetValue("1");
    if (number > lastChannel) return input->SetValue(std::to_string(lastChannel));
    ChatManager::Ins().MoveChannel(number, BlockClicksUntil(this, &ChannelMovePopup::OnMoved));
}

void ChannelMovePopup::OnMoved() {
    onMoved();
    Close();
}

// ---- emoticons

void EmoticonPopup::OnCreate() {
    Bind(scrollView, "ScrollView");
    Bind(grid, "ScrollView/Grid");
    BindClick(this, "LockSprite", &PopupCtr::ClickClose);
}

void EmoticonPopup::OnOpened() {
    int index = 0;
    for (const WeakRef<Sprite>& cell : MakeRows<Sprite>(*grid, Model::p_chat_data::emoticonCount)) {
        cell->SetSprite(Model::p_chat_data::Emoticon(index++));
        SetClick(cell->object(), {this, &EmoticonPopup::SendEmoticon});
    }
    grid->Get<Table>()->Reposition();
    scrollView->Reset();
}

void EmoticonPopup::SendEmoticon(Object* cell) {
    SoundManager::Click();
    onChosen(cell->Get<Sprite>()->SpriteName());
    Close();
}
