#include "game/base/core/Settings.h"

#include <algorithm>
#include <iterator>

#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/SaveSlots.h"
#include "platform/console/ConsoleGraphics.h"
#include "platform/console/ConsoleSave.h"
#include "platform/console/DisplayConfig.h"
#include "platform/host/TouchScreen.h"
#include "platform/host/Window.h"

namespace quillmarn {

namespace {

const compat::Logger logger = compat::LogManager::obtainLogger();

constexpr const char* LANGUAGE_NAMES[] = {"ENG", "DUT", "EPO", "PTB", "ZHS", "ZHT", "FRA", "DEU",
                                          "GRE", "IND", "ITA", "JPN", "KOR", "NOR", "POL", "RUS",
                                          "SPA", "SRP", "SRB", "THA", "TUR", "UKR", "VIE", "WWW"};

bool isOneOf(GameLanguage language, std::initializer_list<GameLanguage> languages) {
    return std::ranges::find(languages, language) != languages.end();
}

constexpr Switch SOUND_SWITCHES[] = {{"Ambience On", Settings::ambienceOn, true},
                                     {"Mute in Bg", Services::muteInBackground, true}};

constexpr Switch GAME_SWITCHES[] = {{"Fast Mode", Settings::fastMode},
                                    {"Hand Confirmation", Settings::handConfirmation},
                                    {"Long-press Enabled", Settings::longPressEnabled},
                                    {"Summed Damage", Settings::showSummedDamage},
                                    {"Blocked Damage", Settings::showBlockedDamage},
                                    {"Screen Shake", Settings::screenShake, true},
                                    {"Particle Effects", Settings::disableParticles, false, Switch::INVERTED},
                                    {"Playtester Art", Settings::playtesterArt},
                                    {"Bigger Text", Settings::biggerText, true, Switch::FOR_NEXT_START},
                                    {"Show Card keys", Settings::showCardHotkeys, false, Switch::NONE},
                                    {"Upload Data", Settings::uploadData, true, Switch::NONE},
                                    Settings::CONTROLLER};

// Reads the switches and writes each back, so that the store also holds those it lacked or could not read.
void readSwitches(Prefs& prefs, std::span<const Switch> switches) {
    for (const Switch& option : switches) {
        option.value = prefs.readBoolOr(option.key, option.isOnAtFirst);
        prefs.writeBool(option.key, option.value);
    }
}

constexpr DisplayOption USUAL_SIZES[] = {{1024, 576},  {1024, 768},  {1280, 720},  {1280, 800},
                                         {1366, 768},  {1440, 900},  {1600, 900},  {1600, 1200},
                                         {1680, 1050}, {1920, 1080}, {1920, 1200}, {2560, 1080},
                                         {2560, 1440}, {2560, 1600}, {3440, 1440}, {3840, 2160}};

void listDisplayOptions() {
    std::vector<DisplayOption>& options = Settings::displayOptions;
    const DisplayOption saved{Settings::savedWidth, Settings::savedHeight};
    options = {saved};
    for (const DisplayOption& size : USUAL_SIZES)
        if (size != saved && platform::Window::fitsDesktop(size.width, size.height)) options.push_back(size);
    std::ranges::sort(options, {},
                      [](const DisplayOption& size) { return std::pair(size.width, size.height); });
    Settings::displayIndex = int(std::ranges::find(options, saved) - options.begin());
}

} // namespace

void Settings::initialize(bool reloading) {
    if (!reloading) initializeDisplay();
    initializeSound();
    initializeGameplay(reloading);
}

void Settings::initializeDisplay() {
    logger.logInfo("Initializing display settings...");
    const auto config = platform::DisplayConfig::readConfig();
    maxFps = config.fpsLimit;
    isFullscreen = config.isFullscreen;
    isWindowedFullscreen = config.wfs;
    isVsync = config.vsync;
    // The window has the size that the desktop had room for, or the desktop's own.
    graphicsWidth = engine::Engine::graphics->getWidth();
    graphicsHeight = engine::Engine::graphics->getHeight();
    savedWidth = config.wfs ? config.width : graphicsWidth;
    savedHeight = config.wfs ? config.height : graphicsHeight;
    listDisplayOptions();

    screenWidth = std::min(graphicsWidth, graphicsHeight * 12 / 5);
    screenHeight = std::min(graphicsHeight, graphicsWidth * 3 / 4);
    letterboxOffsetX = (graphicsWidth - screenWidth) / 2;
    letterboxOffsetY = (graphicsHeight - screenHeight) / 2;

    const auto width = float(screenWidth), height = float(screenHeight);
    const float ratio = width / height;
    isFourByThree = ratio < 1.5f;
    isSixteenByTen = !isFourByThree && ratio < 1.7f;
    isLetterbox = !isFourByThree && !isSixteenByTen;

    xScale = width / 1920;
    wideExtraOffset = 0;
    if (isLetterbox) { // wide screens: the height sets the scale
        scale = yScale = float(int(height * 1.7777778f)) / 1920;
        renderScale = xScale;
        if (xScale >= 1 && scale != 1) wideExtraOffset = (xScale - 1) * (width - 1920);
    } else {
        scale = xScale;
        yScale = renderScale = isFourByThree ? height / 1080 : xScale;
    }

    scrollSpeed = mapScrollSpeed = 75 * scale;
    cardGridTopOffset = 50 * yScale;
    mapNodeSpacing = 150 * scale;
    mapDragThreshold = 30 * scale;
    cardTargetingLimitY = height * 0.81f;
    potionSlotSpacing = (isMobile ? 64 : 56) * scale;
    potionBeltY = height - (isMobile ? 42 : 30) * scale;
    popupCenterY = height / 2 - 32 * yScale;
    eventDialogY = height / 2 - 128 * scale;
    cardGridPadX = cardGridPadY = 40 * scale;
    CARD_SNAP_THRESHOLD = UI_SNAP_THRESHOLD = scale;
}

void Settings::saveDisplayConfig() {
    platform::DisplayConfig::writeDisplayConfigFile(
        {savedWidth, savedHeight, maxFps, isFullscreen, isWindowedFullscreen, isVsync});
}

void Settings::chooseDisplayOption(int index) {
    displayIndex = index;
    savedWidth = displayOptions.at(size_t(index)).width;
    savedHeight = displayOptions.at(size_t(index)).height;
    saveDisplayConfig();
}

void Settings::initializeSound() {
    logger.logInfo("Initializing sound settings...");
    soundPrefs = SaveSlots::getPrefs("KDRSound");
    readSwitches(*soundPrefs, SOUND_SWITCHES);
    soundPrefs->save();
}

void Settings::initializeGameplay(bool reloading) {
    logger.logInfo("Initializing game settings...");
    gamePrefs = SaveSlots::getPrefs("KDRGameplaySettings");
    platform::ConsoleGraphics::storeSliderSetting = [](float value) {
        gamePrefs->writeFloat("Ratio", value);
    };
    const bool wasBigger = biggerText;
    readSwitches(*gamePrefs, GAME_SWITCHES);
    // Until the player chooses, the touchscreen is on where the machine has one.
    touchscreenEnabled = gamePrefs->readBoolOr(TOUCHSCREEN.key, platform::TouchScreen::isThere);
    isTouchScreen = touchscreenEnabled && !isControllerMode;
    if (reloading) biggerText = wasBigger; // the fonts are made only once
    if (!reloading) {
        const std::string stored = gamePrefs->readString("LANGUAGE");
        stored.empty() ? setLanguage(GameLanguage(platform::ConsoleSave::deviceLanguage()), true)
                       : setLanguageByName(stored, true);
    }
    if (isConsoleBuild && showCardHotkeys) {
        showCardHotkeys = false;
        gamePrefs->writeBool("Show Card keys", false);
    }
    gamePrefs->save();
}

std::span<const Switch> Settings::soundSwitches() { return SOUND_SWITCHES; }
std::span<const Switch> Settings::gameSwitches() { return GAME_SWITCHES; }

bool Settings::isChosen(const Prefs& store, const Switch& option) {
    return option.line == Switch::FOR_NEXT_START ? store.readBoolOr(option.key, option.value) : option.value;
}

void Settings::flip(Prefs& store, const Switch& option) {
    const bool isOn = !isChosen(store, option);
    if (option.line != Switch::FOR_NEXT_START) option.value = isOn;
    store.writeBool(option.key, isOn);
    store.save();
}

const char* Settings::languageName(GameLanguage language) { return LANGUAGE_NAMES[int(language)]; }

void Settings::setLanguageByName(const std::string& name, bool applyFlags) {
    const auto* found = std::ranges::find(LANGUAGE_NAMES, name);
    if (found != std::end(LANGUAGE_NAMES))
        return setLanguage(GameLanguage(found - LANGUAGE_NAMES), applyFlags);
    setLanguageByDisplayName("English", applyFlags);
}

// Chooses English, whatever the name: no other language is known by its display name.
void Settings::setLanguageByDisplayName(const std::string& name, bool applyFlags) {
    setLanguage(GameLanguage::ENG, applyFlags);
    gamePrefs->writeString("LANGUAGE", name);
}

void Settings::setLanguage(GameLanguage newLanguage, bool applyFlags) {
    using enum GameLanguage;
    language = isConsoleBuild && isOneOf(newLanguage, {EPO, GRE, IND, NOR, SRP, SRB}) ? ENG : newLanguage;
    gamePrefs->writeString("LANGUAGE", languageName(language));
    if (!applyFlags) return;

    if (language == WWW) logger.logError("Unspecified language: WWW");
    shownLanguage = LocalizedStrings::hasTexts(languageName(language)) ? language : ENG;
    usesOrdinal = isOneOf(shownLanguage, {ENG, WWW});
    lineBreakViaCharacter = isOneOf(shownLanguage, {ZHS, ZHT, JPN});
    // The flags below stay set until the next start: what is laid out keeps its layout.
    cjkLayout |= lineBreakViaCharacter;
    const bool isJapaneseLayout = shownLanguage == JPN && isConsoleBuild;
    jpnLayout |= isJapaneseLayout;
    jpnLineBreak |= isJapaneseLayout;
    cjkLineBreak |= lineBreakViaCharacter && !isJapaneseLayout;
}

void Settings::updateFinalActAvailability() {
    const auto hasWon = [](PlayerClass character) {
        return Services::playerPrefs->readBoolOr(std::string(nameOf(character)) + "_WIN", false);
    };
    isFinalActAvailable = !isDailyOrTrialRun() && hasWon(PlayerClass::ZEZAZUZI) &&
                          hasWon(PlayerClass::THE_SILENT) && hasWon(PlayerClass::DEFECT);
}

} // namespace quillmarn
