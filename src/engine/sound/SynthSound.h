#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

/// A sound written as notes, from which the program makes the samples itself. content/sounds/README.md
/// explains how one is written.
class SynthSound {
public:
    static constexpr int Rate = 32000; // samples per second

    /// Reads a sound. None, and a line in the log, for a text that isn't one.
    static std::optional<SynthSound> Read(std::string_view text);
    float Length() const { return length_; } // seconds
    /// Makes the samples, left and right alternately. For music that takes a while.
    std::vector<int16_t> Synthesize() const;

private:
    struct Note {
        float start, length; // seconds
        float pitch;         // Hz
    };
    struct Part {
        std::vector<float> harmonics; // the strength of each; none: noise
        float volume, pan, attack, fade, slide, tremble;
        std::vector<Note> notes;
        float end = 0;

        /// Adds the notes of a text such as "C5 E5+G5:2 -": "+" joins a chord, ":2" makes it two beats long,
        /// and "-" is a rest.
        void AddNotes(const char* text, float beat);
    };
    using Side = std::vector<float>;

    static void AddNote(const Part& part, const Note& note, Side& left, Side& right);
    static void AddRoom(Side& side, float strength, int offset);

    std::vector<Part> parts_;
    float length_ = 0;
    float room_ = 0;
    bool loop_ = false;
};
