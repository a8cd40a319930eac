#pragma once

namespace quillmarn {

// The player's energy per turn. EnergyPanel counts what is left of it in this turn.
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
