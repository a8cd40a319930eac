#include "game/run/ui/buttons/CancelButton.h"

#include "game/base/localization/LocalizedStrings.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

void CancelButton::showButton() { show(LocalizedStrings::getUIStrings("Cancel Button").TEXT[0]); }

void CancelButton::update() {
    if (!MenuCancelButton::update()) return;
    AbstractDungeon::swappingScreen = false;
    hideButton();
    if (RunScreen* screen = RunScreens::screenOf(AbstractDungeon::screen)) screen->cancel();
}

} // namespace quillmarn
