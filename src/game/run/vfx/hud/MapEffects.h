#pragma once
// What shows on the map and between rooms.
#include <string>

#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// A quick stroke of ink around the room that was chosen.
class MapCircleEffect final : public AbstractGameEffect {
public:
    MapCircleEffect(float x, float y, float angle);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
};

// One flicker of the fire behind a room of the map. DungeonMap draws it.
class FlameAnimationEffect final : public AbstractGameEffect {
public:
    FlameAnimationEffect();
    void update() override;
    void render(SpriteBatch&) override {}
    void renderScaled(SpriteBatch& batch, float x, float y, float factor) const;

private:
    float offsetX, offsetY;
    bool isMirrored;
};

// The act's colour falls over the screen like a blind, stays, and fades.
class FadeWipeParticle final : public AbstractGameEffect {
public:
    FadeWipeParticle();
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    float time = -0.1f; // seconds since the blind began to fall
};

// The act's number over its name.
class LevelTransitionTextOverlayEffect final : public AbstractGameEffect {
public:
    LevelTransitionTextOverlayEffect(std::string name, std::string levelText, bool higher = false);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const std::string name, levelText;
    const bool higher;
};

void drawActTitle(SpriteBatch& batch, const std::string& name, const std::string& levelText, float y,
                  float alpha, float size = 1);

} // namespace quillmarn
