// Relics that have to do with hits, Block and healing.
#include "game/content/relics/RelicOf.h"

namespace quillmarn {

namespace {

// Strength while the player has no more than half of the HP.
struct RedSkull final : RelicOf<RedSkull> {
    static constexpr RelicRow row{
        .id = "Red Skull", .image = "red_skull.png", .tier = COMMON, .sound = FLAT, .numbers = {3}};

    void reactToCombatStart() override {
        isActive = false;
        queueLast<WakeIfBloodied>(this);
    }
    void reactToHealthLow() override {
        startLongGlow();
        pulsing = true;
        if (isActive || !AbstractDungeon::inCombat()) return;
        gainFirst<StrengthPower>(row.numbers[0]);
        showAboveFirst();
        isActive = true;
    }
    void reactToHealthRestored() override {
        if (isActive && AbstractDungeon::inCombat()) gainFirst<StrengthPower>(-row.numbers[0]);
        reactToCombatWon();
    }
    void reactToCombatWon() override { pulsing = isActive = false; }

private:
    // Other relics may heal first.
    struct WakeIfBloodied final : CallAction {
        explicit WakeIfBloodied(Ref<RedSkull> skull)
            : CallAction([skull] {
                  if (player()->bloodied) skull->reactToHealthLow();
              }) {}
    };
    bool isActive = false;
};

// Heal with every potion.
struct ToyOrnithopter final : RelicOf<ToyOrnithopter> {
    static constexpr RelicRow row{
        .id = "Toy Ornithopter", .image = "ornithopter.png", .tier = COMMON, .sound = FLAT, .numbers = {5}};
    void reactToPotionUsed() override {
        startLongGlow();
        if (!AbstractDungeon::inCombat()) return player()->restoreHp(row.numbers[0]);
        showAbove();
        heal(row.numbers[0]);
    }
};

} // namespace

RelicList healthRelics() { return oneOfEachRelic<RedSkull, ToyOrnithopter>(); }

} // namespace quillmarn
