#pragma once

#include "engine/BigInteger.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The class of the style <RewardBox>: an item or a unit with its count, in a frame for its rarity.
class RewardBox : public Component {
public:
    void Show(int item_id, const std::string& count);

    void OnCreate() override;

private:
    WeakRef<Sprite> icon;
    WeakRef<Label> label;
};

/// A number such as "12,000".
std::string GroupedNumber(const BigInteger& number);
/// A count such as "x5", or what the player's language makes of it.
std::string CountText(const std::string& count);
