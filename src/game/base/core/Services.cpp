#include "game/base/core/Services.h"

#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "engine/utils/Viewport.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/input/GameCursor.h"
#include "game/base/localization/GameTips.h"
#include "platform/console/PublisherIntegration.h"

namespace quillmarn {

std::unique_ptr<engine::FitViewport> Services::viewport;
std::unique_ptr<engine::PolygonSpriteBatch> Services::polygonBatch;
std::unique_ptr<ScreenShake> Services::screenShake = std::make_unique<ScreenShake>();
std::unique_ptr<MusicMaster> Services::music;
std::unique_ptr<SoundMaster> Services::sound;
std::unique_ptr<GameTips> Services::gameTips;
std::unique_ptr<platform::PublisherIntegration> Services::publisherIntegration;
GameCursor Services::cursor;
std::string Services::playerName, Services::alias;
Color Services::screenColor = Color::BLACK;

void Services::fadeInFromBlack(float duration) {
    if (startOver) return;
    screenColor.a = 1;
    screenTime = screenTimer = duration;
    fadeIn = true;
}

} // namespace quillmarn
