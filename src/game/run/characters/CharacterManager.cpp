#include "game/run/characters/CharacterManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

CharacterManager::CharacterManager() {
    for (const PlayerClass playerClass : ALL_CLIMBERS)
        masterList.push_back(createCharacter(playerClass, Services::playerName));
}

CharacterManager::~CharacterManager() = default;

void CharacterManager::saveSlotChanged() {
    for (const auto& character : masterList) {
        character->name = Services::playerName;
        character->closePrefs();
    }
}

AbstractPlayer* CharacterManager::getCharacter(PlayerClass playerClass) const {
    if (playerClass != PlayerClass::NONE) return masterList[size_t(playerClass)].get();
    compat::LogManager::obtainLogger().logError(
        fmt::format("The character {} does not exist in the CharacterManager's master character list",
                    nameOf(playerClass)));
    return nullptr;
}

AbstractPlayer* CharacterManager::setChosenCharacter(PlayerClass playerClass) {
    AbstractPlayer* const character = getCharacter(playerClass);
    if (character) AbstractDungeon::setPlayer(character);
    return character;
}

AbstractPlayer* CharacterManager::recreateCharacter(PlayerClass playerClass) {
    if (playerClass == PlayerClass::NONE) return nullptr;
    Ref<AbstractPlayer>& character = masterList[size_t(playerClass)];
    character->disposeAssets();
    character = createCharacter(playerClass, character->name);
    compat::LogManager::obtainLogger().logInfo(fmt::format("Successfully recreated {}", nameOf(playerClass)));
    return character.get();
}

AbstractPlayer& CharacterManager::randomCharacter(Random& stream) const {
    return *masterList[size_t(stream.random(int(masterList.size()) - 1))];
}

void CharacterManager::refreshAllCharStats() {
    for (const auto& character : masterList) character->createStats();
}

std::vector<CharStat> CharacterManager::allCharStats() {
    refreshAllCharStats();
    std::vector<CharStat> stats;
    for (const auto& character : masterList) stats.push_back(character->statsRecord());
    return stats;
}

std::vector<std::shared_ptr<Prefs>> CharacterManager::allCharacterPrefs() const {
    std::vector<std::shared_ptr<Prefs>> stores;
    for (const auto& character : masterList) stores.push_back(character->characterPrefs());
    return stores;
}

AbstractPlayer* CharacterManager::characterWithSave() const {
    const auto hasSave = [](const auto& character) {
        return SaveAndContinue::saveExistsAndIsValid(character->chosenClass);
    };
    const auto place = std::ranges::find_if(masterList, hasSave);
    return place == masterList.end() ? nullptr : place->get();
}

std::unique_ptr<SaveFile> CharacterManager::savedRunThatCounts() const {
    const AbstractPlayer* const character = characterWithSave();
    auto run = character ? SaveAndContinue::loadSaveFile(character->chosenClass) : nullptr;
    return run && run->counts() ? std::move(run) : nullptr;
}

AbstractPlayer* CharacterManager::loadSavedCharacter() {
    AbstractPlayer* const character = characterWithSave();
    if (character)
        AbstractDungeon::setPlayer(character);
    else
        compat::LogManager::obtainLogger().logInfo("No character save file was found!");
    return character;
}

} // namespace quillmarn
