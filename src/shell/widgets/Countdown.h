#pragma once

#include "engine/DateTime.h"
#include "engine/Object.h"

#include <optional>
#include <string_view>

/// The time until `end` by the server's clock; 0 once that has passed.
TimeSpan TimeLeft(DateTime end);
/// A time such as "01:05:09" or "123:05:09".
std::string HoursText(TimeSpan span);
/// Minutes and seconds, such as "05:09" or "123:09".
std::string ClockText(int seconds);
/// A clock's text with spaces around its colons: "05 : 09".
std::string Spaced(std::string_view clock);

/// Counts down on the server's clock in the label of its object: <Text class="Countdown"/>. It isn't updated
/// while it is hidden, and is right again as soon as it shows.
class Countdown : public Component {
public:
    using Format = std::function<std::string(TimeSpan left)>;

    /// Starts a countdown in place of any earlier one. `over` runs once: as soon as no time is left, but not
    /// while the label is hidden.
    void Run(DateTime end, Callback<> over = {}, Format format = HoursText);
    /// Like Run, for an end at which the server has something new, which `over` asks for. So that the server
    /// has it by then, the zeros stay for a second before `over` runs. For an end in the past `over` doesn't
    /// run, or a server that is late would be asked again and again.
    void RunBeyond(DateTime end, Callback<> over, Format format = HoursText);
    /// Ends the countdown; the text stays as it is.
    void Stop() { end_.reset(); }

    void OnShow() override { Show(); }
    void OnFrame() override;

private:
    void Show();

    std::optional<DateTime> end_;
    DateTime shownAt_;
    Callback<> over_;
    Format format_;
};
