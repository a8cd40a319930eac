#pragma once
// Sounds that belong to movements. While a screen is open over the room, they keep quiet.
#include "platform/skeleton/AnimationState.h"

namespace quillmarn {

// Each beat is heard and felt.
class HeartAnimListener final : public platform::AnimationStateListener {
public:
    void event(int track, const platform::Event& event) override;
};

// Wet eyes: whatever the event, it is a blink.
class SlimeAnimListener final : public platform::AnimationStateListener {
public:
    void event(int track, const platform::Event& event) override;
};

} // namespace quillmarn
