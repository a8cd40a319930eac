#include "game/run/vfx/hud/RestartForChangesEffect.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"

namespace quillmarn {

RestartForChangesEffect::RestartForChangesEffect() {
    duration = startDuration = 2;
    color = Settings::GOLD_COLOR;
    scale = 1.3f;
}

void RestartForChangesEffect::update() {
    done = (duration -= frameTime()) <= 0;
    scale = MathHelper::easeMenu(scale, 1);
    color.a = std::clamp(duration, 0.f, 1.f);
}

void RestartForChangesEffect::render(SpriteBatch& batch) {
    const std::string& text = LocalizedStrings::getUIStrings("RestartForChangesEffect").TEXT[0];
    BitmapFont& font = FontHelper::panelNameFont;
    const float x = onScreenX(0.5f), y = Settings::popupCenterY + scaled(322);
    const float width = FontHelper::measureTextWidth(font, text, scale) + scaled(100),
                height = 2.2f * scale * FontHelper::measureLineHeight(font);
    batch.setTint({0, 0, 0, color.a}); // over the title of the panel
    batch.drawTextureRect(Images::WHITE_SQUARE_32, x - width / 2, y - height / 2, width, height);
    FontHelper::drawTextCenteredAtScale(batch, font, text, x, y, color, scale);
}

} // namespace quillmarn
