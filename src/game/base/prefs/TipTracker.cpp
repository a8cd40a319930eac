#include "game/base/prefs/TipTracker.h"

#include <fmt/format.h>

#include "compat/LogManager.h"
#include "game/base/prefs/SaveSlots.h"

namespace quillmarn {

namespace {

constexpr const char *OPENING_TIPS[] = {"ZERE_SKIP", "ZERE_INTRO"},
                     *TUTORIAL_TIPS[] = {"BLOCK TIP",  "CARD_REWARD_TIP", "COMBAT_TIP", "ENERGY_USE_TIP",
                                         "INTENT_TIP", "M_POWER_TIP",     "NO_FTUE",    "POTION_TIP",
                                         "POWER_TIP",  "RELIC_TIP",       "SHUFFLE_TIP"};

std::shared_ptr<Prefs> openStore;

Prefs& store() {
    if (!openStore) openStore = SaveSlots::getPrefs("KDRTips");
    return *openStore;
}

void mark(std::string_view key, bool retired) {
    compat::LogManager::obtainLogger().logInfo(
        fmt::format("{} {}", key, retired ? "will never be shown again!" : "is reactivated"));
    store().writeBool(key, retired);
    store().save();
}

} // namespace

void TipTracker::readTipFlags() {
    openStore = nullptr;
    shuffleCount = intentCount = 0;
    energyUseCount = isRetired("ENERGY_USE_TIP") ? 9 : 0;
    relicTipCount = isRetired("RELIC_TIP") ? 99 : 0;
}

bool TipTracker::isRetired(std::string_view key) { return store().readBoolOr(key, false); }
void TipTracker::retireTip(std::string_view key) { mark(key, true); }
void TipTracker::reactivateTip(std::string_view key) { mark(key, false); }

void TipTracker::retireEveryTip() {
    for (const char* key : TUTORIAL_TIPS) mark(key, true);
}

void TipTracker::refreshEveryTip() {
    for (const char* key : OPENING_TIPS) mark(key, false);
    for (const char* key : TUTORIAL_TIPS) mark(key, false);
}

} // namespace quillmarn
