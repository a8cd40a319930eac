#include "game/run/actions/common/GainActions.h"

#include <algorithm>

#include "game/base/core/Options.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/player.h"
#include "game/run/cards/GetAllInBattleInstances.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

void gainEnergy(int amount, bool duringTurn) {
    player().addEnergyNow(amount);
    AbstractDungeon::actionManager->addEnergyGained(amount);
    walk(player().hand.cards, [=](AbstractCard& card) { card.onEnergyGainedInHand(amount, duringTurn); });
}

} // namespace

// ---- block

GainBlockAction::GainBlockAction(Ref<AbstractCreature> target, int amount, bool superFast)
    : GainBlockAction(target, target, amount, superFast) {}
GainBlockAction::GainBlockAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount,
                                 bool superFast)
    : AbstractGameAction(ActionType::BLOCK, superFast ? 0.1f : 0.25f, target, source, amount) {}

void GainBlockAction::act() {
    if (target->dying || target->dead) return;
    show<FlashAtkImgEffect>(target->hitbox.cX, target->hitbox.cY, AttackEffect::SHIELD);
    target->gainBlock(amount);
    player().hand.refreshAllValues();
}

LoseBlockAction::LoseBlockAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount)
    : AbstractGameAction(ActionType::BLOCK, 0.5f, target, source, amount) {}

void LoseBlockAction::act() {
    if (target->block == 0)
        isDone = true;
    else
        target->loseBlockAmount(amount);
}

RemoveAllBlockAction::RemoveAllBlockAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source)
    : AbstractGameAction(ActionType::BLOCK, 0.25f, target, source) {}

void RemoveAllBlockAction::act() {
    if (!target->dying && !target->dead && target->block > 0) target->loseAllBlock();
}

// ---- hit points, energy, gold, potions

HealAction::HealAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount)
    : HealAction(target, source, amount, Settings::fastMode ? 0.25f : 0.5f) {}
HealAction::HealAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount, float seconds)
    : AbstractGameAction(ActionType::HEAL, seconds, target, source, amount) {}

void HealAction::act() { target->restoreHp(amount); }

GainEnergyAction::GainEnergyAction(int amount)
    : CallAction(ActionType::BLOCK, 0.25f, [=] { gainEnergy(amount, true); }) {}

GainEnergyAndEnableControlsAction::GainEnergyAndEnableControlsAction(int amount)
    : CallAction(ActionType::BLOCK, 0.5f, [=] {
          gainEnergy(amount, false);
          walk(player().relics, [](AbstractRelic& relic) { relic.reactToEnergyRefill(); });
          walk(player().powers, [](AbstractPower& power) { power.whenEnergyRefilled(); });
          AbstractDungeon::actionManager->turnHasEnded = false;
      }) {}

GainGoldAction::GainGoldAction(int amount) : CallAction([=] { player().addGold(amount); }) {}

ObtainPotionAction::ObtainPotionAction(Ref<AbstractPotion> potion)
    : CallAction(ActionType::SPECIAL, 0.1f, [potion] {
          if (AbstractRelic* forbids = player().findRelic("Ruzo"))
              forbids->startLongGlow();
          else
              player().addPotionToBelt(potion);
      }) {}

// ---- numbers of cards

ModifyBlockAction::ModifyBlockAction(const InstanceId& id, int amount)
    : CallAction(ActionType::CARD_MANIPULATION, 0, [=] {
          for (const auto& card : GetAllInBattleInstances::cardsWithUuid(id))
              card->baseBlock = std::max(card->baseBlock + amount, 0);
      }) {}

ModifyDamageAction::ModifyDamageAction(const InstanceId& id, int amount)
    : CallAction(ActionType::CARD_MANIPULATION, 0, [=] {
          for (const auto& card : GetAllInBattleInstances::cardsWithUuid(id))
              card->baseDamage = std::max(card->baseDamage + amount, 0);
      }) {}

} // namespace quillmarn
