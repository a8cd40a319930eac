#pragma once
#include "sound/Wave.h"
#include <string_view>

namespace bundle {

/// What every instrument is told. Each makes of it what it can.
struct Note {
    double pitch = 440, to = 440; // Hz, at the start and at the end
    double length = 0.3;          // seconds: until it has rung out, or how long it is blown
    double bright = 0.5;          // 0 dull, 1 sharp
    double rise = 0.3;            // for air, specks, bubbles: when it is loudest, as a share of its length
    double busy = 12;             // for specks, bubbles: how many a second; for voices: syllables
    std::uint64_t chance = 1;
};

/// Struck: wood marimba bell handbell tine tin iron glass coin drum bowl. Blown, rubbed, sung: reed horn bow
/// whistle squeeze organ bees voice. Also: pluck, air, specks, bubbles. All are equally loud.
/// Fails for any other name.
Wave play(std::string_view instrument, const Note& note);

} // namespace bundle
