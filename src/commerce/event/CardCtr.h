#pragma once

#include "core/model/Model.h"
#include "engine/ui/Sprite.h"

/// One card of the card event.
class CardCtr : public Component {
public:
    void Init(std::shared_ptr<Model::p_event_card> record);

    int Number() const { return card->card_num; }
    bool IsFaceUp() const { return card->is_open != FaceDown; }
    /// Whether the card is face up, and not one of a pair that has been found.
    bool IsUnmatched() const { return card->is_open == FaceUp; }

    /// Turns the card over.
    Routine CardFilp(bool open);
    /// Shakes the card, and turns it face down.
    Routine FailMatch();

    void OnCreate() override;

private:
    enum { FaceDown, FaceUp };

    void CardState(bool open);

    std::shared_ptr<Model::p_event_card> card;
    WeakRef<Sprite> animaImg;
};
