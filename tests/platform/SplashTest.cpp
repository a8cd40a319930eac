#include "platform/console/SplashVidController.h"
#include "support/GameDriver.h"

#include <gtest/gtest.h>

using platform::SplashVidController;
using support::GameDriver;
using support::Player;

namespace {

TEST(Splash, EveryShapeOfScreenHasItsFilm) {
    const struct {
        int width, height;
        const char* film;
    } SCREENS[] = {
        {2048, 1536, "4x3_Landscape"},       {2560, 1600, "16x10_Landscape_2880"},
        {1280, 800, "16x10_Landscape_1440"}, {1334, 750, "16x9_Landscape_1920"},
        {2208, 1242, "16x9_Landscape_2560"}, {3840, 2160, "16x9_Landscape_4096"},
        {1600, 900, "16x9_Landscape_5120"},  {2340, 1080, "19.5x9_Landscape"},
        {1000, 1000, "19.5x9_Landscape"},
    };
    for (const auto& [width, height, film] : SCREENS)
        EXPECT_EQ(SplashVidController::chooseSplashMovie(width * 100 / height, width), film);
}

TEST(Splash, AShapeWithoutAFilmOfItsOwnSeesTheUsualOne) {
    SplashVidController splash;
    testing::internal::CaptureStdout();
    GameDriver(splash, support::Screen::NONE, Player::NEW, support::FOUR_BY_THREE).frames();
    EXPECT_EQ(testing::internal::GetCapturedStdout().find("ERROR"), std::string::npos);
}

TEST(Splash, EndsByItselfAndOnlyWhoKnowsItMayCutItShort) {
    const auto framesUntilTheGame = [](Player player, bool isTapped) {
        SplashVidController splash;
        GameDriver driver(splash, support::Screen::NONE, player);
        if (isTapped) driver.tap(960, 540);
        int frames = 0;
        while (driver.frames()) ++frames;
        return frames;
    };
    EXPECT_NEAR(framesUntilTheGame(Player::NEW, true), 3 * 60, 3);
    EXPECT_NEAR(framesUntilTheGame(Player::SAME, false), 3 * 60, 3);
    EXPECT_EQ(framesUntilTheGame(Player::SAME, true), 0);
}

} // namespace
