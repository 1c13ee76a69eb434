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
    /// What a new day brings. Calls back in any case.
    void CoNextDay(Call<> end);
    void PostToBalanceServer(std::string endpoint, Form form) override;

    // ---- hero and quests: OrvanCalls.cpp
    void OrvanLevelUp(int level, int levelUp, const BigInteger& gold, Call<int> end);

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
