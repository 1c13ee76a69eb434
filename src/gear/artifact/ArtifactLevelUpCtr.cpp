#include "gear/artifact/ArtifactLevelUpCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ArtifactLevelUpCtr);

void ArtifactLevelUpCtr::OnCreate() {
    Bind(labelName, "TitleBG/Label");
    Bind(box, "InnerBG/ItemBG");
    Bind(labelLevel, "InnerBG/ItemBG/Level");
    Bind(levelupEffect, "InnerBG/LevelUpEffect");
    Bind(labelBeforeValue, "EffectValue/Before/Label");
    ways[WithElixir].item = Item::Elixir;
    Bind(ways[WithElixir].button, "ElixerButton");
    Bind(ways[WithElixir].maxMark, "MaxElixir");
    ways[WithHighElixir].item = Item::HighElixir;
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

/// Shows which prices the player can pay now, but keeps the offers,
/// so that they don't change under the finger.
void ArtifactLevelUpCtr::OnBalance() {
    if (!Showing()) return;
    for (const LevelUpWay& way : ways) ShowOffer(way);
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
    if (!isMax) way.offer = ArtifactOffer(*p_artifact, type, levelUpAble, way.Balance());
    ShowOffer(way);
}

void ArtifactLevelUpCtr::ShowOffer(const LevelUpWay& way) {
    if (way.maxMark->Active()) return;
    const auto& [levels, price] = way.offer;
    const std::string gain = ArtifactGainText(ArtifactOption(*p_artifact), ArtifactGain(*p_artifact, levels));
    way.button->Show(" " + gain + "(+" + std::to_string(levels) + ")", Num::MarkNum(price), CanBuy(way));
}

// ---- level-up

bool ArtifactLevelUpCtr::CanBuy(const LevelUpWay& way) const {
    return ArtifactLevelsLeft(*p_artifact) > 0 && way.IsPayable();
}

void ArtifactLevelUpCtr::ClickUp(LevelUpType type) {
    const LevelUpWay& way = ways[type];
    if (!CanBuy(way)) return;
    const auto yes = [this, type, way](Object*) {
        if (CanBuy(way)) LevelUp(type, way);
    };
    ConfirmLevelUp(type, OwnedStep(*p_artifact).artifact_name_tk, way.offer.price,
                   DisableButtonUntil(way.button->object(), this, yes));
}

void ArtifactLevelUpCtr::LevelUp(LevelUpType type, const LevelUpWay& way) {
    const auto& [levels, price] = way.offer;
    // For elixir the server is told the balance before and after, for high elixir the price.
    const BigInteger before = type == WithElixir ? way.Balance() : 0;
    const BigInteger after = type == WithElixir ? before - price : 0;
    const int highElixir = type == WithHighElixir ? int(price) : 0;
    const auto finish = [this, type, price](int result) { LevelUpFinish(result, type, price); };
    DataUpdateManager::Ins().ArtifactLevelUp(p_artifact->artifact_id, type, levels, before, after, highElixir,
                                             p_artifact->artifact_level, BlockClicksUntil(this, finish));
}

void ArtifactLevelUpCtr::LevelUpFinish(int result, LevelUpType type, const BigInteger& price) {
    if (result == 1 && type == WithElixir) Post(CONSUM_ELIXIR_EFFECT, this, {price});
    Post(JEWEL_RESOURCE_REFRESH, this);
    Post(ARTIFACT_LEVELUP_RESULT, this, {p_artifact->artifact_id});
    if (result == 1) levelupEffect->Play();
    Refresh();
}
