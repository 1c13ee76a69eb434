#include "engine/motion/ParticleKind.h"

#include "engine/Log.h"

#include <map>
#include <pugixml.hpp>
#include <sstream>

static std::map<std::string, ParticleKind> kinds;

/// Reads two values, or one that counts for both. An empty attribute changes nothing.
static void Read(const pugi::xml_attribute& attribute, float& first, float& second) {
    std::istringstream words(attribute.value());
    if (words >> first && !(words >> second)) second = first;
}

static ParticleKind ReadKind(const pugi::xml_node& node) {
    ParticleKind kind;
    kind.sprite = node.attribute("sprite").value();
    kind.burst = node.attribute("burst").as_int();
    kind.rate = node.attribute("rate").as_float();
    kind.duration = node.attribute("duration").as_float(kind.duration);
    kind.loop = node.attribute("loop").as_bool();
    Read(node.attribute("at"), kind.at.x, kind.at.y);
    Read(node.attribute("spread"), kind.spread.x, kind.spread.y);
    const std::pair<const char*, ParticleKind::Range*> ranges[] = {
        {"life", &kind.life},   {"size", &kind.size},         {"speed", &kind.speed},
        {"angle", &kind.angle}, {"rotation", &kind.rotation}, {"spin", &kind.spin},
    };
    for (const auto& [name, range] : ranges) Read(node.attribute(name), range->from, range->to);
    kind.radial = node.attribute("radial").as_float();
    kind.gravity = node.attribute("gravity").as_float();
    kind.drag = node.attribute("drag").as_float();
    kind.floor = node.attribute("floor").as_float(kind.floor);
    kind.grow = node.attribute("grow").as_float(kind.grow);
    kind.fade = node.attribute("fade").as_float(kind.fade);
    kind.ahead = node.attribute("ahead").as_bool();
    kind.step = node.attribute("step").as_float();
    return kind;
}

void ParticleKind::Load(const std::filesystem::path& content) {
    const auto file = content / "particles.xml";
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result)
        LogError("No particles: " + file.string() + ": " + result.description());
    kinds.clear();
    for (const auto& node : document.child("particles").children("kind"))
        kinds[node.attribute("name").value()] = ReadKind(node);
}

const ParticleKind& ParticleKind::Get(const std::string& name) {
    static const ParticleKind nothing;
    const auto found = kinds.find(name);
    if (found != kinds.end()) return found->second;
    LogError("There are no particles of the kind " + name);
    return nothing;
}
