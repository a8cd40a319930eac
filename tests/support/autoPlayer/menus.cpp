// What AutoPlayer does in the menus, before a run and after it.
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/prefs/TipTracker.h"
#include "game/menus/charSelect/CharacterSelectScreen.h"
#include "game/menus/custom/CustomModeScreen.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/menus/mainMenu/MenuPanelScreen.h"
#include "game/menus/saveSlots/SaveSlotScreen.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/screens/end/UnlockScreen.h"
#include "game/run/screens/options/OptionsPanel.h"
#include "game/run/screens/options/SettingsScreen.h"
#include "game/run/unlock/UnlockTracker.h"
#include "platform/console/CloudSync.h"
#include "support/Run.h"
#include "support/autoPlayer/table.h"
#include "support/profile.h"

namespace support {

namespace {

MainMenuScreen& menu() { return *Game::mainMenuScreen; }

template <class List, class Value, class Key> auto& find(List& list, const Value& value, Key key) {
    const auto found = std::ranges::find(list, value, key);
    if (found == list.end()) throw Fault("the menu does not offer what is wanted");
    return *found;
}

const Hitbox& titleButton(MenuButton::ClickResult result) {
    return find(menu().buttons, result, &MenuButton::result).hitbox;
}

// Makes the profile that of somebody who has played for years.
void earnEverything() {
    unlockEverything();
    TipTracker::retireEveryTip();
    for (const char* tip : {"ZERE_SKIP", "ZERE_INTRO"}) TipTracker::retireTip(tip);
    meetEveryBoss();
    Settings::isDailyRun = Settings::isTrial = Settings::seedSet = false;
    UnlockTracker::grantAchievement("THE_ENDING");
    for (const auto& climber : Game::characterManager->allCharacters()) {
        Game::playerPrefs->writeBool(nameOf(climber->chosenClass) + std::string("_WIN"), true);
        Prefs& record = *climber->characterPrefs();
        for (const char* key : {"WIN_COUNT", "HIGHEST_DAILY"}) record.writeInt(key, 1);
        record.writeInt("ASCENSION_LEVEL", 20);
        record.save();
    }
    Game::playerPrefs->save();
    UnlockTracker::rebuildLockedLists();
}

} // namespace

void AutoPlayer::signIn() {
    Game::cloudSync = std::make_unique<platform::CloudSync>(); // the new folder has a cloud.state of its own
    AsyncSaver::cloudSync = Game::cloudSync.get();
    const auto waitForMenu = [this] { hands.driver.frames(int(2 / plan.frameLength)); };
    menu().changeProfile();
    waitForMenu();
    const auto& screen = menu().get<SaveSlotScreen>(CurScreen::SAVE_SLOT);
    type("Ann", screen.slots.front().slotHb, screen.renamePopup);
    waitForMenu();
    if (!plan.isNewcomer) earnEverything();
    Settings::isTouchScreen = Settings::touchscreenEnabled = plan.hasTouchscreen;
    Settings::fastMode = plan.isInFastMode;
    // From here the clock leaps to the seed's time below: forwards, and too far to count as a frame's length.
    GameDriver::setClock(0);
    hands.driver.frames();
    // What the game leaves to chance: where things lie and how long they take, and some modifiers' seed.
    MathUtils::sharedRandom() = engine::RandomXS128(plan.seed);
    GameDriver::setClock(plan.seed * 1'000'000'000);
    hands.countFramesAnew();
}

// ---- to the run

void AutoPlayer::embark() {
    hands.tapAway("open the ways to play", titleButton(MenuButton::ClickResult::PLAY));
    auto& panels = menu().get<MenuPanelScreen>(CurScreen::PANEL_MENU).panels;
    const CurScreen way = plan.modifiers > 0 ? CurScreen::CUSTOM : CurScreen::CHAR_SELECT;
    hands.tapAway("choose a way to play",
                  find(panels, way, [](const auto& it) { return it.row.target; }).hitbox);
    way == CurScreen::CUSTOM ? prepareCustomRun() : prepareStandardRun();
    hands.waitFor("start the run", [] { return false; });
    if (player().chosenClass != plan.climber || Dungeon::ascensionLevel != plan.ascension)
        throw Fault("another run has begun than was chosen");
}

void AutoPlayer::prepareStandardRun() {
    auto& screen = menu().get<CharacterSelectScreen>(CurScreen::CHAR_SELECT);
    const CharacterOption& climber =
        find(screen.options, plan.climber, [](const auto& it) { return it.character.chosenClass; });
    hands.tapUntil("choose the climber", climber.hitbox, [&] { return climber.selected; });

    const AscensionSelector& level = screen.ascension;
    if (plan.ascension > 0)
        hands.tapUntil("tick ascension", level.toggle.hitbox, [&] { return level.chosenLevel() > 0; });
    hands.tapUntil("raise the level", level.raise.hitbox,
                   [&] { return level.chosenLevel() == plan.ascension; });

    // A run from a typed seed earns nothing, and has another blessing.
    if (plan.isNewcomer || oneIn(3, MENU))
        Settings::seed = plan.seed; // as if the game had drawn this seed by chance
    else
        type(SeedHelper::seedToText(plan.seed), screen.seedHb, screen.seedPanel);
    hands.tapUntil("embark", screen.confirmButton.hitbox, [] { return menu().isFadingOut; });
}

void AutoPlayer::prepareCustomRun() {
    auto& screen = menu().get<CustomModeScreen>(CurScreen::CUSTOM);
    hands.look();
    hands.tap(middleOf(find(screen.options, plan.climber, &CustomModeCharacterButton::character).hitbox));
    if (plan.ascension > 0) hands.tap(middleOf(screen.ascensionBox.hitbox));
    for (int level = 1; level < plan.ascension; ++level) hands.tap(middleOf(screen.raise.hitbox));
    type(SeedHelper::seedToText(plan.seed), screen.seedButton.hitbox, screen.seedPanel);

    const auto tick = [&](const CustomMod& line) {
        hands.scrollTo([&] { return middleOf(line.hitbox); });
        hands.tapUntil("tick a modifier", line.hitbox, [&] { return line.selected; });
    };
    if (plan.seeksKeys) tick(find(screen.modList, "The Ending", &CustomMod::id));
    for (int i = 0; i < plan.modifiers; ++i) tick(anyOf(screen.modList, MENU));
    for (const CustomMod& line : screen.modList)
        if (line.selected) journal.noteMet("modifier", line.id);
    hands.tapUntil("embark", screen.confirmButton.hitbox, [] { return menu().isFadingOut; });
}

void AutoPlayer::type(const std::string& text, const Hitbox& button, const TextPopup& popup) {
    hands.tapUntil("open the text box", button, [&] { return popup.shown; });
    hands.driver.type(text);
    hands.waitFor("enter the text", [&] { return !popup.shown; });
}

// ---- out of it

void AutoPlayer::leaveBySettings(const char* labelId) {
    while (Dungeon::screen != CurrentScreen::SETTINGS)
        hands.tapAway("open the settings", Dungeon::topPanel->settings.hitbox);
    const auto& page = dynamic_cast<const OptionsPanel&>(*Dungeon::settingsScreen->page);
    const OptionsPanel::Action& way = find(page.actions, labelId, &OptionsPanel::Action::id);
    const auto isLeft = [] { return Game::startOver; };
    hands.tapUntil("leave the run", way.button.hitbox, [&] { return isLeft() || page.isAsking(); });
    if (!isLeft()) hands.tapUntil("confirm leaving", way.question->yes.hitbox, isLeft);
}

void AutoPlayer::quitAndContinue() {
    const Random chance = *Dungeon::miscRng;
    leaveBySettings("Save and Quit");
    hands.waitFor("get back to the menu", [] { return false; });
    const size_t linesBefore = journal.lines.size();
    hands.tapUntil("continue", titleButton(MenuButton::ClickResult::RESUME_GAME),
                   [] { return menu().isFadingOut; });
    hands.waitFor("leave the menu", [] { return false; });
    hands.waitFor("load the run", [] { return bool(Game::dungeon); });
    calm = 0;
    battle.reset();
    while (isGameBusy()) hands.waitFor("go on with the run", [this] { return !isGameBusy(); });
    // A continued floor begins its own chance anew. Behind a fight or the blessing, War Paint would upgrade
    // other cards then than in a run that is never quit.
    if (room().battleOver || Dungeon::floorNum == 0) *Dungeon::miscRng = chance;
    journal.lines.resize(linesBefore); // some rooms are saved again on entering, which adds a line
    ++journal.continues;
}

void AutoPlayer::returnToTitle() {
    const EndScreen& end =
        Dungeon::victoryScreen ? static_cast<EndScreen&>(*Dungeon::victoryScreen) : *Dungeon::deathScreen;
    journal.ending = end.ending;
    journal.noteBelongings();
    const auto isLeft = [] { return Game::startOver; };
    while (!hands.tapUntil("leave the score", end.returnButton.hitbox, isLeft)) {
        const auto* const unlock = dynamic_cast<UnlockScreen*>(RunScreens::screenOf(Dungeon::screen));
        if (!unlock) throw Fault("a screen has come up over the score");
        journal.sawUnlock = true;
        hands.tapAway("take what is unlocked", unlock->confirmButton.hitbox);
    }
    hands.waitFor("get back to the menu", [] { return false; });

    for (int frames = 0; menu().screen == CurScreen::CREDITS; hands.driver.frames()) {
        journal.sawCredits = true;
        if (float(++frames) * plan.frameLength > 600) throw Fault("hangs: the credits do not end");
    }
    while (menu().screen != CurScreen::MAIN_MENU) // the door or Zere's last word comes first
        hands.tapAway("get to the title", Hitbox(0, 0, onScreenX(1), onScreenY(1)));
    if (Game::characterManager->anySaveFileExists()) throw Fault("a run that is over can be continued");
}

} // namespace support
