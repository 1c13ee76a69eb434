#include "engine/Content.h"

#include "engine/art/Atlas.h"
#include "engine/art/Figures.h"
#include "engine/motion/ParticleKind.h"
#include "engine/sound/Sounds.h"

void LoadContent(const std::filesystem::path& folder) {
    Atlas::Load((folder / "art").string());
    Figures::Load(folder);
    ParticleKind::Load(folder);
    Sounds::Load(folder);
}
