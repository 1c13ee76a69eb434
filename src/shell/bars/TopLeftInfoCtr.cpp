/*
 * Looks after the left side of the main scene: the event button, the timed gift, and the hero's
 * health and buffs during battle modes. Events drive it: joining a mode hides the button and the
 * gift, a map change brings up the buff strip, and the end of the mode restores the usual view
 * through ShowAfterMode. The gift and the event button also run on timers of their own. Each of
 * these is stopped before it is started again, so that repeated updates don't leave two running.
 */
#include "shell/bars/TopLeftInfoCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "shell/UIManager.h"
#include "shell/bars/RedDots.h"
#include "shell/bars/ResourceInfoCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(TopLeftInfoCtr);

void TopLeftInfoCtr::OnCreate() {
    Bind(widget, "");
    Bind(goEvent, "Event");
    Bind(goEventDot, "Event/Dot");
    Bind(event_effect_obj, "Event/HighlightEffect");
    Bind(goSpecialGift, "SpecialGift");
    Bind(spriteRewardIcon, "SpecialGift/SpriteIcon");
    Bind(labelRewardAmount, "SpecialGift/Label");
    Bind(labelRewardTime, "SpecialGift/LabelTime");
    Bind(countdown, "SpecialGift/LabelTime");
    Bind(goTouch, "SpecialGift/LabelTouch");
    Bind(goOrvanHp, "OrvanHp");
    Bind(labelOrvanHp, "OrvanHp/Hp/Label");
    Bind(spriteOrvanHp, "OrvanHp/Hp/ForeSprite");
    Bind(orvanIcon, "OrvanHp/Sprite");
    Bind(buff_info, "Buff");
    BindClickWithSound(this, "Event", &TopLeftInfoCtr::ClickEvent);
    BindClick(this, "SpecialGift", &TopLeftInfoCtr::SpecialGiftOpen);
}

void TopLeftInfoCtr::Init() {
    EventManager::Ins().AddListener({ORVAN_HP_UPDATE, GET_GIFT, GET_SPECIALREWARD, GOLEMDUNGEON_JOIN,
                                     GOLEMDUNGEON_MAP_CHANGE, GOLEMDUNGEON_END, GOLEMDUNGEON_END_MAP_CHANGE,
                                     EXPEDITION_JOIN, EXPEDITION_MAP_CHANGE, EXPEDITION_END,
                                     EXPEDITION_END_MAP_CHANGE, ARENA_BATTLE_JOIN, ARENA_BATTLE_END,
                                     GUILDRAID_JOIN, GUILDRAID_END},
                                    {this, &TopLeftInfoCtr::OnEvent});
    SpecialGiftUpdate();
    EventCheck();
    buff_info->Init();
    BuffInfoUpdate();
    CheckEvent();
}

void TopLeftInfoCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case ORVAN_HP_UPDATE:
        return HpInfoUpdate(parameters[0].Big(), parameters[1].Big());
    case GET_GIFT:
        return BuffInfoUpdate();
    case GET_SPECIALREWARD:
        return SpecialGiftUpdate();
    case ARENA_BATTLE_JOIN:
    case ARENA_BATTLE_END:
        widget->SetAlpha(type == ARENA_BATTLE_END ? 1 : 0);
        // The alpha only makes the bar invisible, so the event button's touch is switched along
        // with it.
        SetTouchable(*goEvent, type == ARENA_BATTLE_END);
        return AllowSpecialGift(type == ARENA_BATTLE_END);
    default:
        return OnModeEvent(type);
    }
}

// ---- battle modes

void TopLeftInfoCtr::OnModeEvent(EVENT_TYPE type) {
    switch (type) {
    case EXPEDITION_JOIN:
        goOrvanHp->SetActive(true);
        // Fills the health bar to 100% until the first ORVAN_HP_UPDATE brings real values. The
        // case then goes on with the steps it shares with the dungeon.
        HpInfoUpdate(1, 1);
        [[fallthrough]];
    case GOLEMDUNGEON_JOIN:
        Ui().resInfo->SetObject(false);
        return HideForMode();
    case EXPEDITION_MAP_CHANGE:
        orvanIcon->ShowOwn();
        [[fallthrough]];
    case GOLEMDUNGEON_MAP_CHANGE:
        return ShowModeBuffs();
    case GOLEMDUNGEON_END:
    case EXPEDITION_END:
        // These two modes end in two steps: the strip goes now, and the rest of the usual view
        // comes back with the event for the map change.
        return buff_info->object().SetActive(false);
    case GOLEMDUNGEON_END_MAP_CHANGE:
        Ui().resInfo->SetObject(true); // the expedition does that itself
        [[fallthrough]];
    case EXPEDITION_END_MAP_CHANGE:
    case GUILDRAID_END:
        return ShowAfterMode();
    case GUILDRAID_JOIN:
        HideForMode();
        return ShowRaidBuffs();
    default:
        return;
    }
}

void TopLeftInfoCtr::HideForMode() {
    goEvent->SetActive(false);
    AllowSpecialGift(false);
}

void TopLeftInfoCtr::ShowAfterMode() {
    // The event button isn't simply shown again, because the last event may have closed during the
    // mode.
    EventCheck();
    AllowSpecialGift(true);
    goOrvanHp->SetActive(false);
    buff_info->object().SetActive(false);
    // Undoes what ShowRaidBuffs has hidden, so that the strip is complete when the next mode shows
    // it.
    ShowBoughtBuffs(true);
}

void TopLeftInfoCtr::ShowBuffs() {
    buff_info->object().SetActive(true);
    buff_info->BuffInfoUpdate();
}

void TopLeftInfoCtr::ShowModeBuffs() {
    ShowBuffs();
    buff_info->AddAttackSkillTimeUpdate();
    buff_info->AddAttackSkillTimeUIUpdate();
}

/// Shows only the anima rise, though the bought attack buff counts in a raid, too.
void TopLeftInfoCtr::ShowRaidBuffs() {
    buff_info->ResetAttack();
    ShowBuffs();
    buff_info->AddAttackSkillTimeUpdate();
    // Comes last, because the update in ShowBuffs is the one that shows the bought buffs.
    ShowBoughtBuffs(false);
}

void TopLeftInfoCtr::ShowBoughtBuffs(bool shown) {
    // These names have to match the strip's children.
    for (const char* name : {"AttackUp", "MoveSpeedUp", "GetGoldUp"}) buff_info->Find(name)->SetActive(shown);
}

void TopLeftInfoCtr::BuffInfoUpdate() {
    // A hidden strip can be left out of date, since ShowBuffs updates it whenever it is shown
    // again.
    if (buff_info->Showing()) buff_info->BuffInfoUpdate();
}

void TopLeftInfoCtr::HpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp) {
    // The fill is a share of the maximum that serves both bar and label: 45 of 60 health gives
    // 0.75 and "75%".
    const float fill = Num::FillOf(hp, maxHp);
    labelOrvanHp->SetText(Num::Fixed(fill * 100, 0) + "%");
    spriteOrvanHp->SetFill(fill);
}

// ---- the timed gift

static std::shared_ptr<Model::r_gift_list> SpecialGift() {
    return FindFirst(Data().r_gift_list, &Model::r_gift_list::gift_id, Data().p_special_gift->gift_id);
}

void TopLeftInfoCtr::SpecialGiftUpdate() {
    // Passes on the present permission unchanged, just to check again whether there is a gift to
    // show.
    AllowSpecialGift(isGiftAllowed);
    // Both timers belong to the previous gift. Left running, they could mark the new one as due
    // too early.
    countdown->Stop();
    lastSecond.Kill();
    const auto gift = SpecialGift();
    if (!gift) return;
    spriteRewardIcon->SetSprite(std::to_string(gift->item_id));
    labelRewardAmount->SetText("x" + std::to_string(gift->amount));
    if (IsSpecialGiftReady()) return OnSpecialGiftDue();

    goTouch->SetActive(false);
    // When the countdown finishes, the label keeps its last text for one more second before the
    // call to touch replaces it. The timer is stored so that the next update can cancel it.
    const auto showZero = [this] {
        lastSecond = CallAfter(*this, 1, {this, &TopLeftInfoCtr::OnSpecialGiftDue}).InRealTime();
    };
    countdown->Run(Data().p_special_gift->reward_time, {this, showZero});
}

void TopLeftInfoCtr::OnSpecialGiftDue() {
    labelRewardTime->SetText("");
    goTouch->SetActive(true);
}

// Remembers the permission, so that an update during a mode doesn't bring the gift back. Even when
// allowed, it shows only if the table has an entry for the player's gift.
void TopLeftInfoCtr::AllowSpecialGift(bool allowed) {
    isGiftAllowed = allowed;
    goSpecialGift->SetActive(allowed && SpecialGift());
}

void TopLeftInfoCtr::SpecialGiftOpen() {
    // Asks the server's clock again instead of relying on the label. A tap before the time does
    // nothing and makes no sound.
    if (!IsSpecialGiftReady()) return;
    SoundManager::Click();
    Post(SPECIALREWARD_POPUP_OPEN, this);
}

// ---- events

static constexpr int rewardReady = 1, rewardTaken = 2;

void TopLeftInfoCtr::EventCheck() {
    const DateTime now = ServerNow();
    const auto isOpen = [now](const auto& event) {
        // The opening time belongs to the event, the closing time doesn't: one that runs from
        // 10:00 to 12:00 is no longer open at 12:00 sharp.
        return event->open_time <= now && now < event->close_time;
    };
    goEvent->SetActive(std::ranges::any_of(Data().r_event_list, isOpen));
    eventCheck.Stop();
    if (goEvent->Active()) eventCheck = Start(CoEventCheck());
}

// Refreshes the dot once a second until every event in the list has closed, then hides the button
// and ends. After that only EventCheck can show the button and start the routine again.
Routine TopLeftInfoCtr::CoEventCheck() {
    const auto isReady = [](const auto& event) { return event->get_reward == rewardReady; };
    const auto hasNotEnded = [](const auto& event) { return event->close_time > ServerNow(); };
    while (std::ranges::any_of(Data().r_event_list, hasNotEnded)) {
        goEventDot->SetActive(std::ranges::any_of(Data().p_event_list, isReady));
        co_await Seconds(1);
    }
    goEvent->SetActive(false);
}

// Turns the highlight off if no reward is left to claim. Records whose event is no longer in the
// table don't count, and a player without records has nothing to claim either.
void TopLeftInfoCtr::CheckEvent() {
    const auto isUnclaimed = [](const auto& own) {
        return own->get_reward != rewardTaken &&
               FindFirst(Data().r_event_list, &Model::r_event::event_id, own->event_id);
    };
    if (std::ranges::none_of(Data().p_event_list, isUnclaimed)) event_effect_obj->SetActive(false);
}

void TopLeftInfoCtr::ClickEvent() { Ui().EventOpen(); }
