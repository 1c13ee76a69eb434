#pragma once

#include "core/model/Model.h"

Model::List<Model::reward_item> MailRewards(const Model::p_mail& mail);
/// The mail as it is sent to claim its rewards: each slot has the item's new balance instead of the amount.
/// Slots before it with the same item are counted in.
std::shared_ptr<Model::p_mail> MailRequest(const Model::p_mail& mail);
/// The time until a mail expires: "6 days", "5 hours" or "Under an hour".
std::string MailRemainText(TimeSpan left);
