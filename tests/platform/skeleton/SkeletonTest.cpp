#include "platform/skeleton/Skeleton.h"
#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/SkeletonJson.h"
#include "platform/skeleton/SkeletonMeshRenderer.h"
#include "support/DrawingTest.h"

using namespace platform;

namespace {

// An arm of 100 with a hand at its end; the half by the shoulder is thinner. "wave" lifts it by 90 degrees in
// a second, "drop" holds it at -90.
constexpr const char* ARM = R"({
"bones": [{"name": "root", "parent": -1}, {"name": "arm", "parent": 0, "x": 10, "picture": [0, -5, 100, 10],
           "air": [0, 0, 0, 0, 0, 0, 0, 0, 255, 255, 255, 255, 255, 255, 255, 255]},
          {"name": "hand", "parent": 1, "x": 100}],
"drawing order": [1],
"animations": [
  {"name": "wave", "length": 1, "bones": {"arm": {"turn": [0, 0, 1, 90]}}, "events": [{"name": "clap", "time": 0.5}]},
  {"name": "drop", "length": 2, "bones": {"arm": {"turn": [0, -90], "alpha": [0, 0.5]}}}
]})";

class SkeletonTest : public support::DrawingTest {
protected:
    SkeletonTest() {
        files.contents["arm.json"] = ARM;
        files.contents["arm.atlas"] =
            "arm.png\nsize: 4,4\nformat: RGBA8888\nfilter: Linear,Linear\nrepeat: none\n"
            "arm\n  rotate: false\n  xy: 0, 0\n  size: 4, 2\n  orig: 4, 2\n"
            "  offset: 0, 0\n  index: -1\n";
        files.contents["arm.png"] = support::ktx(4, 4, 4, std::string(64, '\xff'));
    }

    std::shared_ptr<const SkeletonData> read(const std::string& file, float scale = 1,
                                             engine::TextureAtlas* atlas = nullptr) {
        SkeletonJson json(atlas);
        json.setScale(scale);
        return json.readSkeletonData(files.internalFile(file));
    }
};

struct Figure {
    explicit Figure(std::shared_ptr<const SkeletonData> data)
        : skeleton(data), stateData(data), state(stateData) {
        stateData.setDefaultMix(0);
    }
    // Lets so many seconds pass and returns where the hand is, from the figure's own place.
    std::pair<int, int> handAfter(float seconds) {
        state.update(seconds);
        state.apply(skeleton);
        skeleton.updateWorldTransform();
        const Bone* hand = skeleton.findBone("hand");
        return {int(std::lround(hand->worldX)), int(std::lround(hand->worldY))};
    }
    Skeleton skeleton;
    AnimationStateData stateData;
    AnimationState state;
};

using Place = std::pair<int, int>;

struct Listener : AnimationStateListener {
    void event(int, const Event& event) override { told += event.name + " "; }
    void complete(int, int loops) override { told += "loop" + std::to_string(loops) + " "; }
    std::string told;
};

TEST_F(SkeletonTest, WhatHangsFromABoneTurnsScalesAndMirrorsWithIt) {
    Figure figure(read("arm.json", 2));
    EXPECT_EQ(figure.handAfter(0), Place(220, 0));
    figure.state.setAnimation(0, "wave", false);
    EXPECT_EQ(figure.handAfter(1), Place(20, 200));
    figure.skeleton.setFlip(true, false);
    EXPECT_EQ(figure.handAfter(0), Place(-20, 200));
    figure.skeleton.setBend(0.5f, 0.1f); // to the right, whichever way the figure looks
    EXPECT_EQ(figure.handAfter(0), Place(-19 + 110, 220));
}

TEST_F(SkeletonTest, AQueuedAnimationFollowsWhenTheOneBeforeHasEnded) {
    Figure figure(read("arm.json"));
    figure.state.setAnimation(0, "wave", false).timeScale = 0.5f;
    figure.state.addAnimation(0, "drop", true);
    EXPECT_EQ(figure.handAfter(1.96f).second, 100); // the hand is still up: "wave" plays at half speed
    EXPECT_EQ(figure.handAfter(0.1f), Place(10, -100));
    EXPECT_NEAR(figure.state.getCurrent(0).time, 0.06f, 1e-4f);
}

TEST_F(SkeletonTest, AChangeIsBlendedFromWhereTheFigureWas) {
    Figure figure(read("arm.json"));
    figure.stateData.setMix("wave", "drop", 0.2f);
    figure.state.setAnimation(0, "wave", false);
    figure.handAfter(1);
    figure.state.setAnimation(0, "drop", true);
    EXPECT_EQ(figure.handAfter(0), Place(10, 100));
    EXPECT_EQ(figure.handAfter(0.1f), Place(110, 0)); // half way from 90 to -90 degrees
    EXPECT_EQ(figure.handAfter(0.1f), Place(10, -100));
}

TEST_F(SkeletonTest, EveryLoopTellsItsEventsOnceFromWhereverItStarted) {
    Figure figure(read("arm.json"));
    const auto listener = std::make_shared<Listener>();
    figure.state.addListener(listener);
    figure.state.setAnimation(0, "wave", true).time = 0.75f;
    for (int i = 0; i < 8; ++i) figure.handAfter(0.25f);
    EXPECT_EQ(listener->told, "loop1 clap loop2 clap ");
    figure.state.removeListener(listener.get());
    figure.handAfter(1);
    EXPECT_EQ(listener->told, "loop1 clap loop2 clap ");
}

TEST_F(SkeletonTest, AListenerMayStartAnotherAnimation) {
    struct Restless : AnimationStateListener {
        AnimationState* state;
        void event(int track, const Event&) override { state->setAnimation(track, "drop", true); }
    };
    Figure figure(read("arm.json"));
    const auto listener = std::make_shared<Restless>();
    listener->state = &figure.state;
    figure.state.addListener(listener);
    figure.state.setAnimation(0, "wave", true);
    figure.handAfter(0.6f);
    EXPECT_EQ(figure.handAfter(0.1f), Place(10, -100));
}

TEST_F(SkeletonTest, WhatIsMissingOrDamagedLeavesAStillFigure) {
    Figure figure(read("arm.json"));
    figure.state.setAnimation(0, "drop", true);
    figure.state.setAnimation(0, "Drop", false).time = 5;
    figure.state.addAnimation(1, "sneeze", true);
    EXPECT_EQ(figure.handAfter(1), Place(10, -100));
    EXPECT_EQ(figure.skeleton.findBone("tail"), figure.skeleton.findBone("root"));

    const std::string whole = ARM;
    const auto damaged = [&](const std::string& text) {
        files.contents["damaged.json"] = text;
        Figure other(read("damaged.json"));
        other.state.setAnimation(0, "drop", true);
        other.handAfter(1);
        return other.skeleton.getBones().size();
    };
    const auto with = [&](const std::string& from, const std::string& to) {
        std::string text = whole;
        return text.replace(text.find(from), from.size(), to);
    };
    EXPECT_EQ(damaged(""), 1u);
    EXPECT_EQ(damaged(whole.substr(0, 300)), 1u);
    EXPECT_EQ(damaged(with("\"parent\": 1", "\"parent\": 2")), 2u); // a bone that hangs from itself
    for (const char* keys : {"[]", "[0, 1, 2]", "[1, 0, 0, 90]", "[0, 1e99]", "[0, \"x\"]"})
        EXPECT_EQ(damaged(with("[0, 0, 1, 90]", keys)), 3u) << keys;
    EXPECT_EQ(damaged(with("\"length\": 2", "\"length\": 0")), 3u);
}

TEST_F(SkeletonTest, IsSeenWhereAPictureHoldsSomething) {
    engine::TextureAtlas atlas("arm.atlas");
    Figure figure(read("arm.json", 1, &atlas));
    const auto seen = [&] { // upper and lower edge of either half, then beyond the arm
        std::string places;
        for (const auto& [x, y] : {std::pair(20, 2), {20, -2}, {100, 2}, {100, -2}, {115, 2}, {100, 8}})
            places += figure.skeleton.isSeenAt(float(x), float(y)) ? "x" : ".";
        return places;
    };
    EXPECT_EQ(seen(), "x.xx..");
    figure.skeleton.setFlip(false, true);
    figure.handAfter(0);
    EXPECT_EQ(seen(), ".xxx..");
    figure.state.setAnimation(0, "drop", true);
    figure.handAfter(0);
    EXPECT_EQ(seen(), "......");
}

TEST_F(SkeletonTest, PicturesAreDrawnWithTheirAlphaMultipliedIn) {
    engine::TextureAtlas atlas("arm.atlas");
    Figure figure(read("arm.json", 1, &atlas));
    figure.state.setAnimation(0, "drop", true); // "drop" makes the arm half transparent
    figure.handAfter(0);
    figure.skeleton.setPosition(500, 300);
    figure.skeleton.setColor({1, 0.5f, 0, 1});
    engine::PolygonSpriteBatch batch;
    gl.clear();
    batch.begin();
    SkeletonMeshRenderer().draw(batch, figure.skeleton);
    batch.end();

    ASSERT_EQ(gl.draws.size(), 1u);
    const std::vector<float>& vertices = gl.draws[0].vertices;
    ASSERT_EQ(vertices.size(), 20u);
    EXPECT_NEAR(vertices[10], 515, 0.01f); // the far upper corner, below the shoulder
    EXPECT_NEAR(vertices[11], 200, 0.01f);
    EXPECT_EQ(vertices[2], engine::Color(0.5f, 0.25f, 0, 0.5f).toFloatBits());
    EXPECT_EQ(std::vector<float>(vertices.begin() + 13, vertices.begin() + 15), (std::vector<float>{1, 0}));
}

} // namespace
