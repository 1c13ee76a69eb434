#include "growth/unit/UnitLinkCtr.h"

#include "core/state/ItemRules.h"
#include "growth/unit/UnitRules.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupCtr.h"
#include "shell/services/SoundManager.h"
#include "shell/services/UnitVoices.h"
#include "shell/widgets/Waiting.h"

COMPONENT(UnitLinkCtr);

static constexpr Color COLOR_COST_ON = Color::Hex(0x410e64), COLOR_COST_EFFECT_ON = Color::Hex(0xffffff);
static constexpr Color COLOR_COST_OFF = Color::Hex(0xdf4242), COLOR_COST_EFFECT_OFF = Color::Hex(0x482100);

void UnitLinkCtr::Init() {
    Bind(before, "BeforeUnit");
    Bind(after, "AfterUnit");
    cost1.Bind(*this, "PlayerCost_0", "ButtonLink", 1);
    cost2.Bind(*this, "PlayerCost_0", "ButtonLink", 2);
    Bind(buttonLink, "ButtonLink");
    BindClick(this, "ButtonLink", &UnitLinkCtr::Link);
    BindClick(object().Get<PopupCtr>().Get(), "ButtonClose", &PopupCtr::ClickClose);
}

void UnitLinkCtr::init(Unit unit) {
    r_unit = std::move(unit);
    Refresh();
    Open();
}

/// Writes a price, in red if the player has too little of the item.
static void ShowLinkCost(UnitCostItem& item, int item_id, int cost, bool isLinkAble) {
    const bool isCovered = item.Show(item_id) >= cost;
    item.price->SetText("x" + std::to_string(cost));
    if (!isCovered) return SetColors(*item.price, COLOR_COST_OFF, COLOR_COST_EFFECT_OFF);
    SetColors(*item.price, isLinkAble ? COLOR_COST_ON : TwoStateButton::greyText, COLOR_COST_EFFECT_ON);
}

void UnitLinkCtr::Refresh() {
    constexpr int fullGauge = 5; // whatever the rarity
    for (const auto& card : {before, after}) {
        card->Show(*r_unit, p_unit().get(), fullGauge);
        card->ShowArt(*r_unit, card == after);
    }
    ShowLinkCost(cost1, r_unit->link_num1, r_unit->link_cost1, LinkAble());
    ShowLinkCost(cost2, r_unit->link_num2, r_unit->link_cost2, LinkAble());
    buttonLink->ShowEnabled(LinkAble());
}

bool UnitLinkCtr::LinkAble() const {
    return CanPay(r_unit->link_num1, r_unit->link_cost1) && CanPay(r_unit->link_num2, r_unit->link_cost2);
}

void UnitLinkCtr::Link(Object* button) {
    if (!p_unit() || !LinkAble()) return;
    SoundManager::Click();
    const auto end = [this, unit = r_unit](int result, Owned now) { LinkResult(result, *unit, now); };
    DataUpdateManager::Ins().UnitLink(r_unit->unit_id,
                                      Data().GetMarkItemAmount(r_unit->link_num1) - r_unit->link_cost1,
                                      Data().GetMarkItemAmount(r_unit->link_num2) - r_unit->link_cost2,
                                      DisableButtonUntil(*button, this, end));
}

void UnitLinkCtr::LinkResult(int result, const Model::r_unit& unit, const Owned& owned) {
    if (result != 1) return;
    PlayVoice(unit.unit_id, Occasion::Link);
    Post(UNIT_LINK, this, {owned, AffectedOptions(unit)});
    if (Shows(unit.unit_id)) Close();
}
