#include "engine/Input_Keys.h"
#include "platform/host/TextBox.h"
#include "support/GameDriver.h"

#include <SDL.h>
#include <gtest/gtest.h>

using engine::Engine;

namespace {

struct Nothing : engine::ApplicationListener {
    void create() override {}
    void render() override {
        for (int code = 0; code < 256; ++code)
            if (Engine::input->keyJustDown(code))
                seen += std::string(engine::Input_Keys::keyName(code)) + " ";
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

TEST(Window, MouseKeysAndTypingArriveWhereTheyBelong) {
    Nothing game;
    support::GameDriver driver(game, support::Screen::OFFSCREEN);
    driver.frames();
    game.seen.clear();

    const auto leftAt = [](int x, int y) {
        return [=](SDL_Event& event) {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
        };
    };
    send(SDL_MOUSEBUTTONDOWN, leftAt(700, 20));
    send(SDL_MOUSEBUTTONUP, leftAt(700, 20));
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
        send(SDL_KEYUP, key(sign, place));
        driver.frames();
    }
    EXPECT_EQ(game.seen, "press - M - - M - - 2 - - - - ");

    platform::TextBox::open("");
    driver.frames(); // typing begins with the next frame
    send(SDL_KEYDOWN, key(SDLK_m));
    send(SDL_TEXTINPUT,
         [](SDL_Event& event) { SDL_strlcpy(event.text.text, "\u00e9m", sizeof event.text.text); });
    send(SDL_KEYDOWN, key(SDLK_RETURN));
    driver.frames();
    EXPECT_EQ(platform::TextBox::text(), "\u00e9m");
    EXPECT_FALSE(platform::TextBox::isEditing());
    EXPECT_FALSE(Engine::input->keyDown(41));
}

} // namespace
