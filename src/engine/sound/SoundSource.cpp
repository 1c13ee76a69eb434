/*
 * Plays clips through OpenAL sources, one for each sound under way. Play and PlayOnce add to
 * sounds_, Begin starts what is ready, and OnFrame retries the rest and drops what is over. Stop
 * hands its sources to the shared list of silenced ones.
 */
#include "engine/sound/SoundSource.h"

#include "engine/sound/Speaker.h"

#include <al.h>

COMPONENT(SoundSource);

/// Stopped sounds, which run out in silence: deleted at once, they would click.
static std::vector<ALuint> silenced;

static bool DeleteIfOver(ALuint source) {
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state != AL_STOPPED) return false;
    alDeleteSources(1, &source);
    return true;
}

void SoundSource::Play() {
    Stop();
    if (clip && Speaker::Works()) Begin(sounds_.emplace_back(Sound{clip, loop}));
}

void SoundSource::PlayOnce(std::shared_ptr<const SoundClip> sound) {
    if (sound && Speaker::Works()) Begin(sounds_.emplace_back(Sound{std::move(sound), false}));
}

void SoundSource::Begin(Sound& sound) {
    if (!sound.clip->Ready()) return; // OnFrame tries again
    alGenSources(1, &sound.source);
    alSourcei(sound.source, AL_BUFFER, ALint(sound.clip->Buffer()));
    alSourcei(sound.source, AL_LOOPING, sound.loop);
    alSourcef(sound.source, AL_GAIN, volume_);
    alSourcef(sound.source, AL_PITCH, pitch_);
    alSourcePlay(sound.source);
}

void SoundSource::OnFrame() {
    std::erase_if(sounds_, [this](Sound& sound) {
        if (sound.source) return DeleteIfOver(sound.source);
        Begin(sound);
        return false;
    });
}

void SoundSource::Stop() {
    // Sources silenced earlier are deleted here, on a later Stop, once they have run out.
    std::erase_if(silenced, DeleteIfOver);
    for (const Sound& sound : sounds_) {
        if (!sound.source) continue;
        alSourcef(sound.source, AL_GAIN, 0);
        // A looping source would never reach its end, and so never be deleted.
        alSourcei(sound.source, AL_LOOPING, false);
        silenced.push_back(sound.source);
    }
    sounds_.clear();
}

void SoundSource::SetVolume(float volume) {
    // Sounds that still wait have no source and get the volume in Begin.
    volume_ = std::max(volume, 0.f);
    for (const Sound& sound : sounds_)
        if (sound.source) alSourcef(sound.source, AL_GAIN, volume_);
}

void SoundSource::SetPitch(float pitch) {
    // OpenAL wants a pitch above 0.
    pitch_ = std::max(pitch, 0.01f);
    for (const Sound& sound : sounds_)
        if (sound.source) alSourcef(sound.source, AL_PITCH, pitch_);
}
