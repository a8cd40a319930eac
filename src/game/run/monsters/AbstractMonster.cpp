#include "game/run/monsters/AbstractMonster.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/drawCentered.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/vfx/AbstractGameEffect.h"
#include "platform/skeleton/Skeleton.h"

namespace quillmarn {

std::string MonsterRow::figurePath() const {
    return std::string(std::string_view(figure).starts_with("images/") ? "" : "images/monsters/") + figure;
}

AbstractMonster::AbstractMonster(const MonsterRow& row, float offsetX, float offsetY, int givenHp)
    : row(row), kind(row.kind), texts(LocalizedStrings::getMonsterStrings(row.id)) {
    id = row.id;
    name = texts.NAME;
    drawX = float(Settings::screenWidth) * 0.75f + (offsetX + row.place.x) * Settings::xScale;
    drawY = AbstractDungeon::floorY() + (offsetY + row.place.y) * Settings::yScale;
    // A bubble reaches beyond its tail, and would cover the face.
    speechX = (row.speech.x - 100) * Settings::scale;
    speechY = (row.speech.y + 70) * Settings::scale;
    intentBox.resize(96 * Settings::scale, 122 * Settings::scale); // an attack's sign stands above its number
    // On a touch screen a body is a little easier to hit.
    realignHitbox(row.box.x, row.box.y, row.box.width * (Settings::isMobile ? 1.17f : 1), row.box.height);
    if (givenHp > 0)
        currentHp = maxHp = givenHp;
    else if (row.hp.isNominal)
        setNominalHp(row.hp.min);
    else
        rollHp(row.hp.min, row.hp.max);
    for (const Move& move : row.moves)
        if (move.damage >= 0) moveDamage.push_back(make<DamageInfo>(this, move.damage));
}

AbstractMonster::~AbstractMonster() = default;

void AbstractMonster::init() {
    if (engine::Engine::gl) loadFigure();
    repositionHitboxes();
    refreshHealthBarTarget();
}

void AbstractMonster::loadFigure() {
    if (row.idle)
        showFigure("skeleton", row.idle);
    else
        staticImage = ImageMaster::loadImage(row.figurePath() + ".png");
}

void AbstractMonster::showFigure(const char* file, const char* loop, float shrink) {
    const std::string path = row.figurePath() + '/' + file;
    loadSkeleton(path + ".atlas", path + ".json", shrink);
    loopAnimation(loop, row.pace);
    if (skeleton) figureTop = skeleton->getTop();
}

void AbstractMonster::realignHitbox(float x, float y, float width, float height) {
    hitboxOffsetX = x * Settings::scale;
    hitboxOffsetY = y * Settings::scale;
    hitboxWidth = width * Settings::renderScale;
    hitboxHeight = height * Settings::renderScale;
    hitbox.resize(hitboxWidth, hitboxHeight);
    AbstractMonster::repositionHitboxes();
    if (maxHp > 0) refreshHealthBarTarget(); // not while the monster is being built
}

void AbstractMonster::repositionHitboxes() {
    AbstractCreature::repositionHitboxes();
    // A figure may be taller than its box, but the intent stays clear of the relics.
    const float highest = float(Settings::screenHeight) - 310 * Settings::scale;
    const float top =
        std::max(hitbox.cY + hitboxHeight / 2, std::min(drawY + figureTop * heightShare, highest));
    // Figures are taller on a wide screen.
    const float belowRelics = float(Settings::screenHeight) - 270 * Settings::scale;
    intentY = std::min(top + intentShiftY + 52 * Settings::scale, belowRelics);
    intentBox.moveCenter(hitbox.cX + intentShiftX, intentY + intentBox.height / 2 - 32 * Settings::scale);
}

float AbstractMonster::blightFactor() const {
    const AbstractBlight* blight =
        Settings::isEndless ? AbstractDungeon::player->findBlight("ToughEnemies") : nullptr;
    return blight ? blight->effectMultiplier() : 1;
}

void AbstractMonster::setNominalHp(int hp) { currentHp = maxHp = engine::toInt(blightFactor() * float(hp)); }

void AbstractMonster::rollHp(int min, int max) {
    setNominalHp(AbstractDungeon::monsterHpRng->random(min, max));
    if (ModHelper::isModActive("MonsterHunter")) currentHp = engine::toInt(float(currentHp) * 1.5f);
    maxHp = currentHp;
}

// ---- moves

void AbstractMonster::performTurn() {
    if (!plannedMove) drawNextMove();
    if (intent == Intent::DEBUG) buildIntent(); // no intent was shown yet
    if (std::ranges::find(row.moves, plannedMove->moveId, &Move::id) == row.moves.end())
        return logRunError("Default Take Turn was called on {}", name);
    act(plannedMove->moveId);
}

const Move& AbstractMonster::moveOf(int8_t moveId) const {
    return *std::ranges::find(row.moves, moveId, &Move::id);
}

DamageInfo* AbstractMonster::damageOf(int8_t moveId) const {
    size_t attacks = 0;
    for (const Move& move : row.moves) {
        if (move.id == moveId) return move.damage.base >= 0 ? moveDamage[attacks].get() : nullptr;
        attacks += move.damage.base >= 0;
    }
    return nullptr;
}

void AbstractMonster::chooseMove(int8_t moveId) {
    const Move& move = moveOf(moveId);
    const DamageInfo* const damage = damageOf(moveId);
    chooseMove(move.name >= 0 ? std::string_view(texts.MOVES[size_t(move.name)]) : std::string_view{}, moveId,
               move.intent, damage ? damage->base : -1, move.hits, move.hits > 1);
}

void AbstractMonster::chooseMove(std::string_view label, int8_t moveId, Intent newIntent, int baseDamage,
                                 int hits, bool isMultiHit) {
    moveLabel = label;
    if (moveId != -1) pastMoves.push_back(moveId);
    plannedMove = EnemyMoveInfo{moveId, newIntent, baseDamage, hits, isMultiHit};
}

void AbstractMonster::drawNextMove() { pickMove(AbstractDungeon::aiRng->random(99)); }

void AbstractMonster::drawNextMoveAndRefresh() {
    drawNextMove();
    refreshHealthBarTarget();
}

bool AbstractMonster::previousMoveIs(int8_t moveId) const {
    return !pastMoves.empty() && pastMoves.back() == moveId;
}

bool AbstractMonster::secondPreviousMoveIs(int8_t moveId) const {
    return pastMoves.size() > 1 && pastMoves.end()[-2] == moveId;
}

bool AbstractMonster::previousTwoMovesAre(int8_t moveId) const {
    return previousMoveIs(moveId) && secondPreviousMoveIs(moveId);
}

// ---- frame

void AbstractMonster::updateMonster() {
    walk(powers, [](AbstractPower& power) { power.tickEachFrame(); });
    fadeTargetReticle();
    stepBars();
    stepAnimation();
    updateDeath();
    updateFlight();
    updateIntent();
    tint.update();
    const float delta = engine::Engine::graphics->frameDelta();
    nameFade = hitbox.hovered ? std::min(nameFade + delta, 1.f) : MathHelper::easeFade(nameFade, 0);
}

void AbstractMonster::unhoverBoxes() {
    for (Hitbox* box : {&hitbox, &healthHitbox, &intentBox}) box->unhover();
}

void AbstractMonster::showTips() {
    std::vector<PowerTip> tips;
    if (intentIsOn && showsIntent()) tips.push_back(intentTip());
    queueTipsBeside(std::move(tips));
}

// ---- drawing

void AbstractMonster::draw(SpriteBatch& batch) {
    if (!isOutOfSight()) drawBody(batch);
}

void AbstractMonster::drawSigns(SpriteBatch& batch) {
    if (AbstractDungeon::inCombat() && !AbstractDungeon::player->dead && !Settings::hideCombatElements &&
        showsIntent())
        drawIntent(batch);
    for (Hitbox* box : {&hitbox, &intentBox, &healthHitbox}) box->render(batch);
    if (AbstractDungeon::player->dead) return;
    if (!dying) drawName(batch);
    // Behind the rewards nothing moves, and an empty bar would never finish fading.
    if (!isOutOfSight() || AbstractDungeon::inCombat()) drawHealthBar(batch);
}

void AbstractMonster::drawBody(SpriteBatch& batch) {
    drawSkeleton(batch);
    if (!staticImage) return;
    const int width = staticImage->getWidth(), height = staticImage->getHeight();
    const float shownWidth = float(width) * Settings::scale;
    const auto stamp = [&](const Color& color) {
        batch.setTint(color);
        batch.drawTextureSourceRect(staticImage, drawX - shownWidth / 2 + animOffsetX, drawY + animOffsetY,
                                    shownWidth, float(height) * Settings::scale, 0, 0, width, height, flipX,
                                    flipY);
    };
    stamp(tint.color);
    if (AbstractDungeon::monstersInRoom()->hoveredMonster == this)
        drawGlowing(batch, [&] { stamp({1, 1, 1, 0.1f}); });
}

void AbstractMonster::drawName(SpriteBatch& batch) {
    const AbstractPlayer& climber = *AbstractDungeon::player;
    const bool isAsked =
        !climber.isDraggingCard || !climber.hoveredCard || climber.hoveredCard->target == CardTarget::ENEMY;
    if (nameFade == 0 || !isAsked) return;
    const float x = hitbox.cX, y = hitbox.cY - hitbox.height / 2 + 15 * Settings::scale;
    batch.setTint({0, 0, 0, nameFade * 0.8f}); // some monsters are as light as the letters
    drawCentered(batch, ImageMaster::COMBAT_MOVE_NAME_BG, x, y, Settings::scale);
    Color color = Settings::CREAM_COLOR;
    color.a = nameFade;
    FontHelper::drawTextCentered(batch, FontHelper::tipHeaderFont, name, x, y, color);
}

} // namespace quillmarn
