/*
 * Keeps the top bar up to date in three independent ways. Events refresh the name, level, buffs
 * and gift count, and hide the bar's children while a battle mode runs. A chain of one-second
 * timers, begun by GiftTimeUpdate, drives the clock and battery; when the day is over it gives way
 * to the request for the new day and resumes once the player's data has been refreshed. The
 * collector's countdown is a routine that CheckGiftAuto starts the first time and GET_GIFT_AUTO
 * starts again after each fetched box.
 */
#include "shell/bars/TopInfoCtr.h"

#include "core/Lookup.h"
#include "core/state/GameDay.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "shell/UIManager.h"
#include "shell/bars/TopRightInfoCtr.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"

COMPONENT(TopInfoCtr);

void TopInfoCtr::OnCreate() {
    Bind(labelAccountLevel, "LabelAccountLevel");
    Bind(labelNickname, "LabelNickname");
    Bind(spriteAccountExp, "AccountExp/ForeSprite");
    Bind(labelExpGet.label, "AccountExp/LabelGet");
    Bind(portrait, "OrvanIconSprite");
    Bind(buff_info, "Buff");
    Bind(air_gia_obj, "AirGia");
    Bind(labelGiftAmount, "AirGia/Label");
    Bind(goGiftGetAuto, "Skill/GiftGetAuto");
    Bind(spriteGiftGetAuto, "Skill/GiftGetAuto/Sprite");
    Bind(labelGiftGetAuto, "Skill/GiftGetAuto/Label");
    Bind(mobile_time_txt, "GlobalInfo/Time");
    Bind(battery_spr, "GlobalInfo/Battery/Left");
    BindClick(this, "OrvanIconSprite", &TopInfoCtr::ClickProfile);
}

void TopInfoCtr::Init() {
    // The exchange sets the flag and returns its old value, so the listeners are added on the
    // first call only, however often Init runs.
    if (!std::exchange(initUI, true)) EventRegister();
    UpdateNickname();
    UpdateLevelExpInfo();
    portrait->ShowOwn();
    buff_info->Init();
    buff_info->BuffInfoUpdate();
    GiftTimeUpdate();
    air_gia_obj->SetActive(Data().contents_open_check->epi_gift_open > 0);
}

// ---- events

void TopInfoCtr::EventRegister() {
    for (EVENT_TYPE type :
         {CHANGE_NICKNAME, ORVAN_INFO_UPDATE, ORVAN_INFO_UPDATE_OPTION, GET_EXP, GOLEMDUNGEON_JOIN,
          ARENA_BATTLE_JOIN, EXPEDITION_JOIN, GUILDRAID_JOIN, GOLEMDUNGEON_END, ARENA_BATTLE_END,
          EXPEDITION_END_MAP_CHANGE, GUILDRAID_END, GET_GIFT, GET_GIFT_AUTO, EQUIP_CHAR_ICON})
        EventManager::Ins().AddListener(type, {this, &TopInfoCtr::OnEvent});
}

void TopInfoCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case CHANGE_NICKNAME:
        return UpdateNickname();
    case EQUIP_CHAR_ICON:
        return portrait->ShowOwn();
    case ORVAN_INFO_UPDATE:
        buff_info->BuffInfoUpdate();
        buff_info->AddAttackSkillTimeUpdate();
        CheckGiftAuto();
        return GiftAmountUpdate();
    case ORVAN_INFO_UPDATE_OPTION:
        // The second parameter names the option that has changed. Options other than these two
        // don't concern the bar.
        switch (State::OPTION(parameters[1].Int())) {
        case State::OPTION::AIRGIA_AUTO_KILL:
        case State::OPTION::AIRGIA_LIMIT_UP:
            return GiftAmountUpdate();
        default:
            return;
        }
    case GET_EXP:
        UpdateLevelExpInfo();
        return labelExpGet.Show(parameters[0].Big().Text(), true);

    case GET_GIFT:
        GiftAmountUpdate();
        return buff_info->BuffInfoUpdate();
    case GET_GIFT_AUTO:
        // The player's equipment is looked up again because the countdown reads the collector's
        // level through this pointer, which is null if the player doesn't have it.
        FindCollector();
        // The old countdown has to end first, or two would write to the same label and each would
        // post its event.
        cGiftGetAuto.Stop();
        if (p_equip_gift) cGiftGetAuto = Start(GiftGetAuto(true));
        return;

    case GOLEMDUNGEON_JOIN:
    case ARENA_BATTLE_JOIN:
    case EXPEDITION_JOIN:
    case GUILDRAID_JOIN:
        return ShowChildren(false);
    case GOLEMDUNGEON_END:
    case ARENA_BATTLE_END:
    case EXPEDITION_END_MAP_CHANGE:
        return ModeEnded();
    case GUILDRAID_END:
        ShowChildren(true);
        return UpdateBuffs();
    default:
        return;
    }
}

void TopInfoCtr::ShowChildren(bool shown) {
    for (int i = 0; i < object().ChildCount(); ++i) object().Child(i)->SetActive(shown);
}

void TopInfoCtr::ModeEnded() {
    ShowChildren(true);
    // Must come after ShowChildren, which turns on every child, these two included.
    if (Define::Ins().CheckGlobal()) {
        air_gia_obj->SetActive(false);
        Find("Skill")->SetActive(false);
    }
    UpdateBuffs();
}

void TopInfoCtr::UpdateBuffs() {
    buff_info->BuffInfoUpdate();
    buff_info->AddAttackSkillTimeUpdate();
    buff_info->AddAttackSkillTimeUIUpdate();
}

// ---- the player

void TopInfoCtr::UpdateNickname() { labelNickname->SetText(Data().p_account->nickname); }

void TopInfoCtr::UpdateLevelExpInfo() {
    const Model::p_account& account = *Data().p_account;
    labelAccountLevel->SetText("Lv." + std::to_string(account.player_level));
    labelNickname->object().Get<Anchor>()->Apply(); // the name stands beside the level
    // The bar shows progress within the level, while player_exp is counted across levels. With
    // cur_exp 1000, next_exp 1500 and player_exp 1200, 200 of 500 are gained and the fill is 0.4.
    // If nothing is gained yet, the bar is empty and no division takes place.
    const long gained = account.player_exp - account.cur_exp;
    spriteAccountExp->SetFill(gained > 0 ? float(gained) / float(account.next_exp - account.cur_exp) : 0);
}

void TopInfoCtr::ClickProfile(Object* go) {
    if (go) SoundManager::Click();
    Ui().profileCtr->Open();
}

// ---- clock and day

void TopInfoCtr::GiftTimeUpdate() {
    mobile_time_txt->SetText(DateTime::Since1970(Clock::DeviceTime()).Text("HH:mm"));
    const float battery = Device::BatteryLevel();
    // The charge is raised to the next quarter, so the symbol is never empty: 0.1 shows 0.25 and
    // 0.6 shows 0.75. A value right on a border belongs to the step above, so 0.25 shows 0.5.
    battery_spr->SetFill(battery < 0.25f ? 0.25f : battery < 0.5f ? 0.5f : battery < 0.75f ? 0.75f : 1);

    // Once the day is over, the next step asks for the new day instead of ticking on. The clock
    // then stands still until OnNewDaySynced starts the chain again.
    const auto next = IsDayOver() ? &TopInfoCtr::CoNextDayReset : &TopInfoCtr::GiftTimeUpdate;
    // Init and OnNewDaySynced also call this method, so a pending timer is dropped to keep a
    // single chain running.
    tweener.Kill();
    tweener = CallAfter(*this, 1, {this, next}).InRealTime();
}

void TopInfoCtr::CoNextDayReset() { DataUpdateManager::Ins().CoNextDay({this, &TopInfoCtr::SyncNewDay}); }

void TopInfoCtr::SyncNewDay() {
    Post(GET_ITEM, this); // the day's tickets
    Data().RefreshPlayerData({this, &TopInfoCtr::OnNewDaySynced});
    Ui().topRightInfoCtr->EventShopItemCheck();
    Ui().SetAttedanceNew(Data().p_attendance->isNew == 1);
}

void TopInfoCtr::OnNewDaySynced(int) {
    GiftAmountUpdate();
    GiftTimeUpdate(); // asks the server again if the new day hasn't begun yet
}

// ---- gift boxes

void TopInfoCtr::GiftAmountUpdate() {
    const DataManager& data = Data();
    // The limit is the table's base value plus the sum of the player's bonuses. With a base of 30,
    // a bonus of 5 and 12 boxes the label reads "12/35".
    const int limit = data.r_gift_appear->appear_limit +
                      Num::OptionValueConversionInt(Common::OptionValueSum(State::OPTION::AIRGIA_LIMIT_UP));
    labelGiftAmount->SetText(std::to_string(data.p_gift->amount) + "/" + std::to_string(limit));
}

static constexpr int collectorId = 751101;

void TopInfoCtr::FindCollector() {
    p_equip_gift = FindOneOrNone(Data().p_equip_list, &Model::p_equip::equip_id, collectorId);
    goGiftGetAuto->SetActive(bool(p_equip_gift));
}

void TopInfoCtr::CheckGiftAuto() {
    // These tests come before isAutoFirst is cleared, so that a hidden bar or closed gift boxes
    // don't use up the one automatic start.
    if (!Showing() || Data().contents_open_check->epi_gift_open <= 0) return;
    FindCollector();
    if (!p_equip_gift || !isAutoFirst) return;
    isAutoFirst = false;
    // Without a cooldown the routine announces the collector as ready straight away. Later
    // countdowns are started by GET_GIFT_AUTO.
    cGiftGetAuto = Start(GiftGetAuto(false));
}

// Each effect level takes a fixed amount off the base time, and the fraction is cut off. A base of
// 600 with a growth of 2.5 at level 10 gives 575 seconds.
static int CollectorCoolTime(const Model::p_equip& own) {
    const auto collector = FindOne(Data().r_equip_list, &Model::r_equip::equip_id, collectorId);
    return int(float(collector->cool_time[0]) -
               collector->cool_time_glowth[0] * float(own.equip_effect_level[0]));
}

/// Counts down until the collector may fetch the next gift box, and then posts GET_GIFT_AUTO_ABLE.
Routine TopInfoCtr::GiftGetAuto(bool isCool) {
    // A total of -1 puts the end before the present, so the loop is skipped and the event is
    // posted at once.
    const int total = isCool ? CollectorCoolTime(*p_equip_gift) : -1;
    const DateTime end = ServerNow().AddSeconds(total);
    for (DateTime now = ServerNow(); now <= end; now = ServerNow()) {
        const int left = int((end - now).TotalSeconds());
        labelGiftGetAuto->SetText(ClockText(left));
        // The end itself still belongs to the loop, so a total of 0 can get here and must not be
        // divided by.
        spriteGiftGetAuto->SetFill(total ? float(left) / float(total) : 0);
        // Waits until the server's clock shows another time than the one just drawn, which keeps
        // the countdown tied to that clock and not to frames.
        co_await Until([=] { return ServerNow() != now; });
    }
    labelGiftGetAuto->SetText("");
    spriteGiftGetAuto->SetFill(0);
    Post(GET_GIFT_AUTO_ABLE, this);
}
