#include "compat/Utf8.h"
#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/localization/LocalizedStrings.h"

#include <limits>

namespace quillmarn {

using engine::ScaledFont;

namespace {

constexpr float ICON_WIDTH = 26, ICON_SIZE = 24; // the room an icon takes, and its size as drawn

// The region in "orbs/orb.atlas"; null for a word that is no icon.
const char* iconName(std::string_view word) {
    if (word.size() != 3 || word[0] != '[' || word[2] != ']') return nullptr;
    switch (word[1]) {
    case 'R': return "red";
    case 'G': return "green";
    case 'B': return "blue";
    case 'W': return "purple";
    case 'C': return "card";
    case 'P': return "potion";
    case 'T': return "relic";
    case 'S': return "special";
    case 'E': {
        static constexpr const char* OF_CLASS[] = {"red", "green", "blue", "purple"};
        return OF_CLASS[int(FontHelper::energyOf)];
    }
    default: return nullptr;
    }
}

// Takes a colour prefix off a word.
const Color* takeColor(std::string_view& word) {
    if (word.size() < 2 || word[0] != '#') return nullptr;
    const Color* color = nullptr;
    switch (word[1]) {
    case 'b': color = &Settings::BLUE_TEXT_COLOR; break;
    case 'g': color = &Settings::GREEN_TEXT_COLOR; break;
    case 'p': color = &Settings::PURPLE_COLOR; break;
    case 'r': color = &Settings::RED_TEXT_COLOR; break;
    case 'y': color = &Settings::GOLD_COLOR; break;
    default: return nullptr;
    }
    word.remove_prefix(2);
    return color;
}

std::string_view takeWord(std::string_view& text) {
    const std::string_view word = text.substr(0, text.find(' '));
    text.remove_prefix(std::min(word.size() + 1, text.size()));
    return word;
}

struct Cursor {
    float x = 0; // behind the last word and a blank
    int line = 0;
};

// Lines the words up and hands each to draw(word, colour or null, x, line). Words are never split, except in
// languages without blanks, which break lines between any two characters.
template <class Draw> Cursor flow(BitmapFont& font, std::string_view text, float lineWidth, Draw draw) {
    const bool byCharacter = Settings::lineBreakViaCharacter && font.getData().markupEnabled;
    const float blank = FontHelper::measureTextWidth(font, " "), gap = byCharacter ? 0 : blank;
    Cursor at;
    const auto put = [&](std::string_view piece, const Color* color, float width) {
        if (at.x + width > lineWidth && !(byCharacter && piece == LocalizedStrings::periodText)) {
            at.x = 0;
            ++at.line;
        }
        draw(piece, color, at.x, at.line);
        at.x += width + gap;
    };

    text = text.substr(0, text.find_last_not_of(' ') + 1);
    while (!text.empty()) {
        std::string_view word = takeWord(text);
        if (word == "NL") {
            at.x = 0;
            ++at.line;
        } else if (word == "TAB") {
            at.x += byCharacter ? FontHelper::measureTextWidth(font, word) : 5 * blank;
        } else if (iconName(word)) {
            put(word, nullptr, ICON_WIDTH * Settings::scale);
        } else if (byCharacter && word.starts_with('[') && word.ends_with(']')) {
            continue; // an icon that is not known
        } else if (const Color* color = takeColor(word); color || !byCharacter) {
            put(word, color, FontHelper::measureTextWidth(font, word));
        } else {
            while (!word.empty()) {
                std::string_view rest = word;
                compat::takeCharacter(rest);
                const std::string_view character = word.substr(0, word.size() - rest.size());
                put(character, nullptr, FontHelper::measureTextWidth(font, character));
                word = rest;
            }
        }
    }
    return at;
}

Cursor measure(BitmapFont& font, std::string_view text, float lineWidth) {
    return flow(font, text, lineWidth, [](std::string_view, const Color*, float, int) {});
}

} // namespace

std::unique_ptr<engine::TextureAtlas> FontHelper::orbAtlas;

const engine::AtlasRegion* FontHelper::getIcon(std::string_view token) {
    if (!orbAtlas) orbAtlas = std::make_unique<engine::TextureAtlas>("orbs/orb.atlas");
    const char* name = iconName(token);
    return name ? orbAtlas->findRegion(name) : nullptr;
}

void FontHelper::drawRichText(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x, float y,
                              float lineWidth, float lineSpacing, const Color& baseColor) {
    flow(font, text, lineWidth, [&](std::string_view word, const Color* prefix, float lineX, int line) {
        const float left = x + lineX, top = y - line * lineSpacing;
        if (!prefix && iconName(word)) {
            const float size = ICON_SIZE * Settings::scale;
            sb.setTint({1, 1, 1, baseColor.a});
            sb.drawRegion(getIcon(word), left + (ICON_WIDTH * Settings::scale - size) / 2,
                          top - (font.getCapHeight() + size) / 2, size, size);
            return;
        }
        Color color = prefix ? *prefix : baseColor;
        color.a = baseColor.a;
        drawText(sb, font, word, left, top, color);
    });
}

void FontHelper::drawRichTextNoWrap(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                    float y, const Color& baseColor) {
    drawRichText(sb, font, text, x, y, std::numeric_limits<float>::max(), font.getLineHeight(), baseColor);
}

void FontHelper::drawRichTextScaled(SpriteBatch& sb, BitmapFont& font, std::string_view text, float x,
                                    float y, float lineWidth, float lineSpacing, const Color& baseColor,
                                    float scale) {
    const ScaledFont scaled(font, scale);
    drawRichText(sb, font, text, x, y, lineWidth, lineSpacing, baseColor);
}

float FontHelper::measureRichTextHeight(BitmapFont& font, std::string_view text, float lineWidth,
                                        float lineSpacing) {
    return -lineSpacing * measure(font, text, lineWidth).line;
}
float FontHelper::measureRichTextWidth(BitmapFont& font, std::string_view text, float lineWidth) {
    return measure(font, text, lineWidth).x;
}
float FontHelper::measureRichTextWidthScaled(BitmapFont& font, std::string_view text, float lineWidth,
                                             float scale) {
    const ScaledFont scaled(font, scale);
    return measureRichTextWidth(font, text, lineWidth);
}

std::string FontHelper::colorizeWords(std::string_view text, char colourLetter) {
    std::string colorized;
    while (!text.empty()) {
        if (!colorized.empty()) colorized += ' ';
        colorized += '#';
        colorized += colourLetter;
        colorized += takeWord(text);
    }
    return colorized;
}

} // namespace quillmarn
