#pragma once
// What happens to the heart in the top panel.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// The heart glows green: the player has been healed.
class HealPanelEffect final : public AbstractGameEffect {
public:
    explicit HealPanelEffect(float x);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x;
};

// The heart beats: few hit points are left.
class PingHpEffect final : public AbstractGameEffect {
public:
    explicit PingHpEffect(float x);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x;
};

} // namespace quillmarn
