/*
 * Plays a short timed scene with the cards of the two units that RaidFight holds. OnShow starts
 * LastAttackCutIn, which dresses both cards, sends them in from opposite sides, waits, sends them
 * out and closes the screen. The routine doesn't wait for the moves themselves, so its two pauses
 * have to fit their durations.
 */
#include "battle/raid/RaidFight.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "shell/ScreenCtr.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"

/// The cut-in before the finishing blow: the two units rush across the screen. It closes by itself.
class RaidCutIn : public ScreenCtr {
public:
    void OnCreate() override {
        Bind(attackerSpr, "Unit/Attacker");
        Bind(deffenderSpr, "Unit/Deffender");
    }
    void OnShow() override { Start(LastAttackCutIn()); }

private:
    // The sign is a factor on the x distance, so the same moves serve both directions.
    enum Heading { Left = -1, Right = 1 };

    Routine LastAttackCutIn();
    static void ShowUnit(Sprite& card, int unit_id, bool isLinked);
    static void RushIn(Object& card, Vec2 from, Heading heading);
    static void RushOut(Object& card, Heading heading);

    WeakRef<Sprite> attackerSpr;
    WeakRef<Sprite> deffenderSpr;
};
COMPONENT(RaidCutIn);

Routine RaidCutIn::LastAttackCutIn() {
    constexpr int cutInSound = 922037;
    SoundManager::Instance().PlaySFX(cutInSound);
    const RaidFight& raid = RaidFight::Ins();
    ShowUnit(*attackerSpr, raid.Attack_unit_id, raid.attacker_unit_link);
    ShowUnit(*deffenderSpr, raid.Deffender_unit_id, raid.deffender_unit_link);
    RushIn(attackerSpr->object(), {870, 245}, Left);
    RushIn(deffenderSpr->object(), {-875, -170}, Right);
    // By now the rush of 0.5 seconds is over, while the slow drift of 1.5 seconds is still under
    // way.
    co_await Seconds(1.1);
    RushOut(attackerSpr->object(), Left);
    RushOut(deffenderSpr->object(), Right);
    // Outlasts the exit of 0.7 seconds, so the cards are gone before the screen closes.
    co_await Seconds(1);
    Close();
}

// A linked unit's card lies in another bundle under the same names: unit 12 takes 12_K from
// 12_KAtlas in both cases.
void RaidCutIn::ShowUnit(Sprite& card, int unit_id, bool isLinked) {
    const std::string picture = std::to_string(unit_id) + "_K";
    card.SetAtlas(LoadAssetBundle::Ins().GetAtlas(isLinked ? "Card_K_L" : "Card_K", picture + "Atlas"));
    card.SetSprite(picture);
    const auto unit = FindOne(Data().r_unit_list, &Model::r_unit::unit_id, unit_id);
    card.Find<Label>("Name")->SetText(Message::GetMessage(unit->unit_name_tk));
}

void RaidCutIn::RushIn(Object& card, Vec2 from, Heading heading) {
    // The position comes first, as both moves are relative to it. The attacker starts at x 870,
    // and the rush of 1000 to the left brings it to about -130, with the drift on top.
    card.SetPosition(from);
    MoveBy(card, {1000 * float(heading), 0}, 0.5f).Easing(Ease::OutQuint);
    MoveBy(card, {50 * float(heading), 0}, 1.5f).Easing(Ease::Linear);
}

void RaidCutIn::RushOut(Object& card, Heading heading) {
    MoveBy(card, {3000 * float(heading), 0}, 0.7f).Easing(Ease::InQuad);
}
