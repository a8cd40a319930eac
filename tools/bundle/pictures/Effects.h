#pragma once
#include "pictures/Recipe.h"

namespace bundle {

/// Glows, sparks, smoke, blows: snips of white paper that the game tints, turns and lets fade.
std::string effect(Painter& painter, const Layer& layer, double width, double height,
                   const std::string& seed);

} // namespace bundle
