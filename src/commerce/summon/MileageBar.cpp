#include "commerce/summon/MileageBar.h"

#include "commerce/summon/GachaRules.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(MileageBar);

void MileageBar::Init(int gachaOrigin, Callback<> claimed) {
    origin = gachaOrigin;
    onClaimed = std::move(claimed);
    Bind(foreSprite, "ForeSprite");
    Bind(rewardIcon, "Sprite");
    Bind(label, "Label");
    Bind(goHighlightEffect, "HighlightEffect");
    BindClick(this, "", &MileageBar::ClickMileage);
}

void MileageBar::MileageInfoUpdate() {
    const Mileage mileage = MileageOf(origin);
    object().SetActive(mileage.goal > 0);
    if (mileage.goal <= 0) return;
    rewardIcon->SetSprite(std::to_string(mileage.reward));
    label->SetText(std::to_string(mileage.count) + "/" + std::to_string(mileage.goal));
    foreSprite->SetFill(std::min(float(mileage.count) / float(mileage.goal), 1.f));
    goHighlightEffect->SetActive(mileage.isClaimable);
}

void MileageBar::ClickMileage(Object* bar) {
    if (!MileageOf(origin).isClaimable) return;
    SoundManager::Click();
    const auto finish = [this](WeakRef<Object>, int, int result,
                               const Model::List<Model::reward_item>& rewards) {
        if (result != 1) return;
        onClaimed();
        ShowRewards(rewards);
    };
    DataUpdateManager::Ins().GachaMileage(bar, origin, DisableButtonUntil(*bar, this, finish));
}
