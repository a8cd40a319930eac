// What a new player does not have yet, and how runs earn it.
#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "compat/LogManager.h"
#include "game/base/core/Settings.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/unlock/AbstractUnlock.h"
#include "game/run/unlock/UnlockStores.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

using Tracker = UnlockTracker;
using Bundle = std::array<const char*, Tracker::ITEMS_PER_LEVEL>;
using enum PlayerClass;

// The levels unlock cards and relics in turn, cards first: those that need the most explaining.
constexpr struct {
    PlayerClass playerClass;
    const char* key;
    Bundle bundles[Tracker::LEVELS];
} CLIMBERS[] = {{ZEZAZUZI,
                 "",
                 {{"Rampage", "Dual Wield", "Evolve"},
                  {"Self Forming Clay", "Magic Flower", "Dead Branch"},
                  {"Searing Blow", "Exhume", "Rupture"},
                  {"Blue Candle", "Charon's Ashes", "Du-Vu Doll"},
                  {"Fiend Fire", "Sentinel", "Corruption"}}},
                {THE_SILENT,
                 "Vod Izuzav",
                 {{"Endless Agony", "Setup", "Well Laid Plans"},
                  {"Ninja Scroll", "Tingsha", "The Specimen"},
                  {"Masterful Stab", "Tactician", "Doppelganger"},
                  {"InkBottle", "Tough Bandages", "Gambling Chip"},
                  {"Grand Finale", "Night Terror", "Tools of the Trade"}}},
                {DEFECT,
                 "Vazadi",
                 {{"Scrape", "Recycle", "Loop"},
                  {"Cables", "Symbiotic Virus", "Emotion Chip"},
                  {"Thunder Strike", "Fission", "Static Discharge"},
                  {"Mummified Hand", "Sundial", "Incense Burner"},
                  {"Genetic Algorithm", "Amplify", "Biased Cognition"}}},
                {WATCHER,
                 "Vuzudiz",
                 {{"SandsOfTime", "Meditate", "Study"},
                  {"TeardropLocket", "Yang", "CloakClasp"},
                  {"Weave", "ConjureBlade", "Establishment"},
                  {"Darkstone Periapt", "GoldenEye", "Pocketwatch"},
                  {"TalkToTheHand", "Blasphemy", "Omniscience"}}}};

enum State { LOCKED, EARNED, PERMANENT }; // what is earned is permanent once the player has seen it
constexpr int COST_PER_LEVEL = 400, MOST_POINTS = 1'000'000;

const Bundle& bundleOf(PlayerClass owner, int level) { return CLIMBERS[int(owner)].bundles[level - 1]; }
bool holdsRelics(int level) { return level % 2 == 0; }
bool isEarned(std::string_view key) { return stores.unlocks.has(key); }

int readProgress(PlayerClass owner, const char* what, int fallback, int least, int most) {
    return std::clamp(stores.progress.open().readIntOr(nameOf(owner) + std::string(what), fallback), least,
                      most);
}
void writeProgress(PlayerClass owner, const char* what, int value) {
    stores.progress.write(nameOf(owner) + std::string(what), value);
}

} // namespace

// ---- what is locked

std::string_view Tracker::keyOf(PlayerClass playerClass) { return CLIMBERS[int(playerClass)].key; }

std::vector<std::string_view> Tracker::lockableKeys() {
    std::vector<std::string_view> keys;
    for (const auto& climber : CLIMBERS) {
        if (*climber.key) keys.emplace_back(climber.key);
        for (const Bundle& bundle : climber.bundles) keys.insert(keys.end(), bundle.begin(), bundle.end());
    }
    return keys;
}

void Tracker::rebuildLockedLists() {
    stores.locked.clear();
    if (Settings::isAlpha) return;
    for (const std::string_view key : lockableKeys())
        if (!isEarned(key)) stores.locked.insert(key);
}

bool Tracker::isLocked(std::string_view key) { return stores.locked.contains(key); }

int Tracker::unlockedItemCount(PlayerClass owner) {
    int count = 0;
    for (const Bundle& bundle : CLIMBERS[int(owner)].bundles)
        count += int(std::ranges::count_if(bundle, isEarned));
    return count;
}

// ---- unlocking

void Tracker::forceUnlock(std::string_view key) {
    stores.unlocks.write(key, PERMANENT);
    stores.locked.erase(key);
}

void Tracker::promoteUnlock(std::string_view key) {
    if (stores.unlocks.open().readIntOr(key, LOCKED) != EARNED) return;
    forceUnlock(key);
    compat::LogManager::obtainLogger().logInfo(fmt::format("Hard Unlock: {}", key));
}

void Tracker::unlockCardNow(std::string_view id) {
    noteCardSeen(id);
    forceUnlock(id);
}

void Tracker::applyMissedUnlocks() {
    for (const auto& climber : CLIMBERS)
        for (int level = storedUnlockLevel(climber.playerClass); level > 0; --level)
            for (const char* key : bundleOf(climber.playerClass, level))
                if (!isEarned(key)) forceUnlock(key);
}

// ---- progress

int Tracker::storedUnlockLevel(PlayerClass owner) { return readProgress(owner, "UnlockLevel", 0, 0, LEVELS); }
int Tracker::storedProgress(PlayerClass owner) { return readProgress(owner, "Progress", 0, 0, MOST_POINTS); }
int Tracker::storedUnlockCost(PlayerClass owner) {
    return readProgress(owner, "CurrentCost", COST_PER_LEVEL * (storedUnlockLevel(owner) + 1), 1,
                        MOST_POINTS);
}

Unlocks Tracker::unlocksForLevel(PlayerClass owner, int level) {
    Unlocks bundle;
    for (const char* id : bundleOf(owner, level)) {
        if (holdsRelics(level))
            bundle.push_back(make<AbstractUnlock>(*RelicLibrary::relicById(id)));
        else if (const AbstractCard* card = CardLibrary::cardById(id))
            bundle.push_back(make<AbstractUnlock>(*card));
    }
    return bundle;
}

UnlockGain Tracker::addRunScore(PlayerClass owner, int score) {
    UnlockGain gain;
    const auto newcomer = std::ranges::find_if(
        CLIMBERS, [](const auto& climber) { return isLocked(climber.key) && !isEarned(climber.key); });
    if (newcomer != std::end(CLIMBERS)) {
        stores.unlocks.write(newcomer->key, EARNED);
        gain.climber = make<AbstractUnlock>(newcomer->playerClass);
    }

    const int level = storedUnlockLevel(owner) + 1;
    if (level > LEVELS) return gain;
    gain.before = storedProgress(owner);
    gain.after = gain.before + std::clamp(score, 0, MOST_POINTS);
    gain.cost = storedUnlockCost(owner);
    writeProgress(owner, "Progress", gain.after - (gain.after < gain.cost ? 0 : gain.cost));
    if (gain.after < gain.cost) return gain;

    writeProgress(owner, "UnlockLevel", level);
    writeProgress(owner, "CurrentCost", COST_PER_LEVEL * (level + 1));
    for (const char* key : bundleOf(owner, level)) stores.unlocks.write(key, EARNED);
    gain.bundle = unlocksForLevel(owner, level);
    if (level < LEVELS) gain.nextCost = storedUnlockCost(owner);
    return gain;
}

} // namespace quillmarn
