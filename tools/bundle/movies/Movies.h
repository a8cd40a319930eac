#pragma once
#include "kit/Workshop.h"

namespace bundle {

/// The picture before the game, once for a full window and once for smaller ones.
void makeMovies(Workshop& workshop);

} // namespace bundle
