#pragma once

#include "core/model/Model.h"

/// What the mail's filled slots hold.
Model::List<Model::reward_item> MailRewards(const Model::p_mail& mail);
/// The mail as the server is asked for it: each slot has the balance after itself and the slots before it.
std::shared_ptr<Model::p_mail> MailRequest(const Model::p_mail& mail);
/// "6 days", "5 hours" or "Under an hour".
std::string MailRemainText(TimeSpan left);
