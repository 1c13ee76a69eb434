#pragma once

#include "engine/Object.h"
#include "engine/sound/SoundClip.h"

/// Plays sounds. Where there is no sound card everything works and nothing is heard.
class SoundSource : public Component {
public:
    std::shared_ptr<const SoundClip> clip; // none: Play is silent
    bool loop = false;

    /// Takes effect at once, also on what is playing; so does SetPitch.
    void SetVolume(float volume);
    void SetPitch(float pitch);
    float Volume() const { return volume_; }
    float Pitch() const { return pitch_; }

    /// Plays the clip from its beginning.
    void Play();
    /// Plays a sound over all that is playing.
    void PlayOnce(std::shared_ptr<const SoundClip> sound);
    void Stop();

    void OnFrame() override;
    void OnDestroy() override { Stop(); }

private:
    struct Sound {
        std::shared_ptr<const SoundClip> clip;
        bool loop;
        unsigned source = 0; // of OpenAL; 0 while the clip isn't ready
    };
    void Begin(Sound& sound);

    std::vector<Sound> sounds_;
    float volume_ = 1;
    float pitch_ = 1;
};
