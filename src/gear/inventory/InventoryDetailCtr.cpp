#include "gear/inventory/InventoryDetailCtr.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/Random.h"
#include "gear/inventory/InventoryRules.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/bars/ResourceInfoCtr.h"
#include "shell/popups/Rewards.h"
#include "shell/widgets/ItemPicture.h"
#include "shell/widgets/Waiting.h"

#include <climits>

COMPONENT(InventoryDetailCtr);

void InventoryDetailCtr::OnCreate() {
    Bind(labelName, "TitleBG/Label");
    Bind(labelCount, "Info/ItemBG/Label");
    Bind(labelNum, "Button/NumBG/Label");
    Bind(labelExplanation, "Info/Explanation");
    Bind(spriteItemBG, "Info/ItemBG");
    Bind(sprIcon, "Info/ItemBG/Icon");
    Bind(goButton, "Button");
    Bind(goUseButton, "Button/OKButton");
    BindClick(this, "CloseButton", &InventoryDetailCtr::ClickClose);
    BindClick(this, "Button/OKButton", &InventoryDetailCtr::Use);
    num = goButton->GetInChildren<CountSelector>().at(0);
    constexpr int batch = 100;
    num->SetLimit([this] { return MaxUsable(); }, batch);
}

// ---- what is shown

BigInteger InventoryDetailCtr::Balance() const { return Data().GetMarkItemAmount(r_item->item_id); }

int InventoryDetailCtr::MaxUsable() const {
    return int(
        std::min<BigInteger>(Balance(), UseOf(*r_item) == ItemUse::Ticket ? maxSummonTickets : INT_MAX));
}

void InventoryDetailCtr::OpenItem(std::shared_ptr<Model::r_item> item) {
    r_item = std::move(item);
    const BigInteger balance = Balance();
    const bool isCountable = balance <= INT_MAX;
    num->Choose(isCountable ? MaxUsable() : num->Count());
    if (!isCountable) labelNum->SetText(Num::MarkNum(balance));

    labelName->SetText(Message::GetMessage(r_item->item_name_tk));
    ShowBalance();
    labelExplanation->SetText(Message::GetMessage(r_item->item_explaination_tk));
    sprIcon->SetSprite(std::to_string(r_item->item_id));
    spriteItemBG->SetSprite(ItemFrame(r_item->item_rare));
    DetailUISetting(ItemCategory(r_item->item_category) == ItemCategory::Box);
    Open();
}

void InventoryDetailCtr::ShowBalance() {
    labelCount->SetText(Message::GetMessage("COMMON_COUNT", {Num::MarkNum(Balance())}));
}

/// Arranges the popup, which is lower without the buttons.
void InventoryDetailCtr::DetailUISetting(bool isUsable) {
    constexpr struct {
        const char* part;
        Vec2 use, noUse;
    } positions[] = {{"Info", {0, 0}, {0, -120}},
                     {"TitleBG", {0, 359}, {0, 264}},
                     {"DecoBG", {0, -120}, {0, -25}},
                     {"CloseButton", {480, 348}, {480, 253}}};
    for (const auto& [part, use, noUse] : positions) object().Find(part)->SetPosition(isUsable ? use : noUse);
    object().Find("PopupBG")->Get<Sprite>()->SetHeight(isUsable ? 770 : 580);
    object().Find("PopupDeco")->Get<Sprite>()->SetHeight(isUsable ? 674 : 488);
    goButton->SetActive(isUsable);
}

void InventoryDetailCtr::Close() {
    Post(INVENTORY_OPEN_REFRESH, this);
    PopupCtr::Close();
}

// ---- use

void InventoryDetailCtr::Use() {
    DataUpdateManager& calls = DataUpdateManager::Ins();
    const int item = r_item->item_id, reward = r_item->box_reward_id, count = num->Count();
    const BigInteger left = BalanceWithout(item, count);
    Usage usage{r_item, count, 0, ThisOpening()};
    switch (UseOf(*r_item)) {
    case ItemUse::BuffBox:
        return calls.UseBuffBox(left, DisableUntilUsed(usage, &InventoryDetailCtr::UseBuffBoxFinish));
    case ItemUse::Ticket: {
        const auto gacha = FindOne(Data().r_gacha_list, &Model::r_gacha::gacha_origin_id, reward);
        usage.rewardAmount = RandomSum(count, gacha->memory_min, gacha->memory_max);
        return calls.GachaSummons(Balance(), count, item, left,
                                  BalanceWith({Item::MemoryStone, usage.rewardAmount}),
                                  DisableUntilUsed(usage, &InventoryDetailCtr::GachaSummonsFinish));
    }
    case ItemUse::ItemBox:
        usage.rewardAmount = RandomSum(count, r_item->itembox_minvalue, r_item->itembox_maxvalue);
        return calls.UseInventoryItem(item, left, reward, BalanceWith({reward, usage.rewardAmount}),
                                      DisableUntilUsed(usage, &InventoryDetailCtr::UseInventoryItemFinish));
    case ItemUse::None:
        return;
    }
}

Callback<int> InventoryDetailCtr::DisableUntilUsed(const Usage& usage,
                                                   void (InventoryDetailCtr::*succeeded)(const Usage&)) {
    return DisableButtonUntil(*goUseButton, this, [this, usage, succeeded](int result) {
        if (result != 1) return;
        Post(INVENTORY_REFRESH, this);
        (this->*succeeded)(usage);
    });
}

void InventoryDetailCtr::UseInventoryItemFinish(const Usage& usage) {
    const int reward = usage.item->box_reward_id;
    Post(GET_ITEM, this);
    Post(EQUIP_RESOURCE_REFRESH, this);
    PostGainEffect({reward, usage.rewardAmount});
    Ui().resInfo->UpdateResourceInfo();
    CountItemBoxes(*usage.item, usage.count);
    ShowRewards({Reward(reward, usage.rewardAmount)});
    CloseAfter(usage);
}

void InventoryDetailCtr::GachaSummonsFinish(const Usage& usage) {
    Model::List<Model::reward_item> rewards;
    std::vector<int> units;
    for (const auto& unit : Data().gacha_unit_result_list) {
        rewards.push_back(Reward(unit->unit_id, 1, unit->isNew));
        units.push_back(unit->unit_id);
    }
    rewards.push_back(Reward(Item::MemoryStone, usage.rewardAmount));
    Post(EQUIP_RESOURCE_REFRESH, this);
    ShowRewards(rewards, {.title = TITLE_TYPE::UNIT_GET});
    CountTickets(*usage.item, usage.count);
    CloseAfter(usage);
    Post(GACHA_SUMMON, this, {units});
}

void InventoryDetailCtr::UseBuffBoxFinish(const Usage& usage) {
    Post(GET_GIFT, this);
    Post(SHOP_BUY_END, this);
    ShowRewards({Reward(Item::AttackBuff, 1), Reward(Item::SpeedBuff, 1), Reward(Item::GoldBuff, 1)});
    CloseAfter(usage);
}

void InventoryDetailCtr::CloseAfter(const Usage& usage) {
    if (!Showing() || usage.item != r_item) return;
    if (usage.opening || Balance() == 0) return ClickClose(nullptr);
    ShowBalance(); // it was opened anew, and offers what is left
    num->Choose(num->Count());
}
