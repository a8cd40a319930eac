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

// The picture of a hit, or of Block gained, with its sound.
class FlashAtkImgEffect final : public AbstractGameEffect {
public:
    FlashAtkImgEffect(float x, float y, AttackEffect effect, bool mute = false);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class LightningEffect final : public AbstractGameEffect {
public:
    LightningEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// What a power has gained, and a power that is gone.
class PowerBuffEffect final : public AbstractGameEffect {
public:
    PowerBuffEffect(float x, float y, std::string text);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class PowerDebuffEffect final : public AbstractGameEffect {
public:
    PowerDebuffEffect(float x, float y, std::string text);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class PowerExpireTextEffect final : public AbstractGameEffect {
public:
    PowerExpireTextEffect(float x, float y, std::string text, const engine::AtlasRegion* icon);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class RelicAboveCreatureEffect final : public AbstractGameEffect {
public:
    RelicAboveCreatureEffect(float x, float y, AbstractRelic* relic);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class MoveNameEffect final : public AbstractGameEffect {
public:
    MoveNameEffect(float x, float y, std::string text);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class SpeechBubble final : public AbstractGameEffect {
public:
    SpeechBubble(float x, float y, float seconds, std::string text, bool isPlayer);
    void update() override;
    void render(SpriteBatch& batch) override;
};

class MegaSpeechBubble final : public AbstractGameEffect { // shouted
public:
    MegaSpeechBubble(float x, float y, float seconds, std::string text, bool isPlayer);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// A coin on its way to its new owner. A monster has it when it arrives, the player before.
class GainPennyEffect final : public AbstractGameEffect {
public:
    GainPennyEffect(AbstractCreature* owner, float fromX, float fromY, float toX, float toY, bool showText);
    void update() override;
    void render(SpriteBatch& batch) override;
};

} // namespace quillmarn
