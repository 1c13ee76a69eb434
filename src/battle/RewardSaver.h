#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// Sends to the server what the battle gives. A save tells it new balances, so of two under way the later one
/// would wipe out the earlier: each waits for its turn, and only then reckons.
class RewardSaver : public Component {
public:
    static RewardSaver& Ins();

    /// Calls back with whether the player has got them.
    void SaveItems(const Model::List<Model::reward_item>& rewards, bool isForAdvert, Call<bool> end);
    void SaveGift(std::shared_ptr<Model::reward_item> reward, int gift_id, bool isJackpot, bool isAdvertFree,
                  Call<bool> end);

private:
    Routine InTurn(std::function<void()> send);
    void Ended(const Call<bool>& end, bool isSaved);

    bool isSaving = false;
};
