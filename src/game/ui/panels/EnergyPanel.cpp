#include "game/ui/panels/EnergyPanel.h"

#include <algorithm>

#include "game/unlock/UnlockTracker.h"

namespace quillmarn {

void EnergyPanel::setEnergyCount(int amount) {
    totalCount = amount;
    pop(true);
}

void EnergyPanel::addEnergyCount(int amount) {
    totalCount += amount;
    if (totalCount > 8) UnlockTracker::grantAchievement("ADRENALINE");
    totalCount = std::min(totalCount, 999);
    pop(true);
}

void EnergyPanel::spendEnergyCount(int amount) {
    totalCount = std::max(totalCount - amount, 0);
    if (amount != 0) pop(false);
}

void EnergyPanel::pop(bool withFlash) {
    fontScale = 2;
    if (withFlash) vfxTimer = 2;
}

} // namespace quillmarn
