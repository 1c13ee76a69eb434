#include "modes/fights/TicketButton.h"

#include "core/state/Num.h"

COMPONENT(TicketButton);

void TicketButton::OnCreate() {
    Bind(sprite, "");
    Bind(labelCost, "Label");
    Bind(labelCaption, "Label2");
}

void TicketButton::SetLook(const Look& look) {
    sprite->SetSprite(look.sprite);
    labelCost->SetColor(look.cost);
    labelCaption->SetColor(look.caption);
}

void TicketButton::SetCost(const BigInteger& tickets) {
    labelCost->SetText("x" + Num::MarkNum(std::max<BigInteger>(tickets, 1)));
}
