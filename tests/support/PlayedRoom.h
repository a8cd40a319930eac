#pragma once
// The whole game in a room of the first act that a test has picked.
#include "support/PlayedGame.h"
#include "support/Run.h"
#include "support/profile.h"

namespace support {

struct PlayedRoom : PlayedGame {
    explicit PlayedRoom(Screen screen = Screen::NONE, ScreenSize size = {})
        : PlayedGame(screen, Player::NEW, size) {
        driver.frameLength = 0.1f;
        waitForProfile(driver);
        startBelowMap(1);
    }
    void enter(const quillmarn::Ref<quillmarn::AbstractRoom>& room) {
        quillmarn::AbstractDungeon::firstRoomChosen = true;
        quillmarn::AbstractDungeon::enterRoom(quillmarn::make<quillmarn::MapRoomNode>(0, 0, room));
        driver.frames(20);
    }
};

} // namespace support
