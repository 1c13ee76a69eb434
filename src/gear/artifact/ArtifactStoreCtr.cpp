/*
 * Sells copies of artifacts from a fixed set of slots, after a question. A row posts its slot when
 * its button is tapped, the store hands that to the confirm popup, and the popup sends the
 * purchase to the server. The reply is spread as ARTIFACT_STORE_REFRESH, which redraws the rows
 * here and the owned list on the artifacts' tab. Rows keep just an artifact id and look their slot
 * up again at each use.
 */
#include "gear/artifact/ArtifactStoreCtr.h"

#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "gear/artifact/ArtifactRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ArtifactStoreItemCtr);
COMPONENT(ArtifactStoreConfirmCtr);
COMPONENT(ArtifactStoreCtr);

static std::shared_ptr<Model::p_artifact_store> StoreSlot(int artifact_id) {
    return FindOne(Data().p_artifact_store_list, &Model::p_artifact_store::artifact_id, artifact_id);
}

static int CopiesLeft(const Model::p_artifact_store& slot) {
    // With a target of 5 and 2 bought, 3 are left; the count stays at 0 if more than the target
    // were bought.
    return std::max(slot.target_amount - slot.current_amount, 0);
}

static int CopyPrice(const Model::p_artifact_store& slot) {
    // The first copy of a slot is free: at a unit_cost of 50 it costs 0, and each later one 50.
    return slot.current_amount == 0 ? 0 : slot.unit_cost;
}

static bool IsCopyPayable(const Model::p_artifact_store& slot) { return CanPay(Item::Dia, CopyPrice(slot)); }

static std::string StoreArtifactName(int artifact_id) {
    // The store shows artifacts at step 0, whose row has to exist, as it is read without a check.
    return Message::GetMessage(ArtifactStep(artifact_id, 0)->artifact_name_tk);
}

// ---- a slot

void ArtifactStoreItemCtr::OnCreate() {
    Bind(box, "ArtifactBG");
    Bind(artifact_name, "Name");
    Bind(artifact_buy_count, "CountBG/Label");
    Bind(buy_button, "BuyButton");
    BindClickWithSound(this, "BuyButton", &ArtifactStoreItemCtr::Buy);
}

void ArtifactStoreItemCtr::Init(int id) {
    // An id of 0 marks a row that was never set up, so one that gets an id again doesn't register
    // twice.
    if (artifact_id == 0)
        EventManager::Ins().AddListener(ARTIFACT_STORE_BTN_REFRESH,
                                        {this, &ArtifactStoreItemCtr::SetButtonUI});
    artifact_id = id;
}

void ArtifactStoreItemCtr::SetData() {
    const auto slot = StoreSlot(artifact_id);
    box->Show(artifact_id, 0);
    artifact_name->SetText(StoreArtifactName(artifact_id));
    artifact_buy_count->SetText(Message::GetMessage(
        "ARTIFACT_BUY_COUNT", {std::to_string(CopiesLeft(*slot)), std::to_string(slot->target_amount)}));
    SetButtonUI();
    // Goes by the slot's sold_out flag and not by the copies left. The store reads this active
    // state to tell whether everything is sold out.
    object().SetActive(slot->sold_out != 1);
}

// Kept apart from SetData because a new balance changes just the button, with no need to lay out
// the list again.
void ArtifactStoreItemCtr::SetButtonUI() {
    const auto slot = StoreSlot(artifact_id);
    buy_button->Show(Message::GetMessage("EQUIP_BUY"), std::to_string(CopyPrice(*slot)),
                     IsCopyPayable(*slot));
}

void ArtifactStoreItemCtr::Buy() {
    const auto slot = StoreSlot(artifact_id);
    // Checked again at the tap, whatever the button shows.
    if (IsCopyPayable(*slot) && CopiesLeft(*slot) > 0) Post(ARTIFACT_STORE_CLICK_BUY, this, {slot});
}

// ---- the question

void ArtifactStoreConfirmCtr::OnCreate() {
    Bind(box, "Popup/ArtifactBG");
    Bind(confirm_message, "Popup/Txt");
    Bind(buy_button, "Popup/BuyBtn");
    BindClickWithSound(this, "Popup/BuyBtn", &ArtifactStoreConfirmCtr::Buy);
    BindClick(this, "Popup/CloseBtn", &ArtifactStoreConfirmCtr::ClickClose);
}

void ArtifactStoreConfirmCtr::Ask(const Model::p_artifact_store& slot) {
    // Kept for Buy, which sends just the id; the price shown here isn't part of the request.
    artifact_id = slot.artifact_id;
    box->Show(artifact_id, 0);
    confirm_message->SetText(Message::GetMessage("FROGSHOP_SHOP_MESSAGE", {StoreArtifactName(artifact_id)}));
    buy_button->Show(Item::Dia, CopyPrice(slot), std::to_string(CopyPrice(slot)));
    Open();
}

void ArtifactStoreConfirmCtr::Buy(Object* button) {
    DataUpdateManager::Ins().BuyArtifactStore(
        artifact_id, DisableButtonUntil(*button, this, &ArtifactStoreConfirmCtr::OnBought));
}

void ArtifactStoreConfirmCtr::OnBought(int result) {
    // The popup closes and the rows are redrawn whatever the result; the message comes only after
    // a success.
    Close();
    Post(ARTIFACT_STORE_REFRESH, this);
    if (result == 1) ShowMessage("BUY_END_TXT");
}

// ---- the store

void ArtifactStoreCtr::OnCreate() {
    Bind(scrollView, "ScrollView");
    Bind(grid, "ScrollView/Grid");
    Bind(goEndShopIcon, "EndShopIcon");
    BindClick(this, "CloseButton", &ArtifactStoreCtr::ClickClose);
    // The question is a sibling of the store in the object tree, not a child, so it is looked for
    // from the parent.
    artifactStoreConfirmCtr =
        object().Parent()->Find("ArtifactStoreConfirmPopup")->Get<ArtifactStoreConfirmCtr>();
}

void ArtifactStoreCtr::Init() {
    EventManager& events = EventManager::Ins();
    events.AddListener(GET_DIA, {this, &ArtifactStoreCtr::OnDia});
    events.AddListener(ARTIFACT_STORE_CLICK_BUY, {this, &ArtifactStoreCtr::OnClickBuy});
    events.AddListener(ARTIFACT_STORE_REFRESH, {this, &ArtifactStoreCtr::Refresh});
    events.AddListener(NEW_DAY, {this, &ArtifactStoreCtr::OnNewDay});
}

void ArtifactStoreCtr::Open() {
    const auto& slots = Data().p_artifact_store_list; // their number never changes
    rows = MakeRows<ArtifactStoreItemCtr>(grid->object(), slots.size());
    // The ids have to be set before Refresh, as SetData finds each slot by them.
    for (size_t i = 0; i < slots.size(); ++i) rows[i]->Init(slots[i]->artifact_id);
    Refresh();
    PopupCtr::Open();
}

void ArtifactStoreCtr::OnNewDay() {
    if (!Showing()) return;
    // A question left open could show yesterday's slot and price, so it is closed before the rows
    // are set up anew.
    artifactStoreConfirmCtr->Close();
    Open();
}

void ArtifactStoreCtr::Refresh() {
    for (const auto& row : rows) row->SetData();
    // Has to follow SetData, which decides which rows are active. The icon appears when none is
    // left, which also holds for an empty list.
    goEndShopIcon->SetActive(
        std::ranges::none_of(rows, [](const auto& row) { return row->object().Active(); }));
    grid->Reposition();
    scrollView->Reset();
}

void ArtifactStoreCtr::OnDia() {
    // Passes a change of balance on to the rows, which then redraw their buttons; a hidden store
    // does that in Open.
    if (Showing()) Post(ARTIFACT_STORE_BTN_REFRESH, this);
}

void ArtifactStoreCtr::OnClickBuy(EVENT_TYPE, Component*, const Parameters& parameters) {
    artifactStoreConfirmCtr->Ask(*parameters[0].Record<Model::p_artifact_store>());
}
