#include "game/run/cards/SoulGroup.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/math/CatmullRomSpline.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/panels/PilePanel.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

using engine::Vector2;

namespace {

constexpr float BASE_SPEED = 200, TOP_SPEED = 6000, ACCELERATION = 3000, BASE_TURN_RATE = 150;
constexpr float TRAIL_INTERVAL = 0.015f;
constexpr size_t TRAIL_POINTS = 10;

struct Range {
    float low, high;
};
float pick(Range usual, Range inFastMode) {
    const Range range = Settings::fastMode ? inFastMode : usual;
    return MathUtils::randomFloatBetween(range.low, range.high);
}

} // namespace

// A card on a curve that bends ever more towards its goal.
struct Soul {
    Ref<AbstractCard> card;
    AbstractCard::Hold hold;
    const CardGroup* destination; // none: the player
    Vector2 position, goal;
    float heading; // in degrees; the card flies the opposite way
    float turnRate, speed, timeLeft, startDelay = 0, trailTimer = TRAIL_INTERVAL;
    bool turnsLeft, isOnCourse = false, isHidden = false, hasEnded = false;
    std::vector<Vector2> trail = {}; // where it has been, oldest first

    void update();
    void move(float delta);
    void leaveTrail(float delta);
    void arrive();
};

void Soul::update() {
    const float delta = engine::Engine::graphics->frameDelta();
    hasEnded = !card->isHeldBy(hold);
    if (hasEnded) return;
    card->frameUpdate();
    card->setTargetAngle(heading + 90);
    card->currentX = card->targetX = position.x;
    card->currentY = card->targetY = position.y;
    if (startDelay > 0) {
        startDelay -= delta;
        return;
    }
    move(delta);
    leaveTrail(delta);
    if (hasEnded) arrive();
}

void Soul::move(float delta) {
    const float unit = Settings::scale, goalDirection = (position.cpy().sub(goal)).angle();
    turnRate += 800 * delta;
    if (!isOnCourse) {
        const float turn = turnRate * delta;
        heading = std::fmod(heading + (turnsLeft ? turn : -turn) + 360, 360.0f);
        if (position.dst(goal) < 72 * unit || std::abs(heading - goalDirection) < turn) {
            heading = goalDirection;
            isOnCourse = true;
        }
    }
    position.sub(Vector2{speed * delta, 0}.rotate(heading));
    const float push = isOnCourse && timeLeft < 1.35f ? 3 : 1.5f;
    speed = std::min(speed + ACCELERATION * unit * push * delta, TOP_SPEED * unit);
    timeLeft -= delta;

    const float width = onScreenX(1);
    hasEnded = timeLeft < 0 || position.dst(goal) < 36 * unit || (goal.x < width / 2 && position.x < 0) ||
               (goal.x > width / 2 && position.x > width);
}

void Soul::leaveTrail(float delta) {
    trailTimer -= delta;
    if (hasEnded || trailTimer >= 0 || !ImageMaster::COMBAT_BLUR_DOT) return;
    trailTimer = TRAIL_INTERVAL;
    trail.push_back(position);
    if (trail.size() > TRAIL_POINTS) trail.erase(trail.begin());
    if (trail.size() < 4) return;
    const auto path = engine::CatmullRomSpline().set(trail, false);
    for (float way : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
        Vector2 point;
        path.valueAt(point, way);
        showTopEffect(CardTrailEffect::obtain(point.x, point.y));
    }
}

void Soul::arrive() {
    AbstractPlayer& player = *AbstractDungeon::player;
    if (!destination) {
        show<EmpowerEffect>(player.hitbox.cX, player.hitbox.cY);
        return;
    }
    const bool isDiscarded = destination == &player.discardPile;
    if (isDiscarded || destination == &player.drawPile) {
        card->lighten(false);
        card->resetValues();
        OverlayMenu& menu = *AbstractDungeon::overlayMenu;
        (isDiscarded ? menu.discardPilePanel : menu.drawPilePanel)->popIcon();
    }
    card->setTargetAngle(0);
    card->targetDrawScale = 0.75f;
    if (isDiscarded) card->snapToPileSpot();
    if (AbstractDungeon::inCombat()) player.hand.refreshAllValues();
}

SoulGroup::SoulGroup() = default;
SoulGroup::~SoulGroup() = default;

// Starts a flight in a random direction, at a random speed. Most callers then change that.
Soul& SoulGroup::start(Ref<AbstractCard> card, CardGroup* destination) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    const float unit = Settings::scale;
    const Vector2 goal = !destination                      ? Vector2{player.hitbox.cX, player.hitbox.cY}
                         : destination == &player.drawPile ? Vector2{onScreenX(0.04f), onScreenY(0.06f)}
                         : destination == &player.discardPile
                             ? Vector2{onScreenX(0.96f), onScreenY(0.06f)}
                             : Vector2{onScreenX(1) - 96 * unit, onScreenY(1) - 32 * unit};
    card->clearHoverFlags();
    card->unhoverScaleDown();
    const AbstractCard::Hold hold = card->takeUp();
    card->isBeingPutAway = destination == &player.discardPile || destination == &player.drawPile;
    return souls.emplace_back(Soul{.card = card,
                                   .hold = hold,
                                   .destination = destination,
                                   .position = {card->currentX, card->currentY},
                                   .goal = goal,
                                   .heading = MathUtils::randomFloatBelow(360),
                                   .turnRate = BASE_TURN_RATE * unit * pick({1, 2}, {4, 6}),
                                   .speed = BASE_SPEED * unit * pick({0.2f, 1}, {1, 1.5f}),
                                   .timeLeft = Settings::fastMode ? 0.5f : 1.5f,
                                   .turnsLeft = MathUtils::randomBool()});
}

void SoulGroup::discard(Ref<AbstractCard> card, bool visualOnly) {
    CardGroup& pile = AbstractDungeon::player->discardPile;
    if (!visualOnly) pile.putOnTop(card);
    Soul& soul = start(card, &pile);
    soul.heading = card->angle + 270;
    soul.turnsLeft = false;
    soul.speed = BASE_SPEED * Settings::scale * pick({1, 4}, {4, 6});
}

void SoulGroup::shuffle(Ref<AbstractCard> card, bool hidden) {
    CardGroup& pile = AbstractDungeon::player->drawPile;
    pile.putOnTop(card);
    card->currentX = onScreenX(0.96f); // a choice may have left it in mid-screen
    card->currentY = onScreenY(0.06f);
    Soul& soul = start(card, &pile);
    card->darken(true);
    card->shrinkNow();
    soul.heading = MathUtils::randomFloatBetween(260, 310);
    soul.turnsLeft = true;
    soul.speed = BASE_SPEED * Settings::scale * pick({2, 5}, {8, 12});
    soul.startDelay = MathUtils::randomFloatBelow(0.12f);
    soul.isHidden = hidden;
}

void SoulGroup::onToDeck(Ref<AbstractCard> card, bool randomSpot, bool visualOnly) {
    CardGroup& pile = AbstractDungeon::player->drawPile;
    if (!visualOnly) randomSpot ? pile.putAtRandomSpot(card) : pile.putOnTop(card);
    Soul& soul = start(card, &pile);
    soul.heading = card->angle + 270;
    soul.turnsLeft = true;
}

void SoulGroup::onToBottomOfDeck(Ref<AbstractCard> card) {
    AbstractDungeon::player->drawPile.putAtBottom(card);
    onToDeck(card, false, true);
}

void SoulGroup::empower(Ref<AbstractCard> card) {
    Services::sound->playWithPitchVariation("CARD_POWER_WOOSH", 0.1f);
    start(card, nullptr);
}

void SoulGroup::obtain(Ref<AbstractCard> card, bool obtainCard) {
    Services::sound->play("CARD_OBTAIN");
    if (!obtainCard) return;
    CardGroup& deck = AbstractDungeon::player->masterDeck;
    deck.putOnTop(card);
    if (ModHelper::isModActive("Hoarder"))
        for (int copies = 0; copies < 2; ++copies) deck.putOnTop(card->copyWithStats());
    start(card, &deck);
}

void SoulGroup::update() {
    for (size_t i = 0; i < souls.size(); ++i) souls[i].update();
    std::erase_if(souls, [](const Soul& soul) { return soul.hasEnded; });
}

void SoulGroup::render(SpriteBatch& batch) {
    for (const Soul& soul : souls) {
        if (soul.isHidden) continue;
        soul.card->renderSilhouette(batch);
        soul.card->renderPlain(batch);
    }
}

SoulGroup& SoulGroup::ofRoom() { return *AbstractDungeon::roomOfCurrentNode()->souls; }

} // namespace quillmarn
