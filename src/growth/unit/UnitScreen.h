#pragma once

#include "core/state/DataManager.h"
#include "shell/ScreenCtr.h"

/// A part of the unit popup. It keeps only which unit it shows, and `Refresh` draws from the player's records
/// as they are. By the time a reply comes, that may be another unit than the one that was sent.
class UnitScreen : public ScreenCtr {
protected:
    using Unit = std::shared_ptr<Model::r_unit>;
    using Owned = std::shared_ptr<Model::p_unit>;

    /// None: not owned.
    Owned p_unit() const { return Data().p_unit_list.Find(r_unit->unit_id); }
    int Copies() const { return p_unit() ? p_unit()->amount : 0; }
    bool Shows(int unit_id) const { return Showing() && r_unit->unit_id == unit_id; }

    Unit r_unit;
};

// What a step does to a number, in the colours of a dark ground: "7(-6)", "0(+2)".
inline std::string WithLoss(const std::string& now, const std::string& loss) {
    return now + "([d43031]-" + loss + "[FFFFFF])";
}
inline std::string WithGain(const std::string& now, const std::string& gain) {
    return now + "([6def47]+" + gain + "[FFFFFF])";
}
