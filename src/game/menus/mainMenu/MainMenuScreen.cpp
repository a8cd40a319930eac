#include "game/menus/mainMenu/MainMenuScreen.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "compat/escapeMarkup.h"
#include "game/QuillmarnGame.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/OptionsInMenu.h"
#include "game/menus/charSelect/CharacterSelectScreen.h"
#include "game/menus/compendium/CardLibraryScreen.h"
#include "game/menus/compendium/ItemViewScreens.h"
#include "game/menus/credits/CreditsScreen.h"
#include "game/menus/credits/ZereNarrationScreen.h"
#include "game/menus/custom/CustomModeScreen.h"
#include "game/menus/daily/DailyScreen.h"
#include "game/menus/leaderboards/LeaderboardScreen.h"
#include "game/menus/mainMenu/MenuPanelScreen.h"
#include "game/menus/mainMenu/PatchNotesScreen.h"
#include "game/menus/runHistory/RunHistoryScreen.h"
#include "game/menus/saveSlots/SaveSlotScreen.h"
#include "game/menus/stats/StatsScreen.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/screens/end/DoorUnlockScreen.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

using enum CurScreen;

namespace {

struct DoorInMenu final : MenuScreen {
    DoorInMenu() { door.loadPictures(); }
    void open() override { door.openInMenu(CurrentRun::chosenCharacter, whenLeft); }
    void update() override { door.update(); }
    void render(SpriteBatch& batch) override { door.render(batch); }

    DoorUnlockScreen door;
};

struct MenuRow {
    CurScreen id;
    std::unique_ptr<MenuScreen> (*build)();
    float darkness = 0.8f; // how dark the title gets behind the screen
};

template <class Kind> std::unique_ptr<MenuScreen> build() { return std::make_unique<Kind>(); }

constexpr MenuRow SCREENS[] = {
    {PANEL_MENU, build<MenuPanelScreen>, 0.6f},
    {SAVE_SLOT, build<SaveSlotScreen>, 0.55f},
    {PATCH_NOTES, build<PatchNotesScreen>},
    {CHAR_SELECT, build<CharacterSelectScreen>, 0.25f},

    {DAILY, build<DailyScreen>, 0.88f},
    {CUSTOM, build<CustomModeScreen>, 0.88f},

    {CARD_LIBRARY, build<CardLibraryScreen>},
    {RELIC_VIEW, build<RelicViewScreen>},
    {POTION_VIEW, build<PotionViewScreen>},

    {STATS, build<StatsScreen>, 0.9f},
    {LEADERBOARD, build<LeaderboardScreen>, 0.9f},
    {RUN_HISTORY, build<RunHistoryScreen>, 0.9f},

    {SETTINGS, OptionsInMenu::ofGame},
    {INPUT_SETTINGS, OptionsInMenu::ofControls},

    {CREDITS, build<CreditsScreen>},
    {ZERE_SCREEN, build<ZereNarrationScreen>, 1},
    {DOOR_UNLOCK, build<DoorInMenu>, 1},
};

const MenuRow* rowOf(CurScreen id) {
    const MenuRow* row = std::ranges::find(SCREENS, id, &MenuRow::id);
    return row == std::end(SCREENS) ? nullptr : row;
}

const Texts& texts(const char* id) { return LocalizedStrings::getUIStrings(id).TEXT; }

} // namespace

MainMenuScreen::MainMenuScreen()
    : abandonPopup(
          texts("AbandonPopup")[0], texts("AbandonPopup")[1], [this] { abandonRun(); },
          ConfirmPopup::FOR_GOOD),
      profileHitbox(scaled(16), onScreenY(1) - scaled(130), scaled(459), scaled(116)) {
    Services::music->switchMainTrack("MENU");
    windId = Services::sound->loopSoundAtVolume("WIND", 0);
    applyAmbienceSetting();
}

void MainMenuScreen::createDeferredScreens() {
    UnlockTracker::rebuildLockedLists();
    applyAmbienceSetting();
    setMainMenuButtons();
    titleBackground.activate();
    Images::expectMenus();
    isReady = true;
}

void MainMenuScreen::setMainMenuButtons() {
    using enum MenuButton::ClickResult;
    std::vector results{PLAY};
    if (CurrentRun::characterManager->anySaveFileExists()) results = {RESUME_GAME, ABANDON_RUN};
    if (StatsCounters::anyBossKillOrLoss()) results.insert(results.end(), {INFO, STAT});
    results.insert(results.end(), {SETTINGS, PATCH_NOTES, QUIT});
    buttons.clear();
    for (const auto result : results) buttons.emplace_back(result, int(results.size() - buttons.size()) - 1);
    focus = NO_FOCUS;
}

// ---- the screens

std::vector<CurScreen> MainMenuScreen::allScreens() {
    std::vector<CurScreen> ids;
    for (const MenuRow& row : SCREENS) ids.push_back(row.id);
    return ids;
}

MenuScreen* MainMenuScreen::screenOf(CurScreen id) {
    const MenuRow* row = rowOf(id);
    if (!row) return nullptr;
    std::unique_ptr<MenuScreen>& made = screens[id];
    if (!made) {
        made = row->build();
        made->whenLeft = [this] { goBack(); };
    }
    return made.get();
}

void MainMenuScreen::open(CurScreen id) {
    MenuScreen* const next = screenOf(id);
    if (!next && id != MAIN_MENU) return;
    screen = id;
    if (id == MAIN_MENU || id == PANEL_MENU) hasPanels = id == PANEL_MENU;
    if (next) next->open();
}

void MainMenuScreen::goBack() { open(hasPanels && screen != PANEL_MENU ? PANEL_MENU : MAIN_MENU); }

// ---- the ways out

void MainMenuScreen::embark() {
    isFadingOut = true;
    fadeOutMusic();
}

void MainMenuScreen::resumeGame() {
    const AbstractPlayer* const climber = CurrentRun::characterManager->characterWithSave();
    if (!climber) return;
    CurrentRun::chosenCharacter = climber->chosenClass;
    CurrentRun::loadingSave = true;
    Settings::isDailyRun = Settings::isTrial = false;
    embark();
}

void MainMenuScreen::abandonRun() {
    if (const AbstractPlayer* climber = CurrentRun::characterManager->characterWithSave())
        SaveAndContinue::deleteSave(climber->chosenClass);
    AsyncSaver::flush();
    AsyncSaver::waitUntilSafe(); // the run is over, even if the game is killed now
    setMainMenuButtons();
}

void MainMenuScreen::changeProfile() {
    isRebuilding = true;
    QuillmarnGame::reloadSaveSlotProfile();
    AsyncSaver::flush();
    fadeOutMusic();
    CurrentRun::requestReturnToMenu(0.5f);
}

void MainMenuScreen::applyAmbienceSetting() {
    if (Settings::ambienceOn)
        Services::sound->restoreInstanceVolume("WIND", windId);
    else
        Services::sound->setInstanceVolume("WIND", windId, 0);
}

void MainMenuScreen::fadeOutMusic() {
    Services::music->fadeOutMainTracks();
    if (Settings::ambienceOn)
        Services::sound->fadeOutInstance("WIND", windId);
    else
        Services::sound->stopInstance("WIND", windId);
}

// ---- a frame

void MainMenuScreen::update() {
    titleBackground.showsLogo = screen == MAIN_MENU;
    titleBackground.update();
    if (!isReady || isRebuilding) return;
    laidOut = screen;
    darkness = MathHelper::easeMenu(darkness, screen == MAIN_MENU ? 0 : rowOf(screen)->darkness);
    for (MenuButton& button : buttons) button.move(screen == MAIN_MENU && !isFadingOut);
    if (isFadingOut) {
        fade = MathHelper::stepTowards(fade, 1, frameTime());
        fadedOut = fade == 1;
    } else if (MenuScreen* current = screenOf(screen)) {
        current->update();
    } else if (!abandonPopup.update()) {
        updateTitle();
    }
    // `select` while nothing was pointed at brings the focus, as an arrow key does.
    if (!Settings::isControllerMode && takePress(Pad::select)) CInputHelper::playWithKeys();
}

void MainMenuScreen::updateTitle() {
    if (Services::saveSlotPrefs->readIntOr("DEFAULT_SLOT", -1) == -1) return checkFirstLaunch();
    if (titleBackground.slide >= 0.5f) return;
    if (std::exchange(InputHelper::pressedEscape, false)) {
        Services::sound->play("END_TURN");
        return open(SETTINGS);
    }
    focus = stepFocus(focus, {.count = int(buttons.size()) + 1}); // the last is the profile
    if (focus != NO_FOCUS) pointAt(focus < int(buttons.size()) ? buttons[focus].hitbox : profileHitbox);
    if (updateFocusedButton(profileHitbox) || takePress(Pad::map)) return open(SAVE_SLOT);
    for (MenuButton& button : buttons)
        if (button.update()) return button.buttonEffect(*this);
}

void MainMenuScreen::checkFirstLaunch() {
    const auto logger = compat::LogManager::obtainLogger();
    if (Services::playerPrefs->readString("name").empty()) {
        logger.logInfo("No saves detected, opening Save Slot screen automatically.");
        Services::playerPrefs->writeBool("ftuePopupShown", true);
        return open(SAVE_SLOT);
    }
    logger.logInfo("Migration to Save Slot schema detected, setting DEFAULT_SLOT to 0.");
    Services::saveSlotPrefs->writeInt("DEFAULT_SLOT", 0);
    Services::saveSlotPrefs->save();
}

void MainMenuScreen::render(SpriteBatch& batch) {
    titleBackground.render(batch);
    if (isReady && !isRebuilding) {
        if (screen == MAIN_MENU) renderProfileCorner(batch);
        for (const MenuButton& button : buttons) button.render(batch, titleBackground.slide);
        abandonPopup.render(batch);
    }
    if (darkness > 0) coverScreen(batch, {0.04f, 0.03f, 0.07f, darkness});
    if (MenuScreen* current = screenOf(screen); current && laidOut == screen && !isRebuilding)
        current->render(batch);
    if (fade > 0) coverScreen(batch, {0, 0, 0, fade});
    if (!Services::showVersion) return;
    FontHelper::drawText(batch, FontHelper::cardDescFont_N, compat::escapeMarkup(Services::displayVersion),
                         scaled(20) - 700 * titleBackground.slide, scaled(30), {1, 1, 1, 0.3f});
}

void MainMenuScreen::renderProfileCorner(SpriteBatch& batch) const {
    const float left = scaled(-500 * titleBackground.slide), top = onScreenY(1);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, QuillmarnGame::getSaveSlotIcon(), left + scaled(80), top - scaled(70));
    drawTyped(batch, Services::playerName, left + scaled(140), top - scaled(52), scaled(330),
              profileHitbox.hovered ? Color::WHITE : Settings::GOLD_COLOR);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::cardDescFont_N, texts("MainMenuScreen")[3],
                                   left + scaled(140), top - scaled(94),
                                   withAlpha(Settings::CREAM_COLOR, profileHitbox.hovered ? 1 : 0.65f));
    if (!CInputHelper::isPlayedWithKeys())
        drawButtonKey(batch, Pad::map, left + scaled(80), top - scaled(135));
    drawFocusCorners(batch, profileHitbox);
    profileHitbox.render(batch);
}

} // namespace quillmarn
