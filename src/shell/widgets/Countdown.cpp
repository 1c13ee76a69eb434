/*
 * Measures the time left on the server's clock and writes it into a label. Run stores the end, the
 * callback and the format; OnFrame then redraws when the server's time has changed, and finishes
 * once the end is reached.
 */
#include "shell/widgets/Countdown.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/ui/Label.h"
#include "shell/SceneManager.h"

COMPONENT(Countdown);

TimeSpan TimeLeft(DateTime end) { return std::max(end - ServerNow(), TimeSpan()); }

std::string HoursText(TimeSpan span) {
    return SceneManager::GetTimeString(span.TotalHours(), span.Minutes(), span.Seconds());
}

std::string ClockText(int seconds) {
    return Num::TwoDigits(seconds / 60) + ":" + Num::TwoDigits(seconds % 60);
}

std::string Spaced(std::string_view clock) {
    std::string text;
    for (const char letter : clock) text += letter == ':' ? " : " : std::string(1, letter);
    return text;
}

void Countdown::Run(DateTime end, Callback<> over, Format format) {
    end_ = end;
    over_ = std::move(over);
    format_ = std::move(format);
    Show();
}

void Countdown::RunBeyond(DateTime end, Callback<> over, Format format) {
    // For an end at 12:00:00, Run gets 12:00:01, but the text is still measured against 12:00:00.
    // It therefore shows zeros for the last second.
    Run(end.AddSeconds(1), end < ServerNow() ? Callback<>() : over,
        [end, format](TimeSpan) { return format(TimeLeft(end)); });
}

void Countdown::OnFrame() {
    if (!end_) return;
    if (shownAt_ != ServerNow()) Show();
    if (shownAt_ < *end_) return;
    // Both members are emptied before the callback runs, because it may call Run again, and
    // clearing them afterwards would wipe out the new countdown.
    end_.reset();
    std::exchange(over_, {})();
}

void Countdown::Show() {
    if (!end_) return;
    shownAt_ = ServerNow();
    object().Get<Label>()->SetText(format_(TimeLeft(*end_)));
}
