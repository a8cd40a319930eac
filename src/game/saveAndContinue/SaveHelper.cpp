#include "game/saveAndContinue/SaveHelper.h"

#include <fmt/format.h>

#include "game/core/QuillmarnGame.h"
#include "game/saveAndContinue/AsyncSaver.h"
#include "platform/compat/LogManager.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

using compat::LogManager;
using platform::ConsoleSave;

std::string SaveHelper::slotFileName(std::string_view name, int slot) {
    return slot == 1 || slot == 2 ? fmt::format("{}_{}", slot, name) : std::string(name);
}

std::shared_ptr<Prefs> SaveHelper::getPrefs(std::string_view name) {
    const auto logger = LogManager::obtainLogger();
    const bool isShared = name == "KDRGeneral" || name == "KDRSaveSlots"; // by all slots
    auto prefs = std::make_shared<Prefs>();
    prefs->filepath = "preferences/" + slotFileName(name, isShared ? 0 : QuillmarnGame::saveSlot);
    const std::string path = ConsoleSave::documentsRoot() + prefs->filepath;
    try {
        const std::optional<std::string> text = ConsoleSave::readFileText(path);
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
        prefs->save(); // what could be read of it
        AsyncSaver::flush();
    } catch (const std::exception& error) {
        logger.logErrorWithCause("Corrupt Pref file: ", error);
        prefs->isUnreadable = true; // perhaps it can be read next time
    }
    return prefs;
}

} // namespace quillmarn
