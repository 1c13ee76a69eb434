#pragma once

#include "core/model/Model.h"

Model::List<Model::reward_item> MailRewards(const Model::p_mail& mail);
/// A copy of the mail for the request that claims it, with each item's new balance in place of the amount.
/// If two slots have the same item, the balance in the second includes the first.
std::shared_ptr<Model::p_mail> MailRequest(const Model::p_mail& mail);
/// The time until a mail expires: "6 days", "5 hours" or "Under an hour".
std::string MailRemainText(TimeSpan left);
