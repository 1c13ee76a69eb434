#include "commerce/mail/MailItemCtr.h"

#include "commerce/RewardBox.h"
#include "commerce/mail/MailRules.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(MailItemCtr);

void MailItemCtr::OnCreate() {
    Bind(labelName, "Name");
    Bind(labelRemain, "ReceiveButton/RemainBG/Label");
    Bind(grid, "Grid");
    BindClickWithSound(this, "ReceiveButton", &MailItemCtr::Receive);
}

void MailItemCtr::Init(std::shared_ptr<Model::p_mail> mail, ReceivedCallback received) {
    p_mail = std::move(mail);
    onReceived = std::move(received);
    const bool isKey = Define::Ins().CheckGlobal();
    labelName->SetText(isKey ? Message::GetMessage(p_mail->mail_title) : p_mail->mail_title);
    labelRemain->SetText(MailRemainText(TimeLeft(p_mail->expire_time)));
    SetMail();
}

void MailItemCtr::SetMail() {
    const auto rewards = MailRewards(*p_mail);
    const auto boxes = ShowRows<RewardBox>(*grid, rewards.size());
    for (size_t i = 0; i < rewards.size(); ++i)
        boxes[i]->Show(rewards[i]->item_id, CountText(Num::MarkNum(rewards[i]->item_count)));
}

void MailItemCtr::Receive(Object* button) {
    const auto end = [this, rewards = MailRewards(*p_mail)](int result) {
        if (result == 1) return onReceived(rewards);
        hooks.mailArrived(); // it may have expired, and still be listed
    };
    DataUpdateManager::Ins().ReceiveMail(MailRequest(*p_mail), DisableButtonUntil(*button, this, end));
}
