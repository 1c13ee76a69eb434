/*
 * Finds the screens and bars of the main scene by their paths, starts many of them in a fixed
 * order, and switches between them. `OnCreate` binds and hooks; `OnStart` runs the screens' `Init`
 * and opens the first tab. Tabs open through `OpenTab`, which closes the others and notes the new
 * one in `tapState`. Screens that take a tab's place leave `tapState` alone, so that closing the
 * chat can bring the tab back. Events and checks set the marks on what is new, and `OnFrame`
 * derives the menu's mark from them.
 */
#include "shell/UIManager.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/ui/Fades.h"
#include "engine/ui/Input.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "shell/SceneManager.h"
#include "shell/ScreenInterfaces.h"
#include "shell/bars/BottomInfoCtr.h"
#include "shell/bars/ContentsCtr.h"
#include "shell/bars/MenuCtr.h"
#include "shell/bars/ResourceInfoCtr.h"
#include "shell/bars/TopInfoCtr.h"
#include "shell/bars/TopLeftInfoCtr.h"
#include "shell/bars/TopRightInfoCtr.h"
#include "shell/popups/ItemGetPopUpCtr.h"
#include "shell/popups/Item_Detail_Popup_Ctr.h"
#include "shell/popups/SavingCtr.h"
#include "shell/services/ChatManager.h"
#include "shell/services/IAPManager.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/PushManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/GetRewardLineCtr.h"
#include "shell/widgets/ToolTipCtr.h"

#include <algorithm>

COMPONENT(UIManager);

UIManager& Ui() { return *SceneManager::Ins().uiManager; }

// ---- start

void UIManager::OnCreate() {
    // `Ui()` reaches this object through this reference, so it is set before the hooks and the
    // screens can need it.
    SceneManager::Ins().uiManager = this;
    BindScreens();
    Bind(bottomInfoCtr, "BottomUI/Button");
    Bind(topInfoCtr, "TopUI/TopInfo");
    Bind(topRightInfoCtr, "TopRightUI/TopRightInfo");
    Bind(contentsCtr, "Contents");
    Bind(menuCtr, "Menu");
    Bind(itemDetailPopupCtr, "Item_Detail_Popup");
    Bind(toolTipCtr, "CenterUI/ToolTipPanel");
    Bind(getRewardLineCtr, "CenterUI/GetRewardLine");
    Bind(getRewardLineCtr2, "CenterUI/GetRewardLine2");
    Bind(resInfo, "ResourceInfo/ResourceInfo");

    Bind(bottomUI, "BottomUI");
    Bind(BGPanel, "BottomUI/Panel");
    Bind(trnCenterUI, "CenterUI");
    Bind(spriteCurtain, "CenterUI/CurtainSprite");
    Bind(chatBtn, "ChatPanel/ChatBtn");
    Bind(trnChat, "ChatPanel/ChatBtn/Icon_right");
    Bind(chatBtnTxt, "ChatPanel/ChatBtn/Txt");
    Bind(goTopInfoNewMark, "TopUI/TopInfo/OrvanIconSprite/New");
    Bind(goMissionNewMark, "Menu/Popup/Mission/Icon");
    Bind(goStoryNewMark, "Menu/Popup/Story/Icon");
    Bind(attendanceNew, "Menu/Popup/Attendance/Icon");
    Bind(mailNew, "Menu/Popup/Mail/Icon");

    // These hooks keep the marks up to date after the first checks in `OnStart`.
    hooks.secondPassed = {this, &UIManager::EverySecond};
    hooks.progressSynced = {this, &UIManager::OnSynced};
    hooks.chapterCleared = {this, &UIManager::StageClearRewardNewMark};
    IAPManager::Ins().InitIAP();
    IAPManager::Ins().BookPendingOrders();
}

void UIManager::BindScreens() {
    Bind(savingCtr, "Saving");
    Bind(orvanInfoCtr, "OrvanInfo");
    Bind(questManagerCtr, "Quest");
    Bind(stageInfoCtr, "TopUI/StagetInfoCtr");
    Bind(tutorialInfoCtr, "TopUI/TutorialInfoCtr");
    Bind(topLeftInfoCtr, "TopLeftUI");
    Bind(relicsCtr, "Relics");
    Bind(unitListCtr, "UnitList");
    Bind(orvanEquipCtr, "OrvanEquip");
    Bind(golemDungeonCtr, "GolemDungeon");
    Bind(golemDungeonBattleCtr, "GolemDungeonBattle");
    Bind(arenaCtr, "Arena");
    Bind(arenaBattleInfoctr, "ArenaBattle");
    Bind(arenaBattleTopInfoCtr, "TopUI/ArenaTopInfo");
    Bind(frogShopCtr, "FrogShop");
    Bind(guildCtr, "Guild");
    Bind(guildRaidCtr, "GuildRaid");
    Bind(expeditionCtr, "Expedition");
    Bind(expeditionBattleCtr, "ExpeditionBattle");
    Bind(changeCharNickCtr, "ChangeCharNick");
    Bind(buffInfoPopupCtr, "BuffInfo");
    Bind(exploreCtr, "Explore");
    Bind(eventCtr, "Event");
    Bind(settingCtr, "Setting");
    Bind(rankingCtr, "Ranking");
    Bind(attendanceCtr, "Attendance");
    Bind(mailCtr, "Mail");
    Bind(inventoryCtr, "Inventory");
    Bind(inventoryDetailCtr, "Inventory/Detail");
    Bind(profileCtr, "Profile");
    Bind(otherUserProfileCtr, "OtherUserProfile");
    Bind(gachaPopupCtr, "Gacha");
    Bind(itemGetPopUpCtr, "CenterUI/ItemGetPopUp");
    Bind(missionCtr, "Mission");
    Bind(specialRewardPopupCtr, "CenterUI/SpecialRewardPopup");
    Bind(storyPopupCtr, "Story");
    Bind(giftAdsPopupCtr, "CenterUI/GiftAdsPopup");
    Bind(newUnitGetCtr, "CenterUI/UnitGetDetailPopUp");
    Bind(raidStartCtr, "CenterUI/RaidStart");
    Bind(helpCtr, "Help");
    Bind(itemDropCtr, "CenterUI/ItemDrop/ItemDrop");
    Bind(chatCtr, "Chat");
    Bind(shopCtr, "Shop");
    Bind(event_shop_popup_Ctr, "EventShop");
    Bind(welcome_shop_popup_Ctr, "WelcomeShop");
    Bind(popup_1, "PackageBuyCheck");
    Bind(popup_2, "ItemBuyCheck");
}

void UIManager::OnStart() {
    ChatManager::Ins().ChannelConnect();
    PushManager::Ins().init();
    // bottomInfoCtr opens the first tab and closes the others: the first three must have started by then.
    StartScreens(
        {orvanInfoCtr, relicsCtr, questManagerCtr, topInfoCtr, stageInfoCtr, tutorialInfoCtr, bottomInfoCtr});
    // Writes the shop's marks to the preferences before `shopCtr` is started below, so they are
    // already there when its `Init` runs.
    CheckNewShopItem();
    StartScreens({topRightInfoCtr, topLeftInfoCtr, inventoryCtr, itemGetPopUpCtr, getRewardLineCtr,
                  getRewardLineCtr2, orvanEquipCtr, guildCtr, specialRewardPopupCtr, giftAdsPopupCtr,
                  attendanceCtr, itemDropCtr, otherUserProfileCtr, savingCtr, shopCtr, mailCtr});
    NewMarkCheck();
    MissionNewMark();
    StageClearRewardNewMark();
    StartScreens({golemDungeonBattleCtr, expeditionBattleCtr, arenaBattleInfoctr, arenaBattleTopInfoCtr});
    // `bottomInfoCtr` has opened this tab before, but more screens have been started since.
    // Opening it again runs `AllClose` once more, which also closes `arenaBattleInfoctr` from the
    // line above.
    SaveInfoOpen();
    StartScreens({guildRaidCtr, resInfo, profileCtr, unitListCtr, changeCharNickCtr});
    SetClick(*chatBtn, {this, &UIManager::OpenChat});
    Start(HotTimeCheck());
}

/// A screen that fails doesn't keep the others from starting.
void UIManager::StartScreens(std::initializer_list<WeakRef<ScreenCtr>> screens) {
    for (const WeakRef<ScreenCtr>& screen : screens) RunGuarded([&] { screen->Init(); });
}

// ---- tabs

void UIManager::OpenTab(TapState tab, int page) {
    // Indexed by `TapState`, so both must keep the same order: `QUEST` is 4, and entry 4 is
    // `questManagerCtr`.
    const WeakRef<ScreenCtr> tabs[] = {orvanInfoCtr,    unitListCtr, orvanEquipCtr, contentsCtr,
                                       questManagerCtr, relicsCtr,   shopCtr};
    ScreenCtr& screen = *tabs[tab];
    // True for `QUEST`, `RELIC` and `SHOP`, the last three values. The place of a new tab in the
    // enum therefore also decides whether it gets a handle.
    const bool hasHandle = tab >= QUEST;
    // Has to come before `OpenAt`, because `AllClose` closes all seven tabs, also the one about to
    // open.
    AllClose();
    if (hasHandle) {
        // The chat button goes with an icon and the resource bar without one, so the first stays
        // at the tab's foot, while the second stands above the tab and moves with it.
        screen.SetChatBtnAnchorTarget(*chatBtn->Get<Widget>(), trnChat);
        screen.SetChatBtnAnchorTarget(*resInfo->object().Get<Widget>());
    }
    screen.OpenAt(page);
    tapState = tab;
    ChatWidthSetting(!hasHandle);
}

void UIManager::ShopOpen(int type) {
    // The chat has to close first: its closing brings back the tab in `tapState` through
    // `ChatBottomObjON`, which would replace the shop if it came after `OpenTab`.
    if (chatCtr->Showing()) chatCtr->Close();
    OpenTab(SHOP, type);
}

void UIManager::AllClose() {
    Post(UNIT_POPUP_CLOSE, this);
    // The chat isn't in this list, which is why `ShopOpen` closes it itself. `contentsCtr` is
    // converted because a braced list in a `for` needs elements of one type.
    for (const WeakRef<ScreenCtr>& screen :
         {orvanInfoCtr, unitListCtr, questManagerCtr, relicsCtr, WeakRef<ScreenCtr>(contentsCtr),
          orvanEquipCtr, golemDungeonCtr, arenaBattleInfoctr, expeditionCtr, exploreCtr, eventCtr, shopCtr,
          popup_1, popup_2})
        screen->Close();
}

// ---- screens beside the tabs

void UIManager::GolemDungeonOpen() { golemDungeonCtr->Open(); }
void UIManager::ArenaOpen() { arenaCtr->Open(); }
void UIManager::EventOpen() { eventCtr->Open(); }

void UIManager::GuildOpen() {
    // Without a guild the screen opens at once. With one, the raid boss data is requested first
    // and `Open` is handed over as the callback, so the screen may not be open yet when this
    // returns.
    if (!Data().Guild) return guildCtr->Open();
    DataUpdateManager::Ins().GetGuildRaidBossData({guildCtr.Get(), &ScreenCtr::Open});
}

void UIManager::ExpeditionOpen() { OpenInsteadOfTab(*expeditionCtr); }
void UIManager::ExploreOpen() { OpenInsteadOfTab(*exploreCtr); }

// Doesn't touch `tapState`, which goes on naming the tab to come back to. The chat line gets its
// long form, as no tab's handle stands beside it.
void UIManager::OpenInsteadOfTab(ScreenCtr& screen) {
    AllClose();
    ChatWidthSetting(true);
    screen.Open();
}

void UIManager::Shop_Package_Popup(std::shared_ptr<Model::r_shop> shop_data) {
    // `popup_1` is held as a plain `ScreenCtr`, which has no operations for a purchase. They are
    // reached by asking its object for the `BuyCheckScreen`.
    popup_1->object().Get<BuyCheckScreen>()->OpenPackagePopup(shop_data);
}
void UIManager::Shop_Item_Popup(std::shared_ptr<Model::r_shop> shop_data) {
    popup_2->object().Get<BuyCheckScreen>()->OpenItemPopup(shop_data);
}
void UIManager::EventShopPopupOpen() { event_shop_popup_Ctr->Open(); }
void UIManager::WelcomePackagePopupOpen() { welcome_shop_popup_Ctr->Open(); }

void UIManager::OtherUserPopupOpen(std::shared_ptr<Model::p_account> account,
                                   std::shared_ptr<Model::p_info> info,
                                   Model::List<Model::p_option> optionList) {
    otherUserProfileCtr->object().Get<PlayerProfileScreen>()->OpenPlayer(account, info, optionList);
}

void UIManager::OpenOfflinePopup() {
    if (offlinePopup || offlinePaymentQuery) return; // the popup that shows opens the next one
    if (Data().p_account->player_exp <= 0) {         // a new player has nothing to be paid for
        // Begun and ended on the spot, without a query and without a popup.
        Data().BeginOfflinePayment();
        return Data().EndOfflinePayment(true);
    }
    // The popup is left to `ShowOfflinePopup`, which runs once the query is answered. Until then
    // `offlinePaymentQuery` turns further calls away at the top.
    if (Data().offline_time > 0)
        DataUpdateManager::Ins().SettleOfflinePayment(
            offlinePaymentQuery.Until(this, &UIManager::ShowOfflinePopup));
}

void UIManager::ShowOfflinePopup() {
    const Object* prefab = PrefabManager::Ins().PF_Offline_Popup;
    // Looked at again, because the query may have shown the time to be paid since
    // `OpenOfflinePopup` checked it.
    if (Data().offline_time <= 0 || !prefab) return;
    // A weak reference: it holds off a second popup while this copy exists, but doesn't keep the
    // copy alive.
    offlinePopup = prefab->CopyTo(*SceneManager::Ins().popup_top);
    offlinePopup->Get<ScreenCtr>()->Open();
    Input::IgnoreTaps(1); // "Receive" gives up the double reward
}

bool UIManager::CheckGuildRaidPopup() const {
    // The raid's popups are loaded when the guild first opens.
    const auto shows = [&](const char* path) { return Find(path) && Find(path)->Showing(); };
    return shows("Guild/RaidMainPopup") || shows("Guild/RaidUnitSelectPopup");
}

// Runs in real time, so a changed time scale neither slows nor stops it.
void UIManager::GameStart() { FadeTo(*spriteCurtain, 0, 0.5f).InRealTime(); }

// ---- chat

void UIManager::OpenChat(Object*) {
    if (chatCtr->Showing()) return;
    SoundManager::Click();
    OpenInsteadOfTab(*chatCtr);
}

void UIManager::ChatBottomObjON() {
    OnOffChatBtn(true);
    // No page is passed on, so the shop comes back at page 0, whichever was open before.
    OpenTab(tapState);
}

void UIManager::OnOffChatBtn(bool t) { chatBtn->SetActive(t); }

void UIManager::ChatWidthSetting(bool width) {
    constexpr float margins = 272; // by which the chat button is wider than its text
    const auto length = float(width ? chatBtnTxtWidth_long : chatBtnTxtWidth_short);
    // The button keeps a fixed distance to its text: 760 gives a button of 1032, and 630 one of
    // 902.
    chatBtnTxt->SetWidth(length);
    chatBtn->Get<Widget>()->SetWidth(length + margins);
}

/// Whether the player wants to see the messages of this channel.
static bool IsChannelOn(int channel) {
    const DataManager& data = Data();
    return channel == Model::p_chat_data::guildChannelNum ? data.optionGuildChat : data.optionChat;
}

// For an emoticon, `chat_text` holds the end of a message key: "7" is looked up as "EMOTICON_7".
static std::string EmoticonText(const Model::p_chat_data& data) {
    return Message::GetMessage("EMOTICON_" + data.chat_text);
}

void UIManager::SetChatBtnTxt(std::shared_ptr<Model::p_chat_data> data) {
    const DataManager& state = Data();
    const bool isGuild = data->channel_num == Model::p_chat_data::guildChannelNum;
    // A ban holds while its end lies after `reset_time`. Guild messages still pass then; those of
    // other channels are dropped.
    const bool isBan = state.p_info->ban_end_time > state.serverTime->reset_time;
    if (isBan && !isGuild) return;
    // Equal times count as old, so a message handed over twice changes nothing, and a late one
    // can't replace a newer one.
    if (lastChatData && data->chat_time <= lastChatData->chat_time) return;
    // The message isn't stored in this case, so `RefreshLastChatState` later falls back on the
    // last one that was let through.
    if (!IsChannelOn(data->channel_num)) return chatBtnTxt->SetText("");
    lastChatData = data;
    ShowChatLine(isGuild ? "Emoticon" : EmoticonText(*data));
}

void UIManager::RefreshLastChatState() {
    if (!lastChatData) return;
    // A hidden message stays in `lastChatData`, so it comes back when its channel is switched on
    // or its sender is unblocked.
    if (IsChannelOn(lastChatData->channel_num) && !IsChatBlocked(lastChatData->player_uid))
        ShowChatLine(EmoticonText(*lastChatData));
    else
        chatBtnTxt->SetText("");
}

void UIManager::ShowChatLine(const std::string& emoticon) {
    // Both callers make sure that `lastChatData` is set. A text gives a line such as "Mia: hello";
    // for other messages `emoticon` takes the place of the text.
    const bool isText = lastChatData->isSystemMessage == Model::p_chat_data::text;
    chatBtnTxt->SetText(lastChatData->player_name + ": " + (isText ? lastChatData->chat_text : emoticon));
}

// ---- what is new

void UIManager::NewMarkCheck() { goStoryNewMark->SetActive(storyPopupCtr->NewMarkCheck()); }
// Asks the mission screen itself, while `OnSynced` passes on the answer it was given.
void UIManager::MissionNewMark() { MissionNewMark(missionCtr->NewMarkCheck()); }
void UIManager::MissionNewMark(bool t) { goMissionNewMark->SetActive(t); }
void UIManager::StageClearRewardNewMark() { goTopInfoNewMark->SetActive(profileCtr->NewMarkCheck()); }
void UIManager::SetAttedanceNew(bool onOff) { attendanceNew->SetActive(onOff); }
void UIManager::SetMailNew(bool onOff) { mailNew->SetActive(onOff); }

void UIManager::OnFrame() {
    // The marks themselves are the state: reading them each frame spares their setters from
    // updating the menu too. The story's mark counts only while `CheckGlobal()` is false.
    const bool isStoryNew = goStoryNewMark->Active() && !Define::Ins().CheckGlobal();
    topRightInfoCtr->SetMenuNew(isStoryNew || goMissionNewMark->Active() || attendanceNew->Active() ||
                                mailNew->Active());
}

void UIManager::EverySecond() {
    topRightInfoCtr->GachaCheck();
    gachaPopupCtr->Refresh();
    bottomInfoCtr->ShopCheck();
    bottomInfoCtr->ContentsCompleteCheck();
    orvanInfoCtr->Refresh();
}

void UIManager::OnSynced(bool unreadMail, bool missionReward) {
    // The story's screen is asked for its mark, while the other two marks come with the event.
    NewMarkCheck();
    SetMailNew(unreadMail);
    MissionNewMark(missionReward);
    if (missionReward) missionCtr->Refresh();
}

/// Marks the tabs of the event shop whose newest product hasn't been announced to the player yet. The shop
/// removes the marks.
void UIManager::CheckNewShopItem() {
    const DateTime now = ServerNow();
    int marks = 0;
    for (int tab = 0; tab < 5; ++tab) {
        const std::string announcedKey = "NewShopItem_" + std::to_string(tab),
                          markKey = "EVENT_SHOP_TOP_" + std::to_string(tab);
        std::shared_ptr<Model::r_shop> newest;
        for (const auto& shop : Data().r_shop_list) {
            // Tabs 0 to 4 stand for the sub-categories 21 to 25: tab 3 takes the products of 24.
            if (shop->sub_category != 21 + tab || !shop->CheckNewShopItem(now)) continue;
            // The later opening wins, and with equal times the higher `shop_id`, so the order of
            // the list doesn't matter.
            if (!newest ||
                std::tie(shop->open_time, shop->shop_id) > std::tie(newest->open_time, newest->shop_id))
                newest = shop;
        }
        // Without a product the mark goes, but the announced number stays, so the same product
        // isn't marked again if it comes back. A different number is noted and marked. The number
        // already announced leaves the mark as it is, so one that the shop has removed stays away.
        if (!newest) {
            Preferences::SetInt(markKey, 0);
        } else if (Preferences::GetInt(announcedKey) != newest->shop_id) {
            Preferences::SetInt(announcedKey, newest->shop_id);
            Preferences::SetInt(markKey, 1);
        }
        marks += Preferences::GetInt(markKey);
    }
    // Set when at least one of the five tabs has its mark, also one kept from an earlier start.
    Preferences::SetInt("EVENT_SHOP_New", marks > 0);
}

// ---- hours at which everybody gets more gold and elixir

Routine UIManager::HotTimeCheck() {
    for (;;) {
        const DateTime now = ServerNow();
        // The opening time belongs to the period and the closing time doesn't: from 18:00 to 20:00
        // it holds at 18:00:00 and no longer at 20:00:00. If periods overlap, the first row in the
        // list counts.
        const auto row = FindFirst(Data().r_hot_time_list, [&](const Model::r_hot_time& each) {
            return each.open_time <= now && now < each.close_time;
        });
        // Written whole on each pass, so about a second after a period ends both factors are back
        // at 1.
        Data().hotTime = {.isHotTime = bool(row),
                          .increaseGold = row ? row->increase_value1 : 1,
                          .increaseElixir = row ? row->increase_value2 : 1};
        topRightInfoCtr->SetHotTimeIcon(Data().hotTime.isHotTime);
        co_await Seconds(1);
    }
}
