#pragma once
// What burns on candles and matches, and what those who carry them throw.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

inline const Color CANDLE_FIRE{1, 0.55f, 0.16f, 1};

// A rising tongue of fire; a flame is many of them.
struct GhostlyFireEffect final : Particle {
    GhostlyFireEffect(float x, float y);
};
struct GhostlyWeakFireEffect final : Particle { // the fire of a candle that has nearly gone out
    GhostlyWeakFireEffect(float x, float y);
};
struct GlowyFireEyesEffect final : Particle {
    GlowyFireEyesEffect(float x, float y);
};
struct StaffFireEffect final : Particle {
    StaffFireEffect(float x, float y);
};
struct TorchHeadFireEffect final : Particle {
    TorchHeadFireEffect(float x, float y);
};

// Something catches fire with a burst.
struct GhostIgniteEffect final : Emitter {
    GhostIgniteEffect(float x, float y);
};

// A ball of fire that flies for half a second, and bursts where it lands.
struct FireballEffect final : Fountain {
    FireballEffect(float fromX, float fromY, float toX, float toY);
};

// For three seconds flames rise all over the screen.
struct ScreenOnFireEffect final : Fountain {
    ScreenOnFireEffect();
};

} // namespace quillmarn
