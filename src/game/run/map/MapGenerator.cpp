#include "game/run/map/MapGenerator.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "game/base/core/Random.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

namespace {

constexpr int BOSS_COLUMN = 3;

// Whether the left node's rightmost parent is in the same column as the right node's leftmost parent. Which
// node counts as left is told by comparing a column with a row: every seed's map hangs on that.
bool shareAParent(const MapRoomNode* a, const MapRoomNode* b) {
    const MapRoomNode *left = a->x < b->y ? a : b, *right = left == a ? b : a;
    if (left->parentList.empty() || right->parentList.empty()) return false;
    return std::ranges::max(left->parentList, {}, &MapRoomNode::x) ==
           std::ranges::min(right->parentList, {}, &MapRoomNode::x);
}

int nextColumn(const MapRoomNode& from, const MapRow& row, const MapRow& above, Random& stream) {
    const int x = from.x, last = int(row.size()) - 1;
    const auto step = [&](int least, int most) { return x + stream.random(least, most); };
    int next = step(x == 0 ? 0 : -1, x == last ? 0 : 1);

    for (const MapRoomNode* other : above[size_t(next)]->parentList) {
        if (other == &from || !shareAParent(other, &from)) continue;
        if (next != x) {
            next = std::clamp(next > x ? step(-1, 0) : step(0, 1), 0, last);
        } else {
            next = step(-1, 1);
            if (next < 0 || next > last) next = 2 * x - next;
        }
    }

    // Ways do not cross.
    if (x > 0 && row[size_t(x - 1)]->hasOutgoingEdges())
        next = std::max(next, row[size_t(x - 1)]->edges.back().dstX);
    if (x < last && row[size_t(x + 1)]->hasOutgoingEdges())
        next = std::min(next, row[size_t(x + 1)]->edges.front().dstX);
    return next;
}

void walkPath(const MapRows& map, int start, Random& stream) {
    MapRoomNode* node = map.front()[size_t(start)].get();
    for (size_t y = 1; y < map.size(); ++y) {
        MapRoomNode* const next = map[y][size_t(nextColumn(*node, map[y - 1], map[y], stream))].get();
        node->insertEdge({next->x, next->y});
        next->parentList.push_back(node);
        node = next;
    }
    node->insertEdge({BOSS_COLUMN, node->y + 2, true});
}

// Two first rooms that lead to the same second one would be no choice.
void filterRowZeroEdges(const MapRow& row) {
    std::set<int> reached;
    for (const auto& node : row)
        std::erase_if(node->edges, [&](const MapEdge& edge) { return !reached.insert(edge.dstX).second; });
}

} // namespace

MapRows MapGenerator::createNodeGrid(int height, int width) {
    MapRows map{size_t(height)};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) map[size_t(y)].push_back(make<MapRoomNode>(x, y));
    return map;
}

MapRows MapGenerator::generateMap(int height, int width, int pathDensity, Random& stream) {
    MapRows map = createNodeGrid(height, width);
    const int paths = ModHelper::isModActive("Uncertain Future") ? 1 : pathDensity;
    for (int path = 0, firstStart = 0; path < paths; ++path) {
        int start = stream.random(width - 1);
        if (path == 0) firstStart = start;
        while (path == 1 && start == firstStart) start = stream.random(width - 1);
        walkPath(map, start, stream);
    }
    filterRowZeroEdges(map.front());
    return map;
}

std::string MapGenerator::mapToText(const MapRows& map, bool showRoomSymbols) {
    std::string text;
    for (auto row = map.rbegin(); row != map.rend(); ++row) {
        std::string ways, rooms;
        for (const auto& node : *row) {
            std::string marks = "   ";
            for (const MapEdge& edge : node->edges) {
                const size_t side = edge.dstX < node->x ? 0 : edge.dstX == node->x ? 1 : 2;
                marks[side] = R"(\|/)"[side];
            }
            ways += marks;
            rooms += fmt::format(" {:1} ", node->hasOutgoingEdges() ? node->symbolText(showRoomSymbols) : "");
        }
        text += fmt::format("\n      {}\n{:<6}{}", ways, row->front()->y, rooms);
    }
    return text;
}

} // namespace quillmarn
