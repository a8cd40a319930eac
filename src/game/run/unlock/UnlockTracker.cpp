#include "game/run/unlock/UnlockTracker.h"

#include <fmt/format.h>

#include "compat/LogManager.h"
#include "game/base/core/Settings.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/saveAndContinue/SaveHelper.h"

namespace quillmarn {

namespace {

// Opened when first asked, so that a fight of a test needs no profile.
struct Store {
    const char* const name;
    std::shared_ptr<Prefs> prefs = nullptr;

    Prefs& open() {
        if (!prefs) prefs = SaveHelper::getPrefs(name);
        return *prefs;
    }
    bool has(std::string_view id) { return open().readIntOr(id, 0) != 0; }
    void note(std::string_view id) {
        if (has(id)) return;
        open().writeInt(id, 1);
        open().save();
    }
};

Store achievements{"KDRAchievements"}, seenCards{"KDRSeenCards"}, seenRelics{"KDRSeenRelics"},
    seenBosses{"KDRSeenBosses"}, oldArt{"KDRBetaCardPreference"};

} // namespace

void UnlockTracker::loadPreferenceStores() {
    for (Store* store : {&achievements, &seenCards, &seenRelics, &seenBosses, &oldArt})
        store->prefs = nullptr;
}

static void unlock(std::string_view key) {
    if (UnlockTracker::hasAchievement(key)) return;
    achievements.open().writeBool(key, true);
    achievements.open().save();
    compat::LogManager::obtainLogger().logInfo(fmt::format("Achievement Unlocked: {}", key));
}

void UnlockTracker::grantAchievement(std::string_view key) {
    if (Settings::isStandardRun()) unlock(key);
}

void UnlockTracker::unlockLuckyDay() { unlock("LUCKY_DAY"); }

bool UnlockTracker::hasAchievement(std::string_view key) {
    return achievements.open().readBoolOr(key, false);
}

bool UnlockTracker::checkAscensionAchievements(const AbstractPlayer& player) {
    const Prefs& prefs = *player.characterPrefs();
    if (prefs.readIntOr("WIN_COUNT", 0) < 1) return false;
    grantAchievement("ASCEND_0");
    if (prefs.readIntOr("ASCENSION_LEVEL", 0) > 10) grantAchievement("ASCEND_10");
    // TODO(StatsScreen): "ASCEND_20", once it is stored that the last level was won
    return true;
}

void UnlockTracker::noteCardSeen(std::string_view id) { seenCards.note(id); }
void UnlockTracker::noteRelicSeen(std::string_view id) { seenRelics.note(id); }
void UnlockTracker::noteBossSeen(std::string_view key) { seenBosses.note(key); }
bool UnlockTracker::cardWasSeen(std::string_view id) { return seenCards.has(id); }
bool UnlockTracker::prefersOldArt(std::string_view cardId) { return oldArt.open().readBoolOr(cardId, false); }
void UnlockTracker::preferOldArt(std::string_view cardId, bool isPreferred) {
    oldArt.open().writeBool(cardId, isPreferred);
    oldArt.open().save();
}

bool UnlockTracker::relicWasSeen(std::string_view id) { return seenRelics.has(id); }
bool UnlockTracker::bossWasSeen(std::string_view key) { return seenBosses.has(key); }

} // namespace quillmarn
