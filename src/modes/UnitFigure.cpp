/*
 * Loads a unit's skeleton and rebuilds the figure with it; the scale is set after the data, which
 * replaces it.
 */
#include "modes/UnitFigure.h"

#include "shell/services/LoadAssetBundle.h"

void SetUnitFigure(Skeleton& figure, int unit_id, float scale, bool isLinked) {
    figure.data = LoadAssetBundle::Ins().GetSpine("Unit", std::to_string(unit_id));
    figure.data.scale = scale;
    figure.skin = isLinked ? "Char_2" : "Char_1";
    figure.Rebuild();
}
