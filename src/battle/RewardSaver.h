#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// Reports drops, gifts and rewards for adverts to the server.
class RewardSaver : public Component {
public:
    static RewardSaver& Ins();

    /// Calls back with whether the player has got them.
    void SaveItems(const Model::List<Model::reward_item>& rewards, bool isForAdvert, Callback<bool> end);
    /// `isTapped` is false for a gift that the collector, a piece of equipment, has fetched.
    void SaveGift(std::shared_ptr<Model::reward_item> reward, int gift_id, bool isJackpot, bool isAdvertFree,
                  Callback<bool> end, bool isTapped = true);

private:
    Callback<int> ResultCallback(Callback<bool> end);
};
