#pragma once

#include "battle/DamageNumberCtr.h"
#include "engine/BigInteger.h"

#include <span>
#include <vector>

/// The damage numbers of one fighter. They are used again and again; a new one is made only when all of them
/// show.
class DamageNumbers : public Component {
public:
    void OnCreate() override;
    /// Shows the damage of a hit; `isCritical` is the HitKind.
    void Show(const BigInteger& damage, int isCritical);
    /// Shifts each number by the next of these vectors, and after the last by the first again, for hits that
    /// come too fast for one position. An empty span ends that. The vectors aren't copied, so they must live
    /// as long as this object.
    void SpreadOver(std::span<const Vec2> offsets);

private:
    std::span<const Vec2> shifts;
    size_t nextShift = 0;
    std::vector<WeakRef<DamageNumberCtr>> damageNumberCtrList;
};
