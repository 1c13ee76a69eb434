#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"

/// The button that chooses a continent. Those beyond the player's furthest one are locked.
class ContinentInfoCtr : public Component {
public:
    /// `chosen` gets the continent's id.
    void init(const Model::r_continent& continent, Callback<int> chosen);
    /// Highlights the button if this is its continent.
    void SetBtnState(int id);

private:
    void Click();
    bool IsLocked() const;

    int continent_id = 0;
    Callback<int> actionClick;
};

/// The profile's tab with the chapters of one continent, and the list from which that is chosen.
class ProfileStageCtr : public Component {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void ContinentListUpdate();
    void ChapterListUpdate(int continent_id);
    void ShowChapters();
    void ButtonChange();
    void OnStageRefreshed();

    int continent = 0; // the one whose chapters show
    WeakRef<Sprite> banner;
    WeakRef<Label> bannerTitle;
    WeakRef<PopupCtr> continentScroll;
    WeakRef<Table> continentGrid;
    std::vector<WeakRef<ContinentInfoCtr>> continentBtnList;
    WeakRef<ScrollView> chapterScroll;
    WeakRef<Table> chapterGrid;
};
