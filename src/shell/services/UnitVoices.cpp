/*
 * Filters the voice lines by unit and occasion, picks one at random and hands its number to
 * SoundManager.
 */
#include "shell/services/UnitVoices.h"

#include "core/state/DataManager.h"
#include "engine/Random.h"
#include "shell/services/SoundManager.h"

std::shared_ptr<Model::r_voice> PickVoice(int unit_id, Occasion occasion) {
    Model::List<Model::r_voice> lines;
    for (const auto& line : Data().r_voice_list)
        if (line->unit_id == unit_id && line->type == int(occasion)) lines.push_back(line);
    // Three lines give the bounds 0 and 2. An empty list is caught first, as its upper bound would
    // be -1.
    return lines.empty() ? nullptr : lines[Random(0, int(lines.size()) - 1)];
}

void PlayVoice(int unit_id, Occasion occasion) {
    if (const auto line = PickVoice(unit_id, occasion))
        SoundManager::Instance().LoadAndVoiceSFX_OnlyOne(line->voice_id, unit_id, SoundManager::NONE);
}
