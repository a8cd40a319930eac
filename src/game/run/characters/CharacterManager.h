#pragma once
// Keeps one player object for each of the four characters, as long as the game runs.
#include <memory>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct CharStat;
struct SaveFile;

class CharacterManager {
public:
    CharacterManager();
    ~CharacterManager();

    void saveSlotChanged(); // takes the new slot's player name and preferences
    AbstractPlayer* getCharacter(PlayerClass playerClass) const; // null, and logged, for NONE
    AbstractPlayer* setChosenCharacter(PlayerClass playerClass); // becomes the run's player
    AbstractPlayer* recreateCharacter(PlayerClass playerClass);  // as new, for a new run
    AbstractPlayer& randomCharacter(Random& stream) const;
    AbstractPlayer* characterWithSave() const;            // the first with a saved run, or null
    std::unique_ptr<SaveFile> savedRunThatCounts() const; // null unless the statistics will count it
    bool anySaveFileExists() const { return characterWithSave() != nullptr; }
    AbstractPlayer* loadSavedCharacter(); // becomes the run's player; null without a saved run
    void refreshAllCharStats();
    std::vector<CharStat> allCharStats(); // read anew from the preferences
    std::vector<std::shared_ptr<Prefs>> allCharacterPrefs() const;
    const std::vector<Ref<AbstractPlayer>>& allCharacters() const { return masterList; }

private:
    std::vector<Ref<AbstractPlayer>> masterList; // in the order of PlayerClass
};

} // namespace quillmarn
