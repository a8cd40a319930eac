#pragma once
// What every part of the game uses. QuillmarnGame derives from Services and sets it up.
#include <memory>
#include <string>

#include "game/base/core/Types.h"

namespace engine {
class FitViewport;
} // namespace engine

namespace platform {
class PublisherIntegration;
} // namespace platform

namespace quillmarn {

class GameCursor;
class GameTips;
class MusicMaster;
class ScreenShake;
class SoundMaster;

struct Services {
    static std::unique_ptr<engine::FitViewport> viewport;
    static std::unique_ptr<engine::PolygonSpriteBatch> polygonBatch;
    static std::unique_ptr<ScreenShake> screenShake;
    static std::unique_ptr<MusicMaster> music;
    static std::unique_ptr<SoundMaster> sound;
    static std::unique_ptr<GameTips> gameTips;
    static std::unique_ptr<platform::PublisherIntegration> publisherIntegration;
    static GameCursor cursor;

    static inline bool muteInBackground = false;
    static inline int saveSlot = 0;
    static inline std::shared_ptr<Prefs> saveSlotPrefs, generalPrefs, playerPrefs;
    static std::string playerName, alias;

    static inline GameMode mode = GameMode::CHAR_SELECT;
    static inline std::string displayVersion = "[V2.0] (01-27-2020)";
    static inline bool showVersion = false; // for developers: in the menu, and with the seed in a run
    static inline std::string versionText = "2020-01-27"; // in save and run records

    static void fadeInFromBlack(float duration);
    static Color screenColor; // the fade over everything
    static inline float screenTimer = 2, screenTime = 2;
    static inline bool fadeIn = true, startOver = false; // startOver leads to the menu
};

} // namespace quillmarn
