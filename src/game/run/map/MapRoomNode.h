#pragma once
// A place on the act's map, with the ways that lead on.
#include <string>
#include <vector>

#include "game/base/core/Types.h"
#include "game/base/input/Hitbox.h"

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
    void sortEdges();                     // from left to right
    bool leadsTo(const MapRoomNode& node) const { return edgeTowards(node) != nullptr; }
    bool reachableByFlight(const MapRoomNode& node) const;
    const MapEdge* edgeTowards(const MapRoomNode& node) const;
    bool goesLeft() const { return leadsSideways(-1); }
    bool goesStraight() const { return leadsSideways(0); }
    bool goesRight() const { return leadsSideways(1); }
    void assignRoom(AbstractRoom* newRoom);
    AbstractRoom* roomHere() const { return room.get(); }
    std::string symbolText(bool showRoomSymbols) const;

    const int x, y;
    Ref<AbstractRoom> room;
    std::vector<MapEdge> edges;
    std::vector<MapRoomNode*> parentList; // within one map
    bool taken = false, highlighted = false, holdsEmeraldKey = false;

private:
    bool leadsSideways(int direction) const;
};

} // namespace quillmarn
