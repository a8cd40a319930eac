#include "game/run/screens/RunScreen.h"

#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

void RunScreen::onClose() { Dungeon::resetScreenOverlay(); }
void RunScreen::cancel() { Dungeon::closeCurrentScreen(); }

void RunScreen::becomeCurrent(CurrentScreen id) {
    Dungeon::player->releaseCard();
    Dungeon::topPanel->clearHover();
    Dungeon::dynamicBanner->hide();
    Dungeon::screen = id;
    Dungeon::isScreenUp = true;
    PeekButton::isPeeking = false;
}

void RunScreen::coverRoom(float darkness) {
    OverlayMenu& overlay = *Dungeon::overlayMenu;
    if (Dungeon::inCombat()) overlay.hideCombatPanels();
    overlay.proceedButton->hideButton();
    overlay.setBlackScreenTarget(darkness);
}

void RunScreen::showCancelButton(std::string label) {
    Dungeon::overlayMenu->cancelButton->show(std::move(label));
}

void RunScreen::hideCancelButton() { Dungeon::overlayMenu->cancelButton->hideButton(); }

} // namespace quillmarn
