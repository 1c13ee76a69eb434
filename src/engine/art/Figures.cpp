#include "engine/art/Figures.h"

#include "engine/Log.h"
#include "engine/Words.h"

#include <pugixml.hpp>
#include <sstream>

/// Adds a figure under each of its names.
static void Add(std::vector<BundleText>& texts, const std::string& bundle, const pugi::xml_node& figure,
                const std::string& skeleton, const std::string& ending = "") {
    std::ostringstream look;
    figure.print(look, "", pugi::format_raw);
    for (const std::string& name : Words(figure.attribute("name").value())) {
        texts.push_back({bundle, name + ending + ".atlas.txt", look.str()});
        texts.push_back({bundle, name + ending + ".skel.bytes", skeleton});
    }
}

/// Adds a partner as the unit detail shows it: larger, and once more for the linked partner, under a name
/// that ends in "_L".
static void AddFull(std::vector<BundleText>& texts, const std::string& bundle, pugi::xml_node figure,
                    const std::string& skeleton) {
    const float size = figure.attribute("size").as_float(1) * 1.5f;
    figure.remove_attribute("size");
    figure.append_attribute("size") = size;
    Add(texts, bundle, figure, skeleton);
    figure.append_attribute("skin") = "Char_2";
    Add(texts, bundle, figure, skeleton, "_L");
}

/// The text of a skeleton file; empty without such a file. A skeleton that is "like" another one gets the
/// animations of that one, too.
static std::string ReadSkeleton(const std::filesystem::path& folder, const std::string& kind) {
    const auto load = [&](pugi::xml_document& document, const std::string& name) {
        document.load_file((folder / (name + ".xml")).c_str());
        return document.child("skeleton");
    };
    pugi::xml_document document, model;
    auto skeleton = load(document, kind);
    if (!skeleton) return "";
    if (const auto like = skeleton.attribute("like"))
        for (const auto& animation : load(model, like.value()).children("animation"))
            skeleton.append_copy(animation);
    std::ostringstream text;
    document.print(text, "", pugi::format_raw);
    return text.str();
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
            const std::string skeleton = ReadSkeleton(content / "skeletons", kind);
            if (skeleton.empty()) {
                LogError(list.string() + ": there is no skeleton " + kind);
                continue;
            }
            Add(texts, group.attribute("bundle").value(), figure, skeleton);
            if (const auto full = group.attribute("full")) AddFull(texts, full.value(), figure, skeleton);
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
    return SkeletonData({look, text(".atlas.txt")}, text(".skel.bytes"));
}
