/*
 * Implements powers tied to their owner's survival: one answers a wound with Block, one heals at
 * turn end, one leaves a debuff behind at death. Their effects are queued as actions.
 */
#include "game/powers/LifePowers.h"

#include "game/actions/GameActionManager.h"
#include "game/actions/common/GainActions.h"
#include "game/actions/common/MonsterActions.h"
#include "game/actions/common/PowerActions.h"
#include "game/audio/SoundMaster.h"
#include "game/cards/DamageInfo.h"
#include "game/characters/AbstractPlayer.h"
#include "game/core/QuillmarnGame.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/powers/CommonPowers.h"
#include "game/powers/PowerLibrary.h"
#include "game/rooms/AbstractRoom.h"

namespace quillmarn {

int CurlUpPower::whenHitBy(DamageInfo& info, int damage) {
    // The owner must survive the hit: at 10 HP, 9 damage curls it up and 10 does not.
    const bool hurts =
        info.owner && info.type == DamageType::NORMAL && damage > 0 && damage < owner->currentHp;
    // isCurled stops a second hit from triggering this again before the power is gone.
    if (!hurts || std::exchange(isCurled, true)) return damage;
    flashIcon();
    if (auto* const monster = dynamic_cast<AbstractMonster*>(owner))
        queueLast<ChangeStateAction>(monster, "CLOSED");
    // The Block comes through the queue, too late to soften this hit, whose damage is returned
    // unchanged.
    queueLast<GainBlockAction>(owner, owner, amount);
    removeLast();
    return damage;
}

void RegenerateMonsterPower::whenTurnEnds(bool) {
    flashIcon();
    if (!owner->halfDead && !owner->dying && !owner->dead) queueLast<HealAction>(owner, owner, amount);
}

void SporeCloudPower::whenOwnerDies() {
    // With the battle over, the debuff would serve no purpose.
    if (AbstractDungeon::roomOfCurrentNode()->isBattleOver()) return;
    QuillmarnGame::sound->play("SPORE_CLOUD_RELEASE");
    flashIconQuietly();
    AbstractCreature* const player = AbstractDungeon::player;
    queueFirst<ApplyPowerAction>(player, nullptr, make<VulnerablePower>(player, amount, true));
}

PowerList lifePowers() { return powersOf<CurlUpPower, RegenerateMonsterPower, SporeCloudPower>(); }

} // namespace quillmarn
