/*
 * Draws the row of one skill and sells its levels. init binds the widgets and draws the fixed
 * parts; Refresh then redraws what depends on the player, and has to run before level, offer and
 * button are right. Levels and price are worked out anew for the button and again at the tap, so a
 * tap acts on the balance of that moment. The answer to a purchase ends in LevelUpEnd, which posts
 * events and doesn't redraw the row itself.
 */
#include "growth/skill/OrvanSkillInfoCtr.h"

#include "battle/HeroStats.h"
#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"
#include "growth/LevelUpEffect.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(OrvanSkillInfoCtr);

static constexpr int passiveSkill = 2; // a skill_type

void OrvanSkillInfoCtr::init(std::shared_ptr<Model::r_orvan_skill> skill) {
    Bind(icon, "PF_SkillIcon/Sprite");
    Bind(goLock, "PF_SkillIcon/Lock");
    Bind(goUnlock, "PF_SkillIcon/Unlock");
    Bind(labelLevel, "PF_SkillIcon/Unlock/Level");
    Bind(labelValue, "Value");
    Bind(labelDuration, "Value_02");
    Bind(labelCoolTime, "Value_03");
    Bind(upButton, "UpButton");
    Bind(labelGain, "UpButton/Label");
    Bind(labelCondition, "UpButton/LabelCondition");
    Bind(goLevelMax, "LevelMax");
    BindClick(this, "UpButton", &OrvanSkillInfoCtr::SkillLevelUp);
    r_orvan_skill = std::move(skill);
    RefInfoUpdate();
}

/// Shows the parts of the row that never change.
void OrvanSkillInfoCtr::RefInfoUpdate() {
    const Model::r_orvan_skill& skill = *r_orvan_skill;
    icon->SetSprite(std::to_string(skill.skill_id));
    Find<Sprite>("PF_SkillIcon/Unlock/LevelBG")
        ->SetSprite(skill.skill_type == passiveSkill ? "passive_lv" : "active_lv");
    Find<Sprite>("UpButton/PriceBG/Sprite")->SetSprite(std::to_string(skill.cost_num));
    Find<LabelTranslationCtr>("Name")->SetTranslation(skill.skill_name_tk);
    Find<LabelTranslationCtr>("Info")->SetTranslation(OptionRow(skill.skill_effect).option_text_tk);
    // Caption and value go together: a skill with no duration or no cooldown hides both, though
    // PlayerInfoUpdate still writes the hidden value.
    for (const char* path : {"Info_02", "Value_02"}) Find(path)->SetActive(skill.maintain_time > 0);
    for (const char* path : {"Info_03", "Value_03"}) Find(path)->SetActive(skill.ccol_time > 0);
    // The level takes precedence over the enhancement, as in IsSkillOpen, so the condition named
    // here is the one that is tested.
    if (skill.need_level > 0)
        labelCondition->SetTranslation("NEED_LEVEL", {std::to_string(skill.need_level)});
    else
        labelCondition->SetTranslation("NEED_ENHANCE_LEVEL", {std::to_string(skill.need_enhance)});
}

void OrvanSkillInfoCtr::Refresh() {
    // Has to come first: both labels below and the button drawn by CostInfoUpdate depend on it.
    isBuy = IsSkillOpen(*r_orvan_skill, *Data().p_orvan);
    // The two labels share the button, and exactly one of them is visible.
    labelGain->SetActive(isBuy);
    labelCondition->object().SetActive(!isBuy);
    PlayerInfoUpdate();
    CostInfoUpdate();
}

void OrvanSkillInfoCtr::PlayerInfoUpdate() {
    const Model::r_orvan_skill& skill = *r_orvan_skill;
    const int level = SkillLevel(skill);
    const bool isLearned = level > 0;
    goLock->SetActive(!isLearned);
    goUnlock->SetActive(isLearned);
    icon->SetColor(isLearned ? Color{1, 1, 1} : Color{0.5f, 0.5f, 0.5f});
    labelLevel->SetText(isLearned ? "Lv." + std::to_string(level) : "");
    // At level 0 this text is the effect of the first level, so an unlearned row isn't blank.
    labelValue->SetText(SkillEffectText(skill, level));

    // An unlearned skill shows the plain values of its table row; a learned one goes through
    // SkillDuration and SkillCoolTime.
    const float duration = isLearned ? SkillDuration(skill) : float(skill.maintain_time);
    const float coolTime = isLearned ? SkillCoolTime(skill) : skill.ccol_time;
    labelDuration->SetTranslation("COOL_TIME_VALUE", {Num::Fixed(duration, 2)});
    labelCoolTime->SetTranslation("COOL_TIME_VALUE", {Num::Fixed(coolTime, 2)});

    // Testing for less than 1 instead of 0 also treats a level beyond the maximum as the highest.
    goLevelMax->SetActive(LevelsLeft() < 1);
    upButton->object().SetActive(LevelsLeft() >= 1);
}

// A row that reaches its highest level later stays visible until this is called again, as Refresh
// doesn't hide it.
void OrvanSkillInfoCtr::MaxOnOff(bool showsMaxed) { object().SetActive(showsMaxed || LevelsLeft() >= 1); }

// ---- the offer

BigInteger OrvanSkillInfoCtr::Balance() const { return Data().GetMarkItemAmount(r_orvan_skill->cost_num); }

// Levels left cap the batch: a batch of 10 with 3 levels left asks for 3 at most. Callers must
// rule out 0 levels left beforehand, because Best returns at least one level whatever the maximum.
SkillPrices::Offer OrvanSkillInfoCtr::Offer() {
    prices.Set(*r_orvan_skill, SkillLevel(*r_orvan_skill),
               Num::Percent(Common::OptionValueSum(State::OPTION::ORVAN_SKILL_COST_DOWN)));
    return prices.Best(Balance(), std::min(levelUp, LevelsLeft()));
}

void OrvanSkillInfoCtr::LevelUpInfoUpdate(int batch) {
    levelUp = batch;
    CostInfoUpdate();
}

void OrvanSkillInfoCtr::CostInfoUpdate() {
    // The button is hidden at the highest level, and an offer would name a level that doesn't
    // exist.
    if (LevelsLeft() < 1) return;
    const auto [levels, price] = Offer();
    // The offer has one level even if the balance doesn't cover it, so whether it is payable is
    // passed separately.
    upButton->Show(SkillGainText(*r_orvan_skill, SkillLevel(*r_orvan_skill), levels), Num::MarkNum(price),
                   Balance() >= price, isBuy);
}

// ---- level-up

void OrvanSkillInfoCtr::SkillLevelUp(Object* button) {
    // isBuy dates from the last Refresh, while the levels left are read now.
    if (!isBuy || LevelsLeft() < 1) return;
    const auto [levels, price] = Offer();
    // Needed because the offer may be a single level that is too expensive.
    if (Balance() < price) return;
    SoundManager::Click();
    // Sends the balance that will be left, not the price, and the level before the purchase.
    DataUpdateManager::Ins().OrvanSkillLevelUp(
        r_orvan_skill->skill_id, levels, Balance() - price, SkillLevel(*r_orvan_skill),
        DisableButtonUntil(*button, this, &OrvanSkillInfoCtr::LevelUpEnd));
}

// Any result but 1 leaves without an event or effect.
void OrvanSkillInfoCtr::LevelUpEnd(int result) {
    if (result != 1) return;
    if (r_orvan_skill->skill_id == Model::animaRiseSkill)
        Post(TUTORIAL_CHECK, this, {State::TUTORIAL::ANIMARISE_SKILL_LEVEL_UP, 0});
    // The event carries the stat that the skill raises, not the skill's id.
    Post(ORVAN_SKILL_LEVEL_UP, this, {r_orvan_skill->skill_effect});
    // The answer can come when the row is no longer on show; the events are posted all the same.
    if (Showing()) PlayLevelUpEffect(*this, effect, icon->object());
}
