#pragma once
// What the player chooses on the pages of settings. Part of Settings.
//
// What is on or off is a variable here and a row of the switches in Settings.cpp. That gives it a line on the
// page of settings, whose label stands under its key in ui/options.json.
#include <memory>
#include <span>
#include <vector>

namespace quillmarn {

class Prefs;

struct DisplayOption {
    int width, height;
    bool operator==(const DisplayOption&) const = default;
};

struct Switch {
    enum Line : int8_t { PLAIN, INVERTED, FOR_NEXT_START, NONE };

    const char* key; // names the value in the player's settings
    bool& value;
    bool isOnAtFirst = false;
    Line line = PLAIN;
};

namespace Settings {

void initializeSound();
void initializeGameplay(bool reloading);
std::span<const Switch> soundSwitches(), gameSwitches(); // in the order of the settings page
bool isChosen(const Prefs& store, const Switch& option);
void flip(Prefs& store, const Switch& option);

inline std::shared_ptr<Prefs> soundPrefs, gamePrefs, dailyPrefs;

inline float masterVolume = 0.5f, musicVolume = 0.5f, soundVolume = 0.5f;
inline bool ambienceOn = true, isMuted = false;

inline bool showSummedDamage = false, showBlockedDamage = false, handConfirmation = false;
inline bool uploadData = true, disableParticles = false, fastMode = false, showCardHotkeys = false;
inline bool biggerText = false, longPressEnabled = false, screenShake = true, playtesterArt = false;
inline bool controllerEnabled = true, touchscreenEnabled = true;
inline constexpr Switch CONTROLLER{"Controller Enabled", controllerEnabled, true, Switch::NONE},
    TOUCHSCREEN{"Touchscreen Enabled", touchscreenEnabled};

// The display as the next start opens it.
inline int savedWidth = 1920, savedHeight = 1080, maxFps = 0;
inline bool isFullscreen = false, isWindowedFullscreen = false, isVsync = true;
void saveDisplayConfig();                         // stores the display for the next start
inline std::vector<DisplayOption> displayOptions; // that fit the desktop, the smallest first
inline int displayIndex = 0;                      // of the saved size in displayOptions
void chooseDisplayOption(int index);              // also stores the choice for the next start

} // namespace Settings
} // namespace quillmarn
