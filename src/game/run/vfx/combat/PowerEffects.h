#pragma once
// What shows that a power came, acted or went.
#include <string>

#include "game/run/vfx/combat/StackedText.h"

namespace quillmarn {

// The power's icon lights up over its owner.
class FlashPowerEffect final : public AbstractGameEffect {
public:
    explicit FlashPowerEffect(const AbstractPower& power);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const engine::AtlasRegion* const icon;
    const TextureRef texture;
    const float x, y;
};

// A large copy of the icon shrinks onto it in the creature's row. The power draws this with its icon.
class SilentGainPowerEffect : public AbstractGameEffect {
public:
    explicit SilentGainPowerEffect(const AbstractPower& power);
    void update() override;
    void render(SpriteBatch&) override {}
    void renderAt(SpriteBatch& batch, float x, float y) override;

private:
    const engine::AtlasRegion* const icon;
};

// A large copy of the power's icon shrinks onto the icon, and the power's sound plays.
class GainPowerEffect final : public SilentGainPowerEffect {
public:
    explicit GainPowerEffect(AbstractPower& power);
};

// A text that rises over the creature among spikes, and turns from white to its own colour.
class RisingPowerText : public StackedText {
public:
    void update() override;

protected:
    RisingPowerText(float x, float y, std::string text, const Color& target);
    void renderLine(SpriteBatch& batch) override;
    virtual void throwSpikes() = 0;

private:
    const std::string text;
    const Color target;
    bool spikesThrown = false;
};

class PowerBuffEffect final : public RisingPowerText {
public:
    PowerBuffEffect(float x, float y, std::string text);

private:
    void throwSpikes() override;
};

class PowerDebuffEffect final : public RisingPowerText {
public:
    PowerDebuffEffect(float x, float y, std::string text);

private:
    void throwSpikes() override;
};

// The name of a power that has worn off, with its icon. A stat is not gone then, but back at its usual value.
class PowerExpireTextEffect final : public StackedText {
public:
    PowerExpireTextEffect(float x, float y, std::string text, const engine::AtlasRegion* icon,
                          bool isStat = false);
    void update() override;

private:
    void renderLine(SpriteBatch& batch) override;

    const std::string text;
    const engine::AtlasRegion* const icon;
    bool spikesThrown = false;
};

} // namespace quillmarn
