#include "engine/art/ArtList.h"

#include "engine/Log.h"
#include "engine/Words.h"

#include <algorithm>
#include <filesystem>
#include <set>

namespace {

/// Whether a name fits a pattern, in which "?" stands for any one letter.
bool Fits(std::string_view pattern, std::string_view name) {
    return std::equal(pattern.begin(), pattern.end(), name.begin(), name.end(),
                      [](char p, char c) { return p == '?' || p == c; });
}

/// Which value of a list belongs to this sprite, counted from 1: the place of its name among the entry's
/// names, or for a pattern the digits in the place of "?". So "card_rare_?" gives "card_rare_3" the third.
size_t ValueNumber(const pugi::xml_node& entry, std::string_view name) {
    size_t place = 0;
    for (const std::string& own : Words(entry.attribute("name").value())) {
        ++place;
        if (!Fits(own, name)) continue;
        if (own == name) return place;
        size_t number = 0;
        for (size_t i = 0; i < own.size(); ++i)
            if (own[i] == '?' && name[i] >= '0' && name[i] <= '9')
                number = number * 10 + size_t(name[i] - '0');
        return number;
    }
    return 1;
}

/// The value of a list that belongs to this sprite. "-" stands for nothing.
std::string Choose(const std::string& list, const pugi::xml_node& entry, std::string_view name) {
    const auto values = Words(list);
    if (values.empty()) return {};
    const std::string& value = values[(ValueNumber(entry, name) + values.size() - 1) % values.size()];
    return value == "-" ? "" : value;
}

} // namespace

void ArtList::Load(const std::string& folder) {
    *this = {};
    std::set<std::filesystem::path> files; // in the order of their names
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(folder, error))
        if (file.path().extension() == ".xml") files.insert(file.path());
    if (files.empty()) LogError("No art list in " + folder + ": pictures show as plain tiles");
    for (const auto& file : files) {
        auto document = std::make_unique<pugi::xml_document>();
        const auto result = document->load_file(file.c_str());
        if (result)
            Read(document->child("art"));
        else
            LogError(file.string() + ": " + result.description() + " at byte " +
                     std::to_string(result.offset));
        documents_.push_back(std::move(document));
    }
}

void ArtList::Read(const pugi::xml_node& art) {
    for (const auto& node : art.children("list")) {
        std::string& values = lists_[node.attribute("name").value()];
        values.clear();
        for (const std::string& word : Words(node.attribute("of").value())) {
            const auto other = word[0] == '$' ? lists_.find(word.substr(1)) : lists_.end();
            values += (other == lists_.end() ? word : other->second) + " ";
        }
    }
    for (const auto& node : art.children("box")) boxes_[node.attribute("name").value()] = node;
    for (const auto& node : art.children("atlas")) {
        Atlas& atlas = atlases_.emplace_back();
        atlas.patterns = Words(node.attribute("name").value());
        ReadChildren(node, "sprite", atlas);
    }
    ReadChildren(art, "sprite", atlases_.front());
    ReadChildren(art, "figure", figures_);
    for (const auto& group : art.children("figures")) ReadChildren(group, "figure", figures_);
    ReadChildren(art, "scenery", sceneries_);
}

void ArtList::ReadChildren(const pugi::xml_node& parent, const char* kind, Atlas& atlas) {
    for (const auto& node : parent.children(kind))
        for (const std::string& name : Words(node.attribute("name").value())) {
            if (name.find('?') != name.npos)
                atlas.families.emplace_back(name, node);
            else if (!atlas.entries.emplace(name, node).second)
                LogError("The art list has two of the " + std::string(kind) + " " + name);
        }
}

pugi::xml_node ArtList::Atlas::Find(std::string_view name) const {
    const auto exact = entries.find(name);
    if (exact != entries.end()) return exact->second;
    for (const auto& [pattern, node] : families)
        if (Fits(pattern, name)) return node;
    return {};
}

int ArtList::FindAtlas(std::string_view name) const {
    for (size_t i = 1; i < atlases_.size(); ++i)
        for (const std::string& pattern : atlases_[i].patterns)
            if (Fits(pattern, name)) return int(i);
    return -1;
}

pugi::xml_node ArtList::Find(int atlas, std::string_view sprite) const {
    return atlas < int(atlases_.size()) ? atlases_[atlas].Find(sprite) : pugi::xml_node();
}

std::string ArtList::Value(const pugi::xml_node& entry, const char* attribute, std::string_view name) const {
    const std::string value = entry.attribute(attribute).value();
    if (value.empty() || value[0] != '$') return Choose(value, entry, name);
    const auto list = lists_.find(value.substr(1));
    if (list != lists_.end()) return Choose(list->second, entry, name);
    const std::string_view id = name.substr(0, name.find('_'));
    const auto figure = figures_.Find(id);
    return Choose(figure.attribute(value.c_str() + 1).value(), figure, id);
}

pugi::xml_node ArtList::Box(const pugi::xml_node& entry) const {
    const auto box = boxes_.find(entry.attribute("box").value());
    return box == boxes_.end() ? pugi::xml_node() : box->second;
}

pugi::xml_node ArtList::Scenery(std::string_view sprite) const {
    const auto own = sceneries_.Find(sprite);
    return own ? own : sceneries_.Find(sprite.substr(0, sprite.find('_')));
}
