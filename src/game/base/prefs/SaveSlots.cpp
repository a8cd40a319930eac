#include "game/base/prefs/SaveSlots.h"

#include <fmt/format.h>

#include "compat/Json.h"
#include "compat/LogManager.h"
#include "game/base/core/Services.h"
#include "game/base/core/Types.h"
#include "game/base/prefs/AsyncSaver.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

using compat::LogManager;
using platform::ConsoleSave;

std::string SaveSlots::slotFileName(std::string_view name, int slot) {
    return slot == 1 || slot == 2 ? fmt::format("{}_{}", slot, name) : std::string(name);
}

std::shared_ptr<Prefs> SaveSlots::getPrefs(std::string_view name) {
    const auto logger = LogManager::obtainLogger();
    const bool isShared = name == "KDRGeneral" || name == "KDRSaveSlots"; // by all slots
    auto prefs = std::make_shared<Prefs>();
    prefs->filepath = "preferences/" + slotFileName(name, isShared ? 0 : Services::saveSlot);
    const std::string path = ConsoleSave::documentsRoot() + prefs->filepath;
    try {
        const std::optional<std::string> text = ConsoleSave::readFileText(path);
        // A missing file is not made: an empty store would look like progress that the cloud lacks.
        if (!text) return prefs;
        if (text->empty()) {
            logger.logError(fmt::format("Empty Pref file: name={}, filepath={}", name, prefs->filepath));
            return prefs;
        }
        bool damaged = false;
        readJson(compat::JSONParser::recover(*text, damaged), prefs->data);
        if (!damaged) {
            ConsoleSave::cacheFileIfAbsent(path, *text);
            return prefs;
        }
        logger.logError("Corrupt Pref file: " + prefs->filepath);
        ConsoleSave::setAside(path);
        prefs->save(); // keeps what could be read of the damaged file
        AsyncSaver::flush();
    } catch (const std::exception& error) {
        logger.logErrorWithCause("Corrupt Pref file: ", error);
        prefs->isUnreadable = true; // nothing is saved over the file: perhaps it can be read next time
    }
    return prefs;
}

bool SaveSlots::deleteSaveSlot(int slot, Prefs& slots) {
    const auto logger = LogManager::obtainLogger();
    const auto remove = [&](std::string_view folder, std::string name) {
        const std::string path = fmt::format("{}/{}", folder, slotFileName(name, slot));
        const std::string place = ConsoleSave::documentsRoot() + path;
        logger.logInfo("Deleting " + path);
        AsyncSaver::cancel(place);
        const bool isGone =
            name.ends_with('/') ? ConsoleSave::deleteDirectory(place) : ConsoleSave::deleteFile(place);
        if (isGone) logger.logInfo(path + " deleted.");
    };
    for (const char* name :
         {"KDRDataVagabond", "KDRDataVodIzuzav", "KDRDataDefect", "KDRDataWatcher", "KDRAchievements",
          "KDRDaily", "KDRSeenBosses", "KDRSeenCards", "KDRBetaCardPreference", "KDRSeenRelics",
          "KDRUnlockProgress", "KDRUnlocks", "KDRGameplaySettings", "KDRInputSettings_Controller",
          "KDRInputSettings", "KDRSound", "KDRPlayer", "KDRTips"}) {
        remove("preferences", name);
    }
    for (const PlayerClass climber : ALL_CLIMBERS) {
        remove("runs", nameOf(climber) + std::string("/"));
        remove("saves", nameOf(climber) + std::string(".autosave"));
    }
    remove("runs", "DAILY/");

    slots.writeString(slotFileName("PROFILE_NAME", slot), "");
    slots.writeFloat(slotFileName("COMPLETION", slot), 0);
    slots.writeInt(slotFileName("PLAYTIME", slot), 0);
    const auto isEmpty = [&](int index) {
        return slots.readString(slotFileName("PROFILE_NAME", index)).empty();
    };
    bool hasNewDefault = false;
    const int current = slots.readIntOr("DEFAULT_SLOT", Services::saveSlot); // the next start's slot
    if (current == -1 || isEmpty(current)) {
        int next = 0;
        while (next < 3 && isEmpty(next)) ++next;
        hasNewDefault = next < 3;
        logger.logInfo(hasNewDefault ? fmt::format("Current slot deleted, DEFAULT_SLOT is now {}", next)
                                     : "All slots deleted, DEFAULT_SLOT is now -1");
        slots.writeInt("DEFAULT_SLOT", hasNewDefault ? next : -1);
    }
    slots.save();
    return hasNewDefault;
}

} // namespace quillmarn
