#include "game/run/unlock/UnlockTracker.h"

#include <fmt/format.h>

#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/run/CurrentRun.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/unlock/AchievementNotice.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockStores.h"

namespace quillmarn {

namespace {

// clang-format off
constexpr const char* ACHIEVEMENTS[] = { // as the statistics list them
    "GUARDIAN", "GHOST_GUARDIAN", "SLIME_BOSS", "AUTOMATON", "COLLECTOR", "CHAMP", "CROW", "SHAPES", "TIME_EATER",
    "RUBY", "EMERALD", "SAPPHIRE", "AMETHYST", "RUBY_PLUS", "EMERALD_PLUS", "SAPPHIRE_PLUS", "AMETHYST_PLUS",
    "THE_ENDING", "ASCEND_0", "ASCEND_10", "ASCEND_20", "LUCKY_DAY", "SPEED_CLIMBER", "MINIMALIST", "COMMON_SENSE",
    "ONE_RELIC", "PERFECT", "YOU_ARE_NOTHING", "SHRUG_IT_OFF", "COME_AT_ME", "PURITY", "THE_PACT", "ADRENALINE",
    "POWERFUL", "JAXXED", "IMPERVIOUS", "BARRICADED", "INFINITY", "NINJA", "CATALYST", "PLAGUE", "FOCUSED", "NEON",
    "TRANSIENT", "DONUT"};
// clang-format on

void unlock(std::string_view key) {
    if (UnlockTracker::hasAchievement(key)) return;
    stores.achievements.writeSwitch(key, true);
    compat::LogManager::obtainLogger().logInfo(fmt::format("Achievement Unlocked: {}", key));
    AchievementNotice::tellOf(key);
}

float shareOf(const auto& all, auto isDone) {
    return std::empty(all) ? 1 : float(std::ranges::count_if(all, isDone)) / float(std::size(all));
}

} // namespace

void UnlockTracker::loadPreferenceStores() {
    stores = {};
    AchievementNotice::keys.clear();
}

// ---- achievements

std::span<const char* const> UnlockTracker::allAchievements() { return ACHIEVEMENTS; }

void UnlockTracker::grantAchievement(std::string_view key) {
    if (Settings::isStandardRun() && !Settings::isModded) unlock(key);
}

void UnlockTracker::unlockLuckyDay() { unlock("LUCKY_DAY"); }

bool UnlockTracker::hasAchievement(std::string_view key) {
    return stores.achievements.open().readBoolOr(key, false);
}

bool UnlockTracker::checkAscensionAchievements(const AbstractPlayer& player) {
    const Prefs& prefs = *player.characterPrefs();
    if (prefs.readIntOr("WIN_COUNT", 0) < 1) return false;
    grantAchievement("ASCEND_0");
    if (prefs.readIntOr("ASCENSION_LEVEL", 0) > 10) grantAchievement("ASCEND_10");
    return true;
}

// ---- what was seen

void UnlockTracker::noteCardSeen(std::string_view id) {
    AbstractCard* const card = CardLibrary::cardById(id);
    if (!card) return;
    card->isSeen = true;
    stores.seenCards.write(id, 1);
}

void UnlockTracker::noteRelicSeen(std::string_view id) {
    if (!RelicLibrary::isRelicId(id)) return;
    RelicLibrary::seenCount += !relicWasSeen(id);
    RelicLibrary::relicById(id)->seen = true;
    stores.seenRelics.write(id, 1);
}

void UnlockTracker::noteBossSeen(std::string_view key) { stores.seenBosses.write(key, 1); }
bool UnlockTracker::cardWasSeen(std::string_view id) { return stores.seenCards.has(id); }
bool UnlockTracker::relicWasSeen(std::string_view id) { return stores.seenRelics.has(id); }
bool UnlockTracker::bossWasSeen(std::string_view key) { return stores.seenBosses.has(key); }

bool UnlockTracker::prefersOldArt(std::string_view cardId) {
    return stores.oldArt.open().readBoolOr(cardId, false);
}
void UnlockTracker::preferOldArt(std::string_view cardId, bool isPreferred) {
    stores.oldArt.writeSwitch(cardId, isPreferred);
}

// ---- the save slot at a glance

float UnlockTracker::completionPercent() {
    const std::vector<CharStat> climbers = CurrentRun::characterManager->allCharStats();
    const CharStat all(climbers);
    float ascension = 0;
    for (const CharStat& climber : climbers)
        ascension += float(climber.ascension) / HIGHEST_ASCENSION / float(climbers.size());
    RelicList relics = RelicLibrary::relicsOf(PlayerClass::NONE);
    for (const PlayerClass owner : ALL_CLIMBERS)
        std::ranges::copy(RelicLibrary::relicsOf(owner), std::back_inserter(relics));

    return 30 * shareOf(lockableKeys(), [](std::string_view key) { return stores.unlocks.has(key); }) +
           25 * shareOf(ACHIEVEMENTS, hasAchievement) + 35 * float(all.seenCards) / float(all.allCards) +
           5 * shareOf(relics, [](const auto& relic) { return relicWasSeen(relic->relicId); }) +
           5 * ascension;
}

int64_t UnlockTracker::totalPlaySeconds() { return StatsCounters::allStats().playSeconds; }

} // namespace quillmarn
