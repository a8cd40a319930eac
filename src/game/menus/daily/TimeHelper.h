#pragma once
// The clock of the daily run. Its day is the same everywhere: it begins at midnight in Greenwich.
#include <cstdint>
#include <ctime>

namespace quillmarn {

class TimeHelper {
public:
    static void setServerTime(int64_t secondsSince1970) { toldSeconds = secondsSince1970, toldAt = uptime(); }
    static int64_t dayNumber() { return now() / DAY; }
    static int secondsLeft() { return int(DAY - now() % DAY); }

private:
    static constexpr int64_t DAY = 24 * 60 * 60;

    static int64_t now() { return toldSeconds + uptime() - toldAt; }
    // The standard library's clocks stand still while the machine sleeps, or can be set.
    static int64_t uptime() {
        timespec time{};
        clock_gettime(CLOCK_BOOTTIME, &time);
        return time.tv_sec;
    }

    static inline int64_t toldSeconds = 0, toldAt = 0;
};

} // namespace quillmarn
