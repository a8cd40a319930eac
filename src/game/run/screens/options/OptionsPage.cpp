#include "game/run/screens/options/OptionsPage.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

void OptionsPage::renderSheet(SpriteBatch& batch, const std::string& title) {
    const float x = onScreenX(0.5f), y = Settings::popupCenterY;
    batch.setTint(Color::WHITE);
    drawCentered(batch, Images::OPTION_SETTINGS_BACKGROUND, x, y, Settings::scale);
    FontHelper::drawTextCentered(batch, FontHelper::menuBannerFont, title, x, y + scaled(322),
                                 Settings::GOLD_COLOR);
}

} // namespace quillmarn
