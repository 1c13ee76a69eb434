#include "growth/unit/UnitLooks.h"

#include "shell/services/LoadAssetBundle.h"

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
