#pragma once
#include "kit/Workshop.h"

namespace bundle {

/// Everything that assets/creatures/cast.txt lists: moving figures (atlas and skeleton) and still pictures.
void makeCreatures(Workshop& workshop);

} // namespace bundle
