#pragma once
// What a fight shows at a creature: hits, blocked ones, healing, words. Sources: HitEffects.cpp,
// BlockEffects.cpp, HealEffects.cpp, LightningEffect.cpp, CoinEffects.cpp, CreatureTexts.cpp.
#include <string>

#include "game/run/vfx/Particle.h"
#include "game/run/vfx/combat/IntentEffects.h"
#include "game/run/vfx/combat/PowerEffects.h"
#include "game/run/vfx/combat/StackedText.h"
#include "game/run/vfx/speech/SpeechBubble.h"

namespace quillmarn {

// ---- hits

// The picture of a hit, or of Block gained, with its sound.
class FlashAtkImgEffect final : public AbstractGameEffect {
public:
    FlashAtkImgEffect(float x, float y, AttackEffect effect, bool mute = false);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const AttackEffect effect;
    const float x, y;
    float fall = 0; // how far above its place a dropping shield still is
};

// The damage as a number that falls, with sparks; the screen shakes with it.
class StrikeEffect final : public AbstractGameEffect {
public:
    StrikeEffect(AbstractCreature* target, float x, float y, int damage);
    void render(SpriteBatch&) override {}
};

class LightningEffect final : public AbstractGameEffect { // strikes the point from above
public:
    LightningEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    bool hasStruck = false;
};

// ---- numbers and words in the font of damage

// A text that starts at a free place on its creature, and vanishes early if a newer text comes in its way.
class FlyingText : public AbstractGameEffect {
public:
    bool overlaps(const FlyingText& other) const;
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    FlyingText(std::string text, float x, float y, float seconds, const Color& color);

    std::string text;
    float x, y;

private:
    void takePlace();
    float width() const;

    float presence = 1;
    bool hasPlace = false;
};

// The damage that Block has kept off, as a number.
class BlockedNumberEffect final : public FlyingText {
public:
    BlockedNumberEffect(float x, float y, int number);
    void update() override;

private:
    float wave = 0;
};

class BlockedWordEffect final : public FlyingText {
public:
    BlockedWordEffect(AbstractCreature* target, float x, float y, std::string text);
    void update() override;
};

// ---- block and healing

struct BlockImpactLineEffect final : Particle {
    BlockImpactLineEffect(float x, float y);
};

// The two halves of a broken block icon.
class HbBlockBrokenEffect final : public AbstractGameEffect {
public:
    HbBlockBrokenEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    float apart = 0, sunk = 0;
};

class HealEffect final : public AbstractGameEffect {
public:
    HealEffect(float x, float y, int amount);
    void render(SpriteBatch&) override {}
};

// ---- above a creature's head

class TextAboveCreatureEffect final : public StackedText {
public:
    TextAboveCreatureEffect(float x, float y, std::string text, const Color& color);
    void update() override;

private:
    void renderLine(SpriteBatch& batch) override;
    float lift() const override;

    const std::string text;
    const Color target;
};

class RelicAboveCreatureEffect final : public AbstractGameEffect {
public:
    RelicAboveCreatureEffect(float x, float y, Ref<AbstractRelic> relic);
    ~RelicAboveCreatureEffect() override;
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    float lift = 0;
    const Ref<AbstractRelic> relic;
};

// ---- gold

// A coin on its way to its new owner. A monster is paid when it arrives; the player has the gold before.
class GainPennyEffect final : public Particle {
public:
    GainPennyEffect(Ref<AbstractCreature> owner, float fromX, float fromY, float toX, float toY,
                    bool showText);
    ~GainPennyEffect() override;

private:
    void move(float delta) override;
    void arrive();

    const Ref<AbstractCreature> owner;
    const float toX, toY;
    const bool showText;
    float age = 0;
};

struct EffectHelper {
    // Coins fly from the point to the creature.
    static void spawnGoldGainEffects(AbstractCreature& creature, int count, float x, float y);
};

// Coins that fall in bursts, only for show: whoever starts it pays the player.
class RainingGoldEffect final : public AbstractGameEffect {
public:
    explicit RainingGoldEffect(int coins, bool onPlayer = false)
        : coins(coins), isDownpour(coins > 99), onPlayer(onPlayer) {}
    void update() override;
    void render(SpriteBatch&) override {}

private:
    int coins;
    const bool isDownpour, onPlayer;
};

} // namespace quillmarn
