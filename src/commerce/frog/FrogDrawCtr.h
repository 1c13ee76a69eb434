#pragma once

#include "core/model/Model.h"
#include "engine/motion/Skeleton.h"
#include "shell/ScreenCtr.h"

/// The tab in which the frog hands out something for each waffle, and three times a day for an advert.
class FrogDrawCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;

private:
    void FrogShopButtonInfo();
    void Refresh() override;
    void CheckFrogShopAd();
    void FrogBuy(int count);
    void ClickFrogShopAdBtn(Object* button);
    void EatFrogShopOwner();
    void OnGachaFrogShopFinish(int result, const Model::List<Model::reward_item>& rewards);

    WeakRef<Skeleton> owner;
    WeakRef<Object> adButton;
};
