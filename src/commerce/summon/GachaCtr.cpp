/*
 * Runs one summon offer: shows its prices and free draw, takes the tap, and sends the draw to the
 * server. Each way to pay is described by a Payment, which the price display, the check of the
 * balance and Draw all share. A successful answer goes to CachaResult, which posts GACHA with a
 * `finish` callback; calling that opens the reward popup. isGachaPlaying is held first for the
 * request and then for the effect, and blocks further draws meanwhile.
 */
#include "commerce/summon/GachaCtr.h"

#include "commerce/summon/GachaRules.h"
#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/Sprite.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/AdjustManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/PayButton.h"

#include <map>

using State::ADJUST_STATE;

COMPONENT(GachaCtr);

static constexpr Color brownPrice = Color::Hex(0x5d2b01);

GachaCtr::Payment GachaCtr::InDiamonds() const {
    return {
        .item = r_gacha->item, .price = r_gacha->item_amount, .reported = ADJUST_STATE::REWARD_SUMMON_DIA};
}

GachaCtr::Payment GachaCtr::InTickets() const {
    return {.item = r_gacha->ticket,
            .price = r_gacha->ticket_amount,
            .reported = ADJUST_STATE::REWARD_SUMMON_TICKET};
}

// Setting buyCount marks the price as one that grows; the other two payments leave it at -1. The
// count also goes to the server with the draw.
GachaCtr::Payment GachaCtr::InElixir() const {
    return {.item = r_gacha->item,
            .price = ElixirPriceOf(*r_gacha),
            .buyCount = BuyCountOf(*r_gacha),
            .reported = ADJUST_STATE::REWARD_SUMMON_ETC};
}

// ---- what it shows

void GachaCtr::UISetting() {
    const auto button = [this](const char* name, void (GachaCtr::*click)(Object*)) {
        const WeakRef<Object> found = Find(name);
        // A layout without this button yields an empty reference, which gets no click handler and
        // is skipped when prices are shown.
        if (found) SetClick(*found, {this, click});
        return found;
    };
    buttonDia = button("ButtonDia", &GachaCtr::ClickDiaGacha);
    buttonTicket = button("ButtonTicket", &GachaCtr::ClickTicket);
    buttonElixir = button("ButtonElixir", &GachaCtr::ClickElixir);
    buttonAds = button("ButtonAds", &GachaCtr::ClickAds);
}

void GachaCtr::init(std::shared_ptr<Model::r_gacha> gacha) {
    // The summon screen calls init again at each refresh. An empty r_gacha marks the first call,
    // so this test has to come before the assignment, or the buttons would not be bound.
    if (!r_gacha) UISetting();
    r_gacha = std::move(gacha);
    Find<Label>("Name")->SetText(Message::GetMessage(r_gacha->gacha_name_tk));
    if (const WeakRef<Label> count = Find<Label>("Count"))
        count->SetText("x" + std::to_string(r_gacha->gacha_count));
    // The label names the coming purchase: after 4 purchases it shows 5.
    if (const WeakRef<Label> next = Find<Label>("BuyCount/Label"))
        next->SetText(
            Message::GetMessage("GACHA_ELIXIR_BUY_COUNT", {std::to_string(BuyCountOf(*r_gacha) + 1)}));
    CostInfoUpdate();
    // TimeUpdate uses the advert button and its parts without checking for them, so it may run
    // just for layouts that have the button.
    if (buttonAds) TimeUpdate();
}

void GachaCtr::CostInfoUpdate() {
    const auto show = [](Object& button, const Payment& payment) {
        // Zero counts as growing too: it is the first purchase at a growing price. Such prices go
        // through Num::MarkNum, fixed ones are written out by Text.
        const bool grows = payment.buyCount >= 0;
        button.Get<PayButton>()->Show(payment.item, payment.price,
                                      grows ? Num::MarkNum(payment.price) : payment.price.Text());
    };
    if (buttonDia) show(*buttonDia, InDiamonds());
    if (buttonTicket) show(*buttonTicket, InTickets());
    if (buttonElixir) show(*buttonElixir, InElixir());
}

void GachaCtr::TimeUpdate() {
    const DateTime next = NextFreeGacha(*r_gacha);
    const bool waits = ServerNow() < next;
    const auto draws = DrawsOf(*r_gacha);
    // An offer without a record of draws gets the dot as well.
    Find("RedDot")->SetActive(!draws || draws->CheckTime());
    Find("Time")->SetActive(waits);
    // The countdown gets TimeUpdate itself as its callback, so that the button returns to its
    // ready look when the wait is over.
    if (waits)
        Find<Countdown>("Time/Label")->Run(next, {this, &GachaCtr::TimeUpdate}, [](TimeSpan left) {
            return Spaced(HoursText(left));
        });

    buttonAds->Get<Sprite>()->SetSprite(waits ? "btn_up_off" : "btn_up_on");
    Find<Sprite>("ButtonAds/Sprite")->SetSprite(waits ? "ad_icon_b" : "ad_icon");
    Find("ButtonAds/Highlight")->SetActive(!waits);
    Label& caption = *Find<Label>("ButtonAds/Label");
    caption.SetColor(waits ? Color::Hex(0xb82a38) : brownPrice);
    caption.SetOutline(Color::Hex(waits ? 0xf6f6f6 : 0xffffff));
}

// ---- the ways to pay

bool GachaCtr::CanDraw(const Payment& payment) const {
    return !isGachaPlaying && CanPay(payment.item, payment.price);
}

void GachaCtr::PayAtOnce(Object* button, const Payment& payment) {
    if (!CanDraw(payment)) return;
    SoundManager::Click();
    Draw(button, payment);
}

void GachaCtr::ClickDiaGacha(Object* button) {
    if (!CanDraw(InDiamonds())) return;
    SoundManager::Click();
    const std::string question =
        Message::GetMessage("CONFIRM_USE_DIA_1", {Message::GetMessage(r_gacha->gacha_name_tk),
                                                  std::to_string(r_gacha->item_amount)});
    // Builds the payment when the player agrees, not when the question is asked.
    const auto yes = [this](Object*) { Draw(buttonDia, InDiamonds()); };
    PopupManager::Ins().PopupCommonYesNo(question, Message::GetMessage("COMMON_SUMMON"),
                                         DisableButtonUntil(*button, this, yes));
}

static ADJUST_STATE AdvertStateOf(int origin) {
    if (origin == GachaOrigin::Attacker) return ADJUST_STATE::CLICK_SUMMON_ANIMA_ATTACK_AD;
    if (origin == GachaOrigin::Defender) return ADJUST_STATE::CLICK_SUMMON_ANIMA_DEF_AD;
    return ADJUST_STATE::CLICK_SUMMON_ANCIENT_EQUIP_AD;
}

/// Draws in return for watching an advert. If none can be had, the player draws all the same.
void GachaCtr::ClickAds(Object* button) {
    if (isGachaPlaying || ServerNow() < NextFreeGacha(*r_gacha)) return;
    SoundManager::Click();
    const auto draw = [this](bool watched) {
        // The item is set although nothing is charged, because Draw reads and sends the balance of
        // the paying item.
        Payment nothing{.item = r_gacha->item, .isAdvert = true};
        if (watched) nothing.reported = ADJUST_STATE::REWARD_SUMMON_ETC;
        Draw(buttonAds, nothing);
    };
    // With this buff the draw goes ahead without an advert. It counts as not watched, so nothing
    // is reported, but isAdvert stays true for the reward popup.
    if (Model::p_buff::CheckEnableDiaAds()) return draw(false);
    AdsManager::Ins().Ads_Gacha(AdvertStateOf(r_gacha->gacha_origin_id),
                                DisableButtonUntil(*button, this, draw));
}

// ---- the draw

void GachaCtr::Draw(WeakRef<Object> button, const Payment& payment) {
    // Computed once, before the request, so that the stones in the balance sent to the server are
    // the same as those shown with the rewards.
    const BigInteger stones = RewardMemoryStone(*r_gacha);
    // The answer comes after this method has returned, so the callback keeps its own copy of the
    // payment; the reference may point to a temporary.
    const auto answered = [this, payment, stones](int result, const std::vector<int>& units,
                                                  const Model::List<Model::p_ancient_equip>& equipment) {
        if (result == 1) CachaResult(units, equipment, stones, payment.isAdvert);
        if (payment.reported) AdjustManager::Ins().AdjustEventSend(*payment.reported, r_gacha->gacha_id);
    };
    // Sends the balance after payment, not the price: with 500 of the item and a price of 300, it
    // sends 200.
    DataUpdateManager::Ins().Gacha(r_gacha->gacha_id, payment.item,
                                   Data().GetMarkItemAmount(payment.item) - payment.price,
                                   BalanceWith({Item::MemoryStone, stones}),
                                   isGachaPlaying.Until(this, answered), button, payment.buyCount);
}

/// Has the summon screen play its effect, which calls `finish` to open the reward popup.
/// Taps are blocked until then.
void GachaCtr::CachaResult(const std::vector<int>& units,
                           const Model::List<Model::p_ancient_equip>& equipment, const BigInteger& stones,
                           bool isAdvert) {
    Model::List<Model::reward_item> rewards;
    // Reads the result list rather than `units`, because its entries also know whether a unit is
    // new.
    for (const auto& drawn : Data().gacha_unit_result_list)
        rewards.push_back(Reward(drawn->unit_id, 1, drawn->isNew));
    if (equipment.empty()) rewards.push_back(Reward(Item::MemoryStone, stones));
    const TITLE_TYPE title = equipment.empty() ? TITLE_TYPE::UNIT_GET : TITLE_TYPE::EQUIP_GET;

    // Copies the rewards, since the effect calls this much later. GACHA_FINISH follows once the
    // reward popup has been asked for.
    const Callback<> show = isGachaPlaying.Until(this, [=, this] {
        ShowRewards(rewards, {.title = title, .isRewardAD = isAdvert});
        Post(GACHA_FINISH, this);
    });
    const Callback<> finish = BlockClicksUntil(this, show, ClickBlock::Playing);
    // The listener reads these three by position. It has to call `finish` in every case, or taps
    // stay blocked and no rewards appear.
    Post(GACHA, this, {units, equipment, finish});
    CountDraws();
}

/// Counts the draws for the tutorial and the missions.
void GachaCtr::CountDraws() {
    const auto& drawn = Data().gacha_unit_result_list;
    // The first unit decides for the whole draw. Testing for an empty list first keeps front()
    // valid.
    if (!drawn.empty() && drawn.front()->unit_id <= lastAttacker)
        Post(TUTORIAL_CHECK, this, {State::TUTORIAL::ATTACK_ANIMA_SUMMON, drawn.size()});

    static const std::map<int, std::vector<int>> missions = {
        {GachaOrigin::Attacker,
         {Mission::DailySummons, Mission::AttackerSummons, Mission::AttackersRecruited}},
        {GachaOrigin::Defender, {Mission::DefenderSummons, Mission::DefendersRecruited}},
        {GachaOrigin::Ancient, {Mission::AncientSummons}}};
    // Each mission of the origin advances by the full number of draws: a tenfold attacker summon
    // adds 10 to all three. An origin without an entry in the map makes at() throw.
    for (const int mission : missions.at(r_gacha->gacha_origin_id))
        DataUpdateManager::Ins().MissionCheckPlus(mission, r_gacha->gacha_count);
}
