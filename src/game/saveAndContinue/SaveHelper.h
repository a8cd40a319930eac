#pragma once
// Which files belong to which of the three save slots, and when the run may be saved.
#include <memory>
#include <string>
#include <string_view>

#include "game/saveAndContinue/Prefs.h"
#include "game/saveAndContinue/SaveFile.h"

namespace quillmarn {

struct SaveHelper {
    // "KDRPlayer" in slot 0, "1_KDRPlayer" in slot 1. Also for keys that each slot has.
    static std::string slotFileName(std::string_view name, int slot);
    static std::shared_ptr<Prefs> getPrefs(std::string_view name); // of the current slot; never null
    // Everything of the slot, and its entries in QuillmarnGame::saveSlotPrefs. Answers whether another slot
    // became the default, whose profile has to be loaded.
    static bool deleteSaveSlot(int slot, Prefs& slots);

    static void saveIfAppropriate(SaveFile::SaveType type);
    static bool shouldSave();
    static bool shouldDeleteSave();
};

} // namespace quillmarn
