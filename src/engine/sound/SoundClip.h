#pragma once

#include "engine/sound/SynthSound.h"

#include <future>
#include <memory>
#include <string_view>

/// A sound that can be played any number of times. It's made in the background, which for music takes some
/// frames.
class SoundClip {
public:
    /// The clip of a score's text; the same text gives the same clip. None when the text isn't a score.
    static std::shared_ptr<const SoundClip> Read(std::string_view text);

    explicit SoundClip(SynthSound score);
    ~SoundClip();
    float Length() const { return length_; } // seconds
    bool Ready() const;

private:
    friend class SoundSource;
    /// OpenAL's number for the clip; 0 where there is no sound card. Waits until the clip is ready.
    unsigned Buffer() const;

    float length_;
    mutable std::future<std::vector<int16_t>> coming_;
    mutable unsigned buffer_ = 0;
};
