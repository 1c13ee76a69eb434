#include "shell/widgets/ItemBalance.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

COMPONENT(ItemBalance);

void ItemBalance::Fields(FieldList& field) { field("of", item_); }

void ItemBalance::Show(int item_id) {
    item_ = item_id;
    Find<Sprite>("Icon")->SetSprite(std::to_string(item_id));
    OnFrame();
}

/// Reads the balance in every frame: not every change has an event, and the battle changes gold and elixir
/// all the time.
void ItemBalance::OnFrame() {
    if (item_ == 0) return;
    const BigInteger balance = Data().GetMarkItemAmount(item_);
    if (shown_ == balance) return;
    shown_ = balance;
    Find<Label>("Label")->SetText(Num::MarkNum(balance));
}
