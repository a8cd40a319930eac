#include "game/run/actions/common/DamageActions.h"

#include <algorithm>

#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

void showHit(const AbstractCreature& target, AttackEffect effect, bool mute = false) {
    show<FlashAtkImgEffect>(target.hitbox.cX, target.hitbox.cY, effect, mute);
}

void hit(AbstractCreature& target, DamageInfo& info, AttackEffect effect) {
    if (effect == AttackEffect::FIRE || effect == AttackEffect::POISON) {
        target.tint.color = effect == AttackEffect::FIRE ? Palette::DAMAGE : Palette::POISON;
        target.tint.changeColor(Color::WHITE);
    }
    target.takeHit(info);
}

void pruneIfWon() {
    const MonsterGroup* monsters = AbstractDungeon::monstersInRoom();
    if (monsters && monsters->allNearlyDead()) AbstractDungeon::actionManager->pruneAfterCombat();
}

void finish(bool skipWait = false) {
    pruneIfWon();
    if (!skipWait && !Settings::fastMode) queueFirst<WaitAction>(0.1f);
}

// Whether the hit must not land because its attacker is down. Thorns still land.
bool isAttackerDown(const DamageInfo& info) {
    return info.type != DamageType::THORNS && info.owner && (info.owner->dying || info.owner->halfDead);
}

AbstractMonster* weakestMonster() {
    AbstractMonster* weakest = nullptr;
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
        if (!monster->isGoneFromFight() && (!weakest || monster->currentHp < weakest->currentHp))
            weakest = monster.get();
    return weakest;
}

} // namespace

void HitAction::frameUpdate() {
    if (isCalledOff()) {
        isDone = true;
        return;
    }
    if (firstUpdate()) announce();
    if (isDone) return;
    countDownDuration();
    if (isDone) land();
}

// ---- one target

DamageAction::DamageAction(Ref<AbstractCreature> target, Ref<DamageInfo> info, AttackEffect effect,
                           bool skipWait, bool muteSfx)
    : HitAction(ActionType::DAMAGE, 0.1f, target, info->owner, info->output), info(std::move(info)),
      skipWait(skipWait), muteSfx(muteSfx) {
    attackEffect = effect;
}

Ref<DamageAction> DamageAction::stealingGold(Ref<AbstractCreature> target, Ref<DamageInfo> info, int gold) {
    auto action = make<DamageAction>(target, std::move(info), AttackEffect::SLASH_DIAGONAL);
    action->goldAmount = gold;
    return action;
}

bool DamageAction::isCalledOff() const {
    return !target || (info->type != DamageType::THORNS && shouldAbandon());
}

void DamageAction::announce() {
    isDone = isAttackerDown(*info);
    if (isDone) return;
    showHit(*target, attackEffect, muteSfx);
    stealGold();
}

void DamageAction::stealGold() {
    const int stolen = std::min(goldAmount, target->gold);
    if (stolen <= 0 || !source) return;
    Services::sound->play("GOLD_JINGLE");
    target->gold -= stolen;
    for (int i = 0; i < stolen; ++i)
        show<GainPennyEffect>(source, target->hitbox.cX, target->hitbox.cY, source->hitbox.cX,
                              source->hitbox.cY, source->isPlayer);
}

void DamageAction::land() {
    hit(*target, *info, attackEffect);
    finish(skipWait);
}

DarkOrbEvokeAction::DarkOrbEvokeAction(Ref<DamageInfo> info, AttackEffect effect)
    : DamageAction(weakestMonster(), std::move(info), effect) {}

void DarkOrbEvokeAction::announce() {
    info->output = AbstractOrb::scaleDamageForLockOn(*target, info->base);
    DamageAction::announce();
}

VampireDamageAction::VampireDamageAction(Ref<AbstractCreature> target, Ref<DamageInfo> info,
                                         AttackEffect effect)
    : HitAction(ActionType::DAMAGE, 0.5f, target, info->owner, info->output), info(std::move(info)) {
    attackEffect = effect;
}

void VampireDamageAction::announce() { showHit(*target, attackEffect); }

void VampireDamageAction::land() {
    target->takeHit(*info);
    if (target->lastDamageTaken > 0) {
        queueFirst<HealAction>(source, source, target->lastDamageTaken);
        queueFirst<WaitAction>(0.1f);
    }
    pruneIfWon();
}

FatalHitAction::FatalHitAction(Ref<AbstractCreature> target, Ref<DamageInfo> info, AttackEffect effect,
                               Call reward)
    : CallAction(ActionType::DAMAGE, 0.1f, [=] {
          if (!target || target->isGoneFromFight()) return;
          showHit(*target, effect);
          target->takeHit(*info);
          const bool isDown = target->dying || target->currentHp <= 0;
          if (isDown && !target->halfDead && !target->holds<MinionPower>()) reward();
          pruneIfWon();
      }) {}

PummelDamageAction::PummelDamageAction(Ref<AbstractCreature> target, Ref<DamageInfo> info)
    : HitAction(ActionType::DAMAGE, 0.01f, target, info->owner, info->output), info(std::move(info)) {
    attackEffect = AttackEffect::BLUNT_LIGHT;
}

bool PummelDamageAction::isCalledOff() const { return !target || target->currentHp <= 0; }

void PummelDamageAction::announce() {
    isDone = isAttackerDown(*info);
    if (isDone) return;
    const float x = engine::MathUtils::randomFloatBetween(-100, 100) * Settings::xScale;
    const float y = engine::MathUtils::randomFloatBetween(-100, 100) * Settings::scale;
    show<FlashAtkImgEffect>(target->hitbox.cX + x, target->hitbox.cY + y, attackEffect);
}

void PummelDamageAction::land() {
    target->takeHit(*info);
    pruneIfWon();
    queueFirst<WaitAction>(0.1f);
}

LoseHPAction::LoseHPAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount,
                           AttackEffect effect)
    : HitAction(ActionType::DAMAGE, 0.33f, target, source, amount) {
    attackEffect = effect;
}

void LoseHPAction::announce() {
    if (target->currentHp > 0) showHit(*target, attackEffect);
}

void LoseHPAction::land() {
    target->takeHit(*make<DamageInfo>(source.get(), amount, DamageType::HP_LOSS));
    finish();
}

// ---- all of them

DamageAllEnemiesAction::DamageAllEnemiesAction(Ref<AbstractCreature> source, std::vector<int> damage,
                                               DamageType type, AttackEffect effect, bool isFast)
    : HitAction(ActionType::DAMAGE, isFast ? 0.1f : 0.25f, nullptr, source), damage(std::move(damage)),
      monsters(AbstractDungeon::monstersInRoom()->monsters), damageType(type) {
    attackEffect = effect;
}

void DamageAllEnemiesAction::announce() {
    bool isHeard = false;
    for (const auto& monster : monsters)
        if (!monster->dying && !monster->escaping && monster->currentHp > 0)
            showHit(*monster, attackEffect, std::exchange(isHeard, true));
}

void DamageAllEnemiesAction::land() {
    walk(AbstractDungeon::player->powers,
         [this](AbstractPower& power) { power.whenHittingAllEnemies(damage); });
    std::vector<AbstractMonster*> struck;
    for (size_t i = 0; i < std::min(monsters.size(), damage.size()); ++i) {
        if (monsters[i]->isGoneFromFight()) continue;
        hit(*monsters[i], *make<DamageInfo>(source.get(), damage[i], damageType), attackEffect);
        struck.push_back(monsters[i].get());
    }
    afterHits(struck);
    finish();
}

// ---- a random one

DamageRandomEnemyAction::DamageRandomEnemyAction(Ref<DamageInfo> info, AttackEffect effect)
    : CallAction(ActionType::DAMAGE, 0, [info, effect] {
          if (AbstractMonster* target = AbstractDungeon::monstersInRoom()->randomTarget())
              queueFirst<DamageAction>(target, info, effect);
      }) {}

AttackDamageRandomEnemyAction::AttackDamageRandomEnemyAction(Ref<AbstractCard> card, AttackEffect effect)
    : CallAction([card, effect] {
          AbstractMonster* const target = AbstractDungeon::monstersInRoom()->randomTarget();
          if (!target) return;
          card->computeValuesAgainst(target);
          auto info = make<DamageInfo>(AbstractDungeon::player, card->damage, card->damageTypeForTurn);
          if (effect != AttackEffect::LIGHTNING) return queueFirst<DamageAction>(target, info, effect);
          queueFirst<DamageAction>(target, info);
          queueFirst<SFXAction>("ORB_LIGHTNING_EVOKE", 0.1f);
          queueFirst<VFXAction>(make<LightningEffect>(target->hitbox.cX, target->hitbox.cY));
      }) {}

InstantKillAction::InstantKillAction(Ref<AbstractCreature> target)
    : CallAction([target] {
          target->currentHp = 0;
          target->refreshHealthBarTarget();
          target->takeHit(*make<DamageInfo>(nullptr, 0, DamageType::HP_LOSS));
      }) {}

} // namespace quillmarn
