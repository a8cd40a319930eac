/*
 * Draws through the batches into a recorded GL and compares what comes out: draw calls, vertices,
 * indices and textures. Quads gather between begin() and end() and leave together until the
 * texture or blending changes or the batch is full, so what gl.draws holds depends on when a test
 * looks. A vertex is five floats, x, y, packed colour, u and v; a quad has four, starting at the
 * lower left and going on to the upper left.
 */
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/graphics/g2d/Sprite.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureRegion.h"
#include "engine/utils/EngineRuntimeException.h"
#include "support/DrawingTest.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::FloatNear;

namespace {

class BatchTest : public support::DrawingTest {
protected:
    std::shared_ptr<Texture> picture(int width, int height) {
        return std::make_shared<Texture>(Pixmap(width, height, Format::RGBA8888));
    }
    std::vector<size_t> indicesDrawn() const {
        std::vector<size_t> counts;
        for (const auto& draw : gl.draws) counts.push_back(draw.indices.size());
        return counts;
    }
};

} // namespace

// The pivot is (100 + 10, 50 + 20) = (110, 70). The lower left corner lies (-10, -20) from it,
// which a quarter turn to the left makes (20, -10), so it lands at (130, 60). It keeps its own u
// of 16 / 64 and v of 24 / 32, for v grows downwards.
TEST_F(BatchTest, ATurnedRegionKeepsItsPictureUpright) {
    const TextureRegion region(picture(64, 32), 16, 8, 32, 16);
    SpriteBatch batch;
    batch.begin();
    batch.setTint(Color::RED);
    batch.drawRegionTransformed(&region, 100, 50, 10, 20, 40, 60, 1, 1, 90);
    batch.end();

    const float expected[4][4] = {
        {130, 60, .25f, .75f}, {70, 60, .25f, .25f}, {70, 100, .75f, .25f}, {130, 100, .75f, .75f}};
    ASSERT_EQ(gl.draws.size(), 1u);
    for (int corner = 0; corner < 4; ++corner) {
        const float* vertex = &gl.draws[0].vertices[corner * 5];
        EXPECT_THAT(std::vector<float>({vertex[0], vertex[1], vertex[3], vertex[4]}),
                    ElementsAre(FloatNear(expected[corner][0], 0.01f), FloatNear(expected[corner][1], 0.01f),
                                expected[corner][2], expected[corner][3]));
        EXPECT_EQ(vertex[2], Color::RED.toFloatBits());
    }
}

TEST_F(BatchTest, ASpriteDrawsItselfAsTheBatchWould) {
    const TextureRegion region(picture(64, 32), 16, 8, 20, 10);
    Sprite sprite(region);
    sprite.setCenter(100, 50);
    EXPECT_EQ(sprite.x, 90);
    EXPECT_EQ(sprite.y, 45);
    sprite.rotation = 30;
    sprite.scaleX = 2;
    sprite.color = Color::RED;
    // setFlip() sets the state and does not toggle it, so the second call must leave the sprite
    // mirrored.
    sprite.setFlip(true, false);
    sprite.setFlip(true, false);
    EXPECT_TRUE(sprite.isFlipX());

    SpriteBatch batch;
    batch.begin();
    sprite.draw(batch);
    batch.setTint(Color::RED);
    // Passing the sprite as the region brings its mirrored u and v along; 10 and 5 are half its
    // size, the pivot it uses by itself.
    batch.drawRegionTransformed(&sprite, 90, 45, 10, 5, 20, 10, 2, 1, 30);
    batch.end();
    const auto& vertices = gl.draws.at(0).vertices;
    EXPECT_EQ(std::vector(vertices.begin(), vertices.begin() + SPRITE_SIZE),
              std::vector(vertices.begin() + SPRITE_SIZE, vertices.end()));
}

TEST_F(BatchTest, DrawsAsSeldomAsItCan) {
    const auto one = picture(8, 8), other = picture(8, 8);
    SpriteBatch batch;
    batch.begin();
    // The batch holds 1000 quads of 6 indices, so the last one pushes out 6000 and waits itself.
    for (int i = 0; i < 1001; ++i) batch.drawTextureRect(one, 0, 0, 8, 8);
    batch.setBlendFunction(gl::SRC_ALPHA, gl::ONE_MINUS_SRC_ALPHA); // this is the blending already set
    batch.drawTextureRect(one, 0, 0, 8, 8);
    EXPECT_THAT(indicesDrawn(), ElementsAre(6000));

    // Going back to normal blending with nothing drawn under it must not cost a draw call. The two
    // waiting quads leave first as 12 indices, then both glowing ones together as another 12.
    for (int i = 0; i < 2; ++i) { // glowing things are often drawn one after another
        batch.setBlendFunction(gl::SRC_ALPHA, gl::ONE);
        batch.drawTextureRect(one, 0, 0, 8, 8);
        batch.setBlendFunction(gl::SRC_ALPHA, gl::ONE_MINUS_SRC_ALPHA);
    }
    batch.drawTextureRect(other, 0, 0, 8, 8);
    batch.end();
    batch.begin();
    batch.end();
    EXPECT_THAT(indicesDrawn(), ElementsAre(6000, 12, 12, 6));
    EXPECT_EQ(std::vector({batch.renderCalls, batch.totalRenderCalls, batch.maxSpritesInBatch()}),
              std::vector({0, 4, 1000}));
    gl.draws.clear();

    batch.begin();
    // 50000 floats are 10000 vertices or 2500 quads: two full loads leave at once, the other 500
    // wait for end().
    batch.drawVertices(one, std::vector<float>(50000));
    EXPECT_THAT(indicesDrawn(), ElementsAre(6000, 6000));
    batch.end();
    EXPECT_THAT(indicesDrawn(), ElementsAre(6000, 6000, 3000));
}

TEST_F(BatchTest, AsksTheDriverNothingTwiceAndMayLeaveBlendingAlone) {
    SpriteBatch batch;
    batch.setBlendFunction(-1, -1);
    // The record is wiped at the start of each frame, so the counts below are those of the second
    // frame.
    for (int frame = 0; frame < 2; ++frame) {
        gl.clear();
        batch.begin();
        batch.drawTextureRect(picture(8, 8), 0, 0, 8, 8);
        batch.end();
    }
    EXPECT_EQ(gl.draws.size(), 1u);
    EXPECT_EQ(gl.count("location") + gl.count("glBlendFunc"), 0);
}

TEST_F(BatchTest, MissingAndDisposedPicturesAreSkipped) {
    auto gone = picture(8, 8);
    const TextureRegion empty;
    SpriteBatch batch;
    batch.begin();
    batch.drawTextureRect(nullptr, 0, 0, 8, 8);
    batch.drawRegion(nullptr, 0, 0, 8, 8);
    batch.drawRegion(&empty, 0, 0, 8, 8);
    batch.drawTextureRect(gone, 0, 0, 8, 8);
    // The quad is already waiting when its texture is disposed, so checking textures as quads are
    // added would not be enough.
    gone->dispose();
    batch.end();
    EXPECT_TRUE(gl.draws.empty());
    EXPECT_EQ(gl.count("glDeleteTexture"), 1);

    gone = picture(8, 8); // released while a quad of it waits to be drawn
    batch.begin();
    batch.drawTextureRect(gone, 0, 0, 8, 8);
    gone.reset();
    EXPECT_TRUE(graphics.deletedTextures.empty());
    batch.end();
    EXPECT_EQ(gl.draws.size(), 1u);
    EXPECT_THAT(graphics.deletedTextures, ElementsAre(gl.draws[0].texture));
}

TEST_F(BatchTest, TriangleListsFollowTheQuadsBeforeThem) {
    const auto texture = picture(8, 8);
    // Four vertices allow the indices 0 to 3, so the 4 is refused, and 10005 floats make 2001
    // vertices, too many for this batch. Refused calls must leave nothing behind.
    const uint16_t indices[] = {0, 1, 2, 2, 3, 0}, beyond[] = {0, 1, 4};
    const std::vector<float> corners(20), tooMany(10005);
    PolygonSpriteBatch batch;
    batch.begin();
    batch.drawTextureRect(texture, 0, 0, 8, 8);
    batch.drawTextureRect(texture, 0, 0, 8, 8);
    batch.drawTriangles(texture, corners, indices);
    EXPECT_THROW(batch.drawTriangles(texture, corners, beyond), EngineRuntimeException);
    EXPECT_THROW(batch.drawTriangles(texture, tooMany, indices), EngineRuntimeException);
    batch.end();
    ASSERT_EQ(gl.draws.size(), 1u);
    EXPECT_THAT(std::vector(gl.draws[0].indices.begin() + 12, gl.draws[0].indices.end()),
                ElementsAre(8, 9, 10, 10, 11, 8));
}

TEST_F(BatchTest, ColoursArePackedAsTheShaderReadsThem) {
    // Alpha sits in the top byte and loses its lowest bit, since all bits set would be a NaN when
    // read as a float.
    EXPECT_EQ(std::bit_cast<uint32_t>(Color::WHITE.toFloatBits()), 0xFEFFFFFF);
    SpriteBatch batch;
    batch.setTint(Color::WHITE);
    EXPECT_FLOAT_EQ(batch.getTint().a, 254 / 255.0f);

    // Colours are equal when their bytes are, and bytes are cut off, not rounded: 0.999 * 255 =
    // 254.7 gives 254, but 1 gives 255.
    EXPECT_NE(Color(1, 0, 0, 1), Color(0.999f, 0, 0, 1));
    EXPECT_EQ(Color(0.998f, 0, 0, 1), Color(0.999f, 0, 0, 1));
    EXPECT_FLOAT_EQ(Color::fromHexText("#ff000080").a, 128 / 255.0f);
    EXPECT_EQ(Color::fromHexText("FFD700"), Color::GOLD);
    EXPECT_THROW(Color::fromHexText("fff"), EngineRuntimeException);
    EXPECT_THROW(Color::fromHexText("ff00zz"), EngineRuntimeException);

    EXPECT_EQ(Color::RED.cpy().add(Color::YELLOW).sub(Color::RED), Color(0, 1, 0, 0)); // clamped at each step

    Color fading = Color::WHITE;
    fading.a += 0.1f;
    EXPECT_EQ(fading, Color::WHITE);
    fading.a = -0.1f;
    EXPECT_EQ(fading.toIntBits() >> 24, 0u);
}
