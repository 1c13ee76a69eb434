#include "gear/artifact/ArtifactLevelUpCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ArtifactLevelUpCtr);

static BigInteger BalanceFor(LevelUpType type) {
    return Data().GetMarkItemAmount(type == WithElixir ? Item::Elixir : Item::HighElixir);
}

void ArtifactLevelUpCtr::OnCreate() {
    Bind(labelName, "TitleBG/Label");
    Bind(box, "InnerBG/ItemBG");
    Bind(labelLevel, "InnerBG/ItemBG/Level");
    Bind(levelupEffect, "InnerBG/LevelUpEffect");
    Bind(labelBeforeValue, "EffectValue/Before/Label");
    Bind(ways[WithElixir].button, "ElixerButton");
    Bind(ways[WithElixir].maxMark, "MaxElixir");
    Bind(ways[WithHighElixir].button, "HighElixerButton");
    Bind(ways[WithHighElixir].maxMark, "MaxHighElixir");
    for (const LevelUpType type : {WithElixir, WithHighElixir})
        SetClick(ways[type].button->object(), {this, [this, type](Object*) { ClickUp(type); }});
    BindClick(this, "CloseButton", &ArtifactLevelUpCtr::ClickClose);
    tabs.Bind(*this, {"OneButton", "TenButton", "HundredButton"}, TabRow::gearLook,
              {this, &ArtifactLevelUpCtr::TabClick});
    tabs.Select(0);
}

void ArtifactLevelUpCtr::Init() {
    EventManager::Ins().AddListener(ARTIFACT_ENHANCE_POPUP_OPEN, {this, &ArtifactLevelUpCtr::OnOpen});
    EventManager::Ins().AddListener({GET_ELIXIR, GET_ITEM}, {this, &ArtifactLevelUpCtr::OnBalance});
}

void ArtifactLevelUpCtr::OnOpen(EVENT_TYPE, Component*, const Parameters& parameters) {
    p_artifact = parameters[0].Record<Model::p_artifact>();
    Refresh();
    Open();
}

/// Shows which prices the player can pay now, but keeps the offers, so that they don't change under the
/// finger.
void ArtifactLevelUpCtr::OnBalance() {
    if (!Showing()) return;
    ShowOffer(WithElixir);
    ShowOffer(WithHighElixir);
}

void ArtifactLevelUpCtr::TabClick(int tab) {
    constexpr int batches[] = {1, 10, 100};
    levelUpAble = batches[tab];
    Refresh();
}

// ---- what is shown

void ArtifactLevelUpCtr::Refresh() {
    InfoUpdate();
    CostInfoUpdate(WithElixir);
    CostInfoUpdate(WithHighElixir);
}

void ArtifactLevelUpCtr::InfoUpdate() {
    const Model::p_artifact& own = *p_artifact;
    const Model::r_option& option = ArtifactOption(own);
    labelName->SetText(Message::GetMessage(OwnedStep(own).artifact_name_tk));
    box->Show(own.artifact_id, own.artifact_upgrade);
    labelLevel->SetText("Lv." + std::to_string(own.artifact_level));
    labelBeforeValue->SetText(Message::GetMessage(option.option_text_tk) + " " +
                              ArtifactValueText(option, ArtifactValue(own)));
}

void ArtifactLevelUpCtr::CostInfoUpdate(LevelUpType type) {
    LevelUpWay& way = ways[type];
    const bool isMax = ArtifactLevelsLeft(*p_artifact) <= 0;
    way.ShowMax(isMax);
    if (!isMax) way.offer = ArtifactOffer(*p_artifact, type, levelUpAble, BalanceFor(type));
    ShowOffer(type);
}

void ArtifactLevelUpCtr::ShowOffer(LevelUpType type) {
    const auto& [offer, button, maxMark] = ways[type];
    if (maxMark->Active()) return;
    const std::string gain =
        ArtifactGainText(ArtifactOption(*p_artifact), ArtifactGain(*p_artifact, offer.levels));
    button->Show(" " + gain + "(+" + std::to_string(offer.levels) + ")", Num::MarkNum(offer.price),
                 CanBuy(type, offer));
}

// ---- level-up

bool ArtifactLevelUpCtr::CanBuy(LevelUpType type, const LevelOffer& offer) const {
    return ArtifactLevelsLeft(*p_artifact) > 0 && BalanceFor(type) >= offer.price;
}

void ArtifactLevelUpCtr::ClickUp(LevelUpType type) {
    const LevelUpWay& way = ways[type];
    if (!CanBuy(type, way.offer)) return;
    const auto yes = [this, type, offer = way.offer](Object*) {
        if (CanBuy(type, offer)) LevelUp(type, offer);
    };
    ConfirmLevelUp(type, OwnedStep(*p_artifact).artifact_name_tk, way.offer.price,
                   DisableButtonUntil(way.button->object(), this, yes));
}

void ArtifactLevelUpCtr::LevelUp(LevelUpType type, const LevelOffer& offer) {
    // For elixir the server is told the balance before and after, for high elixir the price.
    const BigInteger before = type == WithElixir ? BalanceFor(type) : 0;
    const BigInteger after = type == WithElixir ? before - offer.price : 0;
    const int highElixir = type == WithHighElixir ? int(offer.price) : 0;
    const auto finish = [this, type, offer](int result) { LevelUpFinish(result, type, offer); };
    DataUpdateManager::Ins().ArtifactLevelUp(p_artifact->artifact_id, type, offer.levels, before, after,
                                             highElixir, p_artifact->artifact_level,
                                             BlockClicksUntil(this, finish));
}

void ArtifactLevelUpCtr::LevelUpFinish(int result, LevelUpType type, const LevelOffer& offer) {
    if (result == 1 && type == WithElixir) Post(CONSUM_ELIXIR_EFFECT, this, {offer.price});
    Post(JEWEL_RESOURCE_REFRESH, this);
    Post(ARTIFACT_LEVELUP_RESULT, this, {p_artifact->artifact_id});
    if (result == 1) levelupEffect->Play();
    Refresh();
}
