#include "engine/motion/Figures.h"

#include "engine/File.h"
#include "engine/Log.h"

#include <pugixml.hpp>
#include <sstream>

/// A figure under each of its names.
static void Add(std::vector<Figures::Asset>& assets, const std::string& bundle, const pugi::xml_node& figure,
                const std::string& skeleton, const std::string& ending = "") {
    std::ostringstream look;
    figure.print(look, "", pugi::format_raw);
    std::istringstream names(figure.attribute("name").value());
    for (std::string name; names >> name;) {
        assets.push_back({bundle, name + ending + ".atlas.txt", look.str()});
        assets.push_back({bundle, name + ending + ".skel.bytes", skeleton});
    }
}

/// The unit detail shows partners larger, and the linked ones under names of their own.
static void AddFull(std::vector<Figures::Asset>& assets, const std::string& bundle, pugi::xml_node figure,
                    const std::string& skeleton) {
    const float size = figure.attribute("size").as_float(1) * 1.5f;
    figure.remove_attribute("size");
    figure.append_attribute("size") = size;
    Add(assets, bundle, figure, skeleton);
    figure.append_attribute("skin") = "Char_2";
    Add(assets, bundle, figure, skeleton, "_L");
}

std::vector<Figures::Asset> Figures::Assets(const std::filesystem::path& content) {
    std::vector<Asset> assets;
    pugi::xml_document document;
    const auto list = content / "art/figures.xml";
    if (const auto result = document.load_file(list.c_str()); !result)
        LogError("No figures: " + list.string() + ": " + result.description());
    for (const auto& group : document.child("art").children("figures"))
        for (const auto& figure : group.children("figure")) {
            const std::string kind = figure.attribute("skeleton").as_string("Puppet");
            const auto skeleton = ReadFile(content / "skeletons" / (kind + ".xml"));
            if (!skeleton) {
                LogError(list.string() + ": there is no skeleton " + kind);
                continue;
            }
            Add(assets, group.attribute("bundle").value(), figure, *skeleton);
            if (const auto full = group.attribute("full")) AddFull(assets, full.value(), figure, *skeleton);
        }
    return assets;
}

static std::vector<Figures::Asset> loaded;

void Figures::Load(const std::filesystem::path& content) { loaded = Assets(content); }

SkeletonData Figures::Get(std::string_view name) {
    const auto text = [&](const char* ending) {
        for (const Asset& asset : loaded)
            if (asset.name == std::string(name) + ending) return asset.text;
        return std::string();
    };
    return SkeletonData({{text(".atlas.txt"), {}}}, text(".skel.bytes"));
}
