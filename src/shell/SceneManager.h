#pragma once

#include "engine/Object.h"
#include "engine/Tween.h"
#include "engine/ui/Camera.h"
#include "shell/BackStack.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class UIManager;

/// The shell of the main scene: back key, click block, effects under the finger, shaking, the voice of idle
/// partners. In the start scene it only offers `popup_top`, and the back key does nothing.
class SceneManager : public Component {
public:
    static SceneManager& Ins();

    static constexpr std::string_view S_START_SCENE = "StartScene";
    static constexpr std::string_view S_MAIN_SCENE = "MainScene";
    static void LoadScene(std::string_view sceneName, std::function<void()> OnSceneLoadFinish = {});

    /// The close actions of what is open. Screens add theirs when they open, and remove it on closing.
    BackStack BackButtonList;
    /// Switches the back key on or off: it is off during a battle mode or an advert.
    void BackKeyStateChange(bool state) { back_key_work = state; }

    /// Numbers of the layers that only some cameras show.
    enum Layer { Popup = 9, Saving = 10 };
    WeakRef<Object> popup_top;    // the parent of popups
    WeakRef<UIManager> uiManager; // all screens; none in the start scene
    WeakRef<Camera> camera;
    WeakRef<Camera> effectCamera;
    WeakRef<Camera> popupCamera;
    WeakRef<Camera> savingCamera;

    enum Shake { Both, Horizontal, Vertical };
    /// Shakes the picture, first by `aShakeStrong`. After stroke `startdecreas`, each stroke has `decrease`
    /// times the strength of the one before and goes the other way. A stroke takes `interval` seconds to go
    /// out and as long to come back.
    void Camera_Shake(float aShakeStrong, float shakeTime, Shake type, float decrease, int startdecreas = 2,
                      float interval = 0.02f, bool timeIgnore = false);
    void CameraReset();

    /// A time such as "01:05:09" or "123:05:09".
    static std::string GetTimeString(double hour, int minute, int seconds);

    /// Ends the wait for the next partner's voice. A new one begins once nobody speaks and nothing is open.
    void voiceCorutineStop();

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void BackKey();
    void SetClickPrevention(bool t); // for ClickBlock
    void OnPause(bool paused);
    void OnReturned(int result);
    Routine VoiceWaitingCall();
    void ShowTouch();
    WeakRef<Object> GetTouchObj();
    Tween ShakeAlong(Vec2 axis, const std::vector<float>& strokes, float interval, bool timeIgnore);

    bool back_key_work = true;
    WeakRef<Object> clickPreventionObj;
    std::optional<RoutineHandle> vc; // set from the start of a wait until the voice after it has ended
    std::vector<WeakRef<Object>> touchObjPool;
    Tween Shake_Seq_H;
    Tween Shake_Seq_V;
};
