#include "game/content/powers/LifePowers.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/content/powers/ReactionPowers.h"
#include "game/content/vfx/SmokeEffects.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

int CurlUpPower::whenHitBy(DamageInfo& info, int damage) {
    if (!isWoundingAttack(info, damage, *owner) || std::exchange(isCurled, true)) return damage;
    flashIcon();
    if (auto* const monster = dynamic_cast<AbstractMonster*>(owner))
        queueLast<ChangeStateAction>(monster, "CLOSED");
    queueLast<GainBlockAction>(owner, owner, amount);
    removeLast();
    return damage;
}

void FusePower::whileOwnTurnRuns() {
    auto* const monster = dynamic_cast<AbstractMonster*>(owner);
    if (amount != 1 || !monster || monster->dying) return reduceLast();
    queueLast<VFXAction>(make<ExplosionSmallEffect>(owner->hitbox.cX, owner->hitbox.cY), 0.1f);
    queueLast<SuicideAction>(monster);
    burst();
}

void ExplosivePower::burst() {
    queueLast<DamageAction>(AbstractDungeon::player, make<DamageInfo>(owner, 30, DamageType::THORNS),
                            AttackEffect::FIRE, true);
}

void RegenerateMonsterPower::whenTurnEnds(bool) {
    flashIcon();
    if (!owner->halfDead && !owner->dying && !owner->dead) queueLast<HealAction>(owner, owner, amount);
}

void SporeCloudPower::whenOwnerDies() {
    if (AbstractDungeon::roomOfCurrentNode()->isBattleOver()) return;
    Services::sound->play("SPORE_CLOUD_RELEASE");
    flashIconQuietly();
    AbstractCreature* const player = AbstractDungeon::player;
    queueFirst<ApplyPowerAction>(player, nullptr, make<VulnerablePower>(player, amount, true));
}

PowerList lifePowers() {
    return powersOf<CurlUpPower, ExplosivePower, FadingPower, RegenerateMonsterPower, SporeCloudPower>();
}

} // namespace quillmarn
