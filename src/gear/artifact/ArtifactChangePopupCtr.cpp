#include "gear/artifact/ArtifactChangePopupCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "gear/artifact/ArtifactRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

#include <algorithm>

COMPONENT(ArtifactChangePopupCtr);

void ArtifactChangePopupCtr::OnCreate() {
    Bind(grid, "ScrollView/Grid");
    Bind(infoTxt, "InfoTxt");
    Bind(countTxt, "BotInfo/AmountObj/Count");
    Bind(changeBtn, "ChangeBtn");
    BindSide(CONSUME, "BotInfo/ConsumeObj");
    BindSide(REPLACE, "BotInfo/ReplaceObj");
    BindClick(this, "BotInfo/AmountObj/MinBtn", &ArtifactChangePopupCtr::ClickMinBtn);
    BindClick(this, "BotInfo/AmountObj/MinusBtn", &ArtifactChangePopupCtr::ClickMinusBtn);
    BindClick(this, "BotInfo/AmountObj/PlusBtn", &ArtifactChangePopupCtr::ClickPlusBtn);
    BindClick(this, "BotInfo/AmountObj/MaxBtn", &ArtifactChangePopupCtr::ClickMaxBtn);
    BindClick(this, "ChangeBtn", &ArtifactChangePopupCtr::ClickChangeBtn);
    BindClick(this, "Popup/CloseBtn", &ArtifactChangePopupCtr::ClickClose);
    tabs.Bind(*this, {"ConsumeTab", "ReplaceTab"}, TabRow::gearLook,
              {this, &ArtifactChangePopupCtr::ChooseTab}, SoundManager::Silent);
}

void ArtifactChangePopupCtr::BindSide(BtnState side, const std::string& path) {
    Bind(sides[side].slot, path + "/Item");
    Bind(sides[side].amount, path + "/Amount");
    Bind(sides[side].effects, path + "/Effect");
    SetClick(sides[side].slot->object(), {this, [this, side](Object*) { ChooseTab(side); }});
}

void ArtifactChangePopupCtr::Open() {
    ResetState();
    PopupCtr::Open();
}

void ArtifactChangePopupCtr::ResetState() {
    state = CONSUME;
    count = 1;
    for (const Side& side : sides) side.slot->SetData(0, false);
    Showlist();
    SetBottomCount();
    SetBtnState();
}

// ---- what is shown

/// Lists all artifacts, those with a lock last. Only the tab of the consumed artifact refuses locked ones.
void ArtifactChangePopupCtr::Showlist() {
    tabs.Select(state);
    infoTxt->SetText(Message::GetMessage(state == CONSUME ? "artifact_select_use" : "artifact_exchange_use"));
    const auto isAvailable = [this](int id) {
        return state == CONSUME ? ArtifactCopies(id) >= artifactsForOne : Data().p_artifact_list.Has(id);
    };
    std::vector<int> ids = ArtifactIds();
    std::ranges::stable_partition(ids, isAvailable);
    const auto cells = ShowRows<PF_ArtifactItemCtr>(*grid, ids.size());
    for (size_t i = 0; i < ids.size(); ++i) {
        cells[i]->SetData(ids[i], true);
        cells[i]->SetLock(!isAvailable(ids[i]));
        cells[i]->SetSelect(ids[i] == sides[state].Id());
        SetClick(cells[i]->object(), {this, &ArtifactChangePopupCtr::ClickItem});
    }
}

void ArtifactChangePopupCtr::SetBottomCount() {
    const auto show = [](const Side& side, const std::string& change) {
        side.amount->SetText(side.Id() > 0 ? std::to_string(ArtifactCopies(side.Id())) + "(" + change + "[-])"
                                           : "");
    };
    countTxt->SetText(std::to_string(count));
    show(sides[CONSUME], "[D43031]-" + std::to_string(artifactsForOne * count));
    show(sides[REPLACE], "[6DEF47]+" + std::to_string(count));
}

void ArtifactChangePopupCtr::SetBtnState() { changeBtn->ShowEnabled(CanChange()); }

// ---- choosing

void ArtifactChangePopupCtr::ChooseTab(int tab) {
    if (IsEffectPlay() || tab == state) return tabs.Select(state);
    SoundManager::Click();
    state = BtnState(tab);
    Showlist();
}

void ArtifactChangePopupCtr::ClickItem(Object* cell) {
    const PF_ArtifactItemCtr& item = *cell->Get<PF_ArtifactItemCtr>();
    if (IsEffectPlay() || (state == CONSUME && item.IsLocked())) return;
    SoundManager::Click();
    const bool wasChosen = item.GetArtifactID() == sides[state].Id();
    sides[state].slot->SetData(wasChosen ? 0 : item.GetArtifactID(), false);
    if (state == CONSUME) count = 1;
    Showlist();
    SetBottomCount();
    SetBtnState();
}

int ArtifactChangePopupCtr::MaxCount() const { return ArtifactCopies(sides[CONSUME].Id()) / artifactsForOne; }

void ArtifactChangePopupCtr::SetCount(int wanted) {
    if (IsEffectPlay() || !HasBoth() || wanted < 1 || wanted > MaxCount()) return;
    SoundManager::Click();
    count = wanted;
    SetBottomCount();
}

// ---- the change

bool ArtifactChangePopupCtr::CanChange() const {
    return !IsEffectPlay() && HasBoth() && sides[CONSUME].Id() != sides[REPLACE].Id();
}

void ArtifactChangePopupCtr::ClickChangeBtn() {
    if (!CanChange()) return;
    SoundManager::Click();
    DataUpdateManager::Ins().ChangeArtifact(sides[CONSUME].Id(), sides[REPLACE].Id(), count,
                                            request.Until(this, &ArtifactChangePopupCtr::ChangeFinish));
    SetBtnState();
}

void ArtifactChangePopupCtr::ChangeFinish(int result, std::shared_ptr<Model::p_artifact>) {
    Post(ARTIFACT_CHANGE_RESULT, this);
    if (result != 1) return ResetState();
    // The artifact received may be the player's first copy, which raises a stat.
    if (const auto received = Data().p_artifact_list.Find(sides[REPLACE].Id()))
        Post(ARTIFACT_OPTION_UPDATE, this, {OwnedStep(*received).hold_effect});
    effect = Start(EffectPlay());
}

Routine ArtifactChangePopupCtr::EffectPlay() {
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_SUCCESS);
    for (const Side& side : sides) PlayArtifactFlash(*side.effects, side.slot->GetUpgrade());
    co_await Seconds(1.2);
    ResetState();
}
