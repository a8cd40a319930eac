#pragma once
// Small lights around the panels and buttons of a fight. Panels keep their own; the rest joins the dungeon's
// lists.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// A scrap of light that drifts over the draw pile.
class GameDeckGlowEffect final : public AbstractGameEffect {
public:
    GameDeckGlowEffect();
    void update() override;
    void render(SpriteBatch&) override {}
    void renderAt(SpriteBatch& batch, float x, float y) override;

private:
    const engine::AtlasRegion* const region;
    float x, y, speedX, speedY, spin;
};

// A scrap of light that rises from the edge of the discard pile.
class DiscardGlowEffect final : public AbstractGameEffect {
public:
    explicit DiscardGlowEffect(bool inFront);
    void update() override;
    void render(SpriteBatch&) override {}
    void renderAt(SpriteBatch& batch, float x, float y) override;

private:
    const engine::AtlasRegion* const region;
    float x, y, riseSpeed, spin, size;
    bool additive;
};

// A ring that the end-turn button sends out when nothing else is left to do.
class EndTurnGlowEffect final : public AbstractGameEffect {
public:
    EndTurnGlowEffect() { duration = 2; }
    void update() override;
    void render(SpriteBatch&) override {}
    void renderAt(SpriteBatch& batch, float x, float y) override;
};

// The bar over the end-turn button flashes when the button was held long enough.
class EndTurnLongPressBarFlashEffect final : public AbstractGameEffect {
public:
    EndTurnLongPressBarFlashEffect();
    void update() override;
    void render(SpriteBatch& batch) override;
};

// A ring around the energy orb.
class RefreshEnergyEffect final : public AbstractGameEffect {
public:
    RefreshEnergyEffect();
    void update() override;
    void render(SpriteBatch& batch) override;
};

// Smoke over the exhaust pile.
class ExhaustPileParticle final : public AbstractGameEffect {
public:
    ExhaustPileParticle(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y, fullSize;
};

} // namespace quillmarn
