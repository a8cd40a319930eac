#pragma once
// The player's energy of this turn, and the counter that shows it.

namespace quillmarn {

class EnergyPanel {
public:
    static int readEnergyCount() { return totalCount; }
    static void setEnergyCount(int amount);
    static void addEnergyCount(int amount);
    static void spendEnergyCount(int amount); // as much as there is

    static inline int totalCount = 0;

private:
    static void pop(bool withFlash);

    static inline float fontScale = 1, vfxTimer = 0;
};

} // namespace quillmarn
