#pragma once
#include <string>

#include "game/run/actions/AbstractGameAction.h"
#include "game/run/monsters/AbstractMonster.h"

namespace quillmarn {

struct RollMoveAction final : CallAction {
    explicit RollMoveAction(Ref<AbstractMonster> monster);
};
struct SetMoveAction final : CallAction {
    SetMoveAction(Ref<AbstractMonster> monster, int8_t moveId); // the monster's row describes the move
    SetMoveAction(Ref<AbstractMonster> monster, int8_t moveId, Intent intent, int baseDamage = -1,
                  int hits = 0, bool isMultiHit = false);
    SetMoveAction(Ref<AbstractMonster> monster, std::string moveName, int8_t moveId, Intent intent,
                  int baseDamage = -1);
};
// Shows the name of the monster's move over its head, once each time that the move is chosen.
struct ShowMoveNameAction final : CallAction {
    explicit ShowMoveNameAction(Ref<AbstractMonster> monster);
};
struct IntentFlashAction final : CallAction {
    explicit IntentFlashAction(Ref<AbstractMonster> monster);
};
struct ChangeStateAction final : CallAction {
    ChangeStateAction(Ref<AbstractMonster> monster, std::string stateKey);
};
struct MonsterStartTurnAction final : CallAction {
    MonsterStartTurnAction();
};
struct EscapeAction final : CallAction {
    explicit EscapeAction(Ref<AbstractMonster> monster);
};
struct SuicideAction final : CallAction {
    explicit SuicideAction(Ref<AbstractMonster> monster, bool triggerRelics = true);
};
struct GainBlockRandomMonsterAction final : CallAction { // another monster, or the source if it is alone
    GainBlockRandomMonsterAction(Ref<AbstractMonster> source, int amount);
};
struct SpawnMonsterAction final : CallAction {
    SpawnMonsterAction(Ref<AbstractMonster> monster, bool isMinion);
};
// The two steps of SpawnMonsterAction: the relics are told of the monster, and it joins the others.
void announceSpawn(AbstractMonster& monster);
void joinFight(AbstractMonster& monster);

// Until CanLoseAction the fight goes on, even if no monster is left: others are about to come.
struct CannotLoseAction final : CallAction {
    CannotLoseAction();
};
struct CanLoseAction final : CallAction {
    CanLoseAction();
};

} // namespace quillmarn
