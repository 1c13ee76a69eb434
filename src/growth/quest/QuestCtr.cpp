#include "growth/quest/QuestCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "engine/ui/Fades.h"
#include "engine/ui/TouchArea.h"
#include "growth/LevelUpEffect.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/Waiting.h"

COMPONENT(QuestCtr);

static BigInteger Gold() { return Data().GetMarkItemAmount(Item::Gold); }

void QuestCtr::init(std::shared_ptr<Model::r_quest> quest) {
    Bind(icon, "SpriteQuestBG/SpriteQuest");
    Bind(iconBack, "SpriteQuestBG");
    Bind(labelLevel, "SpriteLevel/Label");
    Bind(labelName, "LabelName");
    Bind(labelGetGold, "TimeBar/LabelGetGold");
    Bind(labelTime, "TimeBar/LabelTime");
    Bind(timeBar, "TimeBar/ForeSprite");
    Bind(buttonLevelUp, "ButtonLevelUp");
    Bind(goLevelMax, "LevelMax");
    BindClick(this, "ButtonLevelUp", &QuestCtr::ClickLevelUp);
    for (EVENT_TYPE type : {GET_GOLD, QUESET_LEVEL_UP})
        EventManager::Ins().AddListener(type, {this, &QuestCtr::OnEvent});

    r_quest = std::move(quest);
    p_quest = Data().p_quest_list.Find(r_quest->quest_id);
    icon->SetSprite(std::to_string(r_quest->quest_id));
    timeBar->SetFill(0);
    labelName->object().Get<LabelTranslationCtr>()->SetTranslation(r_quest->quest_name_tk);
}

void QuestCtr::SetOption(const QuestOptions& newOptions) {
    options = newOptions;
    TimeInfoUpdate();
    QuestLevelUpdate();
    QuestCostValueUpdate();
    QuestCostInfoUpdate();
    QuestCostUIUpdate();
    if (!isQuestUpdateStart) QuestTimeUIUpdate();
}

void QuestCtr::QuestCostUIUpdate(int batch) {
    NextLevelUp = batch;
    costGold = 0;
    QuestCostInfoUpdate();
    QuestCostUIUpdate();
}

void QuestCtr::MaxOnOff(bool showsMaxed) {
    object().SetActive(showsMaxed || Level() < r_quest->quest_maxLevel);
}

BigInteger QuestCtr::GetGoldPS() const { return Level() > 0 ? Num::Division(rewardGold, rewardTime) : 0; }

void QuestCtr::OnEvent(EVENT_TYPE, Component*, const Parameters&) {
    if (Showing()) OnShow();
}

void QuestCtr::OnShow() {
    if (!r_quest) return;
    QuestCostInfoUpdate();
    QuestCostUIUpdate();
}

// ---- level, reward and price

void QuestCtr::QuestLevelUpdate() {
    labelLevel->SetText("Lv." + std::to_string(Level()));
    const Color color = Level() > 0 ? Color{1, 1, 1} : Color{0.5f, 0.5f, 0.5f};
    icon->SetColor(color);
    iconBack->SetColor(color);
}

BigInteger QuestCtr::WithOptions(const BigInteger& reward) const {
    return Num::MultiplyRound(Num::MultiplyRound(reward, options.rewardUp), options.rewardEnhance);
}

void QuestCtr::QuestCostValueUpdate() {
    costGold = 0;
    const auto cost = Data().r_quest_cost_list.Find(r_quest->quest_id);
    if (!cost) return;
    rewardGold = WithOptions(cost->reward);
    labelGetGold->SetText(Num::MarkNum(rewardGold));
    if (cost->quest_level != Level()) return;
    prices.Set(cost->cost, r_quest->quest_cost_glowth, options.costDown, options.costEnhance);
    rewards.Set(cost->reward, r_quest->quest_reward_glowth);
}

/// Offers as many levels of the batch as the player can pay for, one at least. An offer that has become too
/// expensive first gives way to a single level.
void QuestCtr::QuestCostInfoUpdate() {
    const int left = r_quest->quest_maxLevel - Level();
    if (left < 1 || !prices.Known()) return;
    const BigInteger gold = Gold();
    const bool isLastOfferTooExpensive = costGold > gold;
    LevelUp =
        isLastOfferTooExpensive ? 1 : std::max(prices.PayableLevels(gold, std::min(NextLevelUp, left)), 1);
    costGold = prices.Total(LevelUp);
    AddrewardGold = WithOptions(rewards.At(LevelUp));
}

void QuestCtr::QuestCostUIUpdate() {
    const bool isMax = Level() >= r_quest->quest_maxLevel;
    goLevelMax->SetActive(isMax);
    buttonLevelUp->object().SetActive(!isMax);
    buttonLevelUp->Show("+" + Num::MarkNum(AddrewardGold - rewardGold) + "(" + std::to_string(LevelUp) + ")",
                        Num::MarkNum(costGold), prices.Known() && Gold() >= costGold);
}

// ---- the cycle

void QuestCtr::TimeInfoUpdate() {
    rewardTime = std::max(r_quest->quest_time - options.timeDown, 1);
    if (!isQuestUpdateStart || curTime > rewardTime) curTime = rewardTime;
}

/// Shows the time left and, from level 1 on, lets the bar grow for another second.
void QuestCtr::QuestTimeUIUpdate() {
    labelTime->SetText(HoursText(TimeSpan::FromSeconds(curTime)));
    if (Level() < 1) return;
    isQuestUpdateStart = true;
    if (timeBar->Fill() >= 1) timeBar->SetFill(0);
    second.Kill();
    second = FillTo(*timeBar, float(rewardTime - curTime + 1) / float(rewardTime), 1)
                 .Easing(Ease::Linear)
                 .InRealTime()
                 .OnEnd({this, &QuestCtr::Tick});
}

void QuestCtr::Tick() {
    if (--curTime <= 0) {
        curTime = rewardTime;
        Data().AddGold(rewardGold, false);
    }
    QuestTimeUIUpdate();
}

// ---- level-up

void QuestCtr::ClickLevelUp(Object*) {
    const BigInteger left = Gold() - costGold;
    if (!prices.Known() || left < 0) return;
    SoundManager::Click();
    // Copied into the callback, because coins that come in meanwhile may change the offer.
    const auto end = [this, levels = LevelUp, price = costGold](int result) {
        LevelUpEnd(result, levels, price);
    };
    DataUpdateManager::Ins().QuestLevelUp(r_quest->quest_id, Level(), LevelUp, left,
                                          DisableButtonUntil(buttonLevelUp->object(), this, end));
}

void QuestCtr::LevelUpEnd(int result, int levels, const BigInteger& price) {
    if (result == 1) {
        Post(CONSUM_GOLD_EFFECT, this, {price});
        p_quest = Data().p_quest_list.Find(r_quest->quest_id);
        QuestLevelUpdate();
        QuestCostValueUpdate();
        if (!isQuestUpdateStart) QuestTimeUIUpdate();
        Post(QUESET_LEVEL_UP, this);
        Post(TUTORIAL_CHECK, this, {State::TUTORIAL::QUEST_LEVEL_UP, levels});
        PlayLevelUpEffect(*this, effect, iconBack->object());
    }
}
