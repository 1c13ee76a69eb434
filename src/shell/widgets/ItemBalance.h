#pragma once

#include "engine/BigInteger.h"
#include "engine/Object.h"

#include <optional>

/// Of the styles <ItemBalance> and <Owned>: its label always tells how much the player has of an item.
class ItemBalance : public Component {
public:
    /// Another item from now on, with its picture.
    void Show(int item_id);

    void OnShow() override { OnFrame(); }
    void OnFrame() override;
    void Fields(FieldList& field) override;

private:
    int item_ = 0; // none: the label is the screen's
    std::optional<BigInteger> shown_;
};
