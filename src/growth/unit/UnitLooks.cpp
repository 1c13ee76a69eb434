#include "growth/unit/UnitLooks.h"

#include "core/state/DataManager.h"
#include "engine/Random.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"

void ShowFullUnit(Skeleton& figure, int unit_id, bool isLinked) {
    const LoadAssetBundle& bundles = LoadAssetBundle::Ins();
    figure.data = bundles.GetSpine("Unit_Full", std::to_string(unit_id) + (isLinked ? "_L" : ""));
    if (!figure.data.HasSkeleton()) figure.data = bundles.GetSpine("Unit_Full", "111001");
    figure.Rebuild();
    figure.Play("Idle", true);
}

std::string RarityName(int rare_type) {
    constexpr const char* names[] = {"", "r", "sr", "ssr", "ur", "uur", "s", "ss"};
    return size_t(rare_type) < std::size(names) ? names[rare_type] : "";
}

void ShowStars(Table& stars, int grade) {
    constexpr int highestGrade = 5;
    for (int i = 0; i < highestGrade; ++i) stars.object().Child(i)->SetActive(i < grade);
    stars.Reposition();
}

std::shared_ptr<Model::r_voice> PickVoice(int unit_id, Occasion occasion) {
    Model::List<Model::r_voice> lines;
    for (const auto& line : Data().r_voice_list)
        if (line->unit_id == unit_id && line->type == int(occasion)) lines.push_back(line);
    return lines.empty() ? nullptr : lines[Random(0, int(lines.size()) - 1)];
}

void PlayVoice(int unit_id, Occasion occasion) {
    if (const auto line = PickVoice(unit_id, occasion))
        SoundManager::Instance().LoadAndVoiceSFX_OnlyOne(line->voice_id, unit_id, SoundManager::NONE);
}
