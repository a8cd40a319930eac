#pragma once
#include <initializer_list>

#include "game/base/core/Types.h"

namespace platform {
class Skeleton;
}

namespace quillmarn {

// Draws the skeletons between the pictures of `batch`, which must have begun and goes on afterwards.
void drawSkeletons(SpriteBatch& batch, std::initializer_list<const platform::Skeleton*> skeletons);

} // namespace quillmarn
