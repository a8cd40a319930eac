#include "game/base/widgets/Checkbox.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/buttonParts.h"

namespace quillmarn {

void Checkbox::render(SpriteBatch& batch, bool isTicked) const {
    if (isGone()) return;
    BitmapFont& font = FontHelper::topPanelInfoFont;
    const float size = std::min(row.height / 64, 1.0f), box = scaled(64 * size);
    const float left = x() - (box + FontHelper::measureTextWidth(font, label)) / 2;
    drawFace(batch, Images::CHECKBOX, left + box / 2, y(), size);
    if (isTicked) drawFace(batch, Images::TICK, left + box / 2, y(), size);
    FontHelper::drawTextLeftMiddle(
        batch, font, label, left + box, y(),
        withAlpha(hitbox.hovered ? Settings::GOLD_COLOR : Settings::CREAM_COLOR, alpha));
    if (row.key) drawButtonKey(batch, *row.key, left - scaled(32), y());
    hitbox.render(batch);
}

} // namespace quillmarn
