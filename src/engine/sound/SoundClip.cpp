#include "engine/sound/SoundClip.h"

#include "engine/sound/Speaker.h"

#include <map>
#include <string>

std::shared_ptr<const SoundClip> SoundClip::Read(std::string_view text) {
    static std::map<std::string, std::shared_ptr<const SoundClip>, std::less<>> known;
    const auto found = known.find(text);
    if (found != known.end()) return found->second;
    auto score = SynthSound::Read(text);
    auto clip = score ? std::make_shared<const SoundClip>(std::move(*score)) : nullptr;
    return known.emplace(text, std::move(clip)).first->second;
}

SoundClip::SoundClip(SynthSound score)
    : length_(score.Length()) {
    if (Speaker::Works())
        coming_ = std::async(std::launch::async, [score = std::move(score)] { return score.Play(); });
}

SoundClip::~SoundClip() { Speaker::DeleteBuffer(buffer_); }

bool SoundClip::Ready() const {
    return !coming_.valid() || coming_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

unsigned SoundClip::Buffer() const {
    if (coming_.valid()) buffer_ = Speaker::CreateBuffer(coming_.get(), SynthSound::Rate);
    return buffer_;
}
