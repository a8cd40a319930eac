#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/Button.h"
#include "game/base/widgets/Scroller.h"
#include "game/base/widgets/stepFocus.h"
#include "support/Fight.h"

#include <gtest/gtest.h>

using namespace quillmarn;

namespace {

struct Widgets : testing::Test {
    support::Fight services{};

    ~Widgets() override { point(0, 0, false), point(0, 0, false), Settings::isControllerMode = false; }

    // Sets the pointer as the next update will find it.
    static void point(int x, int y, bool isDown) {
        InputHelper::mX = x;
        InputHelper::mY = y;
        InputHelper::justClickedLeft = isDown && !InputHelper::isMouseDown;
        InputHelper::justReleasedClickLeft = !isDown && InputHelper::isMouseDown;
        InputHelper::isMouseDown = isDown;
    }
};

TEST_F(Widgets, AButtonIsPressedWhenItIsLetGoWhileItCanBe) {
    Button button{{.anchor = MIDDLE, .x = 100, .key = &Pad::peek, .isShown = true}};
    const auto click = [&](int releaseX) {
        point(1060, 540, true);
        EXPECT_FALSE(button.update());
        point(releaseX, 540, false);
        return button.update();
    };
    const auto pressKey = [&] {
        Pad::peek.justPressed = true;
        const bool isPressed = button.update();
        EXPECT_NE(std::exchange(Pad::peek.justPressed, false), isPressed) << "who takes the key clears it";
        return isPressed;
    };
    EXPECT_TRUE(click(1100));
    EXPECT_FALSE(click(500));
    EXPECT_TRUE(pressKey());
    button.isDisabled = true;
    EXPECT_FALSE(click(1060) || pressKey());
    button.isDisabled = false;
    button.hideButton();
    EXPECT_FALSE(click(1060) || pressKey());
}

TEST_F(Widgets, AListFollowsTheFingerAndSpringsBack) {
    Scroller scroller{{.from = 900, .to = 100}, ScrollBar(1800, 500, 830)};
    const auto frame = [&](int x, int y, bool isDown) { return point(x, y, isDown), scroller.update(2000); };
    const auto rest = [&] {
        for (int i = 0; i < 90; ++i) frame(0, 0, false);
        return scroller.offset();
    };
    frame(500, 300, true), frame(505, 310, true), frame(505, 310, false);
    EXPECT_TRUE(scroller.isTap());
    scroller.jumpTo(0);
    frame(500, 300, true);
    EXPECT_EQ(frame(500, 700, true), 400);
    EXPECT_EQ(scroller.onScreen(400), 900);
    frame(500, 300, true), frame(500, 300, false);
    EXPECT_FALSE(scroller.isTap()) << "though it came back";

    frame(500, 700, true);
    EXPECT_LT(frame(500, 300, true), 0);
    EXPECT_EQ(rest(), 0);
    EXPECT_EQ(frame(1800, 500, true), 600) << "the middle of the bar";
    EXPECT_EQ(frame(900, 1, true), 1200) << "its end, also beside it";
    rest();
    scroller.reveal(300, 400);
    EXPECT_EQ(rest(), 300);
    scroller.reveal(Hitbox(0, -150, 10, 100));
    EXPECT_EQ(rest(), 550);
}

TEST_F(Widgets, TheFocusRunsRoundItsRowAndColumn) {
    const struct {
        int from;
        CInputAction& key;
        int wrapped, stopped;
    } steps[] = {{NO_FOCUS, Pad::dEast, 0, 0}, {2, Pad::dEast, 0, 2},  {6, Pad::dEast, 6, 6},
                 {3, Pad::dWest, 5, 3},        {4, Pad::dSouth, 1, 4}, {0, Pad::dNorth, 6, 0},
                 {9, Pad::dNorth, 3, 3}};
    Settings::isControllerMode = true;
    for (const auto& [from, key, wrapped, stopped] : steps) {
        key.justPressed = true;
        EXPECT_EQ(stepFocus(from, {.count = 7, .columns = 3}), wrapped) << from;
        EXPECT_EQ(stepFocus(from, {.count = 7, .columns = 3, .wraps = false}), stopped) << from;
        key.clearPress();
    }
    EXPECT_EQ(stepFocus(0, {.count = 0}), NO_FOCUS);
}

} // namespace
