#include "game/powers/LifePowers.h"

#include "game/actions/GameActionManager.h"
#include "game/actions/common/GainActions.h"
#include "game/actions/common/PowerActions.h"
#include "game/audio/SoundMaster.h"
#include "game/characters/AbstractPlayer.h"
#include "game/core/QuillmarnGame.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/powers/CommonPowers.h"
#include "game/powers/PowerLibrary.h"
#include "game/rooms/AbstractRoom.h"

namespace quillmarn {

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

PowerList lifePowers() { return powersOf<RegenerateMonsterPower, SporeCloudPower>(); }

} // namespace quillmarn
