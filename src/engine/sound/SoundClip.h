#pragma once

#include "engine/sound/SynthSound.h"

#include <future>
#include <memory>
#include <string_view>

/// A sound that can be played any number of times. It's made in the background, which takes some frames for
/// a piece of music.
class SoundClip {
public:
    /// The clip of a sound written as notes; the same text gives the same clip. None when it can't be read.
    static std::shared_ptr<const SoundClip> Read(std::string_view text);

    explicit SoundClip(SynthSound sound);
    ~SoundClip();
    float Length() const { return length_; } // seconds
    bool Ready() const;

private:
    friend class SoundSource;
    /// OpenAL's number for the clip; 0 where there is no sound card. Waits until the clip is ready.
    unsigned Buffer() const;

    float length_;
    mutable std::future<std::vector<int16_t>> samples_;
    mutable unsigned buffer_ = 0;
};
