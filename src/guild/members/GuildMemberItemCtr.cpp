#include "guild/members/GuildMemberItemCtr.h"

#include "core/state/Message.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/members/MemberDialogs.h"

COMPONENT(GuildMemberItemCtr);

std::string LastConnectionText(TimeSpan away) {
    if (away.TotalDays() > 1) return Message::GetMessageWith("COMMON_DAYS_AGO", std::to_string(away.Days()));
    if (away.TotalHours() > 1)
        return Message::GetMessageWith("COMMON_HOURS_AGO", std::to_string(int(away.TotalHours())));
    return Message::GetMessage(away.TotalMinutes() > 5 ? "COMMON_WITHIN_AN_HOUR" : "COMMON_ONLINE");
}

void GuildMemberItemCtr::OnCreate() {
    Bind(portrait, "Portrait");
    Bind(levelLabel, "Line/Top/LevelLabel");
    Bind(memberNameLabel, "Line/Top/NameLabel");
    Bind(memberRankLabel, "Line/Top/State");
    Bind(guildFlagLabel, "Line/Bottom/FlagCountLabel");
    Bind(connectTimeLabel, "Line/Bottom/ConnectTimeLabel");
    Bind(goSelectButton, "SelectButton");
    BindClick(this, "SelectButton", &GuildMemberItemCtr::ClickSelectButton);
}

void GuildMemberItemCtr::Init(std::shared_ptr<Model::p_guild_member> member,
                              GuildMemberPopupCtr::STATE chosenFor) {
    using enum Model::GUILD_TIER;
    memberInfo = member;
    mode = chosenFor;
    const auto& account = member->memberAccount;
    Guilds::UpdateProfileIcon(*portrait, account);
    levelLabel->SetText(account ? Guilds::LevelText(account->player_level) : "");
    connectTimeLabel->SetText(account ? LastConnectionText(ServerNow() - account->connect_datetime) : "");
    memberNameLabel->SetText(member->player_name);
    guildFlagLabel->SetText(
        Message::GetMessage("GUILD_MEMBER_FLAG_COUNT", {std::to_string(member->get_flag_count)}));
    memberRankLabel->SetText(Message::GetMessage(member->tier == MASTER        ? "GUILD_MASTER"
                                                 : member->tier == VICE_MASTER ? "GUILD_VICE_MASTER"
                                                                               : "GUILD_MEMBER"));
    memberRankLabel->SetColor(Color::Hex(member->tier == MASTER ? 0xf26722 : 0x213c98));
    goSelectButton->SetActive(mode != GuildMemberPopupCtr::NORMAL);
    connectTimeLabel->object().SetActive(mode == GuildMemberPopupCtr::NORMAL);
}

void GuildMemberItemCtr::ClickSelectButton() {
    using Question = GuildManagingConfirmPopupCtr;
    const auto type = mode == GuildMemberPopupCtr::VICE_MASTER_SELECT    ? Question::VICE_MASTER
                      : mode == GuildMemberPopupCtr::FIRE_MEMEBER_SELECT ? Question::FIRE_MEMEBER
                                                                         : Question::MASTER_ABANDONMENT;
    GuildUi().guildManagingConfirmPopupCtr->Open(type, memberInfo);
}
