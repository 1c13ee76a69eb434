#pragma once

#include "battle/DamageNumberCtr.h"
#include "engine/BigInteger.h"

#include <span>
#include <vector>

/// The damage numbers of one fighter. Each is used again and again; a new one is made when all are in the
/// air.
class DamageNumbers : public Component {
public:
    void OnCreate() override;
    /// Shows how much a hit took; `isCritical` tells how it was struck.
    void Show(const BigInteger& damage, int isCritical);
    /// For hits that come too fast for one place: the numbers take these in turn. None ends that.
    void SpreadOver(std::span<const Vec2> places);

private:
    std::span<const Vec2> shifts;
    size_t nextShift = 0;
    std::vector<Ref<DamageNumberCtr>> damageNumberCtrList;
};
