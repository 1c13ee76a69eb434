#pragma once

#include "engine/Object.h"
#include "phone/PushService.h"

/// Notices of the operators, and the reminders that the game leaves behind while it is in the background.
class PushManager : public Component {
public:
    static PushManager& Ins();
    void OnCreate() override;

    /// Starts showing the operators' messages, and allows reminders from now on. Harmless when repeated.
    void init();

    // Notices to all players, and those sent at night. Never called by the game, but agreed on with others.
    void PushOn();
    void PushOff();
    void NightPushOn();
    void NightPushOff();

    // Reminders: eight hours of battle to collect, and the special gift.
    void OfflineRewardPush();
    void TimeRewardPush();
    void AllCancelNotificationScedule();

private:
    void OnMessageReceived(const PushService::Message& message);
};
