/*
 * Fills a row of balances by the icons it holds, and dresses a skeleton as a unit.
 */
#include "modes/ModeLooks.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "shell/services/LoadAssetBundle.h"

void ShowBalances(const Object& balances) {
    for (int i = 0; i < balances.ChildCount(); ++i) {
        const Object& balance = *balances.Child(i);
        // The icon's sprite name doubles as the item id, so it must begin with a number: std::stoi
        // throws otherwise.
        const int item = std::stoi(balance.Find("Icon")->Get<Sprite>()->SpriteName());
        balance.Find("Label")->Get<Label>()->SetText(Num::MarkNum(Data().GetMarkItemAmount(item)));
    }
}

void DressAsUnit(Skeleton& figure, int unit_id, float scale, bool isLinked) {
    figure.data = LoadAssetBundle::Ins().GetSpine("Unit", std::to_string(unit_id));
    figure.data.scale = scale;
    figure.skin = isLinked ? "Char_2" : "Char_1";
    figure.Restart();
}
