#include "engine/graphics/g2d/GlyphLayout.h"

#include "compat/Utf8.h"
#include "engine/graphics/g2d/BitmapFont.h"

#include <fmt/format.h>

#include <charconv>

namespace engine {

namespace {

bool isBlank(const GlyphLayout::PlacedGlyph& placed) {
    return BitmapFontData::isWhitespace(placed.glyph->id);
}

// How much of a glyph must fit into the line: all of a blank, a letter without the empty strip behind it.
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

class GlyphLayout::Typesetter {
public:
    Typesetter(GlyphLayout& layout, BitmapFontData& data, const TextFrame& frame)
        : layout(layout), glyphs(layout.glyphs), data(data), frame(frame),
          isBounded(frame.truncate || (frame.wrap && frame.targetWidth > data.spaceXadvance * data.scaleX)) {}

    void set(std::string_view text) {
        for (;;) {
            const size_t first = glyphs.size(), lineFeed = text.find('\n');
            append(text.substr(0, lineFeed), data.markupEnabled);
            if (!placeParagraph(first) || lineFeed == text.npos) break;
            depth += data.lineHeight * (glyphs.size() == first ? data.blankLineScale : 1);
            text.remove_prefix(lineFeed + 1);
        }
        layout.height = (data.capHeight + depth) * data.scaleY;
    }

private:
    void append(std::string_view text, bool hasMarkup) {
        while (!text.empty()) {
            const char32_t character = compat::takeCharacter(text);
            if (character == '[' && hasMarkup) {
                if (text.starts_with('['))
                    text.remove_prefix(1);
                else if (takeMarkup(text))
                    continue;
            }
            if (const Glyph* glyph = data.getGlyph(character))
                glyphs.push_back({glyph, 0, 0, glyph->xadvance * data.scaleX, color});
        }
    }

    // Takes the rest of a tag, what stands behind its "[", off the text. Anything else stays and is drawn.
    bool takeMarkup(std::string_view& text) {
        const size_t end = text.find(']');
        if (end == text.npos) return false;
        if (end == 0) {
            if (color > 0) color = layout.marks[color - 1].outer;
        } else if (const auto opened = parseColor(text.substr(0, end))) {
            layout.marks.push_back({*opened, color});
            color = int(layout.marks.size());
        } else {
            return false;
        }
        text.remove_prefix(end + 1);
        return true;
    }

    // Makes lines of the glyphs from `first` on. False when the text was cut off.
    bool placeParagraph(size_t first) {
        while (first < glyphs.size()) {
            size_t end = lineUp(first, isBounded);
            const bool isTooLong = end < glyphs.size();
            if (isTooLong) {
                end = frame.truncate ? truncate(first, end) : findBreak(first, end);
                adjustLastGlyph(glyphs[end - 1]);
            }
            align(first, end);
            if (isTooLong && frame.truncate) return false;
            if (end < glyphs.size()) depth += data.lineHeight;
            first = end;
        }
        return true;
    }

    // Puts the glyphs from `first` on side by side, up to the one that does not fit.
    size_t lineUp(size_t first, bool mustFit) {
        float x = 0;
        for (size_t i = first; i < glyphs.size(); ++i) {
            const Glyph& glyph = *glyphs[i].glyph;
            if (i > first) x += data.getKerning(*glyphs[i - 1].glyph, glyph) * data.scaleX;
            glyphs[i].x = x;
            if (mustFit && i > first && x + roomNeeded(glyph) * data.scaleX > frame.targetWidth + 0.0001f) {
                // The blanks behind this glyph may hang over the edge, so they need their places too.
                for (size_t hanging = i + 1; hanging < glyphs.size() && isBlank(glyphs[hanging]); ++hanging)
                    glyphs[hanging].x = endOf(glyphs[hanging - 1]);
                return i;
            }
            x += glyphs[i].width;
        }
        return glyphs.size();
    }

    // Where the next line begins: behind the last blank or break character, else in the middle of a word.
    size_t findBreak(size_t first, size_t overflow) const {
        size_t last = overflow;
        while (last > first && isBlank(glyphs[last])) --last;
        while (last > first && !isBlank(glyphs[last]) && !data.isBreakChar(glyphs[last].glyph->id)) --last;
        size_t next = last > first ? last + 1 : overflow;
        while (next < glyphs.size() && isBlank(glyphs[next])) ++next;
        return next;
    }

    // Drops glyphs until `frame.truncate` fits behind the rest. Answers where the line ends.
    size_t truncate(size_t first, size_t overflow) {
        color = glyphs[overflow].color;
        glyphs.resize(overflow);
        append(*frame.truncate, false);
        lineUp(overflow, false);
        if (glyphs.size() > overflow) adjustLastGlyph(glyphs.back());
        const float room = frame.targetWidth - (glyphs.size() > overflow ? endOf(glyphs.back()) : 0);

        size_t kept = overflow;
        while (kept > first && glyphs.size() > overflow && endOf(glyphs[kept - 1]) > room) --kept;
        glyphs.erase(glyphs.begin() + kept, glyphs.begin() + overflow);
        if (kept > first) {
            adjustLastGlyph(glyphs[kept - 1]);
            for (size_t i = kept; i < glyphs.size(); ++i) glyphs[i].x += endOf(glyphs[kept - 1]);
        }
        return glyphs.size();
    }

    // A line that was broken ends with its last glyph's ink.
    void adjustLastGlyph(PlacedGlyph& last) const {
        const Glyph::Picture& ink = last.glyph->letter;
        if (!isBlank(last) && ink.width) last.width = (ink.x + ink.width - data.padRight) * data.scaleX;
    }

    void align(size_t first, size_t end) {
        const float lineWidth = endOf(glyphs[end - 1]);
        const float room = frame.halign & Align::left ? 0 : frame.targetWidth - lineWidth;
        for (size_t i = first; i < end; ++i) {
            glyphs[i].x += frame.halign & Align::center ? room / 2 : room;
            glyphs[i].y = 0 - depth * data.up();
        }
        layout.width = std::max(layout.width, lineWidth);
    }

    static float endOf(const PlacedGlyph& placed) { return placed.x + placed.width; }

    GlyphLayout& layout;
    std::vector<PlacedGlyph>& glyphs;
    BitmapFontData& data;
    const TextFrame& frame;
    const bool isBounded;
    float depth = 0; // from the first baseline down to the current one, unscaled
    int color = 0;
};

void GlyphLayout::reset() {
    glyphs.clear();
    marks.clear();
    width = height = 0;
}

void GlyphLayout::setText(BitmapFont& font, std::string_view text) {
    setTextRange(font.getData(), text, font.getColor(), {});
}

void GlyphLayout::setTextAligned(BitmapFont& font, std::string_view text, const Color& own, float targetWidth,
                                 int halign, bool wrap) {
    setTextRange(font.getData(), text, own, {targetWidth, halign, wrap});
}

void GlyphLayout::setTextRange(BitmapFontData& data, std::string_view text, const Color& own,
                               const TextFrame& frame) {
    reset();
    color = own;
    Typesetter(*this, data, frame).set(text);
}

std::string GlyphLayout::toString() const {
    std::string text = glyphs.empty() ? "" : fmt::format("{}x{}", width, height);
    for (auto next = glyphs.begin(); next != glyphs.end();) {
        const PlacedGlyph& first = *next;
        text += '\n';
        for (; next != glyphs.end() && next->y == first.y && next->color == first.color; ++next)
            compat::appendCharacter(text, next->glyph->id);
        text += fmt::format(", #{}, {}, {}, {}", getColor(first.color).toString(), first.x, first.y,
                            next[-1].x + next[-1].width - first.x);
    }
    return text;
}

} // namespace engine
