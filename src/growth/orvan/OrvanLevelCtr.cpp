#include "growth/orvan/OrvanLevelCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/OptionSums.h"
#include "core/state/Stages.h"
#include "engine/ui/TouchArea.h"
#include "growth/orvan/OrvanLooks.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/HeroFigure.h"
#include "shell/widgets/Waiting.h"

using State::OPTION;

COMPONENT(OrvanLevelCtr);

static constexpr int batches[] = {1, 10, 100};

// The colours of a button whose price the player can pay (On), and of one that is too expensive (Off).
static constexpr Color colorGoldLabelOn = Color::Hex(0xffffff), colorGoldLabelOff = Color::Hex(0xdf4242);
static constexpr Color colorLabelEffectImgOn = Color::Hex(0x4e2602),
                       colorLabelEffectImgOff = Color::Hex(0xffffff);
static constexpr Color colorLabelImgOn = Color::Hex(0x5d2b01), colorLabelImgOff = Color::Hex(0x343434);

static BigInteger Gold() { return Data().GetMarkItemAmount(Item::Gold); }

void OrvanLevelCtr::Init() {
    constexpr std::string_view names[] = {"1", "10", "100", "Max"};
    for (int i = 0; i < int(buttons.size()); ++i) {
        const std::string path = "LevelUp/LevelUpButton_" + std::string(names[i]);
        Bind(buttons[i].sprite, path);
        Bind(buttons[i].priceGround, path + "/PriceBG");
        Bind(buttons[i].gold, path + "/LabelGold");
        Bind(buttons[i].caption, path + "/Label");
        Bind(buttons[i].levels, path + "/LabelLevel");
        Bind(buttons[i].maxMark, path + "_Max");
        SetClick(buttons[i].sprite->object(), {this, [this, i](Object*) { LevelUp(i); }});
    }
    Bind(labelOrvanLevel, "Level/Label");
    Bind(labelOrvanAttack, "Stat/Attack/Label");
    Bind(labelOrvanHp, "Stat/Hp/Label");
    Bind(labelOrvanAttackSpeed, "Stat/AttackSpeed/Label");
    Bind(labelOrvanMoveSpeed, "Stat/MoveSpeed/Label");
    Bind(labelOrvanCritical, "Stat/Critical/Label");
    Bind(labelOrvanCriticalDamage, "Stat/CriticalDamage/Label");
    Bind(spriteCurEvolution, "OrvanBackSprite");
    Bind(spriteCurEvolution_rare, "OrvanBackSprite/Panel/Rank");
    Bind(skeAni, "OrvanBackSprite/Player");
    Bind(labelName, "Name/Label");
    Bind(spriteBanner, "Stage/Sprite");
    Bind(labelBanner, "Stage/Label");
    for (EVENT_TYPE type :
         {NEXT_CONTINENT, NEXT_STAGE, STAGE_REFRESH, COSTUME_WEAR, ORVAN_INFO_UPDATE,
          ORVAN_INFO_UPDATE_OPTION, ORVAN_INFO_UPDATE_LEVELUP, GUILD_TREASURE_UPDATE, GET_GOLD})
        EventManager::Ins().AddListener(type, {this, &OrvanLevelCtr::OnEvent});
    EventManager::Ins().AddListener(ORVAN_EVOLUTION, {this, &OrvanLevelCtr::RankUpdate});
}

void OrvanLevelCtr::Open() {
    SetPlayer();
    BannerUpdate();
    RankUpdate();
    ScreenCtr::Open();
}

void OrvanLevelCtr::OnShow() {
    if (prices.Known()) CostUpdate();
}

void OrvanLevelCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case NEXT_CONTINENT:
    case NEXT_STAGE:
    case STAGE_REFRESH:
        BannerUpdate();
        break;
    case COSTUME_WEAR:
        SetPlayer();
        break;
    case GUILD_TREASURE_UPDATE:
        CostUpdate();
        break;
    case GET_GOLD:
        GoldUpdate();
        break;
    default:
        InfoUpdate(type, parameters);
    }
}

void OrvanLevelCtr::InfoUpdate(EVENT_TYPE type, const Parameters& parameters) {
    const auto unit = parameters[0].Record<Model::battle_unit>();
    if (unit->playerType != State::PlAYER_TYPE::PLAYER) return;
    if (type == ORVAN_INFO_UPDATE_OPTION) {
        const auto option = OPTION(parameters[1].Int());
        if (option == OPTION::ORVAN_LEVEL_UP) LevelUpdate();
        if (Common::isOptionBattleStat(option)) StatUpdate(*unit);
        if (option == OPTION::ORVAN_LEVEL_UP_COST_DOWN) CostUpdate();
        return;
    }
    LevelUpdate();
    StatUpdate(*unit);
    if (type == ORVAN_INFO_UPDATE) CostUpdate();
}

// ---- who and how strong

void OrvanLevelCtr::SetPlayer() {
    ShowOrvan(*skeAni);
    const auto costume = WornCostume();
    const std::string name = Message::GetMessage("COMMON_ORVAN");
    labelName->SetText(costume ? Message::GetMessage(costume->costume_name_tk) + " " + name : name);
}

/// Shows the furthest stage that the player has reached.
void OrvanLevelCtr::BannerUpdate() {
    const std::string lastChapter = std::to_string(Data().p_info->last_chapter_id); // with its continent
    const int chapter = Data().p_info->last_chapter_id % 100;
    spriteBanner->SetSprite(lastChapter.substr(0, 6));
    const std::string stage = "[ffd54f]" + StageName(Data().p_info->stage);
    labelBanner->SetText(Message::GetMessage("STAGE_LINE", {ChapterName(chapter), stage}));
}

void OrvanLevelCtr::RankUpdate() {
    spriteCurEvolution_rare->SetSprite(RankSprite(Data().p_orvan->orvan_evolution));
}

void OrvanLevelCtr::LevelUpdate() {
    const int more = Num::OptionValueConversionInt(Common::OptionValueSum(OPTION::ORVAN_LEVEL_UP));
    labelOrvanLevel->SetText("[292526]" + std::to_string(Data().p_orvan->orvan_level) +
                             (more > 0 ? "[019c8b](+" + std::to_string(more) + ")" : ""));
}

void OrvanLevelCtr::StatUpdate(const Model::battle_unit& unit) {
    labelOrvanAttack->SetText(Num::MarkNum(unit.attack));
    labelOrvanHp->SetText(Num::MarkNum(unit.hp));
    labelOrvanAttackSpeed->SetText(Num::Fixed(unit.attackSpeed, 0));
    labelOrvanMoveSpeed->SetText(Num::Fixed(unit.moveSpeed, 0));
    labelOrvanCritical->SetText(Num::Fixed(unit.critical, 0) + "%");
    labelOrvanCriticalDamage->SetText(Num::MarkNum(unit.criticalDamage) + "%");
}

// ---- prices

/// How many levels are left up to the highest one, which a stat of the player can raise a little.
int OrvanLevelCtr::LevelsLeft() const {
    const Model::r_orvan_level& rule = *Data().r_orvan_level;
    const int more = Num::OptionValueConversionInt(Common::OptionValueSum(OPTION::ORVAN_MAX_LEVEL_UP));
    return rule.max_level + std::min(more, rule.option_max_level) - Data().p_orvan->orvan_level;
}

int OrvanLevelCtr::LevelsPayable() { return prices.PayableLevels(Gold(), std::min(LevelsLeft(), 1000)); }

void OrvanLevelCtr::CostUpdate() {
    prices.Set(Data().r_orvan_level_cost->cost_gold, Data().r_orvan_level->add_gold_rate,
               Num::Percent(Common::OptionValueSum(OPTION::ORVAN_LEVEL_UP_COST_DOWN)));
    for (int i = 0; i < int(buttons.size()); ++i) {
        const bool isReachable = LevelsLeft() >= (i == MaxButton ? 1 : batches[i]);
        buttons[i].maxMark->SetActive(!isReachable);
        buttons[i].sprite->object().SetActive(isReachable);
    }
    GoldUpdate();
    MaxButtonLevelUp(true);
}

void OrvanLevelCtr::GoldUpdate() {
    if (!prices.Known()) return;
    for (int i = 0; i < MaxButton; ++i) ShowButton(buttons[i], prices.Total(batches[i]));
    if (Showing()) MaxButtonLevelUp(false);
}

void OrvanLevelCtr::MaxButtonLevelUp(bool refresh) {
    if (!refresh && Gold() < maxLevelUpGold) return;
    const int levels = std::max(LevelsPayable(), 1);
    maxLevelUpGold = prices.Total(levels);
    buttons[MaxButton].levels->SetText("+" + std::to_string(levels));
    ShowButton(buttons[MaxButton], maxLevelUpGold);
}

void OrvanLevelCtr::ShowButton(Button& button, const BigInteger& price) {
    const bool isOn = Gold() >= price;
    button.sprite->SetSprite(isOn ? "btn_on_version3" : "btn_off_version3");
    // Red digits need a light background.
    button.priceGround->SetSprite(isOn ? "price" : "panel_btn_strength_off");
    button.gold->SetText(Num::MarkNum(price));
    button.gold->SetColor(isOn ? colorGoldLabelOn : colorGoldLabelOff);
    button.gold->SetOutline(isOn ? colorLabelEffectImgOn : colorLabelEffectImgOff);
    for (const auto& label : {button.caption, button.levels}) {
        label->SetColor(isOn ? colorLabelImgOn : colorLabelImgOff);
        label->SetOutline(colorLabelEffectImgOff, isOn ? 4 : 0);
    }
}

// ---- level-up

void OrvanLevelCtr::LevelUp(int button) {
    const int levels = button == MaxButton ? LevelsPayable() : batches[button];
    if (!prices.Known() || levels < 1 || levels > LevelsLeft()) return;
    const BigInteger price = prices.Total(levels);
    const BigInteger left = Gold() - price;
    if (left < 0) return;
    const auto end = [=, this](int result) { LevelUpEnd(result, button, levels, price); };
    DataUpdateManager::Ins().OrvanLevelUp(Data().p_orvan->orvan_level, levels, left,
                                          DisableButtonUntil(buttons[button].sprite->object(), this, end));
}

void OrvanLevelCtr::LevelUpEnd(int result, int button, int levels, const BigInteger& spent) {
    if (result > 0) PlayEnhanceEffect(buttons[button], levels);
    if (result == 1) {
        Post(CONSUM_GOLD_EFFECT, this, {spent});
        Post(ORVAN_LEVEL_UP, this);
        Post(TUTORIAL_CHECK, this, {State::TUTORIAL::ORVAN_LEVEL_UP, 0});
    }
    CostUpdate();
}

/// Sparks fly from the button to the hero's card.
void OrvanLevelCtr::PlayEnhanceEffect(const Button& button, int levels) {
    const Vec2 middle = spriteCurEvolution->object().WorldPosition();
    sparks.Fly(object(), button.sprite->object(), middle + Vec2{spriteCurEvolution->Width() / 2, 0},
               AimedSparks::ForLevels(levels));
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT);
}
