#pragma once

#include "core/model/Model.h"
#include "engine/Tween.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/TouchArea.h"

/// The box that flies over the battlefield after a number of kills. The player gets a gift by tapping it in
/// time.
class GiftBox : public Component {
public:
    void OnCreate() override;
    void OnHide() override;

    /// Counts a kill, and sends a box when one is due.
    void GiftInfoUpdate();
    /// Lets one box open by itself: the one in the air, or else the next.
    void SetAuto() { isGetGiftAuto = true; }
    /// Shows a gift that the server has given, and counts it for missions.
    static void OnGiven(std::shared_ptr<Model::reward_item> reward, bool isJackpot);

private:
    Routine AppearGiftEffect();
    void Fly(Tween tween);
    void StopBox();
    Routine CountAgainLater();
    void CountAgain();
    void HideBox();
    void OnFlightLoop();
    void GetGift(Object* tapped);
    Routine GetGiftEffect();
    void Give(std::shared_ptr<Model::r_gift_list> gift, bool isTapped);

    int monster_kill = 0; // since the last box
    bool isGetGiftAuto = false;
    bool isOut = false;    // from its appearance until the kills are counted anew
    double appearedAt = 0; // in game time

    WeakRef<Object> box;
    WeakRef<Skeleton> giftAni;
    WeakRef<TouchArea> giftCol;
    WeakRef<Object> goGiftTouchEffect;
    WeakRef<Object> goBoxLightEffect;
    std::vector<Tween> flight;
    RoutineHandle cFlight;
};
