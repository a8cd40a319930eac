// Relics and potions that a run hands out.
#include "game/base/core/Random.h"
#include "game/base/core/textOf.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"

namespace quillmarn {

namespace {

using enum RelicTier;
using Dungeon = AbstractDungeon;

constexpr RelicTier TIERS[] = {COMMON, UNCOMMON, RARE, SHOP, BOSS};

// A rule of the run, and the relic that makes no sense under it.
constexpr std::pair<const char*, const char*> POINTLESS[] = {
    {"Flight", "WingedGreaves"},     {"Uncertain Future", "WingedGreaves"},
    {"Diverse", "PrismaticShard"},   {"DeadlyEvents", "Juzu Bracelet"},
    {"Hoarder", "Smiling Mask"},     {"Draft", "Pandora's Box"},
    {"SealedDeck", "Pandora's Box"}, {"Shiny", "Pandora's Box"},
    {"Insanity", "Pandora's Box"}};

Dungeon::Ids* poolOf(RelicTier tier) {
    switch (tier) {
    case COMMON: return &Dungeon::commonRelicPool;
    case UNCOMMON: return &Dungeon::uncommonRelicPool;
    case RARE: return &Dungeon::rareRelicPool;
    case SHOP: return &Dungeon::shopRelicPool;
    case BOSS: return &Dungeon::bossRelicPool;
    default: return nullptr;
    }
}

std::string takeId(RelicTier tier, bool fromFront) {
    Dungeon::Ids* const pool = poolOf(tier);
    if (!pool) return {};
    while (!pool->empty()) {
        const auto place = fromFront || tier == BOSS ? pool->begin() : pool->end() - 1;
        const std::string id = *place;
        pool->erase(place);
        if (RelicLibrary::relicById(id)->canAppearNow()) return id;
        fromFront = false; // after one that may not appear now, go on from the end of the pool
    }
    switch (tier) {
    case COMMON:
    case SHOP: return takeId(UNCOMMON, true);
    case UNCOMMON: return takeId(RARE, true);
    default: return "Circlet";
    }
}

// Relics that are passed over are gone for the run as well.
Ref<AbstractRelic> take(RelicTier tier, bool fromFront, bool RelicRow::*isHandedOut = nullptr) {
    logRun("Returning {} relic", textOf(tier));
    Ref<AbstractRelic> relic;
    do relic = RelicLibrary::relicById(takeId(tier, fromFront));
    while (isHandedOut && !(relic->row.*isHandedOut));
    return relic->createCopy();
}

} // namespace

void AbstractDungeon::initRelicPools() {
    for (const RelicTier tier : TIERS) {
        poolOf(tier)->clear();
        RelicLibrary::addTierToPool(*poolOf(tier), tier, player->chosenClass);
        relicRng->shuffle(*poolOf(tier));
    }
    if (floorNum >= 1)
        for (const auto& relic : player->relics) relicsToRemoveOnStart.push_back(relic->relicId);
    for (const auto& [mod, relic] : POINTLESS)
        if (ModHelper::isModActive(mod)) relicsToRemoveOnStart.emplace_back(relic);
    for (const std::string& id : relicsToRemoveOnStart)
        for (const RelicTier tier : TIERS)
            if (std::erase(*poolOf(tier), id) > 0) logRun("{} removed.", id);
}

RelicTier AbstractDungeon::rollRelicTier() {
    const auto [common, uncommon] = CurrentRun::dungeon->row.relics;
    const int roll = relicRng->random(0, 99);
    return roll < common ? COMMON : roll < common + uncommon ? UNCOMMON : RARE;
}

std::string AbstractDungeon::takeRelicIdFront(RelicTier tier) { return takeId(tier, true); }
std::string AbstractDungeon::takeRelicIdBack(RelicTier tier) { return takeId(tier, false); }
Ref<AbstractRelic> AbstractDungeon::takeRelic(RelicTier tier) { return take(tier, true); }
Ref<AbstractRelic> AbstractDungeon::takeRelicFromEnd(RelicTier tier) { return take(tier, false); }

Ref<AbstractRelic> AbstractDungeon::takeRelicForEvent(RelicTier tier) {
    return take(tier, true, &RelicRow::isInEvents);
}

Ref<AbstractRelic> AbstractDungeon::takeRelicForReward(RelicTier tier) {
    return take(tier, true, &RelicRow::isReward);
}

Ref<AbstractPotion> AbstractDungeon::rollPotion() { return rollPotionLimited(false); }

Ref<AbstractPotion> AbstractDungeon::rollPotionLimited(bool limited) {
    const int roll = potionRng->random(0, 99), beyondCommon = roll - PotionHelper::commonChance;
    return drawPotionOfRarity(beyondCommon < 0                              ? PotionRarity::COMMON
                              : beyondCommon < PotionHelper::uncommonChance ? PotionRarity::UNCOMMON
                                                                            : PotionRarity::RARE,
                              limited);
}

// A run that has no potion of that rarity gets one of another.
Ref<AbstractPotion> AbstractDungeon::drawPotionOfRarity(PotionRarity rarity, bool limited) {
    Ref<AbstractPotion> potion = PotionHelper::randomPotion();
    if (!limited && potion->rarity == rarity) return potion;
    for (int tries = 0; tries < 1000; ++tries) {
        potion = PotionHelper::randomPotion();
        if (potion->rarity == rarity && !(limited && potion->potionId == "Fruit Juice")) break;
    }
    return potion;
}

} // namespace quillmarn
