#include "game/helpers/drawSkeletons.h"

#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/core/QuillmarnGame.h"
#include "platform/skeleton/SkeletonMeshRenderer.h"

namespace quillmarn {

void drawSkeletons(SpriteBatch& batch, std::initializer_list<const platform::Skeleton*> skeletons) {
    batch.end();
    QuillmarnGame::polygonBatch->begin();
    for (const platform::Skeleton* skeleton : skeletons)
        platform::SkeletonMeshRenderer().draw(*QuillmarnGame::polygonBatch, *skeleton);
    QuillmarnGame::polygonBatch->end();
    batch.begin();
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

} // namespace quillmarn
