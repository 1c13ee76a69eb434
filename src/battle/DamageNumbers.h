#pragma once

#include "battle/DamageNumberCtr.h"
#include "engine/BigInteger.h"

#include <vector>

/// The damage numbers of one fighter. Each is used again and again; a new one is made when all are in the
/// air.
class DamageNumbers : public Component {
public:
    void OnCreate() override;
    /// Shows how much a hit took; `isCritical` tells how it was struck.
    void Show(const BigInteger& damage, int isCritical);

private:
    std::vector<Ref<DamageNumberCtr>> damageNumberCtrList;
};
