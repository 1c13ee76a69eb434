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
    void init(const Model::r_continent& continent, Call<int> chosen);
    /// Lights the button if this is its continent.
    void SetBtnState(int id);

private:
    void Click();
    bool IsLocked() const;

    int continent_id = 0;
    Call<int> actionClick;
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
    void StageRefreshed();

    int continent = 0; // the one whose chapters show
    Ref<Sprite> banner;
    Ref<Label> bannerTitle;
    Ref<PopupCtr> continentScroll;
    Ref<Table> continentGrid;
    std::vector<Ref<ContinentInfoCtr>> continentBtnList;
    Ref<ScrollView> chapterScroll;
    Ref<Table> chapterGrid;
};
