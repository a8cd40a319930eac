#include "game/run/screens/end/UnlockBar.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/vfx/hud/EndEffects.h"

namespace quillmarn {

constexpr float FADE_TIME = 0.4f, FILL_TIME = 1.5f;

int UnlockBar::pointsShown(const UnlockGain& gain) const {
    const float way = Interpolation::pow2Out.ease(std::min(time / FILL_TIME, 1.f));
    return std::min(gain.before + int(way * float(gain.after - gain.before)), gain.cost);
}

void UnlockBar::update(const UnlockGain& gain) {
    if (gain.cost == 0) return;
    if (!std::exchange(hasStarted, true)) Services::sound->play("UNLOCK_WHIR");
    time += frameTime();
    if (pointsShown(gain) == gain.cost && !gain.bundle.empty() && !std::exchange(isFull, true))
        showTopEffect(make<UnlockTextEffect>());
}

void UnlockBar::render(SpriteBatch& batch, const UnlockGain& gain) const {
    if (!hasStarted) return;
    const float alpha = std::min(time / FADE_TIME, 1.f), width = scaled(440);
    const float left = onScreenX(0.5f) + scaled(410), y = onScreenY(0.5f) - scaled(450);
    const auto fill = [&](const Color& color, float points, float rim = 0) {
        batch.setTint(withAlpha(color, alpha));
        batch.drawTextureRect(Images::WHITE_SQUARE_32, left - rim, y - rim,
                              width * std::min(points / float(gain.cost), 1.f) + 2 * rim,
                              scaled(20) + 2 * rim);
    };
    fill(Color(0xC9B48AFF), float(gain.cost), scaled(3));
    fill(Color(0x241A16FF), float(gain.cost));
    fill(Settings::GOLD_COLOR, float(pointsShown(gain)));
    fill(Color(0xB98A2FFF), float(gain.before));

    const Texts& texts = LocalizedStrings::getUIStrings("UnlockBar").TEXT;
    const Color cream = withAlpha(Settings::CREAM_COLOR, alpha);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::topPanelInfoFont, texts[0], left, y + scaled(48),
                                   cream);
    FontHelper::drawTextRightMiddle(batch, FontHelper::topPanelInfoFont,
                                    fillIn(texts[1], {{"progress", pointsShown(gain)}, {"cost", gain.cost}}),
                                    left + width, y + scaled(48), cream);
}

} // namespace quillmarn
