#pragma once
// A place on the act's map, with the ways that lead on.
#include <string>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

// The rooms that a map is made of, by their symbols.
enum class RoomKind : char {
    MONSTER = 'M',
    ELITE = 'E',
    EVENT = '?',
    REST = 'R',
    SHOP = '$',
    TREASURE = 'T'
};
Ref<AbstractRoom> makeRoom(RoomKind kind);

struct MapEdge {
    int dstX, dstY;
    bool leadsToBoss = false, taken = false;
};

class MapRoomNode : public Shared {
public:
    MapRoomNode(int x, int y, Ref<AbstractRoom> room = nullptr);
    ~MapRoomNode() override;

    bool hasOutgoingEdges() const { return !edges.empty(); }
    void insertEdge(const MapEdge& edge); // unless one leads there already
    bool leadsTo(const MapRoomNode& node) const;
    bool leadsToBoss() const { return hasOutgoingEdges() && edges.front().leadsToBoss; }
    bool reachableByFlight(const MapRoomNode& node) const;
    AbstractRelic* wingsTo(const MapRoomNode& node) const; // the relic a flight there would use, or null
    void markWayTo(const MapRoomNode* node);               // the player went on from here; null: to the boss

    void assignRoom(Ref<AbstractRoom> newRoom);
    AbstractRoom* roomHere() const { return room.get(); }
    bool isOfKind(RoomKind kind) const; // as the map shows it
    bool guardsKey() const;             // the emerald key, until the player has it
    std::string symbolText(bool showRoomSymbols) const;

    const int x, y;
    Ref<AbstractRoom> room;
    std::vector<MapEdge> edges;           // from left to right
    std::vector<MapRoomNode*> parentList; // the nodes below that paths came from, once for each path
    bool taken = false, holdsEmeraldKey = false;
    bool wasUnknown = false; // it stays a "?" on the map, whatever its room turned out to be
};

using MapRow = std::vector<Ref<MapRoomNode>>;
using MapRows = std::vector<MapRow>; // the lowest first

std::vector<MapRoomNode*> nodesOnWays(const MapRows& map); // row by row, from the left

} // namespace quillmarn
