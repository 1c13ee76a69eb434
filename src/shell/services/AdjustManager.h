#pragma once

#include "core/state/State.h"
#include "engine/Object.h"

#include <map>
#include <string>
#include <utility>

/// Reports adverts, purchases and stage milestones to the attribution service, which knows each by a token.
/// Only the live editions report.
class AdjustManager : public Component {
public:
    static AdjustManager& Ins();
    void OnCreate() override;

    /// Starts the service; harmless when it runs already.
    void init();
    /// `_event_id` is the shop or gacha id where each has a token of its own. What has no token isn't sent.
    void AdjustEventSend(State::ADJUST_STATE _state, int _event_id = 0, const std::string& _tmp_str = {});
    /// To be called whenever the player has come further than ever.
    void AdjustStageProgress();

private:
    std::map<std::pair<int, int>, std::string> events_; // by state and id; 0: whatever the id
    std::map<std::pair<int, int>, std::string> stages_; // by chapter and stage
};
