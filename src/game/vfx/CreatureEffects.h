#pragma once
// What a fight shows at a creature: hits, blocked ones, healing, words.
#include <string>

#include "game/vfx/AbstractGameEffect.h"

namespace quillmarn {

// The damage as a number that falls, with sparks; the screen shakes with it.
class StrikeEffect final : public AbstractGameEffect {
public:
    StrikeEffect(AbstractCreature* target, float x, float y, int damage);
    void render(SpriteBatch& batch) override;
};

class BlockImpactLineEffect final : public AbstractGameEffect {
public:
    BlockImpactLineEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// How much the block has kept off.
class BlockedNumberEffect final : public AbstractGameEffect {
public:
    BlockedNumberEffect(float x, float y, int number);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class BlockedWordEffect final : public AbstractGameEffect {
public:
    BlockedWordEffect(AbstractCreature* target, float x, float y, std::string text);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// The two halves of a broken block icon.
class HbBlockBrokenEffect final : public AbstractGameEffect {
public:
    HbBlockBrokenEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class HealEffect final : public AbstractGameEffect {
public:
    HealEffect(float x, float y, int amount);
    void render(SpriteBatch& batch) override;
};

class TextAboveCreatureEffect final : public AbstractGameEffect {
public:
    TextAboveCreatureEffect(float x, float y, std::string text, const Color& color);
    void update() override;
    void render(SpriteBatch& batch) override;
};

} // namespace quillmarn
