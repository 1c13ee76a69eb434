#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "modes/hideout/HideOutRules.h"
#include "shell/widgets/Countdown.h"

/// A builder's row in the list: for sale, or with the job that it offers, works at or has finished.
class BuilderCtr : public Component {
public:
    void init(std::shared_ptr<Model::r_builder> builder);
    /// Hands over a job that the server has already counted: the confirm button then only takes it off the
    /// row.
    void SetConfirmButtonNowFinish(BuildJob job) { pbe = std::move(job); }

private:
    enum class View { ForSale, Prepared, Running, Finished };

    void UISetting();
    void BindButtons();
    void Refresh();
    void ShowView(View view);
    void ShowForSale();
    void ShowJob();
    void ShowPrepared();
    void ShowRunning();

    Price BuyPrice() const { return {r_builder->buy_cost, r_builder->buy_cost_count}; }
    void Buy();
    void Enhance() { Post(BUILDER_ENHANCE_POPUP_OPEN, this, {p_builder}); }
    void MaterialChange() { OpenChange(BUILD_MATERIAL_CHANGE_POPUP_OPEN); }
    void GetEffectChange() { OpenChange(BUILD_STAT_CHANGE_POPUP_OPEN); }
    void OpenChange(EVENT_TYPE popup);
    void BuildStart();
    void NowComplete();
    void Complete(Object* go);
    void OnCompleted(int result);
    void NowCompleteEnd();
    void ClickAdBtn();
    void OnAdWatched(bool isEarned);
    void OnSpedUp(int result);

    std::shared_ptr<Model::r_builder> r_builder;
    std::shared_ptr<Model::p_builder> p_builder; // none: not owned
    BuildJob p_build_effect;                     // the running job, else the prepared one
    std::shared_ptr<Model::r_build> r_build;
    std::shared_ptr<Model::r_builder_effect> r_builder_effect;
    BuildJob pbe; // finished for a price, and not yet confirmed

    WeakRef<Sprite> spriteUnit;
    WeakRef<Label> labelTitle, labelStep, labelLock, labelCompleteInfo;
    WeakRef<Label> labelGetEffect, labelCounsumMaterial, labelConsumTime, labelReduceEffect1,
        labelReduceEffect2;
    WeakRef<Sprite> spriteConsumMaterial;
    WeakRef<Countdown> countdown;
    WeakRef<Object> goLock, goReduce, goInfo, goCompleteInfo;
    WeakRef<Object> buttonBuy, buttonEnhance, buttonBuildStart, buttonComplete, buttonAd, buttonConfirm;
};
