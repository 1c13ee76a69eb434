#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

/// A sound as notes, which the machine plays by itself, as it paints all pictures by itself. content/sounds
/// tells how one is written.
class Score {
public:
    static constexpr int Rate = 32000; // samples a second

    /// None, and a line in the log, for a text that isn't a score.
    static std::optional<Score> Read(std::string_view text);
    float Length() const { return length_; } // seconds
    /// Takes a while for music. Left and right in turn.
    std::vector<int16_t> Play() const;

private:
    struct Note {
        float start, length; // seconds
        float pitch;         // Hz
    };
    struct Part {
        std::vector<float> harmonics; // how strong they are; none: noise
        float volume, pan, attack, fade, slide, tremble;
        std::vector<Note> notes;
        float end = 0;

        /// Takes up "C5 E5+G5:2 -": notes one after the other, chords, lengths in beats, rests.
        void Write(const char* text, float beat);
    };
    using Side = std::vector<float>;

    static void Play(const Part& part, const Note& note, Side& left, Side& right);
    static void AddRoom(Side& side, float strength, int offset);

    std::vector<Part> parts_;
    float length_ = 0;
    float room_ = 0;
    bool loop_ = false;
};
