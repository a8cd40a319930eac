#pragma once
// The whole game at its title menu, for a player who has a save slot.
#include "game/base/prefs/Prefs.h"
#include "support/PlayedGame.h"

namespace support {

struct Title : PlayedGame {
    explicit Title(Player player = Player::NEW, Screen screen = Screen::NONE, ScreenSize size = {})
        : PlayedGame(screen, player, size) {
        reachMenu(driver);
        game.saveSlotPrefs->writeInt("DEFAULT_SLOT", 0);
        menu().open(quillmarn::CurScreen::MAIN_MENU);
        driver.frameLength = 0.05f;
    }
};

} // namespace support
