#include "game/base/core/Services.h"

#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/utils/Viewport.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/input/GameCursor.h"

namespace quillmarn {

std::unique_ptr<engine::FitViewport> Services::viewport;
std::unique_ptr<engine::PolygonSpriteBatch> Services::polygonBatch;
std::unique_ptr<ScreenShake> Services::screenShake = std::make_unique<ScreenShake>();
std::unique_ptr<MusicMaster> Services::music;
std::unique_ptr<SoundMaster> Services::sound;
GameCursor Services::cursor;

} // namespace quillmarn
