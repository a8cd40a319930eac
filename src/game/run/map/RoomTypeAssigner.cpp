#include "game/run/map/RoomTypeAssigner.h"

#include <algorithm>

#include "game/base/core/Random.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

namespace {

using enum RoomKind;

bool rowAllows(int y, RoomKind kind) {
    if (kind == REST) return y > 4 && y < 13;
    return kind != ELITE || y > 4;
}

// Only fights and "?" rooms may follow a room of their own kind. The ways from one room lead to rooms of
// different kinds, unless these are treasure rooms.
bool neighboursAllow(const MapRows& map, const MapRoomNode& node, RoomKind kind) {
    for (const MapRoomNode* parent : node.parentList) {
        if (kind != MONSTER && kind != EVENT && parent->isOfKind(kind)) return false;
        for (const MapEdge& edge : parent->edges)
            if (kind != TREASURE && map[size_t(edge.dstY)][size_t(edge.dstX)]->isOfKind(kind)) return false;
    }
    return true;
}

} // namespace

void RoomTypeAssigner::fillRowWithRoom(const MapRow& row, RoomKind kind) {
    for (const auto& node : row)
        if (!node->room) node->assignRoom(makeRoom(kind));
}

void RoomTypeAssigner::distributeRooms(Random& stream, const MapRows& map, std::vector<RoomKind> rooms) {
    std::vector<MapRoomNode*> empty = nodesOnWays(map);
    std::erase_if(empty, [](const MapRoomNode* node) { return node->room != nullptr; });
    if (rooms.size() > empty.size())
        logRunWarning("the roomList is larger than the number of connected nodes. Not all desired roomTypes "
                      "will be used.");
    else
        rooms.resize(empty.size(), MONSTER);
    for (int left = int(rooms.size()); left > 1; --left) // draws that the stream's counter does not count
        std::swap(rooms[size_t(left - 1)], rooms[size_t(stream.generator.nextInt(left))]);

    for (MapRoomNode* node : empty) {
        const auto fitting = std::ranges::find_if(rooms, [&](RoomKind kind) {
            return rowAllows(node->y, kind) && neighboursAllow(map, *node, kind);
        });
        if (fitting == rooms.end()) continue;
        node->assignRoom(makeRoom(*fitting));
        rooms.erase(fitting);
    }
    logRun("#### Unassigned Rooms:");
    for (const RoomKind kind : rooms) logRun("{}", char(kind));
    for (MapRoomNode* node : empty) {
        if (node->room) continue;
        logRun("INFO: Node=({},{}) was null. Changed to a MonsterRoom.", node->x, node->y);
        node->assignRoom(makeRoom(MONSTER));
    }
}

} // namespace quillmarn
