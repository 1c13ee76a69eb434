#include "modes/fights/ModeWindow.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "shell/UIManager.h"
#include "shell/bars/ResourceInfoCtr.h"

void ModeWindow::OnCreate() {
    Bind(balances, "Balances");
    BindClick(this, "CloseButton", &ModeWindow::ClickClose);
    EventManager::Ins().AddListener(GET_ITEM, {this, &ModeWindow::UpdatePlayerCostInfo});
}

void ModeWindow::Shown() {
    resInfo = Ui().resInfo;
    resInfo->SetObject(false);
    UpdatePlayerCostInfo();
}

void ModeWindow::Hidden() {
    if (resInfo) resInfo->SetObject(true);
}

void ModeWindow::UpdatePlayerCostInfo() {
    if (!Showing()) return;
    for (int i = 0; i < balances->ChildCount(); ++i) {
        const Object& balance = *balances->Child(i);
        const int item = std::stoi(balance.Find("Icon")->Get<Sprite>()->SpriteName());
        balance.Find("Label")->Get<Label>()->SetText(Num::MarkNum(Data().GetMarkItemAmount(item)));
    }
}
