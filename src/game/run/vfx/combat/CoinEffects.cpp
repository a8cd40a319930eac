#include <cmath>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/anyPicture.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// "+7 gold" over the player. Coins that land while it waits add to it.
class GainGoldTextEffect final : public AbstractGameEffect {
public:
    GainGoldTextEffect()
        : x(AbstractDungeon::player->hitbox.cX), y(AbstractDungeon::player->hitbox.cY), top(y + scaled(150)) {
        color = Settings::GOLD_COLOR;
        write();
    }

    bool addGold() {
        if (wait <= 0) return false;
        wait = 1;
        ++amount;
        write();
        return true;
    }

    void update() override {
        const float delta = frameTime();
        if (wait > 0) {
            if (y == top) wait -= delta;
            y = MathHelper::easePosition(y, top);
            return;
        }
        y += scaled(100) * delta;
        color.a = std::max(color.a - delta, 0.f);
        done = color.a == 0;
    }

    void render(SpriteBatch& batch) override {
        FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont, text, x, y, color);
    }

private:
    void write() {
        text = fillIn(LocalizedStrings::getUIStrings("GainGoldTextEffect").TEXT[0], {{"n", amount}});
    }

    const float x;
    float y;
    const float top;
    int amount = 1;
    float wait = 1; // seconds, from its arrival
    std::string text;
};

bool joinShownText() {
    for (auto* list : {&AbstractDungeon::effectList, &AbstractDungeon::effectsQueue})
        for (const auto& effect : *list)
            if (auto* text = dynamic_cast<GainGoldTextEffect*>(effect.get()); text && text->addGold())
                return true;
    return false;
}

const engine::AtlasRegion* anyCoin() {
    return MathUtils::randomBool() ? Images::COPPER_COIN : Images::COPPER_COIN_2;
}

void queueShineLines(float x, float y) {
    queueParticle({.image = Images::SHINE_LINES,
                   .life = 0.25f,
                   .x = x,
                   .y = y,
                   .rotation = MathUtils::randomFloatBelow(360),
                   .size = 0.01f,
                   .growth = 8});
}

// A coin that falls from above the screen, may hop a few times, and is picked up where it lies.
class TouchPickupGold final : public Particle {
public:
    explicit TouchPickupGold(const AbstractCreature* target)
        : Particle(
              {.image = anyCoin(),
               .life = 10, // never reached: the coin lands long before
               .x = target ? target->drawX + around(target->hitboxWidth) : onScreenX(between(0.3f, 0.95f)),
               .y = onScreenY(between(1.1f, 1.3f)),
               .speedY = scaled(-12),
               .gravity = scaled(target ? 2520 : 1080),
               .rotation = between(0, 360),
               .alpha = stays}) {}

private:
    void move(float delta) override {
        Particle::move(delta);
        if (now.y >= landingY) return;
        now.y = landingY;
        if (!hops) return pickUp();
        hops = MathUtils::randomBool();
        now.speedX = std::exchange(hopX, hopX * 0.3f);
        now.speedY = std::exchange(hopY, hopY * 0.5f);
    }

    void pickUp() {
        duration = 0;
        Services::sound->playWithPitchVariation(anyOf({"GOLD_GAIN", "GOLD_GAIN_3", "GOLD_GAIN_5"}), 0.1f);
        queueShineLines(now.x, now.y);
    }

    const float landingY = AbstractDungeon::floorY() + onScreenY(between(-0.05f, 0.08f));
    bool hops = MathUtils::randomChance(0.75f);
    float hopX = scaled(around(180)), hopY = scaled(between(60, 240));
};

ParticleRow coin(float x, float y) {
    const float side = eitherWay();
    return {.image = anyCoin(),
            .life = 10, // never reached: the coin arrives long before
            .delay = between(0, 0.5f),
            .x = x,
            .y = y,
            .speedX = scaled(between(150, 300)) * side,
            .speedY = scaled(between(400, 800)),
            .gravity = scaled(2000),
            .spin = between(500, 2000) * side,
            .fadeIn = {0.5f, fades},
            .alpha = stays};
}

} // namespace

GainPennyEffect::GainPennyEffect(Ref<AbstractCreature> owner, float fromX, float fromY, float toX, float toY,
                                 bool showText)
    : Particle(coin(fromX, fromY)), owner(owner), toX(toX + scaled(around(50))),
      toY(toY + scaled(between(-50, 100))), showText(showText) {}

GainPennyEffect::~GainPennyEffect() = default;

// A coin is thrown up first, then drawn to its owner.
void GainPennyEffect::move(float delta) {
    Particle::move(delta);
    age += delta;
    if (age <= 0.7f) return;
    const float share = std::min(5 * delta, 1.f);
    now.speedX -= now.speedX * share;
    now.speedY -= now.speedY * share;
    now.x = MathUtils::lerpFloat(now.x, toX, std::min(4 * delta, 1.f));
    now.y = MathUtils::lerpFloat(now.y, toY, std::min(4 * delta, 1.f));
    if (std::abs(now.x - toX) < 20) arrive();
}

void GainPennyEffect::arrive() {
    duration = 0;
    if (MathUtils::randomBool()) Services::sound->playWithPitchVariation("GOLD_GAIN", 0.1f);
    if (!owner->isPlayer) owner->addGold(1);
    queueShineLines(now.x, now.y);
    if (showText && !joinShownText()) queueEffect(make<GainGoldTextEffect>());
}

void RainingGoldEffect::update() {
    if ((duration -= frameTime()) > 0) return;
    duration = between(0, 0.3f);
    const int burst = isDownpour ? MathUtils::randomIntBetween(3, 18) : MathUtils::randomIntBetween(1, 7);
    for (int i = 0; i < burst && coins > 0; ++i, --coins)
        queueEffect(make<TouchPickupGold>(onPlayer ? AbstractDungeon::player : nullptr));
    done = coins <= 0;
}

void EffectHelper::spawnGoldGainEffects(AbstractCreature& creature, int count, float x, float y) {
    for (int i = 0; i < count; ++i)
        show<GainPennyEffect>(&creature, x, y, creature.hitbox.cX, creature.hitbox.cY, true);
}

} // namespace quillmarn
