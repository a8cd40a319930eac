#include "game/run/characters/EnergyManager.h"

#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/panels/EnergyPanel.h"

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
