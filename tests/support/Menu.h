#pragma once
// The player's hands in the title menu of a game that a GameDriver runs.
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "support/GameDriver.h"

namespace support {

// Gets past the splash and waits for the profile and the buttons. A new player is then asked for a name.
quillmarn::MainMenuScreen& reachMenu(GameDriver& driver);
void signInWithoutTips(GameDriver& driver); // from the splash on, as a new player

void tap(GameDriver& driver, const quillmarn::Hitbox& box);
void tap(GameDriver& driver, quillmarn::MenuButton::ClickResult button);

} // namespace support
