#pragma once
#include "kit/Chance.h"
#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

namespace bundle {

constexpr int rate = 44100;

/// One channel of sound, full scale at 1.
using Wave = std::vector<float>;

inline std::size_t samples(double seconds) { return seconds > 0 ? std::size_t(seconds * rate) : 0; }

/// Adds a wave to another, which grows as needed.
void mix(Wave& into, const Wave& wave, double at = 0, double gain = 1);

/// Splits a sound into a band and what lies below and above it; the frequency may change with every sample.
class Band {
public:
    struct Parts {
        double low, band, high;
    };
    Parts next(double in, double frequency, double width); // width: 1 is broad, 0.02 rings

private:
    double a = 0, b = 0, tuned = 0, g = 0;
};

/// Sound for the left and the right ear, such as a stairwell's answer.
struct Echo {
    Wave left, right;
};
Echo echo(const Wave& left, const Wave& right, double seconds);

/// How loud people find it, in decibels of a full sine; the loudest stretch of `window` seconds counts.
double loudness(const std::vector<const Wave*>& channels, double window);

/// Brings the wave to this loudness. What would stick out too far is bent back softly.
void level(const std::vector<Wave*>& channels, double decibels, double window);

/// Cuts the wave off where nothing is heard any more, without a click.
void trim(Wave& wave);

/// Winds the wave round a circle, so that whatever rings past the end goes on at the start.
Wave loop(const Wave& wave, std::size_t length);

} // namespace bundle
