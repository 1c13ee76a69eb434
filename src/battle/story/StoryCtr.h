#pragma once

#include "battle/story/StoryButtonCtr.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/popups/PageCtr.h"
#include "shell/widgets/Waiting.h"

#include <map>

/// The screen of the story, whose episodes open with cleared chapters: a choice between main and side story,
/// the list of one of them, and the two pictures of an episode. Opening a new episode claims its reward.
class StoryCtr : public PopupCtr {
public:
    void Open() override;
    void Close() override;
    bool NewMarkCheck() override;

    void OnCreate() override;

private:
    enum Kind { Main = 1, Side = 2 }; // as story_type

    void ClosePopup(Object* button);
    void OpenList(Kind kind);
    void Read(std::shared_ptr<Model::r_story> story);
    void Claim(std::shared_ptr<Model::r_story> story);
    void OnClaimed(const Model::r_story& story);
    void OpenStoryPopup(const Model::r_story& story);

    WeakRef<Object> mainNew;
    WeakRef<Object> sideNew;
    WeakRef<PageCtr> list;
    WeakRef<Table> grid;
    std::vector<WeakRef<StoryButtonCtr>> buttonList;
    WeakRef<PopupCtr> viewer;
    WeakRef<Table> pictures;
    std::map<int, Pending> claims; // by story_id
};
