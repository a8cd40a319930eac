#pragma once
#include "game/actions/AbstractGameAction.h"

namespace quillmarn {

struct LoseEnergyAction final : CallAction {
    explicit LoseEnergyAction(int amount);
};

} // namespace quillmarn
