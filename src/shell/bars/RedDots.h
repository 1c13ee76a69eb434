#pragma once

#include "core/model/Model.h"

// When the red dots of the main scene show. That depends on the player's state and the server's clock.

/// Whether a product that costs an advert can be had now.
bool IsReady(const Model::r_shop& product);
/// Whether the main shop has a product that costs an advert and can be had now.
bool IsAdvertProductReady();
bool IsEventProductFree();
/// The free summons, by r_gacha::gacha_id. Each is ready again a while after it was last used.
enum class FreeGacha { Attacker = 9004, Defender = 9104, Ancient = 9204 };
bool IsReady(FreeGacha gacha);
/// Whether the player can use any free summon now.
bool IsFreeGachaReady();
/// Whether the timed gift beside the battle can be taken now.
bool IsSpecialGiftReady();
/// Whether a builder of the hideout is idle, or has finished a job.
bool IsBuildReady();
/// Whether one of the player's exploration slots is idle, or its unit is back.
bool IsExploreReady();
/// Whether the player's guild can fight its raid now.
bool IsGuildRaidOn();
bool HasRaidTicket();
