// The rewards that a room has for the player.
#include <algorithm>
#include <cmath>

#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

void countUp(int& counter, const char* what) { logRun("{}{}", what, ++counter); }

int& elitesOfThisAct() {
    // By the act's id: its number keeps rising in an endless run.
    switch (std::ranges::find(ACT_IDS, AbstractDungeon::actId) - std::begin(ACT_IDS)) {
    case 0: return CurrentRun::elites1Slain;
    case 1: return CurrentRun::elites2Slain;
    case 2: return CurrentRun::elites3Slain;
    default: return CurrentRun::elitesModdedSlain;
    }
}

} // namespace

// ---- gold

void AbstractRoom::addCombatGold() {
    const bool isDaily = Settings::isDailyRun;
    if (is<MonsterRoomBoss>()) {
        int gold = isDaily ? 100 : 100 + AbstractDungeon::miscRng->random(-5, 5);
        if (AbstractDungeon::ascensionLevel >= 13) gold = int(std::floor(float(gold) * 0.75f + 0.5f));
        addGoldReward(gold);
        if (ModHelper::isModActive("Cursed Run"))
            show<ShowCardAndObtainEffect>(AbstractDungeon::newRandomCurse(), float(Settings::screenWidth) / 2,
                                          float(Settings::screenHeight) / 2);
    } else if (is<MonsterRoomElite>()) {
        if (!playerEscaped) countUp(elitesOfThisAct(), "ELITES SLAIN ");
        addGoldReward(isDaily ? 30 : AbstractDungeon::treasureRng->random(25, 35));
    } else if (is<MonsterRoom>() && !monsters->allEscaped()) {
        if (!playerEscaped) countUp(CurrentRun::monstersSlain, "MONSTERS SLAIN ");
        addGoldReward(isDaily ? 15 : AbstractDungeon::treasureRng->random(10, 20));
    }
}

void AbstractRoom::addGold(RewardType kind, int amount) {
    const auto same = std::ranges::find_if(rewards, [=](const auto& reward) { return reward->type == kind; });
    if (same == rewards.end())
        rewards.push_back(make<RewardItem>(kind, amount));
    else
        (*same)->addToGoldAmount(amount);
}

void AbstractRoom::addGoldReward(int amount) { addGold(RewardType::GOLD, amount); }
void AbstractRoom::addStolenGoldReward(int amount) { addGold(RewardType::STOLEN_GOLD, amount); }

// ---- things

void AbstractRoom::addRelicReward(RelicTier tier) { addGivenRelicReward(AbstractDungeon::takeRelic(tier)); }
void AbstractRoom::addFilteredRelicReward(RelicTier tier) {
    addGivenRelicReward(AbstractDungeon::takeRelicForReward(tier));
}
void AbstractRoom::addGivenRelicReward(Ref<AbstractRelic> relic) {
    rewards.push_back(make<RewardItem>(relic));
}
void AbstractRoom::addPotionReward(Ref<AbstractPotion> potion) {
    rewards.push_back(make<RewardItem>(potion));
}

void AbstractRoom::addCardReward() { addCardRewardItem(make<RewardItem>()); }
void AbstractRoom::addCardRewardItem(Ref<RewardItem> reward) {
    if (!reward->cards.empty()) rewards.push_back(std::move(reward));
}

void AbstractRoom::addEmeraldKeyReward() {
    rewards.push_back(make<RewardItem>(nullptr, RewardType::EMERALD_KEY));
}
void AbstractRoom::addSapphireKeyReward(RewardItem* linked) {
    rewards.push_back(make<RewardItem>(linked, RewardType::SAPPHIRE_KEY));
}

void AbstractRoom::removeFirstRelicReward() {
    const auto isRelic = [](const auto& reward) { return reward->type == RewardType::RELIC; };
    const auto first = std::ranges::find_if(rewards, isRelic);
    if (first == rewards.end()) return;
    const RewardItem* const key = (*first)->linkedReward;
    rewards.erase(first);
    std::erase(rewards, key);
}

// Each fight without a potion makes the next potion likelier.
void AbstractRoom::rollPotionDrop() {
    int chance = 0;
    if (is<EventRoom>() || is<MonsterRoomElite>() || (is<MonsterRoom>() && !monsters->allEscaped()))
        chance = 40 + potionChanceBonus;
    if (AbstractDungeon::player->holdsRelic("White Beast Statue")) chance = 100;
    if (rewards.size() >= 4) chance = 0;
    logRun("POTION CHANCE: {}", chance);
    if (AbstractDungeon::potionRng->random(0, 99) >= chance) {
        potionChanceBonus += 10;
        return;
    }
    CurrentRun::metricData->potions_floor_spawned.push_back(AbstractDungeon::floorNum);
    addPotionReward(AbstractDungeon::rollPotion());
    potionChanceBonus -= 10;
}

// ---- the rarity of cards

CardRarity AbstractRoom::cardRarityForAdjusted(int roll, bool applyRelics) {
    using Adjust = int (AbstractRelic::*)(int);
    const auto& relics = AbstractDungeon::player->relics;
    const auto adjusted = [&](int chance, Adjust adjust) {
        if (applyRelics) walk(relics, [&](AbstractRelic& relic) { chance = (relic.*adjust)(chance); });
        return chance;
    };
    // The relics that raised the chance glow.
    const auto thank = [&](int base, Adjust adjust) {
        walk(relics, [&](AbstractRelic& relic) {
            if ((relic.*adjust)(base) > base) relic.startLongGlow();
        });
    };
    constexpr Adjust RARE = &AbstractRelic::adjustRareCardChance,
                     UNCOMMON = &AbstractRelic::adjustUncommonCardChance;

    const int rare = adjusted(baseRareChance, RARE), uncommon = adjusted(baseUncommonChance, UNCOMMON);
    if (roll < rare) {
        if (roll >= baseRareChance) thank(baseRareChance, RARE);
        return CardRarity::RARE;
    }
    if (roll >= rare + uncommon) return CardRarity::COMMON;
    if (roll >= baseRareChance + baseUncommonChance) thank(baseUncommonChance, UNCOMMON);
    return CardRarity::UNCOMMON;
}

} // namespace quillmarn
