#include "battle/DamageNumbers.h"

#include "core/state/Num.h"

COMPONENT(DamageNumbers);

void DamageNumbers::OnCreate() {
    WeakRef<DamageNumberCtr> first;
    Bind(first, "LabelDamage");
    damageNumberCtrList = {first};
}

void DamageNumbers::Show(const BigInteger& damage, int isCritical) {
    WeakRef<DamageNumberCtr> idle;
    for (const auto& number : damageNumberCtrList) {
        if (number->isPlay())
            number->UpMove();
        else if (!idle)
            idle = number;
    }
    if (!idle) {
        idle = damageNumberCtrList.front()->object().CopyTo(object())->Get<DamageNumberCtr>();
        damageNumberCtrList.push_back(idle);
    }
    if (!shifts.empty()) object().SetShift(shifts[nextShift++ % shifts.size()]);
    idle->Init(Num::MarkNum(damage), isCritical);
}

void DamageNumbers::SpreadOver(std::span<const Vec2> offsets) {
    shifts = offsets;
    object().SetShift({});
}
