/*
 * Plays effects, looping music and voices by number, on child objects that outlive a change of
 * scene. Clips are looked for in the bundles first and then among the built-in sounds. Effects
 * share one source, whereas a piece of music or a voice gets an object of its own, and the weak
 * reference to that object tells whether it is still there. The end of a FRIEND's voice also
 * resets the speaker kept in mainScene, which is why stopping a voice involves VoiceEnded as well
 * as Destroy.
 */
#include "shell/services/SoundManager.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/EventManager.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/Tween.h"
#include "engine/World.h"
#include "engine/sound/Sounds.h"
#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"
#include "shell/services/LoadAssetBundle.h"

#include <set>

using Clip = std::shared_ptr<const SoundClip>;

/// A sound that comes with the program, for when the bundles don't have it.
static Clip BuiltIn(int id) { return Sounds::Get(std::to_string(id)); }

SoundManager& SoundManager::Instance() { return Single<SoundManager>(); }

void SoundManager::OnCreate() {
    World::MakePersistent(object());
    go_bgm = object().NewChild("BGM");
    go_voice = object().NewChild("Voice");
    audioSource_Sfx = &object().NewChild("SFX")->Add<SoundSource>();
}

void SoundManager::InitSoundManager() {
    // Defaults are written only where the key is missing, so a volume that the player has set to 0
    // stays 0.
    for (const VolumeSetting& each : {sfxVolume, voiceVolume, bgmVolume})
        if (!Preferences::Has(each.key)) Preferences::SetFloat(each.key, each.usual);
    go_voice->DestroyChildren(); // whoever spoke in the main scene isn't there any more
}

// ---- volumes

float VolumeSetting::Value() const { return Preferences::GetFloat(key, usual); }

static void SetVolume(const WeakRef<Object>& sources, float volume) {
    for (SoundSource* source : sources->GetInChildren<SoundSource>()) source->SetVolume(volume);
}

void SoundManager::SetBGM() { SetVolume(go_bgm, bgmVolume.Value()); }
void SoundManager::SetSFX() { audioSource_Sfx->SetVolume(sfxVolume.Value()); }
void SoundManager::SetVoice() { SetVolume(go_voice, voiceVolume.Value()); }

// ---- effects

/// Whether a sound stays silent because it comes from the stage's battle and a screen covers that.
static bool IsCovered(int id) {
    static const std::set<int> ofBattle{SoundManager::SFX_SWORD_EFFECT, SoundManager::SFX_SWORD_EFFECT_2,
                                        SoundManager::SFX_TAKE_DAMAGE,  SoundManager::SFX_USE_SKILL,
                                        SoundManager::SFX_REWARD_DROP,  SoundManager::SFX_REWARD_DROP_10,
                                        SoundManager::SFX_REWARD_GIFT};
    if (!ofBattle.contains(id)) return false;
    // The main scene counts as the stage's battle outside battle mode, and in a guild raid
    // whatever IsBattleMode says. In other scenes these effects are never held back here.
    const bool stageBattle = Scenes::Current() == SceneManager::S_MAIN_SCENE &&
                             (!mainScene.IsBattleMode() || mainScene.mode == Mode::GuildRaid);
    const bool covered = mainScene.isSavingOn || !SceneManager::Ins().BackButtonList.empty();
    return stageBattle && covered;
}

void SoundManager::PlaySFX(int id, float speed) {
    if (IsCovered(id) || Preferences::GetInt("sound_sfx") != 0 || speed >= 3) return;
    Clip clip = LoadAssetBundle::Ins().GetAudioClip("Audio", id);
    if (!clip) clip = BuiltIn(id);
    if (!clip) return;
    audioSource_Sfx->SetVolume(sfxVolume.Value());
    // The source is shared, so the pitch has to be set for every effect; otherwise this one would
    // keep the speed of the last.
    audioSource_Sfx->SetPitch(speed);
    audioSource_Sfx->PlayOnce(clip);
}

// ---- music

/// Finds a piece of music, which may be in any of several bundles.
static Clip FindMusic(int id) {
    const LoadAssetBundle& bundles = LoadAssetBundle::Ins();
    Clip clip = bundles.GetAudioClip("Audio", id);
    // Tries Audio_1, Audio_2 and so on up to the first bundle that is lacking. The numbers must
    // therefore have no gap: without Audio_2, Audio_3 is never searched.
    for (int i = 1; !clip && bundles.GetAssetBundle("Audio_" + std::to_string(i)); ++i)
        clip = bundles.GetAudioClip("Audio_" + std::to_string(i), id);
    return clip ? clip : BuiltIn(id);
}

void SoundManager::PlayBGM(int id) {
    // The number alone isn't enough to tell that the music is playing, so its object must exist,
    // too.
    if (Preferences::GetInt("sound_bgm") != 0 || (playingBgm && current_bgm == id)) return;
    // This has to come before the new number is stored, as StopBGM resets current_bgm.
    StopBGM();
    current_bgm = id;
    playingBgm = go_bgm->NewChild("PLAY_BGM");
    auto& source = playingBgm->Add<SoundSource>();
    source.clip = FindMusic(id);
    source.loop = true;
    source.SetVolume(bgmVolume.Value());
    source.Play();
}

/// The number of a map's music; 0 when it has none of its own.
static int MapMusic(int map) {
    const DataManager& data = Data();
    // Maps from 320001 to 320101 share the music of the first dungeon in the list, and 320102
    // takes that of the first expedition. Both lists need at least one entry, since front() on an
    // empty one is undefined.
    constexpr int dungeons = 320001, expedition = 320102;
    if (map == expedition) return data.r_expedition_list.front()->sound_no;
    if (map >= dungeons && map < expedition) return data.r_dungeon_list.front()->sound_no;
    // The first stage found for a continent decides the music for all of it.
    const auto chapter = FindFirst(data.r_stage_list, &Model::r_stage::continent_id, map);
    return chapter ? chapter->sound_no : 0;
}

void SoundManager::PlayMapBGM(int map) {
    const int music = MapMusic(map);
    PlayBGM(music == 0 ? BGM_STAGE : music);
}

void SoundManager::StopBGM() {
    if (playingBgm) playingBgm->Destroy();
    current_bgm = NONE_BGM;
}

// ---- voices

static Clip FindVoice(int id) {
    constexpr int anyLine = 111001111;
    // The default of 1 selects Voice_jp until the player has saved 0.
    const std::string bundle = Preferences::GetInt("SETTING_CHAR_VOICE", 1) != 0 ? "Voice_jp" : "Voice";
    Clip clip = LoadAssetBundle::Ins().GetAudioClip(bundle, id);
    // A missing line is replaced by one fixed line of the same bundle. If that is missing as well,
    // the built-in sound of the number first asked for is tried.
    if (!clip) clip = LoadAssetBundle::Ins().GetAudioClip(bundle, anyLine);
    return clip ? clip : BuiltIn(id);
}

WeakRef<Object> SoundManager::Speak(int id, int unit, SOUND_TYPE type) {
    const Clip clip = FindVoice(id);
    // Without a clip nothing has been changed yet: the caller gets an empty reference, so the next
    // voice isn't blocked, and mainScene names no speaker.
    if (!clip) return nullptr;
    const WeakRef<Object> voice = go_voice->NewChild(unit ? "Voice_" + std::to_string(unit) : "Voice");
    auto& source = voice->Add<SoundSource>();
    source.SetVolume(voiceVolume.Value());
    source.PlayOnce(clip);
    if (type == FRIEND) {
        mainScene.isSpeaking = true;
        mainScene.speaker = unit;
    }
    const auto end = [this, voice, type] {
        voice->Destroy();
        VoiceEnded(type);
    };
    // The voice's object lives for the length of the clip, measured in real time, and then removes
    // itself and reports its end.
    CallAfter(source, clip->Length(), {this, end}).InRealTime();
    return voice;
}

void SoundManager::VoiceEnded(SOUND_TYPE type) {
    if (type == DETAIL) Post(UNIT_DETAIL_VOICE_FINISH, this);
    if (type != FRIEND) return;
    // The speaker is cleared before voiceCorutineStop is called, so that whatever follows finds
    // nobody speaking. NONE and ETC don't get this far.
    mainScene.isSpeaking = false;
    mainScene.speaker = 0;
    SceneManager::Ins().voiceCorutineStop();
}

void SoundManager::LoadAndVoiceSFX_OnlyOne(int id, int unit, SOUND_TYPE type) {
    // A request made while a voice is there is dropped, not queued.
    if (go_voice_once) return;
    go_voice_once = Speak(id, unit, type);
    // Kept for LoadAndVoiceSFX_Forced, which must end this voice by its own type and not by that
    // of its successor.
    speaking = type;
}

void SoundManager::LoadAndVoiceSFX_Forced(int id, int unit, SOUND_TYPE type) {
    // If an ETC line cuts off a FRIEND, VoiceEnded gets FRIEND and the speaker is reset. The
    // reference must be empty after Destroy, or LoadAndVoiceSFX_OnlyOne would return without
    // speaking.
    if (go_voice_once) {
        go_voice_once->Destroy();
        VoiceEnded(speaking);
    }
    LoadAndVoiceSFX_OnlyOne(id, unit, type);
}

void SoundManager::LoadAndVoiceSFX_OnlyOne_Detail(int id, int unit, SOUND_TYPE type) {
    StopDetailVoice();
    go_voice_detail = Speak(id, unit, type);
}

void SoundManager::StopVoice() {
    if (!go_voice_once) return;
    go_voice_once->Destroy();
    // FRIEND is passed whatever the voice was, so the speaker is reset in any case and no event
    // for DETAIL is posted.
    VoiceEnded(FRIEND);
}

void SoundManager::StopDetailVoice() {
    if (go_voice_detail) go_voice_detail->Destroy();
}

void SoundManager::AllSoundStop() {
    StopDetailVoice();
    if (go_voice_once) return;
    StopBGM();
    audioSource_Sfx->Stop();
}
