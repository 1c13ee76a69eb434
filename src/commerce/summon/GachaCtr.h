#pragma once

#include "core/model/Model.h"
#include "core/state/State.h"
#include "engine/ui/Label.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/Waiting.h"

#include <optional>

/// One offer of the summon screen. Its layout has a button for each way to pay. Runs the draw, from the tap
/// to the reward popup.
class GachaCtr : public Component {
public:
    void init(std::shared_ptr<Model::r_gacha> gacha);

private:
    /// How a draw is paid.
    struct Payment {
        int item;
        BigInteger price;
        int buyCount = -1; // purchases so far; -1 if the price doesn't grow with them
        bool isAdvert = false;
        std::optional<State::ADJUST_STATE> reported; // to the attribution service
    };
    Payment InDiamonds() const;
    Payment InTickets() const;
    Payment InElixir() const;

    void UISetting();
    void CostInfoUpdate();
    void TimeUpdate();

    void ClickDiaGacha(Object* button);
    void ClickTicket(Object* button) { PayAtOnce(button, InTickets()); }
    void ClickElixir(Object* button) { PayAtOnce(button, InElixir()); }
    void ClickAds(Object* button);
    bool CanDraw(const Payment& payment) const;
    void PayAtOnce(Object* button, const Payment& payment);
    void Draw(WeakRef<Object> button, const Payment& payment);
    void CachaResult(const std::vector<int>& units, const Model::List<Model::p_ancient_equip>& equipment,
                     const BigInteger& stones, bool isAdvert);
    void CountDraws();

    std::shared_ptr<Model::r_gacha> r_gacha;
    Pending isGachaPlaying;

    // Not in every layout:
    WeakRef<Object> buttonDia;
    WeakRef<Object> buttonTicket;
    WeakRef<Object> buttonElixir;
    WeakRef<Object> buttonAds;
};
