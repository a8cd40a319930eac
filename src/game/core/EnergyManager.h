#pragma once

namespace quillmarn {

// The player's energy per turn. The counter on the screen is EnergyPanel's.
class EnergyManager {
public:
    explicit EnergyManager(int baseEnergy = 3) : baseEnergy(baseEnergy) {}
    void resetForCombat();
    void refillForTurn();
    void consume(int amount);

    int energy = 0;
    int baseEnergy; // relics raise it
};

} // namespace quillmarn
