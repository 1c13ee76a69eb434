#pragma once

#include "core/model/Model.h"
#include "core/state/State.h"

/// The elixir of an ordinary monster in a stage.
BigInteger KillElixir(const Model::r_stage& chapter, int stage);
/// The factor by which the bought gold buff raises the gold of kills now; 1 without it.
int GoldBuffFactor();

/// What a kill gives at the player's present strength. It's worked out whenever that changes, not at each
/// kill.
class KillRewards {
public:
    BigInteger getGold; // of all gold quests in one second; the gold of kills is worked out from it

    void GetGoldInfoUpdate();
    void GetElixirInfoUpdate(const Model::r_stage& chapter, int stage);

    struct Reward {
        BigInteger gold;
        BigInteger elixir;
        int goldCoins; // that jump out
        int elixirCoins;
    };
    /// What one kill pays. Each roll, from 1 to 10,000, decides whether its reward is ten times as much.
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
