#include "game/run/screens/end/UnlockCharacterScreen.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/screens/CurrentScreen.h"

namespace quillmarn {

void UnlockCharacterScreen::open(Ref<AbstractUnlock> climber) {
    unlock = std::move(climber);
    unlock->player->playSelectionFlourish();
    becomeCurrent(CurrentScreen::UNLOCK);
    reopen();
}

void UnlockCharacterScreen::reopen() {
    UnlockScreen::reopen();
    if (unlock) present(*unlock, onScreenX(0.5f));
}

void UnlockCharacterScreen::onRoomLeft() {
    UnlockScreen::onRoomLeft();
    unlock = nullptr;
}

void UnlockCharacterScreen::update() {
    updateLights();
    confirmButton.update();
}

void UnlockCharacterScreen::render(SpriteBatch& batch) {
    renderLights(batch);
    if (unlock) renderUnlock(batch, *unlock);
    confirmButton.render(batch);
}

} // namespace quillmarn
