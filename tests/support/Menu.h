#pragma once
// The player's hands in the title menu of a game that a GameDriver runs.
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "support/GameDriver.h"

namespace support {

// Through the splash, until the profile is loaded and the buttons stand. A new player is asked for a name
// then.
quillmarn::MainMenuScreen& reachMenu(GameDriver& driver);
void signInWithoutTips(GameDriver& driver); // from the splash on, as a new player

void tap(GameDriver& driver, const quillmarn::Hitbox& box);
void tap(GameDriver& driver, quillmarn::MenuButton::ClickResult button);

} // namespace support
