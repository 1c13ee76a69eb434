/*
 * Shows an artifact's stat and sells it further levels, with a separate offer for each of the two
 * ways to pay. An event from the artifact's row brings the record, Refresh works out both offers
 * from the level, the chosen batch and the balance, and a tap leads through a confirmation to the
 * server. The reply is announced by events before Refresh makes new offers. A mere change of
 * balance redraws the offers but doesn't replace them.
 */
#include "gear/artifact/ArtifactLevelUpCtr.h"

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
    Bind(ways[WithElixir].button, "ElixerButton");
    Bind(ways[WithElixir].maxMark, "MaxElixir");
    Bind(ways[WithHighElixir].button, "HighElixerButton");
    Bind(ways[WithHighElixir].maxMark, "MaxHighElixir");
    for (LevelUpWay& way : ways)
        SetClick(way.button->object(), {this, [this, &way](Object*) { ClickUp(way); }});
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
    // The record has to be set before Refresh, which reads it without a check.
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
    for (LevelUpWay& way : ways) CostInfoUpdate(way);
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

void ArtifactLevelUpCtr::CostInfoUpdate(LevelUpWay& way) {
    // At the highest level no offer is made, as ArtifactOffer needs at least one level to price.
    // ShowOffer leaves a way alone while its mark is active, so the old offer isn't drawn.
    const bool isMax = ArtifactLevelsLeft(*p_artifact) <= 0;
    way.ShowMax(isMax);
    if (!isMax) way.offer = ArtifactOffer(*p_artifact, way.type, levelUpAble, way.Balance());
    ShowOffer(way);
}

void ArtifactLevelUpCtr::ShowOffer(const LevelUpWay& way) {
    if (way.maxMark->Active()) return;
    const auto& [levels, price] = way.offer;
    const std::string gain = ArtifactGainText(ArtifactOption(*p_artifact), ArtifactGain(*p_artifact, levels));
    // An offer of ten levels ends in "(+10)", after the gain of those ten together.
    way.button->Show(" " + gain + "(+" + std::to_string(levels) + ")", Num::MarkNum(price), CanBuy(way));
}

// ---- level-up

bool ArtifactLevelUpCtr::CanBuy(const LevelUpWay& way) const {
    return ArtifactLevelsLeft(*p_artifact) > 0 && way.IsPayable();
}

void ArtifactLevelUpCtr::ClickUp(LevelUpWay way) {
    if (!CanBuy(way)) return;
    // The copy of `way` holds the player to the levels and the price that were confirmed, even if
    // Refresh makes another offer meanwhile. CanBuy is asked again because the balance or the
    // level may have changed since the tap.
    const auto yes = [this, way](Object*) {
        if (CanBuy(way)) LevelUp(way);
    };
    ConfirmLevelUp(way, OwnedStep(*p_artifact).artifact_name_tk,
                   DisableButtonUntil(way.button->object(), this, yes));
}

void ArtifactLevelUpCtr::LevelUp(const LevelUpWay& way) {
    const auto& [levels, price] = way.offer;
    // For elixir the server is told the balance before and after, for high elixir the price.
    const BigInteger before = way.type == WithElixir ? way.Balance() : 0;
    // With 1000 elixir and a price of 300 the server gets 1000, 700 and a high elixir price of 0;
    // for high elixir at 300 it gets 0, 0 and 300.
    const BigInteger after = way.type == WithElixir ? before - price : 0;
    const int highElixir = way.type == WithHighElixir ? int(price) : 0;
    // Captured by value, as the reply comes after this call has returned.
    const auto finish = [this, way](int result) { LevelUpFinish(result, way); };
    DataUpdateManager::Ins().ArtifactLevelUp(p_artifact->artifact_id, way.type, levels, before, after,
                                             highElixir, p_artifact->artifact_level,
                                             BlockClicksUntil(this, finish));
}

void ArtifactLevelUpCtr::LevelUpFinish(int result, const LevelUpWay& way) {
    if (result == 1 && way.type == WithElixir) Post(CONSUM_ELIXIR_EFFECT, this, {way.offer.price});
    Post(JEWEL_RESOURCE_REFRESH, this);
    // Sent after a failure too. The artifact's row answers it by redrawing and by having the stats
    // recomputed.
    Post(ARTIFACT_LEVELUP_RESULT, this, {p_artifact->artifact_id});
    if (result == 1) levelupEffect->Play();
    Refresh();
}
