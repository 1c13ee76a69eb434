#include "engine/motion/Figures.h"

#include "engine/File.h"
#include "engine/Log.h"
#include "engine/Words.h"

#include <pugixml.hpp>
#include <sstream>

/// A figure under each of its names.
static void Add(std::vector<BundleText>& texts, const std::string& bundle, const pugi::xml_node& figure,
                const std::string& skeleton, const std::string& ending = "") {
    std::ostringstream look;
    figure.print(look, "", pugi::format_raw);
    for (const std::string& name : Words(figure.attribute("name").value())) {
        texts.push_back({bundle, name + ending + ".atlas.txt", look.str()});
        texts.push_back({bundle, name + ending + ".skel.bytes", skeleton});
    }
}

/// The unit detail shows partners larger, and the linked ones under names of their own.
static void AddFull(std::vector<BundleText>& texts, const std::string& bundle, pugi::xml_node figure,
                    const std::string& skeleton) {
    const float size = figure.attribute("size").as_float(1) * 1.5f;
    figure.remove_attribute("size");
    figure.append_attribute("size") = size;
    Add(texts, bundle, figure, skeleton);
    figure.append_attribute("skin") = "Char_2";
    Add(texts, bundle, figure, skeleton, "_L");
}

std::vector<BundleText> Figures::Texts(const std::filesystem::path& content) {
    std::vector<BundleText> texts;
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
            Add(texts, group.attribute("bundle").value(), figure, *skeleton);
            if (const auto full = group.attribute("full")) AddFull(texts, full.value(), figure, *skeleton);
        }
    return texts;
}

static std::vector<BundleText> loaded;

void Figures::Load(const std::filesystem::path& content) { loaded = Texts(content); }

SkeletonData Figures::Get(std::string_view name, const std::string& look) {
    const auto text = [&](const char* ending) {
        for (const BundleText& asset : loaded)
            if (asset.name == std::string(name) + ending) return asset.text;
        return std::string();
    };
    return SkeletonData({{look, {}}, {text(".atlas.txt"), {}}}, text(".skel.bytes"));
}
