#pragma once

#include "core/model/Model.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "shell/widgets/Portrait.h"

/// Display helpers that the guild's panels share.
namespace Guilds {

/// Shows a player's portrait. Without an account, it shows the first costume.
void UpdateProfileIcon(Portrait& portrait, const std::shared_ptr<Model::p_account>& account);
/// Shows a member of the player's guild, standing in the costume that the member wears.
void SetPlayerSkeleton(Skeleton& figure, const Model::p_account& account);
/// Shows a unit that stands. Unit 0 hides the figure.
void SetFriend(Skeleton& figure, int unit_id, int link);

void RewardPopup(const std::vector<Model::reward_item>& rewards);
/// Shows the message that a request or its reply got lost.
void ShowRequestLost();

/// Enables a button, or disables it and makes it half transparent.
void SetEnabled(Sprite& button, bool isEnabled);
/// Empties an input, which then shows the hint until something is typed.
void ClearToHint(TextInput& input, const std::string& hint);

} // namespace Guilds
