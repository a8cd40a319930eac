#include <cmath>

#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// "+7 gold" over the player. Coins that land while it waits add to it.
class GainGoldTextEffect final : public AbstractGameEffect {
public:
    GainGoldTextEffect()
        : x(AbstractDungeon::player->hitbox.cX), y(AbstractDungeon::player->hitbox.cY), top(y + scaled(150)) {
        color = Color::GOLD;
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

ParticleRow coin(float x, float y) {
    const float side = MathUtils::randomBool() ? -1.f : 1.f;
    return {.image = MathUtils::randomBool() ? Images::COPPER_COIN : Images::COPPER_COIN_2,
            .life = 10, // it arrives long before
            .delay = between(0, 0.5f),
            .x = x,
            .y = y,
            .speedX = scaled(between(150, 300)) * side,
            .speedY = scaled(between(400, 800)),
            .gravity = scaled(2000),
            .spin = between(500, 2000) * side,
            .alpha = [](float left) { return std::min((1 - left) * 20, 1.f); }};
}

} // namespace

GainPennyEffect::GainPennyEffect(AbstractCreature* owner, float fromX, float fromY, float toX, float toY,
                                 bool showText)
    : Particle(coin(fromX, fromY)), owner(owner), toX(toX + scaled(around(50))),
      toY(toY + scaled(between(-50, 100))), showText(showText) {}

GainPennyEffect::~GainPennyEffect() = default;

// Thrown up first, then drawn to its owner.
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
    if (MathUtils::randomBool()) QuillmarnGame::sound->playWithPitchVariation("GOLD_GAIN", 0.1f);
    if (!owner->isPlayer) owner->addGold(1);
    queueParticle({.image = Images::SHINE_LINES,
                   .life = 0.25f,
                   .x = now.x,
                   .y = now.y,
                   .rotation = MathUtils::randomFloatBelow(360),
                   .size = 0.01f,
                   .growth = 8});
    if (!joinShownText() && showText) queueEffect(make<GainGoldTextEffect>());
}

} // namespace quillmarn
