#include "engine/graphics/g2d/GlyphLayout.h"

#include "compat/Utf8.h"
#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/utils/Align.h"

#include <charconv>
#include <optional>

namespace engine {

namespace {

bool isBlank(const GlyphLayout::PlacedGlyph& placed) {
    return placed.glyph->id == ' ' || placed.glyph->id == '\t';
}

// Side bearings may stick out of a line, pictures and blanks may not.
int roomNeeded(const Glyph& glyph) {
    return glyph.letter.width ? std::min(glyph.xadvance, glyph.letter.x + glyph.letter.width)
                              : glyph.xadvance;
}

std::optional<Color> parseColor(std::string_view name) {
    if (!name.starts_with('#')) {
        const Color* named = Colors::lookupByName(name);
        return named ? std::optional(*named) : std::nullopt;
    }
    name.remove_prefix(1);
    uint32_t value = 0;
    const char* end = std::from_chars(name.data(), name.data() + name.size(), value, 16).ptr;
    if (name.empty() || name.size() > 8 || end != name.data() + name.size()) return std::nullopt;
    return Color(name.size() > 6 ? value : value << 4 * (8 - name.size()) | 0xFF);
}

} // namespace

void GlyphLayout::reset() {
    glyphs.clear();
    width = height = 0;
}

void GlyphLayout::setText(BitmapFont& font, std::string_view text) {
    setTextAligned(font, text, font.getColor(), 0, Align::left, false);
}

void GlyphLayout::setTextAligned(BitmapFont& font, std::string_view text, const Color& color,
                                 float targetWidth, int halign, bool wrap) {
    BitmapFontData& data = font.getData();
    const float scale = data.scaleX;
    wrap = wrap && targetWidth > data.spaceXadvance * scale;
    reset();
    colorStack.assign(1, color);
    alpha = color.a;

    float y = 0;
    // Places the glyphs since the last line feed, which begin at `first`.
    const auto placeLines = [&](size_t first) {
        while (first < glyphs.size()) {
            float x = 0;
            size_t next = first;
            for (; next < glyphs.size(); ++next) {
                const Glyph& glyph = *glyphs[next].glyph;
                if (next > first) x += data.getKerning(*glyphs[next - 1].glyph, glyph) * scale;
                glyphs[next].x = x;
                if (wrap && next > first && x + roomNeeded(glyph) * scale > targetWidth + 0.0001f) {
                    next = findBreak(data, first, next);
                    break;
                }
                x += glyph.xadvance * scale;
            }
            const PlacedGlyph& last = glyphs[next - 1];
            const float lineWidth = last.x + last.glyph->xadvance * scale;
            const float room = halign & Align::left ? 0 : targetWidth - lineWidth;
            for (; first < next; ++first) {
                glyphs[first].x += halign & Align::center ? room / 2 : room;
                glyphs[first].y = y;
            }
            width = std::max(width, lineWidth);
            if (next < glyphs.size()) y -= data.lineHeight * scale;
        }
    };

    size_t paragraph = 0;
    float packedColor = color.toFloatBits();
    while (!text.empty()) {
        const char32_t character = compat::takeCharacter(text);
        if (character == '\n') {
            placeLines(paragraph);
            paragraph = glyphs.size();
            y -= data.lineHeight * scale;
            continue;
        }
        if (character == '[' && data.markupEnabled) {
            if (text.starts_with('[')) {
                text.remove_prefix(1);
            } else if (takeMarkup(text)) {
                packedColor = colorStack.back().toFloatBits();
                continue;
            }
        }
        if (const Glyph* glyph = data.getGlyph(character)) glyphs.push_back({glyph, 0, 0, packedColor});
    }
    placeLines(paragraph);
    height = data.capHeight * scale - y;
}

// Takes the rest of a tag, what stands behind its "[", off the text. Anything else stays and is drawn.
bool GlyphLayout::takeMarkup(std::string_view& text) {
    const size_t end = text.find(']');
    if (end == text.npos) return false;
    if (end == 0) {
        if (colorStack.size() > 1) colorStack.pop_back();
    } else if (const auto color = parseColor(text.substr(0, end))) {
        colorStack.push_back(*color);
    } else {
        return false;
    }
    text.remove_prefix(end + 1);
    return true;
}

// Where the next line begins when the glyph at `overflow` does not fit into the one that begins at `first`:
// behind the last blank before the last word, else in the middle of that word.
size_t GlyphLayout::findBreak(const BitmapFontData& data, size_t first, size_t overflow) const {
    size_t last = overflow;
    while (last > first && isBlank(glyphs[last])) --last;
    while (last > first && !isBlank(glyphs[last]) && !data.isBreakChar(glyphs[last].glyph->id)) --last;
    size_t next = last > first ? last + 1 : overflow;
    while (next < glyphs.size() && isBlank(glyphs[next])) ++next;
    return next;
}

} // namespace engine
