#pragma once

#include "core/model/PlayerGear.h"
#include "core/model/ReferenceGear.h"
#include "core/model/ReferenceGrowth.h"
#include "gear/GearParts.h"

// An artifact has one reference row for each step of its upgrade. A level grows and costs by the lowest step
// that reaches beyond it.

/// Of all artifacts, each once, in the order of the reference table.
std::vector<int> ArtifactIds();
/// None past the last step.
std::shared_ptr<Model::r_artifact> ArtifactStep(int artifact_id, int upgrade);
/// The step that an owned artifact has reached, and the one after it or none.
const Model::r_artifact& OwnedStep(const Model::p_artifact& own);
std::shared_ptr<Model::r_artifact> NextStep(const Model::p_artifact& own);
/// 0 of one that isn't owned.
int ArtifactCopies(int artifact_id);
/// The stat that it raises.
const Model::r_option& ArtifactOption(const Model::p_artifact& own);

// ---- the player's stats

/// What it adds to its stat, in millionths.
BigInteger ArtifactValue(const Model::p_artifact& own);
/// Fills DataManager's p_artifact_option_list anew, by all artifacts as they are now.
void ArtifactOptionCal();

// ---- level-up

int ArtifactLevelsLeft(const Model::p_artifact& own);
/// As many levels of the batch as the balance covers, one at least. Not for one without levels left.
LevelOffer ArtifactOffer(const Model::p_artifact& own, LevelUpType type, int batch,
                         const BigInteger& balance);
/// What so many more levels add to its stat.
float ArtifactGain(const Model::p_artifact& own, int levels);

// ---- advance

/// Which of the next step's conditions the player meets.
struct AdvanceConditions {
    bool copies = false, highElixir = false, level = false;
    bool All() const { return copies && highElixir && level; }
};
/// None of them at the last step.
AdvanceConditions AdvanceConditionsOf(const Model::p_artifact& own);

// ---- texts, each with the stat's unit

std::string ArtifactValueText(const Model::r_option& option, const BigInteger& value);
std::string ArtifactGainText(const Model::r_option& option, float gain);
std::string AdvanceBonusText(const Model::r_option& option, float bonus);
/// The copies held and those that the next step takes: "3/5", or "Max".
std::string ArtifactCopiesText(const Model::p_artifact& own);
