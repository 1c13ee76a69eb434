#pragma once

#include "core/model/Model.h"
#include "core/state/State.h"

/// The elixir of an ordinary monster in a stage.
BigInteger KillElixir(const Model::r_stage& chapter, int stage);
/// What the bought gold buff makes of a kill's gold now.
int GoldBuffFactor();

/// What a kill gives at the player's present strength. It's worked out whenever that changes, not at each
/// kill.
class KillRewards {
public:
    BigInteger getGold; // of all quests in one second; what kills pay is measured by it

    void GetGoldInfoUpdate();
    void GetElixirInfoUpdate(const Model::r_stage& chapter, int stage);

    struct Reward {
        BigInteger gold;
        BigInteger elixir;
        int goldCoins; // that jump out
        int elixirCoins;
    };
    /// Of one kill, with the luck that pays tenfold. The rolls go from 1 to 10,000.
    Reward Roll(State::PlAYER_TYPE killed, int goldRoll, int elixirRoll) const;

private:
    struct Gain {
        BigInteger npc;
        BigInteger boss;
        BigInteger goldGia;
        float tenfold = 0; // chance in percent

        const BigInteger& Of(State::PlAYER_TYPE killed) const;
    };
    Gain gold_;
    Gain elixir_;
};
