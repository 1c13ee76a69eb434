#include "growth/unit/UnitGoodbyeCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "growth/unit/UnitRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/ItemPicture.h"
#include "shell/widgets/Waiting.h"

COMPONENT(UnitGoodbyeCtr);

void UnitGoodbyeCtr::Init() {
    Bind(card, "Unit");
    Bind(count, "Count");
    Bind(labelUnitAmount, "LabelUnitAmount");
    Bind(spriteItemBox, "Item");
    Bind(spriteItem, "Item/SpriteItem");
    Bind(labelItemAmount, "LabelItemAmount");
    Bind(buttonChange, "ButtonChange");
    BindClick(this, "ButtonChange", &UnitGoodbyeCtr::ClickGoodbye);
    count->SetLimit([this] { return Copies(); });
    count->OnChange({this, &UnitGoodbyeCtr::ChangeCountInfoUpdate});
}

void UnitGoodbyeCtr::init(Unit unit) {
    r_unit = std::move(unit);
    const auto item = FindItem(r_unit->sell_num);
    spriteItem->SetSprite(std::to_string(r_unit->sell_num));
    spriteItemBox->SetSprite(ItemFrame(item ? item->item_rare : 0));
    count->Choose(Copies());
    Refresh();
}

void UnitGoodbyeCtr::Refresh() {
    constexpr int rarityUR = 4; // from this rarity on, the gauge reads like "12/0"
    const int upAbleAmount = r_unit->rare_type < rarityUR ? r_unit->CopiesPerChange() : 0;
    card->Show(*r_unit, p_unit().get(), p_unit() ? upAbleAmount : 5);
    count->Choose(count->Count()); // the limit may have fallen
    ChangeCountInfoUpdate();
}

void UnitGoodbyeCtr::ChangeCountInfoUpdate() {
    labelUnitAmount->SetText(p_unit() ? WithLoss(std::to_string(Copies()), std::to_string(count->Count()))
                                      : "0([E85A5A]-0[FFFFFF])");
    labelItemAmount->SetText(WithGain(BalanceText(r_unit->sell_num), Num::MarkNum(Reward())));
    buttonChange->ShowEnabled(count->Count() > 0);
}

void UnitGoodbyeCtr::ClickGoodbye(Object* button) {
    const int copies = count->Count();
    if (copies < 1) return;
    SoundManager::Click();
    const auto end = [this, copies](int result, Owned now) { GoodbyeResult(result, now, copies); };
    DataUpdateManager::Ins().UnitGoodbye(r_unit->unit_id, copies, BalanceWith({r_unit->sell_num, Reward()}),
                                         DisableButtonUntil(*button, this, end));
}

void UnitGoodbyeCtr::GoodbyeResult(int result, const Owned& owned, int copies) {
    if (result != 1) return;
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT);
    if (Shows(owned->unit_id))
        sparks.Fly(object(), card->object(), spriteItem->object().WorldPosition(),
                   AimedSparks::ForLevels(copies));
    Post(UNIT_GOODBYE, this, {owned});
}
