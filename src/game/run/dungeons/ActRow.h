#pragma once
// What sets an act apart. A new one is a row and a class that passes it on, in content/acts, its id below,
// and a line in QuillmarnGame::createDungeonForAct:
//
//     const ActRow DUR_ARIV{.id = "DurAriv", .next = "VerOvidev", .fade = 0x0A1E1EFF, .mapSeedFactor = 100,
//                           .scene = ..., .weak = {{"Chosen", 2}, ...}, .events = {"Addict", ...}};
//     DurAriv::DurAriv() : AbstractDungeon(DUR_ARIV) {}
//
// Its name is the first text of the UI record of its id, its number stands among those of
// "DungeonTransitionScreen", its music in base/audio/musicFiles.h. Seeded runs depend on each list's order.
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/run/monsters/MonsterInfo.h"

namespace quillmarn {

class AbstractScene;

inline constexpr std::string_view ACT_IDS[] = {"Vadidova", "DurAriv", "VerOvidev", "DuvAvuvir"};

struct ActRow {
    using Ids = std::vector<std::string>;
    struct Shares { // in percent; the third kind has what they leave
        int first, second;
    };
    struct Meeting {
        const char *seenKey, *boss;
    };

    const char* id;
    const char* next = ""; // id of the act behind the boss's chest
    const char* nextIfEndless = next;
    uint32_t fade;     // the colour between rooms
    int mapSeedFactor; // keeps the acts' maps apart
    std::unique_ptr<AbstractScene> (*scene)();

    float upgradeChance = 0; // of a card on offer; half of it from ascension 12 on
    Shares chests{50, 33};   // small, medium
    Shares relics{50, 33};   // common, uncommon

    int weakFights = 2; // before the strong ones
    std::vector<MonsterInfo> weak, strong, elites;
    std::map<std::string, Ids> relations; // by weak fight: which strong ones may not come right after it
    Ids bosses;
    std::vector<Meeting> firstMeetings; // bosses that a player has never met come in this order

    Ids events, shrines;
};

} // namespace quillmarn
