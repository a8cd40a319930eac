// Map, deck and settings open over the room or over one another, and give way to what was there before.
#include <cmath>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

namespace {

bool isView(CurrentScreen screen) { return RunScreens::isOfKind(screen, ScreenRow::VIEW); }
bool isChoice(CurrentScreen screen) { return RunScreens::isOfKind(screen, ScreenRow::CHOICE); }

// Whether the next room has to be chosen on the map, which then only gives way for a while.
bool isMapForced() { return !Dungeon::dungeonMapScreen->dismissable; }

bool wantsEscape(CurrentScreen id) {
    const RunScreen* const screen = RunScreens::screenOf(id);
    if (screen && screen->takesEscape()) return true;
    const bool isForcedMap = id == CurrentScreen::MAP && isMapForced();
    return !isForcedMap && (isView(id) || !Dungeon::overlayMenu->cancelButton->isHidden);
}

} // namespace

bool TopPanel::isOpen(const Button& button) {
    return Dungeon::screen == button.screen ||
           (button.screen == CurrentScreen::SETTINGS && Dungeon::screen == CurrentScreen::INPUT_SETTINGS);
}

bool TopPanel::isEscapeFree() const {
    return !wantsEscape(Dungeon::screen) && !CInputHelper::isPileViewBlocked() &&
           !Dungeon::player->isDraggingCard;
}

void TopPanel::updateButtons() {
    const float delta = frameTime();
    const auto turn = [&](Button& button, float atRest, float hovered) {
        float target = button.hitbox.hovered ? hovered : atRest;
        if (Dungeon::screen == button.screen) {
            wobble += delta * 4;
            target = MathUtils::sinLookup(wobble) * 15;
        }
        button.angle = MathHelper::easeScaleFast(button.angle, target);
    };
    turn(map, -5, 10);
    turn(deck, 0, 15);
    if (isOpen(settings))
        settings.angle = std::fmod(settings.angle - delta * 300, 360.f); // the cog turns
    else
        turn(settings, 0, -90);

    const bool escaped = InputHelper::pressedEscape && isEscapeFree();
    updateButton(settings, escaped || CInputActionSet::settings.wasJustPressed());
    updateButton(deck,
                 InputActionSet::masterDeck.wasJustPressed() || CInputActionSet::pageLeft.wasJustPressed());
    updateButton(map, InputActionSet::map.wasJustPressed() || CInputActionSet::map.wasJustPressed());
    if (settings.hitbox.justHovered || deck.hitbox.justHovered || map.hitbox.justHovered)
        Services::sound->play("UI_HOVER");
}

void TopPanel::updateButton(Button& button, bool keyPressed) {
    const CurrentScreen screen = Dungeon::screen;
    button.isEnabled = button.open && (screen == CurrentScreen::NONE || isView(screen) || isChoice(screen));
    if (!button.isEnabled) {
        button.hitbox.hovered = button.hitbox.justHovered = false;
        return;
    }
    button.hitbox.update();
    if (!keyPressed && !(button.hitbox.hovered && InputHelper::justClickedLeft)) return;
    if (Dungeon::dungeonMapScreen->isLeaving()) return;
    InputHelper::justClickedLeft = false;
    CInputActionSet::cancel.clearPress(); // Escape has opened something, and must not close it again
    press(button);
}

void TopPanel::press(Button& button) {
    const CurrentScreen screen = Dungeon::screen;
    if (!Dungeon::isScreenUp) return button.open();
    const bool isOnForcedMap = screen == CurrentScreen::MAP && isMapForced();
    if (isOnForcedMap && &button == &map) {
        Services::sound->play("CARD_REJECT");
        return;
    }
    if (screen == button.screen || (&button == &map && isMapForced())) {
        Dungeon::swappingScreen = false;
        if (Dungeon::previousScreen == screen) Dungeon::previousScreen = CurrentScreen::NULL_SCREEN;
        Dungeon::closeCurrentScreen();
        Services::sound->playWithPitchVariation(&button == &deck  ? "DECK_CLOSE"
                                                : &button == &map ? "MAP_CLOSE"
                                                                  : "UI_CLICK_2",
                                                0.05f);
        return;
    }
    isOnForcedMap ? RunScreens::rememberCurrent() : RunScreens::makeWayForView();
    button.open();
}

} // namespace quillmarn
