#include "game/run/screens/options/SettingsScreen.h"

#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/options/InputSettingsPanel.h"
#include "game/run/screens/options/OptionsPanel.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

namespace {

// An abandoned run counts as lost.
void abandonRun() {
    Dungeon::previousScreen = CurrentScreen::NULL_SCREEN;
    Dungeon::closeCurrentScreen();
    Dungeon::player->dead = true;
    DeathScreen::open();
}

// The save of the current room stays, and the run can go on from there.
void quitToMenu() {
    Services::music->fadeOutAllTracks();
    CurrentRun::requestReturnToMenu(1);
}

} // namespace

void OptionsScreen::openAs(CurrentScreen id) {
    Services::sound->play("UI_CLICK_1");
    becomeCurrent(id);
    Dungeon::topPanel->selectionMode = false;
    reopen();
}

void OptionsScreen::reopen() {
    page = makePage();
    coverRoom();
    showCancelButton(LocalizedStrings::getUIStrings("MainMenuScreen").TEXT[2]);
}

void OptionsScreen::onClose() {
    hideCancelButton();
    AsyncSaver::flush();
    RunScreen::onClose();
}

void OptionsScreen::update() {
    Dungeon::overlayMenu->cancelButton->isHidden = page->isAsking() || Services::startOver;
    if (!Services::startOver) page->update();
}

std::unique_ptr<OptionsPage> SettingsScreen::makePage() const {
    auto panel = std::make_unique<OptionsPanel>([] { Dungeon::scene->applyAmbienceSetting(); });
    panel->addButton(
        "Controls", [] { Dungeon::inputSettingsScreen->open(); }, ImageMaster::OPTION_QUIT_BUTTON);
    if (Dungeon::deathScreen || Dungeon::victoryScreen) return panel; // the run is over
    panel->addButton("Save and Quit", quitToMenu, ImageMaster::OPTION_QUIT_BUTTON);
    panel->addButton(Settings::isDailyRun    ? "Abandon Daily"
                     : Settings::isCounted() ? "Abandon"
                                             : "Abandon Uncounted",
                     abandonRun, ImageMaster::OPTION_ABANDON, ConfirmPopup::FOR_GOOD);
    return panel;
}

void InputSettingsScreen::onClose() {
    page = nullptr; // the page may be waiting for a key
    OptionsScreen::onClose();
}

void InputSettingsScreen::cancel() { Dungeon::settingsScreen->open(); }

std::unique_ptr<OptionsPage> InputSettingsScreen::makePage() const {
    return std::make_unique<InputSettingsPanel>();
}

} // namespace quillmarn
