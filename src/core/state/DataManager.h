#pragma once

#include "core/OrderedMap.h"
#include "core/model/AddAttackInfo.h"
#include "core/model/ReferenceData.h"
#include "core/state/EventManager.h"
#include "core/state/MissionCount.h"
#include "engine/Object.h"
#include "engine/Tween.h"

struct Currency;

/// The client's whole copy of the game: the player's records, the design tables, the server's state and its
/// clock. It lives as long as the program.
///
/// The start scene fills it, replies of the server change it, and every screen reads it. Lists may be
/// replaced whole: fetch them each time. Records are shared, and updated in place where screens should see
/// the change.
class DataManager : public Component, public ReferenceData {
public:
    static DataManager& Ins();
    void OnCreate() override;
    /// Posts GET_ITEM when the balance of any item but gold and elixir has changed, whatever has changed it.
    void OnFrame() override;

    // ---- account and progress
    std::shared_ptr<Model::p_account> p_account;
    std::shared_ptr<Model::p_orvan> p_orvan;
    OrderedMap<int, Model::p_item> item_list; // currencies are items, too
    std::string loginId;                      // names the current login in each request
    int offline_time = 0;                     // seconds for which the player has yet to get the reward
    std::shared_ptr<Model::p_stage> p_stage;
    std::shared_ptr<Model::p_info> p_info;
    Model::mission_count mission_count;
    std::shared_ptr<Model::p_reset> p_reset;    // the next daily reset
    std::shared_ptr<Model::p_reset> serverTime; // the server's clock, which goes on here between two replies
    int rank = 0;                               // place in the stage ranking
    int updateTime = 0;                         // seconds counted towards the next progress sync
    BigInteger shopGold; // the quests' gold a second, as last posted; gold items of the shop depend on it

    // ---- what the player has
    Model::List<Model::p_stage_reward> p_stage_reward_list;
    Model::List<Model::p_chat_blacklist> p_chat_blacklist_list;
    OrderedMap<int, Model::p_unit> p_unit_list;
    OrderedMap<int, Model::p_quest> p_quest_list;
    OrderedMap<int, Model::p_treasure> p_treasure_list;
    Model::List<Model::p_gacha> p_gacha_list;
    Model::List<Model::p_mileage> p_mileage_list;
    Model::List<Model::gacha_unit_result> gacha_unit_result_list; // of the last draw
    Model::List<Model::p_mileage_reward> p_mileage_reward_list;
    Model::List<Model::p_ancient_equip> p_ancient_equip_list;
    OrderedMap<int, Model::p_orvan_skill> p_orvan_skill_list;
    OrderedMap<int, Model::p_costume> p_costume_list;
    Model::List<Model::p_dungeon> p_dungeon_list;
    Model::List<Model::p_equip> p_equip_list;
    Model::List<Model::p_equip_remodeling> p_equip_remodeling_list;
    std::shared_ptr<Model::p_equip_memorystone> p_equip_memorystone;
    Model::List<Model::p_mission> p_mission_list;
    Model::List<Model::p_mail> p_mail_list;
    Model::List<Model::p_account_frogshop> p_account_frogshop_list;
    std::shared_ptr<Model::p_mission_my_rank> p_mission_my_rank;
    std::shared_ptr<Model::p_attendance> p_attendance;
    Model::List<Model::p_stage_ranking> p_stage_ranking_list;
    std::shared_ptr<Model::p_stage_my_rank> p_stage_my_rank;
    std::shared_ptr<Model::p_gift> p_gift;
    std::shared_ptr<Model::p_special_gift> p_special_gift;
    Model::List<Model::p_shop> p_shop_list;
    Model::List<Model::p_build_change_free> p_build_change_free;
    Model::List<Model::p_build_effect> p_build_effect_list;
    Model::List<Model::p_build_effect_value> p_build_effect_value_list;
    Model::List<Model::p_builder> p_builder_list;
    Model::List<Model::p_mission_frog> p_mission_frog_list;
    std::shared_ptr<Model::p_expedition> p_expedition;
    std::shared_ptr<Model::p_buff> p_buff;
    Model::List<Model::p_story> p_story_list;
    Model::List<Model::p_tutorial_mission> p_tutorial_mission_list;
    Model::List<Model::p_explore> p_explore_list;
    OrderedMap<int, Model::p_artifact> p_artifact_list;
    Model::List<Model::p_artifact_store> p_artifact_store_list;
    Model::List<Model::p_event> p_event_list;
    Model::List<Model::p_event_shop> p_event_shop_list;
    Model::List<Model::p_event_card> p_event_card_list;
    Model::List<Model::p_event_card_data> p_event_card_data_list;

    // ---- stat contributions: each source rebuilds its own list, AllOption joins them
    Model::List<Model::p_option> p_option_list;
    Model::List<Model::p_option> p_unit_option_list;
    Model::List<Model::p_option> p_treasure_option_list;
    Model::List<Model::p_option> p_orvan_skill_option_list;
    Model::List<Model::p_option> p_costume_option_list;
    Model::List<Model::p_option> p_costume_profile_option_list;
    Model::List<Model::p_option> p_equip_remodeling_option_list;
    Model::List<Model::p_option> p_equip_skill_option_list;
    Model::List<Model::p_option> p_ancient_equip_set_option_list;
    Model::List<Model::p_option> p_ancient_power_option_list;
    Model::List<Model::p_option> p_build_option_list;
    Model::List<Model::p_option> p_artifact_option_list;

    // ---- arena
    std::shared_ptr<Model::b_arena_season> b_arena_season;
    // The ranks around the player's, and the player's own, with their accounts and costumes.
    Model::List<Model::p_arena_ranking> p_arena_ranking_list;
    Model::List<Model::p_account_arena> p_arena_account_list;
    Model::List<Model::p_costume> p_arena_costume_list;
    std::shared_ptr<Model::p_orvan> p_arena_orvan; // the chosen opponent's
    Model::List<Model::p_option> p_arena_option_list;
    Model::List<Model::p_unit> p_arena_unit_list;
    Model::List<Model::p_orvan_skill> p_arena_orvan_skill_list;
    Model::List<Model::p_buff> p_arena_buff_list;
    int arena_battle_uid = 0;                                       // the running duel, as ArenaJoin named it
    int arenaAllRanking = 0;                                        // number of ranked players
    Model::List<Model::p_arena_ranking> p_arenaranking_raking_list; // the ranking board
    Model::List<Model::p_account_arena> p_arenaranking_account_list;
    Model::List<Model::p_arena_record> p_arena_record_list; // the player's duels
    Model::List<Model::p_account_arena> p_arenarecord_account_list;

    // ---- guild and guild raid
    std::shared_ptr<Model::b_guild_system> GuildSystem;
    std::shared_ptr<Model::p_guild> Guild; // none: the player is in no guild
    Model::List<Model::p_guild_member> p_guild_member_list;
    Model::List<Model::p_guild_request> p_guild_request_list;
    Model::List<Model::p_guild_treasure> p_guild_treasure_list;
    Model::List<Model::p_guild_mission> p_guild_mission_list;
    Model::List<Model::p_guild_product> p_guild_product_list;
    Model::List<Model::p_costume> p_guild_costume_list;
    int guildRaidBattleUid = 0; // the running raid battle, as GuildRaidJoin named it
    std::shared_ptr<Model::p_guild_raid_boss> p_guild_raid_boss;
    Model::List<Model::p_guild_raid_attack> p_guild_raid_attack_list;
    Model::List<Model::p_guild_raid_attack_all> p_guild_raid_attack_all_list;
    std::shared_ptr<Model::b_guild_raid> b_guild_raid_data;
    Model::List<Model::b_guild_raid_ranking> guild_ranking_list;
    Model::List<Model::b_guild_raid_ranking> before_guild_ranking_list; // of the season before
    int guild_total_count = 0;
    std::shared_ptr<Model::b_guild_raid_ranking> user_guild_ranking_info;
    Model::List<Model::b_guild_raid_ranking_user> guild_raid_ranking_user_list;
    std::shared_ptr<Model::b_guild_raid_ranking_user> guild_raid_ranking_user;
    int guild_raid_user_total_count = 0;

    // ---- costs and strengths that the server computes for the player
    std::shared_ptr<Model::r_orvan_level_cost> r_orvan_level_cost;
    OrderedMap<int, Model::r_quest_cost> r_quest_cost_list;
    OrderedMap<int, Model::r_treasure_cost> r_treasure_cost_list;
    std::shared_ptr<Model::r_stage_hp> r_stage_hp;
    std::shared_ptr<Model::r_orvan_stat> r_orvan_stat;

    // ---- the state of the server
    std::shared_ptr<Model::bl_LinkUrlNew> linkUrlNew;
    std::shared_ptr<Model::bl_maintenance_text> maintenance_text;
    std::shared_ptr<Model::bl_server_state> server_state;
    Model::List<Model::bl_maintenance> maintenance_list;
    Model::List<Model::bl_assetbundle> assetbundle_list;
    int isPass = 0; // other than 0: maintenance doesn't send this player back to the start
    Model::b_data_save_time b_data_save_time;
    std::shared_ptr<Model::b_frog_shop_rank> b_frog_shop_rank;
    std::shared_ptr<Model::b_contents_open> contents_open_check;
    bool isConnectNetwork = false; // whether the last network check reached the server
    int serviceState = 1;          // why the server sent the player back to the start scene; 1: it didn't
    /// The boost that runs for everybody at certain hours.
    struct {
        bool isHotTime = false;
        float increaseGold = 1;
        float increaseElixir = 1;
    } hotTime;

    // ---- settings of the player, each with its preference
    bool optionChat = true;
    bool optionGuildChat = true;
    bool optionWeeklyPush = true;
    bool optionNightPush = true;
    bool optionTimeReward = true;
    bool optionOfflineReward = true;
    void ReadOptions();

    bool pushManagerInit = false;
    std::string SHOP_UNIT; // stands before prices in the shop
    // The countdowns that all buff bars share. They stand still while none of these bars shows.
    AddAttackInfo addAttackInfo;
    Tween tween_add_attack_skill_ui;
    Tween tween_anima_duration;

    // Frames of an account's icon, by its number of costumes.
    static constexpr std::string_view borderline_01 = "topInfo_account";
    static constexpr std::string_view borderline_02 = "topInfo_account_2";
    static constexpr std::string_view borderline_03 = "topInfo_account_3";
    static constexpr std::string_view borderline_04 = "topInfo_account_4";

    /// From now on the battle earns nothing. For a player who leaves, as the last sync may have been sent.
    void StopEarning() { earns_ = false; }
    /// Ends all requests of this login: they are neither sent nor read any more. Called before the next login
    /// is sent, or once the account is gone.
    void EndLogin();

    // ---- inventory
    /// How many the player has of an item, however its row counts them; 0 without a row.
    BigInteger GetMarkItemAmount(int item_id) const;
    /// The same for items whose `item_mark` is 0, and 0 for all others. The content has no such item today,
    /// and the game never calls this.
    int GetItemAmount(int item_id) const;

    // ---- server clock and progress sync: ServerClock.cpp
    /// Begins a new second of the server's clock. To be called after serverTime was set.
    void ServerTimeUpdate();
    /// Sets the server's clock to the time in a reply, unless the reply to a later request has set it
    /// already.
    void SetServerTime(const DateTime& time, double askedAt);
    /// Sends the player's progress and takes over what the server answers. Does nothing in the start scene.
    void RefreshPlayerData(Callback<int> end = {});
    /// Lets the next second do that.
    void SyncSoon() { updateTime = b_data_save_time.delaytime_sec; }
    /// Kills that aren't reported to the guild's mission yet. A logout sets them to 0.
    int GuildMissionMonsterKill();
    void SetGuildMissionMonsterKill(int count);
    /// Reports these kills to the guild's mission, one report at a time. The kills of a lost report go with
    /// the next one.
    void GuildMissionCheckForMonsterKill(Callback<> end = {});

    // ---- the offline time: OfflineTime.cpp
    /// Adds to the offline time for which the player has yet to get the reward. The server reports it only
    /// once, so it is saved until the reward is paid out.
    void AddOfflineTime(int seconds);
    void LoadOfflineTime();
    /// Begins to pay out the reward for all offline time so far. The key of the request, by which the server
    /// can be asked whether it was carried out, follows with SetOfflinePaymentKey.
    void BeginOfflinePayment();
    void SetOfflinePaymentKey(const std::string& requestKey);
    const std::string& OfflinePaymentKey() const { return offlinePayment_.requestKey; }
    void EndOfflinePayment(bool isPaid);

    // ---- currencies: Currencies.cpp. The effect flag asks for the number that floats up at the resource
    // bar.
    void AddGold(BigInteger gain, bool effect);
    void AddElixir(BigInteger gain, bool effect);
    void MinusGold(const BigInteger& amount, bool effect);
    void MinusDia(const BigInteger& amount, bool effect);
    /// What the player has gained of an item through the operations above, less what was spent, since the
    /// program started. Server calls use it to add what changes while their reply is under way.
    BigInteger Gained(int item_id) const {
        const auto gained = gained_.find(item_id);
        return gained == gained_.end() ? BigInteger() : gained->second;
    }
    /// Drops what was gained but isn't part of the balance yet. For a logout.
    void ClearGold() { getGold_ = 0; }
    void ClearElixer() { getElixir_ = 0; }

    // More gains and costs. Never called by the game, but agreed on with others.
    void AddHighElixir(const BigInteger& amount, bool effect);
    void AddDia(const BigInteger& amount, bool effect);
    void MinusElixir(const BigInteger& amount, bool effect);
    void MinusHighElixir(const BigInteger& amount, bool effect);

    // ---- account level: AccountLevel.cpp
    void AddAccountExp(int addExp);

    // ---- stages: StageProgress.cpp
    /// Moves the player on after a cleared stage. The battle posts the returned event once it has the next
    /// stage's hit points.
    EVENT_TYPE NextStage(std::shared_ptr<Model::r_stage> stage);
    /// Saves the player's stage if it is the furthest so far.
    void LastStageSave(const Model::r_stage& stage);
    /// Begins the current chapter anew, with its first stage.
    void StageMove();
    void StageBossKillChage(int bossKill);
    /// Whether the game has this chapter, and the chapter this stage.
    bool IsKnownPosition(const Model::p_stage& position) const;
    // Copies on this device, which may be further on than the server's records at the next login.
    void StageDataSave();
    void InfoDataSave();
    void StageDataLoad();
    void InfoDataLoad();
    /// Raises the play time, the kills and the furthest stage of the player's info to those of another copy.
    /// If the stage rises, the next second syncs, as the server lags behind.
    void RaiseInfo(const Model::p_info& copy);

    // ---- stat sums: OptionSums.cpp
    /// Empties the lists of all sources, and fills that of the buildings. The others are filled by the
    /// screens of the main scene.
    void ResetOptions();
    /// Joins the contributions of all sources in p_option_list. Until this is called, stats stay as they are.
    const Model::List<Model::p_option>& AllOption();
    void BuildOption();
    /// The sum of the joined contributions to a stat, without the guild's.
    BigInteger OptionTotal(State::OPTION option) const;

private:
    void Change(const Currency& currency, const BigInteger& by);
    /// Adds a gain to `waiting`, and all of that to the balance once it exceeds a ten-thousandth of it.
    /// Returns what was added to the balance.
    BigInteger Collect(const Currency& currency, BigInteger& waiting, const BigInteger& gain);
    Routine CoTimer();

    void SaveOfflineTime() const;

    struct {
        int seconds = 0;
        std::string requestKey;
    } offlinePayment_;
    bool earns_ = true;
    std::vector<std::pair<int, BigInteger>> postedItems_;
    std::unordered_map<int, BigInteger> gained_;
    BigInteger getGold_; // gained, but not yet part of the balance
    BigInteger getElixir_;
    int guildMissionMonsterKill_ = -1;    // -1: not read from the preferences yet
    std::weak_ptr<const int> killReport_; // the report that is under way
    RoutineHandle coTimer_;
    double clockAskedAt_ = 0;  // when the request was sent whose reply has set the clock
    std::weak_ptr<char> sync_; // the latest sync, while it is under way
    std::unordered_map<int, BigInteger> optionTotals_;
};

inline DataManager& Data() { return DataManager::Ins(); }
/// The server's clock, against which everything is timed.
inline DateTime ServerNow() { return Data().serverTime->reset_time; }
/// Turns a time of the server's clock into that of the device's, for labels. The server may be in another
/// time zone, or not know of summer time.
DateTime LocalTime(DateTime serverTime);
