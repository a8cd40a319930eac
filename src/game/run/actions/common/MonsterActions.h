#pragma once
#include <string>

#include "game/run/actions/AbstractGameAction.h"
#include "game/run/monsters/AbstractMonster.h"

namespace quillmarn {

struct RollMoveAction final : CallAction {
    explicit RollMoveAction(AbstractMonster* monster);
};
struct SetMoveAction final : CallAction {
    SetMoveAction(AbstractMonster* monster, int8_t moveId); // as its row says
    SetMoveAction(AbstractMonster* monster, int8_t moveId, Intent intent, int baseDamage = -1, int hits = 0,
                  bool isMultiHit = false);
    SetMoveAction(AbstractMonster* monster, std::string moveName, int8_t moveId, Intent intent,
                  int baseDamage = -1);
};
struct ShowMoveNameAction final : CallAction { // each name once
    explicit ShowMoveNameAction(AbstractMonster* monster);
};
struct IntentFlashAction final : CallAction {
    explicit IntentFlashAction(AbstractMonster* monster);
};
struct ChangeStateAction final : CallAction {
    ChangeStateAction(AbstractMonster* monster, std::string stateKey);
};
struct MonsterStartTurnAction final : CallAction {
    MonsterStartTurnAction();
};
struct EscapeAction final : CallAction {
    explicit EscapeAction(AbstractMonster* monster);
};
struct SuicideAction final : CallAction {
    explicit SuicideAction(AbstractMonster* monster, bool triggerRelics = true);
};
struct GainBlockRandomMonsterAction final : CallAction { // another one, or itself if it is alone
    GainBlockRandomMonsterAction(AbstractMonster* source, int amount);
};
struct SpawnMonsterAction final : CallAction {
    SpawnMonsterAction(Ref<AbstractMonster> monster, bool isMinion);
};
// Its two steps, for one that comes in another way.
void announceSpawn(AbstractMonster& monster);
void joinFight(AbstractMonster& monster);

// Between the two the fight goes on, even if nobody is left: others are about to come.
struct CannotLoseAction final : CallAction {
    CannotLoseAction();
};
struct CanLoseAction final : CallAction {
    CanLoseAction();
};

} // namespace quillmarn
