/*
 * Leads the hero through enhancements and the evolutions between them, and lets the player pay for
 * each step. StepUpdate reads the hero's record, caches the prices and redraws the tab, except for
 * the attacks, which arrive with a battle unit in OnEvent. A tap checks CanEnhance or CanEvolve
 * and sends the request together with the balances that will remain. The result comes back to
 * EnhanceEnd or EvolutionEnd, which run StepUpdate again on success.
 */
#include "growth/orvan/OrvanEnhanceCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "growth/orvan/EnhanceRules.h"
#include "growth/orvan/OrvanLooks.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(OrvanEnhanceCtr);

static constexpr Color colorButtonOn = Color::Hex(0x5c320f), colorEffectButtonOn = Color::Hex(0xffffff);
static constexpr Color colorButtonOff_lack = Color::Hex(0xe2404b),
                       colorEffectButtonOff_lack = Color::Hex(0xf6f6f6);

// Enhancements and evolutions both draw on this balance; evolutions take essence as well. Neither
// balance is cached here, so each check sees the current amount.
static BigInteger SoulStones() { return Data().GetMarkItemAmount(Data().r_orvan_enhance->item_id); }
static BigInteger Essence() { return Data().GetMarkItemAmount(Data().r_orvan_evolution->item_id); }

void OrvanEnhanceCtr::Init() {
    Bind(skeAni, "Orvan/Player");
    Bind(spriteEvolutionCard, "Orvan/DecoCard/Sprite");
    Bind(labelCurEnhacneLevel, "Orvan/CurLevelLabel");
    Bind(gauge, "Orvan/Level");
    Bind(objDeco, "Attack/Deco");
    BindEnhancePanel();
    BindEvolutionPanel();
    // Subscribing comes last because OnEvent writes to the parts bound above.
    EventManager::Ins().AddListener(
        {ORVAN_INFO_UPDATE, ORVAN_INFO_UPDATE_LEVELUP, ORVAN_INFO_UPDATE_OPTION, COSTUME_WEAR, GET_ITEM},
        {this, &OrvanEnhanceCtr::OnEvent});
}

void OrvanEnhanceCtr::BindEnhancePanel() {
    Bind(goEnhance, "Enhance");
    Bind(buttonEnhance, "Enhance/ButtonEnhance");
    BindClick(this, "Enhance/ButtonEnhance", &OrvanEnhanceCtr::ClickEnhance);
    Bind(labelEnhanceCost, "Enhance/ButtonEnhance/Cost/Label");
    Bind(goEnhanceMax, "Enhance/Max");
    const std::string info = "Enhance/Enhance/";
    Bind(labelMinEnhanceLevel, info + "MinLevelLabel");
    Bind(labelMaxEnhanceLevel, info + "MaxLevelLabel");
    Bind(labelEnhanceLevel, info + "EnhanceLevel/CurLevel");
    Bind(labelEnhanceLevelNext, info + "EnhanceLevel/NextLevel");
    Bind(trnArrow, info + "EnhanceLevel/Arrow");
    Bind(goInfoBG, info + "EnhanceLevel/InfoBG");
    Bind(labelAbleEvolutionTranslationCtr, info + "EnhanceLevel/InfoBG/Label");
    Bind(labelEnhanceBeforeAttackLevel, info + "AttackIncrease/CurLevel");
    Bind(labelEnhanceAfterAttackLevel, info + "AttackIncrease/NextLevel");
}

void OrvanEnhanceCtr::BindEvolutionPanel() {
    Bind(goEvolution, "Evolution");
    const std::string panel = "Evolution/";
    Bind(buttonEvolution, panel + "ButtonEvolution");
    BindClick(this, panel + "ButtonEvolution", &OrvanEnhanceCtr::ClickEvolution);
    Bind(labelEvolutionCost1, panel + "ButtonEvolution/Cost1/Label");
    Bind(labelEvolutionCost2, panel + "ButtonEvolution/Cost2/Label");
    Bind(spriteCurEvolution, panel + "EvolutionLevel/NotMax/CurLevel");
    Bind(spriteNextEvolution, panel + "EvolutionLevel/NotMax/NextLevel");
    Bind(labelEvolutionBeforeAttackLevel, panel + "AttackIncrease/NotMax/CurLevel");
    Bind(labelEvolutionAfterAttackLevel, panel + "AttackIncrease/NotMax/NextLevel");
    Bind(labelEvolutionMaxAttackLevel, panel + "AttackIncrease/Max/CurLevel");
    for (const char* path : {"EvolutionLevel/NotMax", "AttackIncrease/NotMax", "ButtonEvolution"})
        Bind(beforeLastEvolution.emplace_back(), panel + path);
    for (const char* path : {"EvolutionLevel/Max", "AttackIncrease/Max", "Max"})
        Bind(afterLastEvolution.emplace_back(), panel + path);
}

void OrvanEnhanceCtr::Open() {
    ShowOrvan(*skeAni);
    // Prices and buttons are brought up to date at each opening, which is why OnEvent can ignore
    // GET_ITEM while the tab is hidden.
    StepUpdate();
    ScreenCtr::Open();
}

void OrvanEnhanceCtr::Refresh() {
    // A hidden tab needs nothing now, as Open redraws it later.
    if (Showing()) Open();
}

void OrvanEnhanceCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    // These two types return before `parameters[0]` is read as a battle unit, which only the
    // ORVAN_INFO events are expected to carry.
    if (type == COSTUME_WEAR) return ShowOrvan(*skeAni);
    if (type == GET_ITEM) {
        if (Showing()) ButtonsUpdate();
        return;
    }
    const auto unit = parameters[0].Record<Model::battle_unit>();
    // Only the player's own hero counts here; events about other units are dropped.
    if (unit->playerType != State::PlAYER_TYPE::PLAYER) return;
    // `parameters[1]` is read for the option event alone, and options that aren't battle stats
    // leave the attacks as they are. This runs for a hidden tab too, since Open doesn't refresh
    // the attacks.
    if (type != ORVAN_INFO_UPDATE_OPTION || Common::isOptionBattleStat(State::OPTION(parameters[1].Int())))
        AttackUpdate(*unit);
}

// ---- where the hero stands

void OrvanEnhanceCtr::StepUpdate() {
    const Model::p_orvan& orvan = *Data().p_orvan;
    // The prices must be set before ButtonsUpdate, which compares them with the balances. All
    // three are computed whichever step is due.
    enhanceNeedSoulStone = EnhanceSoulStones(*Data().r_orvan_enhance, orvan.orvan_enhance);
    evolutionNeedSoulStone = EvolutionSoulStones(*Data().r_orvan_enhance, orvan.orvan_evolution);
    evolutionNeedEssence = EvolutionEssence(*Data().r_orvan_evolution, orvan.orvan_evolution);
    LevelUpdate();
    ConditionUpdate();
    EvolutionUpdate();
    ButtonsUpdate();
}

/// The level at which the gauge begins. It stays full until the evolution at its end is done.
static int GaugeBegin(const Model::p_orvan& orvan) {
    // A due evolution counts as 1 and takes the gauge back by one round. At level 10 it begins at
    // (1 - 1) * 10 = 0 and is full; once the evolution is done it begins at 10 with one block lit.
    return (orvan.orvan_enhance / enhancesPerEvolution - IsEvolutionDue(orvan)) * enhancesPerEvolution;
}

void OrvanEnhanceCtr::LevelUpdate() {
    const Model::p_orvan& orvan = *Data().p_orvan;
    const int level = orvan.orvan_enhance, low = GaugeBegin(orvan);
    // One of the two panels is always hidden, so the player sees just the step that is due.
    goEnhance->SetActive(!IsEvolutionDue(orvan));
    goEvolution->SetActive(IsEvolutionDue(orvan));
    labelCurEnhacneLevel->SetText("+" + std::to_string(level));
    labelEnhanceLevel->SetText(std::to_string(level));
    labelEnhanceLevelNext->SetText(std::to_string(level + 1));
    labelMinEnhanceLevel->SetText(std::to_string(low));
    labelMaxEnhanceLevel->SetText(std::to_string(low + enhancesPerEvolution));
    // Child 0 stands for `low` itself. At level 13 the gauge begins at 10, so children 0 to 3 are
    // lit.
    for (int i = 0; i < gauge->ChildCount(); ++i)
        gauge->Child(i)->Get<Sprite>()->SetSprite(low + i <= level ? "enhance_gauge" : "gaugeBlock_off");
    goEnhanceMax->SetActive(level >= highestEnhance);
    buttonEnhance->object().SetActive(level < highestEnhance);
}

/// Shows at which level the next evolution is due. After the last evolution that line is hidden, and the
/// levels move into its place.
void OrvanEnhanceCtr::ConditionUpdate() {
    const Model::p_orvan& orvan = *Data().p_orvan;
    const bool isLast = orvan.orvan_evolution >= highestEvolution;
    // Only the height changes; each part keeps its own x.
    for (Object* each : {&labelEnhanceLevel->object(), &labelEnhanceLevelNext->object(), trnArrow.Get()})
        each->SetPosition({each->Position().x, isLast ? -25.f : 0.f});
    goInfoBG->SetActive(!isLast);
    // This is the level at the gauge's end: 20 for a hero at level 13.
    labelAbleEvolutionTranslationCtr->SetTranslation(
        "EVOlUTION_CONDITION", {std::to_string(GaugeBegin(orvan) + enhancesPerEvolution)});
}

void OrvanEnhanceCtr::EvolutionUpdate() {
    const int evolution = Data().p_orvan->orvan_evolution;
    spriteCurEvolution->SetSprite(RankSprite(evolution) + "_30");
    spriteNextEvolution->SetSprite(RankSprite(evolution + 1) + "_30");
    // The cards are numbered from 1, so a hero without evolutions gets card 1.
    spriteEvolutionCard->SetSprite("enhance_ch_panel_" + std::to_string(evolution + 1));
    // Both lists test the same limit, so exactly one of them is visible.
    for (const auto& each : beforeLastEvolution) each->SetActive(evolution < highestEvolution);
    for (const auto& each : afterLastEvolution) each->SetActive(evolution >= highestEvolution);
}

void OrvanEnhanceCtr::AttackUpdate(const Model::battle_unit& hero) {
    const std::string attack = Num::MarkNum(hero.attack);
    // The current attack appears in three places, of which the visible panel shows what it needs.
    for (const auto& label :
         {labelEnhanceBeforeAttackLevel, labelEvolutionBeforeAttackLevel, labelEvolutionMaxAttackLevel})
        label->SetText(attack);

    // At the highest level there's no next attack to compare with. "Max" then moves to x 0, and
    // the current attack and the arrow disappear.
    const bool isMax = Data().p_orvan->orvan_enhance >= highestEnhance;
    labelEnhanceAfterAttackLevel->SetText(isMax ? "Max" : Num::MarkNum(hero.nextAttack));
    labelEnhanceAfterAttackLevel->object().SetPosition({isMax ? 0.f : 190.f, 0});
    labelEnhanceBeforeAttackLevel->object().SetActive(!isMax);
    objDeco->SetActive(!isMax);

    // The attack after an enhancement comes ready in `nextAttack`, but the one after an evolution
    // is worked out here from the current attack and a rate. The evolution's rate applies only
    // while one is due.
    const float rate = IsEvolutionDue(*Data().p_orvan) ? Data().r_orvan_evolution->add_attack_rate
                                                       : Data().r_orvan_enhance->add_attack_rate;
    labelEvolutionAfterAttackLevel->SetText(Num::MarkNum(Num::MultiplyRound(hero.attack, rate)));
}

// ---- what the next step costs

static void ShowStepPrice(Label& label, const BigInteger& price, const BigInteger& balance, bool isLit) {
    // The background follows the whole step, the letters only this one price. If the soul stones
    // suffice but the essence doesn't, both backgrounds are off, yet only the essence is written
    // in the color for lack.
    label.object().Parent()->Get<Sprite>()->SetSprite(isLit ? "panel_btn_strength_on"
                                                            : "panel_btn_strength_off");
    label.SetText(Num::MarkNum(price));
    if (balance >= price) return SetColors(label, colorButtonOn, colorEffectButtonOn);
    SetColors(label, colorButtonOff_lack, colorEffectButtonOff_lack);
}

void OrvanEnhanceCtr::ButtonsUpdate() {
    // The button and its price background use the same test, so they can't disagree.
    buttonEnhance->SetEnabled(CanEnhance());
    ShowStepPrice(*labelEnhanceCost, enhanceNeedSoulStone, SoulStones(), CanEnhance());

    buttonEvolution->SetEnabled(CanEvolve());
    ShowStepPrice(*labelEvolutionCost1, evolutionNeedSoulStone, SoulStones(), CanEvolve());
    ShowStepPrice(*labelEvolutionCost2, evolutionNeedEssence, Essence(), CanEvolve());
}

bool OrvanEnhanceCtr::CanEnhance() const {
    // The order of steps counts as well as the money: a rich hero still can't enhance while an
    // evolution is due.
    return MayEnhance(*Data().p_orvan) && SoulStones() >= enhanceNeedSoulStone;
}

bool OrvanEnhanceCtr::CanEvolve() const {
    // Both balances must suffice, as one request spends them together.
    return MayEvolve(*Data().p_orvan) && SoulStones() >= evolutionNeedSoulStone &&
           Essence() >= evolutionNeedEssence;
}

// ---- the steps

void OrvanEnhanceCtr::ClickEnhance(Object* button) {
    SoundManager::Click();
    // Testing again at the tap keeps the balance sent below from going negative, even if the
    // button was drawn with older amounts.
    if (!CanEnhance()) return;
    // The request carries the number of enhancements done so far and the balance after payment.
    // Nothing is changed on the screen here; that waits for EnhanceEnd.
    DataUpdateManager::Ins().OrvanEnhance(Data().p_orvan->orvan_enhance, SoulStones() - enhanceNeedSoulStone,
                                          DisableButtonUntil(*button, this, &OrvanEnhanceCtr::EnhanceEnd));
}

void OrvanEnhanceCtr::EnhanceEnd(int result) {
    // With any result but 1 the tab stays as it was, and no event is posted.
    if (result != 1) return;
    // The tab is redrawn before the events go out, so it already shows the new level when
    // listeners react.
    StepUpdate();
    Post(ORVAN_ENHANCE_UP, this);
    Post(TUTORIAL_CHECK, this, {State::TUTORIAL::ORVAN_ENHANCE, 0});
    PlayEffect(enhanceEffect, *buttonEnhance, 3);
}

void OrvanEnhanceCtr::ClickEvolution(Object* button) {
    SoundManager::Click();
    if (!CanEvolve()) return;
    // Works like the enhancement's request, but hands over two remaining balances, soul stones
    // first and essence second.
    DataUpdateManager::Ins().OrvanEvolution(
        Data().p_orvan->orvan_evolution, SoulStones() - evolutionNeedSoulStone,
        Essence() - evolutionNeedEssence, DisableButtonUntil(*button, this, &OrvanEnhanceCtr::EvolutionEnd));
}

void OrvanEnhanceCtr::EvolutionEnd(int result) {
    if (result != 1) return;
    // This normally brings the enhancement panel back, because the evolution just made is no
    // longer due.
    StepUpdate();
    Post(ORVAN_EVOLUTION, this);
    Post(EQUIP_RESOURCE_REFRESH, this);
    PlayEffect(evolutionEffect, *buttonEvolution, 10);
}

void OrvanEnhanceCtr::PlayEffect(AimedSparks& effect, const TwoStateButton& button, int sparks) {
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT);
    // The answer may come after the player has left the tab. The sound plays even then, but sparks
    // fly from the button to the card only if the tab is showing.
    if (Showing())
        effect.Fly(object(), button.object(), spriteEvolutionCard->object().WorldPosition(), sparks);
}
