#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// How far the player is with an episode. New: opened, but its reward isn't claimed yet.
enum class EpisodeState { Locked, New, Read };
EpisodeState StateOfEpisode(const Model::r_story& story);

/// An episode in the story's list.
class StoryButtonCtr : public Component {
public:
    void InitData(std::shared_ptr<Model::r_story> story, Callback<std::shared_ptr<Model::r_story>> tapped);
    void ShowState();

private:
    std::shared_ptr<Model::r_story> r_story;
};
