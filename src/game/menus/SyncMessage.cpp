#include "game/menus/SyncMessage.h"

#include <cmath>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"

namespace quillmarn {

void SyncMessage::update(bool isSyncRunning) {
    time = isSyncRunning ? time + frameTime() : 0;
    away = MathHelper::easeMenu(away, isSyncRunning ? 0 : 1);
    alpha = isSyncRunning ? (std::cos(time * 5.8f) + 1.25f) / 2.3f : MathHelper::easeFadeSlow(alpha, 0);
}

void SyncMessage::render(SpriteBatch& batch) const {
    if (alpha == 0) return;
    FontHelper::drawTextRightAligned(
        batch, FontHelper::losePowerFont, LocalizedStrings::getUIStrings("SyncMessage").TEXT[0],
        onScreenX(1) + (800 * away - 80) * Settings::xScale, onScreenY(1) - 80 * Settings::yScale,
        withAlpha(Settings::CREAM_COLOR, alpha));
}

} // namespace quillmarn
