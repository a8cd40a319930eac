#include "game/core/EnergyManager.h"

#include "game/actions/GameActionManager.h"
#include "game/actions/common/PowerActions.h"
#include "game/actions/common/ShowActions.h"
#include "game/characters/AbstractPlayer.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/relics/AbstractRelic.h"
#include "game/ui/panels/EnergyPanel.h"

namespace quillmarn {

void EnergyManager::resetForCombat() {
    energy = baseEnergy;
    EnergyPanel::totalCount = 0;
}

void EnergyManager::refillForTurn() {
    AbstractPlayer* const player = AbstractDungeon::player;
    const bool somethingIsLeft = EnergyPanel::totalCount > 0;
    if (AbstractRelic* iceCream = player->findRelic("Ice Cream")) {
        if (somethingIsLeft) {
            iceCream->startLongGlow();
            queueFirst<RelicAboveCreatureAction>(player, iceCream);
        }
        EnergyPanel::addEnergyCount(energy);
    } else if (player->holdsPower("Conserve")) {
        if (somethingIsLeft) queueFirst<ReducePowerAction>(player, player, "Conserve", 1);
        EnergyPanel::addEnergyCount(energy);
    } else {
        EnergyPanel::setEnergyCount(energy);
    }
    AbstractDungeon::actionManager->addEnergyGained(energy);
}

void EnergyManager::consume(int amount) { EnergyPanel::spendEnergyCount(amount); }

} // namespace quillmarn
