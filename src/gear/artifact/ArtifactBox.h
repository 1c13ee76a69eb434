#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// Of the style <ArtifactBox>: an artifact's picture in the frame of its rarity.
class ArtifactBox : public Component {
public:
    void Show(int artifact_id, int upgrade);
    void ShowEmpty();
    /// The letters that name the rarity of a step.
    static std::string Badge(int upgrade) { return "card_rare_" + std::to_string(upgrade + 1); }

    void OnCreate() override;

private:
    Ref<Sprite> spriteFrame;
    Ref<Sprite> spriteDeco;
    Ref<Sprite> spriteIcon;
    Ref<Sprite> spriteRare;
};

/// Plays that one of <ArtifactFlashes> which has the colour of the step. Later steps have none.
void PlayArtifactFlash(const Object& flashes, int upgrade);

/// An artifact to choose for a change, or the place where the chosen one stands.
class PF_ArtifactItemCtr : public Component {
public:
    /// 0 leaves it empty.
    void SetData(int id, bool showsCount);
    void SetLock(bool on) { lockObj->SetActive(on); }
    void SetSelect(bool on) { selectObj->SetActive(on); }
    bool IsLocked() const { return lockObj->Active(); }
    int GetArtifactID() const { return artifact_id; }
    int GetUpgrade() const { return upgrade; }

    void OnCreate() override;

private:
    int artifact_id = 0;
    int upgrade = 0; // 0 of one that isn't owned, too
    Ref<ArtifactBox> box;
    Ref<Label> countTxt;
    Ref<Object> lockObj;
    Ref<Object> selectObj;
};
