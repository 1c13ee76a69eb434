#include "engine/Content.h"

#include "engine/draw/Atlas.h"
#include "engine/motion/Figures.h"
#include "engine/motion/ParticleKind.h"
#include "engine/sound/Sounds.h"

void LoadContent(const std::filesystem::path& folder) {
    Atlas::Load((folder / "art").string());
    Figures::Load(folder);
    ParticleKind::Load(folder);
    Sounds::Load(folder);
}
