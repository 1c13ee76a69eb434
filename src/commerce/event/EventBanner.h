#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// The banner of one event in the list.
class EventOpenCtr : public Component {
public:
    /// `quest` is the event's first quest.
    void Init(std::shared_ptr<Model::r_event> quest, Callback<> openAction);
    /// Marks the banner if there is a reward to claim, and hides it if its event isn't listed
    /// (`IsEventListed`). A hidden banner stays hidden until the main scene starts anew.
    void NewMarkCheck();

private:
    std::shared_ptr<Model::r_event> r_event;
};

/// Writes an event's title on its banner, in two lines.
class EventBannerGlobalCtr : public Component {
public:
    void SetBanner(int event_id);
};
