#include "guild/chat/ChattingUserBanListPopupCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(PF_BanListCtr);
COMPONENT(ChattingUserBanListPopupCtr);

// ---- a row

void PF_BanListCtr::OnCreate() {
    Bind(nickNameTxt, "NickName");
    Bind(goLine, "Line");
    BindClickWithSound(this, "BtnBanCancel", &PF_BanListCtr::ClickBtn);
}

void PF_BanListCtr::SetData(Entry entry, bool lined) {
    data = std::move(entry);
    nickNameTxt->SetText(data->ban_user_nickname);
    goLine->SetActive(lined);
}

void PF_BanListCtr::ClickBtn() { endAction(data); }

// ---- the list

void ChattingUserBanListPopupCtr::OnCreate() {
    Bind(scrollView, "ScrollView");
    Bind(grid, "ScrollView/Grid");
    Bind(goEmpty, "Empty");
    Bind(chattingUserBanCancelPopup, "Confirm");
    BindClick(this, "BtnClose", &PopupCtr::ClickClose);
}

void ChattingUserBanListPopupCtr::Refresh() {
    constexpr size_t mostRows = 30;
    const auto& entries = Data().p_chat_blacklist_list;
    const auto rows = ShowRows<PF_BanListCtr>(*grid, std::min(entries.size(), mostRows));
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->endAction = {this, &ChattingUserBanListPopupCtr::OpenChatCancelPopup};
        rows[i]->SetData(entries[i], i > 0);
    }
    goEmpty->SetActive(entries.empty());
    scrollView->Reset();
}

void ChattingUserBanListPopupCtr::OpenChatCancelPopup(PF_BanListCtr::Entry entry) {
    ret_blackList_data = std::move(entry);
    chattingUserBanCancelPopup->OpenPopup(
        Message::GetMessage("COMMON_USERBAN_CANCEL_INFO_01", {ret_blackList_data->ban_user_nickname}),
        {this, &ChattingUserBanListPopupCtr::BanCancelFunc});
}

void ChattingUserBanListPopupCtr::BanCancelFunc() {
    // The chat shows the unblocked player's messages once it fills its list again: at a new message, a tap on
    // a tab, or its next opening.
    const auto answered = [this, question = chattingUserBanCancelPopup->ThisOpening()](int result) {
        if (result == 1) Refresh();
        if (question) chattingUserBanCancelPopup->ClickClose(nullptr);
    };
    DataUpdateManager::Ins().ChatUserBanCancel(ret_blackList_data->ban_user_uid, {this, answered});
}
