#include "game/run/potions/PotionHelper.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/core/Random.h"
#include "game/content/joinFamilies.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

// Each list stands at the end of the source that holds its potions. Seeded runs depend on their order.
PotionList commonPotions(), uncommonPotions(), rarePotions();

namespace {

constexpr PotionList (*FAMILIES[])() = {commonPotions, uncommonPotions, rarePotions};

// Sorted by the character who finds them; those for everybody come last.
const PotionList& allPotions() {
    static const PotionList potions = [] {
        PotionList all = joinFamilies(FAMILIES);
        std::ranges::stable_sort(all, {}, [](const auto& potion) {
            return potion->row.owner == PlayerClass::NONE ? 99 : int(potion->row.owner);
        });
        return all;
    }();
    return potions;
}

const AbstractPotion* find(std::string_view id) {
    const auto potion = std::ranges::find(allPotions(), id, [](const auto& each) { return each->potionId; });
    return potion == allPotions().end() ? nullptr : potion->get();
}

} // namespace

Ref<AbstractPotion> PotionHelper::potionById(std::string_view id) {
    if (id.empty() || id == "Potion Slot") return nullptr;
    if (const AbstractPotion* potion = find(id)) return potion->createCopy();
    compat::LogManager::obtainLogger().logError("MISSING KEY: POTIONHELPER 37: " + std::string(id));
    return find("Fire Potion")->createCopy();
}

bool PotionHelper::isPotionId(std::string_view id) { return find(id) != nullptr; }

PotionList PotionHelper::potionsOfRarity(PotionRarity rarity) {
    PotionList potions;
    for (const auto& potion : allPotions())
        if (potion->rarity == rarity) potions.push_back(potion->createCopy());
    return potions;
}

std::vector<std::string> PotionHelper::buildPotionIdList(PlayerClass playerClass, bool all) {
    std::vector<std::string> ids;
    for (const auto& potion : allPotions()) {
        const PlayerClass owner = potion->row.owner;
        if (all || owner == PlayerClass::NONE || owner == playerClass) ids.push_back(potion->potionId);
    }
    return ids;
}

void PotionHelper::initForClass(PlayerClass playerClass) { potions = buildPotionIdList(playerClass, false); }

Ref<AbstractPotion> PotionHelper::randomPotion() { return randomPotionWith(*AbstractDungeon::potionRng); }

Ref<AbstractPotion> PotionHelper::randomPotionWith(Random& stream) {
    return potionById(potions.at(size_t(stream.random(int(potions.size()) - 1))));
}

} // namespace quillmarn
