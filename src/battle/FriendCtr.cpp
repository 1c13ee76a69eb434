#include "battle/FriendCtr.h"

#include "shell/services/UnitVoices.h"

COMPONENT(FriendCtr);

void FriendCtr::PlayVoice(SoundManager::SOUND_TYPE sound_type) {
    if (!Showing()) return;
    const auto line = PickVoice(unit_id_, Occasion::General);
    if (!line) return;
    SoundManager& sounds = SoundManager::Instance();
    if (sound_type == SoundManager::FRIEND)
        sounds.LoadAndVoiceSFX_OnlyOne(line->voice_id, unit_id_, sound_type);
    else
        sounds.LoadAndVoiceSFX_Forced(line->voice_id, unit_id_, sound_type);
}
