#pragma once

#include "engine/Object.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/TouchArea.h"

#include <string>

/// A volume from 0 to 1 that the player can set: its key in the preferences, and its value until then.
struct VolumeSetting {
    const char* key;
    float usual;

    float Value() const;
};
inline constexpr VolumeSetting sfxVolume{"SETTING_SOUND_SFX", 0.5f}, voiceVolume{"SETTING_SOUND_VOICE", 1},
    bgmVolume{"SETTING_SOUND_BGM", 0.5f};

/// Music, effects and voices, all by number. One piece of music and one voice play at a time. Only the voice
/// of a detail screen may sound at the same time as another one.
class SoundManager : public Component {
public:
    static SoundManager& Instance();
    void OnCreate() override;
    /// For the start scene: gives the volumes their defaults and ends the voices of the main scene.
    void InitSoundManager();

    // ---- effects, which sound over each other. Each number is written out, as a test looks in the code for
    // sounds that the content lacks.
    enum SFX_STATE {
        SFX_CLICK_BTN = 922001,
        SFX_DISPLAY_MOVE = 922002,
        SFX_ENHANCE_EFFECT = 922003,
        SFX_ENHANCE_SUCCESS = 922004,
        SFX_GET_REWARD = 922005,
        SFX_SWORD_EFFECT = 922006,
        SFX_SWORD_EFFECT_2 = 922007,
        SFX_TAKE_DAMAGE = 922008,
        SFX_ARENA_WIN = 922009,
        SFX_ARENA_LOSE = 922010,
        SFX_USE_SKILL = 922011,
        SFX_UNIT_GACHA = 922012,
        SFX_EQUIP_GACHA = 922013,
        SFX_TREASURE_GACHA = 922014,
        SFX_REWARD_DROP = 922015,
        SFX_REWARD_DROP_10 = 922016,
        SFX_REWARD_GIFT = 922017,
        SFX_UNIT_SELECT = 922035,
    };
    /// Effects of the battle are silent while a screen covers it. Nothing is played from a `speed` of 3 on.
    void PlaySFX(int id, float speed = 1);
    /// Plays the sound of a tap on a button. Buttons bound by `BindClickWithSound` play it by themselves.
    static void Click() { Instance().PlaySFX(SFX_CLICK_BTN); }
    /// Whether a shared control plays the click sound itself, or leaves that to whoever handles the tap.
    enum TapSound { Clicks, Silent };

    // ---- music, in a loop
    enum BGM_STATE { NONE_BGM, BGM_START = 921001, BGM_STAGE = 921002 /* for maps without music */ };
    /// Starts a piece of music, unless it is playing already.
    void PlayBGM(int id);
    /// Plays the music of a continent, the dungeons or the expedition.
    void PlayMapBGM(int map);
    void StopBGM();

    // ---- voices
    /// Who speaks. After a FRIEND's voice the next partner of the battle may speak; after that of a DETAIL
    /// screen, UNIT_DETAIL_VOICE_FINISH is posted.
    enum SOUND_TYPE { NONE, FRIEND, DETAIL, ETC };
    /// Lets a unit speak, unless somebody is speaking already.
    void LoadAndVoiceSFX_OnlyOne(int id, int unit, SOUND_TYPE type);
    /// Lets a unit speak at once, and cuts short whoever is speaking.
    void LoadAndVoiceSFX_Forced(int id, int unit, SOUND_TYPE type);
    void LoadAndVoiceSFX_OnlyOne_Detail(int id, int unit, SOUND_TYPE type);
    /// Stops a voice before its end, without posting UNIT_DETAIL_VOICE_FINISH.
    void StopVoice();
    void StopDetailVoice();

    void AllSoundStop(); // never called by the game
    // Apply the volume from the settings, also to what is playing.
    void SetBGM();
    void SetSFX();
    void SetVoice();

private:
    WeakRef<Object> Speak(int id, int unit, SOUND_TYPE type);
    void VoiceEnded(SOUND_TYPE type);

    WeakRef<Object> go_bgm;
    WeakRef<Object> go_voice;
    WeakRef<SoundSource> audioSource_Sfx;
    int current_bgm = NONE_BGM;
    WeakRef<Object> playingBgm;
    WeakRef<Object> go_voice_once;
    WeakRef<Object> go_voice_detail;
    SOUND_TYPE speaking = NONE;
};

/// BindClick with the sound of a click, for a handler that is called only by taps.
template <class T, class Handler> void BindClickWithSound(T* owner, std::string_view path, Handler handler) {
    BindClick(owner, path, [handle = Callback<Object*>(owner, std::move(handler))](Object* button) {
        SoundManager::Click();
        handle(button);
    });
}
