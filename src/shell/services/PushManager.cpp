/*
 * Joins and leaves push topics, reacts to incoming messages, and schedules local reminders. init
 * connects the message handler, registers the channels that the reminders name, and cancels what
 * was scheduled before. An incoming message either shows a popup or first saves the progress and
 * leaves for the start scene, depending on its keys. The on and off methods change the topics and
 * a flag in the preferences together, so that the two agree.
 */
#include "shell/services/PushManager.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "phone/Notifications.h"
#include "shell/SceneManager.h"
#include "shell/popups/PopupManager.h"

PushManager& PushManager::Ins() { return Single<PushManager>(); }
void PushManager::OnCreate() { World::MakePersistent(object()); }

void PushManager::init() {
    PushService& service = PushService::Ins();
    service.OnMessage({this, &PushManager::OnMessageReceived});
    // PushOff and NightPushOff don't leave these topics: they deal with the All and Night topics
    // alone.
    service.Subscribe("OrvanRise_Notice");
    service.Subscribe("OrvanRise_Notice_Test");
    if (Define::Ins().server_type == State::SERVER_TYPE::DEV) service.Subscribe("OrvanRise_Test_Notice");
    // TimeRewardPush and OfflineRewardPush pass these channel names to Remind, so the spellings
    // have to match.
    Notifications::Register({"TimeRewardChannel", "TimeRewardChannel", "TimeReward", 4});
    Notifications::Register({"OfflineRewardChannel", "OfflineRewardChannel", "OfflineReward", 4});
    Data().pushManagerInit = true;
    AllCancelNotificationScedule();
}

// ---- topics

/// Joins or leaves an audience's topic and its topics for testers.
static void Switch(const std::string& audience, bool on) {
    // On a DEV server "Night" gives OrvanRise_Night, OrvanRise_Night_Test and
    // OrvanRise_Test_Night; elsewhere just the first two.
    std::vector<std::string> topics{"OrvanRise_" + audience, "OrvanRise_" + audience + "_Test"};
    if (Define::Ins().server_type == State::SERVER_TYPE::DEV) topics.push_back("OrvanRise_Test_" + audience);
    for (const std::string& topic : topics)
        on ? PushService::Ins().Subscribe(topic) : PushService::Ins().Unsubscribe(topic);
}

void PushManager::PushOn() {
    Switch("All", true);
    Preferences::SetInt("pushOnOffFlag", 1);
}

void PushManager::PushOff() {
    Switch("All", false);
    Preferences::SetInt("pushOnOffFlag", 0);
}

void PushManager::NightPushOn() {
    Switch("Night", true);
    // The value is the reverse of pushOnOffFlag: here 0 stands for on and 1 for off.
    Preferences::SetInt("nightBtnState", 0);
}

void PushManager::NightPushOff() {
    Switch("Night", false);
    Preferences::SetInt("nightBtnState", 1);
}

// ---- messages

/// The player's group of languages. A message carries one text for each group.
static std::string LanguageGroup() {
    // Japanese is the fallback twice: when no language is saved, and for any language other than
    // the two Chinese ones.
    const std::string language = Preferences::GetText("GameLang", "ja");
    return language == "zh-TW" ? "TW" : language == "zh-CN" ? "CN" : "JP";
}

/// Saves the progress and returns to the start scene: the operators are about to close the server.
static Routine LeaveForCheck(std::function<void()> show) {
    // The scene changes only after the wait for SaveAndStop is over, so the progress isn't cut off
    // halfway.
    co_await DataUpdateManager::Ins().SaveAndStop(2);
    SceneManager::LoadScene(SceneManager::S_START_SCENE, show);
}

void PushManager::OnMessageReceived(const PushService::Message& message) {
    if (Scenes::Current() == SceneManager::S_START_SCENE) return;
    if (!message.from.empty()) Log("from: " + message.from);

    const std::string group = LanguageGroup();
    for (const auto& [key, text] : message.data) {
        if (key == "OrvanRise_Clear") return;
        // The text is copied into the callback, because LeaveForCheck hands it on after a wait,
        // when the message may be gone.
        const auto show = [text] { PopupManager::Ins().PopupCommonMsgPush(text); };
        // With zh-TW this matches OrvanRise_Check_TW, and the entries for CN and JP are passed
        // over.
        if (key == "OrvanRise_Check_" + group) DataUpdateManager::Ins().Start(LeaveForCheck(show));
        if (key == "OrvanRise_Notice_" + group) show();
    }
}

// ---- reminders

static void Remind(const std::string& keys, DateTime time, const std::string& channel) {
    // The delay is counted from the server's time, as the target times are, so a device clock that
    // is off doesn't shift it.
    Notifications::Schedule({Message::GetMessage(keys + "_TITLE"), Message::GetMessage(keys + "_TXT"),
                             (time - ServerNow()).TotalSeconds(), channel});
}

void PushManager::OfflineRewardPush() {
    const DataManager& data = Data();
    if (!data.optionOfflineReward) return;
    // If reset_time was two hours ago, the reminder comes in six hours.
    Remind("LOCAL_PUSH_OFFLINE", data.serverTime->reset_time.AddHours(8), "OfflineRewardChannel");
}

void PushManager::TimeRewardPush() {
    const DataManager& data = Data();
    // A gift time before reset_time gets no reminder; one exactly at it still does.
    if (!data.optionTimeReward || data.p_special_gift->reward_time < data.serverTime->reset_time) return;
    Remind("LOCAL_PUSH_SP", data.p_special_gift->reward_time, "TimeRewardChannel");
}

void PushManager::AllCancelNotificationScedule() { Notifications::CancelAll(); }
