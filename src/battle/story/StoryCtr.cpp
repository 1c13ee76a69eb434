#include "battle/story/StoryCtr.h"

#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/GetRewardLineCtr.h"
#include "shell/widgets/TableRows.h"

COMPONENT(StoryCtr);

void StoryCtr::OnCreate() {
    Bind(mainNew, "Select/Main/New");
    Bind(sideNew, "Select/Side/New");
    Bind(list, "StoryList");
    Bind(grid, "StoryList/ScrollView/Grid");
    Bind(viewer, "StoryPopup");
    Bind(pictures, "StoryPopup/ScrollView/Table");
    BindClickWithSound(this, "Select/Main", [this](Object*) { OpenList(Main); });
    BindClickWithSound(this, "Select/Side", [this](Object*) { OpenList(Side); });
    BindClick(this, "CloseButton", &StoryCtr::ClosePopup);
    BindClick(viewer.Get(), "CloseButton", &PopupCtr::ClickClose);
}

void StoryCtr::Open() {
    NewMarkCheck();
    PopupCtr::Open();
}

void StoryCtr::Close() {
    viewer->Close();
    PopupCtr::Close();
    Ui().NewMarkCheck();
}

/// Goes one step back, like the back key.
void StoryCtr::ClosePopup(Object* button) {
    if (list->Showing()) return list->ClickClose(button);
    ClickClose(button);
}

bool StoryCtr::NewMarkCheck() {
    const auto hasNew = [](Kind kind) {
        return std::ranges::any_of(Data().r_story_list, [kind](const auto& story) {
            return story->story_type == kind && StateOfEpisode(*story) == EpisodeState::New;
        });
    };
    mainNew->SetActive(hasNew(Main));
    sideNew->SetActive(hasNew(Side));
    for (const WeakRef<StoryButtonCtr>& row : buttonList) row->ShowState();
    return mainNew->Active() || sideNew->Active();
}

void StoryCtr::OpenList(Kind kind) {
    auto stories = Data().r_story_list;
    std::erase_if(stories, [kind](const auto& story) { return story->story_type != kind; });
    std::ranges::sort(stories, {}, [kind](const auto& story) {
        return std::pair(kind == Main ? story->story_order : 0, story->story_id);
    });
    buttonList = ShowRows<StoryButtonCtr>(*grid, stories.size());
    for (size_t i = 0; i < stories.size(); ++i) buttonList[i]->InitData(stories[i], {this, &StoryCtr::Read});
    list->Find<ScrollView>("ScrollView")->Reset();
    list->Open();
}

void StoryCtr::Read(std::shared_ptr<Model::r_story> story) {
    const EpisodeState state = StateOfEpisode(*story);
    if (state == EpisodeState::Locked) return;
    if (state == EpisodeState::New) Claim(story);
    OpenStoryPopup(*story);
}

void StoryCtr::Claim(std::shared_ptr<Model::r_story> story) {
    Pending& claim = claims[story->story_id];
    if (claim) return;
    const auto answered = [this, story](int result) {
        if (result == 1) OnClaimed(*story);
    };
    const BigInteger total = BalanceWith({story->reward_id, story->reward_count});
    DataUpdateManager::Ins().StoryReward(story->story_id, story->reward_id, total,
                                         claim.Until(this, answered));
}

void StoryCtr::OnClaimed(const Model::r_story& story) {
    Ui().getRewardLineCtr->GetObject({story.reward_id, story.reward_count});
    Ui().NewMarkCheck(); // the menu's mark too: the screen may be closed by now
}

void StoryCtr::OpenStoryPopup(const Model::r_story& story) {
    SoundManager::Click();
    const std::string id = std::to_string(story.story_id);
    const std::string atlas = LoadAssetBundle::Ins().GetAtlas("StoryImage", id + "Atlas");
    for (const int number : {1, 2}) {
        Sprite& picture = *pictures->object().Child(number - 1)->Get<Sprite>();
        picture.SetAtlas(atlas);
        picture.SetSprite(atlas.empty() ? "" : id + "_" + std::to_string(number));
    }
    pictures->Reposition();
    viewer->Find<Label>("Title")->SetText(Message::GetMessage(story.story_name_tk));
    viewer->Find<ScrollView>("ScrollView")->Reset();
    viewer->Open();
}
