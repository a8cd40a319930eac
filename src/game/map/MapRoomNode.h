#pragma once
// A place on the act's map, with the ways that lead on.
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/helpers/Hitbox.h"

namespace quillmarn {

struct MapEdge {
    int srcX, srcY, dstX, dstY;
    bool taken = false;

    bool leadsWhere(const MapEdge& other) const { return dstX == other.dstX && dstY == other.dstY; }
};

class MapRoomNode : public Shared {
public:
    MapRoomNode(int x, int y);
    ~MapRoomNode() override;

    bool hasOutgoingEdges() const { return !edges.empty(); }
    void insertEdge(const MapEdge& edge); // unless one leads there already
    bool leadsTo(const MapRoomNode& node) const;
    const MapEdge* edgeTowards(const MapRoomNode& node) const;
    void assignRoom(AbstractRoom* newRoom);
    AbstractRoom* roomHere() const { return room.get(); }

    const int x, y;
    Ref<AbstractRoom> room;
    std::vector<MapEdge> edges;
    std::vector<MapRoomNode*> parentList; // within one map
    bool taken = false, highlighted = false, holdsEmeraldKey = false;
};

} // namespace quillmarn
