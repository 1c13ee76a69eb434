/*
 * Opens the default OpenAL device once, on the first call of Works, and keeps it until the program
 * ends. Works must come before CreateBuffer, which needs a current context. DeleteBuffer and Mute
 * check for one themselves, so they do nothing before the card opens and after it closes.
 */
#include "engine/sound/Speaker.h"

#include "engine/Log.h"

#include <al.h>
#include <alc.h>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

struct Card {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;

    Card() {
        // Without a card only a sound server can play. ALSA would fill the terminal with complaints.
        if (!std::filesystem::exists("/dev/snd")) setenv("ALSOFT_DRIVERS", "pulse", 0);
        device = alcOpenDevice(nullptr);
        if (device) context = alcCreateContext(device, nullptr);
        if (!context || !alcMakeContextCurrent(context)) Log("No sound card: playing without sound");
    }
    ~Card() {
        if (context) { // cut off in mid-swing, music would click
            Speaker::Mute(true);
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
        // A context must not be current when it is destroyed.
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }
};

bool Speaker::Works() {
    static const Card card;
    return card.context && alcGetCurrentContext() == card.context;
}

unsigned Speaker::CreateBuffer(const std::vector<int16_t>& samples, int rate) {
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    // The size counts bytes: one second at 32000 Hz is 64000 values, so 128000 bytes.
    alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), ALsizei(samples.size() * sizeof(int16_t)), rate);
    return buffer;
}

void Speaker::DeleteBuffer(unsigned buffer) {
    if (buffer && alcGetCurrentContext()) alDeleteBuffers(1, &buffer);
}

void Speaker::Mute(bool mute) {
    if (alcGetCurrentContext()) alListenerf(AL_GAIN, mute ? 0.f : 1.f);
}
