#include "battle/story/StoryButtonCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Stages.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchArea.h"

COMPONENT(StoryButtonCtr);

EpisodeState StateOfEpisode(const Model::r_story& story) {
    const auto own = FindFirst(Data().p_story_list, &Model::p_story::story_id, story.story_id);
    const int type = own ? own->reward_type : 0;
    return type == 1 ? EpisodeState::New : type == 2 ? EpisodeState::Read : EpisodeState::Locked;
}

static std::string EpisodeLockText(const Model::r_story& story) {
    if (story.need_stage_id == 0) return "";
    const auto chapter = ChapterWithId(story.need_stage_id);
    if (!chapter) return "error : none stage";
    return ContinentName(chapter->continent_id) + "  " + std::to_string(chapter->chapter) +
           Message::GetMessage("CHAPTER_CLEAR_OPEN");
}

void StoryButtonCtr::InitData(std::shared_ptr<Model::r_story> story,
                              Callback<std::shared_ptr<Model::r_story>> tapped) {
    r_story = story;
    Find<Label>("TitleNum")
        ->SetText(Message::GetMessageWith("STORY_NUMBER", std::to_string(story->story_order)));
    Find<Label>("Title")->SetText(Message::GetMessage(story->story_name_tk));
    Find<Sprite>("RewardBg/Reward")->SetSprite(std::to_string(story->reward_id));
    Find<Label>("RewardBg/Count")->SetText(std::to_string(story->reward_count));
    Find<Label>("Lock/Label")->SetText(EpisodeLockText(*story));
    SetClick(object(), {this, [story, tapped](Object*) { tapped(story); }});
    ShowState();
}

void StoryButtonCtr::ShowState() {
    const EpisodeState state = StateOfEpisode(*r_story);
    Find("Lock")->SetActive(state == EpisodeState::Locked);
    Find("New")->SetActive(state == EpisodeState::New);
    Find("Get")->SetActive(state == EpisodeState::Read);
}
