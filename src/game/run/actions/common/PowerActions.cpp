#include "game/run/actions/common/PowerActions.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/actions/player.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/PowerEffects.h"

namespace quillmarn {

namespace {

enum Word { NEGATED = 0, REFUSED = 1, LESS = 3 };
const std::string& textOf(Word word) { return LocalizedStrings::getUIStrings("ApplyPowerAction").TEXT[word]; }

void showAbove(const AbstractCreature& creature, bool isGood, std::string text) {
    const auto [x, y] = aboveHead(creature);
    if (isGood)
        show<PowerBuffEffect>(x, y, std::move(text));
    else
        show<PowerDebuffEffect>(x, y, std::move(text));
}

// Whether the amount can go below zero, which is bad for the owner.
bool isStat(const AbstractPower& power) {
    return power.is<StrengthPower>() || power.is<DexterityPower>() || power.is<FocusPower>();
}

std::string nameWith(int amount, const AbstractPower& power) {
    return amount < 0 && isStat(power) ? fillIn(textOf(LESS), {{"power", power.name}}) : power.name;
}

float pause(bool isFast) { return Settings::fastMode ? 0.1f : isFast ? 0.2f : 0.25f; }

} // namespace

// ---- gaining

ApplyPowerAction::ApplyPowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source,
                                   Ref<AbstractPower> power)
    : ApplyPowerAction(target, source, power, power->amount) {}

ApplyPowerAction::ApplyPowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source,
                                   Ref<AbstractPower> power, int amount, bool isFast, AttackEffect effect)
    : AbstractGameAction(ActionType::POWER, pause(isFast), target, source, amount),
      powerToApply(std::move(power)) {
    attackEffect = effect;
    if (source && source->isPlayer && target != source && powerToApply->is<PoisonPower>()) {
        if (AbstractRelic* skull = player().findRelic("Snake Skull")) {
            skull->startLongGlow();
            ++powerToApply->amount;
            ++this->amount;
            powerToApply->refreshDescription();
        }
    }
    if (powerToApply->is<CorruptionPower>()) {
        for (const CardGroup* pile :
             {&player().hand, &player().drawPile, &player().discardPile, &player().exhaustPile})
            for (const auto& card : pile->cards)
                if (card->type == CardType::SKILL) card->adjustCost(-9);
    }
    const MonsterGroup* monsters = AbstractDungeon::monstersInRoom();
    isDone = !monsters || monsters->allNearlyDead();
}

void ApplyPowerAction::act() {
    // These two have no amount that could grow, so a second one of a kind is dropped.
    const bool isMark = powerToApply->is<NoDrawPower>() || powerToApply->is<BackAttackPower>();
    isDone = !target || target->isGoneFromFight() || (isMark && target->holdsPower(powerToApply->id));
    if (isDone) return;
    tellListeners();
    if (!target->isPlayer && target->isGoneFromFight()) {
        isDone = true;
        return;
    }
    if (isRefused() || isNegated()) return;

    show<FlashAtkImgEffect>(target->hitbox.cX, target->hitbox.cY, attackEffect);
    const bool stacked = stackOntoHeldPower();
    if (powerToApply->type == PowerType::DEBUFF) target->animateFastShake(0.5f);
    if (!stacked) addPower();
}

void ApplyPowerAction::tellListeners() {
    if (!source) return;
    walk(source->powers, [this](AbstractPower& power) {
        power.whenOwnerAppliesPower(*powerToApply, target.get(), source.get());
    });
    AbstractRelic* const belt = player().findRelic("Champion Belt");
    if (belt && source->isPlayer && target != source && powerToApply->is<VulnerablePower>() &&
        !target->holds<ArtifactPower>())
        belt->reactToPowerApplied(*target);
}

bool ApplyPowerAction::isRefused() {
    const char* const guard = !target->isPlayer                ? nullptr
                              : powerToApply->is<WeakPower>()  ? "Ginger"
                              : powerToApply->is<FrailPower>() ? "Turnip"
                                                               : nullptr;
    AbstractRelic* const relic = guard ? player().findRelic(guard) : nullptr;
    if (!relic) return false;
    relic->startLongGlow();
    queueFirst<TextAboveCreatureAction>(target, textOf(REFUSED));
    return true;
}

bool ApplyPowerAction::isNegated() {
    const Ref<AbstractPower> artifact = target->find<ArtifactPower>();
    if (!artifact || powerToApply->type != PowerType::DEBUFF) return false;
    queueFirst<TextAboveCreatureAction>(target, textOf(NEGATED));
    Services::sound->play("NULLIFY_SFX");
    artifact->flashIconQuietly();
    artifact->whenDebuffNegated();
    return true;
}

bool ApplyPowerAction::stackOntoHeldPower() {
    if (powerToApply->row.isSeparate) return false;
    bool stacked = false;
    walk(target->powers, [&](AbstractPower& held) {
        if (held.id != powerToApply->id) return;
        stacked = true;
        held.stackAmount(amount);
        held.flashIcon();
        showAbove(*target, isStat(held) ? amount > 0 : held.type == PowerType::BUFF,
                  (amount > 0 ? "+" + std::to_string(amount) + " " : "") + nameWith(amount, *powerToApply));
        held.refreshDescription();
        AbstractDungeon::refreshOrbsAndMonsters();
    });
    return stacked;
}

void ApplyPowerAction::addPower() {
    AbstractPower& power = *powerToApply;
    target->powers.push_back(powerToApply);
    target->sortPowers();
    power.whenFirstApplied();
    power.flashIcon();
    showAbove(*target, isStat(power) ? amount > 0 : power.type == PowerType::BUFF, nameWith(amount, power));
    AbstractDungeon::refreshOrbsAndMonsters();
    target->checkPowerfulAchievement();
}

ApplyPowerToRandomEnemyAction::ApplyPowerToRandomEnemyAction(Ref<AbstractCreature> source,
                                                             Ref<AbstractPower> power, int amount,
                                                             bool isFast, AttackEffect effect)
    : CallAction([=] {
          AbstractMonster* const target = AbstractDungeon::monstersInRoom()->randomTarget();
          if (!target) return;
          power->owner = target;
          power->refreshDescription();
          queueFirst<ApplyPowerAction>(target, source, power, amount, isFast, effect);
      }) {}

// ---- losing

ReducePowerAction::ReducePowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source,
                                     std::string powerId, int amount)
    : AbstractGameAction(ActionType::REDUCE_POWER, pause(false), target, source, amount),
      powerId(std::move(powerId)) {}
ReducePowerAction::ReducePowerAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source,
                                     Ref<AbstractPower> power, int amount)
    : AbstractGameAction(ActionType::REDUCE_POWER, pause(false), target, source, amount),
      powerInstance(power) {}

void ReducePowerAction::act() {
    const Ref<AbstractPower> power = powerInstance ? powerInstance : target->findPower(powerId);
    if (!power) return;
    if (amount >= power->amount) {
        queueFirst<RemoveSpecificPowerAction>(target, source, power);
        return;
    }
    power->reduceAmount(amount);
    power->refreshDescription();
    AbstractDungeon::refreshOrbsAndMonsters();
}

RemoveSpecificPowerAction::RemoveSpecificPowerAction(Ref<AbstractCreature> target,
                                                     Ref<AbstractCreature> source, std::string powerId)
    : AbstractGameAction(ActionType::DEBUFF, 0.1f, target, source), powerId(std::move(powerId)) {}
RemoveSpecificPowerAction::RemoveSpecificPowerAction(Ref<AbstractCreature> target,
                                                     Ref<AbstractCreature> source, Ref<AbstractPower> power)
    : AbstractGameAction(ActionType::DEBUFF, 0.1f, target, source), powerInstance(power) {}

void RemoveSpecificPowerAction::act() {
    auto& powers = target->powers;
    const auto isMeant = [this](const auto& power) {
        return powerInstance ? power == powerInstance : power->id == powerId;
    };
    const auto place = std::ranges::find_if(powers, isMeant);
    isDone = target->isGoneFromFight() || place == powers.end();
    if (isDone) return;

    const Ref<AbstractPower> power = *place;
    const auto [x, y] = aboveHead(*target);
    show<PowerExpireTextEffect>(x, y, power->name, power->largeIcon(), isStat(*power));
    power->whenRemoved();
    std::erase(powers, power);
    AbstractDungeon::refreshOrbsAndMonsters();
}

RemoveDebuffsAction::RemoveDebuffsAction(Ref<AbstractCreature> creature)
    : CallAction([creature] {
          for (const auto& power : creature->powers)
              if (power->type == PowerType::DEBUFF)
                  queueFirst<RemoveSpecificPowerAction>(creature, creature, power->id);
      }) {}

} // namespace quillmarn
