#include "shell/widgets/HeroFigure.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "shell/services/LoadAssetBundle.h"

std::shared_ptr<Model::r_costume> WornCostume() {
    const DataManager& data = DataManager::Ins();
    for (const auto& [id, costume] : data.p_costume_list)
        if (costume->wear == 1)
            return FirstOrNone(data.r_costume_list,
                               [id](const Model::r_costume& each) { return each.costume_id == id; });
    return nullptr;
}

static SkeletonData Figure(int origin) {
    const DataManager& data = DataManager::Ins();
    const auto costume = FirstOrNone(data.r_costume_list, [&](const Model::r_costume& each) {
        return each.origin_id == origin && each.gender == data.p_account->gender;
    });
    return costume ? LoadAssetBundle::Ins().GetSpine("Costume", std::to_string(costume->costume_id))
                   : SkeletonData();
}

SkeletonData HeroFigure() {
    constexpr int firstCostume = 1000011;
    const auto worn = WornCostume();
    const SkeletonData dressed = Figure(worn ? worn->origin_id : firstCostume);
    return dressed.HasSkeleton() ? dressed : Figure(firstCostume);
}
