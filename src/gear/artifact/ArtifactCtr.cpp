/*
 * Fills the artifacts' tab and keeps the player's stats in step with what is owned. Init has to
 * follow OnCreate, since it uses the bound widgets; Open then shows either the lock or the list. A
 * purchase goes to the server and returns to BuyArtifactResult, which redraws the list and posts
 * ARTIFACT_OPTION_UPDATE. The tab listens to that event itself, works the stats out anew and then
 * announces ARTIFACT_CAL_COMPLETE.
 */
#include "gear/artifact/ArtifactCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "gear/artifact/ArtifactInfoCtr.h"
#include "gear/artifact/ArtifactRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ArtifactCtr);

static constexpr int artifactsFromLevel = 200;

void ArtifactCtr::OnCreate() {
    Bind(goLock, "Lock");
    Bind(labelLock, "Lock/Label");
    Bind(goBottom, "Bottom");
    Bind(goEmpty, "Bottom/Empty");
    Bind(labelCount, "Bottom/JewelBG/JewelCount");
    Bind(buyButton, "Bottom/JewelBG/BuyButton");
    Bind(scrollView, "Bottom/ScrollView");
    Bind(table, "Bottom/ScrollView/Grid");
    Bind(getEffect, "ArtifactGetEffect");
    Bind(artifactLevelUpCtr, "LevelUp");
    Bind(artifactAdvanceUpCtr, "AdvanceUp");
    Bind(artifactChangePopupCtr, "ArtifactChangePopup");
    Bind(artifactStoreCtr, "Store");
    BindClickWithSound(this, "Bottom/JewelBG/ChangeButton", &ArtifactCtr::ClickChangeBtn);
    BindClickWithSound(this, "Bottom/JewelBG/StoreButton", &ArtifactCtr::ClickArtifactStore);
}

void ArtifactCtr::Init() {
    // The exchange popup is left out, as its class declares no Init of its own.
    for (const WeakRef<ScreenCtr>& popup : {artifactLevelUpCtr, artifactAdvanceUpCtr, artifactStoreCtr})
        popup->Init();
    buyButton->SetOffer("ARTIFACT", artifactPrice, {this, &ArtifactCtr::BuyArtifact});
    EventManager& events = EventManager::Ins();
    events.AddListener(ARTIFACT_OPTION_UPDATE, {this, &ArtifactCtr::OptionInfoUpdate});
    events.AddListener({ARTIFACT_CHANGE_RESULT, ARTIFACT_STORE_REFRESH},
                       {this, &ArtifactCtr::SetItemScrollView});
    // Worked out here as well, so that the stats count the artifacts even if the tab is never
    // opened.
    ArtifactOptionCal();
}

void ArtifactCtr::Open() {
    const bool isLocked = Data().p_account->player_level < artifactsFromLevel;
    labelLock->SetText(Message::GetMessage("PLAYER_LEVEL_CONDTIOIN", {std::to_string(artifactsFromLevel)}));
    goLock->SetActive(isLocked);
    goBottom->SetActive(!isLocked);
    if (!isLocked) SetItemScrollView();
    ScreenCtr::Open();
}

void ArtifactCtr::SetItemScrollView() {
    const auto& owned = Data().p_artifact_list;
    labelCount->SetText(std::to_string(owned.size()) + "/" + std::to_string(ArtifactIds().size()));
    goEmpty->SetActive(owned.empty());
    const auto rows = ShowRows<ArtifactInfoCtr>(*table, owned.size());
    auto row = rows.begin();
    // ShowRows has to hand back a row for each owned artifact, as the iterator moves on unchecked.
    for (const auto& [id, own] : owned) (*row++)->Init(own);
    scrollView->Reset();
}

void ArtifactCtr::OptionInfoUpdate(EVENT_TYPE, Component*, const Parameters& parameters) {
    // The option list is refilled before the event goes out, so that its listeners read the new
    // values.
    ArtifactOptionCal();
    Post(ARTIFACT_CAL_COMPLETE, this, {parameters[0]});
}

void ArtifactCtr::ClickChangeBtn() { artifactChangePopupCtr->Open(); }

void ArtifactCtr::ClickArtifactStore() { artifactStoreCtr->Open(); }

// ---- purchase

void ArtifactCtr::BuyArtifact() {
    DataUpdateManager::Ins().BuyArtifact(BlockClicksUntil(this, &ArtifactCtr::BuyArtifactResult));
}

void ArtifactCtr::BuyArtifactResult(int result, std::shared_ptr<Model::p_artifact> bought) {
    // Posted for a failed purchase too. An open store answers by checking anew which copies can be
    // paid.
    Post(GET_DIA, this);
    if (result != 1) return;
    Post(CONSUM_DIA_EFFECT, this, {artifactPrice});
    SetItemScrollView();
    // A success can come without a record: the list is redrawn, but there is nothing to reveal.
    if (!bought) return;

    const Model::r_artifact& step = OwnedStep(*bought);
    getEffect->Reveal(step.artifact_id, step.artifact_name_tk);
    Post(ARTIFACT_OPTION_UPDATE, this, {step.hold_effect});
}
