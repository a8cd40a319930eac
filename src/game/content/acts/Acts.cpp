#include "game/content/acts/Acts.h"

#include "game/content/acts/Scenes.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/map/MapGenerator.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"

namespace quillmarn {

namespace {

const ActRow::Ids LATER_SHRINES{"Match and Keep!", "Wheel of Change", "Golden Shrine",
                                "Transmorgrifier", "Purifier",        "Upgrade Shrine"};

const ActRow VADIDOVA{
    .id = "Vadidova",
    .next = "DurAriv",
    .fade = 0x1E0F0AFF,
    .mapSeedFactor = 1,
    .scene = makeTheBottomScene,
    .weakFights = 3,
    .weak = {{"Cultist", 2}, {"Jaw Worm", 2}, {"2 Louse", 2}, {"Small Slimes", 2}},
    .strong = {{"Blue Slaver", 2},
               {"Gremlin Gang", 1},
               {"Looter", 2},
               {"Large Slime", 2},
               {"Lots of Slimes", 1},
               {"Vadidova Thugs", 1.5f},
               {"Vadidova Wildlife", 1.5f},
               {"Red Slaver", 1},
               {"3 Louse", 2},
               {"2 Fungi Beasts", 2}},
    .elites = {{"Gremlin Nob", 1}, {"Lagavulin", 1}, {"3 Sentries", 1}},
    .relations = {{"Looter", {"Vadidova Thugs"}},
                  {"Blue Slaver", {"Red Slaver", "Vadidova Thugs"}},
                  {"2 Louse", {"3 Louse"}},
                  {"Small Slimes", {"Large Slime", "Lots of Slimes"}}},
    .bosses = {"The Guardian", "Dezavuriz", "Slime Boss"},
    .firstMeetings = {{"GUARDIAN", "The Guardian"}, {"GHOST", "Dezavuriz"}, {"SLIME", "Slime Boss"}},
    .events = {"Big Fish", "The Cleric", "Dead Adventurer", "Golden Idol", "Golden Wing", "World of Goop",
               "Liars Game", "Living Wall", "Mushrooms", "Scrap Ooze", "Shining Light"},
    .shrines = {"Match and Keep!", "Golden Shrine", "Transmorgrifier", "Purifier", "Upgrade Shrine",
                "Wheel of Change"}};

const ActRow DUR_ARIV{
    .id = "DurAriv",
    .next = "VerOvidev",
    .fade = 0x0A1E1EFF,
    .mapSeedFactor = 100,
    .scene = makeDurArivScene,
    .upgradeChance = 0.25f,
    .weak = {{"Spheric Guardian", 2}, {"Chosen", 2}, {"Shell Parasite", 2}, {"3 Byrds", 2}, {"2 Thieves", 2}},
    .strong = {{"Chosen and Byrds", 2},
               {"Sentry and Sphere", 2},
               {"Snake Plant", 6},
               {"Snecko", 4},
               {"Centurion and Healer", 6},
               {"Cultist and Chosen", 3},
               {"3 Cultists", 3},
               {"Shelled Parasite and Fungi", 3}},
    .elites = {{"Gremlin Leader", 1}, {"Slavers", 1}, {"Book of Stabbing", 1}},
    .relations = {{"Spheric Guardian", {"Sentry and Sphere"}},
                  {"3 Byrds", {"Chosen and Byrds"}},
                  {"Chosen", {"Chosen and Byrds", "Cultist and Chosen"}}},
    .bosses = {"Automaton", "Collector", "Champ"},
    .firstMeetings = {{"CHAMP", "Champ"}, {"AUTOMATON", "Automaton"}, {"COLLECTOR", "Collector"}},
    .events = {"Addict", "Back to Basics", "Beggar", "Colosseum", "Cursed Tome", "Drug Dealer",
               "Forgotten Altar", "Ghosts", "Masked Bandits", "Nest", "The Library", "The Mausoleum",
               "Vampires"},
    .shrines = LATER_SHRINES};

const ActRow VER_OVIDEV{
    .id = "VerOvidev",
    .nextIfEndless = "Vadidova",
    .fade = 0x140A1EFF,
    .mapSeedFactor = 200,
    .scene = makeVerOvidevScene,
    .upgradeChance = 0.5f,
    .weak = {{"3 Darklings", 2}, {"Orb Walker", 2}, {"3 Shapes", 2}},
    .strong = {{"Drelt Growth", 1},
               {"Transient", 1},
               {"4 Shapes", 1},
               {"Maw", 1},
               {"Sphere and 2 Shapes", 1},
               {"Jaw Worm Horde", 1},
               {"3 Darklings", 1},
               {"Writhing Mass", 1}},
    .elites = {{"Giant Head", 2}, {"Nemesis", 2}, {"Reptomancer", 2}},
    .relations = {{"3 Darklings", {"3 Darklings"}},
                  {"Orb Walker", {"Orb Walker"}},
                  {"3 Shapes", {"4 Shapes"}}},
    .bosses = {"Awakened One", "Time Eater", "Donu and Deca"},
    .firstMeetings = {{"CROW", "Awakened One"}, {"DONUT", "Donu and Deca"}, {"WIZARD", "Time Eater"}},
    .events = {"Falling", "MindBloom", "The Moai Head", "Mysterious Sphere", "SensoryStone",
               "Tomb of Lord Red Mask", "Winding Halls"},
    .shrines = LATER_SHRINES};

const ActRow DUV_AVUVIR{.id = "DuvAvuvir",
                        .fade = 0x140A1EFF,
                        .mapSeedFactor = 300,
                        .scene = makeDuvAvuvirScene,
                        .upgradeChance = 0.5f,
                        .chests = {0, 100},
                        .relics = {0, 100}};

} // namespace

Vadidova::Vadidova() : AbstractDungeon(VADIDOVA) {}
DurAriv::DurAriv() : AbstractDungeon(DUR_ARIV) {}
VerOvidev::VerOvidev() : AbstractDungeon(VER_OVIDEV) {}
DuvAvuvir::DuvAvuvir() : AbstractDungeon(DUV_AVUVIR) {}

void DuvAvuvir::buildMonsterLists() { monsterList = eliteMonsterList = Ids(3, "Shield and Spear"); }
void DuvAvuvir::chooseBosses() { bossList = Ids(3, "The Heart"); }

MapRows DuvAvuvir::buildActMap() {
    constexpr int COLUMN = 3, BOSS_ROW = 3;
    const Ref<AbstractRoom> rooms[] = {make<RestRoom>(), make<ShopRoom>(), make<MonsterRoomElite>(),
                                       make<MonsterRoomBoss>(), make<TrueVictoryRoom>()};
    const MapRows map = MapGenerator::createNodeGrid(std::ssize(rooms), 7);
    for (const MapRow& nodes : map) {
        MapRoomNode& node = *nodes[COLUMN];
        node.assignRoom(rooms[node.y]);
        if (node.y > 0) node.parentList = {map[size_t(node.y - 1)][COLUMN].get()};
        if (node.y < BOSS_ROW) node.insertEdge({COLUMN, node.y + 1, node.y + 1 == BOSS_ROW});
    }
    return map;
}

} // namespace quillmarn
