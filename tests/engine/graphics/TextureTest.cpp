#include "engine/graphics/Texture.h"
#include "compat/WorkerPool.h"
#include "support/DrawingTest.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

class TextureOnDemand : public support::DrawingTest {
protected:
    static constexpr size_t BYTES = 8 * 4 * 4;

    TextureOnDemand() {
        files.contents["a.png"] = support::ktx(8, 4, 4, std::string(BYTES, '\xff'));
        Texture::releaseAllOnDemand(); // what the game still holds from an earlier test
    }
    ~TextureOnDemand() override { Texture::budget = usualBudget; }

    std::shared_ptr<Texture> picture() { return Texture::onDemand(files.internalFile("a.png")); }

    // How many of the textures a frame has to load.
    int frameWith(std::initializer_list<std::shared_ptr<Texture>> textures) {
        ++graphics.frame;
        gl.clear();
        for (const auto& texture : textures) texture->bind();
        return gl.count("glTexImage2D");
    }

    const size_t usualBudget = Texture::budget;
};

} // namespace

TEST_F(TextureOnDemand, KnowsItsSizeButIsLoadedOnlyWhenFirstDrawn) {
    const auto texture = picture();
    texture->setFilter(TextureFilter::Linear, TextureFilter::Linear);
    EXPECT_EQ(texture->getWidth(), 8);
    EXPECT_EQ(texture->getHeight(), 4);
    EXPECT_EQ(gl.count("glTexImage2D"), 0);

    EXPECT_EQ(frameWith({texture, texture}), 1);
    const std::vector<float> filter{gl::TEXTURE_2D, gl::TEXTURE_MIN_FILTER, gl::LINEAR};
    EXPECT_EQ(std::ranges::count(gl.calls, filter, &support::RecordingGL::Call::arguments), 1);
    EXPECT_EQ(frameWith({texture}), 0);
}

TEST_F(TextureOnDemand, TheOneLongestUnseenMakesRoomAndComesBack) {
    Texture::budget = 3 * BYTES;
    const auto a = picture(), b = picture(), c = picture(), d = picture();
    for (const auto& texture : {a, b, c, a}) frameWith({texture});
    frameWith({});
    EXPECT_EQ(frameWith({d}), 1);
    EXPECT_EQ(gl.count("glDeleteTexture"), 1);
    EXPECT_EQ(frameWith({a, c, d}), 0);
    EXPECT_EQ(frameWith({b}), 1);
    Texture::releaseAllOnDemand();
    EXPECT_EQ(frameWith({a, b, c}), 3);
}

TEST_F(TextureOnDemand, AScreenThatNeedsMoreThanTheBudgetIsNotLoadedOverAndOver) {
    Texture::budget = BYTES;
    const auto a = picture(), b = picture(), c = picture();
    EXPECT_EQ(frameWith({a, b}), 2);
    EXPECT_EQ(frameWith({c, a, b}), 1);
    EXPECT_EQ(frameWith({c, a, b}), 0);
}

TEST_F(TextureOnDemand, WhatIsExpectedIsThereBeforeItIsDrawnUnlessItIsNeededAtOnce) {
    const auto a = picture(), b = picture(), c = picture();
    for (const auto& texture : {a, b, c}) texture->expect();
    const auto passFrame = [&] {
        gl.clear();
        Texture::takeOverExpected();
        compat::WorkerPool::finish();
        return gl.count("glTexImage2D");
    };
    EXPECT_EQ(passFrame(), 0);
    EXPECT_EQ(frameWith({b}), 1);
    EXPECT_EQ(passFrame(), 2);
    EXPECT_EQ(frameWith({a, b, c}), 0);

    Texture::releaseAllOnDemand();
    a->expect();
    Texture::takeOverExpected();
    EXPECT_EQ(frameWith({a}), 1) << "whoever reads it";
    b->expect();
    Texture::takeOverExpected();
    Texture::releaseAllOnDemand();
    compat::WorkerPool::finish();
    EXPECT_EQ(passFrame(), 0) << "nobody waits for it any more";
}

TEST_F(TextureOnDemand, DamageInItsHeadOrItsPixelsIsLoggedOnce) {
    const std::string whole = files.contents["a.png"];
    for (const size_t length : {size_t(30), whole.size() - 1}) {
        files.contents["a.png"] = whole.substr(0, length);
        testing::internal::CaptureStdout();
        const auto texture = picture();
        frameWith({texture});
        frameWith({texture});
        const std::string log = testing::internal::GetCapturedStdout();
        EXPECT_THAT(log, testing::HasSubstr("a.png"));
        EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    }
}
