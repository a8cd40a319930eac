#pragma once
// Gives the nodes on a map's ways their rooms.
#include "game/run/map/MapRoomNode.h"

namespace quillmarn {

struct RoomTypeAssigner {
    static void fillRowWithRoom(const MapRow& row, RoomKind kind);
    // Gives the nodes without a room one each, by chance and a few rules. Where none fits there is a fight.
    static void distributeRooms(Random& stream, const MapRows& map, std::vector<RoomKind> rooms);
};

} // namespace quillmarn
