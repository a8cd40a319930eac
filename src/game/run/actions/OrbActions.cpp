#include "game/run/actions/OrbActions.h"

#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// A call that runs the operation on the current player `times` times.
template <class Operation> auto repeat(int times, Operation operation) {
    return [=] {
        for (int i = 0; i < times; ++i) operation(*AbstractDungeon::player, i);
    };
}

// False when there is nobody to strike.
bool strike(Ref<DamageInfo> info, bool hitAll) {
    const auto bolt = [](const AbstractMonster& target) {
        queueFirst<VFXAction>(make<LightningEffect>(target.drawX, target.drawY), AbstractOrb::shareOf(0.2f));
    };
    AbstractPlayer* player = AbstractDungeon::player;
    if (hitAll) {
        queueFirst<DamageAllEnemiesAction>(player, DamageInfo::orbDamageMatrix(info->base, true),
                                           DamageType::THORNS, AttackEffect::NONE);
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
            if (!monster->isGoneFromFight()) bolt(*monster);
    } else {
        AbstractMonster* target = AbstractDungeon::monstersInRoom()->randomTarget();
        if (!target) return false;
        info->output = AbstractOrb::scaleDamageForLockOn(*target, info->base);
        queueFirst<DamageAction>(target, info, AttackEffect::NONE, true);
        bolt(*target);
    }
    queueFirst<SFXAction>("ORB_LIGHTNING_EVOKE");
    return true;
}

// All orbs, or the Dark ones, do what they do at the start and at the end of a turn.
void prod(bool onlyDark) {
    const auto work = [=](AbstractOrb& orb) {
        if (onlyDark && !orb.is<Dark>()) return;
        orb.reactToTurnStart();
        orb.reactToTurnEnd();
    };
    AbstractPlayer& player = *AbstractDungeon::player;
    walk(player.orbs, work);
    if (player.holdsRelic("Cables") && player.hasFrontOrb()) work(*player.orbs.front());
}

} // namespace

ChannelAction::ChannelAction(Ref<AbstractOrb> orb, bool autoEvoke)
    : AbstractGameAction(ActionType::SPECIAL, Settings::fastMode ? 0 : Settings::ACTION_DURATION_FAST),
      orb(std::move(orb)), autoEvoke(autoEvoke) {}

void ChannelAction::act() {
    AbstractPlayer& player = *AbstractDungeon::player;
    if (autoEvoke || player.hasEmptyOrbSlot()) player.slotInOrb(orb);
}

EvokeOrbAction::EvokeOrbAction(int times)
    : CallAction(ActionType::DAMAGE, 0,
                 repeat(times, [](AbstractPlayer& player, int) { player.evokeFrontOrb(); })) {}

EvokeWithoutRemovingOrbAction::EvokeWithoutRemovingOrbAction(int times)
    : CallAction(ActionType::DAMAGE, Settings::fastMode ? 0.25f : 0.1f,
                 repeat(times, [](AbstractPlayer& player, int) { player.evokeFrontOrbKeeping(); })) {}

AnimateOrbAction::AnimateOrbAction(int orbCount)
    : CallAction(repeat(orbCount, [](AbstractPlayer& player, int i) { player.orbEffectAt(i); })) {}

LightningOrbEvokeAction::LightningOrbEvokeAction(Ref<DamageInfo> info, bool hitAll)
    : CallAction(ActionType::DAMAGE, 0, [=] { strike(info, hitAll); }) {}

LightningOrbPassiveAction::LightningOrbPassiveAction(Ref<DamageInfo> info, Ref<AbstractOrb> orb)
    : CallAction(ActionType::DAMAGE, 0, [=] {
          if (strike(info, false)) queueFirst<VFXAction>(orb->flareEffect(), AbstractOrb::shareOf(0.2f));
      }) {}

IncreaseMaxOrbAction::IncreaseMaxOrbAction(int slots)
    : CallAction(ActionType::BLOCK, Settings::ACTION_DURATION_FAST,
                 repeat(slots, [](AbstractPlayer& player, int) { player.addOrbSlots(1, true); })) {}

ImpulseAction::ImpulseAction()
    : CallAction(ActionType::BLOCK, Settings::ACTION_DURATION_FAST, [] { prod(false); }) {}

DarkImpulseAction::DarkImpulseAction()
    : CallAction(ActionType::BLOCK, Settings::ACTION_DURATION_FAST, [] { prod(true); }) {}

} // namespace quillmarn
