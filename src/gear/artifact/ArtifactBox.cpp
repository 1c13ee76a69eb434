#include "gear/artifact/ArtifactBox.h"

#include "core/state/DataManager.h"
#include "engine/motion/Particles.h"
#include "gear/artifact/ArtifactRules.h"

COMPONENT(ArtifactBox);
COMPONENT(PF_ArtifactItemCtr);

static std::string Rare(int upgrade) {
    constexpr const char* names[] = {"r", "sr", "ssr", "ur", "uur", "s"};
    return names[upgrade > 0 && upgrade < std::ssize(names) ? upgrade : 0];
}

void ArtifactBox::OnCreate() {
    Bind(spriteFrame, "");
    Bind(spriteDeco, "SpriteDeco");
    Bind(spriteIcon, "Sprite");
    Bind(spriteRare, "SpriteRare");
}

void ArtifactBox::Show(int artifact_id, int upgrade) {
    spriteFrame->SetSprite("artifact_box_" + Rare(upgrade));
    spriteDeco->SetSprite("artifact_box_detail_" + Rare(upgrade));
    spriteIcon->SetSprite(std::to_string(artifact_id));
    spriteRare->SetSprite(Badge(upgrade));
}

void ArtifactBox::ShowEmpty() {
    spriteFrame->SetSprite("artifact_box_off");
    for (const WeakRef<Sprite>& sprite : {spriteDeco, spriteIcon, spriteRare}) sprite->SetSprite("");
}

void PlayArtifactFlash(const Object& flashes, int upgrade) {
    if (const auto flash = flashes.Child(upgrade)) flash->Get<Particles>()->Play();
}

void PF_ArtifactItemCtr::OnCreate() {
    Bind(box, "Box");
    Bind(countTxt, "Count");
    Bind(lockObj, "Lock");
    Bind(selectObj, "Select");
}

void PF_ArtifactItemCtr::SetData(int id, bool showsCount) {
    artifact_id = id;
    countTxt->SetText(id > 0 && showsCount ? std::to_string(ArtifactCopies(id)) : "");
    const auto own = Data().p_artifact_list.Find(id);
    upgrade = own ? own->artifact_upgrade : 0;
    if (id > 0)
        box->Show(id, upgrade);
    else
        box->ShowEmpty();
}
