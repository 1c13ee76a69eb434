#pragma once

#include "engine/BigInteger.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// Something to be had, in a frame that tells how rare it is: the style <RewardBox>.
class RewardBox : public Component {
public:
    void Show(int item_id, const std::string& count);

    void OnCreate() override;

private:
    Ref<Sprite> icon;
    Ref<Label> label;
};

/// "12,000"
std::string GroupedNumber(const BigInteger& number);
/// "x5", or what the player's language makes of it.
std::string CountText(const std::string& count);
