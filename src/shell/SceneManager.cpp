#include "shell/SceneManager.h"

#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "engine/App.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "engine/ui/Input.h"
#include "net/DataUpdateManager.h"
#include "phone/RewardedAd.h"
#include "shell/MainSceneState.h"
#include "shell/UIManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TouchEffectCtr.h"

#include <cmath>

COMPONENT(SceneManager);

SceneManager& SceneManager::Ins() { return Single<SceneManager>(); }

void SceneManager::LoadScene(std::string_view sceneName, std::function<void()> OnSceneLoadFinish) {
    Scenes::Load(std::string(sceneName), std::move(OnSceneLoadFinish));
}

// ---- set-up

void SceneManager::OnCreate() {
    clickPreventionObj = Find("ClickPrevention");
    hooks.setClickPrevention = {this, &SceneManager::SetClickPrevention};
    popup_top = Find("UI");
    if (!popup_top) {
        popup_top = World::Find("UI Root");
        return;
    }
    const Object& beside = *object().Parent();
    const auto find = [&](const char* name) {
        const auto found = beside.Find(name);
        return found ? found->Get<Camera>() : nullptr;
    };
    camera = find("Camera");
    effectCamera = find("EffectCamera");
    popupCamera = find("PopupCamera");
    savingCamera = find("SavingCamera");
    App::OnPause({this, &SceneManager::OnPause});
    hooks.reconnected = {this, [this] { OnPause(false); }};
}

void SceneManager::OnDestroy() { mainScene = {}; }

// ---- each frame

void SceneManager::OnFrame() {
    if (Scenes::Current() != S_MAIN_SCENE) return;
    if (Input::BackPressed()) BackKey();
    if (Input::TouchBegan()) ShowTouch();
    if (!BackButtonList.empty() || mainScene.isSavingOn) {
        if (mainScene.isSpeaking) SoundManager::Instance().StopVoice();
        voiceCorutineStop();
    } else if (!mainScene.isSpeaking && !vc) {
        vc = Start(VoiceWaitingCall());
    }
}

void SceneManager::BackKey() {
    const bool blocked = clickPreventionObj && clickPreventionObj->Active();
    if (!back_key_work || mainScene.isSavingOn || blocked || RewardedAd::IsOnScreen()) return;
    if (const auto close = BackButtonList.Newest()) return close(nullptr);
    // The chat isn't on the list: whatever is there silences the battle, which still shows above the chat.
    if (uiManager && uiManager->chatCtr->Showing()) {
        SoundManager::Click();
        return uiManager->chatCtr->Close();
    }
    AskToQuit();
}

void SceneManager::SetClickPrevention(bool t) {
    if (clickPreventionObj) clickPreventionObj->SetActive(t);
}

/// After a pause, syncs first: what was played since the last sync isn't part of the offline time.
void SceneManager::OnPause(bool paused) {
    if (paused) return;
    Data().RefreshPlayerData(
        {this, [this](int) { DataUpdateManager::Ins().GetOfflineTime({this, &SceneManager::OnReturned}); }});
}

/// After a pause or an outage, pays the player for the offline time, if it was long enough.
void SceneManager::OnReturned(int result) {
    if (result != 1) return;
    const bool isOwed = Data().offline_time > 0;
    if (mainScene.isSavingOn) Post(isOwed ? CLOSE_SAVING : REFRESH_SAVING, this);
    if (isOwed) Ui().OpenOfflinePopup();
}

// ---- voices

Routine SceneManager::VoiceWaitingCall() {
    co_await Seconds(Random(5, 8));
    Post(Random(0, 1) ? PLAY_FRIEND_SOUND_2 : PLAY_FRIEND_SOUND_1, this);
    if (!mainScene.isSpeaking) vc.reset(); // nobody spoke, so no voice will end and allow the next wait
}

void SceneManager::voiceCorutineStop() {
    if (vc) vc->Stop();
    vc.reset();
}

// ---- effects under the finger

void SceneManager::ShowTouch() {
    if (const auto effect = GetTouchObj()) effect->SetWorldPosition(Input::TouchPoint());
}

/// A touch effect that isn't in use, or a new one.
WeakRef<Object> SceneManager::GetTouchObj() {
    for (const auto& effect : touchObjPool) {
        if (effect->Active()) continue;
        effect->SetActive(true);
        return effect;
    }
    const Object* prefab = PrefabManager::Ins().PF_TouchEffect;
    if (!prefab) return nullptr;
    const auto effect = prefab->CopyTo(object());
    effect->Add<TouchEffectCtr>();
    touchObjPool.push_back(effect);
    return effect;
}

// ---- shaking

void SceneManager::Camera_Shake(float aShakeStrong, float shakeTime, Shake type, float decrease,
                                int startdecreas, float interval, bool timeIgnore) {
    // The vertical strokes go on with the strength that the horizontal ones have left.
    const auto strokes = [&] {
        std::vector<float> all;
        const int count = int(shakeTime / interval) / 2;
        for (int i = 1; i <= count; ++i) {
            all.push_back(aShakeStrong);
            if (i >= startdecreas) aShakeStrong *= -decrease;
        }
        return all;
    };
    if (type != Vertical) {
        Shake_Seq_H.Complete();
        Shake_Seq_H = ShakeAlong({1, 0}, strokes(), interval, timeIgnore);
    }
    if (type != Horizontal) {
        if (type == Both) interval += 0.005f;
        Shake_Seq_V.Complete();
        Shake_Seq_V = ShakeAlong({0, 1}, strokes(), interval, timeIgnore);
    }
}

/// Moves the camera by differences, so that shakes add up and each ends where it began.
Tween SceneManager::ShakeAlong(Vec2 axis, const std::vector<float>& strokes, float interval,
                               bool timeIgnore) {
    if (strokes.empty() || !camera) return {};
    const auto offsetAt = [strokes](float part) {
        const float position = part * float(strokes.size());
        const size_t stroke = size_t(position);
        if (stroke >= strokes.size()) return 0.f;
        const float swing = 1 - std::abs(2 * (position - float(stroke)) - 1); // 0 to 1 and back
        return strokes[stroke] * Eased(Ease::Default, swing);
    };
    Object& moved = camera->object();
    Tween tween(moved, float(strokes.size()) * 2 * interval,
                [&moved, axis, offsetAt](float part, float before) {
                    moved.SetPosition(moved.Position() + axis * (offsetAt(part) - offsetAt(before)));
                });
    tween.Easing(Ease::Linear);
    if (timeIgnore) tween.InRealTime();
    return tween;
}

void SceneManager::CameraReset() {
    Shake_Seq_H.Complete();
    Shake_Seq_V.Complete();
    if (camera) camera->object().SetPosition({});
}

// ---- texts

std::string SceneManager::GetTimeString(double hour, int minute, int seconds) {
    char text[64];
    std::snprintf(text, sizeof text, "%02lld:%02d:%02d", static_cast<long long>(hour), minute, seconds);
    return text;
}
