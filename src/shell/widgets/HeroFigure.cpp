/*
 * Picks the skeleton for a hero, from the costume worn by the player or from a list of other
 * players' costumes. Both ways arrive at a costume id, where 0 stands for none, and CostumeFigure
 * replaces an id without a skeleton by the first costume.
 */
#include "shell/widgets/HeroFigure.h"

#include "core/Lookup.h"
#include "core/state/CostumeRules.h"
#include "core/state/DataManager.h"
#include "shell/services/LoadAssetBundle.h"

std::shared_ptr<Model::r_costume> WornCostume() {
    const DataManager& data = Data();
    for (const auto& [id, costume] : data.p_costume_list)
        if (costume->wear == 1) return FindFirst(data.r_costume_list, &Model::r_costume::costume_id, id);
    return nullptr;
}

/// The id of a design's costume for this gender; 0 if there is none.
static int CostumeIdOf(int origin_id, int gender) {
    const auto costume = CostumeOf(origin_id, gender);
    return costume ? costume->costume_id : 0;
}

static SkeletonData Figure(int costume_id) {
    return costume_id ? LoadAssetBundle::Ins().GetSpine("Costume", std::to_string(costume_id))
                      : SkeletonData();
}

SkeletonData CostumeFigure(int costume_id, int gender) {
    constexpr int firstCostume = 1000011;
    const SkeletonData dressed = Figure(costume_id);
    // firstCostume names a design, not a costume, so it is turned into the costume of this gender
    // first.
    return dressed.HasSkeleton() ? dressed : Figure(CostumeIdOf(firstCostume, gender));
}

SkeletonData CostumeFigure(const Model::List<Model::p_costume>& costumes, int player_uid, int gender) {
    int choice = 0;
    for (const auto& each : costumes) {
        if (each->player_uid != player_uid) continue;
        // Overwritten by each of the player's costumes until one fits the gender. A player without
        // any leaves it at 0, which leads to the first costume.
        choice = each->costume_id;
        const auto costume = FindFirst(Data().r_costume_list, &Model::r_costume::costume_id, choice);
        if (costume && costume->gender == gender) break;
    }
    return CostumeFigure(choice, gender);
}

SkeletonData HeroFigure() {
    const int gender = Data().p_account->gender;
    const auto worn = WornCostume();
    // The id of the worn costume isn't used directly: its design is looked up again for the
    // account's gender.
    return CostumeFigure(worn ? CostumeIdOf(worn->origin_id, gender) : 0, gender);
}
