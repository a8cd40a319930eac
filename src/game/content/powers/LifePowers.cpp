#include "game/content/powers/LifePowers.h"

#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

int CurlUpPower::whenHitBy(DamageInfo& info, int damage) {
    const bool hurts =
        info.owner && info.type == DamageType::NORMAL && damage > 0 && damage < owner->currentHp;
    if (!hurts || std::exchange(isCurled, true)) return damage;
    flashIcon();
    if (auto* const monster = dynamic_cast<AbstractMonster*>(owner))
        queueLast<ChangeStateAction>(monster, "CLOSED");
    queueLast<GainBlockAction>(owner, owner, amount);
    removeLast();
    return damage;
}

void RegenerateMonsterPower::whenTurnEnds(bool) {
    flashIcon();
    if (!owner->halfDead && !owner->dying && !owner->dead) queueLast<HealAction>(owner, owner, amount);
}

void SporeCloudPower::whenOwnerDies() {
    if (AbstractDungeon::roomOfCurrentNode()->isBattleOver()) return;
    QuillmarnGame::sound->play("SPORE_CLOUD_RELEASE");
    flashIconQuietly();
    AbstractCreature* const player = AbstractDungeon::player;
    queueFirst<ApplyPowerAction>(player, nullptr, make<VulnerablePower>(player, amount, true));
}

PowerList lifePowers() { return powersOf<CurlUpPower, RegenerateMonsterPower, SporeCloudPower>(); }

} // namespace quillmarn
