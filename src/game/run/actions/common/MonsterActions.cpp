#include "game/run/actions/common/MonsterActions.h"

#include <algorithm>

#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/LimitPowers.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/IntentEffects.h"

namespace quillmarn {

namespace {

template <class Power, class... Amount>
Ref<ApplyPowerAction> giveItself(AbstractMonster& monster, Amount... amount) {
    return make<ApplyPowerAction>(&monster, &monster, make<Power>(&monster, amount...));
}

void spawn(AbstractMonster& monster, bool isMinion) {
    announceSpawn(monster);
    joinFight(monster);
    monster.restartHealthBarFade();
    if (isMinion) enqueueFirst(giveItself<MinionPower>(monster));
}

} // namespace

void announceSpawn(AbstractMonster& monster) {
    walk(AbstractDungeon::player->relics,
         [&](AbstractRelic& relic) { relic.reactToMonsterSpawned(monster); });
}

void joinFight(AbstractMonster& monster) {
    monster.drawNextMoveAndRefresh();
    monster.refreshDamage();
    // The group stands in order from left to right.
    MonsterGroup& group = *AbstractDungeon::monstersInRoom();
    const auto place = std::ranges::count_if(group.monsters,
                                             [&](const auto& other) { return other->drawX < monster.drawX; });
    group.insertMonster(int(place), &monster);

    if (ModHelper::isModActive("Lethality")) enqueueLast(giveItself<StrengthPower>(monster, 3));
    if (ModHelper::isModActive("Time Dilation")) enqueueLast(giveItself<SlowPower>(monster, 0));
}

// ---- moves

RollMoveAction::RollMoveAction(Ref<AbstractMonster> monster)
    : CallAction([monster] { monster->drawNextMove(); }) {}

SetMoveAction::SetMoveAction(Ref<AbstractMonster> monster, int8_t moveId)
    : CallAction([monster, moveId] { monster->chooseMove(moveId); }) {}
SetMoveAction::SetMoveAction(Ref<AbstractMonster> monster, int8_t moveId, Intent intent, int baseDamage,
                             int hits, bool isMultiHit)
    : CallAction([=] { monster->chooseMove(moveId, intent, baseDamage, hits, isMultiHit); }) {}
SetMoveAction::SetMoveAction(Ref<AbstractMonster> monster, std::string moveName, int8_t moveId, Intent intent,
                             int baseDamage)
    : CallAction([=] { monster->chooseMove(moveName, moveId, intent, baseDamage, 0, false); }) {}

ShowMoveNameAction::ShowMoveNameAction(Ref<AbstractMonster> monster)
    : CallAction(ActionType::TEXT, 0, [monster, name = std::exchange(monster->moveLabel, {})] {
          if (monster->dying || name.empty()) return;
          const auto [x, y] = aboveHead(*monster);
          show<MoveNameEffect>(x, y, name);
      }) {}

IntentFlashAction::IntentFlashAction(Ref<AbstractMonster> monster)
    : CallAction(ActionType::WAIT, Settings::fastMode ? 0.5f : 1.5f, [monster] { monster->pulseIntent(); }) {}

ChangeStateAction::ChangeStateAction(Ref<AbstractMonster> monster, std::string stateKey)
    : CallAction(ActionType::SPECIAL, 0, [monster, stateKey] { monster->switchState(stateKey); }) {}

MonsterStartTurnAction::MonsterStartTurnAction()
    : CallAction([] { AbstractDungeon::monstersInRoom()->startMonsterTurn(); }) {}

GainBlockRandomMonsterAction::GainBlockRandomMonsterAction(Ref<AbstractMonster> source, int amount)
    : CallAction(ActionType::BLOCK, 0.5f, [source, amount] {
          auto others = AbstractDungeon::monstersInRoom()->monsters;
          std::erase_if(others, [&](const auto& it) {
              return it == source || it->dying || it->intent == Intent::ESCAPE;
          });
          AbstractCreature& target =
              others.empty() ? *source
                             : *others[size_t(AbstractDungeon::aiRng->random(int(others.size()) - 1))];
          show<FlashAtkImgEffect>(target.hitbox.cX, target.hitbox.cY, AttackEffect::SHIELD);
          target.gainBlock(amount);
      }) {}

// ---- coming and going

EscapeAction::EscapeAction(Ref<AbstractMonster> monster)
    : CallAction(ActionType::TEXT, 0.5f, [monster] { monster->escape(); }) {}

SuicideAction::SuicideAction(Ref<AbstractMonster> monster, bool triggerRelics)
    : CallAction(ActionType::DAMAGE, 0, [monster, triggerRelics] {
          monster->gold = monster->currentHp = 0;
          monster->perishRunningHooks(triggerRelics);
          monster->refreshHealthBarTarget();
      }) {}

SpawnMonsterAction::SpawnMonsterAction(Ref<AbstractMonster> monster, bool isMinion)
    : CallAction(ActionType::SPECIAL, 0.1f, [=] { spawn(*monster, isMinion); }) {}

CannotLoseAction::CannotLoseAction()
    : CallAction([] { AbstractDungeon::roomOfCurrentNode()->holdCombatOpen = true; }) {}
CanLoseAction::CanLoseAction()
    : CallAction([] { AbstractDungeon::roomOfCurrentNode()->holdCombatOpen = false; }) {}

} // namespace quillmarn
