#pragma once

#include "core/state/ServerCalls.h"
#include "net/ServerCall.h"

#include <limits>
#include <optional>

/// Guilds that the player may join or has asked to, with the treasure that adds places and their masters.
struct GuildList {
    Model::List<Model::p_guild> guilds;
    Model::List<Model::p_guild_treasure> treasures;
    Model::List<Model::p_guild_member> masters;
};

/// Who wants to join the player's guild.
struct GuildApplicants {
    Model::List<Model::p_guild_request> requests;
    Model::List<Model::p_account> accounts;
};

namespace Guilds {
/// What a guild's call reports in place of a code when its request or its reply got lost,
inline constexpr int lost = -3;
/// and what founding, joining and the check of the master report, to which the server may answer -3.
inline constexpr int lostOfJoining = -10;
} // namespace Guilds

/// What became of a request.
enum class Delivery {
    Answered,
    Lost,     ///< it wasn't carried out, and won't be
    Unknown,  ///< nobody can say whether it was carried out
    Outdated, ///< it wasn't sent: those before it have spent its price or raised the level
    Over,     ///< this player can't go on or has signed in anew, so nobody waits for the answer
};

/// Every game action goes through here to the game server. An operation returns at once; its reply is applied
/// to the player's state before the end callback hears of it. When the server can't be used by this player,
/// nobody is called back: the start scene follows. Balances are the new ones, as the caller computed them
/// from those at the moment of the call. A call whose price is spent, or whose level is raised, by the time
/// its turn has come is reported like a lost one.
class DataUpdateManager : public ServerCalls {
public:
    static DataUpdateManager& Ins();
    void OnCreate() override;
    void MoveStart();
    void GameQuit();

    // ---- the network check before each call: NetworkCheck.cpp
    /// Waits for as long as it takes, behind a popup. False: this player can't go on, and the start scene is
    /// loading. The start scene only asks whether the server answers at all.
    Task<bool> GetNetworkState(bool onlySeverCheck);

    // ---- one request and what becomes of it: Delivery.cpp
    /// Posts a form and gives the answer, or none when it got lost on the way. An unreadable answer is a
    /// failure. Of two requests with the same number, the server carries out the first, and answers both
    /// alike.
    Task<std::shared_ptr<Document>> Post(std::string endpoint, Form form, double timeout = 0,
                                         std::string number = "");
    /// Sends a call whose turn has come, some times when it never arrives; one that repeats only once, as it
    /// takes a new turn for each try. When there is no answer that can be read, the server is asked for it.
    Task<Delivery> Deliver(std::shared_ptr<ServerCall> call);

    // ---- the frame that all calls share: ServerCall.cpp
    void Send(ServerCall call);
    /// Whether no call is under way.
    bool IsQuiet() const { return callsUnderWay_.use_count() == 1; }

    // ---- the progress sync: SyncCalls.cpp
    void UpdateUserData(Call<int> end) override;
    /// For a player who leaves: tells the server what the battle has brought, and ends when no call is under
    /// way any more, after 20 seconds of a working network, or after so many in any case.
    Routine SaveAndStop(double patience = std::numeric_limits<double>::infinity());

    // ---- progress of stages, missions and events: ProgressCalls.cpp
    void GetStageHp(Call<> end) override;
    void MissionCheck(int missionId, const BigInteger& total, Call<int> end = {}) override;
    void MissionCheckPlus(int missionId, int count, Call<int> end = {}) override;
    void GuildMissionCheck(int missionId, int count, Call<bool> end = {}) override;
    void PostToBalanceServer(std::string endpoint, Form form) override;

    // ---- hero and quests: OrvanCalls.cpp
    void OrvanLevelUp(int level, int levelUp, const BigInteger& gold, Call<int> end);
    void OrvanEnhance(int enhance, const BigInteger& soulStone, Call<int> end);
    void OrvanEvolution(int evolution, const BigInteger& soulStone, const BigInteger& essence, Call<int> end);
    void OrvanSkillLevelUp(int skill, int levelUp, const BigInteger& cost, int level, Call<int> end);
    void QuestLevelUp(int quest, int level, int levelUp, const BigInteger& gold, Call<int> end);

    // ---- what the server works out for the player's progress, and stories: StageCalls.cpp
    /// The strength at the hero's level.
    void GetSaveStatInfo(Call<> end);
    void SaveMoveStage(std::shared_ptr<Model::r_stage> stage, Call<int> end);
    /// Its screen asks again when it gets lost; a second has passed by then.
    void LoadStageRanking(Call<int> end);
    void CheckStoryOpen(int chapter, Call<int> end);
    void StoryReward(int story, int item, const BigInteger& amount, Call<int> end);

    // ---- unit cards: UnitCalls.cpp. These call back with the unit as it is now.
    void UnitJoin(int unit, Call<int> end);
    void UnitEnhance(int unit, const BigInteger& cost, const BigInteger& exceedCost, int level,
                     Call<int, std::shared_ptr<Model::p_unit>> end);
    void UnitLink(int unit, const BigInteger& cost1, const BigInteger& cost2,
                  Call<int, std::shared_ptr<Model::p_unit>> end);
    void UnitChange(int unit, int count, const BigInteger& cost,
                    Call<int, std::shared_ptr<Model::p_unit>> end);
    void UnitGoodbye(int unit, int count, const BigInteger& reward,
                     Call<int, std::shared_ptr<Model::p_unit>> end);

    // ---- relics and ancient equipment: RelicCalls.cpp. Type 1 is paid in high elixir, and is called back.
    /// Calls back with the relic if it is new.
    void BuyTreasure(const BigInteger& dia, Call<int, std::shared_ptr<Model::p_treasure>> end);
    void TreasureLevelUp(int treasure, int type, int levelUp, const BigInteger& elixir, int level,
                         Call<int, int> end);
    void AncientEquipLevelUp(int equip, int type, int levelUp, const BigInteger& elixir, int level,
                             Call<int, int> end);

    // ---- artifacts: ArtifactCalls.cpp
    void BuyArtifact(Call<int, std::shared_ptr<Model::p_artifact>> end);
    /// Type 0 is paid in elixir, of which the balances are sent; type 1 in high elixir, of which the price
    /// is.
    void ArtifactLevelUp(int artifact, int type, int levelUp, const BigInteger& elixirBefore,
                         const BigInteger& elixirAfter, int highElixir, int level, Call<int> end);
    void ArtifactAdvanceUp(int artifact, Call<int> end);
    void ChangeArtifact(int consumed, int wanted, int count,
                        Call<int, std::shared_ptr<Model::p_artifact>> end);
    void BuyArtifactStore(int artifact, Call<int> end);

    // ---- costumes: CostumeCalls.cpp
    void BuyCostume(int costume, const BigInteger& cost, Call<int> end);
    void CostumeEnhance(int costume, int level, int levelUp, int costItem, const BigInteger& cost,
                        Call<int> end);
    void CostumeWear(int costume, Call<int> end);

    // ---- equipment: EquipCalls.cpp
    void BuyEquip(int equip, const BigInteger& cost, Call<int> end);
    void EquipEffectLevelUp(int equip, int effect, int level, const BigInteger& cost, Call<int> end);
    void EquipLimitBreak(int equip, const BigInteger& cost, Call<int> end);
    void BuyEquipRemodeling(int remodeling, const BigInteger& cost, Call<int> end);
    void EquipRemodelingLevelUp(int remodeling, const BigInteger& cost, int level, Call<int> end);
    void GetMemoryStone(const BigInteger& cost, Call<int> end);

    // ---- draws: GachaCalls.cpp
    using DrawCall = Call<int, std::vector<int>, Model::List<Model::p_ancient_equip>>;
    using MileageCall = Call<Ref<Object>, int, int, Model::List<Model::reward_item>>;
    /// While another draw is under way, the button just works again. Calls back with the units and equipment
    /// that it changed. A negative buyCount stands for an offer whose price doesn't grow.
    void Gacha(int gacha, int costItem, const BigInteger& costAmount, const BigInteger& stones, DrawCall end,
               Ref<Object> button, int buyCount);
    void GachaSummons(const BigInteger& itemBefore, int count, int item, const BigInteger& itemAmount,
                      const BigInteger& stones, Call<int> end);
    void GachaMileage(Ref<Object> button, int origin, MileageCall end);

    // ---- missions and the tutorial: MissionCalls.cpp
    void MissionDataLoad(Call<int> end);
    void MissionRewardGet(std::shared_ptr<Model::p_mission> mission,
                          Call<int, std::shared_ptr<Model::p_mission>> end);
    void MissionFrogCheck(int mission, int count, Call<int> end);
    void TutorialMissionCount(int mission, int count, int complete, Call<> end);
    void TutorialReward(int mission, int reward, const BigInteger& amount, Call<int> end);

    // ---- mail: MailCalls.cpp
    void LoadMail(Call<int> end);
    /// Takes a copy of the mail that holds the new balances.
    void ReceiveMail(std::shared_ptr<Model::p_mail> mail, Call<int> end);
    void ReceiveAllMail(Call<int, Model::List<Model::reward_item>> end);

    // ---- gifts: GiftCalls.cpp
    /// A gift that no tap began leaves the click block to whichever screen holds it.
    void RewardGift(int item, const BigInteger& amount, int gift, bool isJackpot, int ads, Call<int> end,
                    bool isTapped = true);
    void SpecialRewardGift(int gift, int item, const BigInteger& amount, int ads, Call<int> end);

    // ---- inventory, stats and the new day: InventoryCalls.cpp
    void SaveItem(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items, int ad_view, Call<int> end);
    /// What the battle would have given in all the time away that is owed. It may go on when the program
    /// ends:
    void PayAbsence(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items, Call<int> end);
    /// finds out whether the last payment was carried out, before there is another one.
    void SettleAbsence(Call<> end);
    void UseInventoryItem(int item, const BigInteger& amount, int reward, const BigInteger& rewardAmount,
                          Call<int> end);
    void UseBuffBox(const BigInteger& amount, Call<int> end);
    /// Tells the server how strong the player is. The newest report takes the place of those that wait.
    void SaveOptionInfo(const BigInteger& attackPower);
    /// What a new day brings. Calls back in any case.
    void CoNextDay(Call<> end);

    // ---- shop: ShopCalls.cpp
    /// `goods` is the item paid with, or 1 for an advert. Of the goods and the product's items, the new
    /// balances are sent. `rewards` are what a random product has given. `isOnlyAd`: an advert opens a mode,
    /// and nothing is bought.
    void BuyShopItem(int shop, int goods, const BigInteger& goodsAmount, std::vector<Model::reward> items,
                     Model::List<Model::reward_item> rewards, Call<int> end, bool isOnlyAd = false);
    /// Calls back with 1 only when the server has booked the store's order.
    /// One that wasn't just made is booked in the background, and if that fails, tried again at the next
    /// start.
    void BuyShopItemOrder(int shop, const std::string& order, Call<int> end, bool isJustMade = true);
    void FirstDefeat(Call<int> end);

    // ---- account: AccountCalls.cpp
    void UseCoupon(const std::string& coupon, Call<int> end);
    void AccountSecession(Call<int> end);
    void AccountLink(const std::string& account_id, Call<int> end);
    void ConfirmAttendance(Call<int> end);

    // ---- name, character and profile: ProfileCalls.cpp. Prices are in diamonds.
    /// Faults that this device sees are reported at once.
    void CheckNickname(const std::string& nickname, Call<int> end);
    void SetNicknameGender(int gender, const std::string& nickname, Call<int> end);
    void UpdateGender(const BigInteger& price, int gender, Call<int> end);
    void UpdateNickname(const BigInteger& price, const std::string& nickname, Call<int> end);
    void SetIntro(const std::string& intro, Call<int> end);
    void SetOpenProfileState(int type, Call<int> end);
    void EquipCharIcon(int costume, Call<int> end);
    void GetStageReward(int continent, int chapter, Call<int> end);
    using PlayerInfoCall = Call<int, std::shared_ptr<Model::p_account>, std::shared_ptr<Model::p_info>,
                                Model::List<Model::p_option>>;
    /// What another player lets others see.
    void GetTestInfo(int player, PlayerInfoCall end);

    // ---- the server's clock, and adverts that didn't come: ClockCalls.cpp
    void GetOfflineTime(Call<int> end);
    /// After a login: the absence of which the server has told a game that ended before it heard of it.
    Routine RecallAbsence();
    void CoGetServerTime();
    void AdsLoadFail(const std::string& message);

    // ---- events: EventCalls.cpp. A card or reward that has to wait for another call reports -9999.
    void GetEventData(Call<int> end);
    void GetEventDataCard(Call<int> end);
    void EventCardSelect(int event, int card, Call<int> end);
    void GetEventPointStore(Call<int> end);
    void BuyEventShop(int event, int item, int count, Call<int> end);
    void EventCheck(int quest, int count, bool isAdd, Call<> end = {}) override;
    void GetEventReward(int quest, Call<int> end);

    // ---- frog shop: FrogShopCalls.cpp
    void GachaFrogShop(int count, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards, Call<int> end);
    void BuyFrogShopStore(int shop, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards, Call<int> end);
    /// Its screen asks again when it gets lost; a second has passed by then.
    void LoadFrogShopMission(Call<int> end);

    // ---- golem dungeon and expedition: DungeonCalls.cpp
    /// Reports the uid of the battle, which its result names again.
    void GolemDungeonJoin(int dungeon, const BigInteger& tickets, Call<int> end);
    void GolemDungeonResult(int battle, int dungeon, int golems, int crystalGolems, const BigInteger& amount1,
                            const BigInteger& amount2, const BigInteger& amount3, Call<int> end);
    void GolemDungeonSweep(int dungeon, int count, const BigInteger& tickets, const BigInteger& amount1,
                           const BigInteger& amount2, const BigInteger& amount3, Call<int> end);
    void JoinExpedition(int expedition, int ticket, const BigInteger& tickets, Call<int> end);
    void ExpeditionResult(int expedition, const Model::reward& reward, int isWin, Call<int> end);
    void SweepExpedition(int expedition, int ticket, const BigInteger& tickets,
                         const std::vector<Model::reward>& rewards, Call<int> end);

    // ---- exploration: ExploreCalls.cpp
    void BuyExploreSlot(int slot, Call<int> end);
    void StartExplore(int slot, int timeType, int unit, int seconds, Call<int> end);
    void CancelExplore(int slot, Call<int> end);
    void SeeExploreAd(int slot, Call<int> end);
    void GetExploreReward(int slot, const BigInteger& memoryStones, const BigInteger& frogCoinsWon, int bonus,
                          int bonusWon, Call<int> end);

    // ---- hideout: HideOutCalls.cpp
    void BuyBuilder(int builder, const BigInteger& cost, Call<int> end);
    void EnhanceBuilder(int builder, const BigInteger& cost, int level, Call<int> end);
    void ChangeBuildMaterial(int builder, int item, const BigInteger& cost, Call<int> end);
    void ChangeBuildGetEffect(int builder, int item, const BigInteger& cost, Call<int> end);
    void StartBuild(int builder, int item, const BigInteger& cost, int seconds, Call<int> end);
    void NowCompleteBuild(int builder, int item, const BigInteger& cost, Call<int> end);
    void CompleteBuild(int builder, Call<int> end);
    void AdViewBuild(int builder, Call<int> end);
    void GetBuildStep(Call<std::optional<Model::List<Model::p_build_step>>> end);

    // ---- arena: ArenaCalls.cpp. The first three call back only with an answer.
    void GetArenaData(Call<> end);
    void GetArenaRankingData(Call<> end);
    void GetArenaRecordData(Call<> end);
    /// Reports the uid of the duel.
    void ArenaJoin(int defender, Call<int> end);
    /// Reports the player's new place.
    void ArenaResult(int defender, int result, const BigInteger& reward1, const BigInteger& reward2,
                     const BigInteger& reward3, Call<int> end);

    // ---- guild: GuildCalls.cpp. Calls that list something give no list at all when they get lost.
    using GuildListCall = Call<std::optional<GuildList>>;
    void GuildDataGet(Call<> end);
    void GuildCreate(const std::string& name, int joinLevel, Model::JOIN_TYPE joinType, Call<int> end);
    void GuildRecommendList(GuildListCall end);
    void GuildRecommendList(const std::string& search, GuildListCall end);
    /// Gives the guilds that the player has asked, unless this one is joined at once.
    void GuildRequest(int guild, Call<int, std::optional<GuildList>> end);
    void GuildRequestList(GuildListCall end);
    void GuildRequestCancel(int request, GuildListCall end);
    void GuildLeave(int guild, int member, bool isFire, Call<int> end);
    void GuildRequestUserList(int guild, Call<std::optional<GuildApplicants>> end);
    void GuildRequestConfirm(int guild, int request, Call<int, std::optional<GuildApplicants>> end);
    void GuildRequestReject(int guild, int request, Call<std::optional<GuildApplicants>> end);
    void GuildDismantling(int guild, Call<int> end);
    /// Flag 1 appoints, 2 dismisses.
    void GuildAppointmentViceMaster(int member, int flag, Call<int> end);
    void GuildViceMasterPermission(int guild, int permissions, Call<> end);
    void GuildMasterAbandonment(int member, Call<int> end);
    void GuildMasterValidityCheck(int guild, int member, Call<int> end);
    void GuildJoinConditionSet(int guild, int joinLevel, Model::JOIN_TYPE joinType, Call<> end);
    /// Type 1 is the notice, 2 the comment.
    void GuildTextUpload(int guild, const std::string& text, int type, Call<> end);
    void GuildHistory(int guild, Call<std::optional<Model::List<Model::p_guild_history>>> end);

    // ---- what members do for their guild: GuildWorkCalls.cpp
    /// Type 1 is free, 2 paid, 3 for an advert.
    void GuildAttendance(int guild, int member, int type, Call<int> end);
    void GuildTreasureLevelUp(int guild, int treasure, int level, Call<int> end);
    void GuildMissionRewardGet(int mission, Call<int> end);
    /// Reset 0 only lists the jobs, 1 pays for new ones, 2 takes the free ones of the day.
    void GuildExpeditionList(int guild, int member, int reset, Call<int> end);
    void GuildExpeditionSet(int member, int product, Call<int> end);
    void GuildExpeditionSupportSet(int member, int product, Call<int> end);
    void GuildExpeditionRewardGet(int member, int product, bool isSupport, Call<int> end);

    // ---- guild raid: RaidCalls.cpp. All but the result call back only with an answer.
    void GetGuildRaidBossData(Call<> end);
    /// Reports the uid of the battle.
    void GuildRaidJoin(int attacker, int defender, Call<int> end);
    /// Reports the code and the player's places among the members before and after.
    void GuildRaidBossResult(const BigInteger& damage, const BigInteger& playerDamage,
                             Call<int, int, int> end);
    void BuyGuildRaidTicket(Call<int> end);

    // ---- chat: ChatCalls.cpp
    void ChatUserReport(int player, Call<int> end);
    void ChatUserBan(int player, Call<int> end);
    void ChatUserBanCancel(int player, Call<int> end);

    bool is_commu = false; // one of the calls that exclude each other is under way
    bool isQuestLevelupWeb = false;
    bool isUnitWeb = false;
    bool isTreasureLevelupWeb = false;
    bool isGacha = false;
    bool isSkillLevelupWeb = false;
    bool isBuyCostumeWeb = false;
    bool isCostumeEnhanceWeb = false;
    bool isEquipLevelupWeb = false;
    std::shared_ptr<Model::p_treasure> tmp_p_treasure; // what the last purchase brought, if it was new
    std::shared_ptr<Model::p_artifact> tmp_p_artifact; // the one that the last reply changed

private:
    Routine Run(std::shared_ptr<ServerCall> call);
    static ServerCall ProgressSync(Call<int> end = {});
    Task<Delivery> DeliverOnce(std::shared_ptr<ServerCall> call);
    Task<Delivery> AskWhatBecame(std::shared_ptr<ServerCall> call, std::string question);
    Routine AskForAbsencePayment(Call<> end);
    void ShowConnectionPopup();

    std::shared_ptr<char> callsUnderWay_ = std::make_shared<char>(); // each holds it
    std::weak_ptr<ServerCall> accountEnds_; // the deletion that has been sent, while it is under way
    int optionReports_ = 0;
    Ref<Object> connectionPopup_;
    int popupPresses_ = 0; // of its button, which asks for a little peace
};
