#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"

/// One mail: its title, its rewards, and the time until it expires.
class MailItemCtr : public Component {
public:
    using ReceivedCallback = Callback<Model::List<Model::reward_item>>;

    /// `received` is called with the rewards that the player has got.
    void Init(std::shared_ptr<Model::p_mail> mail, ReceivedCallback received);

    void OnCreate() override;

private:
    void SetMail();
    void Receive(Object* button);

    std::shared_ptr<Model::p_mail> p_mail;
    ReceivedCallback onReceived;
    WeakRef<Label> labelName;
    WeakRef<Label> labelRemain;
    WeakRef<Table> grid;
};
