#pragma once

#include "core/model/ItemIds.h"
#include "core/state/State.h"
#include "engine/BigInteger.h"
#include "engine/Callback.h"

/// What pays for a fight or a sweep: a ticket, or an advert for whoever has none left.
struct Tickets {
    int item;
    int advertProduct; // shop product that counts the adverts
    State::ADS_TYPE advert;

    BigInteger Count() const;
    bool Any() const { return Count() >= 1; }
    /// Whether buttons for an advert replace those for a ticket.
    bool OffersAdvert() const;
    /// Shows the advert and lets the shop count it. `paid` doesn't run if the advert wasn't watched to its
    /// end or the shop refuses it.
    void PayByAdvert(Callback<> paid) const;
};

inline constexpr Tickets dungeonTickets{Item::DungeonTicket, 7851001,
                                        State::ADS_TYPE::GOLEM_DUNGEON_ENTRANCE};
inline constexpr Tickets expeditionTickets{Item::ExpeditionTicket, 7851002,
                                           State::ADS_TYPE::EXPEDITION_ENTRANCE};
