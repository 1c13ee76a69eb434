#pragma once

#include "core/model/Model.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"

/// The mailbox, in which the player collects what the server sends.
class MailCtr : public PopupCtr {
public:
    void Init() override;
    /// Loads the mail, then opens the mailbox.
    void Open() override;
    void Close() override;
    /// Marks the menu if there is any mail. `isNeedLoad`: loads the mail first.
    void CheckMail(bool isNeedLoad);

    void OnCreate() override;

private:
    void OnNewDay();
    void OnLoaded(int result);
    void SetMailList();
    void ReceiveAll(Object* button);
    void OnReceived(Model::List<Model::reward_item> rewards);

    WeakRef<Object> allButton;
    WeakRef<Object> noMail;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
};
