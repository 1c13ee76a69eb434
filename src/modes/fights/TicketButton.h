#pragma once

#include "engine/BigInteger.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// Of the style <TicketButton>: what it does ("Label2"), and below that what it costs ("Label"). Its look
/// tells whether it can be used, but doesn't keep taps away.
class TicketButton : public Component {
public:
    struct Look {
        std::string_view sprite;
        Color cost, caption;
    };

    void OnCreate() override;
    void SetLook(const Look& look);
    /// Never less than one.
    void SetCost(const BigInteger& tickets);

private:
    Ref<Sprite> sprite;
    Ref<Label> labelCost;
    Ref<Label> labelCaption;
};
