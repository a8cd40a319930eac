#include "game/actions/EnergyActions.h"

#include "game/characters/AbstractPlayer.h"
#include "game/core/Settings.h"
#include "game/dungeons/AbstractDungeon.h"

namespace quillmarn {

LoseEnergyAction::LoseEnergyAction(int amount)
    : CallAction(ActionType::ENERGY, Settings::ACTION_DURATION_FAST,
                 [=] { AbstractDungeon::player->deductEnergy(amount); }) {}

} // namespace quillmarn
