/*
 * Shows a costume's picture and a frame for its price. Each way of showing one first finds a
 * costume record, by icon and gender or by id, and hands it to Draw, where null stands for the
 * first costume.
 */
#include "shell/widgets/Portrait.h"

#include "core/Lookup.h"
#include "core/state/CostumeRules.h"
#include "core/state/DataManager.h"

COMPONENT(Portrait);

static constexpr int firstCostume = 100011;

void Portrait::OnCreate() {
    Bind(frame, "");
    Bind(picture, "Sprite");
}

int OwnPortraitCostume() {
    const auto costume = CostumeOf(Data().p_account->char_icon, Data().p_account->gender);
    // A costume that exists but isn't in the player's own list falls back to the first one as
    // well.
    return costume && Data().p_costume_list.Has(costume->costume_id) ? costume->costume_id : firstCostume;
}

void Portrait::ShowOwn() { ShowCostume(OwnPortraitCostume()); }

void Portrait::Show(const Model::p_account& account) { Show(account.char_icon, account.gender); }
// Draw gets a bare pointer that is sure to be valid only during this call, so it must not keep it.
void Portrait::Show(int origin_id, int gender) { Draw(CostumeOf(origin_id, gender).get()); }

void Portrait::ShowCostume(int costume_id) {
    Draw(FindFirst(Data().r_costume_list, &Model::r_costume::costume_id, costume_id).get());
}

void Portrait::Draw(const Model::r_costume* costume) {
    picture->SetSprite(std::to_string(costume ? costume->costume_id : firstCostume) + "_S");
    // Without a record the price counts as 0, which gives borderline_01.
    CostumeBorderLineSetting(*frame, costume ? costume->costume_amount : 0);
}

void CostumeBorderLineSetting(Sprite& borderline, int costumeAmount) {
    const WeakRef<Object> parent = borderline.object().Parent();
    if (parent && parent->name == "GuildMaster") return; // has a frame of its own
    // Any other amount leaves the sprite as it was, so a new price needs a case of its own here.
    switch (costumeAmount) {
    case 0:
        return borderline.SetSprite(DataManager::borderline_01);
    case 500:
        return borderline.SetSprite(DataManager::borderline_02);
    case 1000:
        return borderline.SetSprite(DataManager::borderline_03);
    case 2000:
    case 4000:
        return borderline.SetSprite(DataManager::borderline_04);
    }
}
