#pragma once

#include "engine/BigInteger.h"
#include "engine/Object.h"

#include <optional>

/// A label that always shows how much the player has of an item: the styles <ItemBalance>, <WideItemBalance>.
class ItemBalance : public Component {
public:
    /// Shows the balance of this item from now on, and its picture.
    void Show(int item_id);

    void OnShow() override { OnFrame(); }
    void OnFrame() override;
    void Fields(FieldList& field) override;

private:
    int item_ = 0; // 0: the screen writes the label
    std::optional<BigInteger> shown_;
};
