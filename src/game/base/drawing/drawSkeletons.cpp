#include "game/base/drawing/drawSkeletons.h"

#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Services.h"
#include "platform/skeleton/SkeletonMeshRenderer.h"

namespace quillmarn {

void drawSkeletons(SpriteBatch& batch, std::initializer_list<const platform::Skeleton*> skeletons) {
    batch.end();
    Services::polygonBatch->begin();
    for (const platform::Skeleton* skeleton : skeletons)
        platform::SkeletonMeshRenderer().draw(*Services::polygonBatch, *skeleton);
    Services::polygonBatch->end();
    batch.begin();
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

} // namespace quillmarn
