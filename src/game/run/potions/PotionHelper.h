#pragma once
// Every potion of the game by its id, and those of the current run.
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/potions/AbstractPotion.h"

namespace quillmarn {

class Random;

using PotionList = std::vector<Ref<AbstractPotion>>;

struct PotionHelper {
    // A new potion. Null for no id and for that of an empty place; for an unknown id, a Fire Potion.
    static Ref<AbstractPotion> potionById(std::string_view id);
    static bool isPotionId(std::string_view id);
    static PotionList potionsOfRarity(PotionRarity rarity); // new ones

    // The potions of `playerClass`, or with `all` of every character, then those that everybody finds.
    static std::vector<std::string> buildPotionIdList(PlayerClass playerClass, bool all);
    static void initForClass(PlayerClass playerClass); // sets `potions`
    static Ref<AbstractPotion> randomPotion();         // one of `potions`, from the run's potion stream
    static Ref<AbstractPotion> randomPotionWith(Random& stream);

    static inline std::vector<std::string> potions; // ids of those that the run may give
    static constexpr int commonChance = 65, uncommonChance = 25;
};

} // namespace quillmarn
