#include "game/run/ui/buttons/CancelButton.h"

#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

void CancelButton::showButton() { showButton(LocalizedStrings::getUIStrings("Cancel Button").TEXT[0]); }

void CancelButton::showButton(std::string text) {
    setLabel(std::move(text));
    hideAtOnce();
    Button::showButton();
}

void CancelButton::showAtOnce(std::string text) {
    setLabel(std::move(text));
    Button::showAtOnce();
}

void CancelButton::update() {
    if (!Button::update()) return;
    AbstractDungeon::swappingScreen = InputHelper::pressedEscape = false;
    hideButton();
    if (RunScreen* screen = RunScreens::screenOf(AbstractDungeon::screen)) screen->cancel();
}

} // namespace quillmarn
