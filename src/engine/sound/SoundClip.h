#pragma once

#include "engine/sound/Score.h"

#include <future>
#include <memory>
#include <string_view>

/// A sound that can be played any number of times. It's made in the background, which for music takes some
/// frames.
class SoundClip {
public:
    /// From the text of a score; the same text gives the same clip. None when it isn't one.
    static std::shared_ptr<const SoundClip> Read(std::string_view text);

    explicit SoundClip(Score score);
    ~SoundClip();
    float Length() const { return length_; } // seconds
    bool Ready() const;

private:
    friend class SoundSource;
    /// As OpenAL knows it; waits until it's ready. 0 where there is no sound card.
    unsigned Buffer() const;

    float length_;
    mutable std::future<std::vector<int16_t>> coming_;
    mutable unsigned buffer_ = 0;
};
