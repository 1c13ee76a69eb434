/*
 * Runs the popup that raises one piece of ancient equipment for elixir or high elixir. Opening a
 * piece or choosing a tab leads to Refresh, which makes an offer for each way to pay and has
 * CheckCost write it on the button. A click goes through ClickUp and ConfirmLevelUp to LevelUp,
 * which sends the request; LevelUpFinish takes the reply, refreshes the popup and posts an event
 * if the piece's level has changed.
 */
#include "gear/ancient/AncientEquipLevelupCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(AncientEquipLevelupCtr);

void AncientEquipLevelupCtr::OnCreate() {
    Bind(labelTitle, "TitleBG/Label");
    Bind(spriteIcon, "InnerBG/ItemBG/Sprite");
    Bind(labelLevel, "InnerBG/ItemBG/Level");
    Bind(spriteHave, "InnerBG/HaveBG/Icon");
    Bind(labelHave, "InnerBG/HaveBG/Label");
    BindWay(ways[WithElixir], "Elixer");
    BindWay(ways[WithHighElixir], "HighElixer");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    tabs.Bind(*this, {"OneButton", "TenButton"}, TabRow::popupLook,
              {this, &AncientEquipLevelupCtr::ClickTap});
    tabs.Select(0);
}

void AncientEquipLevelupCtr::BindWay(LevelUpWay& way, const std::string& name) {
    Bind(way.button, name + "Button/" + name + "Button");
    Bind(way.maxMark, name + "Button/Max");
    // The handler keeps a reference to `way`, so this has to be an element of the member `ways`,
    // not a temporary.
    SetClick(way.button->object(), {this, [this, &way](Object*) { ClickUp(way); }});
}

void AncientEquipLevelupCtr::Init() {
    EventManager::Ins().AddListener({ANCIENT_EQUIP_LEVELUP_RESOURCE_UPDATE, GET_ITEM},
                                    {this, &AncientEquipLevelupCtr::OnBalance});
}

void AncientEquipLevelupCtr::OpenPiece(std::shared_ptr<Model::r_ancient_equip> piece) {
    r_ancient_equip = std::move(piece);
    Refresh();
    SoundManager::Click();
    Open();
}

void AncientEquipLevelupCtr::ClickTap(int tab) {
    // In the order of the tabs bound in OnCreate: the first asks for one level, the second for up
    // to ten.
    constexpr int batches[] = {1, 10};
    nextLevelUp = batches[tab];
    Refresh();
}

// ---- what is shown

void AncientEquipLevelupCtr::Refresh() {
    const Model::r_ancient_equip& piece = *r_ancient_equip;
    const auto own = OwnedPiece(piece.ancient_equip_id);
    labelTitle->SetText(Message::GetMessage(AncientSet(piece.ancient_equip_set_id)->tk));
    spriteIcon->SetSprite(std::to_string(piece.ancient_equip_id));
    spriteHave->SetSprite(spriteIcon->SpriteName());
    labelLevel->SetText(Message::GetMessage("TREASURE_LEVEL", {std::to_string(own->enhance_lv)}));
    labelHave->SetText(Num::Grouped(std::to_string(own->amount)));
    const bool isMax = own->enhance_lv >= piece.upgrade_max;
    // The items are set before the loop, because Balance looks up the amount of way.item.
    ways[WithElixir].item = piece.cost_num_1;
    ways[WithHighElixir].item = piece.cost_num_2;
    for (LevelUpWay& way : ways) {
        way.offer = AncientOffer(piece, *own, way.type, nextLevelUp, way.Balance());
        way.ShowMax(isMax);
        CheckCost(way);
    }
}

/// Shows which prices the player can pay now, but keeps the offers,
/// so that they don't change under the finger.
void AncientEquipLevelupCtr::OnBalance() {
    if (!Showing()) return;
    // An offer of 3 levels stays at 3 even if the new balance would pay for 10; only the next
    // Refresh makes a new one.
    for (const LevelUpWay& way : ways) CheckCost(way);
}

void AncientEquipLevelupCtr::CheckCost(const LevelUpWay& way) {
    // The gain is for all levels offered: at a combat power of 50 for each, an offer of 3 levels
    // counts 150 and ends in "(3)".
    std::vector<int> combat = Num::Rearrangement(float(r_ancient_equip->combat_power * way.offer.levels));
    way.button->Show("+" + Num::MarkNum(combat, true) + "(" + std::to_string(way.offer.levels) + ")",
                     Num::MarkNum(way.offer.price), way.IsPayable(), HasCopies());
}

/// Whether the copies suffice for one level. More levels are offered only
/// if the copies suffice for all of them.
bool AncientEquipLevelupCtr::HasCopies() const {
    return OwnedPiece(r_ancient_equip->ancient_equip_id)->amount >= r_ancient_equip->upgrade_count;
}

// ---- level-up

void AncientEquipLevelupCtr::ClickUp(const LevelUpWay& way) {
    // Checks the balance of this moment against the offer, which may have been made at an earlier
    // one.
    if (!HasCopies() || !way.IsPayable()) return;
    // Remembers the piece and its level at the click. The level-up then goes to this piece even if
    // the popup shows another by the time of the answer.
    const Order order{r_ancient_equip, OwnedPiece(r_ancient_equip->ancient_equip_id)->enhance_lv, way};
    const auto yes = [this, order](Object*) { LevelUp(order); };
    ConfirmLevelUp(way, order.piece->tk, DisableButtonUntil(way.button->object(), this, yes));
}

void AncientEquipLevelupCtr::LevelUp(const Order& order) {
    const LevelUpWay& way = order.way;
    // The balance may have fallen while the question was open.
    if (!way.IsPayable()) return;
    const int id = order.piece->ancient_equip_id;
    const auto finish = [this, order](int result, int) { LevelUpFinish(result, order); };
    // The level sent is read at this moment, whereas order.level stays that of the click, for
    // LevelUpFinish to compare with.
    DataUpdateManager::Ins().AncientEquipLevelUp(
        id, way.type, way.offer.levels, BalanceWithout(way.item, way.offer.price), OwnedPiece(id)->enhance_lv,
        DisableButtonUntil(way.button->object(), this, finish));
}

void AncientEquipLevelupCtr::LevelUpFinish(int result, const Order& order) {
    if (result == 1) EnhanceEffectPlay(order);
    if (result == 1 && order.way.type == WithElixir)
        Post(CONSUM_ELIXIR_EFFECT, this, {order.way.offer.price});
    // Done after a refusal, too: level, copies and balance may have changed, and the offers depend
    // on them.
    Refresh();
    // The reply to a refusal may bring a higher level, too: that of an earlier request whose answer was lost.
    if (OwnedPiece(order.piece->ancient_equip_id)->enhance_lv != order.level)
        Post(ANCIENT_EQUIP_POWER_REFRESH, this, {order.piece});
}

void AncientEquipLevelupCtr::EnhanceEffectPlay(const Order& order) {
    // The sparks are aimed at the icon in the popup, so they are left out if it's closed or shows
    // another piece by now.
    if (!Showing() || order.piece != r_ancient_equip) return;
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT);
    enhanceEffect.Fly(object(), order.way.button->object(), spriteIcon->object().WorldPosition(),
                      AimedSparks::ForLevels(order.way.offer.levels));
}
