#include "gear/artifact/ArtifactAdvanceUpCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "gear/artifact/ArtifactRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(ArtifactAdvanceUpCtr);

void ArtifactAdvanceUpCtr::OnCreate() {
    Bind(labelName, "TitleBG/Label");
    Bind(box, "InnerBG/ItemBG");
    Bind(labelLevel, "InnerBG/ItemBG/Level");
    Bind(goRarities, "InnerBG/SpriteAdvance");
    Bind(spriteBeforeRare, "InnerBG/SpriteAdvance/BeforeRare");
    Bind(spriteAfterRare, "InnerBG/SpriteAdvance/AfterRare");
    Bind(spriteLastRare, "InnerBG/LastRare");
    Bind(labelLevelCondition, "InnerBG/LabelLevelCondition");
    Bind(advanceEffects, "InnerBG/AdvanceEffect");
    Bind(info, "Info");
    Bind(goNext, "Info/Next");
    Bind(labelMaxLevel, "Info/MaxLevel/Label");
    Bind(labelAddEffect, "Info/Effect/Label");
    Bind(spriteCost1, "ArtifactBG/Icon");
    Bind(labelCost1, "ArtifactBG/Label");
    Bind(labelCost2, "HighElixerBG/Label");
    Bind(buttonAdvance, "AdvanceButton");
    Bind(goMaxAdvance, "MaxAdvance");
    BindClick(this, "AdvanceButton", &ArtifactAdvanceUpCtr::ArtifactAdvanceUp);
    BindClick(this, "CloseButton", &ArtifactAdvanceUpCtr::ClickClose);
}

void ArtifactAdvanceUpCtr::Init() {
    EventManager::Ins().AddListener(ARTIFACT_ADVANCE_POPUP_OPEN, {this, &ArtifactAdvanceUpCtr::OnOpen});
    EventManager::Ins().AddListener(GET_ITEM, {this, &ArtifactAdvanceUpCtr::Refresh});
}

void ArtifactAdvanceUpCtr::OnOpen(EVENT_TYPE, Component*, const Parameters& parameters) {
    p_artifact = parameters[0].Record<Model::p_artifact>();
    PlayerInfoUpdate();
    Open();
}

void ArtifactAdvanceUpCtr::ClickClose(Object* button) {
    if (!IsEffectPlay()) PopupCtr::ClickClose(button);
}

// ---- what is shown

void ArtifactAdvanceUpCtr::Refresh() {
    if (Showing()) ShowConditions();
}

void ArtifactAdvanceUpCtr::PlayerInfoUpdate() {
    const Model::r_artifact& step = OwnedStep(*p_artifact);
    labelName->SetText(Message::GetMessage(step.artifact_name_tk));
    labelLevel->SetText("Lv." + std::to_string(p_artifact->artifact_level));
    RareImgSetting(step.upgrade);
    ShowConditions();

    const auto next = NextStep(*p_artifact);
    goNext->SetActive(bool(next));
    info->Reposition();
    if (!next) {
        for (const WeakRef<Label>& label : {labelMaxLevel, labelAddEffect})
            label->SetText(Message::GetMessage("ARTIFACT_ADVANCE_MAX"));
        return;
    }
    const Model::r_option& option = ArtifactOption(*p_artifact);
    const int moreLevels = next->glowth_max_level - step.glowth_max_level;
    labelMaxLevel->SetText(Message::GetMessage("ENHANCE_MAX_OPEN", {std::to_string(moreLevels)}));
    labelAddEffect->SetText(Message::GetMessage(option.option_text_tk) + " " +
                            AdvanceBonusText(option, next->upgrade_effect_value));
}

void ArtifactAdvanceUpCtr::ShowConditions() {
    const auto next = NextStep(*p_artifact);
    const AdvanceConditions met = AdvanceConditionsOf(*p_artifact);
    const auto show = [&](Label& label, const std::string& text, bool isMet) {
        label.SetText(text);
        label.SetColor(Color::Hex(isMet || !next ? 0xffffff : 0xe94242));
    };
    spriteCost1->SetSprite(std::to_string(p_artifact->artifact_id));
    show(*labelCost1, ArtifactCopiesText(*p_artifact), met.copies);
    show(*labelCost2, BalanceText(Item::HighElixir), met.highElixir);
    labelLevelCondition->object().SetActive(bool(next));
    buttonAdvance->object().SetActive(bool(next));
    goMaxAdvance->SetActive(!next);
    if (!next) return;

    show(*labelLevelCondition,
         Message::GetMessage("ADVANCE_LEVEL_CONDITION", {std::to_string(next->user_level)}), met.level);
    buttonAdvance->Show(Message::GetMessage("RELICS_ADVANCE"), std::to_string(next->upgrade_cost),
                        met.highElixir, met.All());
    if (met.highElixir) buttonAdvance->ShowPriceEnabled();
}

void ArtifactAdvanceUpCtr::RareImgSetting(int upgrade) {
    box->Show(p_artifact->artifact_id, upgrade);
    const bool isLast = !ArtifactStep(p_artifact->artifact_id, upgrade + 1);
    goRarities->SetActive(!isLast);
    spriteLastRare->object().SetActive(isLast);
    for (const auto& badge : {spriteBeforeRare, spriteLastRare})
        badge->SetSprite(ArtifactBox::Badge(upgrade));
    spriteAfterRare->SetSprite(ArtifactBox::Badge(upgrade + 1));
}

// ---- the advance

bool ArtifactAdvanceUpCtr::CanAdvance() const {
    return !IsEffectPlay() && AdvanceConditionsOf(*p_artifact).All();
}

void ArtifactAdvanceUpCtr::ArtifactAdvanceUp(Object* button) {
    if (!CanAdvance()) return;
    SoundManager::Click();
    const auto next = NextStep(*p_artifact);
    ConfirmHighElixir(next->artifact_name_tk, next->upgrade_cost,
                      DisableButtonUntil(*button, this, &ArtifactAdvanceUpCtr::PremiumUp),
                      "CONFIRM_USE_HIGH_ELIXER2");
}

void ArtifactAdvanceUpCtr::PremiumUp() {
    if (!CanAdvance()) return;
    DataUpdateManager::Ins().ArtifactAdvanceUp(p_artifact->artifact_id,
                                               request.Until(this, &ArtifactAdvanceUpCtr::AdvanceFinish));
}

void ArtifactAdvanceUpCtr::AdvanceFinish(int result) {
    Post(ARTIFACT_ADVANCE_RESULT, this, {p_artifact->artifact_id});
    PlayerInfoUpdate();
    if (result == 1) effect = Start(PlayAdvanceEffect());
}

Routine ArtifactAdvanceUpCtr::PlayAdvanceEffect() {
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_SUCCESS);
    RareImgSetting(p_artifact->artifact_upgrade - 1);
    PlayArtifactFlash(*advanceEffects, p_artifact->artifact_upgrade);
    co_await Seconds(1.2);
    RareImgSetting(p_artifact->artifact_upgrade);
}
