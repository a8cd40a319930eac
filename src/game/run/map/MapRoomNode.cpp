#include "game/run/map/MapRoomNode.h"

#include <algorithm>

#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

MapRoomNode::MapRoomNode(int x, int y) : x(x), y(y) {}
MapRoomNode::~MapRoomNode() = default;

void MapRoomNode::insertEdge(const MapEdge& edge) {
    const auto sameWay = [&](const MapEdge& other) { return other.leadsWhere(edge); };
    if (std::ranges::none_of(edges, sameWay)) edges.push_back(edge);
}

void MapRoomNode::sortEdges() {
    std::ranges::stable_sort(edges, {}, [](const MapEdge& edge) { return std::pair(edge.dstX, edge.dstY); });
}

const MapEdge* MapRoomNode::edgeTowards(const MapRoomNode& node) const {
    const auto found = std::ranges::find_if(
        edges, [&](const MapEdge& it) { return it.dstX == node.x && it.dstY == node.y; });
    return found == edges.end() ? nullptr : &*found;
}

bool MapRoomNode::reachableByFlight(const MapRoomNode& node) const {
    if (std::ranges::none_of(edges, [&](const MapEdge& edge) { return edge.dstY == node.y; })) return false;
    const AbstractRelic* greaves = AbstractDungeon::player->findRelic("WingedGreaves");
    return ModHelper::isModActive("Flight") || (greaves && greaves->counter >= 1);
}

bool MapRoomNode::leadsSideways(int direction) const {
    return std::ranges::any_of(edges, [&](const MapEdge& edge) {
        return direction == 0 ? edge.dstX == x : (edge.dstX - x) * direction > 0;
    });
}

void MapRoomNode::assignRoom(AbstractRoom* newRoom) { room = newRoom; }

std::string MapRoomNode::symbolText(bool showRoomSymbols) const {
    return showRoomSymbols && room ? room->mapSymbol : "*";
}

} // namespace quillmarn
