#pragma once

#include "core/model/Model.h"

// What makes the red dots of the main scene shine, by the player's state and the server's clock.

/// A product that costs an advert can be had now.
bool IsReady(const Model::r_shop& product);
/// One of the shop is.
bool IsAdvertProductReady();
/// Something is free in the event shop.
bool IsEventProductFree();
/// Each is free again a while after the last one. The values are of r_gacha::gacha_id.
enum class FreeDraw { Attacker = 9004, Defender = 9104, Ancient = 9204 };
bool IsReady(FreeDraw draw);
/// One is, of those that are open.
bool IsFreeDrawReady();
/// A building of the hideout is done or idle.
bool IsBuildReady();
/// An own place for explorers is idle, or its explorer is back.
bool IsExploreReady();
/// The player's guild can fight its raid now,
bool IsGuildRaidOn();
/// and the player has a ticket for it.
bool HasRaidTicket();
