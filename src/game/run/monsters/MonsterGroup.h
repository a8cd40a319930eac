#pragma once
// The monsters of one fight, in the order in which they act and are drawn. Dead and fled ones stay in the
// list.
#include <string_view>
#include <vector>

#include "game/run/monsters/PointedMonster.h"

namespace quillmarn {

class MonsterGroup {
public:
    explicit MonsterGroup(std::vector<Ref<AbstractMonster>> monsters);
    ~MonsterGroup();

    void insertMonster(int index, AbstractMonster* monster);
    void appendMonster(AbstractMonster* monster);
    void buildAllIntents();
    void rollAllMoves();
    void runPreBattle();
    void startMonsterTurn();
    void enqueueMonsterTurns();
    void endRoundForAll();
    void escapeAll();

    bool allDeadOrGone() const; // no longer drawn
    bool allNearlyDead() const; // at least on their way out: the fight is won
    bool allEscaped() const;
    bool isSpearDown() const; // of "Shield and Spear"
    AbstractMonster* findMonster(std::string_view id) const;

    // A random monster, or null once nobody is left. `exception` is left out unless it is the only one there.
    AbstractMonster* randomMonsterSeeded(const AbstractMonster* exception, bool aliveOnly,
                                         Random& stream) const;
    AbstractMonster* randomMonster(const AbstractMonster* exception = nullptr, bool aliveOnly = false) const;

    AbstractMonster* randomTarget() const; // a living one, drawn from cardRandomRng; null if none is left
    // The next target to the right of `monster`, or to its left for step -1. With null: the leftmost target,
    // or for step -1 the rightmost.
    AbstractMonster* targetBeside(const AbstractMonster* monster, int step) const;

    // Whom a card or a potion would hit that is let go at the pointer, or null. Above `floor` and below the
    // relics, a figure also counts where it reaches out of its box.
    AbstractMonster* targetAtPointer(float floor) const;

    void updateAll();
    void updatePowerVisuals();
    void unhoverAll();
    void drawAll(SpriteBatch& batch);
    void drawReticles(SpriteBatch& batch);

    std::vector<Ref<AbstractMonster>> monsters;
    PointedMonster hoveredMonster;
};

} // namespace quillmarn
