#pragma once
// The kind of the current run, its seed, and the keys found in it. Part of Settings.
#include <cstdint>
#include <optional>

namespace quillmarn::Settings {

inline bool isDailyRun = false, dailySubmitted = false, isFinalActAvailable = false;
inline bool hasRubyKey = false, hasEmeraldKey = false, hasSapphireKey = false;
inline bool isEndless = false, isTrial = false, seedSet = false;
inline int64_t dailyDate = 0, totalPlayTime = 0, seedSourceTimestamp = 0;
inline std::optional<int64_t> specialSeed, seed;

inline bool isStandardRun() { return !isDailyRun && !isTrial && !seedSet; }
inline bool isCounted() { return !isTrial && !seedSet; } // the run enters the statistics when it ends
inline bool isDailyOrTrialRun() { return isDailyRun || isTrial; }
void updateFinalActAvailability();

} // namespace quillmarn::Settings
