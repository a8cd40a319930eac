#pragma once
// Gives the nodes on a map's ways their rooms.
#include "game/run/map/MapRoomNode.h"

namespace quillmarn {

struct RoomTypeAssigner {
    static void fillRowWithRoom(const MapRow& row, RoomKind kind);
    // To those that have none yet, by chance and a few rules. Where nothing fits there is a fight.
    static void distributeRooms(Random& stream, const MapRows& map, std::vector<RoomKind> rooms);
};

} // namespace quillmarn
