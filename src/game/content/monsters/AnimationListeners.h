#pragma once
// Sounds that belong to a monster's movements. They are silent while a screen is open over the room.
#include "platform/skeleton/AnimationState.h"

namespace quillmarn {

// Plays a sound and shakes the screen with each beat of the heart.
class HeartAnimListener final : public platform::AnimationStateListener {
public:
    void event(int track, const platform::Event& event) override;
};

// Plays the sound of a blink at any event of the animation.
class SlimeAnimListener final : public platform::AnimationStateListener {
public:
    void event(int track, const platform::Event& event) override;
};

} // namespace quillmarn
