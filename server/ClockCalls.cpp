#include "engine/Log.h"
#include "server/Calls.h"

// The server's clock, and adverts that couldn't be loaded.
namespace Server {

static void GetOfflineTime(Account& account, const Json&, Reply& reply) {
    reply.Add("serverTime", account.now.Text());
    reply.Add("OFFLINE_TIME", TakeOfflineTime(account));
}

static void GetServerTime(Account& account, const Json&, Reply& reply) {
    reply.Add("serverTime", account.now.Text());
}

static void AdsLoadFail(Account&, const Json& form, Reply& reply) {
    Log("an advert didn't load: " + Text(form, "message"));
    reply.Add("rt_type", 1);
}

static const Endpoints clockCalls = {
    {"api/Profile/GetOfflineTimeEX", GetOfflineTime},
    {"api/Start/GetServerTimeEX", GetServerTime},
    {"api/Common/AdsLoadFailEX", AdsLoadFail},
};

} // namespace Server
