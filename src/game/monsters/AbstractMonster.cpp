/*
 * Builds a monster from its row, plans its moves, turns the planned one into actions and moves its
 * body in each frame. A plan goes from drawNextMove() through pickMove() to chooseMove(), which
 * stores it; performTurn() later queues its effects and then a RollMoveAction. Blows and block
 * therefore happen when the queue reaches them, not during performTurn(). updateMonster() runs the
 * time of death and flight, after which draw() leaves the monster out.
 */
#include "game/monsters/AbstractMonster.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/actions/GameActionManager.h"
#include "game/actions/common/DamageActions.h"
#include "game/actions/common/GainActions.h"
#include "game/actions/common/MonsterActions.h"
#include "game/actions/common/PowerActions.h"
#include "game/actions/common/ShowActions.h"
#include "game/cards/DamageInfo.h"
#include "game/characters/AbstractPlayer.h"
#include "game/core/Settings.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/helpers/FontHelper.h"
#include "game/powers/AbstractPower.h"
#include "game/random/Random.h"

namespace quillmarn {

namespace {

// A harder climb first makes blows harder, then bodies tougher.
constexpr int FIERCE_FROM = 3, TOUGH_FROM = 6;

// The hard value holds from the threshold itself: with {7, 9} and FIERCE_FROM, level 2 gives 7 and
// level 3 gives 9.
int pick(Scaled value, int hardFrom) {
    return AbstractDungeon::ascensionLevel >= hardFrom ? value.hard : value.plain;
}

} // namespace

AbstractMonster::AbstractMonster(const MonsterRow& row, float offsetX, float offsetY)
    : row(row), kind(row.kind), texts(LocalizedStrings::getMonsterStrings(row.id)) {
    id = row.id;
    name = texts.NAME;
    drawX = float(Settings::screenWidth) * 0.75f + offsetX * Settings::xScale;
    drawY = AbstractDungeon::floorY() + offsetY * Settings::yScale;
    hitboxWidth = row.width * Settings::scale;
    hitboxHeight = row.height * Settings::scale;
    hitbox.resize(hitboxWidth, hitboxHeight);
    healthHitbox.resize(hitboxWidth, 72 * Settings::scale);
    intentBox.resize(64 * Settings::scale, 64 * Settings::scale);
    speechX = -hitboxWidth / 4;
    speechY = hitboxHeight / 4;
    // The roll comes from a stream shared by the monsters, so the order in which they are built
    // decides who gets which hit points.
    rollHp(pick(row.minHp, TOUGH_FROM), pick(row.maxHp, TOUGH_FROM));
    // Each move gets an entry, even one without an attack, whose -1 becomes 0. This keeps the
    // indices equal to the move ids by which performTurn() looks them up.
    for (const Move& move : row.moves)
        moveDamage.push_back(make<DamageInfo>(this, std::max(0, byClimb(move.damage))));
}

AbstractMonster::~AbstractMonster() = default;

void AbstractMonster::init() {
    const std::string figure = std::string("images/monsters/") + row.figure + "/skeleton";
    loadSkeleton(figure + ".atlas", figure + ".json");
    loopAnimation(row.idle);
    repositionHitboxes();
    refreshHealthBarTarget();
}

AbstractCreature* AbstractMonster::player() { return AbstractDungeon::player; }

int AbstractMonster::byClimb(Scaled value) { return pick(value, FIERCE_FROM); }

void AbstractMonster::rollHp(int min, int max) {
    currentHp = maxHp = AbstractDungeon::monsterHpRng->random(min, max);
}

void AbstractMonster::apply(Ref<AbstractPower> power) {
    // The owner is read before the call, because the power is moved away within it and arguments
    // have no fixed order of evaluation.
    AbstractCreature* target = power->owner;
    queueLast<ApplyPowerAction>(target, this, std::move(power));
}

// ---- moves

void AbstractMonster::performTurn() {
    // Without a plan the turn passes, and no new roll is queued either.
    if (!plannedMove) return;
    const int8_t moveId = plannedMove->moveId;
    const Move& move = row.moves[moveId];
    if (move.animation)
        queueLast<SetAnimationAction>(this, move.animation);
    else if (plannedMove->baseDamage >= 0)
        queueLast<AnimateFastAttackAction>(this);
    // baseDamage only tells whether there is an attack; the blows carry the DamageInfo of the
    // move. An attack of 0 still strikes, and hits of 0, the default of the longer chooseMove(),
    // count as one blow.
    if (plannedMove->baseDamage >= 0)
        for (int hit = 0; hit < std::max(1, plannedMove->hits); ++hit)
            queueLast<DamageAction>(player(), moveDamage[moveId], move.effect);
    if (const int gained = byClimb(move.block)) queueLast<GainBlockAction>(this, this, gained);
    act(moveId);
    // Queued after act(), so the next roll stands behind the blows, the block and what act() has
    // added to the end.
    queueLast<RollMoveAction>(this);
}

void AbstractMonster::chooseMove(int8_t moveId) {
    const Move& move = row.moves[moveId];
    // A move for which MOVES has no entry gets an empty label. The id must still be an index into
    // row.moves.
    const std::string_view label =
        size_t(moveId) < texts.MOVES.size() ? texts.MOVES[moveId] : std::string_view{};
    chooseMove(label, moveId, move.intent, byClimb(move.damage), move.hits, move.hits > 1);
}

void AbstractMonster::chooseMove(std::string_view label, int8_t moveId, Intent newIntent, int baseDamage,
                                 int hits, bool isMultiHit) {
    moveLabel = label;
    plannedMove = EnemyMoveInfo{moveId, newIntent, baseDamage, hits, isMultiHit};
    // Plans are recorded when they are made, so a plan replaced before the turn stays in the list.
    // While pickMove() decides, the last entry is the plan before the new one.
    pastMoves.push_back(moveId);
}

// Needs a planned move. The intent is rebuilt at once, so that it agrees with the new number of
// hits.
void AbstractMonster::changeHits(int hits) {
    plannedMove->hits = hits;
    plannedMove->isMultiHit = hits > 1;
    buildIntent();
}

// The shown intent stays as it was until buildIntent() runs; MonsterGroup calls that for all
// monsters in a separate step.
void AbstractMonster::drawNextMove() { pickMove(AbstractDungeon::aiRng->random(99)); }

void AbstractMonster::drawNextMoveAndRefresh() {
    drawNextMove();
    buildIntent();
}

bool AbstractMonster::previousMoveIs(int8_t moveId) const {
    return !pastMoves.empty() && pastMoves.back() == moveId;
}

bool AbstractMonster::previousTwoMovesAre(int8_t moveId) const {
    return pastMoves.size() > 1 && previousMoveIs(moveId) && pastMoves.end()[-2] == moveId;
}

// ---- frame

void AbstractMonster::updateMonster() {
    const float delta = engine::Engine::graphics->frameDelta();
    walk(powers, [](AbstractPower& power) { power.tickEachFrame(); });
    tint.update();
    stepAnimation();
    updateIntent();
    // The name appears or vanishes within a quarter of a second.
    nameFade = std::clamp(nameFade + (hitbox.hovered ? 4 : -4) * delta, 0.f, 1.f);
    if (dying && !dead) {
        // The body fades in 1.2 seconds. Cutting off at 0 lets the comparison with exactly 0
        // succeed in the next line.
        fade = std::max(0.f, fade - delta / 1.2f);
        dead = fade == 0;
    }
    if (escaping && !fled) {
        escapeTimer -= delta;
        flipX = true;
        drawX += 500 * Settings::scale * delta;
        fled = escapeTimer <= 0;
    }
}

void AbstractMonster::draw(SpriteBatch& batch) {
    if (isOutOfSight()) return;
    // The alpha is put back after drawing, or the fade would be multiplied into it again in each
    // frame.
    const float alpha = tint.color.a;
    tint.color.a *= fade;
    drawSkeleton(batch);
    tint.color.a = alpha;
    if (dying || escaping || Settings::hideCombatElements || !AbstractDungeon::inCombat()) return;
    drawIntent(batch);
    drawHealthBar(batch);
    Color color = Settings::CREAM_COLOR;
    color.a = nameFade;
    FontHelper::drawTextCentered(batch, FontHelper::tipHeaderFont, name, hitbox.cX,
                                 hitbox.y - 60 * Settings::scale, color);
}

void AbstractMonster::unhoverBoxes() {
    for (Hitbox* box : {&hitbox, &healthHitbox, &intentBox}) box->unhover();
}

void AbstractMonster::showTips() {
    std::vector<PowerTip> tips;
    if (intentShown) tips.push_back(intentTip());
    queueTipsBeside(std::move(tips));
}

} // namespace quillmarn
