#include "game/run/monsters/MonsterGroup.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/base/input/InputHelper.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/buttons/PeekButton.h"

namespace quillmarn {

MonsterGroup::MonsterGroup(std::vector<Ref<AbstractMonster>> monsters) : monsters(std::move(monsters)) {}
MonsterGroup::~MonsterGroup() = default;

void MonsterGroup::insertMonster(int index, AbstractMonster* monster) {
    monsters.insert(monsters.begin() + std::clamp(index, 0, int(monsters.size())), monster);
}

void MonsterGroup::appendMonster(AbstractMonster* monster) { monsters.push_back(monster); }

void MonsterGroup::buildAllIntents() {
    for (const auto& monster : monsters) monster->buildIntent();
}

void MonsterGroup::rollAllMoves() {
    for (const auto& monster : monsters) monster->drawNextMoveAndRefresh();
}

void MonsterGroup::runPreBattle() {
    if (AbstractDungeon::loadingPostCombat) return;
    walk(monsters, [](AbstractMonster& monster) {
        monster.openingSetup();
        monster.applyRunModsAtSpawn();
    });
}

// ---- the monsters' turn

static bool isHere(const AbstractMonster& monster) { return !monster.dying && !monster.escaping; }

void MonsterGroup::startMonsterTurn() {
    walk(monsters, [](AbstractMonster& monster) {
        if (!isHere(monster)) return;
        if (!monster.holds<BarricadePower>()) monster.loseAllBlock();
        monster.runTurnStartPowers();
    });
}

void MonsterGroup::enqueueMonsterTurns() {
    for (const auto& monster : monsters)
        if (isHere(*monster)) AbstractDungeon::actionManager->monsterQueue.push_back(monster);
}

void MonsterGroup::endRoundForAll() {
    const auto here = [](auto&& tell) {
        return [tell](AbstractMonster& monster) {
            if (isHere(monster)) tell(monster);
        };
    };
    walk(monsters, here([](AbstractMonster& monster) { monster.runTurnEndPowers(); }));
    const auto endRound = [](AbstractCreature& creature) {
        walk(creature.powers, [](AbstractPower& power) { power.whenRoundEnds(); });
    };
    endRound(*AbstractDungeon::player);
    walk(monsters, here(endRound));
}

void MonsterGroup::escapeAll() {
    for (const auto& monster : monsters) monster->escape();
}

// ---- who is there

bool MonsterGroup::allDeadOrGone() const {
    return std::ranges::all_of(monsters, [](const auto& it) { return it->isOutOfSight(); });
}

bool MonsterGroup::allNearlyDead() const {
    return std::ranges::all_of(monsters, [](const auto& it) { return !isHere(*it); });
}

bool MonsterGroup::allEscaped() const {
    return std::ranges::all_of(monsters, [](const auto& it) { return it->fled; });
}

bool MonsterGroup::isSpearDown() const {
    return AbstractDungeon::lastCombatKey == "Shield and Spear" && monsters.size() > 1 && monsters[1]->dying;
}

AbstractMonster* MonsterGroup::findMonster(std::string_view id) const {
    for (const auto& monster : monsters)
        if (monster->id == id) return monster.get();
    compat::LogManager::obtainLogger().logError("MONSTER GROUP getMonster(): Could not find monster: " +
                                                std::string(id));
    return nullptr;
}

template <class Draw>
static AbstractMonster* pick(const MonsterGroup& group, const AbstractMonster* exception, bool aliveOnly,
                             Draw&& drawUpTo) {
    if (group.allNearlyDead()) return nullptr;
    if (exception && group.monsters.size() == 1) return group.monsters[0].get();
    std::vector<AbstractMonster*> candidates;
    for (const auto& monster : group.monsters)
        if (monster != exception && !(aliveOnly && monster->isGoneFromFight()))
            candidates.push_back(monster.get());
    return candidates.empty() ? nullptr : candidates[size_t(drawUpTo(int(candidates.size()) - 1))];
}

AbstractMonster* MonsterGroup::randomMonsterSeeded(const AbstractMonster* exception, bool aliveOnly,
                                                   Random& stream) const {
    return pick(*this, exception, aliveOnly, [&](int last) { return stream.random(0, last); });
}

AbstractMonster* MonsterGroup::randomMonster(const AbstractMonster* exception, bool aliveOnly) const {
    return pick(*this, exception, aliveOnly,
                [](int last) { return engine::MathUtils::randomIntBetween(0, last); });
}

AbstractMonster* MonsterGroup::randomTarget() const {
    return randomMonsterSeeded(nullptr, true, *AbstractDungeon::cardRandomRng);
}

AbstractMonster* MonsterGroup::targetBeside(const AbstractMonster* monster, int step) const {
    std::vector<AbstractMonster*> targets;
    for (const auto& each : monsters)
        if (!each->isGoneFromFight()) targets.push_back(each.get());
    if (targets.empty()) return nullptr;
    std::ranges::stable_sort(targets, {}, [](const AbstractMonster* it) { return it->hitbox.cX; });
    const int count = int(targets.size());
    const auto place = std::ranges::find(targets, monster);
    if (place == targets.end()) return step > 0 ? targets.front() : targets.back();
    return targets[size_t((int(place - targets.begin()) + step + count) % count)];
}

AbstractMonster* MonsterGroup::targetAtPointer(float floor) const {
    const auto x = float(InputHelper::mX), y = float(InputHelper::mY);
    const bool isAmongFigures = y > floor && y < Settings::cardTargetingLimitY;
    AbstractMonster* seen = nullptr;
    for (const auto& monster : monsters) {
        if (monster->isGoneFromFight()) continue;
        // A finger comes and presses in the same frame, before the monsters update `hovered`.
        if (monster->hitbox.isPointedAt()) return monster.get();
        if (isAmongFigures && monster->isSeenAt(x, y)) seen = monster.get(); // later ones stand in front
    }
    return seen;
}

// ---- frame

void MonsterGroup::updateAll() {
    walk(monsters, [](AbstractMonster& monster) { monster.updateMonster(); });
    updatePowerVisuals();
    // Checked in every frame: a fight that `holdCombatOpen` keeps going ends as soon as that is off.
    AbstractRoom* room = AbstractDungeon::roomOfCurrentNode();
    if (!room->battleOver && !room->holdCombatOpen && allDeadOrGone()) room->endBattle();

    hoveredMonster = nullptr;
    if (AbstractDungeon::screen == CurrentScreen::DEATH) return;
    for (const auto& monster : monsters) {
        if (!isHere(*monster)) continue;
        bool isHovered = false;
        for (Hitbox* box : {&monster->hitbox, &monster->intentBox, &monster->healthHitbox}) {
            box->update();
            isHovered |= box->hovered;
        }
        if (hoveredMonster)
            monster->unhoverBoxes(); // the first one hides those behind it
        else if (isHovered && !AbstractDungeon::player->isDraggingCard)
            hoveredMonster = monster.get();
    }
    if (!hoveredMonster) AbstractDungeon::player->hoverStartTimer = -1; // next time tips show at once
}

void MonsterGroup::updatePowerVisuals() {
    for (const auto& monster : monsters) monster->scanPowers();
}

void MonsterGroup::unhoverAll() {
    for (const auto& monster : monsters) monster->unhoverBoxes();
}

void MonsterGroup::drawAll(SpriteBatch& batch) {
    if (hoveredMonster && PeekButton::isFightInView() && AbstractDungeon::player->hoverStartTimer <= 0)
        hoveredMonster->showTips();
    for (const auto& monster : monsters) monster->draw(batch);
    for (const auto& monster : monsters) monster->drawSigns(batch);
}

void MonsterGroup::drawReticles(SpriteBatch& batch) {
    for (const auto& monster : monsters)
        if (!monster->isGoneFromFight()) monster->drawTargetReticle(batch);
}

} // namespace quillmarn
