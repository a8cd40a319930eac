// Which event a "?" room holds. One that was drawn does not come again.
#include <algorithm>

#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/Prefs.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventHelper.h"
#include "game/run/map/MapRoomNode.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

bool isEligible(const std::string& id) {
    const AbstractPlayer& player = *Dungeon::player;
    const bool inFirst = Dungeon::actId == "Vadidova", inSecond = Dungeon::actId == "DurAriv",
               inThird = Dungeon::actId == "VerOvidev";
    const std::pair<const char*, bool> conditions[] = {
        {"Dead Adventurer", Dungeon::floorNum >= 7},
        {"Mushrooms", Dungeon::floorNum >= 7},
        {"The Moai Head", player.holdsRelic("Golden Idol") || player.currentHp <= player.maxHp / 2},
        {"The Cleric", player.gold >= 35},
        {"Beggar", player.gold >= 75},
        {"Colosseum", Dungeon::currMapNode && Dungeon::currMapNode->y > std::ssize(Dungeon::actMap) / 2},
        {"SecretPortal", inThird && CurrentRun::playtime >= 800},
        {"Designer", (inSecond || inThird) && player.gold >= 75},
        {"Duplicator", inSecond || inThird},
        {"The Joust", inSecond && player.gold >= 50},
        {"The Woman in Blue", player.gold >= 50},
        {"Fountain of Cleansing", player.hasRemovableCurse()},
        {"FaceTrader", inFirst || inSecond},
        {"Knowing Skull", inSecond && player.currentHp >= 13},
        {"N'loth", inSecond && player.relics.size() >= 2}};
    return std::ranges::none_of(conditions, [&](const auto& it) { return id == it.first && !it.second; });
}

// Empty, and nothing is drawn, when none of them may come now.
std::string takeOneOf(std::initializer_list<Dungeon::Ids*> lists, Random& stream) {
    Dungeon::Ids candidates;
    for (const Dungeon::Ids* list : lists)
        std::ranges::copy_if(*list, std::back_inserter(candidates), isEligible);
    if (candidates.empty()) return {};
    const std::string id = candidates[size_t(stream.random(int(candidates.size()) - 1))];
    for (Dungeon::Ids* list : lists) std::erase(*list, id);
    logRun("Removed event: {} from pool.", id);
    return id;
}

bool isNoteForYourselfAvailable() {
    const auto answer = [](bool isAvailable, const char* reason) {
        logRun("Note For Yourself is {} {}", isAvailable ? "enabled" : "disabled", reason);
        return isAvailable;
    };
    const int level = Dungeon::ascensionLevel;
    if (Settings::isDailyRun) return answer(false, "due to Daily Run");
    if (level > 14) return answer(false, "beyond Ascension 15+");
    if (level == 0) return answer(true, "due to No Ascension");
    if (level < Dungeon::player->characterPrefs()->readIntOr("ASCENSION_LEVEL", 0))
        return answer(true, "as it's less than Highest Unlocked Ascension");
    return answer(false, "as requirements aren't met");
}

} // namespace

void AbstractDungeon::fillSpecialEventList() {
    specialOneTimeEventList = {
        "Accursed Blacksmith",   "Bonfire Elementals", "Designer",    "Duplicator",       "FaceTrader",
        "Fountain of Cleansing", "Knowing Skull",      "Lab",         "N'loth",           "NoteForYourself",
        "SecretPortal",          "The Joust",          "WeMeetAgain", "The Woman in Blue"};
    if (!isNoteForYourselfAvailable()) std::erase(specialOneTimeEventList, "NoteForYourself");
}

std::string AbstractDungeon::drawEventId(Random& stream) {
    const bool isShrineFirst = stream.random(1.0f) < shrineChance;
    std::string id;
    if (!isShrineFirst) id = takeOneOf({&eventList}, stream);
    if (id.empty()) id = takeOneOf({&shrineList, &specialOneTimeEventList}, stream);
    if (id.empty()) id = takeOneOf({&eventList}, stream);
    if (id.empty()) logRun("No events or shrines left");
    return id;
}

Ref<AbstractEvent> AbstractDungeon::drawEventForRoom(Random& stream) {
    const std::string id = drawEventId(stream);
    return id.empty() ? nullptr : EventHelper::eventById(id);
}

} // namespace quillmarn
