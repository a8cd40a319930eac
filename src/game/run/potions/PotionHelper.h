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
    // A new one. None for no id or an empty place; for an unknown id, a Fire Potion.
    static Ref<AbstractPotion> potionById(std::string_view id);
    static bool isPotionId(std::string_view id);
    static PotionList potionsOfRarity(PotionRarity rarity); // new ones

    // First that character's own, or with `all` every character's own, then those that everybody finds.
    static std::vector<std::string> buildPotionIdList(PlayerClass playerClass, bool all);
    static void initForClass(PlayerClass playerClass); // the run's potions
    static Ref<AbstractPotion> randomPotion();         // of the run's, from its potion stream
    static Ref<AbstractPotion> randomPotionWith(Random& stream);

    static inline std::vector<std::string> potions; // the run's, by id
    static constexpr int commonChance = 65, uncommonChance = 25;
};

} // namespace quillmarn
