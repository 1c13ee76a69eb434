#pragma once

#include "shell/services/SoundManager.h"

/// Lets a partner on the battlefield say something now and then.
class FriendCtr : public Component {
public:
    void Init(int unit_id) { unit_id_ = unit_id; }
    /// Says one of the partner's idle lines, unless the partner is hidden.
    void PlayVoice(SoundManager::SOUND_TYPE sound_type);

private:
    int unit_id_ = 0;
};
