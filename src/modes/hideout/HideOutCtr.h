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

    Ref<Object> goLock;
    Ref<Label> labelLock;
    std::vector<Ref<Object>> unlocked; // what the lock replaces
    Ref<Sprite> spriteHideOut;
    Ref<Table> table; // the builders' figures
    std::vector<Ref<BuilderInfoCtr>> builderInfoCtrList;
    Ref<HideOutInfoPopupCtr> hideOutInfoPopupCtr;

    Ref<Sprite> ButtonTabSpr;
    Ref<Object> trnBuilder;
    Tween slide;
    bool isHide = false; // the slots are out of the way, or on their way there
};
