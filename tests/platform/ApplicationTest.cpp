#include "compat/WorkerPool.h"
#include "engine/GL20.h"
#include "engine/Input_Keys.h"
#include "engine/graphics/FPSLogger.h"
#include "platform/host/Alert.h"
#include "platform/host/TextBox.h"
#include "platform/host/TouchScreen.h"
#include "support/GameDriver.h"

#include <gtest/gtest.h>

#include <semaphore>
#include <stdexcept>
#include <thread>
#include <utility>

using engine::Engine;
using platform::ConsoleApplication;
using support::GameDriver;

namespace {

struct Game : engine::ApplicationListener {
    void create() override { log += "create "; }
    void render() override {
        log += "frame ";
        if (onFrame) onFrame();
    }
    void dispose() override { log += "dispose "; }
    std::function<void()> onFrame;
    std::string log;
};

TEST(Application, ATaskMayPostAnotherWhichRunsInTheNextFrame) {
    Game game;
    GameDriver driver(game);
    Engine::app->postRunnable([&] {
        game.log += "first ";
        Engine::app->postRunnable([&] { game.log += "second "; });
    });
    driver.frames(2);
    EXPECT_EQ(game.log, "create first frame second frame ");
}

TEST(Application, LeavingEndsTheLoopAndSavesBeforeTheGameGoes) {
    Game game;
    std::counting_semaphore saved(0);
    {
        GameDriver driver(game);
        ConsoleApplication::saveProgress = [&] {
            game.log += "save ";
            saved.release();
        };
        compat::WorkerPool::run([&] { // like a task that waits for the player until the game ends
            if (saved.try_acquire_for(std::chrono::seconds(10))) game.log += "task ";
        });
        ConsoleApplication::onShutdown([&] { game.log += "release "; });
        ConsoleApplication::onShutdown([&] { throw std::runtime_error("no such picture"); });
        game.onFrame = [] { Engine::app->requestExit(); };
        EXPECT_FALSE(driver.frames(5));
    }
    EXPECT_EQ(game.log, "create frame save task save release dispose ");
    EXPECT_EQ(Engine::app, nullptr);
}

TEST(Application, AnErrorLeavesTheFrameAndStillSaves) {
    Game game;
    const auto play = [&] {
        GameDriver driver(game);
        ConsoleApplication::saveProgress = [&] { game.log += "save "; };
        game.onFrame = [] { throw std::runtime_error("no such card"); };
        driver.frames();
    };
    EXPECT_THROW(play(), std::runtime_error);
    EXPECT_EQ(game.log, "create frame save save dispose ");
}

TEST(Application, WhatIsPressedDuringAFrameThatIsDroppedComesInTheNext) {
    Game game;
    GameDriver driver(game);
    game.onFrame = [&] {
        if (Engine::input->buttonDown(0)) game.log += "left ";
        if (Engine::input->buttonDown(1)) game.log += "right ";
        if (Engine::input->keyJustDown(engine::Input_Keys::ENTER)) game.log += "key ";
    };
    driver.frameLength = 0.3f;
    platform::TouchScreen::setSecondButton(true);
    platform::TouchScreen::setSecondButton(false);
    driver.tap(100, 100);
    driver.press(engine::Input_Keys::ENTER);
    driver.frameLength = 0.02f;
    driver.frames(2);
    EXPECT_EQ(game.log, "create frame left right key frame ");
}

TEST(Application, TimePassesWhereEveryFrameIsSlowButNotWhileTheGameLoads) {
    Game game;
    GameDriver driver(game);
    bool isDrawn = true;
    float seen = 0;
    game.onFrame = [&] {
        isDrawn = true;
        seen += Engine::graphics->frameDelta();
    };
    // Draws some frames that take so long, and returns how much of that time the game has seen.
    const auto share = [&](int frames, float length) {
        float passed = seen = 0;
        for (; frames > 0; driver.frames(), passed += driver.frameLength) {
            frames -= isDrawn;
            driver.frameLength = std::exchange(isDrawn, false) ? length : 0.001f;
        }
        return seen / passed;
    };
    EXPECT_LT(share(4, 2), 0.01f); // loading
    EXPECT_GT(share(2, 0.02f), 0.9f);
    EXPECT_GT(share(50, 0.3f), 0.7f);
    EXPECT_LT(share(1, 3600), 0.01f); // the machine slept
}

TEST(Application, TheFrameRateIsLoggedOnceASecond) {
    Game game;
    GameDriver driver(game);
    driver.frameLength = 1 / 8.f;
    driver.frames(20);
    engine::FPSLogger rate;
    game.onFrame = [&] { rate.log(); };
    testing::internal::CaptureStdout();
    driver.frames(20);
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "info FPSLogger: fps: 8\ninfo FPSLogger: fps: 8\n");
}

TEST(Application, TheOnlyDisplayModeIsThatOfTheWindow) {
    Game game;
    GameDriver driver(game, support::Screen::NONE, support::Player::NEW, support::FOUR_BY_THREE);
    const auto modes = Engine::graphics->displayModesOf(Engine::graphics->primaryMonitor());
    ASSERT_EQ(modes.size(), 1u);
    EXPECT_EQ(modes[0].toString(), "1600x1200, bpp: 32, hz: 60");
}

TEST(Application, TexturesReleasedAnywhereAreDeletedByTheNextFrame) {
    Game game;
    GameDriver driver(game);
    for (int texture : {5, 0, 7}) Engine::graphics->queueTextureDelete(texture);
    driver.frames(2);
    std::vector<float> deleted;
    for (const auto& call : driver.recordingGL.calls)
        if (call.name == "glDeleteTexture") deleted.push_back(call.arguments[0]);
    EXPECT_EQ(deleted, (std::vector<float>{5, 7}));
}

TEST(Application, TypingGoesToTheTextBoxAndNotToTheGame) {
    Game game;
    GameDriver driver(game);
    bool sawEnter = false;
    game.onFrame = [&] { sawEnter |= Engine::input->keyJustDown(engine::Input_Keys::ENTER); };
    platform::TextBox::open("Ann");
    driver.type("a and twenty more letters");
    EXPECT_EQ(platform::TextBox::text(), "Anna and twenty more");
    EXPECT_FALSE(platform::TextBox::isEditing() || sawEnter);
    driver.press(engine::Input_Keys::ENTER);
    EXPECT_TRUE(sawEnter);
}

TEST(Application, AnOfferedTextMakesWayUntilThePlayerChangesIt) {
    using platform::TextBox;
    const struct {
        void (*change)();
        const char* text;
    } CASES[] = {{[] {}, "b"}, {TextBox::addLetter, "Annab"}, {TextBox::backspace, "Anb"}};
    for (const auto& [change, text] : CASES) {
        TextBox::open("Ann", {}, true);
        change();
        TextBox::type("b");
        EXPECT_EQ(TextBox::text(), text);
        TextBox::finish();
    }
}

TEST(Application, TheTextBoxStandsOverTheFrameUntilThePlayerPressesBesideIt) {
    Game game;
    GameDriver driver(game, support::Screen::OFFSCREEN);
    game.onFrame = [] { Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT); };
    platform::TextBox::open("Ann");
    driver.frames();
    EXPECT_GT(driver.pixel(960, 690)[0], 200);
    driver.tap(1210, 690); // the text box's cross
    EXPECT_EQ(platform::TextBox::poll(), std::nullopt);
    platform::TextBox::type("Bo");
    driver.tap(100, 100);
    EXPECT_EQ(platform::TextBox::poll(), "Bo");
    EXPECT_EQ(driver.pixel(960, 690)[0], 0);
}

TEST(Application, AnAlertIsAnsweredInTheFramesAndLeavingCancelsIt) {
    using Keys = engine::Input_Keys;
    const struct {
        void (*play)(GameDriver&);
        size_t answer;
    } CASES[] = {{[](GameDriver& driver) { driver.tap(960, 350); }, 1},
                 {[](GameDriver& driver) { driver.press(Keys::RIGHT), driver.press(Keys::ENTER); }, 0},
                 {[](GameDriver& driver) { driver.press(Keys::ESCAPE), driver.tap(960, 350); }, 2},
                 // Neither Enter without a focus nor a drag is an answer.
                 {[](GameDriver& driver) { driver.press(Keys::ENTER), driver.drag(670, 350, 960, 350); }, 2}};
    const platform::Alert alert{"Which?", "", {"This", "That", "Cancel"}};
    for (const auto& [play, answer] : CASES) {
        Game game;
        size_t given = 9;
        {
            GameDriver driver(game);
            compat::WorkerPool::run([&] { given = alert.ask(); });
            while (!platform::Alert::shown()) std::this_thread::yield();
            driver.frames();
            play(driver);
        }
        EXPECT_EQ(given, answer);
    }
    EXPECT_EQ(alert.ask(), 2u); // once the game has ended, the answer is Cancel
}

TEST(Application, WhatIsDrawnOffscreenCanBeSeen) {
    Game game;
    GameDriver driver(game, support::Screen::OFFSCREEN);
    game.onFrame = [] {
        // A finger on the right half of the screen turns it from red to green.
        const bool isTapped = Engine::input->buttonDown(0) && Engine::input->pointerX() > 960;
        Engine::gl->glClearColor(!isTapped, isTapped, 0, 1);
        Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT);
        if (isTapped) Engine::app->requestExit();
    };
    driver.frames();
    EXPECT_EQ(driver.pixel(960, 540), (std::array<uint8_t, 4>{255, 0, 0, 255}));
    driver.tap(1900, 10);
    EXPECT_EQ(driver.pixel(960, 540), (std::array<uint8_t, 4>{0, 255, 0, 255}));
}

} // namespace
