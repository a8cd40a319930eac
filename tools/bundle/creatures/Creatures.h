#pragma once
#include "kit/Workshop.h"

namespace bundle {

/// Everything that assets/creatures/cast.txt lists: figures that move, as atlas and skeleton, and still
/// pictures.
void makeCreatures(Workshop& workshop);

} // namespace bundle
