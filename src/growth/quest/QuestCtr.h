#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "growth/Prices.h"
#include "shell/widgets/PayButton.h"

/// How the player's stats improve all gold quests.
struct QuestOptions {
    Num::Percent rewardUp{0};
    Num::Percent rewardEnhance{0}; // applied after rewardUp
    Num::Percent costDown{0};
    Num::Percent costEnhance{0}; // applied after costDown
    int timeDown = 0;            // seconds
};

/// The row of one gold quest. From level 1 on, the quest pays its reward at the end of each cycle, whether
/// the row is visible or not.
class QuestCtr : public Component {
public:
    void init(std::shared_ptr<Model::r_quest> quest);
    void SetOption(const QuestOptions& newOptions);
    /// Sets how many levels a tap buys at most.
    void QuestCostUIUpdate(int batch);
    /// Hides the quest if it is at its highest level and `showsMaxed` is false.
    void MaxOnOff(bool showsMaxed);
    /// The gold that the quest brings per second.
    BigInteger GetGoldPS() const;

    void OnShow() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    int Level() const { return p_quest ? p_quest->quest_level : 0; }
    BigInteger WithOptions(const BigInteger& reward) const;

    void QuestLevelUpdate();
    void QuestCostValueUpdate();
    void QuestCostInfoUpdate();
    void QuestCostUIUpdate();

    void TimeInfoUpdate();
    void QuestTimeUIUpdate();
    void Tick();

    void ClickLevelUp(Object* go);
    void LevelUpEnd(int result, int levels, const BigInteger& price);

    std::shared_ptr<Model::r_quest> r_quest;
    std::shared_ptr<Model::p_quest> p_quest; // none below level 1
    QuestOptions options;

    int rewardTime = 1; // seconds of a cycle
    int curTime = 0;    // seconds left of this one
    bool isQuestUpdateStart = false;
    Tween second;

    BigInteger rewardGold;
    LevelPrices prices;
    LevelValues rewards; // of a cycle, without the player's stats
    int NextLevelUp = 1;
    // What the button offers now:
    int LevelUp = 1;
    BigInteger costGold;
    BigInteger AddrewardGold;

    WeakRef<Sprite> icon;
    WeakRef<Sprite> iconBack;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelName;
    WeakRef<Label> labelGetGold;
    WeakRef<Label> labelTime;
    WeakRef<Sprite> timeBar;
    WeakRef<PayButton> buttonLevelUp;
    WeakRef<Object> goLevelMax;
    WeakRef<Object> effect;
};
