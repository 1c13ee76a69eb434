#include "core/model/ItemIds.h"
#include "server/Calls.h"

// Name, character and profile.
namespace Server {

static bool IsNameTaken(Account& account, const Json& name) {
    return std::ranges::any_of(account.accounts.All("p_account"),
                               [&](const Json& other) { return other.at("nickname") == name; });
}

static void CheckNickname(Account& everybody, const Json& form, Reply& reply) {
    reply.Send("rt_type", IsNameTaken(everybody, form.at("nickname")) ? -5 : 1);
}

static void SetNicknameGender(Account& account, const Json& form, Reply& reply) {
    if (IsNameTaken(account, form.at("nickname"))) return reply.Send("rt_type", -3);
    account.One("p_account")["nickname"] = form.at("nickname");
    account.One("p_account")["gender"] = Int(form, "gender");
    reply.Send("rt_type", 1);
    reply.Send("p_account", OwnAccount(account));
}

static const Endpoints endpoints = {
    {"api/User/CheckNicknameEX", CheckNickname},
    {"api/User/SetNicknameGenderEX", SetNicknameGender},
};

} // namespace Server
