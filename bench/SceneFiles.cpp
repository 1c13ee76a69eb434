#include "Ratio.h"
#include "engine/Content.h"
#include "engine/ui/SceneFile.h"

#include <pugixml.hpp>

/// The bare reading of a scene file and of those that it includes.
static size_t ReadBare(const std::string& name) {
    pugi::xml_document document;
    document.load_file((SOURCE_DIR "/scenes/" + name + ".xml").c_str());
    size_t count = 1;
    for (const auto& include : document.select_nodes("//Include"))
        count += ReadBare(include.node().attribute("file").value());
    return count;
}

/// The main scene with all its screens, from their files to objects, as at each start of the game.
static void MainScene(benchmark::State& state) {
    LoadContent(SOURCE_DIR "/content");
    SceneFile::SetFolder(SOURCE_DIR "/scenes");
    CompareToBare(state, [] { return SceneFile::Read("MainScene"); }, [] { return ReadBare("MainScene"); });
}
BENCHMARK(MainScene)->UseManualTime()->Unit(benchmark::kMillisecond); // at most 10 times bare

BENCHMARK_MAIN();
