#include "platform/host/TouchScreen.h"

#include "compat/Timer.h"

#include <gtest/gtest.h>

#include <string>

using platform::TouchScreen;

namespace {

int64_t now = 0;

// Polls as the frames do and writes down what they see: "-" for no finger, "x,y" where it presses.
struct TouchScreenTest : testing::Test {
    void SetUp() override {
        TouchScreen::reset();
        compat::timer::nanoTime = [] { return now; };
    }
    void TearDown() override { compat::timer::nanoTime = compat::timer::steadyNanos; }

    std::string frames(int count) {
        std::string seen;
        for (; count > 0; --count) {
            TouchScreen::poll(x, y, pressed);
            seen += pressed ? std::to_string(x) + "," + std::to_string(y) + " " : "- ";
            now += 16'666'667;
        }
        return seen;
    }

    int x = 0, y = 0;
    bool pressed = false;
};

TEST_F(TouchScreenTest, ATapBetweenTwoFramesIsPressedForOneFrame) {
    TouchScreen::touchDown(100, 50);
    TouchScreen::touchUp(101, 50);
    EXPECT_EQ(frames(3), "101,50 - - ");
    EXPECT_EQ(x, 101) << "the pointer stays where the tap was";
}

TEST_F(TouchScreenTest, ADragIsSeenFirstWhereItBeganAndLastWhereItEnded) {
    TouchScreen::touchDown(100, 100);
    TouchScreen::touchMoved(110, 100); // too little to mean anything
    EXPECT_EQ(frames(2), "- - ");
    TouchScreen::touchMoved(120, 100);
    TouchScreen::touchMoved(130, 100);
    EXPECT_EQ(frames(2), "100,100 130,100 ");
    TouchScreen::touchUp(200, 100);
    EXPECT_EQ(frames(2), "200,100 - ");

    TouchScreen::touchDown(100, 100); // the whole drag falls between two frames
    TouchScreen::touchMoved(300, 100);
    TouchScreen::touchUp(400, 100);
    EXPECT_EQ(frames(3), "100,100 400,100 - ");
}

TEST_F(TouchScreenTest, AFingerHeldStillPressesAfterAFifthOfASecond) {
    TouchScreen::touchDown(5, 6);
    EXPECT_EQ(frames(14), "- - - - - - - - - - - - 5,6 5,6 ");
    TouchScreen::touchUp(5, 6);
    EXPECT_EQ(frames(1), "- ");
}

TEST_F(TouchScreenTest, ANewTouchEndsTheDragWhoseReleaseWasNeverPolled) {
    TouchScreen::touchDown(100, 100);
    TouchScreen::touchMoved(300, 100);
    EXPECT_EQ(frames(2), "100,100 300,100 ");
    TouchScreen::touchUp(300, 100);
    TouchScreen::touchDown(900, 900);
    EXPECT_EQ(frames(1), "- ") << "else the card in hand is dropped at the new place";
}

TEST_F(TouchScreenTest, AMousePointsWithoutPressing) {
    TouchScreen::pointAt(40, 30);
    EXPECT_EQ(frames(1), "- ");
    EXPECT_EQ(x, 40);
    x = 7; // the game has put the pointer elsewhere
    EXPECT_EQ(frames(1), "- ");
    EXPECT_EQ(x, 7) << "until the mouse moves again";
    TouchScreen::touchDown(100, 50);
    TouchScreen::touchUp(100, 50);
    EXPECT_EQ(frames(2), "100,50 - ");
}

TEST_F(TouchScreenTest, AfterAResetTheRestOfTheGestureIsIgnored) {
    TouchScreen::touchDown(100, 100);
    TouchScreen::touchMoved(300, 100);
    TouchScreen::reset();
    TouchScreen::touchMoved(400, 100);
    TouchScreen::touchUp(400, 100);
    EXPECT_EQ(frames(2), "- - ");
}

} // namespace
