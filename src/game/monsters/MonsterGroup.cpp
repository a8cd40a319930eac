/*
 * Leads the monsters of a fight through its opening, their plans, their turns and each frame, and
 * finds monsters for others. Leaving has two stages: `dying` or `escaping` is set as soon as a
 * monster begins to go, and isOutOfSight() holds once its fade or flight is over. Turns go by the
 * first stage, while updateAll() waits for the second before it ends the battle.
 */
#include "game/monsters/MonsterGroup.h"

#include <algorithm>

#include "engine/math/MathUtils.h"
#include "game/actions/GameActionManager.h"
#include "game/characters/AbstractPlayer.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/monsters/AbstractMonster.h"
#include "game/powers/AbstractPower.h"
#include "game/random/Random.h"
#include "game/rooms/AbstractRoom.h"

namespace quillmarn {

MonsterGroup::MonsterGroup(std::vector<Ref<AbstractMonster>> monsters) : monsters(std::move(monsters)) {}
MonsterGroup::~MonsterGroup() = default;

void MonsterGroup::insertMonster(int index, AbstractMonster* monster) {
    // An index out of range is moved to the nearer end: among three monsters -1 inserts at the
    // front and 9 at the back.
    monsters.insert(monsters.begin() + std::clamp(index, 0, int(monsters.size())), monster);
}

void MonsterGroup::appendMonster(AbstractMonster* monster) { monsters.push_back(monster); }

void MonsterGroup::buildAllIntents() {
    for (const auto& monster : monsters) monster->buildIntent();
}

// The monsters draw from one stream in the order of the group. Their intents still show the old
// plans until buildAllIntents() follows.
void MonsterGroup::rollAllMoves() {
    for (const auto& monster : monsters) monster->drawNextMove();
}

void MonsterGroup::runPreBattle() {
    walk(monsters, [](AbstractMonster& monster) { monster.openingSetup(); });
}

// ---- the monsters' turn

void MonsterGroup::startMonsterTurn() {
    walk(monsters, [](AbstractMonster& monster) {
        if (monster.isGoneFromFight()) return;
        // Old block goes first, so that block given by the powers in the next line is not lost
        // with it.
        monster.loseAllBlock();
        monster.runTurnStartPowers();
    });
}

void MonsterGroup::enqueueMonsterTurns() {
    for (const auto& monster : monsters)
        if (!monster->dying && !monster->escaping)
            AbstractDungeon::actionManager->monsterQueue.push_back(monster);
}

void MonsterGroup::endRoundForAll() {
    // Wraps a call so that it passes over monsters on their way out. The test is made as each
    // monster is reached, so one felled by the power of an earlier monster is passed over, too.
    const auto here = [](auto&& tell) {
        return [tell](AbstractMonster& monster) {
            if (!monster.dying && !monster.escaping) tell(monster);
        };
    };
    walk(monsters, here([](AbstractMonster& monster) { monster.runTurnEndPowers(); }));
    const auto endRound = [](AbstractCreature& creature) {
        walk(creature.powers, [](AbstractPower& power) { power.whenRoundEnds(); });
    };
    // The end of the round comes after the turn-end powers of all monsters, and the player's
    // powers hear of it before theirs.
    endRound(*AbstractDungeon::player);
    walk(monsters, here(endRound));
}

void MonsterGroup::escapeAll() {
    // A dying monster stays to fade out. For one already escaping, the three seconds begin anew.
    for (const auto& monster : monsters)
        if (!monster->dying) monster->escape();
}

// ---- who is there

bool MonsterGroup::allDeadOrGone() const {
    // An empty group gives true, as all_of does for an empty range; the same goes for the next two
    // tests.
    return std::ranges::all_of(monsters, [](const auto& it) { return it->isOutOfSight(); });
}

bool MonsterGroup::allNearlyDead() const {
    return std::ranges::all_of(monsters, [](const auto& it) { return it->dying || it->escaping; });
}

bool MonsterGroup::allEscaped() const {
    // One monster killed without fleeing is enough to make this false.
    return std::ranges::all_of(monsters, [](const auto& it) { return it->escaping; });
}

AbstractMonster* MonsterGroup::findMonster(std::string_view id) const {
    // Of several monsters with the same id, the first in the group is found.
    const auto found = std::ranges::find_if(monsters, [&](const auto& it) { return it->id == id; });
    return found == monsters.end() ? nullptr : found->get();
}

// Lists who may be picked, in the order of the group. The exception is left out unless it is the
// only monster in the group. With two monsters of which the other is gone, aliveOnly therefore
// gives an empty list; the size of the group counts here, not the number still standing.
static std::vector<AbstractMonster*> candidates(const MonsterGroup& group, const AbstractMonster* exception,
                                                bool aliveOnly) {
    if (group.allNearlyDead()) return {};
    std::vector<AbstractMonster*> found;
    for (const auto& monster : group.monsters)
        if ((monster != exception || group.monsters.size() == 1) &&
            !(aliveOnly && monster->isGoneFromFight()))
            found.push_back(monster.get());
    return found;
}

AbstractMonster* MonsterGroup::randomMonsterSeeded(const AbstractMonster* exception, bool aliveOnly,
                                                   Random& stream) const {
    const auto found = candidates(*this, exception, aliveOnly);
    // An empty list gives null without a draw, so the stream stays where it was.
    return found.empty() ? nullptr : found[stream.random(int(found.size()) - 1)];
}

AbstractMonster* MonsterGroup::randomMonster(const AbstractMonster* exception, bool aliveOnly) const {
    const auto found = candidates(*this, exception, aliveOnly);
    // The same choice as above, but the number comes from MathUtils and no Random stream moves on.
    return found.empty() ? nullptr : found[engine::MathUtils::randomIntBetween(0, int(found.size()) - 1)];
}

// ---- frame

void MonsterGroup::updateAll() {
    walk(monsters, [](AbstractMonster& monster) { monster.updateMonster(); });
    // Asked in every frame: a fight that something holds open ends as soon as it lets go.
    AbstractRoom* room = AbstractDungeon::roomOfCurrentNode();
    // Bodies still fading or running off delay the end, since allDeadOrGone() asks for both to be
    // finished.
    if (room && !room->battleOver && !room->holdCombatOpen && allDeadOrGone()) room->endBattle();

    // Cleared before the return below, so the death screen keeps no monster from an earlier frame.
    hoveredMonster = nullptr;
    if (AbstractDungeon::screen == CurrentScreen::DEATH) return;
    for (const auto& monster : monsters) {
        if (monster->dying || monster->escaping) continue;
        for (Hitbox* box : {&monster->hitbox, &monster->intentBox, &monster->healthHitbox}) box->update();
        const bool hovered =
            monster->hitbox.hovered || monster->intentBox.hovered || monster->healthHitbox.hovered;
        // Where boxes overlap, the first monster in the group wins, though the boxes of the others
        // are updated all the same. While a card is dragged none is set.
        if (hovered && !hoveredMonster && !AbstractDungeon::player->isDraggingCard)
            hoveredMonster = monster.get();
    }
}

void MonsterGroup::updatePowerVisuals() {
    for (const auto& monster : monsters) monster->scanPowers();
}

void MonsterGroup::unhoverAll() {
    for (const auto& monster : monsters) monster->unhoverBoxes();
}

void MonsterGroup::drawAll(SpriteBatch& batch) {
    if (hoveredMonster && !AbstractDungeon::isScreenUp) hoveredMonster->showTips();
    for (const auto& monster : monsters) monster->draw(batch);
}

void MonsterGroup::drawReticles(SpriteBatch& batch) {
    for (const auto& monster : monsters)
        if (!monster->isGoneFromFight()) monster->drawTargetReticle(batch);
}

} // namespace quillmarn
