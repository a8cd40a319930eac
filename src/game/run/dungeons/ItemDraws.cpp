// Relics and potions that a run hands out.
#include "game/base/core/Random.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"

namespace quillmarn {

namespace {

using enum RelicTier;
using Ids = std::vector<std::string>;

constexpr RelicTier TIERS[] = {COMMON, UNCOMMON, RARE, SHOP, BOSS};

Ids* poolOf(RelicTier tier) {
    switch (tier) {
    case COMMON: return &AbstractDungeon::commonRelicPool;
    case UNCOMMON: return &AbstractDungeon::uncommonRelicPool;
    case RARE: return &AbstractDungeon::rareRelicPool;
    case SHOP: return &AbstractDungeon::shopRelicPool;
    case BOSS: return &AbstractDungeon::bossRelicPool;
    default: return nullptr;
    }
}

std::string takeId(RelicTier tier, bool fromFront) {
    Ids* const pool = poolOf(tier);
    if (!pool) return {};
    while (!pool->empty()) {
        const auto place = fromFront || tier == BOSS ? pool->begin() : pool->end() - 1;
        const std::string id = *place;
        pool->erase(place);
        if (RelicLibrary::relicById(id)->canAppearNow()) return id;
        fromFront = false; // after one that may not appear, the far end of the pool is asked
    }
    switch (tier) {
    case COMMON:
    case SHOP: return takeId(UNCOMMON, true);
    case UNCOMMON: return takeId(RARE, true);
    default: return "Circlet";
    }
}

} // namespace

void AbstractDungeon::initRelicPools() {
    for (const RelicTier tier : TIERS) {
        poolOf(tier)->clear();
        RelicLibrary::addTierToPool(*poolOf(tier), tier, player->chosenClass);
    }
    for (const RelicTier tier : TIERS) relicRng->shuffle(*poolOf(tier));
    for (const std::string& id : relicsToRemoveOnStart)
        for (const RelicTier tier : TIERS) std::erase(*poolOf(tier), id);
}

RelicTier AbstractDungeon::rollRelicTier() {
    const int roll = relicRng->random(0, 99);
    return roll < commonRelicChance                         ? COMMON
           : roll < commonRelicChance + uncommonRelicChance ? UNCOMMON
                                                            : RARE;
}

Ref<AbstractRelic> AbstractDungeon::takeRelic(RelicTier tier) {
    return RelicLibrary::relicById(takeId(tier, true))->createCopy();
}

Ref<AbstractRelic> AbstractDungeon::takeRelicForReward(RelicTier tier) {
    std::string id;
    do id = takeId(tier, true);
    while (id == "Peace Pipe" || id == "Shovel" || id == "Rudid");
    return RelicLibrary::relicById(id)->createCopy();
}

Ref<AbstractPotion> AbstractDungeon::rollPotion() {
    const int roll = potionRng->random(0, 99), commonOrNot = roll - PotionHelper::commonChance;
    const PotionRarity rarity = commonOrNot < 0                              ? PotionRarity::COMMON
                                : commonOrNot < PotionHelper::uncommonChance ? PotionRarity::UNCOMMON
                                                                             : PotionRarity::RARE;
    // A run whose potions lack that rarity gets another one.
    Ref<AbstractPotion> potion;
    for (int tries = 0; tries < 1000 && (!potion || potion->rarity != rarity); ++tries)
        potion = PotionHelper::randomPotion();
    return potion;
}

} // namespace quillmarn
