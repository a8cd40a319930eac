// Which rooms an act's map has.
#include <cmath>

#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/map/MapGenerator.h"
#include "game/run/map/RoomTypeAssigner.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

namespace {

constexpr int HEIGHT = 15, WIDTH = 7, PATHS = 6, CHEST_ROW = 8;
constexpr float SHOP_CHANCE = 0.05f, REST_CHANCE = 0.12f, ELITE_CHANCE = 0.08f, EVENT_CHANCE = 0.22f;

// The shops, rest sites, elites and events of a map. Chests have their own row, and fights fill the rest.
std::vector<RoomKind> countRoomTypes(int nodes) {
    logRun("Generating Room Types! There are {} rooms:", nodes);
    std::vector<RoomKind> rooms;
    const auto all = float(nodes);
    const auto tell = [](const char* label, float chance, long count) {
        logRun(" {} ({:.0f}%): {}", label, chance * 100, count);
    };
    const auto add = [&](const char* label, RoomKind kind, float chance, float count) {
        rooms.insert(rooms.end(), size_t(std::lround(count)), kind);
        tell(label, chance, std::lround(count));
    };
    add("SHOP", RoomKind::SHOP, SHOP_CHANCE, all * SHOP_CHANCE);
    add("REST", RoomKind::REST, REST_CHANCE, all * REST_CHANCE);
    tell("TRSRE", 0, 0);
    add("ELITE", RoomKind::ELITE, ELITE_CHANCE,
        ModHelper::isModActive("Elite Swarm") ? all * (ELITE_CHANCE * 2.5f)
        : AbstractDungeon::ascensionLevel > 0 ? all * ELITE_CHANCE * 1.6f
                                              : all * ELITE_CHANCE);
    add("EVNT", RoomKind::EVENT, EVENT_CHANCE, all * EVENT_CHANCE);
    tell("MSTR", 1 - SHOP_CHANCE - REST_CHANCE - ELITE_CHANCE - EVENT_CHANCE, nodes - std::ssize(rooms));
    return rooms;
}

void placeEmeraldKey(const MapRows& map, Random& stream) {
    std::vector<MapRoomNode*> elites;
    for (MapRoomNode* node : nodesOnWays(map))
        if (node->isOfKind(RoomKind::ELITE)) elites.push_back(node);
    if (elites.empty()) return;
    MapRoomNode& node = *elites[size_t(stream.random(0, int(elites.size()) - 1))];
    node.holdsEmeraldKey = true;
    logRun("[INFO] Elite nodes identified: {}", elites.size());
    logRun("[INFO] Emerald Key  placed in: [{},{}]", node.x, node.y);
}

} // namespace

MapRows AbstractDungeon::buildActMap() {
    const MapRows map = MapGenerator::generateMap(HEIGHT, WIDTH, PATHS, *mapRng);
    const auto counts = [](const MapRoomNode* node) { return node->y != HEIGHT - 2; };
    const std::vector<RoomKind> rooms = countRoomTypes(int(std::ranges::count_if(nodesOnWays(map), counts)));

    RoomTypeAssigner::fillRowWithRoom(map.back(), RoomKind::REST);
    RoomTypeAssigner::fillRowWithRoom(map.front(), RoomKind::MONSTER);
    // MimicInfestation is given in the act with `actNum` 4, after its map was built. A continued run, which
    // has the blight by then, must build the same map.
    const bool hasMimics = chestsAreMimics() && actNum > 4;
    RoomTypeAssigner::fillRowWithRoom(map[CHEST_ROW], hasMimics ? RoomKind::ELITE : RoomKind::TREASURE);
    RoomTypeAssigner::distributeRooms(*mapRng, map, rooms);
    if (Settings::isFinalActAvailable && !Settings::hasEmeraldKey) placeEmeraldKey(map, *mapRng);
    return map;
}

bool AbstractDungeon::chestsAreMimics() {
    return Settings::isEndless && player->holdsBlight("MimicInfestation");
}

} // namespace quillmarn
