#pragma once
// When the run may be saved.
#include "game/base/prefs/SaveSlots.h"
#include "game/run/saveAndContinue/SaveFile.h"

namespace quillmarn {

struct SaveHelper : SaveSlots {
    static void saveIfAppropriate(SaveFile::SaveType type);
    static bool shouldSave();
    static bool shouldDeleteSave();
};

} // namespace quillmarn
