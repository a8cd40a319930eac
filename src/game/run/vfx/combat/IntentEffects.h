#pragma once
// What shows a monster's plans, and the smoke at the end of a fight.
#include <string>

#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// The name of a move as it begins, above the monster.
class MoveNameEffect final : public AbstractGameEffect {
public:
    MoveNameEffect(float x, float y, std::string text);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    const std::string text;
    float rise = 0;
};

// Copies of the intent's icon that grow and fade.
struct FlashIntentEffect final : Fountain {
    FlashIntentEffect(TextureRef icon, Ref<AbstractMonster> monster);
};

// ---- around the icon. Monsters keep these themselves.

struct BuffParticleEffect final : Particle {
    BuffParticleEffect(float x, float y);
};

class DebuffParticleEffect final : public AbstractGameEffect {
public:
    DebuffParticleEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y, spin;
    TextureRef image;
};

class ShieldParticleEffect final : public AbstractGameEffect {
public:
    ShieldParticleEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
};

class StunStarEffect final : public AbstractGameEffect {
public:
    StunStarEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    float swingX = 0, swingY = 0;
};

// Question marks that appear by turns at the left, in the middle and at the right.
class UnknownParticleEffect final : public AbstractGameEffect {
public:
    UnknownParticleEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    float x, y, fullScale;
};

// ---- the end of a fight

// A pile of cards goes up in smoke.
class DeckPoofEffect final : public AbstractGameEffect {
public:
    DeckPoofEffect(float x, float y, bool warmColors);
    void update() override { done = true; }
    void render(SpriteBatch&) override {}
};

} // namespace quillmarn
