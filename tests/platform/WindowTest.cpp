#include "engine/GL20.h"
#include "engine/Input_Keys.h"
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "platform/host/TextBox.h"
#include "platform/host/Typing.h"
#include "support/GameDriver.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <functional>

using engine::Engine;

namespace {

struct Nothing : engine::ApplicationListener {
    void create() override {}
    void render() override {
        for (int code = 0; code < 256; ++code)
            if (Engine::input->keyJustDown(code))
                seen += std::string(engine::Input_Keys::keyName(code)) + " ";
        if (Engine::input->buttonDown(1)) seen += "right ";
        seen += Engine::input->buttonDown(0) ? "press " : "- ";
    }
    std::string seen;
};

void send(SDL_EventType type, auto&& fill) {
    SDL_Event event{};
    event.type = type;
    fill(event);
    SDL_PushEvent(&event);
}

void sendWindow(SDL_WindowEventID what, int width = 0, int height = 0) {
    send(SDL_WINDOWEVENT, [=](SDL_Event& event) {
        event.window.event = what;
        event.window.data1 = width;
        event.window.data2 = height;
    });
}

void sendButton(SDL_EventType type, int x, int y, int button = SDL_BUTTON_LEFT) {
    send(type, [=](SDL_Event& event) {
        event.button.button = Uint8(button);
        event.button.x = x;
        event.button.y = y;
    });
}

// Not by way of SDL: version 2 as a layer over version 3 takes no texts from a program.
void sendText(SDL_EventType type, const char* text) {
    SDL_Event event{};
    event.type = type;
    SDL_strlcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text, sizeof event.text.text);
    platform::Typing::handle(event);
}

TEST(Window, MouseKeysAndTypingArriveWhereTheyBelong) {
    Nothing game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN);
    driver.frames();
    game.seen.clear();

    sendButton(SDL_MOUSEBUTTONDOWN, 700, 20);
    sendButton(SDL_MOUSEBUTTONUP, 700, 20);
    driver.frames(2);
    EXPECT_EQ(Engine::input->pointerX(), 700);
    EXPECT_EQ(Engine::input->pointerY(), 20);

    const auto key = [](SDL_Keycode code, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
        return [=](SDL_Event& event) {
            event.key.keysym.sym = code;
            event.key.keysym.scancode = place;
        };
    };
    const struct {
        SDL_Keycode sign;
        SDL_Scancode place;
    } keys[] = {{SDLK_m, SDL_SCANCODE_SEMICOLON}, // French
                {0x44C, SDL_SCANCODE_M},          // Russian
                {0x11B, SDL_SCANCODE_2},          // Czech
                {SDLK_PRINTSCREEN, SDL_SCANCODE_PRINTSCREEN}};
    for (const auto& [sign, place] : keys) {
        send(SDL_KEYDOWN, key(sign, place));
        driver.frames();
        const auto hold = [press = key(sign, place)](SDL_Event& event) {
            press(event), event.key.repeat = 1;
        };
        send(SDL_KEYDOWN, hold);
        driver.frames();
        send(SDL_KEYUP, key(sign, place));
        driver.frames();
    }
    send(SDL_KEYDOWN, [&](SDL_Event& event) { key(SDLK_e)(event), event.key.keysym.mod = KMOD_LGUI; });
    driver.frames();
    EXPECT_EQ(game.seen, "press - M - - - M - - - 2 - - - - - - - ");

    platform::TextBox::open("");
    driver.frames(); // typing begins with the next frame
    send(SDL_KEYDOWN, key(SDLK_m));
    sendText(SDL_TEXTINPUT, "\u00e9m");
    send(SDL_KEYDOWN, key(SDLK_RETURN));
    driver.frames(2);
    EXPECT_EQ(platform::TextBox::text(), "\u00e9m");
    EXPECT_FALSE(platform::TextBox::isEditing());
    EXPECT_FALSE(Engine::input->keyDown(engine::Input_Keys::M));
}

TEST(Window, WhatIsTypedTakesThePlaceOfAnOfferedTextAlsoAfterATapOnIt) {
    Nothing game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN);
    platform::TextBox::open("Climber", {}, true);
    driver.frames();
    sendButton(SDL_MOUSEBUTTONDOWN, 960, 390);
    sendButton(SDL_MOUSEBUTTONUP, 960, 390);
    driver.frames(3);
    EXPECT_EQ(platform::TextBox::text(), "Climber");
    sendText(SDL_TEXTINPUT, "B");
    sendText(SDL_TEXTINPUT, "o");
    driver.frames(2);
    EXPECT_TRUE(platform::TextBox::isEditing());
    EXPECT_EQ(platform::TextBox::text(), "Bo");
    platform::TextBox::finish();
}

TEST(Window, WhatAnInputMethodComposesIsNeitherLostNorTypedTwice) {
    Nothing game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN);
    const auto enter = [&] {
        send(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_RETURN; });
        driver.frames();
    };
    const struct {
        std::function<void()> act;
        std::string text;
        bool isOpen;
    } CASES[] = {
        {[&] { // Vietnamese: Enter ends the word and the name
             sendText(SDL_TEXTEDITING, "V\u0103n");
             enter();
             sendText(SDL_TEXTINPUT, "V\u0103n");
             sendText(SDL_TEXTEDITING, "");
         },
         "V\u0103n", false},
        {[&] { // an input method that shows the word in a window of its own, and needs the Enter for that
             enter();
             sendText(SDL_TEXTINPUT, "\u5C71");
         },
         "\u5C71", true},
        {[&] { // no input method, and a hand that is quicker than the frames
             sendText(SDL_TEXTINPUT, "Zo");
             enter();
             SDL_Event event{};
             event.type = SDL_KEYDOWN;
             event.key.keysym.sym = SDLK_e;
             platform::Typing::handle(event);
             sendText(SDL_TEXTINPUT, "e");
         },
         "Zo", false},
        {[&] { // a click right behind Enter
             sendText(SDL_TEXTINPUT, "Zo");
             send(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_KP_ENTER; });
             sendButton(SDL_MOUSEBUTTONDOWN, 100, 100);
             sendButton(SDL_MOUSEBUTTONUP, 100, 100);
             driver.frames(2);
             EXPECT_EQ(platform::TextBox::end(), platform::TextBox::End::ENTERED);
         },
         "Zo", false},
        {[&] { // the Enter that opened the box is still held
             send(SDL_KEYDOWN, [](SDL_Event& event) {
                 event.key.keysym.sym = SDLK_RETURN;
                 event.key.repeat = 1;
             });
         },
         "", true},
        {[&] { // a click beside the box, which is opened again
             sendText(SDL_TEXTEDITING, "\uB155");
             sendButton(SDL_MOUSEBUTTONDOWN, 100, 100);
             sendButton(SDL_MOUSEBUTTONUP, 100, 100);
             driver.frames(2);
             EXPECT_EQ(platform::TextBox::poll(), "\uB155");
             platform::TextBox::open("\uB155");
             driver.frames();
             sendText(SDL_TEXTINPUT, "\uB155"); // some hand it over all the same
         },
         "\uB155", true},
    };
    for (const auto& [act, text, isOpen] : CASES) {
        platform::TextBox::open("");
        driver.frames();
        act();
        driver.frames(2);
        EXPECT_EQ(platform::TextBox::text(), text);
        EXPECT_EQ(platform::TextBox::isEditing(), isOpen) << text;
        platform::TextBox::finish();
        driver.frames();
    }
}

TEST(Window, PressesBetweenTwoFramesAreSeenOneByOneWhereTheyWereMade) {
    struct Watched : Nothing {
        void render() override {
            if (Engine::input->pointerDeltaX() != 0) seen += std::to_string(Engine::input->pointerX()) + " ";
            Nothing::render();
        }
    } game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN);
    driver.frames();

    const auto press = [](SDL_Keycode sign) {
        for (const auto type : {SDL_KEYDOWN, SDL_KEYUP})
            send(type, [=](SDL_Event& event) { event.key.keysym.sym = sign; });
    };
    const auto move = [](int x, uint32_t held = 0) {
        send(SDL_MOUSEMOTION, [=](SDL_Event& event) { event.motion.x = x, event.motion.state = held; });
    };
    const auto click = [&](int x, int button = SDL_BUTTON_LEFT) {
        move(x);
        for (const auto type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) sendButton(type, x, 500, button);
    };
    const auto drag = [&](int from, int to) {
        move(from);
        sendButton(SDL_MOUSEBUTTONDOWN, from, 500);
        move(to, SDL_BUTTON_LMASK);
        sendButton(SDL_MOUSEBUTTONUP, to, 500);
    };
    const struct {
        std::function<void()> act;
        std::string seen;
    } CASES[] = {
        {[&] { click(100), click(900), click(901); }, "100 press - 900 press - 901 press "},
        {[&] { click(100), click(102), click(101), move(300); },
         "100 press - 101 press - 300 "}, // hammered on
        {[&] { drag(100, 500), click(501), move(560); }, "100 press 500 press - 501 press - 560 "},
        {[&] { click(100, SDL_BUTTON_RIGHT), click(500), move(700); }, "100 right - 500 - press - 700 "},
        {[&] { move(100), press(SDLK_RETURN), move(300); }, "100 Enter - 300 "},
        {[&] { click(100, SDL_BUTTON_RIGHT), click(500, SDL_BUTTON_RIGHT); }, "100 right - 500 - right "},
        {[&] { click(100), press(SDLK_e), press(SDLK_e), press(SDLK_e), press(SDLK_1); },
         "100 press - E - E - 1 "},
        {[&] { press(SDLK_RIGHT), press(SDLK_RIGHT), press(SDLK_RETURN); }, "Right - Right - Enter "},
        {[&] { // while the other hand rests on the mouse
             for (const int x : {1, 0, 1, 0}) press(SDLK_e), move(x);
         },
         "E - E "},
    };
    for (const auto& [act, seen] : CASES) {
        move(0);
        driver.frames(2);
        game.seen.clear();
        act();
        driver.frames(8);
        while (game.seen.ends_with("- ")) game.seen.resize(game.seen.size() - 2);
        EXPECT_EQ(game.seen, seen);
    }
}

TEST(Window, AMouseButtonThatIsLetGoElsewhereHoldsNothing) {
    Nothing game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN);
    driver.frames();
    game.seen.clear();

    sendButton(SDL_MOUSEBUTTONDOWN, 700, 900);
    send(SDL_MOUSEMOTION, [](SDL_Event& event) {
        event.motion.x = event.motion.y = 500;
        event.motion.state = SDL_BUTTON_LMASK;
    });
    driver.frames(2);
    sendWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    driver.frames(2);
    EXPECT_EQ(game.seen, "press press - - ");
    EXPECT_LT(Engine::input->pointerX(), 0) << "or it would be a click on what lies there";

    sendButton(SDL_MOUSEBUTTONUP, 100, 100); // over the window, but not meant for it
    driver.frames(2);
    sendWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
    sendButton(SDL_MOUSEBUTTONUP, 300, 200); // SDL has kept the press to itself
    driver.frames(2);
    EXPECT_EQ(game.seen, "press press - - - - press - ");
    EXPECT_EQ(Engine::input->pointerX(), 300);
}

TEST(Window, WhenItsSizeChangesTheWholePictureStaysInItsMiddle) {
    struct White : engine::ApplicationListener {
        void create() override {}
        void render() override {
            engine::Pixmap white(1, 1, engine::Format::RGBA8888);
            white.fill(engine::Color::WHITE);
            Engine::gl->glClear(engine::gl::COLOR_BUFFER_BIT);
            engine::SpriteBatch batch;
            batch.begin();
            batch.drawTextureRect(std::make_shared<engine::Texture>(white), 0, 0, 1920, 1080);
            batch.end();
        }
    } game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN);
    // The window has opened at 2560 x 1200. At half the width the picture shrinks to 1280 x 600, and 300
    // pixels are left above and below it.
    sendWindow(SDL_WINDOWEVENT_SIZE_CHANGED, 1280, 1200);
    sendButton(SDL_MOUSEBUTTONDOWN, 480, 310);
    sendButton(SDL_MOUSEBUTTONUP, 480, 310);
    driver.frames(2);
    EXPECT_EQ(Engine::input->pointerX(), 960);
    EXPECT_EQ(Engine::input->pointerY(), 20);
    EXPECT_EQ(driver.pixel(950, 310)[0], 255);
    EXPECT_EQ(driver.pixel(950, 290)[0], 0);
    EXPECT_EQ(driver.pixel(970, 310)[0], 0);
    sendWindow(SDL_WINDOWEVENT_SIZE_CHANGED, 2560, 1200);
    driver.frames();
    EXPECT_EQ(driver.pixel(1910, 10)[0], 255);
}

} // namespace
