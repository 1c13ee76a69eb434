#pragma once

#include "engine/ui/Sprite.h"

namespace Model {
struct p_account;
struct r_costume;
} // namespace Model

/// A player's picture, in a frame that tells what its costume has cost: the style <Portrait>. An unknown
/// costume shows as the first one.
class Portrait : public Component {
public:
    /// Shows the player's own picture, or the first costume if the player doesn't own that of the picture.
    void ShowOwn();
    /// Shows any player's picture, by the icon and the gender of the account.
    void Show(const Model::p_account& account);
    void Show(int origin_id, int gender);
    void ShowCostume(int costume_id);
    void ShowDefault() { Draw(nullptr); }

    void OnCreate() override;

private:
    void Draw(const Model::r_costume* costume);

    WeakRef<Sprite> frame;
    WeakRef<Sprite> picture;
};

/// The id of the costume that the player's own portrait shows.
int OwnPortraitCostume();

/// Chooses the frame for a costume of this price.
void CostumeBorderLineSetting(Sprite& borderline, int costumeAmount);
