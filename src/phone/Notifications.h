#pragma once

#include <string>

/// Reminders that the system shows at their time, also while the game is in the background. Here they are
/// desktop notifications, or lines in the log where there are none, and are dropped when the program ends.
namespace Notifications {
struct Channel {
    std::string id;
    std::string name;
    std::string description;
    int importance = 0;
};
void Register(const Channel& channel);

struct Reminder {
    std::string title;
    std::string text;
    double delay = 0; // seconds
    std::string channel;
};
void Schedule(Reminder reminder);
int ScheduledCount();
void CancelAll();
} // namespace Notifications
