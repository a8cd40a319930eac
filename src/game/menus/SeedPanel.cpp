#include "game/menus/SeedPanel.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/daily/SeedHelper.h"

namespace quillmarn {

static const Texts& texts() { return LocalizedStrings::getUIStrings("SeedPanel").TEXT; }

SeedPanel::SeedPanel() : TextPopup(texts()[1], SeedHelper::applySeedText) {}

void SeedPanel::open() { showWith(SeedHelper::seedDisplayText()); }

// Keeps a leading minus and drops separators, since a seed may be typed as a number.
std::string SeedPanel::filtered(std::string_view typed) const {
    std::string seed = typed.starts_with('-') ? "-" : "";
    for (const char c : typed)
        if (c != '.' && c != '-' && c != ',') seed += c;
    return longestStart(seed, [](const auto&, int count) { return count <= SeedHelper::maxSeedTextLength; });
}

void SeedPanel::render(SpriteBatch& batch) {
    TextPopup::render(batch);
    if (alpha == 0) return;
    const float y = Settings::popupCenterY - scaled(270);
    batch.setTint({0, 0, 0, 0.92f * alpha}); // dark, as the list of modifiers may lie behind the text
    batch.drawTextureRect(Images::WHITE_SQUARE_32, 0, y - scaled(36), onScreenX(1), scaled(72));
    FontHelper::drawTextCentered(batch, FontHelper::turnNumFont, texts()[4], onScreenX(0.5f), y,
                                 withAlpha(Settings::RED_TEXT_COLOR, alpha));
}

} // namespace quillmarn
