#include "game/run/map/MapRoomNode.h"

#include <algorithm>

#include "game/base/core/RunFlags.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"

namespace quillmarn {

static std::pair<int, int> endOf(const MapEdge& edge) { return {edge.dstX, edge.dstY}; }

static AbstractRelic* wings() { // null when they are missing or worn out
    AbstractRelic* const greaves = AbstractDungeon::player->findRelic("WingedGreaves");
    return greaves && greaves->counter >= 1 ? greaves : nullptr;
}

Ref<AbstractRoom> makeRoom(RoomKind kind) {
    switch (kind) {
    case RoomKind::ELITE: return make<MonsterRoomElite>();
    case RoomKind::EVENT: return make<EventRoom>();
    case RoomKind::REST: return make<RestRoom>();
    case RoomKind::SHOP: return make<ShopRoom>();
    case RoomKind::TREASURE: return make<TreasureRoom>();
    default: return make<MonsterRoom>();
    }
}

MapRoomNode::MapRoomNode(int x, int y, Ref<AbstractRoom> room) : x(x), y(y), room(std::move(room)) {}
MapRoomNode::~MapRoomNode() = default;

void MapRoomNode::insertEdge(const MapEdge& edge) {
    const auto place = std::ranges::lower_bound(edges, endOf(edge), {}, endOf);
    if (place == edges.end() || endOf(*place) != endOf(edge)) edges.insert(place, edge);
}

bool MapRoomNode::leadsTo(const MapRoomNode& node) const {
    return std::ranges::find(edges, std::pair(node.x, node.y), endOf) != edges.end();
}

bool MapRoomNode::reachableByFlight(const MapRoomNode& node) const {
    if (std::ranges::find(edges, node.y, &MapEdge::dstY) == edges.end()) return false;
    return ModHelper::isModActive("Flight") || wings();
}

AbstractRelic* MapRoomNode::wingsTo(const MapRoomNode& node) const {
    return y < 0 || leadsTo(node) ? nullptr : wings();
}

void MapRoomNode::markWayTo(const MapRoomNode* node) {
    taken = true;
    for (MapEdge& edge : edges)
        if (edge.leadsToBoss || (node && endOf(edge) == std::pair(node->x, node->y))) edge.taken = true;
}

void MapRoomNode::assignRoom(Ref<AbstractRoom> newRoom) { room = std::move(newRoom); }

bool MapRoomNode::isOfKind(RoomKind kind) const { return symbolText(true)[0] == char(kind); }

bool MapRoomNode::guardsKey() const { return holdsEmeraldKey && !Settings::hasEmeraldKey; }

std::string MapRoomNode::symbolText(bool showRoomSymbols) const {
    return !showRoomSymbols || !room ? "*" : wasUnknown ? "?" : room->mapSymbol;
}

std::vector<MapRoomNode*> nodesOnWays(const MapRows& map) {
    std::vector<MapRoomNode*> nodes;
    for (const MapRow& row : map)
        for (const auto& node : row)
            if (node->hasOutgoingEdges()) nodes.push_back(node.get());
    return nodes;
}

} // namespace quillmarn
