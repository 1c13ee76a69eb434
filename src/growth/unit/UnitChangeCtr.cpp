/*
 * Trades copies of the shown unit and memory stones for copies of the next unit. init sets both
 * units and chooses the largest count; after that, Refresh and the counter's callback both lead to
 * ChangeCountInfoUpdate, which derives amounts, price and button from that one count. ClickChange
 * tests the conditions again and sends the request. ChangeResult works with the unit and count
 * captured at the tap, because the screen may show another unit by the time the answer comes.
 */
#include "growth/unit/UnitChangeCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/Num.h"
#include "growth/unit/UnitRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(UnitChangeCtr);

static BigInteger MemoryStones() { return Data().GetMarkItemAmount(Item::MemoryStone); }

void UnitChangeCtr::Init() {
    Bind(before, "BeforeUnit");
    Bind(after, "AfterUnit");
    Bind(labelBeforeUnitAmount, "LabelBeforeUnitAmount");
    Bind(labelAfterUnitAmount, "LabelAfterUnitAmount");
    Bind(spriteArrow, "SpriteArrow");
    Bind(nonUnit, "NonUnit");
    Bind(count, "Count");
    Bind(priceGround, "ButtonChange/PriceBG");
    Bind(labelCost, "ButtonChange/LabelCost");
    Bind(buttonChange, "ButtonChange");
    BindClick(this, "ButtonChange", &UnitChangeCtr::ClickChange);
    // Passed as a function because the limit changes with the unit and its copies. Before the
    // first init there is no next unit, so it gives 0 without touching r_unit.
    count->SetLimit([this] { return MaxChanges(); });
    count->OnChange({this, &UnitChangeCtr::ChangeCountInfoUpdate});
}

void UnitChangeCtr::init(Unit unit) {
    r_unit = std::move(unit);
    r_unit_next = ChangeTarget(*r_unit);
    nonUnit->SetActive(!r_unit_next);
    for (Object* each : {&before->object(), &after->object(), &labelBeforeUnitAmount->object(),
                         &labelAfterUnitAmount->object(), spriteArrow.Get()})
        each->SetActive(bool(r_unit_next));
    // Has to follow both assignments above, since MaxChanges reads the two units.
    count->Choose(MaxChanges());
    Refresh();
}

UnitChangeCtr::Owned UnitChangeCtr::p_unit_next() const {
    // Null if there is no next unit, and also if the player has none of it yet.
    return r_unit_next ? Data().p_unit_list.Find(r_unit_next->unit_id) : nullptr;
}

// The division rounds down: 25 copies at 10 per change allow 2 changes, and 5 copies remain.
int UnitChangeCtr::MaxChanges() const { return r_unit_next ? Copies() / r_unit->CopiesPerChange() : 0; }

// The count is tested too, because 0 changes cost 0 stones, which an empty balance would cover.
bool UnitChangeCtr::ChangeAble() const { return count->Count() > 0 && MemoryStones() >= Cost(); }

void UnitChangeCtr::Refresh() {
    before->Show(*r_unit, p_unit().get(), r_unit->CopiesPerChange());
    if (r_unit_next) after->Show(*r_unit_next, p_unit_next().get(), r_unit_next->CopiesPerChange());
    count->Choose(count->Count()); // the limit may have fallen
    ChangeCountInfoUpdate();
}

void UnitChangeCtr::ChangeCountInfoUpdate() {
    const int changes = count->Count();
    const Owned next = p_unit_next();
    // The loss is counted in copies, the gain in changes: 2 changes at 10 copies each take 20 and
    // bring 2.
    labelBeforeUnitAmount->SetText(
        WithLoss(std::to_string(Copies()), std::to_string(changes * r_unit->CopiesPerChange())));
    labelAfterUnitAmount->SetText(WithGain(std::to_string(next ? next->amount : 0), std::to_string(changes)));

    constexpr Color white{1, 1, 1}, black{0, 0, 0};
    buttonChange->ShowEnabled(ChangeAble());
    priceGround->SetSprite(ChangeAble() ? "price" : "panel_btn_strength_off");
    labelCost->SetText(Num::MarkNum(Cost()));
    if (ChangeAble()) return SetColors(*labelCost, white, black);
    // Grey text marks a unit that has no next one; black, one that lacks copies or stones for now.
    SetColors(*labelCost, r_unit_next ? black : TwoStateButton::greyText, white);
}

void UnitChangeCtr::ClickChange(Object* button) {
    if (!ChangeAble()) return;
    SoundManager::Click();
    const int changes = count->Count();
    const auto end = [this, unit = r_unit, changes](int result, Owned) {
        ChangeResult(result, unit, changes);
    };
    // Sends the stones that will be left, not the price: for grade 4 and 3 changes, 12 fewer than
    // now.
    DataUpdateManager::Ins().UnitChange(r_unit->unit_id, changes, MemoryStones() - Cost(),
                                        DisableButtonUntil(*button, this, end));
}

void UnitChangeCtr::ChangeResult(int result, const Unit& source, int changes) {
    if (result != 1) return;
    for (int times = 0; times < 2; ++times)
        SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT); // louder than one
    // Sparks need the unit still on show, as they start from its card; sound and events don't
    // depend on it.
    if (Shows(source->unit_id))
        sparks.Fly(object(), before->object(), after->object().WorldPosition(),
                   AimedSparks::ForLevels(changes * source->CopiesPerChange()));
    Post(TUTORIAL_CHECK, this, {State::TUTORIAL::ANIMA_CHANGE, changes});
    // The target is looked up again from the source, because r_unit_next may belong to another
    // unit by now.
    Post(UNIT_CHANGE, this, {source, ChangeTarget(*source)});
}
