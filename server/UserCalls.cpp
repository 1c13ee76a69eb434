#include "core/model/RuleIds.h"
#include "net/PacketJob.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// The network check, the progress sync and the values of a stage.
namespace Server {

/// Tells whether this device may go on: another one may have signed in since.
static void VerifyNetworkState(Account& shared, const Json& form, Reply& reply) {
    Account& account = shared.accounts.Get(Int(form, "pi"));
    const bool known = account.uid == 0 ||
                       (account.Has("sign_in") && account.SingleRow("sign_in").at("pw") == form.at("pw"));
    reply.Add("server_state", {{"rt", known ? 1 : -1}});
    reply.Add("b_data_save_time", {{"delaytime_sec", 60}});
}

/// Sends the answer to a request again, if the device couldn't read it. A request that hasn't come by now is
/// cancelled: it is rejected should it still arrive. The request's id is a digest of this form, which only
/// the device that sent the request knows.
static void GetAnswer(Account& shared, const Json& form, Reply& reply) {
    const std::string requestId = Digest(form.dump());
    const std::string answer = shared.accounts.Answer(requestId).value_or("");
    if (answer.empty()) shared.accounts.SaveAnswer(requestId, "");
    reply.Add("answer", answer);
}

static bool HasStage(const Json& chapter, int stage) { return stage >= 1 && stage <= Int(chapter, "stage"); }

/// Saves the player's position and the furthest stage reached. One that doesn't exist changes nothing.
static void SavePositions(Account& account, const Json& form) {
    for (const Json& chapter : account.content["r_stage"]) {
        const auto isSame = [&](const char* key, const char* posted) {
            return Int(chapter, key) == Int(form, posted);
        };
        if (isSame("continent_id", "continent_id") && isSame("chapter", "chapter") &&
            HasStage(chapter, Int(form, "cur_stage")))
            account.SingleRow("p_stage").update({{"continent_id", chapter.at("continent_id")},
                                                 {"chapter", chapter.at("chapter")},
                                                 {"cur_stage", Int(form, "cur_stage")},
                                                 {"boss_kill", Int(form, "boss_kill", 0, 1)}});
        if (isSame("chapter_id", "last_chapter_id") && HasStage(chapter, Int(form, "stage")))
            account.SingleRow("p_info").update(
                {{"last_chapter_id", chapter.at("chapter_id")}, {"stage", Int(form, "stage")}});
    }
}

static bool AnyReward(const Json& missions) {
    return std::ranges::any_of(missions, [](const Json& mission) { return Int(mission, "get_reward") == 1; });
}

/// Whether any mail hasn't expired. Unlike Mailbox, this removes nothing: the client may still show an
/// expired mail and receive it.
static bool HasMail(Account& account) {
    return std::ranges::any_of(account["p_mail"],
                               [&](const Json& mail) { return Time(mail, "expire_time") > account.now; });
}

static void UpdateUserData(Account& account, const Json& form, Reply& reply) {
    const bool known = account.SingleRow("sign_in").at("pw") == form.at("pw");
    if (known) {
        const int levels = int(account.content["r_account_level"].size());
        account.SingleRow("p_account")
            .update({{"player_level", Int(form, "player_level", 1, levels)},
                     {"player_exp", long(Big(form, "player_exp"))}});
        Json& info = account.SingleRow("p_info");
        const int played = Int(form, "play_time", 0);
        UpdateOfflineTime(account, played - Int(info, "play_time"));
        info.update({{"play_time", played}, {"monster_kill", Big(form, "monster_kill").Text()}});
        SavePositions(account, form);
        for (const Json& item : form.at("item")) account.SetItem(Int(item, "item_id"), Big(item, "amount"));
        RaiseEventCount(account, "r_event_level", Int(form, "player_level"));
        if (!IsDayOver(account)) {
            const BigInteger kills = Big(form, "today_monster_kill");
            SetMissionCount(account, Mission::DailyKills, kills);
            for (const char* quest : {"r_event_day_kill", "r_event_point_kill"})
                RaiseEventCount(account, quest, kills);
        }
        SetMissionCount(account, Mission::GoldGained, Big(form, "gold_get"));
        SetMissionCount(account, Mission::DiaGained, Big(form, "dia_get"));
        SetMissionCount(account, Mission::ElixirGained, Big(form, "elixir_get"));
    }
    reply.Add("bl_server_state", account.content["bl_server_state"]);
    // Logins from before the server's update have no time.
    const auto login = DateTime::Parse(account.SingleRow("device").value("login_time", ""));
    reply.Add("bl_maintenance", MaintenanceSince(account, form, login.value_or(account.now)));
    reply.Add("RT", known ? 1 : 0);
    reply.Add("RT_Mail", HasMail(account) ? 1 : 0);
    reply.Add("RT_Mission", AnyReward(account["p_mission"]) ? 1 : 0);
    reply.Add("p_event", account["p_event"]);
    reply.Add("serverTime", account.now.Text());
    reply.Add("rank", StageRank(account));
    AddSeason(account, reply);
}

static void GetStageHp(Account& account, const Json& form, Reply& reply) {
    reply.Add("r_stage_hp",
              StageHp(account.content, Int(form, "continent_id"), Int(form, "chapter"), Int(form, "stage")));
}

static const Endpoints userCalls = {
    {"api/Common/verifyNetworkStateEX", VerifyNetworkState},
    {"api/Common/GetAnswerEX", GetAnswer},
    {"api/User/UpdateUserDataEX", UpdateUserData},
    {"api/Value/GetStageHpEX", GetStageHp},
};

} // namespace Server
