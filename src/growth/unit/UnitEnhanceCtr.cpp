#include "growth/unit/UnitEnhanceCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/model/RuleIds.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "growth/unit/UnitRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/services/UnitVoices.h"
#include "shell/widgets/Waiting.h"

COMPONENT(UnitEnhanceCtr);

void UnitEnhanceCtr::Init() {
    Bind(card, "Unit");
    Bind(getEffects, "GetOption/Option");
    Bind(joinEffects, "JoinOption/Option");
    cost1.Bind(*this, "PlayerCost", "Cost", 1);
    cost2.Bind(*this, "PlayerCost", "Cost", 2);
    Bind(goCost, "Cost");
    Bind(buttonLink, "Unit/ButtonLink");
    Bind(goLinkEffect, "Link_effect");
    Bind(unitLinkCtr, "Link");
    Bind(unitDetailCtr, "Detail");
    unitLinkCtr->Init();
    unitDetailCtr->Init();

    Bind(buttonEnhance, "ButtonEnhance");
    BindClick(this, "ButtonEnhance", &UnitEnhanceCtr::Enhance);
    Bind(buttonJoin, "ButtonJoin");
    BindClick(this, "ButtonJoin", &UnitEnhanceCtr::Join);
    BindClick(this, "Unit", &UnitEnhanceCtr::UnitDetail);
    BindClick(this, "Unit/ButtonLink", &UnitEnhanceCtr::LinkPopupOpen);
    EventManager::Ins().AddListener(UNIT_LINK, {this, &UnitEnhanceCtr::OnLink});
}

void UnitEnhanceCtr::init(Unit unit, Model::List<Model::p_option> getOptions,
                          Model::List<Model::p_option> joinOptions) {
    r_unit = std::move(unit);
    p_get_option_list = std::move(getOptions);
    p_join_option_list = std::move(joinOptions);
    Refresh();
}

// ---- what is shown

void UnitEnhanceCtr::Refresh() {
    const Owned owned = p_unit();
    card->Show(*r_unit, owned.get(), r_unit->CopiesPerChange());
    getEffects->ShowGetEffects(*r_unit, owned && owned->link != 0, p_get_option_list);
    joinEffects->ShowJoinEffects(*r_unit, p_join_option_list);
    CostInfoUpdate(owned.get());
    JoinInfoUpdate(owned.get());
    if (unitLinkCtr->Showing()) unitLinkCtr->Refresh();
}

static void ShowLevelCost(UnitCostItem& item, int item_id, const BigInteger& cost) {
    const bool isCovered = item.Show(item_id) >= cost;
    item.price->SetText((isCovered ? "[FFFFFF]x" : "[FF5353]x") + Num::MarkNum(cost));
}

void UnitEnhanceCtr::CostInfoUpdate(const Model::p_unit* owned) {
    const UnitPrice price = EnhancePrice(*r_unit, owned);
    ShowLevelCost(cost1, r_unit->cost_num, price.cost);
    ShowLevelCost(cost2, r_unit->exceed_num, price.exceed);
    const bool isLinked = owned && owned->link != 0;
    cost2.icon->object().SetActive(isLinked);
    cost2.price->object().SetActive(isLinked);
    cost1.icon->object().GetInParents<Table>()->Reposition();

    const bool hasPrice = !owned || HasNextLevel(*owned);
    goCost->SetActive(hasPrice);
    buttonEnhance->label().object().SetPosition({0, hasPrice ? 34.f : 4.f}); // the price stands below it
    buttonEnhance->ShowEnabled(owned && hasPrice && CanPay(*r_unit, price));
    buttonLink->SetActive(owned && AwaitsLink(*owned));
}

void UnitEnhanceCtr::JoinInfoUpdate(const Model::p_unit* owned) {
    const bool isExploring = owned && owned->is_join == Model::UnitExploring;
    buttonJoin->label().SetText(
        Message::GetMessage(isExploring ? "COMMON_UNIT_EXPLORE" : "COMMON_UNIT_JOIN"));
    buttonJoin->ShowEnabled(owned && owned->is_join == Model::UnitFree);
    if (owned && owned->enhance_lv >= highestUnitLevel) buttonJoin->ShowLabelEnabled(false);
}

// ---- the next level

void UnitEnhanceCtr::Enhance(Object* button) {
    const Owned owned = p_unit();
    const UnitPrice price = EnhancePrice(*r_unit, owned.get());
    if (!owned || !HasNextLevel(*owned) || !CanPay(*r_unit, price)) return;
    SoundManager::Click();
    const auto end = [this, unit = r_unit](int result, Owned now) { EnhanceResult(result, *unit, now); };
    DataUpdateManager::Ins().UnitEnhance(r_unit->unit_id,
                                         Data().GetMarkItemAmount(r_unit->cost_num) - price.cost,
                                         Data().GetMarkItemAmount(r_unit->exceed_num) - price.exceed,
                                         owned->enhance_lv, DisableButtonUntil(*button, this, end));
}

void UnitEnhanceCtr::EnhanceResult(int result, const Model::r_unit& unit, const Owned& owned) {
    if (result != 1) return;
    for (int times = 0; times < 2; ++times)
        SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT); // louder than one
    PlayVoice(unit.unit_id, Occasion::Growth);
    Post(UNIT_ENHANCE, this, {owned, AffectedOptions(unit)});
    if (Shows(unit.unit_id))
        sparks.Fly(object(), buttonEnhance->object(), card->object().WorldPosition(),
                   AimedSparks::ForLevels(1));
    if (unit.unit_id <= lastAttacker) Post(TUTORIAL_CHECK, this, {State::TUTORIAL::ATTACK_ANIMA_ENHANCE, 1});
}

// ---- into battle

void UnitEnhanceCtr::Join(Object* button) {
    if (!p_unit() || p_unit()->is_join != Model::UnitFree) return;
    SoundManager::Click();
    const int id = r_unit->unit_id;
    const auto joined = [this, id, opening = object().GetInParents<PopupCtr>()->ThisOpening()](int result) {
        if (result != 1) return;
        PlayVoice(id, Occasion::Equip);
        Post(UNIT_JOIN, this);
        if (opening && Showing()) Post(UNIT_POPUP_CLOSE, this); // else the player has gone on to another tab
    };
    DataUpdateManager::Ins().UnitJoin(id, DisableButtonUntil(*button, this, joined));
}

// ---- link and detail

void UnitEnhanceCtr::LinkPopupOpen(Object*) { unitLinkCtr->init(r_unit); }

void UnitEnhanceCtr::UnitDetail(Object*) {
    if (!p_unit()) return;
    SoundManager::Click();
    StopLinkEffect();
    unitDetailCtr->OpenCostumeDetail(r_unit, *p_unit());
}

void UnitEnhanceCtr::OnLink(EVENT_TYPE, Component*, const Parameters& parameters) {
    if (!Shows(parameters[0].Record<Model::p_unit>()->unit_id)) return;
    StopLinkEffect();
    linkEffect = Start(LinkEffect());
}

/// The card turns over amid sparks.
Routine UnitEnhanceCtr::LinkEffect() {
    goLinkEffect->SetActive(true);
    flip = ScaleTo(card->object(), {0, 1}, 0.2f);
    co_await Seconds(0.2);
    flip.Complete();
    flip = ScaleTo(card->object(), {1, 1}, 0.3f);
}

void UnitEnhanceCtr::StopLinkEffect() {
    if (!card || !goLinkEffect) return;
    linkEffect.Stop();
    flip.Kill();
    card->object().SetScale(1);
    goLinkEffect->SetActive(false);
}
