#include "platform/skeleton/SkeletonMeshRenderer.h"

#include "engine/GL20.h"
#include "engine/graphics/Color.h"
#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/skeleton/SkeletonData.h"

namespace platform {

void SkeletonMeshRenderer::draw(engine::PolygonSpriteBatch& batch, const Skeleton& skeleton) const {
    batch.setBlendFunction(engine::gl::ONE, engine::gl::ONE_MINUS_SRC_ALPHA);
    for (const int index : skeleton.data->drawingOrder) {
        const Cutout& picture = skeleton.data->joints[size_t(index)].picture;
        const float alpha = skeleton.alpha * skeleton.pose[size_t(index) * CHANNELS + ALPHA];
        if (!picture.texture || alpha <= 0) continue;

        const Bone& bone = skeleton.bones[size_t(index)];
        const float x = skeleton.x + bone.worldX, y = skeleton.y + bone.worldY;
        const float color =
            engine::Color(skeleton.red * alpha, skeleton.green * alpha, skeleton.blue * alpha, alpha)
                .toFloatBits();
        float vertices[engine::SPRITE_SIZE], *out = vertices;
        const auto corner = [&](float across, float up, float u, float v) {
            for (float value :
                 {x + bone.a * across + bone.b * up, y + bone.c * across + bone.d * up, color, u, v})
                *out++ = value;
        };
        corner(picture.left, picture.bottom, picture.u, picture.v2);
        corner(picture.left, picture.top, picture.u, picture.v);
        corner(picture.right, picture.top, picture.u2, picture.v);
        corner(picture.right, picture.bottom, picture.u2, picture.v2);
        batch.drawVertices(picture.texture, vertices);
    }
}

} // namespace platform
