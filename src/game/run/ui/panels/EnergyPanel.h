#pragma once
// The player's energy of this turn, and the orb that shows it.
#include <array>

#include "game/base/input/Hitbox.h"
#include "game/run/ui/panels/AbstractPanel.h"

namespace quillmarn {

class EnergyPanel final : public AbstractPanel {
public:
    explicit EnergyPanel(const AbstractPlayer& player);

    static int readEnergyCount() { return totalCount; }
    static void setEnergyCount(int amount);
    static void addEnergyCount(int amount);
    static void spendEnergyCount(int amount); // at most what there is

    void updateEnergy();
    void render(SpriteBatch& batch) override;

    static inline int totalCount = 0;

private:
    static void pop(bool withFlash);
    void renderOrb(SpriteBatch& batch) const;
    void renderFlash(SpriteBatch& batch) const;

    static inline float fontScale = 1, flashTimer = 0;

    const AbstractPlayer& player;
    Hitbox tipHitbox;
    std::array<float, 6> angles{}; // of the orb's layers
    float flashAngle = 0;
};

} // namespace quillmarn
