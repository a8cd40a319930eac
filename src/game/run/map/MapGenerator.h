#pragma once
// The ways of an act's map. A saved run builds its map again from the seed, so every draw, and its place
// among the others, belongs to the format of saves.
#include "game/run/map/MapRoomNode.h"

namespace quillmarn {

struct MapGenerator {
    static MapRows createNodeGrid(int height, int width);
    static MapRows generateMap(int height, int width, int pathDensity, Random& stream);
    static std::string mapToText(const MapRows& map, bool showRoomSymbols); // for the log
};

} // namespace quillmarn
