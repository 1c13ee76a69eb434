/*
 * Reads the sound lists and finds clips by name. Load keeps the texts from Texts and must run
 * before Get, which has a sound parsed only when it's asked for.
 */
#include "engine/sound/Sounds.h"

#include "engine/Log.h"
#include "engine/Words.h"

#include <pugixml.hpp>
#include <sstream>

std::vector<BundleText> Sounds::Texts(const std::filesystem::path& content) {
    std::vector<BundleText> texts;
    for (const char* const name : {"effects.xml", "music.xml", "voices.xml"}) {
        const auto file = content / "sounds" / name;
        pugi::xml_document document;
        // A missing file leaves the document empty, so the loop adds nothing and the other files
        // still count.
        if (const auto result = document.load_file(file.c_str()); !result)
            LogError("No sounds: " + file.string() + ": " + result.description());
        const auto sounds = document.child("sounds");
        for (const auto& sound : sounds.children("sound")) {
            std::ostringstream text;
            sound.print(text, "", pugi::format_raw);
            // Two bundles and two names make four entries with the same text, which share one
            // clip.
            for (const std::string& bundle : Words(sounds.attribute("bundle").value()))
                for (const std::string& each : Words(sound.attribute("name").value()))
                    texts.push_back({bundle, each, text.str()});
        }
    }
    return texts;
}

static std::vector<BundleText> loaded;

void Sounds::Load(const std::filesystem::path& content) { loaded = Texts(content); }

std::shared_ptr<const SoundClip> Sounds::Get(std::string_view name) {
    // The first match wins when a name occurs more than once.
    for (const BundleText& sound : loaded)
        if (sound.name == name) return SoundClip::Read(sound.text);
    return nullptr;
}
