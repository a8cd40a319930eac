#pragma once
// The whole game, played by finger and keys. A Title or a PlayedRoom says where that begins.
#include "compat/WorkerPool.h"
#include "game/QuillmarnGame.h"
#include "game/base/widgets/Button.h"
#include "support/Menu.h"

namespace support {

struct PlayedGame {
    explicit PlayedGame(Screen screen = Screen::NONE, Player player = Player::NEW, ScreenSize size = {})
        : driver(game, screen, player, size) {}

    void tap(const quillmarn::Hitbox& box) { driver.tap(box.cX, box.cY), settle(); }
    void tap(const quillmarn::Button& button) { tap(button.hitbox); }
    void press(int key, int times = 1) {
        for (; times > 0; --times) driver.press(key), settle();
    }
    void press(std::initializer_list<int> keys) {
        for (const int key : keys) press(key);
    }

    quillmarn::MainMenuScreen& menu() { return *game.mainMenuScreen; }
    void tap(quillmarn::MenuButton::ClickResult button) { support::tap(driver, button), settle(); }
    template <class Kind> Kind& open(quillmarn::CurScreen id) {
        menu().open(id);
        driver.frames(2), settle();
        return menu().get<Kind>(id);
    }
    void waitForFade() { driver.frames(25); }

    void settle() { // waits until what was asked for has come and moved to its place
        compat::WorkerPool::finish();
        driver.frames(pause > 0 ? pause : int(0.3f / driver.frameLength));
    }

    quillmarn::QuillmarnGame game;
    GameDriver driver;
    int pause = 0; // frames after each tap and each key; 0: as long as a person takes
};

} // namespace support
