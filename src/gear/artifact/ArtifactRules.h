#pragma once

#include "core/model/PlayerGear.h"
#include "core/model/ReferenceGear.h"
#include "core/model/ReferenceGrowth.h"
#include "gear/LevelOffers.h"

// An artifact has one reference row for each step of its upgrade. What a level adds, its price in high elixir
// and the factor by which the price in elixir grows are those of the lowest step in which the level can be
// reached. The price in elixir starts from `cost_1` of the step that the player owns.

/// The ids of all artifacts, each once, in the order of the reference table.
std::vector<int> ArtifactIds();
/// An artifact's row for a step; none past the last one.
std::shared_ptr<Model::r_artifact> ArtifactStep(int artifact_id, int upgrade);
/// The step that an owned artifact has reached, and the one after it or none.
const Model::r_artifact& OwnedStep(const Model::p_artifact& own);
std::shared_ptr<Model::r_artifact> NextStep(const Model::p_artifact& own);
/// How many copies the player has; 0 of an artifact that isn't owned.
int ArtifactCopies(int artifact_id);
/// The stat that an artifact raises.
const Model::r_option& ArtifactOption(const Model::p_artifact& own);

// ---- the player's stats

/// What an artifact adds to its stat, in millionths.
BigInteger ArtifactValue(const Model::p_artifact& own);
/// Fills DataManager's p_artifact_option_list anew, by all artifacts as they are now.
void ArtifactOptionCal();

// ---- level-up

int ArtifactLevelsLeft(const Model::p_artifact& own);
/// As many levels of the batch as the balance covers, one at least. Not to be called for an artifact at the
/// highest level of its step.
LevelOffer ArtifactOffer(const Model::p_artifact& own, LevelUpType type, int batch,
                         const BigInteger& balance);
/// What the next `levels` levels add to an artifact's stat, in the stat's own unit.
float ArtifactGain(const Model::p_artifact& own, int levels);

// ---- advance

/// Which of the next step's conditions the player meets.
struct AdvanceConditions {
    bool copies = false, highElixir = false, level = false;
    bool All() const { return copies && highElixir && level; }
};
/// All are false at the last step.
AdvanceConditions AdvanceConditionsOf(const Model::p_artifact& own);

// ---- texts, each with the stat's unit

std::string ArtifactValueText(const Model::r_option& option, const BigInteger& value);
std::string ArtifactGainText(const Model::r_option& option, float gain);
std::string AdvanceBonusText(const Model::r_option& option, float bonus);
/// The copies held and those that the next step needs, such as "3/5"; "Max" at the last step.
std::string ArtifactCopiesText(const Model::p_artifact& own);
