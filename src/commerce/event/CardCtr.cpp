/*
 * Shows one card of the event and plays its turns. The state lives in the shared record, which
 * CardFilp changes before the animation, so IsFaceUp already answers for the new side while the
 * old picture still shows.
 */
#include "commerce/event/CardCtr.h"

#include "engine/Tween.h"

COMPONENT(CardCtr);

void CardCtr::OnCreate() { Bind(animaImg, "Face"); }

void CardCtr::Init(std::shared_ptr<Model::p_event_card> record) {
    card = std::move(record);
    animaImg->SetSprite(std::to_string(card->card_id) + "_" + std::to_string(card->card_type));
    CardState(IsFaceUp());
}

void CardCtr::CardState(bool open) {
    animaImg->object().SetActive(open);
    object().Get<Sprite>()->SetSprite(open ? "event_card_b" : "event_card");
}

Routine CardCtr::CardFilp(bool open) {
    constexpr float halfTurn = 0.3f; // seconds
    card->is_open = open ? FaceUp : FaceDown;
    object().SetScale(1);
    // The width shrinks to 0 in 0.3 seconds and grows back in another 0.3. The picture is swapped
    // in between, when the card has no width.
    ScaleTo(object(), {0, 1}, halfTurn).Easing(Ease::Linear).Loops(2, Loop::PingPong);
    co_await Seconds(halfTurn);
    CardState(open);
    co_await Seconds(halfTurn);
}

Routine CardCtr::FailMatch() {
    constexpr float tilt = 2; // degrees
    object().SetRotation(tilt);
    // Eight swings of 0.06 seconds take 0.48, just within the wait below. An even number ends at
    // the tilt where it began, so the rotation must be set back to 0.
    Tween shake = RotateTo(object(), -tilt, 0.06f).Easing(Ease::Linear).Loops(8, Loop::PingPong);
    co_await Seconds(0.5);
    shake.Kill();
    object().SetRotation(0);
    co_await CardFilp(false);
}
