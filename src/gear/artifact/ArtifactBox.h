#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// An artifact's picture in the frame of its rarity: the style <ArtifactBox>.
class ArtifactBox : public Component {
public:
    void Show(int artifact_id, int upgrade);
    void ShowEmpty();
    /// The sprite with the letters for the rarity of a step.
    static std::string Badge(int upgrade) { return "card_rare_" + std::to_string(upgrade + 1); }

    void OnCreate() override;

private:
    WeakRef<Sprite> spriteFrame;
    WeakRef<Sprite> spriteDeco;
    WeakRef<Sprite> spriteIcon;
    WeakRef<Sprite> spriteRare;
};

/// Plays the flash in the colour of a step. `flashes` is an <ArtifactFlashes>; steps beyond its last flash
/// have none.
void PlayArtifactFlash(const Object& flashes, int upgrade);

/// An artifact to choose for a change, or the slot of the chosen one.
class PF_ArtifactItemCtr : public Component {
public:
    /// Shows an artifact, or an empty slot for id 0.
    void SetData(int id, bool showsCount);
    void SetLock(bool on) { lockObj->SetActive(on); }
    void SetSelect(bool on) { selectObj->SetActive(on); }
    bool IsLocked() const { return lockObj->Active(); }
    int GetArtifactID() const { return artifact_id; }
    int GetUpgrade() const { return upgrade; }

    void OnCreate() override;

private:
    int artifact_id = 0;
    int upgrade = 0; // 0 also for an artifact that isn't owned
    WeakRef<ArtifactBox> box;
    WeakRef<Label> countTxt;
    WeakRef<Object> lockObj;
    WeakRef<Object> selectObj;
};
