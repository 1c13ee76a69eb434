#include "engine/sound/SynthSound.h"

#include "engine/Log.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <pugixml.hpp>
#include <sstream>
#include <string>

// ---- reading

/// The pitch of a note such as "F#5" in Hz; 0 for a rest.
static float Pitch(const std::string& name) {
    static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7}; // semitones from C up to A, B, C ... G
    if (name.size() < 2 || name[0] < 'A' || name[0] > 'G') return 0;
    const int half = name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    const int key = steps[name[0] - 'A'] + half + 12 * (name.back() - '0');
    return 440 * std::exp2(float(key - 57) / 12);
}

void SynthSound::Part::AddNotes(const char* text, float beat) {
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        const size_t colon = word.find(':');
        const float beats = colon == word.npos ? 1 : std::strtof(word.c_str() + colon + 1, nullptr);
        std::istringstream chord(word.substr(0, colon));
        for (std::string name; std::getline(chord, name, '+');)
            if (const float pitch = Pitch(name); pitch > 0) notes.push_back({end, beats * beat, pitch});
        end += std::max(beats, 0.f) * beat;
    }
}

std::optional<SynthSound> SynthSound::Read(std::string_view text) {
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size());
    const auto sound = document.child("sound");
    if (!sound.child("part")) {
        LogError(std::string("Not a sound: ") + (result ? "it has no parts" : result.description()));
        return {};
    }

    SynthSound synth;
    synth.loop_ = sound.attribute("loop").as_bool();
    synth.room_ = sound.attribute("room").as_float();
    for (const auto& node : sound.children("part")) {
        Part& part = synth.parts_.emplace_back();
        std::istringstream harmonics(node.attribute("harmonics").as_string("1")); // the word "noise" has none
        for (float strength; harmonics >> strength;) part.harmonics.push_back(strength);
        part.volume = node.attribute("volume").as_float(0.3f);
        part.pan = node.attribute("pan").as_float();
        part.attack = std::max(node.attribute("attack").as_float(0.004f), 0.001f);
        part.fade = node.attribute("fade").as_float();
        part.slide = std::max(node.attribute("slide").as_float(1), 0.01f);
        part.tremble = node.attribute("tremble").as_float();
        const float beat = node.attribute("beat").as_float(sound.attribute("beat").as_float(0.25f));
        part.AddNotes(node.attribute("notes").value(), beat);
        const float ringing = synth.loop_ ? 0 : part.fade + (synth.room_ > 0 ? 0.5f : 0.1f);
        synth.length_ = std::clamp(part.end + ringing, synth.length_, 120.f);
    }
    return synth;
}

// ---- playing

static constexpr float twoPi = 2 * std::numbers::pi_v<float>;

/// The sine of an angle, which is given in full rotations.
static float Sine(float phase) {
    static const std::array<float, 4096> table = [] {
        std::array<float, 4096> heights;
        for (size_t i = 0; i < heights.size(); ++i) heights[i] = std::sin(float(i) / 4096 * twoPi);
        return heights;
    }();
    return table[uint32_t(phase * 4096) % 4096];
}

/// Noise around a pitch, as wind and drums have it.
struct Noise {
    uint32_t seed = 1;
    float low = 0, band = 0;

    float Next(float pitch) {
        seed = seed * 1664525 + 1013904223;
        const float white = float(int32_t(seed)) / 2147483648.f;
        const float width = std::min(twoPi * pitch / SynthSound::Rate, 0.9f);
        low += width * band;
        band += width * (white - low - 0.7f * band);
        return band;
    }
};

void SynthSound::AddNote(const Part& part, const Note& note, Side& left, Side& right) {
    // A struck or plucked note rings on after its time, a blown one ends with it.
    const float seconds = part.fade > 0 ? part.fade : note.length + 0.06f;
    const int samples = int(seconds * Rate);
    const auto fadeOf = [&](size_t harmonic) { // high harmonics fade first
        return part.fade > 0 ? std::exp(-5.f * std::sqrt(float(harmonic)) / float(samples)) : 1;
    };
    std::vector<std::pair<float, float>> harmonics; // strength, and the part that remains a sample later
    for (const float strength : part.harmonics) harmonics.push_back({strength, fadeOf(harmonics.size() + 1)});
    const float bend = std::pow(part.slide, 1.f / float(samples)), fade = fadeOf(1);
    float step = note.pitch / Rate, phase = 0, noiseStrength = 1;
    Noise noise;
    size_t at = size_t(note.start * Rate) % left.size();
    for (int i = 0; i < samples; ++i) {
        const float time = float(i) / Rate;
        float height = 0;
        for (size_t h = 0; h < harmonics.size(); ++h) {
            auto& [strength, remaining] = harmonics[h];
            height += strength * Sine(phase * float(h + 1));
            strength *= remaining;
        }
        if (harmonics.empty()) height = noise.Next(step * Rate) * (noiseStrength *= fade);
        height *= part.volume * std::min({time / part.attack, (seconds - time) / 0.05f, 1.f});
        left[at] += height * (1 - part.pan);
        right[at] += height * (1 + part.pan);
        if (++at == left.size()) at = 0; // what rings on at the end of a loop sounds at its beginning
        phase += step * (part.tremble > 0 ? 1 + part.tremble * Sine(5.5f * time) : 1);
        if (phase >= 1) phase -= 1;
        step *= bend;
    }
}

/// Adds the echoes of a room with four walls. `offset` moves the walls away, so that left and right differ.
void SynthSound::AddRoom(Side& side, float strength, int offset) {
    const Side dry = side;
    for (const int wall : {949, 1187, 1315, 1399}) {
        Side echoes(size_t(wall + offset));
        size_t at = 0;
        float soft = 0;
        for (const bool heard : {false, true}) // twice, so that a loop begins with the echoes of its end
            for (size_t i = 0; i < dry.size(); ++i) {
                soft += 0.45f * (echoes[at] - soft);
                if (heard) side[i] += strength * echoes[at];
                echoes[at] = dry[i] + 0.8f * soft;
                if (++at == echoes.size()) at = 0;
            }
    }
}

std::vector<int16_t> SynthSound::Synthesize() const {
    Side left(size_t(length_ * Rate) + 1), right = left;
    for (const Part& part : parts_) {
        // In a loop a short part, as that of a drum, is played again and again.
        float from = 0;
        do {
            for (Note note : part.notes) {
                note.start += from;
                if (note.start < length_) AddNote(part, note, left, right);
            }
            from += part.end;
        } while (loop_ && part.end > 0 && from < length_ - 0.01f);
    }
    if (room_ > 0) {
        AddRoom(left, room_, 0);
        AddRoom(right, room_, 23);
    }
    std::vector<int16_t> samples;
    samples.reserve(2 * left.size());
    for (size_t i = 0; i < left.size(); ++i)
        for (const float height : {left[i], right[i]}) samples.push_back(int16_t(std::tanh(height) * 32000));
    return samples;
}
