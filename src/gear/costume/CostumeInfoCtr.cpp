/*
 * Draws one costume's row and carries out its purchase, wearing and enhancement. InfoUpdate must
 * come first: it stores the costume, its level and its prices, from which CostInfoUpdate works out
 * an offer for each way to pay. A tap uses the offer stored last, asks a question if the currency
 * calls for one, and sends the request with the balance that would remain. Results are announced
 * as events; CostumeCtr answers them by redrawing the rows, so this class never raises `level`
 * itself.
 */
#include "gear/costume/CostumeInfoCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/state/CostumeRules.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/OptionText.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/HeroFigure.h"
#include "shell/widgets/Waiting.h"

COMPONENT(CostumeInfoCtr);

static constexpr int listedOnceOwned = 1; // a value of costume_type

// Both question texts get the costume's name, the coin's name and the price, in this order.
static void ConfirmRaidCoins(const char* title, const char* question, const Model::r_costume& costume,
                             const BigInteger& price, PopupManager::Action yes) {
    const std::string coins = Message::GetMessage(FindItem(Item::RaidCoin)->item_name_tk);
    PopupManager::Ins().PopupCommonYesNo(
        Message::GetMessage(question,
                            {Message::GetMessage(costume.costume_name_tk), coins, Num::MarkNum(price)}),
        Message::GetMessage(title), std::move(yes));
}

/// The frame of a costume's picture, which depends on the price.
static const char* CostumeBox(const Model::r_costume& costume) {
    switch (costume.costume_amount) {
    case 500:
        return "costume_box2";
    case 1000:
        return "costume_box3";
    case 2000:
    case 4000:
        return "costume_box4";
    default:
        return "costume_box";
    }
}

void CostumeInfoCtr::OnCreate() {
    Bind(spriteBox, "Costume");
    Bind(spriteCostume, "Costume/Sprite");
    Bind(goWorn, "Costume/SpriteWear");
    Bind(labelLevel, "LabelLevel");
    Bind(labelName, "LabelName");
    Bind(labelOption, "LabelOption");
    Bind(labelValue, "LabelValue");
    Bind(goRaidCoin, "RaidCoinBG");
    Bind(buttonWear, "ButtonWear");
    Bind(buttonBuy, "ButtonBuy");
    Bind(spriteBuyCost, "ButtonBuy/SpriteCost");
    Bind(goMax, "LevelMax");
    BindClickWithSound(this, "ButtonView", &CostumeInfoCtr::ClickView);
    BindClick(this, "ButtonBuy", &CostumeInfoCtr::BuyCostume);
    BindClick(this, "ButtonWear", &CostumeInfoCtr::CostumeWear);

    // The handler holds a reference to an element of `ways`, which lives as long as this row, so a
    // tap reads the offer current at that moment. ClickEnhance then takes its own copy.
    const auto bind = [this](LevelUpWay& way, int item, const char* path) {
        way.item = item;
        Bind(way.button, path);
        SetClick(way.button->object(), {this, [this, &way](Object*) { ClickEnhance(way); }});
    };
    bind(ways[0], Item::Elixir, "ButtonElixirEnhance");
    bind(ways[1], Item::HighElixir, "ButtonHighElixirEnhance");
    bind(ways[2], Item::RaidCoin, "ButtonRaidCoinEnhance");
}

// ---- what is shown

void CostumeInfoCtr::InfoUpdate(std::shared_ptr<Model::r_costume> costume) {
    r_costume = std::move(costume);
    const auto own = Data().p_costume_list.Find(r_costume->costume_id);
    level = own ? own->costume_level : 0;
    // Costumes of this type stay hidden until the player owns them; others are listed from the
    // start.
    object().SetActive(IsOwned() || r_costume->costume_type != listedOnceOwned);

    const Model::r_option& option = OptionRow(r_costume->costume_effect);
    // An unowned costume is shown as it would be at level 1. Level 0 would take one step of growth
    // off its value: with a reward of 100 and a growth of 5, it would read 95.
    const int shownLevel = std::max(level, 1);
    spriteBox->SetSprite(CostumeBox(*r_costume));
    spriteCostume->SetSprite(std::to_string(r_costume->costume_id));
    labelLevel->SetText("Lv." + std::to_string(shownLevel));
    labelName->SetText(Message::GetMessage(r_costume->costume_name_tk));
    labelOption->SetText(Message::GetMessage(option.option_text_tk));
    labelValue->SetText(OptionNumber(CostumeValue(*r_costume, shownLevel)) + PercentSign(option));
    ShowWear();

    goRaidCoin->SetActive(r_costume->item_id == Item::RaidCoin);
    buttonBuy->object().SetActive(!IsOwned());
    spriteBuyCost->SetSprite(std::to_string(r_costume->item_id));
    goMax->SetActive(level >= costumeMaxLevel);
    for (const LevelUpWay& way : ways) way.button->object().SetActive(CanEnhanceWith(way.item));
    const float growth = r_costume->costume_cost_glowth;
    // Level 1 costs the base price, with no step of growth, and level 4 has grown by three steps.
    // The prices start at the current level, so they must be set anew whenever it changes. For an
    // unowned costume they aren't used, since CanEnhanceWith refuses it.
    prices.Set(Grown(r_costume->costume_cost, growth, level - 1), growth, Num::Percent(0));
}

/// Whether the hero wears this design. The costume that is marked as worn may be another character's of the
/// same design.
bool CostumeInfoCtr::IsWorn() const {
    const auto worn = WornCostume();
    return IsOwned() && worn && worn->origin_id == r_costume->origin_id;
}

// The button is there for each owned costume; on a worn one it shows as disabled with another
// text.
void CostumeInfoCtr::ShowWear() {
    const bool isWorn = IsWorn();
    goWorn->SetActive(isWorn);
    buttonWear->object().SetActive(IsOwned());
    buttonWear->ShowEnabled(!isWorn);
    buttonWear->label().SetText(Message::GetMessage(isWorn ? "GEAR_WORN" : "GEAR_WEAR"));
}

bool CostumeInfoCtr::CanEnhanceWith(int item) const {
    if (!IsOwned() || level >= costumeMaxLevel) return false;
    // A costume is raised either with raid coins alone or with both elixirs. If its upgrade item
    // is the raid coin, only that way gives true == true; otherwise both elixirs give false ==
    // false and the raid coin is refused.
    return (item == Item::RaidCoin) == (r_costume->costume_upgrade_id_1 == Item::RaidCoin);
}

LevelOffer CostumeInfoCtr::Offer(const LevelUpWay& way, int step) {
    // Keeps the offer from passing the maximum: with a step of 100 and 30 levels left, at most 30
    // are offered. CostInfoUpdate asks only below the maximum, so at least one level is left.
    const int maxLevels = std::min(step, costumeMaxLevel - level);
    return way.item == Item::HighElixir ? HighElixirOffer(way.Balance(), maxLevels)
                                        : PricedOffer(prices, way.Balance(), maxLevels);
}

void CostumeInfoCtr::CostInfoUpdate(int step) {
    if (!IsOwned())
        buttonBuy->Show(Message::GetMessage("EQUIP_BUY"), Num::MarkNum(r_costume->costume_amount),
                        CanPay(r_costume->item_id, r_costume->costume_amount));
    for (LevelUpWay& way : ways) {
        // The button of such a way is hidden by InfoUpdate, so its old offer does no harm.
        if (!CanEnhanceWith(way.item)) continue;
        way.offer = Offer(way, step);
        way.button->Show(Message::GetMessage("COSTUME_ENHANCE", {std::to_string(way.offer.levels)}),
                         "x" + Num::MarkNum(way.offer.price), way.IsPayable());
    }
}

// CostumeCtr listens for this event and opens the preview with the costume passed along.
void CostumeInfoCtr::ClickView() { Post(COSTUME_POPUP_OPEN, this, {r_costume}); }

// ---- purchase and wearing

void CostumeInfoCtr::BuyCostume(Object* button) {
    const int price = r_costume->costume_amount;
    if (!CanPay(r_costume->item_id, price)) return;
    SoundManager::Click();
    // Price and costume are captured, because the row may be given another costume while the
    // question is open. The remaining balance is worked out only after the yes, from what the
    // player has then.
    const auto buy = [this, price, costume = r_costume](Object*) {
        const auto bought = [this, costume](int result) { BuyResult(result, *costume); };
        DataUpdateManager::Ins().BuyCostume(costume->costume_id, BalanceWithout(costume->item_id, price),
                                            BlockClicksUntil(this, bought));
    };
    PopupManager::Action yes = DisableButtonUntil(*button, this, buy);
    if (r_costume->item_id == Item::RaidCoin)
        ConfirmRaidCoins("BUY_COSTUME", "COSTUME_BUY_RAID_COIN", *r_costume, price, std::move(yes));
    else
        ConfirmPurchase(r_costume->costume_name_tk, price, std::move(yes));
}

void CostumeInfoCtr::BuyResult(int result, const Model::r_costume& costume) {
    if (result != 1) return;
    // A purchase with raid coins spends no diamonds, so it is left out of that event.
    if (costume.item_id != Item::RaidCoin) PostDiaSpent(this, costume.costume_amount);
    // A purchase shares the event of an enhancement, since both change the owned levels and thus
    // need new rows and options.
    Post(COSTUME_ENHANCE, this, {costume.frame_effect});
}

void CostumeInfoCtr::CostumeWear(Object* button) {
    // Another costume of the same design counts as worn too, so no request is sent for it.
    if (IsWorn()) return;
    SoundManager::Click();
    DataUpdateManager::Ins().CostumeWear(r_costume->costume_id,
                                         DisableButtonUntil(*button, this, &CostumeInfoCtr::WearResult));
}

void CostumeInfoCtr::WearResult(int result) {
    // All rows are redrawn on this event, so the costume worn before loses its mark as well.
    if (result == 1) Post(COSTUME_WEAR, this);
}

// ---- enhancement. `way` is a copy, since income may change what the button offers meanwhile.

void CostumeInfoCtr::ClickEnhance(LevelUpWay way) {
    const BigInteger& price = way.offer.price;
    if (way.item == Item::RaidCoin) SoundManager::Click(); // whether or not there are enough
    if (!way.IsPayable()) return;
    // Elixir is spent at once; high elixir and raid coins are confirmed first.
    if (way.item == Item::Elixir) {
        SoundManager::Click();
        return CostumeEnhance(way, level);
    }

    // Keeps the level at which the offer was made. If the row is redrawn while the question is
    // open, `level` may differ, but the request still names the level that the price belongs to.
    const auto enhance = [this, way, from = level](Object*) { CostumeEnhance(way, from); };
    PopupManager::Action yes = DisableButtonUntil(way.button->object(), this, enhance);
    if (way.item == Item::HighElixir)
        return ConfirmHighElixir(r_costume->costume_name_tk, price, std::move(yes));
    ConfirmRaidCoins("COMMON_ENHANCE", "CONFIRM_USE_RAID_COIN", *r_costume, price, std::move(yes));
}

void CostumeInfoCtr::CostumeEnhance(const LevelUpWay& way, int fromLevel) {
    // Checked again, because the balance may have fallen while the question was open.
    if (!way.IsPayable()) return;
    const auto finish = [this, way](int result) {
        if (result == 1) CostumeEnhanceResult(way);
    };
    DataUpdateManager::Ins().CostumeEnhance(r_costume->costume_id, fromLevel, way.offer.levels, way.item,
                                            BalanceWithout(way.item, way.offer.price),
                                            BlockClicksUntil(this, finish));
}

void CostumeInfoCtr::CostumeEnhanceResult(const LevelUpWay& way) {
    sparks.Fly(object(), way.button->object(), spriteCostume->object().WorldPosition(),
               AimedSparks::ForLevels(way.offer.levels));
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT);

    // Raid coins have no such events here; for them the event at the end does the redrawing.
    if (way.item != Item::RaidCoin) {
        const bool isHigh = way.item == Item::HighElixir;
        Post(isHigh ? GET_HIGH_ELIXIR : GET_ELIXIR, this);
        Post(isHigh ? CONSUM_HIGH_ELIXIR_EFFECT : CONSUM_ELIXIR_EFFECT, this, {way.offer.price});
    }
    // Comes for each way of paying: CostumeCtr then reads the new level, sets new prices and
    // offers, and applies the new options.
    Post(COSTUME_ENHANCE, this);
}
