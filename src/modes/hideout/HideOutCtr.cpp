/*
 * Shows the hideout's room and its builders, or a lock until the player's level is high enough.
 * The first opening binds the parts and pairs each slot with a figure; after that, opening and the
 * builders' events all lead to Refresh, which redraws everything from the player's data.
 */
#include "modes/hideout/HideOutCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "modes/hideout/HideOutRules.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"

COMPONENT(HideOutCtr);

void HideOutCtr::Open() {
    if (!goLock) UISetting();
    // The screen has to be open before Refresh, which does nothing while it is hidden.
    ScreenCtr::Open();
    Refresh();
}

void HideOutCtr::UISetting() {
    Bind(goLock, "Lock");
    Bind(labelLock, "Lock/Label");
    for (const char* name : {"ButtonHelp", "Tab", "Builder", "HideOut", "Balances"})
        Bind(unlocked.emplace_back(), name);
    Bind(spriteHideOut, "HideOut");
    Bind(table, "Builder");
    Bind(hideOutInfoPopupCtr, "Popup/HideOutInfoPopup");
    Bind(ButtonTabSpr, "Tab/Sprite");
    Bind(trnBuilder, "Tab/Table");
    BindClick(this, "Tab/Sprite", &HideOutCtr::Tab);
    BindClick(this, "ButtonHelp", &HideOutCtr::Help);

    const auto& builders = Data().r_builder_list;
    // Slot, figure and builder share one index, and Refresh relies on it. Builders beyond the
    // number of slots get none.
    for (int i = 0; i < std::min(int(builders.size()), trnBuilder->ChildCount()); ++i) {
        builderInfoCtrList.push_back(trnBuilder->Child(i)->Get<BuilderInfoCtr>());
        builderInfoCtrList.back()->UISetting(*table->object().Child(i), BuilderUnit(builders[i]->builder_id));
    }
    EventManager::Ins().AddListener({BUILD_START_RESULT, BUILDER_BUY_RESULT, BUILD_NOW_COMPLETE_RESULT,
                                     BUILD_NOW_COMPLETE_REFRESH, BUILD_TIME_REFRESH},
                                    {this, &HideOutCtr::Refresh});
}

void HideOutCtr::Refresh() {
    if (!Showing()) return;
    const bool isOpen = Data().p_account->player_level >= hideOutLevel;
    goLock->SetActive(!isOpen);
    labelLock->SetText(Message::GetMessage("PLAYER_LEVEL_CONDTIOIN", {std::to_string(hideOutLevel)}));
    for (const WeakRef<Object>& part : unlocked) part->SetActive(isOpen);

    for (size_t i = 0; i < builderInfoCtrList.size(); ++i)
        builderInfoCtrList[i]->init(*Data().r_builder_list[i]);
    table->Reposition();

    // The one name serves twice: with "Atlas" added it picks the atlas, and alone the sprite.
    const std::string room = CurrentHideOutStep().Picture();
    spriteHideOut->SetAtlas(LoadAssetBundle::Ins().GetAtlas("Myroom", room + "Atlas"));
    spriteHideOut->SetSprite(room);
}

void HideOutCtr::Tab() {
    constexpr float distance = 475, seconds = 0.35f;
    // Ignoring taps during the slide keeps isHide in step with where the slots are.
    if (slide.Running()) return;
    SoundManager::Click();
    isHide = !isHide;
    ButtonTabSpr->SetSprite(isHide ? "myroom_slot" : "myroom_slot_2");
    // Hiding moves the button to 475 and the slots to 495; showing brings them back to 0 and 20.
    // Both take equally long, so following one of the moves is enough.
    const float x = isHide ? distance : 0;
    MoveTo(ButtonTabSpr->object(), {x, 0}, seconds);
    slide = MoveTo(*trnBuilder, {x + 20, 70}, seconds);
}

void HideOutCtr::Help(Object* go) { hideOutInfoPopupCtr->init(*go); }
