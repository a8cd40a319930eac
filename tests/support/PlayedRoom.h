#pragma once
// The whole game, played by finger and keys, in a room of the first act that a test has picked.
#include "game/QuillmarnGame.h"
#include "game/base/input/Hitbox.h"
#include "support/GameDriver.h"
#include "support/Run.h"
#include "support/profile.h"

namespace support {

struct PlayedRoom {
    explicit PlayedRoom(Screen screen = Screen::NONE, ScreenSize size = {})
        : driver(game, screen, Player::NEW, size) {
        driver.frameLength = 0.1f;
        waitForProfile(driver);
        startBelowMap(1);
    }
    void enter(const quillmarn::Ref<quillmarn::AbstractRoom>& room) {
        quillmarn::AbstractDungeon::firstRoomChosen = true;
        quillmarn::AbstractDungeon::enterRoom(
            quillmarn::make<quillmarn::MapRoomNode>(0, 0, room.get()).get());
        driver.frames(20);
    }
    void tap(const quillmarn::Hitbox& box) { driver.tap(box.cX, box.cY), driver.frames(2); }
    void press(int key) { driver.press(key), driver.frames(2); }

    quillmarn::QuillmarnGame game;
    GameDriver driver;
};

} // namespace support
