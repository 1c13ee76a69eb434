#pragma once

#include "engine/DateTime.h"
#include "engine/Object.h"

#include <optional>
#include <string_view>

/// By the server's clock, and never below 0.
TimeSpan TimeLeft(DateTime end);
/// "01:05:09", with as many digits of hours as it takes.
std::string HoursText(TimeSpan span);
/// Minutes and seconds with two digits each, and more where it takes them: "05:09".
std::string ClockText(int seconds);
/// The same with room around its colons: "05 : 09".
std::string Spaced(std::string_view clock);

/// Counts down on the server's clock in the label of its object: <Text class="Countdown"/>. It rests while it
/// is hidden, and is right again as soon as it shows.
class Countdown : public Component {
public:
    using Format = std::function<std::string(TimeSpan left)>;

    /// Takes the place of the countdown before. `over` runs once, in the first frame in which it shows and no
    /// time is left.
    void Run(DateTime end, Call<> over = {}, Format format = HoursText);
    /// Where the end brings something new: the zeros stay for a second, so that the server has it by then.
    /// For an end in the past `over` doesn't run: a server that is late isn't asked again and again.
    void RunBeyond(DateTime end, Call<> over, Format format = HoursText);
    /// The text stays as it is.
    void Stop() { end_.reset(); }

    void OnShow() override { Show(); }
    void OnFrame() override;

private:
    void Show();

    std::optional<DateTime> end_;
    DateTime shownAt_;
    Call<> over_;
    Format format_;
};
