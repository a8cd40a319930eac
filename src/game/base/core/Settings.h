#pragma once
// The display, the language, the flags of the current run and the player's options. Read everywhere.
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Palette.h"
#include "game/base/core/Types.h"

namespace quillmarn {

enum class GameLanguage : int8_t {
    ENG,
    DUT,
    EPO,
    PTB,
    ZHS,
    ZHT,
    FRA,
    DEU,
    GRE,
    IND,
    ITA,
    JPN,
    KOR,
    NOR,
    POL,
    RUS,
    SPA,
    SRP,
    SRB,
    THA,
    TUR,
    UKR,
    VIE,
    WWW
};

struct DisplayOption {
    int width, height;
    bool operator==(const DisplayOption&) const = default;
};

struct Settings {
    static void initialize(bool reloading);
    static void initializeDisplay();
    // For the next start: savedWidth, savedHeight, maxFps, isFullscreen, isWindowedFullscreen and isVsync.
    static void saveDisplayConfig();
    static void chooseDisplayOption(int index); // and saves
    static void initializeSound();
    static void initializeGameplay(bool reloading);
    static void setLanguageByName(const std::string& name, bool applyFlags);
    static void setLanguageByDisplayName(const std::string& name, bool applyFlags);
    static void setLanguage(GameLanguage newLanguage, bool applyFlags);
    static const char* languageName(GameLanguage language); // "ENG"
    static bool isStandardRun() { return !isDailyRun && !isTrial && !seedSet; }
    static bool isDailyOrTrialRun() { return isDailyRun || isTrial; }
    static void updateFinalActAvailability();

    // What this build is.
    static inline bool isDev = false, isBeta = false, isAlpha = false, isModded = false, isDemo = false;
    static inline bool isConsoleBuild = true, isMobile = true, isTouchScreen = true, isControllerMode = false;
    static inline bool isDebug = false, isInfo = false;
    static inline bool hideTopBar = false, hideTips = false, hideRelics = false, hideLowerElements = false,
                       hideCards = false, hideEndTurn = false, hideCombatElements = false;

    static inline GameLanguage language = GameLanguage::ENG;
    // What is on the screen since the start: English where the bundle has no texts of the player's language.
    // Fonts and the flags below follow it.
    static inline GameLanguage shownLanguage = GameLanguage::ENG;
    static inline bool lineBreakViaCharacter = false, usesOrdinal = true;
    static inline bool jpnLayout = false, jpnLineBreak = false, cjkLayout = false, cjkLineBreak = false;

    static std::shared_ptr<Prefs> soundPrefs, gamePrefs, dailyPrefs;

    // The current run.
    static inline bool isDailyRun = false, dailySubmitted = false, isFinalActAvailable = false;
    static inline bool hasRubyKey = false, hasEmeraldKey = false, hasSapphireKey = false;
    static inline bool isEndless = false, isTrial = false, seedSet = false;
    static inline int64_t dailyDate = 0, totalPlayTime = 0, seedSourceTimestamp = 0;
    static inline std::optional<int64_t> specialSeed, seed;

    // The display. Every layout reads screenWidth, screenHeight and the scales.
    static inline int screenWidth = 1920, screenHeight = 1080, savedWidth = 1920, savedHeight = 1080;
    static inline int graphicsWidth = 1920, graphicsHeight = 1080, maxFps = 0;
    static inline bool isFullscreen = false, isWindowedFullscreen = false, isVsync = true;
    static inline bool isSixteenByTen = false, isFourByThree = false, isLetterbox = false;
    static inline int letterboxOffsetX = 0, letterboxOffsetY = 0; // bars, beyond 4:3 and 21:9
    static inline std::vector<DisplayOption> displayOptions;      // that fit the desktop, the smallest first
    static inline int displayIndex = 0;                           // of the saved size among them
    static inline float scale = 1, xScale = 1, yScale = 1, renderScale = 1, wideExtraOffset = 0;
    static inline float CARD_SNAP_THRESHOLD = 1, UI_SNAP_THRESHOLD = 1;
    static inline float cardTargetingLimitY = 874.8f, scrollSpeed = 75, mapScrollSpeed = 75;
    static inline float cardGridTopOffset = 50, mapNodeSpacing = 150, mapDragThreshold = 30;
    static inline float potionSlotSpacing = 64, potionBeltY = 1038, popupCenterY = 508, eventDialogY = 412;
    static inline float cardGridPadX = 40, cardGridPadY = 40;

    static inline float masterVolume = 0.5f, musicVolume = 0.5f, soundVolume = 0.5f;
    static inline bool ambienceOn = true, isMuted = false;

    static inline bool showSummedDamage = false, showBlockedDamage = false, handConfirmation = false;
    static inline bool uploadData = true, disableParticles = false, fastMode = false, showCardHotkeys = false;
    static inline bool biggerText = false, longPressEnabled = false, screenShake = true,
                       playtesterArt = false;
    static inline bool controllerEnabled = true, touchscreenEnabled = true;

    static const Color CREAM_COLOR, LIGHT_YELLOW_COLOR, RED_TEXT_COLOR, GREEN_TEXT_COLOR, BLUE_TEXT_COLOR,
        GOLD_COLOR, PURPLE_COLOR, TIP_SHADOW_COLOR, HALF_WHITE_COLOR, QUARTER_WHITE_COLOR,
        TWO_THIRDS_BLACK_COLOR, HALF_BLACK_COLOR, QUARTER_BLACK_COLOR, RED_TINT_COLOR, GREEN_TINT_COLOR,
        BLUE_TINT_COLOR, PURPLE_TINT_COLOR, DISCARD_GLOW_COLOR;

    static constexpr float ACTION_DURATION_XFAST = 0.1f, ACTION_DURATION_FASTER = 0.2f,
                           ACTION_DURATION_FAST = 0.25f, ACTION_DURATION_MEDIUM = 0.5f,
                           ACTION_DURATION_LONG = 1.0f, ACTION_DURATION_XLONG = 1.5f;
};

inline constexpr Color Settings::CREAM_COLOR{0xF4E7C9FF}, Settings::LIGHT_YELLOW_COLOR{0xFFEDA7FF},
    Settings::RED_TEXT_COLOR{0xFF6563FF}, Settings::GREEN_TEXT_COLOR{0x74DD86FF},
    Settings::BLUE_TEXT_COLOR{0x87CEEBFF}, Settings::GOLD_COLOR{0xFFCF4DFF},
    Settings::PURPLE_COLOR{0xEE82EEFF}, Settings::TIP_SHADOW_COLOR{0x00000040},
    Settings::HALF_WHITE_COLOR{1, 1, 1, 0.5f}, Settings::QUARTER_WHITE_COLOR{1, 1, 1, 0.25f},
    Settings::TWO_THIRDS_BLACK_COLOR{0, 0, 0, 0.66f}, Settings::HALF_BLACK_COLOR{0, 0, 0, 0.5f},
    Settings::QUARTER_BLACK_COLOR{0, 0, 0, 0.25f}, Settings::RED_TINT_COLOR{0xFF6563BF},
    Settings::GREEN_TINT_COLOR{0x8FC24CBF}, Settings::BLUE_TINT_COLOR{0x87CEEBBF},
    Settings::PURPLE_TINT_COLOR{0xB673F5BF}, Settings::DISCARD_GLOW_COLOR{0x8A769BFF};

} // namespace quillmarn
