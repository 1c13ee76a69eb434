/*
 * Shows the chapters of one continent, and a list of buttons from which another can be chosen.
 * When the tab appears, it builds the buttons and then picks a continent through
 * ChapterListUpdate, which a click on a button also reaches by its callback. The choice is kept in
 * `continent`, from which ShowChapters lights the buttons and fills the rows. STAGE_REFRESH and
 * NEXT_CONTINENT redraw the tab only while it shows.
 */
#include "boot/profile/ProfileStageCtr.h"

#include "boot/profile/ChapterInfoCtr.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Stages.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(ContinentInfoCtr);
COMPONENT(ProfileStageCtr);

static constexpr int firstContinent = 310101;
static constexpr int firstMapOfModes = 320101; // from this id on, r_continent has maps of the modes

// ---- a continent's button

void ContinentInfoCtr::init(const Model::r_continent& continent, Callback<int> chosen) {
    continent_id = continent.continent_id;
    actionClick = std::move(chosen);
    Find<Label>("Label")->SetText(Message::GetMessage(continent.continent_name_tk));
    BindClick(this, "", &ContinentInfoCtr::Click);
}

bool ContinentInfoCtr::IsLocked() const {
    const auto furthest = ChapterWithId(Data().p_info->last_chapter_id);
    // Compares ids, so the ids of continents have to rise with the player's progress. If the
    // furthest chapter isn't found, the first continent counts as the furthest: 310101 is open and
    // 310102 is locked.
    return continent_id > (furthest ? furthest->continent_id : firstContinent);
}

void ContinentInfoCtr::SetBtnState(int id) {
    constexpr Color COLOR_ON = Color::Hex(0x5a2900), COLOR_LINE_ON = Color::Hex(0xefdfc5);
    constexpr Color COLOR_OFF = Color::Hex(0x1c202b), COLOR_LINE_OFF = Color::Hex(0xffffff);
    // The lock outweighs the choice: a locked continent isn't lit even if its chapters are the
    // ones shown.
    const bool isLit = id == continent_id && !IsLocked();
    object().Get<Sprite>()->SetSprite(IsLocked() ? "guild_btn3_b" : isLit ? "guild_btn3" : "guild_btn2");
    Find("Lock")->SetActive(IsLocked());
    Label& label = *Find<Label>("Label");
    label.SetColor(isLit ? COLOR_ON : COLOR_OFF);
    label.SetOutline(isLit ? COLOR_LINE_ON : COLOR_LINE_OFF);
}

void ContinentInfoCtr::Click() {
    if (IsLocked()) return;
    SoundManager::Click();
    actionClick(continent_id);
}

// ---- the tab

void ProfileStageCtr::OnCreate() {
    Bind(banner, "Banner");
    Bind(bannerTitle, "Banner/Title/Label");
    Bind(continentScroll, "ContinentScroll");
    Bind(continentGrid, "ContinentScroll/Grid");
    Bind(chapterScroll, "ChapterScroll");
    Bind(chapterGrid, "ChapterScroll/Grid");
    BindClick(this, "ButtonChange", &ProfileStageCtr::ButtonChange);
    BindClick(continentScroll.Get(), "Close", &PopupCtr::ClickClose);
    BindClick(continentScroll.Get(), "BG", &PopupCtr::ClickClose);
    EventManager::Ins().AddListener(STAGE_REFRESH, {this, &ProfileStageCtr::OnStageRefreshed});
    EventManager::Ins().AddListener(NEXT_CONTINENT, {this, &ProfileStageCtr::ShowChapters});
}

void ProfileStageCtr::OnShow() {
    // The buttons have to exist first, since the chapter update below also sets their look.
    ContinentListUpdate();
    const auto& position = Data().p_stage;
    // Without a position, or with a `cur_stage` of 0, the tab starts at the first continent.
    ChapterListUpdate(position && position->cur_stage != 0 ? position->continent_id : firstContinent);
}

void ProfileStageCtr::OnStageRefreshed() {
    // Switches to the continent where the player stands, even if another was chosen in the tab.
    // NEXT_CONTINENT, by contrast, keeps the choice.
    if (Showing()) ChapterListUpdate(Data().p_stage->continent_id);
}

void ProfileStageCtr::ContinentListUpdate() {
    auto continents = Data().r_continent_list;
    std::erase_if(continents, [](const auto& each) { return each->continent_id >= firstMapOfModes; });
    continentBtnList = ShowRows<ContinentInfoCtr>(*continentGrid, continents.size());
    for (size_t i = 0; i < continents.size(); ++i)
        continentBtnList[i]->init(*continents[i], {this, &ProfileStageCtr::ChapterListUpdate});
}

void ProfileStageCtr::ChapterListUpdate(int continent_id) {
    // Has to be set before ShowChapters, which reads the field. It takes no parameter, so it can
    // serve as a listener too.
    continent = continent_id;
    banner->SetSprite(std::to_string(continent));
    bannerTitle->SetText(ContinentName(continent));
    ShowChapters();
    // Done here and not in ShowChapters, so that a redraw on NEXT_CONTINENT doesn't scroll the
    // list back.
    chapterScroll->Reset();
    continentScroll->Close();
}

/// Shows the continent's chapters. Called again when the battle has cleared one of them.
void ProfileStageCtr::ShowChapters() {
    // Nothing is lost by skipping this while hidden, as OnShow draws the tab anew.
    if (!Showing()) return;
    for (const WeakRef<ContinentInfoCtr>& button : continentBtnList) button->SetBtnState(continent);
    auto chapters = Data().r_stage_list;
    std::erase_if(chapters, [this](const auto& each) { return each->continent_id != continent; });
    const auto rows = ShowRows<ChapterInfoCtr>(*chapterGrid, chapters.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->init(chapters[i]);
}

void ProfileStageCtr::ButtonChange() {
    SoundManager::Click();
    continentScroll->Open();
}
