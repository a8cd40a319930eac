#pragma once

namespace quillmarn {

// The player's energy per turn. What is left of it in this turn, EnergyPanel counts.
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
