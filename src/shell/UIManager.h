#pragma once

#include "core/model/GuildRecords.h"
#include "core/model/ReferenceShops.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/Waiting.h"

#include <initializer_list>

class BottomInfoCtr;
class ContentsCtr;
class GetRewardLineCtr;
class ItemGetPopUpCtr;
class Item_Detail_Popup_Ctr;
class MenuCtr;
class ResourceInfoCtr;
class SavingCtr;
class ToolTipCtr;
class TopInfoCtr;
class TopLeftInfoCtr;
class TopRightInfoCtr;

/// Starts, opens and closes all screens of the main scene, and shows the marks on what is new.
class UIManager : public Component {
public:
    /// The tab opened last.
    enum TapState { CHAR, DONGRYO, EQUIP, CONTENTS, QUEST, RELIC, SHOP } tapState = CHAR;

    // ---- the seven tabs
    void SaveInfoOpen() { OpenTab(CHAR); }
    void UnitListOpen() { OpenTab(DONGRYO); }
    void EquipOpen() { OpenTab(EQUIP); }
    void ContentsOpen() { OpenTab(CONTENTS); }
    void QuestOpen() { OpenTab(QUEST); }
    void RelicsOpen() { OpenTab(RELIC); }
    void ShopOpen(int type); // `type` is the tab within the shop
    /// `page` is the tab within the shop; the other tabs have no pages.
    void OpenTab(TapState tab, int page = 0);
    /// Closes the tabs and most of what was opened from them. The screens of the arena and the guild stay.
    void AllClose();

    // ---- screens beside them
    void GolemDungeonOpen();
    void ArenaOpen();
    void ExpeditionOpen();
    void ExploreOpen();
    void EventOpen();
    void GuildOpen();
    void Shop_Package_Popup(std::shared_ptr<Model::r_shop> shop_data);
    void Shop_Item_Popup(std::shared_ptr<Model::r_shop> shop_data);
    void EventShopPopupOpen();
    void WelcomePackagePopupOpen();
    void OtherUserPopupOpen(std::shared_ptr<Model::p_account> account, std::shared_ptr<Model::p_info> info,
                            Model::List<Model::p_option> optionList);
    /// Opens the popup that pays the player for the offline time. A player who has never fought gets nothing.
    void OpenOfflinePopup();
    /// Whether one of the popups in which the guild prepares its raid is open.
    bool CheckGuildRaidPopup() const;
    /// Called when the battle is ready: fades out the curtain.
    void GameStart();

    // ---- chat: the line above the tabs shows what was said last, and opens the chat
    void OpenChat(Object* go);
    /// Called when the chat closes: shows the chat line and the tab that was open before.
    void ChatBottomObjON();
    void OnOffChatBtn(bool t);
    void SetChatBtnTxt(std::shared_ptr<Model::p_chat_data> data);
    /// Shows or hides the last message again, after a change of the chat settings or of the blocked players.
    void RefreshLastChatState();

    // ---- what is new
    void NewMarkCheck(); // shows whether the story has something new
    void MissionNewMark();
    void MissionNewMark(bool t);
    void StageClearRewardNewMark();
    void SetAttedanceNew(bool onOff);
    void SetMailNew(bool onOff);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

    // ---- the screens
    WeakRef<ScreenCtr> orvanInfoCtr, questManagerCtr, stageInfoCtr, tutorialInfoCtr, relicsCtr, unitListCtr,
        orvanEquipCtr, golemDungeonCtr, golemDungeonBattleCtr, arenaCtr, arenaBattleInfoctr,
        arenaBattleTopInfoCtr, frogShopCtr, guildCtr, guildRaidCtr, expeditionCtr, expeditionBattleCtr,
        changeCharNickCtr, buffInfoPopupCtr, exploreCtr, eventCtr, settingCtr, rankingCtr, attendanceCtr,
        mailCtr, inventoryCtr, profileCtr, otherUserProfileCtr, gachaPopupCtr, missionCtr,
        specialRewardPopupCtr, storyPopupCtr, giftAdsPopupCtr, newUnitGetCtr, raidStartCtr, helpCtr,
        itemDropCtr, chatCtr, shopCtr, event_shop_popup_Ctr, welcome_shop_popup_Ctr, popup_1, popup_2,
        inventoryDetailCtr;
    WeakRef<BottomInfoCtr> bottomInfoCtr;
    WeakRef<TopInfoCtr> topInfoCtr;
    WeakRef<TopLeftInfoCtr> topLeftInfoCtr;
    WeakRef<TopRightInfoCtr> topRightInfoCtr;
    WeakRef<ContentsCtr> contentsCtr;
    WeakRef<MenuCtr> menuCtr;
    WeakRef<ItemGetPopUpCtr> itemGetPopUpCtr;
    WeakRef<Item_Detail_Popup_Ctr> itemDetailPopupCtr;
    WeakRef<SavingCtr> savingCtr;
    WeakRef<ToolTipCtr> toolTipCtr;
    WeakRef<GetRewardLineCtr> getRewardLineCtr;
    WeakRef<GetRewardLineCtr> getRewardLineCtr2;
    WeakRef<ResourceInfoCtr> resInfo;

    WeakRef<Object> bottomUI;
    WeakRef<Object> BGPanel;
    WeakRef<Object> trnCenterUI;
    WeakRef<Object> chatBtn;
    WeakRef<Label> chatBtnTxt;
    // Widths of the chat line's text: without and with a tab's handle beside it.
    int chatBtnTxtWidth_long = 760;
    int chatBtnTxtWidth_short = 630;

private:
    void ShowOfflinePopup();
    void BindScreens();
    static void StartScreens(std::initializer_list<WeakRef<ScreenCtr>> screens);
    void OpenInsteadOfTab(ScreenCtr& screen);
    void EverySecond();
    void OnSynced(bool unreadMail, bool missionReward);

    void ChatWidthSetting(bool width);
    void ShowChatLine(const std::string& emoticon);
    void CheckNewShopItem();
    Routine HotTimeCheck();

    WeakRef<Object> trnChat;
    WeakRef<Sprite> spriteCurtain;
    WeakRef<Object> goTopInfoNewMark;
    WeakRef<Object> goMissionNewMark;
    WeakRef<Object> goStoryNewMark;
    WeakRef<Object> attendanceNew;
    WeakRef<Object> mailNew;
    WeakRef<Object> offlinePopup;
    Pending offlinePaymentQuery; // asks whether the last offline time was paid
    std::shared_ptr<Model::p_chat_data> lastChatData;
};

/// The UIManager of the main scene. Throws in another scene.
UIManager& Ui();
