#include "battle/ItemDropCtr.h"

#include "battle/DropRules.h"
#include "battle/RewardSaver.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "engine/Random.h"
#include "engine/ui/Fades.h"

COMPONENT(ItemDropCtr);

void ItemDropCtr::Init() {
    spriteFrame = object().Get<Sprite>();
    Bind(spriteIcon, "Sprite");
    Bind(labelAmount, "Label");
    spriteFrame->SetAlpha(0);
    EventManager::Ins().AddListener(
        ITEM_DROP, {this, [this](EVENT_TYPE, Component*, const Parameters&) { ItemDropCheck(); }});
}

void ItemDropCtr::ItemDropCheck() {
    const auto drop = RollDrop(Random(1, 1000), Random(1, 10000));
    if (!drop) return;
    const auto item = std::make_shared<Model::reward_item>(drop->reward_id, drop->count);
    const auto saved = [this, item](bool isSaved) {
        if (isSaved) OnSaved(item);
    };
    RewardSaver::Ins().SaveItems({item}, false, {this, saved});
}

void ItemDropCtr::OnSaved(std::shared_ptr<Model::reward_item> item) {
    for (EVENT_TYPE type : {GET_DIA, GET_ELIXIR, GET_GOLD, INVENTORY_REFRESH}) Post(type, this);
    Show(*item);
    const bool isMoney =
        item->item_id == Item::Dia || item->item_id == Item::Elixir || item->item_id == Item::Gold;
    if (!isMoney) CountMission({item});
}

void ItemDropCtr::Show(const Model::reward_item& item) {
    const auto row = FindItem(item.item_id);
    labelAmount->SetText((row ? Message::GetMessage(row->item_name_tk) : "") + "\nx" +
                         item.item_count.Text());
    spriteIcon->SetSprite(std::to_string(item.item_id));
    tweener.Kill();
    tweener2.Kill();
    object().SetPosition({0, 160});
    spriteFrame->SetAlpha(1);
    tweener = MoveTo(object(), {0, 460}, 0.4f).Easing(Ease::OutSine).InRealTime();
    tweener2 = FadeTo(*spriteFrame, 0, 0.1f).Delay(0.35f).InRealTime();
}
