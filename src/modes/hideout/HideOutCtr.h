#pragma once

#include "engine/Tween.h"
#include "engine/ui/Table.h"
#include "modes/hideout/BuilderInfoCtr.h"
#include "modes/hideout/HideOutInfoPopupCtr.h"

/// The hideout, a tab of the hero's screen: the room as far as it is built, and a slot for each builder.
class HideOutCtr : public ScreenCtr {
public:
    void Open() override;
    /// Does nothing while the hideout is hidden, since opening it refreshes it too.
    void Refresh() override;

private:
    void UISetting();
    void Tab();
    void Help(Object* go);

    WeakRef<Object> goLock;
    WeakRef<Label> labelLock;
    std::vector<WeakRef<Object>> unlocked; // what the lock replaces
    WeakRef<Sprite> spriteHideOut;
    WeakRef<Table> table; // the builders' figures
    std::vector<WeakRef<BuilderInfoCtr>> builderInfoCtrList;
    WeakRef<HideOutInfoPopupCtr> hideOutInfoPopupCtr;

    WeakRef<Sprite> ButtonTabSpr;
    WeakRef<Object> trnBuilder;
    Tween slide;
    bool isHide = false; // the slots are out of the way, or on their way there
};
