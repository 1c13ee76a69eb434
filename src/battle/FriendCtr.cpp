#include "battle/FriendCtr.h"

#include "core/state/DataManager.h"
#include "engine/Random.h"

COMPONENT(FriendCtr);

static constexpr int idleLine = 11; // a type of voices

void FriendCtr::Init(int unit_id) {
    unit_id_ = unit_id;
    r_voice_list.clear();
    for (const auto& voice : Data().r_voice_list)
        if (voice->unit_id == unit_id && voice->type == idleLine) r_voice_list.push_back(voice);
}

void FriendCtr::PlayVoice(SoundManager::SOUND_TYPE sound_type) {
    if (!Showing() || r_voice_list.empty()) return;
    const int voice = r_voice_list[Random(0, int(r_voice_list.size()) - 1)]->voice_id;
    SoundManager& sounds = SoundManager::Instance();
    if (sound_type == SoundManager::FRIEND)
        sounds.LoadAndVoiceSFX_OnlyOne(voice, unit_id_, sound_type);
    else
        sounds.LoadAndVoiceSFX_Forced(voice, unit_id_, sound_type);
}
