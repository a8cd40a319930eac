#pragma once
#include <initializer_list>

#include "game/base/core/Types.h"

namespace platform {
class Skeleton;
}

namespace quillmarn {

// Draws them between the pictures of the batch, which has begun and goes on afterwards.
void drawSkeletons(SpriteBatch& batch, std::initializer_list<const platform::Skeleton*> skeletons);

} // namespace quillmarn
