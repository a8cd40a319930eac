#include "game/run/powers/HealthPowers.h"

#include <algorithm>

#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

bool isSilent() { return AbstractDungeon::player->chosenClass == PlayerClass::THE_SILENT; }

void turnGreen(AbstractCreature& creature) {
    creature.tint.color = Palette::POISON;
    creature.tint.changeColor(Color::WHITE);
}

// Lowers the amount by one. At zero the power just goes: no text tells of it, and no hook runs.
void wearOff(AbstractCreature& owner, const char* id) {
    AbstractPower* const power = owner.findPower(id);
    if (!power) return;
    if (--power->amount > 0)
        power->refreshDescription();
    else
        std::erase(owner.powers, power);
}

class PoisonLoseHpAction final : public HitAction {
public:
    PoisonLoseHpAction(Ref<AbstractCreature> target, Ref<AbstractCreature> source, int amount)
        : HitAction(ActionType::DAMAGE, 0.33f, target, source, amount) {}

private:
    bool isCalledOff() const override { return !AbstractDungeon::inCombat(); }

    void announce() override {
        if (target->currentHp > 0)
            show<FlashAtkImgEffect>(target->hitbox.cX, target->hitbox.cY, AttackEffect::POISON);
    }

    void land() override {
        if (target->currentHp > 0) {
            turnGreen(*target);
            target->takeHit(*make<DamageInfo>(source.get(), amount, DamageType::HP_LOSS));
            if (target->dying && ++AbstractPlayer::poisonKillCount == 3 && isSilent())
                UnlockTracker::grantAchievement("PLAGUE");
        }
        wearOff(*target, PoisonPower::row.id);
        if (AbstractDungeon::monstersInRoom()->allNearlyDead())
            AbstractDungeon::actionManager->pruneAfterCombat();
        queueFirst<WaitAction>(0.1f);
    }
};

struct RegenAction final : CallAction {
    RegenAction(AbstractCreature* target, int amount)
        : CallAction(ActionType::DAMAGE, 0.25f, [target = Ref<AbstractCreature>(target), amount] {
              if (!AbstractDungeon::inCombat()) return;
              if (target->currentHp > 0) {
                  turnGreen(*target);
                  target->restoreHp(amount);
              }
              if (target->isPlayer) wearOff(*target, RegenPower::row.id);
          }) {}
};

} // namespace

void RegenPower::whenTurnEnds(bool) {
    flashIconQuietly();
    queueFirst<RegenAction>(owner, amount);
}

// An owner that held itself as the source would never be freed.
PoisonPower::PoisonPower(AbstractCreature* owner, int amount, AbstractCreature* source)
    : PowerOf(owner, std::min(amount, 9999)), source(source == owner ? nullptr : source) {}

void PoisonPower::refreshDescription() { describe(owner && !owner->isPlayer); }

void PoisonPower::stackAmount(int added) {
    AbstractPower::stackAmount(added);
    if (amount >= 99 && isSilent()) UnlockTracker::grantAchievement("CATALYST");
}

void PoisonPower::whenTurnBegins() {
    if (!AbstractDungeon::inCombat() || AbstractDungeon::monstersInRoom()->allNearlyDead()) return;
    flashIconQuietly();
    queueLast<PoisonLoseHpAction>(owner, source, amount);
}

PowerList healthPowers() { return powersOf<PoisonPower, RegenPower>(); }

} // namespace quillmarn
