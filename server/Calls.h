#pragma once

#include "server/Accounts.h"

namespace Server {

/// What a call answers. Every member of a reply is a list: of rows, or of a single number or text.
class Reply {
public:
    /// Adds a row, a number or a text to a list; or all rows of a table, which may be none.
    void Send(const std::string& name, const Json& value);

    Json lists = Json::object();
    std::string document; // sent in place of the lists
};

/// Answers one endpoint. The account is that of the form's "player_uid", or account 0 for a form without one.
/// A handler that throws has changed nothing, and the client hears of an HTTP error.
using Handler = void (*)(Account& account, const Json& form, Reply& reply);

/// Is thrown when the player or the guild that a form names is there no more. That is nobody's fault: lists
/// and the chat go on showing them, and requests come late.
struct IsGone {};

/// Each file of handlers ends with a list of them:
///
///     static const Endpoints orvanCalls = {{"api/Orvan/OrvanLevelUpEX", OrvanLevelUp}};
class Endpoints {
public:
    Endpoints(std::initializer_list<std::pair<const std::string, Handler>> list) { All().insert(list); }
    /// None for an unknown endpoint.
    static Handler Find(const std::string& endpoint);
    static std::map<std::string, Handler>& All();
};

// ---- what several replies share

/// The account's own row of "p_account". Only this one has the sign-in secrets.
Json OwnAccount(Account& account);
/// Whether any player has this nickname.
bool IsNameTaken(Account& account, const Json& name);
/// The one that a player or a guild gets by this member of a form.
std::string NewName(const Json& form, std::string_view key);
/// A number that nothing else has: for guilds, requests, battles.
int NewUid(Account& account);
/// Whether a day, a week or the like has begun since this was asked for last. `next` is when it ends.
bool Begins(Account& account, const std::string& period, DateTime next);
/// Raises a level in a row by so many steps, unless that goes past the limit or the client means another
/// level.
bool RaiseLevel(Json& row, std::string_view key, int from, int steps, int limit);
/// The hero's strength at its level, together with the levels that the player's stats add to it.
Json HeroStat(Account& account);
/// Copies of a unit for the player, who may not have had it before.
const Json& AddUnit(Account& account, int id, int copies);
/// A costume for both characters, and a piece of equipment. What the player has already stays as it is.
void GiveCostume(Account& account, int origin, Reply& reply);
void GiveEquip(Account& account, int id, Reply& reply);
/// A timed buff, which goes on for so many days more, or one that never ends. False for other items.
bool GiveBuff(Account& account, int item, int days = 1);
/// Books what a form reports as received: of items that only the server counts what was gained, of others the
/// new balance.
void TakeRewards(Account& account, const Json& lines, Reply& reply);
/// The key of a text, and the number that stands for its "#value1".
struct MailTitle {
    std::string key;
    int value = 0;
};
/// The player's mail, without what has expired.
Json& Mailbox(Account& account);
/// The rewards, up to five items and their amounts, wait in the player's mailbox for so many days.
void SendMail(Account& account, const MailTitle& title, const std::vector<std::pair<int, int>>& rewards,
              int days = 7);
inline constexpr int paidMailDays = 365; // for what has cost money
/// Of the hideout. Jobs of former times may bring more than there can be.
void CapBuildEffects(Account& account);
/// The artifact store gets new offers, once a day.
void RenewArtifactStore(Account& account);
/// By mail, what the current attendance day gives.
void SendAttendanceReward(Account& account);
/// A mission's count never goes down. Clients also report missions that the game doesn't have.
void SetMissionCount(Account& account, int id, const BigInteger& total);
/// Targets and rewards of today for missions that were begun with others.
void RenewMissions(Account& account);
/// Counts towards all quests of this name in the events that the player takes part in.
void CountEvent(Account& account, std::string_view quest, int count);
/// The seconds that the player was away and hasn't been told of. From now on they count anew.
int TakeOfflineTime(Account& account);
/// The player is there. A sync may overtake the question for the last absence, so one that is long enough to
/// be paid for is kept for it: what has passed since the last sync without being played.
void NotePresence(Account& account, int played);
/// The player's place by the furthest stage reached.
int StageRank(Account& account);
/// What the server tells all players alike: the raid season and the features that are open.
void SendSeason(Account& account, Reply& reply);

} // namespace Server
