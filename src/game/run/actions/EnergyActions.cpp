#include "game/run/actions/EnergyActions.h"

#include "game/base/core/Settings.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/panels/EnergyPanel.h"

namespace quillmarn {

LoseEnergyAction::LoseEnergyAction(int amount)
    : CallAction(ActionType::ENERGY, Settings::ACTION_DURATION_FAST,
                 [=] { AbstractDungeon::player->deductEnergy(amount); }) {}

XCostAction::XCostAction(Ref<AbstractCard> card, std::function<void(int x)> effect, int bonus)
    : CallAction(ActionType::SPECIAL, 0,
                 [card, effect = std::move(effect), bonus, isFree = card->freeToPlayOnce] {
                     AbstractPlayer& player = *AbstractDungeon::player;
                     const int x = withRelic(card->energyOnUse + bonus);
                     if (AbstractRelic* chemical = player.findRelic("Chemical X")) chemical->startLongGlow();
                     if (x <= 0) return;
                     effect(x);
                     if (!isFree) player.energy.consume(EnergyPanel::totalCount);
                 }) {}

int XCostAction::withRelic(int x) { return AbstractDungeon::player->holdsRelic("Chemical X") ? x + 2 : x; }

} // namespace quillmarn
