#pragma once

#include "core/state/ServerCalls.h"
#include "net/ServerCall.h"

#include <limits>
#include <optional>

/// Guilds that the player may join or has asked to join. Each has its master among `masters`, and among
/// `treasures` the one that raises the number of members it can have.
struct GuildList {
    Model::List<Model::p_guild> guilds;
    Model::List<Model::p_guild_treasure> treasures;
    Model::List<Model::p_guild_member> masters;
};

/// Players who ask to join the player's guild.
struct GuildApplicants {
    Model::List<Model::p_guild_request> requests;
    Model::List<Model::p_account> accounts;
};

namespace Guilds {
/// The code that most guild requests report when they or their replies got lost.
inline constexpr int lost = -3;
/// The code for a lost request when founding a guild, joining one and checking its master: there, -3 may be
/// the server's answer.
inline constexpr int lostOfJoining = -10;
} // namespace Guilds

/// What became of a request.
enum class Delivery {
    Answered,
    Lost,      ///< it wasn't carried out, and won't be
    Unknown,   ///< nobody can say whether it was carried out
    Outdated,  ///< it wasn't sent: earlier requests have spent its price or raised the level
    Abandoned, ///< this player can't go on or has signed in anew, so nobody waits for the answer
};

/// Sends every game action to the game server. An operation returns at once; its reply is applied to the
/// player's state before the end callback runs. When this player can't use the server, no callback runs, and
/// the start scene is loaded.
///
/// Pass each balance as it will be after the request, computed from the present one. Requests wait in a
/// queue. If the price has been spent or the level raised by the time a request would be sent, it isn't sent,
/// and ends like a lost one.
class DataUpdateManager : public ServerCalls {
public:
    static DataUpdateManager& Ins();
    void OnCreate() override;
    void MoveStart();
    void GameQuit(); // never called by the game

    // ---- the network check before each request: NetworkCheck.cpp
    /// Waits until the server answers, behind a popup if that takes long. False: this player has signed in
    /// anew, or can't go on, and the start scene is loading. With `onlySeverCheck`, any answer is enough.
    Task<bool> GetNetworkState(bool onlySeverCheck);

    // ---- one request and what becomes of it: Delivery.cpp
    /// Posts a form and returns the answer; none when the request or the answer got lost. The task fails when
    /// the answer is unreadable. Of two requests with the same id, the server carries out only the first, and
    /// answers both alike.
    Task<std::shared_ptr<Document>> Post(std::string endpoint, Form form, double timeout = 0,
                                         std::string requestId = "");
    /// Whether a posted request or its answer got lost, by what co_await returned for Post. That is nullopt
    /// for an unreadable answer, which isn't lost.
    static bool IsLost(const std::optional<std::shared_ptr<Document>>& answer) { return answer && !*answer; }
    /// Sends a request that is first in the queue, up to four times if it never arrives. A request that is
    /// repeated without end is sent only once here, as it joins the queue again for each try. Asks the server
    /// again for an answer that didn't come.
    Task<Delivery> Deliver(std::shared_ptr<ServerCall> call);

    // ---- what all requests share: ServerCall.cpp
    void Send(ServerCall call);
    /// Whether no request is under way or waiting.
    bool IsIdle() const { return pendingCalls_.use_count() == 1; }

    // ---- the progress sync: SyncCalls.cpp
    void UpdateUserData(Callback<int> end) override;
    /// Saves for a player who leaves: sends what the battle has brought, and waits for all requests to end,
    /// for at most 20 seconds of a working network, and `timeout` seconds in any case.
    Routine SaveAndStop(double timeout = std::numeric_limits<double>::infinity());

    // ---- progress of stages, missions and events: ProgressCalls.cpp
    void GetStageHp(Callback<> end) override;
    void MissionCheck(int missionId, const BigInteger& total, Callback<int> end = {}) override;
    void MissionCheckPlus(int missionId, int count, Callback<int> end = {}) override;
    void GuildMissionCheck(int missionId, int count, Callback<bool> end = {}) override;
    void PostToBalanceServer(std::string endpoint, Form form) override;

    // ---- hero and quests: OrvanCalls.cpp
    void OrvanLevelUp(int level, int levelUp, const BigInteger& gold, Callback<int> end);
    void OrvanEnhance(int enhance, const BigInteger& soulStone, Callback<int> end);
    void OrvanEvolution(int evolution, const BigInteger& soulStone, const BigInteger& essence,
                        Callback<int> end);
    void OrvanSkillLevelUp(int skill, int levelUp, const BigInteger& cost, int level, Callback<int> end);
    void QuestLevelUp(int quest, int level, int levelUp, const BigInteger& gold, Callback<int> end);

    // ---- what the server works out for the player's progress, and stories: StageCalls.cpp
    /// Fetches the hero's attack and hit points at its present level, which options may raise.
    void GetSaveStatInfo(Callback<> end);
    void SaveMoveStage(std::shared_ptr<Model::r_stage> stage, Callback<int> end);
    /// If the request got lost, `end` may send another one at once: a second has passed by then.
    void LoadStageRanking(Callback<int> end);
    void CheckStoryOpen(int chapter, Callback<int> end);
    void StoryReward(int story, int item, const BigInteger& amount, Callback<int> end);

    // ---- unit cards: UnitCalls.cpp. All but UnitJoin report the unit as it is afterwards.
    void UnitJoin(int unit, Callback<int> end);
    void UnitEnhance(int unit, const BigInteger& cost, const BigInteger& exceedCost, int level,
                     Callback<int, std::shared_ptr<Model::p_unit>> end);
    void UnitLink(int unit, const BigInteger& cost1, const BigInteger& cost2,
                  Callback<int, std::shared_ptr<Model::p_unit>> end);
    void UnitChange(int unit, int count, const BigInteger& cost,
                    Callback<int, std::shared_ptr<Model::p_unit>> end);
    void UnitGoodbye(int unit, int count, const BigInteger& reward,
                     Callback<int, std::shared_ptr<Model::p_unit>> end);

    // ---- jewels and ancient equipment: RelicCalls.cpp. Type 1 is paid in high elixir. Level-ups report the
    // result code and the type.
    /// Reports the jewel if it is new.
    void BuyTreasure(const BigInteger& dia, Callback<int, std::shared_ptr<Model::p_treasure>> end);
    void TreasureLevelUp(int treasure, int type, int levelUp, const BigInteger& elixir, int level,
                         Callback<int, int> end);
    void AncientEquipLevelUp(int equip, int type, int levelUp, const BigInteger& elixir, int level,
                             Callback<int, int> end);

    // ---- artifacts: ArtifactCalls.cpp
    void BuyArtifact(Callback<int, std::shared_ptr<Model::p_artifact>> end);
    /// Type 0 is paid in elixir, and sends the balances before and after. Type 1 is paid in high elixir, and
    /// sends the price.
    void ArtifactLevelUp(int artifact, int type, int levelUp, const BigInteger& elixirBefore,
                         const BigInteger& elixirAfter, int highElixir, int level, Callback<int> end);
    void ArtifactAdvanceUp(int artifact, Callback<int> end);
    void ChangeArtifact(int consumed, int wanted, int count,
                        Callback<int, std::shared_ptr<Model::p_artifact>> end);
    void BuyArtifactStore(int artifact, Callback<int> end);

    // ---- costumes: CostumeCalls.cpp
    void BuyCostume(int costume, const BigInteger& cost, Callback<int> end);
    void CostumeEnhance(int costume, int level, int levelUp, int costItem, const BigInteger& cost,
                        Callback<int> end);
    void CostumeWear(int costume, Callback<int> end);

    // ---- equipment: EquipCalls.cpp
    void BuyEquip(int equip, const BigInteger& cost, Callback<int> end);
    void EquipEffectLevelUp(int equip, int effect, int level, const BigInteger& cost, Callback<int> end);
    void EquipLimitBreak(int equip, const BigInteger& cost, Callback<int> end);
    void BuyEquipRemodeling(int remodeling, const BigInteger& cost, Callback<int> end);
    void EquipRemodelingLevelUp(int remodeling, const BigInteger& cost, int level, Callback<int> end);
    void GetMemoryStone(const BigInteger& cost, Callback<int> end);

    // ---- draws: GachaCalls.cpp
    using GachaCallback = Callback<int, std::vector<int>, Model::List<Model::p_ancient_equip>>;
    using MileageCallback = Callback<WeakRef<Object>, int, int, Model::List<Model::reward_item>>;
    /// Reports the units and equipment that the draw changed. While another draw is under way, only makes the
    /// button work again. `buyCount` is negative for an offer whose price doesn't grow with each purchase.
    void Gacha(int gacha, int costItem, const BigInteger& costAmount, const BigInteger& stones,
               GachaCallback end, WeakRef<Object> button, int buyCount);
    void GachaSummons(const BigInteger& itemBefore, int count, int item, const BigInteger& itemAmount,
                      const BigInteger& stones, Callback<int> end);
    void GachaMileage(WeakRef<Object> button, int origin, MileageCallback end);

    // ---- missions and the tutorial: MissionCalls.cpp
    void MissionDataLoad(Callback<int> end, bool isAwaited = true);
    void MissionRewardGet(std::shared_ptr<Model::p_mission> mission,
                          Callback<int, std::shared_ptr<Model::p_mission>> end);
    void MissionFrogCheck(int mission, int count, Callback<int> end); // never called by the game
    void TutorialMissionCount(int mission, int count, int complete, Callback<> end);
    void TutorialReward(int mission, int reward, const BigInteger& amount, Callback<int> end);

    // ---- mail: MailCalls.cpp
    void LoadMail(Callback<int> end, bool isAwaited = true);
    /// `mail` is a copy of the mail, with the new balances in place of the amounts.
    void ReceiveMail(std::shared_ptr<Model::p_mail> mail, Callback<int> end);
    void ReceiveAllMail(Callback<int, Model::List<Model::reward_item>> end);

    // ---- gifts: GiftCalls.cpp
    /// Blocks clicks only for a gift that the player has tapped.
    void RewardGift(int item, const BigInteger& amount, int gift, bool isJackpot, int ads, Callback<int> end,
                    bool isTapped = true);
    void SpecialRewardGift(int gift, int item, const BigInteger& amount, int ads, Callback<int> end);

    // ---- inventory, stats and the new day: InventoryCalls.cpp
    void SaveItem(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items, int ad_view, Callback<int> end);
    /// Pays what the battle would have given in all the offline time that isn't paid yet. If the program ends
    /// before the reply comes, SettleOfflinePayment finds out later whether it was paid.
    void PayOfflineTime(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items, Callback<int> end);
    /// Finds out whether the last payment for offline time was carried out. Needed before the next payment.
    void SettleOfflinePayment(Callback<> end);
    void UseInventoryItem(int item, const BigInteger& amount, int reward, const BigInteger& rewardAmount,
                          Callback<int> end);
    void UseBuffBox(const BigInteger& amount, Callback<int> end);
    /// Reports to the server how strong the player is. Older reports that still wait are dropped.
    void SaveOptionInfo(const BigInteger& attackPower);
    /// Whether the server has yet to hear of the last change of the player's stats.
    bool IsReportingOptions() const { return lastReportHeard_ != optionReports_; }
    /// Fetches what a new day brings. Calls back also when the request got lost.
    void CoNextDay(Callback<> end);

    // ---- shop: ShopCalls.cpp
    /// `goods` is the product's price_type: the item paid with, or a PriceType. `goodsAmount` and `items` are
    /// the new balances of that item and of the product's items, `rewards` what a random product has given.
    /// `isOnlyAd`: an advert opens a mode, and nothing is bought. Doesn't call back when the server refuses.
    void BuyShopItem(int shop, int goods, const BigInteger& goodsAmount, Model::Rewards items,
                     Model::List<Model::reward_item> rewards, Callback<int> end, bool isOnlyAd = false);
    /// Calls back with 1 when the server has booked the store's order, with 0 when the request got lost, and
    /// not at all when the server refuses. An order that wasn't just made is booked in the background; if
    /// that fails, the next start tries again.
    void BuyShopItemOrder(int shop, const std::string& order, Callback<int> end, bool isJustMade = true);
    void FirstDefeat(Callback<int> end);

    // ---- account: AccountCalls.cpp
    void UseCoupon(const std::string& coupon, Callback<int> end);
    void AccountSecession(Callback<int> end);
    void AccountLink(const std::string& account_id, Callback<int> end);
    /// Finds out, before a guest signs in, whether their account was linked though no screen heard of it.
    /// Returns the id with which the player signs in from then on, or an empty one. Fails when the server
    /// can't say.
    Task<std::string> RecoverLink();
    void ConfirmAttendance(Callback<int> end);

    // ---- name, character and profile: ProfileCalls.cpp. Prices are in diamonds.
    /// Reports faults that this device can see by itself at once, without a request.
    void CheckNickname(const std::string& nickname, Callback<int> end);
    void SetNicknameGender(int gender, const std::string& nickname, Callback<int> end);
    void UpdateGender(const BigInteger& price, int gender, Callback<int> end);
    void UpdateNickname(const BigInteger& price, const std::string& nickname, Callback<int> end);
    void SetIntro(const std::string& intro, Callback<int> end);
    void SetOpenProfileState(int type, Callback<int> end);
    void EquipCharIcon(int costume, Callback<int> end);
    void GetStageReward(int continent, int chapter, Callback<int> end);
    using PlayerInfoCallback = Callback<int, std::shared_ptr<Model::p_account>,
                                        std::shared_ptr<Model::p_info>, Model::List<Model::p_option>>;
    /// Fetches another player's profile.
    void GetTestInfo(int player, PlayerInfoCallback end);

    // ---- the server's clock, the offline time, and adverts that didn't load: ClockCalls.cpp
    void GetOfflineTime(Callback<int> end);
    /// Fetches, after a login, the offline time that the server reported to an earlier run of the program,
    /// which ended before the reply came.
    Routine RecoverOfflineTime();
    void CoGetServerTime(); // never called by the game
    void AdsLoadFail(const std::string& message);

    // ---- events: EventCalls.cpp. EventCardSelect and GetEventReward report -9999 while `is_commu` is set.
    void GetEventData(Callback<int> end);
    void GetEventDataCard(Callback<int> end);
    void EventCardSelect(int event, int card, Callback<int> end);
    void GetEventPointStore(Callback<int> end);
    void BuyEventShop(int event, int item, int count, Callback<int> end);
    void EventCheck(int quest, int count, bool isAdd, Callback<> end = {}) override;
    void GetEventReward(int quest, Callback<int> end);

    // ---- frog shop: FrogShopCalls.cpp
    void GachaFrogShop(int count, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards, Callback<int> end);
    void BuyFrogShopStore(int shop, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards,
                          Callback<int> end);
    /// Fetches the ranking. If the request got lost, `end` may send another one at once: a second has passed
    /// by then.
    void LoadFrogShopMission(Callback<int> end);

    // ---- golem dungeon and expedition: DungeonCalls.cpp
    /// Reports the uid of the battle, which GolemDungeonResult needs.
    void GolemDungeonJoin(int dungeon, const BigInteger& tickets, Callback<int> end);
    void GolemDungeonResult(int battle, int dungeon, int golems, int crystalGolems, const BigInteger& amount1,
                            const BigInteger& amount2, const BigInteger& amount3, Callback<int> end);
    void GolemDungeonSweep(int dungeon, int count, const BigInteger& tickets, const BigInteger& amount1,
                           const BigInteger& amount2, const BigInteger& amount3, Callback<int> end);
    void JoinExpedition(int expedition, int ticket, const BigInteger& tickets, Callback<int> end);
    void ExpeditionResult(int expedition, const Model::reward& reward, int isWin, Callback<int> end);
    void SweepExpedition(int expedition, int ticket, const BigInteger& tickets, const Model::Rewards& rewards,
                         Callback<int> end);

    // ---- exploration: ExploreCalls.cpp
    void BuyExploreSlot(int slot, Callback<int> end);
    void StartExplore(int slot, int timeType, int unit, int seconds, Callback<int> end);
    void CancelExplore(int slot, Callback<int> end);
    void SeeExploreAd(int slot, Callback<int> end);
    void GetExploreReward(int slot, const BigInteger& memoryStones, const BigInteger& frogCoinsWon, int bonus,
                          int bonusWon, Callback<int> end);

    // ---- hideout: HideOutCalls.cpp
    void BuyBuilder(int builder, const BigInteger& cost, Callback<int> end);
    void EnhanceBuilder(int builder, const BigInteger& cost, int level, Callback<int> end);
    void ChangeBuildMaterial(int builder, int item, const BigInteger& cost, Callback<int> end);
    void ChangeBuildGetEffect(int builder, int item, const BigInteger& cost, Callback<int> end);
    void StartBuild(int builder, int item, const BigInteger& cost, int seconds, Callback<int> end);
    void NowCompleteBuild(int builder, int item, const BigInteger& cost, Callback<int> end);
    void CompleteBuild(int builder, Callback<int> end);
    void AdViewBuild(int builder, Callback<int> end);
    void GetBuildStep(Callback<std::optional<Model::List<Model::p_build_step>>> end);

    // ---- arena: ArenaCalls.cpp. The first three don't call back when the request got lost.
    void GetArenaData(Callback<> end);
    void GetArenaRankingData(Callback<> end);
    void GetArenaRecordData(Callback<> end);
    /// Reports the uid of the duel.
    void ArenaJoin(int defender, Callback<int> end);
    /// Reports the player's new rank.
    void ArenaResult(int defender, int result, const BigInteger& reward1, const BigInteger& reward2,
                     const BigInteger& reward3, Callback<int> end);

    // ---- guild: GuildCalls.cpp. Lists are none when the request got lost.
    using GuildListCallback = Callback<std::optional<GuildList>>;
    void GuildDataGet(Callback<> end);
    void GuildCreate(const std::string& name, int joinLevel, Model::JOIN_TYPE joinType, Callback<int> end);
    void GuildRecommendList(GuildListCallback end);
    void GuildRecommendList(const std::string& search, GuildListCallback end);
    /// Asks to join a guild. Reports the guilds that the player has asked; none if it joins this one at once.
    void GuildRequest(int guild, Callback<int, std::optional<GuildList>> end);
    void GuildRequestList(GuildListCallback end);
    void GuildRequestCancel(int request, GuildListCallback end);
    void GuildLeave(int guild, int member, bool isFire, Callback<int> end);
    void GuildRequestUserList(int guild, Callback<std::optional<GuildApplicants>> end);
    void GuildRequestConfirm(int guild, int request, Callback<int, std::optional<GuildApplicants>> end);
    void GuildRequestReject(int guild, int request, Callback<std::optional<GuildApplicants>> end);
    void GuildDismantling(int guild, Callback<int> end);
    /// Flag 1 appoints, 2 dismisses.
    void GuildAppointmentViceMaster(int member, int flag, Callback<int> end);
    void GuildViceMasterPermission(int guild, int permissions, Callback<> end);
    void GuildMasterAbandonment(int member, Callback<int> end);
    void GuildMasterValidityCheck(int guild, int member, Callback<int> end);
    void GuildJoinConditionSet(int guild, int joinLevel, Model::JOIN_TYPE joinType, Callback<> end);
    /// Type 1 is the notice, 2 the comment.
    void GuildTextUpload(int guild, const std::string& text, int type, Callback<> end);
    void GuildHistory(int guild, Callback<std::optional<Model::List<Model::p_guild_history>>> end);

    // ---- what members do for their guild: GuildWorkCalls.cpp
    /// `type` is a Model::CheckIn.
    void GuildAttendance(int guild, int member, int type, Callback<int> end);
    void GuildTreasureLevelUp(int guild, int treasure, int level, Callback<int> end);
    void GuildMissionRewardGet(int mission, Callback<int> end);
    /// Reset 0 only lists the jobs, 1 pays for new ones, 2 replaces them by the free ones of the day.
    void GuildExpeditionList(int guild, int member, int reset, Callback<int> end);
    void GuildExpeditionSet(int member, int product, Callback<int> end);
    void GuildExpeditionSupportSet(int member, int product, Callback<int> end);
    void GuildExpeditionRewardGet(int member, int product, bool isSupport, Callback<int> end);

    // ---- guild raid: RaidCalls.cpp. Only GuildRaidBossResult calls back when the request got lost.
    void GetGuildRaidBossData(Callback<> end);
    /// Reports the uid of the battle.
    void GuildRaidJoin(int attacker, int defender, Callback<int> end);
    /// Reports the code, and the player's rank among the members before and after.
    void GuildRaidBossResult(const BigInteger& damage, const BigInteger& playerDamage,
                             Callback<int, int, int> end);
    void BuyGuildRaidTicket(Callback<int> end);

    // ---- chat: ChatCalls.cpp
    void ChatUserReport(int player, Callback<int> end); // never called by the game
    void ChatUserBan(int player, Callback<int> end);
    void ChatUserBanCancel(int player, Callback<int> end);

    bool is_commu = false; // one of the requests that exclude each other is under way
    bool isQuestLevelupWeb = false;
    bool isUnitWeb = false;
    bool isTreasureLevelupWeb = false;
    bool isGacha = false;
    bool isSkillLevelupWeb = false;
    bool isBuyCostumeWeb = false;
    bool isCostumeEnhanceWeb = false;
    bool isEquipLevelupWeb = false;
    std::shared_ptr<Model::p_treasure> tmp_p_treasure; // the jewel last bought, if it was new
    std::shared_ptr<Model::p_artifact> tmp_p_artifact; // the artifact that the last reply changed, if any

private:
    Routine Run(std::shared_ptr<ServerCall> call);
    static ServerCall ProgressSync(Callback<int> end = {});
    Task<Delivery> DeliverOnce(std::shared_ptr<ServerCall> call);
    Task<Delivery> QueryOutcome(std::shared_ptr<ServerCall> call, std::string requestKey);
    Routine QueryOfflinePayment(Callback<> end);
    void ShowConnectionPopup();

    std::shared_ptr<char> pendingCalls_ = std::make_shared<char>(); // each request under way has a copy
    std::weak_ptr<ServerCall> accountDeletion_; // the sent request to delete the account, while under way
    int optionReports_ = 0, lastReportHeard_ = 0;
    double disconnectedAt_ = 0; // when the last outage was noticed, by Clock::RealTime
    WeakRef<Object> connectionPopup_;
    int popupPresses_ = 0; // of its button, after which it stays away for some seconds
};
