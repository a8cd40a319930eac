#pragma once
// What shows that a power came or acted.
#include "game/vfx/AbstractGameEffect.h"

namespace quillmarn {

// The icon lights up over its owner.
class FlashPowerEffect final : public AbstractGameEffect {
public:
    explicit FlashPowerEffect(const AbstractPower& power);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const engine::AtlasRegion* const icon;
    float x = 0, y = 0;
};

// The icon in the creature's row swells; the power draws this with it.
class SilentGainPowerEffect : public AbstractGameEffect {
public:
    explicit SilentGainPowerEffect(const AbstractPower& power);
    void update() override;
    void render(SpriteBatch&) override {}
    void renderAt(SpriteBatch& batch, float x, float y) override;

private:
    const engine::AtlasRegion* const icon;
};

// And sounds.
class GainPowerEffect final : public SilentGainPowerEffect {
public:
    explicit GainPowerEffect(AbstractPower& power);
};

} // namespace quillmarn
