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

    // ---- effects, which sound over each other. The enumeration has those that code names.
    enum SFX_STATE {
        SFX_CLICK_BTN = 922001,
        SFX_DISPLAY_MOVE,
        SFX_ENHANCE_EFFECT,
        SFX_ENHANCE_SUCCESS,
        SFX_GET_REWARD,
        SFX_SWORD_EFFECT,
        SFX_SWORD_EFFECT_2,
        SFX_TAKE_DAMAGE,
        SFX_ARENA_WIN,
        SFX_ARENA_LOSE,
        SFX_USE_SKILL,
        SFX_UNIT_GACHA,
        SFX_EQUIP_GACHA,
        SFX_TREASURE_GACHA,
        SFX_REWARD_DROP,
        SFX_REWARD_DROP_10,
        SFX_REWARD_GIFT,
        SFX_UNIT_SELECT = 922035,
    };
    /// The battle's own effects are silent while a screen covers it. From a pitch of 3 on nothing is heard.
    void PlaySFX(int id, float speed = 1);
    /// Every tap on a button begins with this. Those bound by `BindButton` do so by themselves.
    static void Click() { Instance().PlaySFX(SFX_CLICK_BTN); }
    /// Whether a shared control does so by itself, or leaves it to whoever hears of the tap.
    enum Tap { Clicks, Silent };

    // ---- music, in a loop
    enum BGM_STATE { NONE_BGM, BGM_START = 921001, BGM_STAGE /* where a map names none */ };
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
