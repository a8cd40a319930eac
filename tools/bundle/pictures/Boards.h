#pragma once
#include "pictures/Recipe.h"

namespace bundle {

/// What buttons and panels are made of, cut to any size without stretching: `plank` is wood (what always
/// stays on the screen), `paper` is dark violet paper (what comes and goes).
std::string board(Painter& painter, const Layer& layer, double width, double height, const std::string& seed);

} // namespace bundle
