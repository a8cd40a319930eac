#pragma once
// The whole game at its title menu, for a player who has a save slot.
#include "game/QuillmarnGame.h"
#include "game/base/prefs/Prefs.h"
#include "support/Menu.h"

namespace support {

struct Title {
    explicit Title(Player player = Player::NEW, Screen screen = Screen::NONE, ScreenSize size = {})
        : driver(game, screen, player, size) {
        reachMenu(driver);
        game.saveSlotPrefs->writeInt("DEFAULT_SLOT", 0);
        menu().open(quillmarn::CurScreen::MAIN_MENU);
        driver.frameLength = 0.05f;
    }

    quillmarn::MainMenuScreen& menu() { return *game.mainMenuScreen; }
    template <class Kind> Kind& open(quillmarn::CurScreen id) {
        menu().open(id);
        driver.frames(2);
        return menu().get<Kind>(id);
    }
    void tap(const quillmarn::Hitbox& box) { support::tap(driver, box); }
    void tap(const quillmarn::Button& button) { tap(button.hitbox); }
    void press(int key, int times = 1) {
        for (; times > 0; --times) driver.press(key);
    }
    void waitForFade() { driver.frames(25); }

    quillmarn::QuillmarnGame game;
    GameDriver driver;
};

} // namespace support
