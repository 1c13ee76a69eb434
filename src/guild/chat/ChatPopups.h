#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "shell/popups/PopupCtr.h"

// The two popups in which the chat window lets the player choose.

/// Moves to the world channel whose number is typed.
class ChannelMovePopup : public QuietPopupCtr {
public:
    Callback<> onMoved;

    void OnCreate() override;

private:
    void OnOpened() override { input->SetValue(""); }
    void ClickChannelMoveOK();
    void OnMoved();

    WeakRef<TextInput> input;
};

class EmoticonPopup : public QuietPopupCtr {
public:
    Callback<std::string> onChosen; // gets the emoticon's name

    void OnCreate() override;

private:
    void OnOpened() override;
    void SendEmoticon(Object* cell);

    WeakRef<ScrollView> scrollView;
    WeakRef<Object> grid;
};
