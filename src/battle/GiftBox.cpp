#include "battle/GiftBox.h"

#include "battle/GiftRules.h"
#include "battle/OptionRules.h"
#include "battle/RewardSaver.h"
#include "battle/StageRules.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/GetRewardLineCtr.h"

COMPONENT(GiftBox);

constexpr double secondsToTapABox = 10;

void GiftBox::OnCreate() {
    Bind(box, "Box");
    Bind(giftAni, "Box");
    Bind(giftCol, "Box");
    Bind(goGiftTouchEffect, "Box/Touch");
    Bind(goBoxLightEffect, "Box/Present/box");
    giftCol->SetClick({this, &GiftBox::GetGift});
    box->SetActive(false);
}

/// Ends the flight of a box: it doesn't go on when the battlefield shows again.
void GiftBox::OnHide() {
    if (box) HideBox();
    if (isOut) CountAgain();
}

void GiftBox::GiftInfoUpdate() {
    ++monster_kill;
    if (isOut || box->Active() || !IsGiftDue(monster_kill)) return;
    cFlight = Start(AppearGiftEffect());
}

// ---- the flight: movements that run at the same time and add up to a curved course

void GiftBox::Fly(Tween tween) { flight.push_back(tween.InRealTime()); }

Routine GiftBox::AppearGiftEffect() {
    isOut = true;
    appearedAt = Clock::GameTime();
    box->SetActive(true);
    box->SetPosition({-1500, 800});
    box->SetScale({box->Scale().y, box->Scale().y});
    giftCol->SetTouchable(true);
    giftAni->Play("Idle", true).mix = 0;
    goGiftTouchEffect->SetActive(false);
    goBoxLightEffect->SetActive(true);

    Fly(MoveBy(*box, {1150, -400}, 2));
    co_await Seconds(0.5);
    Fly(MoveBy(*box, {0, -200}, 1).Easing(Ease::InOutSine).Loops(-1, Loop::PingPong));
    co_await Seconds(0.5);
    Fly(MoveBy(*box, {700, 0}, 2)
            .Easing(Ease::InOutSine)
            .Loops(-1, Loop::PingPong)
            .OnLoop({this, &GiftBox::OnFlightLoop}));
    co_await Seconds(secondsToTapABox - 1);

    StopBox();
    Fly(MoveBy(*box, {1500, 500}, 2).Easing(Ease::InCubic));
    co_await Seconds(2);
    HideBox();
    CountAgain();
}

/// Counts kills again when an untapped box would fly away: an early tap doesn't bring the next one sooner.
Routine GiftBox::CountAgainLater() {
    co_await Seconds(appearedAt + secondsToTapABox - Clock::GameTime());
    CountAgain();
}

void GiftBox::CountAgain() {
    isOut = false;
    monster_kill = 0;
}

/// Stops the box where it is, and lets nobody tap it any more.
void GiftBox::StopBox() {
    giftCol->SetTouchable(false);
    for (Tween& each : flight) each.Kill();
    flight.clear();
}

void GiftBox::HideBox() {
    if (!box->Active()) return;
    StopBox();
    box->SetActive(false);
}

void GiftBox::OnFlightLoop() {
    box->SetScale({-box->Scale().x, box->Scale().y});
    if (!isGetGiftAuto) return;
    isGetGiftAuto = false;
    GetGift(nullptr);
    Post(GET_GIFT_AUTO, this);
}

// ---- the gift

void GiftBox::GetGift(Object* tapped) {
    cFlight.Stop();
    Start(CountAgainLater());
    StopBox();
    Start(GetGiftEffect());
    if (const auto gift = RollGift(Random(1, 100))) Give(gift, tapped != nullptr);
}

Routine GiftBox::GetGiftEffect() {
    giftAni->Play("Touch", false);
    SoundManager::Instance().PlaySFX(SoundManager::SFX_REWARD_GIFT);
    co_await Seconds(0.5);
    goGiftTouchEffect->SetActive(true);
    goBoxLightEffect->SetActive(false);
    co_await Seconds(1.5);
    HideBox();
}

void GiftBox::Give(std::shared_ptr<Model::r_gift_list> gift, bool isTapped) {
    const auto reward = std::make_shared<Model::reward_item>(gift->item_id, GiftCount(*gift));
    const float luck = PercentOf(State::OPTION::AIRGIA_JACKPOT);
    const bool isJackpot = float(Random(1, 100)) < luck;
    const bool isAdvertFree = IsBuffActive(Data().p_buff->epi_qz_ad_buff);
    const auto doubled = [&] {
        if (isJackpot) reward->item_count *= 2;
    };
    if (gift->need_ad == 1 && !isAdvertFree) {
        // The popup shows the single amount, but pays what the record holds by then: the doubled one.
        Post(GIFT_REWARD_POPUP_OPEN, this, {reward, isJackpot, gift->gift_id});
        doubled();
        return;
    }
    doubled();
    const auto saved = [=](bool isSaved) {
        if (isSaved) OnGiven(reward, isJackpot);
    };
    RewardSaver::Ins().SaveGift(reward, gift->gift_id, isJackpot, isAdvertFree, {this, saved}, isTapped);
}

void GiftBox::OnGiven(std::shared_ptr<Model::reward_item> reward, bool isJackpot) {
    Post(GET_GIFT, nullptr);
    UIManager& screens = Ui();
    (isJackpot ? screens.getRewardLineCtr2 : screens.getRewardLineCtr)->GetObject(*reward);
    DataUpdateManager::Ins().GuildMissionCheck(GuildMission::GiftBoxes, 1);
    // The missions for waffles count only those that monsters drop.
    if (reward->item_id != Item::FrogCoin) CountMission({reward});
    PostBalanceChange(reward->item_id);
}
