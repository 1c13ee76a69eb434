#pragma once

#include "engine/Object.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/TouchArea.h"

#include <string>

/// Music, effects and voices, all by number. One piece of music and one voice play at a time; the lines of
/// the detail screens are a voice of their own.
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
    /// The battle's own effects are silent while a screen covers it. From a pitch of 3 on nothing is heard.
    void PlaySFX(int id, float speed = 1);
    /// Every tap on a button begins with this. Those bound by `BindButton` do so by themselves.
    static void Click() { Instance().PlaySFX(SFX_CLICK_BTN); }
    /// Whether a shared control does so by itself, or leaves it to whoever hears of the tap.
    enum Tap { Clicks, Silent };

    // ---- music, in a loop
    enum BGM_STATE { NONE_BGM, BGM_START = 921001, BGM_STAGE = 921002 /* where a map names none */ };
    /// The one that plays already goes on.
    void PlayBGM(int id);
    /// That of a continent, the dungeons or the expedition.
    void PlayMapBGM(int map);
    void StopBGM();

    // ---- voices
    /// Whose voice it is tells what its end means: a partner of the battle may speak again, a detail screen
    /// goes on.
    enum SOUND_TYPE { NONE, FRIEND, DETAIL, ETC };
    /// Says nothing while somebody speaks.
    void LoadAndVoiceSFX_OnlyOne(int id, int unit, SOUND_TYPE type);
    /// Cuts short whoever speaks.
    void LoadAndVoiceSFX_Forced(int id, int unit, SOUND_TYPE type);
    void LoadAndVoiceSFX_OnlyOne_Detail(int id, int unit, SOUND_TYPE type);
    /// Nobody hears of the end of a voice that is stopped.
    void StopVoice();
    void StopDetailVoice();

    void AllSoundStop();
    // They take their volume from the settings again, also for what is playing.
    void SetBGM();
    void SetSFX();
    void SetVoice();

private:
    Ref<Object> Speak(int id, int unit, SOUND_TYPE type);
    void VoiceEnded(SOUND_TYPE type);

    Ref<Object> go_bgm;
    Ref<Object> go_voice;
    Ref<SoundSource> audioSource_Sfx;
    int current_bgm = NONE_BGM;
    Ref<Object> playingBgm;
    Ref<Object> go_voice_once;
    Ref<Object> go_voice_detail;
    SOUND_TYPE speaking = NONE;
};

/// BindClick for a handler that serves only taps: it clicks first.
template <class T, class Handler> void BindButton(T* owner, std::string_view path, Handler handler) {
    BindClick(owner, path, [handle = Call<Object*>(owner, std::move(handler))](Object* button) {
        SoundManager::Click();
        handle(button);
    });
}
