#pragma once
#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

struct LoseEnergyAction final : CallAction {
    explicit LoseEnergyAction(int amount);
};

// Does the effect of an X card, unless X is 0, and spends what energy there is. Some cards add a bonus to X.
struct XCostAction final : CallAction {
    XCostAction(Ref<AbstractCard> card, std::function<void(int x)> effect, int bonus = 0);
    static int withRelic(int x); // as the player's relics raise it
};

} // namespace quillmarn
