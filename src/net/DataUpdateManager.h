#pragma once

#include "core/state/ServerCalls.h"
#include "net/ServerCall.h"

/// Every game action goes through here to the game server. An operation returns at once; its reply is applied
/// to the player's state before the end callback hears of it. When the server can't be used by this player,
/// nobody is called back: the start scene follows. Balances are the new ones, as the caller computed them.
class DataUpdateManager : public ServerCalls {
public:
    static DataUpdateManager& Ins();
    void OnCreate() override;

    // ---- the network check before each call: NetworkCheck.cpp
    /// Waits for as long as it takes, behind a popup. False: this player can't go on, and the start scene is
    /// loading.
    Task<bool> NetworkState() override;
    /// For the start scene: whether the server answers at all.
    Task<bool> ServerAnswers();

    // ---- the frame that all calls share: ServerCall.cpp
    Task<std::shared_ptr<Document>> Post(std::string endpoint, Form form, double timeout = 0) override;
    void Send(ServerCall call);

    // ---- progress of stages, missions and events: ProgressCalls.cpp
    void GetStageHp(Call<> end) override;
    void MissionCheck(int missionId, const BigInteger& total, Call<int> end = {}) override;
    void MissionCheckPlus(int missionId, int count, Call<int> end = {}) override;
    void GuildMissionCheck(int missionId, int count, Call<bool> end = {}) override;
    void EventCheck(int questId, int count, bool isAdd, Call<> end = {}) override;
    void PostToBalanceServer(std::string endpoint, Form form) override;

    // ---- hero and quests: OrvanCalls.cpp
    void OrvanLevelUp(int level, int levelUp, const BigInteger& gold, Call<int> end);
    void OrvanEnhance(int enhance, const BigInteger& soulStone, Call<int> end);
    void OrvanEvolution(int evolution, const BigInteger& soulStone, const BigInteger& essence, Call<int> end);
    void OrvanSkillLevelUp(int skill, int levelUp, const BigInteger& cost, int level, Call<int> end);
    void QuestLevelUp(int quest, int level, int levelUp, const BigInteger& gold, Call<int> end);

    // ---- what the server works out for the player's progress, and stories: StageCalls.cpp
    void GetSaveStatInfo(int level, Call<> end);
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

    // ---- gifts: GiftCalls.cpp
    void RewardGift(int item, const BigInteger& amount, int gift, bool isJackpot, int ads, Call<int> end);
    void SpecialRewardGift(int gift, int item, const BigInteger& amount, int ads, Call<int> end);

    // ---- inventory, stats and the new day: InventoryCalls.cpp
    void SaveItem(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items, int ad_view, Call<int> end);
    /// Tells the server how strong the player is.
    void SaveOptionInfo(const BigInteger& attackPower);
    /// What a new day brings. Calls back in any case.
    void CoNextDay(Call<> end);

    // ---- shop: ShopCalls.cpp
    void FirstDefeat(Call<int> end);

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

    // ---- the server's clock, and adverts that didn't come: ClockCalls.cpp
    void GetOfflineTime(Call<int> end);
    void CoGetServerTime();
    void AdsLoadFail(const std::string& message);

    // ---- guild: membership and management: GuildCalls.cpp
    void GuildDataGet(Call<> end);

    bool is_commu = false; // one of the calls that exclude each other is under way
    bool isQuestLevelupWeb = false;
    bool isUnitWeb = false;
    bool isTreasureLevelupWeb = false;
    bool isGacha = false;
    bool isSkillLevelupWeb = false;
    bool isBuyCostumeWeb = false;
    bool isCostumeEnhanceWeb = false;
    bool isEquipLevelupWeb = false;
    std::shared_ptr<Model::p_treasure>
        tmp_p_treasure; // the one that the last purchase brought, if it was new
    std::shared_ptr<Model::p_artifact> tmp_p_artifact; // the one that the last reply changed

private:
    Routine Run(std::shared_ptr<ServerCall> call);
    Task<bool> Check(bool onlyServer);
    void ShowConnectionPopup();

    Ref<Object> connectionPopup_;
    int popupPresses_ = 0; // of its button, which asks for a little peace
};
