#pragma once
// The display, the language and the colours of texts: what every layout reads.
//
// A namespace, so that other headers can add to it and a change there recompiles only what reads them: what
// the player chooses stands in Options.h, what marks the current run in RunFlags.h.
#include <cstdint>
#include <string>

#include "engine/graphics/Color.h"
#include "game/base/core/Palette.h"

namespace quillmarn {

using engine::Color;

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

namespace Settings {

void initialize(bool reloading); // reads every setting; reloading leaves the display as it is
void initializeDisplay();
void setLanguageByName(const std::string& name, bool applyFlags);
void setLanguageByDisplayName(const std::string& name, bool applyFlags);
void setLanguage(GameLanguage newLanguage, bool applyFlags);
const char* languageName(GameLanguage language); // "ENG"

// What this build is.
inline bool isDev = false, isBeta = false, isAlpha = false, isModded = false, isDemo = false;
inline bool isConsoleBuild = true, isMobile = true, isTouchScreen = true, isControllerMode = false;
inline bool isDebug = false, isInfo = false;
inline bool hideTopBar = false, hideTips = false, hideRelics = false, hideLowerElements = false,
            hideCards = false, hideEndTurn = false, hideCombatElements = false;

inline GameLanguage language = GameLanguage::ENG;
// The language on the screen since the start: English where the bundle has no texts of the player's language.
// Fonts and the flags below follow it.
inline GameLanguage shownLanguage = GameLanguage::ENG;
inline bool lineBreakViaCharacter = false, usesOrdinal = true;
inline bool jpnLayout = false, jpnLineBreak = false, cjkLayout = false, cjkLineBreak = false;

// The display. Every layout reads screenWidth, screenHeight and the scales.
inline int screenWidth = 1920, screenHeight = 1080, graphicsWidth = 1920, graphicsHeight = 1080;
inline bool isSixteenByTen = false, isFourByThree = false, isLetterbox = false;
inline int letterboxOffsetX = 0, letterboxOffsetY = 0; // bars on screens beyond 4:3 and 12:5
inline float scale = 1, xScale = 1, yScale = 1, renderScale = 1, wideExtraOffset = 0;
inline float CARD_SNAP_THRESHOLD = 1, UI_SNAP_THRESHOLD = 1;
inline float cardTargetingLimitY = 874.8f, scrollSpeed = 75, mapScrollSpeed = 75;
inline float cardGridTopOffset = 50, mapNodeSpacing = 150, mapDragThreshold = 30;
inline float potionSlotSpacing = 64, potionBeltY = 1038, popupCenterY = 508, eventDialogY = 412;
inline float cardGridPadX = 40, cardGridPadY = 40;

inline constexpr Color CREAM_COLOR{0xF4E7C9FF}, LIGHT_YELLOW_COLOR{0xFFEDA7FF}, RED_TEXT_COLOR{0xFF6563FF},
    GREEN_TEXT_COLOR{0x74DD86FF}, BLUE_TEXT_COLOR{0x87CEEBFF}, GOLD_COLOR{0xFFCF4DFF},
    PURPLE_COLOR{0xEE82EEFF}, TIP_SHADOW_COLOR{0x00000040}, HALF_WHITE_COLOR{1, 1, 1, 0.5f},
    QUARTER_WHITE_COLOR{1, 1, 1, 0.25f}, TWO_THIRDS_BLACK_COLOR{0, 0, 0, 0.66f},
    HALF_BLACK_COLOR{0, 0, 0, 0.5f}, QUARTER_BLACK_COLOR{0, 0, 0, 0.25f}, RED_TINT_COLOR{0xFF6563BF},
    GREEN_TINT_COLOR{0x8FC24CBF}, BLUE_TINT_COLOR{0x87CEEBBF}, PURPLE_TINT_COLOR{0xB673F5BF},
    DISCARD_GLOW_COLOR{0x8A769BFF};

inline constexpr float ACTION_DURATION_XFAST = 0.1f, ACTION_DURATION_FASTER = 0.2f,
                       ACTION_DURATION_FAST = 0.25f, ACTION_DURATION_MEDIUM = 0.5f,
                       ACTION_DURATION_LONG = 1.0f, ACTION_DURATION_XLONG = 1.5f;

} // namespace Settings
} // namespace quillmarn
