#include "commerce/mail/MailCtr.h"

#include "commerce/mail/MailItemCtr.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/ItemRules.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(MailCtr);

void MailCtr::OnCreate() {
    Bind(allButton, "Popup/AllButton");
    Bind(noMail, "Popup/NoMail");
    Bind(scrollView, "Popup/ScrollView");
    Bind(grid, "Popup/ScrollView/Grid");
    BindClick(this, "Popup/CloseButton", &MailCtr::ClickClose);
    BindClickWithSound(this, "Popup/AllButton", &MailCtr::ReceiveAll);
    hooks.mailArrived = {this, [this] { CheckMail(true); }};
}

void MailCtr::Init() {
    EventManager::Ins().AddListener(MAIL_REFRESH, {this, &MailCtr::SetMailList});
    EventManager::Ins().AddListener(NEW_DAY, {this, &MailCtr::OnNewDay});
    CheckMail(false);
}

void MailCtr::OnNewDay() {
    if (Showing()) CheckMail(true);
}

void MailCtr::CheckMail(bool isNeedLoad) {
    if (!isNeedLoad) return Ui().SetMailNew(!Data().p_mail_list.empty());
    const auto loaded = [this](int result) {
        if (result == 0) return;
        CheckMail(false);
        SetMailList();
    };
    DataUpdateManager::Ins().LoadMail({this, loaded}, false);
}

void MailCtr::Open() { DataUpdateManager::Ins().LoadMail(BlockClicksUntil(this, &MailCtr::OnLoaded)); }

void MailCtr::OnLoaded(int result) {
    if (result == 0) return;
    SoundManager::Click();
    PopupCtr::Open();
    SetMailList();
}

void MailCtr::Close() {
    PopupCtr::Close();
    CheckMail(false);
}

void MailCtr::SetMailList() {
    if (!Showing()) return;
    const auto& mails = Data().p_mail_list;
    noMail->SetActive(mails.empty());
    allButton->SetActive(!mails.empty());
    const auto rows = ShowRows<MailItemCtr>(*grid, mails.size());
    for (size_t i = 0; i < mails.size(); ++i) rows[i]->Init(mails[i], {this, &MailCtr::OnReceived});
    scrollView->Reset();
}

void MailCtr::ReceiveAll(Object* button) {
    const auto end = [this](int result, Model::List<Model::reward_item> rewards) {
        if (result == 1) OnReceived(std::move(rewards));
    };
    DataUpdateManager::Ins().ReceiveAllMail(DisableButtonUntil(*button, this, end));
}

void MailCtr::OnReceived(Model::List<Model::reward_item> rewards) {
    CountMission(rewards);
    for (const EVENT_TYPE type : {MAIL_REFRESH, GET_DIA, GET_ELIXIR, GET_GOLD, GET_ITEM}) Post(type, this);
}
