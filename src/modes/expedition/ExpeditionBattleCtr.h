#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "modes/expedition/BossSlots.h"
#include "modes/shared/FightOverlay.h"

class ExpeditionBattleResultCtr : public ResultPopup {
public:
    ExpeditionBattleResultCtr()
        : ResultPopup(EXPEDITION_END) {}
    void init(const Model::r_expedition& stage, int beaten, const Model::reward& reward);
};

/// The display below an expedition's fight: the beaten bosses and what they have earned. It reports the end
/// of the fight.
class ExpeditionBattleCtr : public FightOverlay {
public:
    void Init() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void JoinInfoUpdate();
    void InfoUpdate(int beaten);
    void Report(int beaten);

    std::shared_ptr<Model::r_expedition> r_expedition;
    Model::reward reward; // its item is picked at random when the fight begins

    WeakRef<BossSlots> bosses;
    WeakRef<Label> labelRewardInfoAmount;
    WeakRef<Label> labelRewardAmount;
    WeakRef<Sprite> spriteReward;
    WeakRef<ExpeditionBattleResultCtr> expeditionBattleResultCtr;
};
