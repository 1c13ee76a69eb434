#pragma once

#include "core/model/Model.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "shell/widgets/Portrait.h"

/// What several of the guild's panels show alike.
namespace Guilds {

/// Without an account, the first costume.
void UpdateProfileIcon(Portrait& portrait, const std::shared_ptr<Model::p_account>& account);
/// A member of the player's guild, standing in the costume that the member wears.
void SetPlayerSkeleton(Skeleton& figure, const Model::p_account& account);
/// A unit that stands. Unit 0 hides the figure.
void SetFriend(Skeleton& figure, int unit_id, int link);

void RewardPopup(const std::vector<Model::reward_item>& rewards);
/// Tells that a request or its reply got lost.
void ShowLoss();

/// Half transparent and not touchable while it isn't offered.
void SetOffered(Sprite& button, bool offered);
/// Empties an input. The hint stands in it until something is typed.
void ShowHint(TextInput& input, const std::string& hint);

} // namespace Guilds
