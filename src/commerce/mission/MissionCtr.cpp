#include "commerce/mission/MissionCtr.h"

#include "commerce/mission/MissionRules.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"
#include "phone/WebView.h"
#include "shell/UIManager.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/GetRewardLineCtr.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

/// The popup with the community's page. Each visit makes a new one, so closing destroys it.
class WebPageCtr : public PopupCtr {
public:
    void Close() override { object().Destroy(); }
    void OnCreate() override { BindClick(this, "BlackBG", &WebPageCtr::ClickClose); }
};

COMPONENT(WebPageCtr);
COMPONENT(MissionCtr);

void MissionCtr::OnCreate() {
    BindTab(tabs[0], Model::MISSION_TYPE::DAILY_MISSION, "DailyMission");
    BindTab(tabs[1], Model::MISSION_TYPE::ACHIEVEMENTS, "Achievements");
    tabRow.Bind(*this, {"Popup/TabButton/DailyMissionButton", "Popup/TabButton/AchievementsButton"},
                TabRow::listLook, {this, &MissionCtr::ClickTabButton});
    Bind(dailyMissionComplete, "Popup/Panel/DailyMission/DailyMissionComplete");
    BindClick(this, "Popup/CloseButton", &MissionCtr::ClickClose);
    EventManager::Ins().AddListener(NEW_DAY, {this, &MissionCtr::Refresh});
}

void MissionCtr::BindTab(Tab& tab, Model::MISSION_TYPE type, const std::string& name) {
    tab.type = type;
    Bind(tab.newMark, "Popup/TabButton/" + name + "Button/New");
    Bind(tab.panel, "Popup/Panel/" + name);
    Bind(tab.scrollView, "Popup/Panel/" + name + "/Scrollview");
    Bind(tab.grid, "Popup/Panel/" + name + "/Scrollview/Grid");
}

bool MissionCtr::NewMarkCheck() {
    for (const Tab& tab : tabs) tab.newMark->SetActive(HasMissionReward(tab.type));
    return std::ranges::any_of(tabs, [](const Tab& tab) { return tab.newMark->Active(); });
}

// ---- the tabs

void MissionCtr::Open() {
    SoundManager::Click();
    state.reset();
    tabRow.Select(0);
    for (const Tab& tab : tabs) tab.panel->SetActive(false);
    PopupCtr::Open();
    Refresh();
}

void MissionCtr::Refresh() {
    const bool isAwaited = !state; // a list that shows already is renewed without a tap
    if (Showing()) DataUpdateManager::Ins().MissionDataLoad({this, &MissionCtr::OnLoaded}, isAwaited);
}

/// Called after the request. If that got lost, the missions show as before.
void MissionCtr::OnLoaded() {
    if (!state) return ClickTabButton(0);
    FillRows(tabs[*state]); // the player may have scrolled already
}

void MissionCtr::ClickTabButton(int tab) {
    if (std::exchange(state, tab) != tab) UpdatePanel();
}

void MissionCtr::UpdatePanel() {
    Tab& shown = tabs[state.value()];
    for (const Tab& tab : tabs) tab.panel->SetActive(&tab == &shown);
    FillRows(shown);
    shown.scrollView->Reset();
}

/// Shows a tab's missions. Those with a reward to claim move up to the second row. The first row is fixed:
/// among the achievements it is the community's, in the daily tab it is hidden, because its mission stands
/// above the list.
void MissionCtr::FillRows(Tab& tab) {
    auto missions = Data().r_mission_list;
    std::erase_if(missions, [&](const auto& each) {
        return each->mission_type != tab.type || each->mission_level != 1;
    });
    if (tab.rows.empty()) tab.rows = MakeRows<MissionItemCtr>(tab.grid->object(), missions.size());

    const bool isDaily = tab.type == Model::MISSION_TYPE::DAILY_MISSION;
    for (size_t step = 0; step < missions.size(); ++step) {
        const size_t i = isDaily ? step : missions.size() - 1 - step;
        const int id = missions[i]->mission_id;
        MissionItemCtr& row = id == Mission::AllDaily ? *dailyMissionComplete : *tab.rows[i];
        row.InitItem({this, &MissionCtr::Claim}, {this, &MissionCtr::OpenCommunity}, missions[i]);
        if (row.IsClaimable() && id != Mission::AllDaily && id != Mission::Community)
            row.object().SetSiblingIndex(1);
    }
    tab.grid->Reposition();
    Ui().MissionNewMark();
}

// ---- what the rows ask for

void MissionCtr::Claim(std::shared_ptr<Model::p_mission> mission) {
    DataUpdateManager::Ins().MissionRewardGet(mission, BlockClicksUntil(this, &MissionCtr::RewardGetFinish));
}

void MissionCtr::RewardGetFinish(int result, std::shared_ptr<Model::p_mission> mission) {
    if (result > 0) {
        Ui().getRewardLineCtr->GetObject({mission->item_id, mission->item_count});
        for (const EVENT_TYPE type : {GET_DIA, GET_GOLD, GET_GIFT}) Post(type, this);
        if (mission->item_id == Item::Dia) Data().mission_count.CountDiaGet(mission->item_count);
    }
    if (state) UpdatePanel();
}

void MissionCtr::OpenCommunity() {
    const Model::bl_LinkUrlNew& links = *Data().linkUrlNew;
    const bool isTaiwan = Preferences::GetText("GameLang", "ja") == "zh-TW";
    const WeakRef<WebView> view = PrefabManager::Ins().PF_Webview->CopyTo(object())->Get<WebView>();
    view->LoadURL(isTaiwan ? links.community_url_tw : links.community_url_jp);
    const Vec2 half = WebView::ScreenSize() * 0.5f;
    view->SetMargins(int(half.x * 0.05f), int(half.y * 0.2f));
}
