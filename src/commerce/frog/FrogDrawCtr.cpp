#include "commerce/frog/FrogDrawCtr.h"

#include "commerce/frog/FrogRules.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "engine/motion/Particles.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/GetRewardLineCtr.h"
#include "shell/widgets/Waiting.h"

COMPONENT(FrogDrawCtr);

static constexpr int manyDraws = 10, advertsADay = 3;
static constexpr std::pair<const char*, int> drawButtons[] = {{"OneButton", 1}, {"TenButton", manyDraws}};

static BigInteger Waffles() { return Data().GetMarkItemAmount(Item::FrogCoin); }

void FrogDrawCtr::Init() {
    Bind(owner, "Owner");
    Bind(adButton, "AdButton");
    BindClick(this, "AdButton", &FrogDrawCtr::ClickFrogShopAdBtn);
    EventManager::Ins().AddListener({GET_ITEM, NEW_DAY}, {this, &FrogDrawCtr::Refresh});
    for (const auto& [name, count] : drawButtons)
        BindClick(this, name, [this, count](Object*) { FrogBuy(count); });
}

void FrogDrawCtr::Open() {
    ScreenCtr::Open();
    owner->Play("E_Shop_Start", false);
    owner->Queue("E_Shop_Idle", true);
    Refresh();
}

void FrogDrawCtr::Refresh() {
    FrogShopButtonInfo();
    CheckFrogShopAd();
}

// ---- the buttons

static void PaintDrawLabel(const Object& button, const char* name, bool isEnabled,
                           uint32_t disabledColor = 0x383838) {
    Label& label = *button.Find(name)->Get<Label>();
    label.SetColor(Color::Hex(isEnabled ? 0x5d2b01 : disabledColor));
    label.SetOutline(Color::Hex(isEnabled ? 0xffffff : 0xf6f6f6));
}

void FrogDrawCtr::FrogShopButtonInfo() {
    for (const auto& [name, count] : drawButtons) {
        const Object& button = *Find(name);
        const bool isEnabled = Waffles() >= count;
        button.Get<Sprite>()->SetSprite(isEnabled ? "ok_btn2" : "ok_btn3");
        PaintDrawLabel(button, "Label", isEnabled);
        PaintDrawLabel(button, "Count", isEnabled, 0xe2404b);
    }
}

void FrogDrawCtr::CheckFrogShopAd() {
    const int left = Data().p_info->frog_shop_ad;
    const DateTime next = Data().p_info->frog_ad_time;
    const bool coolsDown = left > 0 && ServerNow() < next;
    adButton->Get<Sprite>()->SetSprite(left > 0 && !coolsDown ? "ok_btn2" : "ok_btn3");
    adButton->Find("Count")->Get<Label>()->SetText("(" + std::to_string(advertsADay - left) + "/" +
                                                   std::to_string(advertsADay) + ")");
    for (const char* label : {"Label", "Count"}) PaintDrawLabel(*adButton, label, left > 0);
    for (const char* part : {"Plate", "Icon", "Label", "Count"}) adButton->Find(part)->SetActive(!coolsDown);

    Object& time = *adButton->Find("Time");
    time.SetActive(coolsDown);
    if (coolsDown) time.Get<Countdown>()->Run(next, {this, &FrogDrawCtr::CheckFrogShopAd});
}

// ---- draws

void FrogDrawCtr::FrogBuy(int count) {
    if (Waffles() < count) return;
    if (count == manyDraws) Ui().getRewardLineCtr->InitEffect();
    SoundManager::Click();
    EatFrogShopOwner();
    const auto rewards = RollFrogDraws(count);
    const auto finish = [this, rewards](int result) { OnGachaFrogShopFinish(result, rewards); };
    DataUpdateManager::Ins().GachaFrogShop(count, RewardLines(rewards), BlockClicksUntil(this, finish));
}

/// Draws in return for watching an advert. If none can be had, the player draws all the same.
void FrogDrawCtr::ClickFrogShopAdBtn(Object* button) {
    if (Data().p_info->frog_shop_ad <= 0 || ServerNow() < Data().p_info->frog_ad_time) return;
    const auto draw = [this](bool) {
        EatFrogShopOwner();
        const auto rewards = RollFrogDraws(1);
        const auto finish = [this, rewards](int result) {
            OnGachaFrogShopFinish(result, rewards);
            CheckFrogShopAd();
        };
        DataUpdateManager::Ins().GachaFrogShop(0, RewardLines(rewards),
                                               DisableButtonUntil(*adButton, this, finish));
    };
    AdsManager::Ins().Ads_Play(State::ADS_TYPE::FROG_SHOP_WAFFLE, DisableButtonUntil(*button, this, draw));
}

void FrogDrawCtr::EatFrogShopOwner() {
    owner->Play("E_Shop_Touch", false);
    owner->Queue("E_Shop_Idle", true);
    Find<Particles>("Crumbs")->Play();
}

void FrogDrawCtr::OnGachaFrogShopFinish(int result, const Model::List<Model::reward_item>& rewards) {
    if (result != 1) return;
    FrogShopButtonInfo();
    if (rewards.size() == 1) Ui().getRewardLineCtr->GetObject(*rewards.front());
    if (rewards.size() == manyDraws) ShowRewards(rewards);
    CountMission(rewards);
    Post(GET_ITEM, this);
}
