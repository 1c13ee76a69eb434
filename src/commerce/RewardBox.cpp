#include "commerce/RewardBox.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "shell/widgets/ItemPicture.h"

COMPONENT(RewardBox);

std::string GroupedNumber(const BigInteger& number) { return Num::Grouped(number.Text()); }

std::string CountText(const std::string& count) { return Message::GetMessage("COMMON_COUNT", {count}); }

/// The number of the frame for an item's or a unit's rarity, or 0 for anything else.
/// Units' frames begin one further up.
static int RewardRarity(int id) {
    if (const auto item = FindItem(id)) return item->item_rare;
    const auto unit = FindFirst(Data().r_unit_list, &Model::r_unit::unit_id, id);
    return unit ? unit->rare_type + 1 : 0;
}

void RewardBox::OnCreate() {
    Bind(icon, "Icon");
    Bind(label, "Label");
}

void RewardBox::Show(int item_id, const std::string& count) {
    object().Get<Sprite>()->SetSprite(ItemFrame(RewardRarity(item_id)));
    icon->SetSprite(std::to_string(item_id));
    label->SetText(count);
}
