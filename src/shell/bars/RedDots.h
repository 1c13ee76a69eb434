#pragma once

// What makes the red dots of the main scene shine, by the player's state and the server's clock.

/// A product of the shop can be had for an advert.
bool IsAdvertProductReady();
/// Something is free in the event shop.
bool IsEventProductFree();
/// A free draw is ready, of those that are open.
bool IsFreeDrawReady();
/// A building of the hideout is done or idle.
bool IsBuildReady();
/// An own place for explorers is idle, or its explorer is back.
bool IsExploreReady();
/// The player's guild can fight its raid now,
bool IsGuildRaidOn();
/// and the player has a ticket for it.
bool HasRaidTicket();
