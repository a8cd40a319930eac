#include "game/base/input/Hitbox.h"
#include "game/base/input/InputHelper.h"

#include <gtest/gtest.h>

#include <tuple>

using namespace quillmarn;

namespace {

class HitboxTest : public testing::Test, public HitboxListener {
protected:
    ~HitboxTest() override {
        point(0, 0);
        Hitbox::isFrozen = nullptr;
    }
    void point(int x, int y, bool pressed = false, bool released = false) {
        InputHelper::mX = x;
        InputHelper::mY = y;
        InputHelper::justClickedLeft = pressed;
        InputHelper::justReleasedClickLeft = released;
    }
    void hoverStarted(Hitbox&) override { told += "hover "; }
    void startClicking(Hitbox&) override { told += "press "; }
    void clicked(Hitbox&) override { told += "click "; }

    Hitbox box{100, 100, 50, 50};
    std::string told;
};

TEST_F(HitboxTest, AClickBeginsAndEndsInside) {
    const auto drag = [&](int fromX, int toX) {
        told.clear();
        for (const auto& [x, pressed, released] :
             {std::tuple(fromX, true, false), std::tuple(toX, false, true)}) {
            point(x, 120, pressed, released);
            box.updateWithListener(*this);
        }
        return told;
    };
    EXPECT_EQ(drag(120, 130), "hover press click ");
    EXPECT_EQ(drag(120, 150), "press "); // the edge is outside
    EXPECT_EQ(drag(100, 120), "hover ");
}

TEST_F(HitboxTest, NothingMovesWhileFrozen) {
    Hitbox::isFrozen = [] { return true; };
    point(320, 320);
    box.updateAt(300, 300);
    EXPECT_EQ(box.x, 100);
    EXPECT_FALSE(box.hovered);
}

} // namespace
