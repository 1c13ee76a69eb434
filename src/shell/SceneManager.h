#pragma once

#include "engine/Object.h"
#include "engine/Tween.h"
#include "engine/ui/Camera.h"
#include "shell/BackButtons.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class UIManager;

/// The shell of the main scene: back key, click block, effects under the finger, shaking, the voice of idle
/// partners. In the start scene it only tells where popups hang; there the back key does nothing.
class SceneManager : public Component {
public:
    static SceneManager& Ins();

    static constexpr std::string_view S_START_SCENE = "StartScene";
    static constexpr std::string_view S_MAIN_SCENE = "MainScene";
    static void LoadScene(std::string_view sceneName, std::function<void()> OnSceneLoadFinish = {});

    /// What is open. Screens add their close action when they open and remove it when they close.
    BackButtons BackButtonList;
    /// Switched off for the length of a battle mode or an advert.
    void BackKeyStateChange(bool state) { back_key_work = state; }

    /// Numbers of the layers that only some cameras show.
    enum Layer { Popup = 9, Saving = 10 };
    Ref<Object> popup_top;    // popups hang here
    Ref<UIManager> uiManager; // all screens; none in the start scene
    Ref<Camera> camera;
    Ref<Camera> effectCamera;
    Ref<Camera> popupCamera;
    Ref<Camera> savingCamera;

    enum Shake { Both, Horizontal, Vertical };
    /// Throws the picture to and fro, first by `aShakeStrong`; from stroke `startdecreas` on, each is weaker
    /// by the factor `decrease` and goes the other way. A stroke takes `interval` there and as long back.
    void Camera_Shake(float aShakeStrong, float shakeTime, Shake type, float decrease, int startdecreas = 2,
                      float interval = 0.02f, bool timeIgnore = false);
    void CameraReset();

    /// "01:05:09", with as many digits of hours as it takes.
    static std::string GetTimeString(double hour, int minute, int seconds);

    /// A partner has finished speaking: in a few quiet seconds the next may.
    void voiceCorutineStop();

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void BackKey();
    void SetClickPrevention(bool t); // for ClickBlock
    void OnPause(bool paused);
    void Returned(int result);
    Routine VoiceWaitingCall();
    void ShowTouch();
    Ref<Object> GetTouchObj();
    Tween ShakeAlong(Vec2 axis, const std::vector<float>& strokes, float interval, bool timeIgnore);

    bool back_key_work = true;
    Ref<Object> clickPreventionObj;
    std::optional<RoutineHandle> vc; // stays after the wait until a voice has ended
    std::vector<Ref<Object>> touchObjPool;
    Tween Shake_Seq_H;
    Tween Shake_Seq_V;
};
