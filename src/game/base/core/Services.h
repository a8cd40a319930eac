#pragma once
// What every wing of the game uses and QuillmarnGame, which derives from this, sets up.
#include <memory>

#include "game/base/core/Types.h"

namespace engine {
class FitViewport;
} // namespace engine

namespace quillmarn {

class GameCursor;
class MusicMaster;
class ScreenShake;
class SoundMaster;

struct Services {
    static std::unique_ptr<engine::FitViewport> viewport;
    static std::unique_ptr<engine::PolygonSpriteBatch> polygonBatch;
    static std::unique_ptr<ScreenShake> screenShake;
    static std::unique_ptr<MusicMaster> music;
    static std::unique_ptr<SoundMaster> sound;
    static GameCursor cursor;

    static inline bool muteInBackground = false;
    static inline int saveSlot = 0;
    static inline std::shared_ptr<Prefs> saveSlotPrefs, generalPrefs, playerPrefs;
};

} // namespace quillmarn
