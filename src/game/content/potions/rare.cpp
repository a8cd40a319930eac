#include <algorithm>

#include "compat/toInt.h"
#include "game/content/potions/PotionOf.h"

namespace quillmarn {

namespace {

// Raise the maximum HP, between fights, too.
struct FruitJuice final : PotionOf<FruitJuice> {
    static constexpr PotionRow row{
        .id = "Fruit Juice", .rarity = RARE, .size = HEART, .colors = Colors::FRUIT, .potency = 5};
    void use() { player()->raiseMaxHp(potency); }
    bool isUsableNow() const override { return isUsableBetweenFights(); }
};

// Whoever would die is healed instead. The player's damage intake uses it.
struct FairyPotion final : PotionOf<FairyPotion> {
    static constexpr PotionRow row{
        .id = "FairyPotion", .rarity = RARE, .size = FAIRY, .colors = Colors::FAIRY, .potency = 30};
    void use() {
        player()->restoreHp(std::max(compat::toInt(float(potency) / 100 * float(player()->maxHp)), 1));
    }
    bool isUsableNow() const override { return false; }
};

// Become Intangible.
struct GhostInAJar final : PotionOf<GhostInAJar> {
    static constexpr PotionRow row{.id = "GhostInAJar",
                                   .rarity = RARE,
                                   .size = GHOST,
                                   .colors = Colors::WHITE,
                                   .potency = 1,
                                   .keywords = {"INTANGIBLE"},
                                   .owner = PlayerClass::THE_SILENT};
    void use() { gain<IntangiblePlayerPower>(potency); }
};

} // namespace

PotionList rarePotions() { return oneOfEachPotion<GhostInAJar, FruitJuice, FairyPotion>(); }

} // namespace quillmarn
