#pragma once
#include <initializer_list>

#include "game/base/core/Types.h"

namespace platform {
class Skeleton;
}

namespace quillmarn {

// In one go between the pictures of the batch, which has begun before and after.
void drawSkeletons(SpriteBatch& batch, std::initializer_list<const platform::Skeleton*> skeletons);

} // namespace quillmarn
