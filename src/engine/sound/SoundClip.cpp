/*
 * Makes samples from a sound's text in the background and a buffer from them when one is first
 * needed. Read shares clips by text, and without a sound card no samples are made.
 */
#include "engine/sound/SoundClip.h"

#include "engine/sound/Speaker.h"

#include <map>
#include <string>

std::shared_ptr<const SoundClip> SoundClip::Read(std::string_view text) {
    static std::map<std::string, std::shared_ptr<const SoundClip>, std::less<>> known;
    const auto found = known.find(text);
    if (found != known.end()) return found->second;
    auto sound = SynthSound::Read(text);
    auto clip = sound ? std::make_shared<const SoundClip>(std::move(*sound)) : nullptr;
    // A failure is kept as null too, so a bad text is parsed only once.
    return known.emplace(text, std::move(clip)).first->second;
}

SoundClip::SoundClip(SynthSound sound)
    : length_(sound.Length()) {
    if (Speaker::Works())
        samples_ = std::async(std::launch::async, [sound = std::move(sound)] { return sound.Synthesize(); });
}

SoundClip::~SoundClip() { Speaker::DeleteBuffer(buffer_); }

bool SoundClip::Ready() const {
    // No valid future means that nothing was started or the samples were already fetched.
    return !samples_.valid() || samples_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

unsigned SoundClip::Buffer() const {
    // get() empties the future, so this happens once.
    if (samples_.valid()) buffer_ = Speaker::CreateBuffer(samples_.get(), SynthSound::Rate);
    return buffer_;
}
