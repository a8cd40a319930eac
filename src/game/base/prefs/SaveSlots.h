#pragma once
// Which files belong to which of the three save slots.
#include <memory>
#include <string>
#include <string_view>

#include "game/base/prefs/Prefs.h"

namespace quillmarn {

struct SaveSlots {
    // The slot's own name for a file or a key: "KDRPlayer" in slot 0, "1_KDRPlayer" in slot 1.
    static std::string slotFileName(std::string_view name, int slot);
    // The store of that name in the current slot; never null. `deleteSaveSlot` has to know each name, and
    // SaveBundle::getSyncedFiles those that other devices get.
    static std::shared_ptr<Prefs> getPrefs(std::string_view name);
    // Deletes everything of the slot, and its entries in `slots`, which is Services::saveSlotPrefs. Returns
    // whether another slot became the default, whose profile has to be loaded.
    static bool deleteSaveSlot(int slot, Prefs& slots);
};

} // namespace quillmarn
