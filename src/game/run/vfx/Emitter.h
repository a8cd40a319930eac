#pragma once
// An effect that draws nothing itself and only sends others off, in beats:
//
//     WhirlwindEffect::WhirlwindEffect(const Color& color, bool reverse)
//         : Emitter({.every = 0.05f, .times = 18}, [=](int) { queueParticle(streak(color, reverse)); }) {}
//
// `Emitter({}, ...)` is one burst in its first update. A frame has one beat at most.
// The function captures values, never `this`.
#include <functional>

#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class Emitter : public AbstractGameEffect {
public:
    struct Beats {
        float after = 0, every = 0; // seconds
        float orUpTo = 0;           // each pause is anything from `every` to this
        int times = 1;
    };

    Emitter(Beats beats, std::function<void(int beat)> emit); // beats count from 0
    void update() override;
    void render(SpriteBatch&) final {}

private:
    const Beats beats;
    const std::function<void(int)> emit;
    float untilNext;
    int beat = 0;
};

// Emits for a time, not a number of beats: on a slow machine it takes as long, and emits less.
class Fountain : public AbstractGameEffect {
public:
    struct Flow {
        float lasts, after = 0, every = 0, orUpTo = 0; // seconds
        std::function<void()> begin = {};
        std::function<void(float left)> emit; // `left`: the share of its time, 1 to 0
        std::function<void()> finish = {};
    };

    explicit Fountain(Flow flow);
    void update() override;
    void render(SpriteBatch&) final {}

private:
    Flow flow;
    float untilNext;
};

} // namespace quillmarn
