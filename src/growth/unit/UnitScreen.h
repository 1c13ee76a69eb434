#pragma once

#include "core/state/DataManager.h"
#include "shell/ScreenCtr.h"

/// A part of the unit popup. `Refresh` reads the player's records anew. When a reply comes, the popup may
/// already show another unit than the one in the request.
class UnitScreen : public ScreenCtr {
protected:
    using Unit = std::shared_ptr<Model::r_unit>;
    using Owned = std::shared_ptr<Model::p_unit>;

    /// The player's record of the unit; none if it isn't owned.
    Owned p_unit() const { return Data().p_unit_list.Find(r_unit->unit_id); }
    int Copies() const { return p_unit() ? p_unit()->amount : 0; }
    bool Shows(int unit_id) const { return Showing() && r_unit->unit_id == unit_id; }

    Unit r_unit;
};

// A number and how it will change, such as "7(-6)" or "0(+2)", in colours for a dark background.
inline std::string WithLoss(const std::string& now, const std::string& loss) {
    return now + "([d43031]-" + loss + "[FFFFFF])";
}
inline std::string WithGain(const std::string& now, const std::string& gain) {
    return now + "([6def47]+" + gain + "[FFFFFF])";
}
