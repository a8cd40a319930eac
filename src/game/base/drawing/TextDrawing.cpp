#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/utils/Align.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"

#include <cmath>

namespace quillmarn {

using engine::ScaledFont;

using engine::Align;

namespace {

// Draws the text so that one point of it lies on (x, y). `across` and `down`
// choose the point: 0, 0 is the upper left corner, 1, 1 the lower right one.
void drawBy(float across, float down, SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
            float y, const Color& color) {
    font.setColor(color);
    const auto& layout = font.layOut(text);
    font.drawLayout(sb, layout, x - layout.width * across, y + layout.height * down);
}

} // namespace

void FontHelper::drawText(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                          const Color& color) {
    drawBy(0, 0, sb, font, text, x, y, color);
}
void FontHelper::drawTextBottomLeft(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                    float y, const Color& color) {
    drawBy(0, 1, sb, font, text, x, y, color);
}
void FontHelper::drawTextLeftMiddle(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                    float y, const Color& color) {
    drawBy(0, 0.5f, sb, font, text, x, y, color);
}
void FontHelper::drawTextRightAligned(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                      float y, const Color& color) {
    drawBy(1, 0, sb, font, text, x, y, color);
}
void FontHelper::drawTextRightMiddle(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                     float y, const Color& color) {
    drawBy(1, 0.5f, sb, font, text, x, y, color);
}
void FontHelper::drawTextCentered(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                  const Color& color) {
    drawBy(0.5f, 0.5f, sb, font, text, x, y, color);
}
void FontHelper::drawTextCenteredWhite(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                       float y) {
    drawTextCentered(sb, font, text, x, y, Color::WHITE);
}
void FontHelper::drawTextCenteredTop(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                     float y, const Color& color) {
    drawBy(0.5f, 0, sb, font, text, x, y, color);
}
void FontHelper::drawTextCenteredAtScale(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                         float y, const Color& color, float scale) {
    const ScaledFont scaled(font, scale);
    drawTextCentered(sb, font, text, x, y, color);
}

void FontHelper::drawScaledTextCentered(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                        float y, const Color& color, float scale) {
    const auto& layout = font.layOut(text);
    drawTextCenteredAtScale(sb, font, text, x - layout.width / 2, y + layout.height, color, scale);
}

void FontHelper::drawRotatedText(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                 float offsetX, float offsetY, float angle, bool roundY, const Color& color) {
    if (roundY) y = std::round(y) + 0.25f;
    if (font.getScaleX() == 1)
        x = std::round(x), y = std::round(y), offsetX = std::round(offsetX), offsetY = std::round(offsetY);
    font.setColor(color);
    const auto& layout = font.layOut(text);
    font.drawLayout(sb, layout, offsetX - layout.width / 2, offsetY + layout.height / 2, {x, y, angle});
}

void FontHelper::drawWrappedTextCenteredMiddle(SpriteBatch& sb, BitmapFont& font, std::string_view text,
                                               float x, float y, float width, const Color& color) {
    font.setColor(color);
    const auto& layout = font.layOut(text, {width, Align::center, true});
    font.drawLayout(sb, layout, x, y + layout.height / 2);
}
void FontHelper::drawWrappedTextCenteredMiddleScaled(SpriteBatch& sb, BitmapFont& font, std::string_view text,
                                                     float x, float y, float width, const Color& color,
                                                     float scale) {
    const ScaledFont scaled(font, scale);
    drawWrappedTextCenteredMiddle(sb, font, text, x, y, width, color);
}
void FontHelper::drawWrappedTextCentered(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                         float y, float width, float scale, const Color& color) {
    drawWrappedTextCenteredMiddleScaled(sb, font, text, x - width / 2, y, width, color, scale);
}

void FontHelper::drawCenteredLines(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                   const Color& color) {
    font.setColor(color);
    font.draw(sb, text, x, y + font.getCapHeight() / 2, {.halign = Align::center});
}

void FontHelper::drawScreenHint(SpriteBatch& sb, std::string_view text, float y, const Color& color) {
    const float middle = Settings::screenWidth / 2.0f, unit = Settings::scale;
    const float width = measureTextWidth(cardDescFont_N, text) + 24 * unit;
    sb.setTint({0, 0, 0, 0.92f}); // dark, since the hint often lies on the names of cards
    sb.drawTextureRect(ImageMaster::WHITE_SQUARE_32, middle - width / 2, y - 24 * unit, width, 48 * unit);
    drawTextCentered(sb, cardDescFont_N, text, middle, y, color);
}

float FontHelper::measureTextWidth(BitmapFont& font, std::string_view text, float scale) {
    return font.layOut(text).width * scale;
}
float FontHelper::measureTextHeight(BitmapFont& font, std::string_view text, float scale) {
    return font.layOut(text).height * scale;
}
float FontHelper::measureLineHeight(BitmapFont& font) { return font.getCapHeight(); }

} // namespace quillmarn
