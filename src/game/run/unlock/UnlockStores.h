#pragma once
// What the sources of UnlockTracker share.
#include <memory>
#include <set>
#include <string_view>

#include "game/base/prefs/SaveSlots.h"

namespace quillmarn {

struct UnlockStores {
    // Preferences that are opened when first asked for, so that a test of a fight needs no profile.
    struct Store {
        const char* name;
        std::shared_ptr<Prefs> prefs = nullptr;

        Prefs& open() {
            if (!prefs) prefs = SaveSlots::getPrefs(name);
            return *prefs;
        }
        bool has(std::string_view key) { return open().readIntOr(key, 0) != 0; }
        void write(std::string_view key, int value) {
            if (open().readIntOr(key, 0) == value) return;
            open().writeInt(key, value);
            open().save();
        }
        void writeSwitch(std::string_view key, bool isOn) {
            open().writeBool(key, isOn);
            open().save();
        }
    };

    Store achievements{"KDRAchievements"}, unlocks{"KDRUnlocks"}, progress{"KDRUnlockProgress"},
        seenCards{"KDRSeenCards"}, seenRelics{"KDRSeenRelics"}, seenBosses{"KDRSeenBosses"},
        oldArt{"KDRBetaCardPreference"};
    std::set<std::string_view> locked;
};

inline UnlockStores stores;

} // namespace quillmarn
