#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Guild.h"
#include "server/SamplePlayers.h"

// Name, character and profile.
namespace Server {

bool IsNameTaken(Account& account, const Json& name) {
    return std::ranges::any_of(account.accounts.All("p_account"),
                               [&](const Json& other) { return other.at("nickname") == name; });
}

static void CheckNickname(Account& shared, const Json& form, Reply& reply) {
    reply.Add("rt_type", IsNameTaken(shared, form.at("nickname")) ? -5 : 1);
}

static void SetName(Account& account, const std::string& name) {
    account.SingleRow("p_account")["nickname"] = name;
    if (Account* guild = GuildOf(account)) MemberOf(*guild, account.uid)["player_name"] = name;
}

static void SetNicknameGender(Account& account, const Json& form, Reply& reply) {
    const std::string name = NewName(form, "nickname");
    if (IsNameTaken(account, name)) return reply.Add("rt_type", -3);
    SetName(account, name);
    account.SingleRow("p_account")["gender"] = Int(form, "gender", 0, 1);
    reply.Add("rt_type", 1);
    reply.Add("p_account", OwnAccount(account));
}

/// Pays for a change by setting the new balance of diamonds. False if that is below 0. The reply holds no
/// balance: the screen deducts the price itself (MinusDia).
static bool Pay(Account& account, const Json& form, Reply& reply) {
    const BigInteger left = Big(form, "dia");
    if (left < 0) {
        reply.Add("rt_type", -2);
        return false;
    }
    account.SetItem(Item::Dia, left);
    return true;
}

static void UpdateGender(Account& account, const Json& form, Reply& reply) {
    if (!Pay(account, form, reply)) return;
    account.SingleRow("p_account")["gender"] = Int(form, "gender", 0, 1);
    reply.Add("rt_type", 1);
    reply.Add("p_account", OwnAccount(account));
}

static void UpdateNickname(Account& account, const Json& form, Reply& reply) {
    const std::string name = NewName(form, "nickname");
    if (IsNameTaken(account, name)) return reply.Add("rt_type", -3);
    if (!Pay(account, form, reply)) return;
    SetName(account, name);
    reply.Add("rt_type", 1);
    reply.Add("p_account", OwnAccount(account));
}

static void SetIntro(Account& account, const Json& form, Reply& reply) {
    account.SingleRow("p_account")["intro"] = Text(form, "intro", 0, 50);
    reply.Add("RT", 1);
}

static void OpenProfileState(Account& account, const Json& form, Reply& reply) {
    const int type = Int(form, "type");
    Json& open = account.SingleRow("p_account")[type == 0   ? "open_profile_info"
                                                : type == 1 ? "open_profile_battle"
                                                            : "open_profile_contents"];
    open = int(open.get<int>() <= 0);
    reply.Add("RT", 1);
}

static void ChangeIcon(Account& account, const Json& form, Reply& reply) {
    const int icon = Int(form, "icon_id");
    GetRow(account.content["r_costume"], "origin_id", icon);
    account.SingleRow("p_account")["char_icon"] = icon;
    reply.Add("RT", 1);
}

static void GetOtherPlayerInfo(Account& account, const Json&, Reply& reply) {
    reply.Add("p_account", Profile(account));
    reply.Add("p_info", account["p_info"]);
    reply.Add("p_option", account["p_option"]);
}

static const Endpoints profileCalls = {
    {"api/User/CheckNicknameEX", CheckNickname}, {"api/User/SetNicknameGenderEX", SetNicknameGender},
    {"api/User/UpdateGenderEX", UpdateGender},   {"api/User/UpdateNicknameEX", UpdateNickname},
    {"api/Profile/SetIntroEX", SetIntro},        {"api/Profile/OpenProfileStateEX", OpenProfileState},
    {"api/Profile/ChangeIconEX", ChangeIcon},    {"api/Profile/GetOtherPlayerInfoEX", GetOtherPlayerInfo},
};

} // namespace Server
