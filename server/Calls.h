#pragma once

#include "server/Accounts.h"

namespace Server {

/// The answer to a call. Each of its members is a list: of rows, or of a single number or text.
class Reply {
public:
    /// Adds a row, a number or a text to a list; or all rows of a table, which may be none.
    void Add(const std::string& name, const Json& value);

    Json lists = Json::object();
    std::string document; // sent in place of the lists
};

/// Answers one endpoint. The account is that of the form's "player_uid", or account 0 for a form without one.
/// When a handler throws, nothing is changed, and the client gets an HTTP error.
using Handler = void (*)(Account& account, const Json& form, Reply& reply);

/// Thrown when the player or the guild that a form names doesn't exist any more. That is no error: lists and
/// the chat go on showing them, and requests come late.
struct NotFound {};

/// Each file of handlers ends with a list of them:
///
///     static const Endpoints orvanCalls = {{"api/Orvan/OrvanLevelUpEX", OrvanLevelUp}};
class Endpoints {
public:
    Endpoints(std::initializer_list<std::pair<const std::string, Handler>> list) { All().insert(list); }
    /// The endpoint's handler; none for an unknown endpoint.
    static Handler Find(const std::string& endpoint);
    /// Calls the endpoint's handler. False for a refusal, which has a result code below 1: nothing may
    /// change.
    static bool CarryOut(const std::string& endpoint, Account& account, const Json& form, Reply& reply);
    static std::map<std::string, Handler>& All();
};

// ---- what several replies share

/// The account's own row of "p_account". Only this one has the sign-in secrets.
Json OwnAccount(Account& account);
/// Whether any player has this nickname.
bool IsNameTaken(Account& account, const Json& name);
/// The new name for a player or a guild in this member of a form. Throws unless it has 2 to 16 letters.
std::string NewName(const Json& form, std::string_view key);
/// A number that nothing else has: for guilds, requests, battles.
int NewUid(Account& account);
/// Whether a new `period`, such as a day or a week, has begun since the last call. `next` is when it ends.
bool BeginIfDue(Account& account, const std::string& period, DateTime next);
/// Whether the player's day is over and the game hasn't asked for the new one yet, as it does some seconds
/// after 05:00. Until then it shows the prices of the day before, and reports its kills.
bool IsDayOver(Account& account);
/// Raises a level in a row by `steps`. False, without a change, if that exceeds the limit, or if the level
/// isn't `from` now.
bool RaiseLevel(Json& row, std::string_view key, int from, int steps, int limit);
/// The hero's strength at its level, together with the levels that the player's stats add to it.
Json HeroStat(Account& account);
/// Gives the player copies of a unit, which may be the first ones.
const Json& AddUnit(Account& account, int id, int copies);
/// Gives a costume for both characters. One that the player has already stays as it is.
void GiveCostume(Account& account, int origin, Reply& reply);
/// Gives a piece of equipment. One that the player has already stays as it is.
void GiveEquip(Account& account, int id, Reply& reply);
/// Gives a buff, which lasts this many days longer or never ends. False for items that aren't buffs.
bool GiveBuff(Account& account, int item, int days = 1);
/// Books the rewards that a form reports: the gain of items that only the server counts, the new balance of
/// all others.
void BookRewards(Account& account, const Json& lines, Reply& reply);
/// The key of a text, and the number that stands for its "#value1".
struct MailTitle {
    std::string key;
    int value = 0;
};
/// The player's mail, without what has expired.
Json& Mailbox(Account& account);
/// Mails up to five items with their amounts. They can be received for this many days.
void SendMail(Account& account, const MailTitle& title, const Model::Rewards& rewards, int days = 7);
inline constexpr int paidMailDays = 365; // for what was paid for with money
/// Puts new offers into the artifact store, once a day.
void RenewArtifactStore(Account& account);
/// Mails the reward of the current attendance day.
void SendAttendanceReward(Account& account);
/// Sets a mission's count, which never goes down. Does nothing for missions that the player doesn't have:
/// clients report such, too.
void SetMissionCount(Account& account, int id, const BigInteger& total);
/// Starts the daily missions over if a day has ended since they last began. Called before each count, and
/// when the game asks for the new day.
void RestartDailyMissionsIfDue(Account& account);
/// Gives the player's missions the targets, rewards and levels of today's tables.
void RenewMissions(Account& account);
/// Restores what is left of a product's limit, if a new day, week or month has begun since the last purchase.
void RefillProductIfDue(const Json& product, Json& own, DateTime now);
/// Counts towards all quests of this name in the events that the player takes part in.
void CountEvent(Account& account, std::string_view quest, int count);
/// Raises the count of these quests to a total. One that is higher stays.
void RaiseEventCount(Account& account, std::string_view quest, const BigInteger& total);
/// Returns the seconds that the player was offline since the last call of this function, and counts from 0
/// again.
int TakeOfflineTime(Account& account);
/// Called by a sync, with the seconds that the player has played since the last one. The rest of that time
/// was spent offline. If it is long enough to be paid for, it is saved for TakeOfflineTime, as the sync may
/// come before the client asks for the offline time.
void UpdateOfflineTime(Account& account, int played);
/// The player's rank by the furthest stage reached.
int StageRank(Account& account);
/// Adds what is the same for all players: the raid season and the features that are open.
void AddSeason(Account& account, Reply& reply);
/// The row of `bl_maintenance` that has closed the game at any time after `since`, in the store that the form
/// names, if there is one. Whoever has signed in before its end must do so again, to get the new tables.
Json MaintenanceSince(const Account& account, const Json& form, DateTime since);

} // namespace Server
