#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/Skeleton.h"
#include "support/DrawingTest.h"
#include "support/Fight.h"

using namespace quillmarn;

namespace {

struct Posed : AbstractPlayer {
    using AbstractPlayer::poseSkeleton;
};

// A body that is one bone, 100 above the ground.
struct CreatureBody : support::DrawingTest {
    support::Fight fight;
    AbstractPlayer& player = fight.player();

    void SetUp() override {
        engine::Engine::gl = &gl;
        engine::Engine::files = &files;
        engine::Engine::graphics = &graphics;
        graphics.delta = 1 / 60.f;
        files.contents["body.atlas"] = "";
        files.contents["body.json"] =
            R"({"bones": [{"name": "root", "parent": -1}, {"name": "head", "parent": 0, "y": 100}],
            "drawing order": [], "animations": [{"name": "Idle", "length": 4, "bones": {}}, {"name": "Attack", "length": 1, "bones": {}}]})";
        player.loadSkeleton("body.atlas", "body.json");
        player.loopAnimation("Idle", 0.5f);
    }
    void TearDown() override { static_cast<platform::Figure&>(player) = {}; }
};

TEST_F(CreatureBody, ABlowLeansIntoItAndEndsInTheOldBreath) {
    const platform::Bone* head = player.skeleton->findBone("head");
    std::vector<float> leans;
    player.animateAttackSlow();
    for (int frame = 0; frame < 150; ++frame) {
        player.stepAnimation();
        (player.*&Posed::poseSkeleton)();
        leans.push_back(head->worldX);
    }
    EXPECT_GT(std::ranges::max(leans), 8);
    EXPECT_LT(std::ranges::min(leans), -0.3f); // the body swings back, too
    EXPECT_NEAR(leans.back(), 0, 0.2f);
    EXPECT_EQ(player.animState->getCurrent(0).endTime, 4);
    EXPECT_EQ(player.animState->getCurrent(0).timeScale, 0.5f);
}

TEST_F(CreatureBody, ALeapIsAsHighAndAsLongOnASlowScreen) {
    for (const float framesASecond : {60.f, 30.f}) {
        graphics.delta = 1 / framesASecond;
        player.animateJump();
        float highest = 0, seconds = 0;
        do {
            player.stepAnimation();
            highest = std::max(highest, player.animOffsetY);
            seconds += graphics.delta;
        } while (player.animOffsetY > 0);
        EXPECT_NEAR(highest, 120, 12);
        EXPECT_NEAR(seconds, 1, 0.05f);
    }
}

} // namespace
