#pragma once
// The game's fonts, and every way a text gets on screen.
//
// A font stays the same object for the life of the program: refer to it freely. Whoever changes its scale
// puts it back.
#include "game/base/core/Types.h"

#include <string>
#include <string_view>

namespace quillmarn {

using engine::BitmapFont;

struct FontHelper {
    static void initialize(); // makes the fonts for the language and the screen that Settings name
    // Forget the characters drawn so far, and with them their textures.
    static void regenerateCardPopupFonts();
    static void regenerateRelicPopupFonts();
    static void regenerateLeaderboardFonts();

    // The fonts of FontHelper.def: FontHelper::tipBodyFont and the others.
#define FONT(name, ...) static BitmapFont name;
#include "game/base/drawing/FontHelper.def"

    // Draws one text. The function's name tells which corner, edge or middle of the text lies on (x, y);
    // plain drawText takes the upper left corner.
    static void drawText(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                         const Color& color);
    static void drawTextBottomLeft(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                   const Color& color);
    static void drawTextLeftMiddle(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                   const Color& color);
    static void drawTextRightAligned(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                     float y, const Color& color);
    static void drawTextRightMiddle(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                    float y, const Color& color);
    static void drawTextCentered(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                 const Color& color);
    static void drawTextCenteredWhite(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                      float y);
    static void drawTextCenteredTop(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                    float y, const Color& color);
    static void drawTextCenteredAtScale(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                        float y, const Color& color, float scale);
    // At scale 1 the text ends at x and stands half its height above
    // y. Any other scale grows or shrinks it about its middle.
    static void drawScaledTextCentered(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                       float y, const Color& color, float scale);
    // Centred on the point that lies (offsetX, offsetY) from (x, y), and then turned by `angle` degrees about
    // (x, y).
    static void drawRotatedText(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                float offsetX, float offsetY, float angle, bool roundY, const Color& color);
    // Centred lines. drawWrappedTextCentered centres them on x, drawWrappedTextCenteredMiddle between
    // x and x + width; both wrap at `width`. drawCenteredLines centres them on x and wraps nothing.
    static void drawWrappedTextCentered(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                        float y, float width, float scale, const Color& color);
    static void drawWrappedTextCenteredMiddle(SpriteBatch& sb, BitmapFont& font, std::string_view text,
                                              float x, float y, float width, const Color& color);
    static void drawWrappedTextCenteredMiddleScaled(SpriteBatch& sb, BitmapFont& font, std::string_view text,
                                                    float x, float y, float width, const Color& color,
                                                    float scale);
    static void drawCenteredLines(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                  const Color& color);
    // A line in a dark box, centred between the sides of the screen.
    static void drawScreenHint(SpriteBatch& sb, std::string_view text, float y, const Color& color);

    // Rich text: words between single blanks. "NL" ends the line, "TAB" leaves a gap, "#yBlock" is golden (b
    // is blue, g green, p purple, r red) and "[E]" an icon: the energy of the current character.
    static void drawRichText(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                             float lineWidth, float lineSpacing, const Color& baseColor);
    static void drawRichTextNoWrap(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                   const Color& baseColor);
    static void drawRichTextScaled(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                                   float lineWidth, float lineSpacing, const Color& baseColor, float scale);
    // 0 for one line, -lineSpacing for each further one.
    static float measureRichTextHeight(BitmapFont& font, std::string_view text, float lineWidth,
                                       float lineSpacing);
    // The width of the last line, with a blank behind it.
    static float measureRichTextWidth(BitmapFont& font, std::string_view text, float lineWidth);
    static float measureRichTextWidthScaled(BitmapFont& font, std::string_view text, float lineWidth,
                                            float scale);
    // "[R]" red, "[G]" green, "[B]" blue and "[W]" purple energy, "[E]" the current character's, "[C]" a
    // card, "[P]" a potion, "[T]" a relic, "[S]" something special. Null for any other word.
    static const engine::AtlasRegion* getIcon(std::string_view token);
    static inline PlayerClass energyOf = PlayerClass::ZEZAZUZI; // the character whose energy "[E]" shows
    static std::string colorizeWords(std::string_view text, char colourLetter); // "#yTwo #ywords"

    static float measureTextWidth(BitmapFont& font, std::string_view text, float scale = 1);
    static float measureTextHeight(BitmapFont& font, std::string_view text, float scale = 1);
    static float measureLineHeight(BitmapFont& font);

private:
    static std::unique_ptr<engine::TextureAtlas> orbAtlas; // none until an icon is drawn
};

} // namespace quillmarn
