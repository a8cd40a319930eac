#pragma once
// The clock of the daily run. Its day is the same everywhere: it begins at midnight in Greenwich.
#include <chrono>
#include <cstdint>

namespace quillmarn {

class TimeHelper {
public:
    static void setServerTime(int64_t secondsSince1970) {
        toldSeconds = secondsSince1970, toldAt = Clock::now();
    }
    static int64_t dayNumber() { return now() / DAY; }
    static int secondsLeft() { return int(DAY - now() % DAY); }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr int64_t DAY = 24 * 60 * 60;

    static int64_t now() { return toldSeconds + (Clock::now() - toldAt) / std::chrono::seconds(1); }

    static inline int64_t toldSeconds = 0;
    static inline Clock::time_point toldAt;
};

} // namespace quillmarn
