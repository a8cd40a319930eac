#include "support/Menu.h"

#include "game/QuillmarnGame.h"
#include "game/base/prefs/TipTracker.h"

#include <algorithm>
#include <stdexcept>
#include <thread>

namespace support {

using namespace quillmarn;

MainMenuScreen& reachMenu(GameDriver& driver) {
    const float usual = std::exchange(driver.frameLength, 0.25f);
    driver.frames();
    driver.tap(1000, 10);
    const auto& menu = QuillmarnGame::mainMenuScreen;
    while (!(menu && menu->titleBackground.slide == 0) && driver.frames()) std::this_thread::yield();
    driver.frameLength = usual;
    return *menu;
}

void signInWithoutTips(GameDriver& driver) {
    reachMenu(driver);
    driver.type("Ann");
    TipTracker::retireEveryTip();
}

void tap(GameDriver& driver, const Hitbox& box) { driver.tap(box.cX, box.cY); }

void tap(GameDriver& driver, MenuButton::ClickResult button) {
    const auto& buttons = QuillmarnGame::mainMenuScreen->buttons;
    const auto found = std::ranges::find(buttons, button, &MenuButton::result);
    if (found == buttons.end()) throw std::logic_error("The menu has no such button");
    tap(driver, found->hitbox);
}

} // namespace support
