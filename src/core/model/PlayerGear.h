#pragma once

#include "core/model/Record.h"
#include "core/state/State.h"

namespace Model {

/// One owned piece of equipment.
struct p_equip {
    COLUMNS(p_equip,
        (int, equip_id)
        (int, rare) // 3 at first, one more per limit break
        (State::OPTION[3], equip_effect, Key("equip_effect#"))
        (int[3], equip_effect_level, Key("equip_effect#_level")))

    void Complete(const Row& row);
};

/// One bought extra effect of equipment.
struct p_equip_remodeling {
    COLUMNS(p_equip_remodeling,
        (int, equip_remodeling_id)
        (int, equip_remodeling_level))

    void Complete(const Row& row);
};

/// When the gathering of memory stones ends.
struct p_equip_memorystone {
    COLUMNS(p_equip_memorystone,
        (DateTime, max_time))
};

/// One owned piece of ancient equipment.
struct p_ancient_equip {
    COLUMNS(p_ancient_equip,
        (int, ancient_equip_id)
        (int, ancient_equip_set_id, Computed)
        (int, amount) // copies
        (int, enhance_lv))

    void SetAncientEquip(const Row& row) { Read(*this, row); }
    /// Finds the set in the reference rows.
    void Complete(const Row& row);
};

/// One costume of a player.
struct p_costume {
    COLUMNS(p_costume,
        (int, player_uid, Optional()) // set for other players' costumes
        (int, costume_id)
        (int, costume_level)
        (int, wear)) // 1: worn

    void CostTumeSetting(const Row& row) { Read(*this, row); }
};

/// One owned artifact.
struct p_artifact {
    COLUMNS(p_artifact,
        (int, artifact_id)
        (int, artifact_level)
        (int, artifact_upgrade)
        (int, amount)) // copies

    void ArtifactSetting(const Row& row) { Read(*this, row); }
};

/// One slot of the artifact store.
struct p_artifact_store {
    COLUMNS(p_artifact_store,
        (int, artifact_id)
        (int, target_amount)  // copies sold in all
        (int, current_amount) // copies bought
        (int, unit_cost)
        (int, sold_out))
};

} // namespace Model
