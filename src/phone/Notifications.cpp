/*
 * Gives each reminder a thread of its own, which sleeps for the delay and then runs notify-send,
 * or logs the title if that can't be started. Register must come before Schedule, which takes the
 * urgency from the channel and drops a reminder whose channel is unknown.
 */
#include "phone/Notifications.h"

#include "engine/Log.h"

#include <condition_variable>
#include <map>
#include <mutex>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <vector>

namespace Notifications {

static std::map<std::string, Channel> channels;
static std::vector<std::jthread> waiting; // threads, as the frame loop may pause in the background

void Register(const Channel& channel) { channels[channel.id] = channel; }
int ScheduledCount() { return int(waiting.size()); }
// Destroying a jthread requests its stop and joins it, so waits end early, but a notification
// being sent is waited for.
void CancelAll() { waiting.clear(); }

static void Show(const std::string& title, const std::string& text, bool urgent) {
    // The "--" keeps a title that begins with a dash from being read as an option.
    std::string words[] = {"notify-send", urgent ? "--urgency=critical" : "--urgency=normal", "--", title,
                           text};
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(),
                         words[3].data(), words[4].data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments, environ) == 0)
        waitpid(process, nullptr, 0);
    else
        Log("reminder: " + title);
}

void Schedule(Reminder reminder) {
    const auto found = channels.find(reminder.channel);
    if (found == channels.end()) return LogError("no channel for the reminder " + reminder.title);
    // Captures copies, since the thread outlives this call. Importance 4 is urgent, 3 isn't.
    waiting.emplace_back([=, urgent = found->second.importance > 3](const std::stop_token& cancelled) {
        std::mutex mutex;
        std::unique_lock lock(mutex);
        std::condition_variable_any time;
        // The predicate is always false, so a spurious wake-up doesn't end the wait: only the
        // delay or a stop request does.
        time.wait_for(lock, cancelled, std::chrono::duration<double>(reminder.delay), [] { return false; });
        if (!cancelled.stop_requested()) Show(reminder.title, reminder.text, urgent);
    });
}

} // namespace Notifications
