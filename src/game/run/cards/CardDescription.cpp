// The text of a card: lines that fit its field, keywords in gold, numbers as they are now.
#include <algorithm>
#include <cctype>

#include <fmt/format.h>

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "compat/Utf8.h"
#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/localization/GameDictionary.h"
#include "game/run/cards/AbstractCard.h"

namespace quillmarn {

using Word = DescriptionWord;

namespace {

constexpr float ICON_WIDTH = 24;
constexpr float FIELD_WIDTH = 252, FIELD_LINES = 4.3f; // what the frame has room for

float lineLimit() { return AbstractCard::CARD_WIDTH() * (Settings::biggerText ? 0.95f : 0.79f); }

// The main spelling of the keyword, or null if the word is none.
const std::string* keywordOf(std::string_view word) {
    const std::string spelling = compat::lowered(word);
    const auto parent = GameDictionary::parentWord.find(spelling);
    const auto entry =
        GameDictionary::keywords.find(parent == GameDictionary::parentWord.end() ? spelling : parent->second);
    return entry == GameDictionary::keywords.end() ? nullptr : &entry->first;
}

// The tip of Mantra names the stance it leads to, so that one is explained as well.
void addGoalOfMantra(std::vector<std::string>& keywords) {
    const auto& known = LocalizedStrings::getKeywordStrings("Game Dictionary").keywords;
    const auto mantra = known.find("PRAYER"), goal = known.find("DIVINITY");
    if (mantra == known.end() || goal == known.end()) return;
    if (std::ranges::count(keywords, mantra->second.NAMES[0])) keywords.push_back(goal->second.NAMES[0]);
}

// "!D!", "[R]" and words, each with or without punctuation behind it. "*Word" is golden like a keyword.
Word parse(std::string_view word) {
    if (word.size() >= 3 && word[0] == '!' && word[2] == '!')
        return {Word::NUMBER, std::string(1, word[1]), std::string(word.substr(3))};
    if (word.size() >= 3 && word[0] == '[' && word[2] == ']')
        return {Word::ICON, std::string(word.substr(0, 3)), std::string(word.substr(3))};
    const bool isStarred = word.size() > 1 && word[0] == '*';
    word.remove_prefix(isStarred);
    // Leaves out the punctuation at the end, but keeps the plus of an upgraded card.
    size_t length = word.size();
    while (length > 0 && word[length - 1] != '+' &&
           std::ispunct(static_cast<unsigned char>(word[length - 1])))
        --length;
    const std::string_view letters = word.substr(0, length);
    return {isStarred || keywordOf(letters) ? Word::KEYWORD : Word::TEXT, std::string(letters),
            std::string(word.substr(length))};
}

float widthOf(std::string_view text) {
    return FontHelper::measureTextWidth(FontHelper::cardDescFont_N, text);
}

} // namespace

void AbstractCard::describe(std::string_view text) {
    if (text == rawDescription) return;
    rawDescription = text;
    layoutDescription();
}

const std::vector<DescriptionLine>& AbstractCard::lines() {
    if (descriptionLines.empty()) layOut();
    return descriptionLines;
}

const std::vector<std::string>& AbstractCard::tipKeywords() {
    lines();
    return keywords;
}

void AbstractCard::layOut() {
    const float limit = lineLimit(), blank = widthOf(" ");
    float width = 0, widest = 0;
    keywords.clear();
    descriptionLines.assign(1, {});
    const auto startLine = [&] {
        descriptionLines.emplace_back();
        width = 0;
    };
    const auto place = [&](Word word) {
        float needed = widthOf(word.punctuation);
        if (word.kind == Word::NUMBER)
            needed += widthOf(std::to_string(shownNumber(word.text[0]).first));
        else
            needed += word.kind == Word::ICON ? ICON_WIDTH * Settings::scale : widthOf(word.text);
        if (width > 0 && width + needed > limit) startLine();
        descriptionLines.back().push_back(std::move(word));
        widest = std::max(widest, width + needed);
        width += needed + blank;
    };
    // For languages without blanks, whose lines break between any two characters.
    const auto placeCharacters = [&](std::string_view text) {
        while (!text.empty()) {
            std::string_view rest = text;
            compat::takeCharacter(rest);
            const std::string_view character = text.substr(0, text.size() - rest.size());
            text = rest;
            const float needed = widthOf(character);
            if (width + needed > limit && !Settings::jpnLineBreak &&
                character != LocalizedStrings::periodText)
                startLine();
            DescriptionLine& line = descriptionLines.back();
            if (line.empty() || line.back().kind != Word::TEXT) line.push_back({Word::TEXT, "", ""});
            line.back().text += character;
            width += needed;
            widest = std::max(widest, width);
        }
    };

    for (std::string_view text : compat::split(rawDescription)) {
        if (text == "NL") {
            startLine();
            continue;
        }
        Word word = parse(text);
        const std::string* keyword = word.kind == Word::KEYWORD ? keywordOf(word.text) : nullptr;
        if (word.kind == Word::ICON) keyword = &word.text;
        if (keyword && std::ranges::find(keywords, *keyword) == keywords.end()) keywords.push_back(*keyword);
        if (Settings::lineBreakViaCharacter && word.kind == Word::TEXT)
            placeCharacters(text);
        else
            place(std::move(word));
    }
    addGoalOfMantra(keywords);
    if (Settings::isDev && descriptionLines.size() >= 6)
        compat::LogManager::obtainLogger().logWarning("Card " + name + " has lots of text");
    descriptionScale = std::min({1.0f, FIELD_WIDTH * Settings::scale / std::max(widest, 1.0f),
                                 FIELD_LINES / float(descriptionLines.size())});
}

// The number that a letter of the text stands for, and the colour that tells how it has changed.
std::pair<int, const Color*> AbstractCard::shownNumber(char letter) const {
    const auto pick = [](int base, int now, bool isModified) -> std::pair<int, const Color*> {
        if (!isModified) return {base, nullptr};
        return {now, now < base ? &Settings::RED_TEXT_COLOR : &Settings::GREEN_TEXT_COLOR};
    };
    switch (letter) {
    case 'D': return pick(baseDamage, damage, isDamageModified);
    case 'B': return pick(baseBlock, block, isBlockModified);
    default: return pick(baseMagicNumber, magicNumber, isMagicNumberModified);
    }
}

void AbstractCard::drawDescription(SpriteBatch& batch) {
    const size_t count = lines().size();
    const float size = drawScale * descriptionScale;
    const bool isStill = angle == 0 && size == 1;
    engine::BitmapFont& font = isLarge   ? FontHelper::SCP_cardDescFont
                               : isStill ? FontHelper::cardDescFont_N
                                         : FontHelper::cardDescFont_L;
    const engine::ScaledFont scaled(font, isLarge ? size / 2 : size);
    const float pitch = 1.7f * font.getCapHeight();
    const float middle = Settings::biggerText ? -116 : -111; // from the card's middle to the text field's
    float y = middle * Settings::scale * drawScale + (float(count) - 1) / 2 * pitch;
    for (const DescriptionLine& line : lines()) {
        drawLine(batch, font, line, y + font.getCapHeight() / 2);
        y -= pitch;
    }
}

// Draws the line centred or, in Japanese, flush left. `top` counts from the card's centre, its pivot.
void AbstractCard::drawLine(SpriteBatch& batch, engine::BitmapFont& font, const DescriptionLine& line,
                            float top) {
    static std::string marked; // the line with its colours, and a line feed for each icon
    marked.clear();
    const auto faded = [this](Color color) { return color.a = transparency, color; };
    const auto addIn = [&](const Color& color, const auto& text) {
        fmt::format_to(std::back_inserter(marked), "[#{:08x}]{}[]", faded(color).toRgba8888(), text);
    };
    for (const Word& word : line) {
        if (&word != &line.front()) marked += ' ';
        if (word.kind == Word::ICON) {
            marked += '\n';
        } else if (word.kind == Word::KEYWORD) {
            addIn(Settings::GOLD_COLOR, word.text);
        } else if (word.kind == Word::NUMBER) {
            const auto [number, color] = shownNumber(word.text[0]);
            addIn(color ? *color : Settings::CREAM_COLOR, number);
        } else {
            marked += word.text;
        }
        marked += word.punctuation;
    }

    float iconSize = ICON_WIDTH * Settings::scale * drawScale * descriptionScale;
    const auto takePiece = [](std::string_view& rest) { // up to the next icon
        const std::string_view piece = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(piece.size() + 1, rest.size()));
        return piece;
    };
    float width = iconSize * float(std::ranges::count(marked, '\n'));
    for (std::string_view rest = marked; !rest.empty();) width += font.layOut(takePiece(rest)).width;
    // The numbers may have grown since the lines were laid out.
    const float room = FIELD_WIDTH * Settings::scale * drawScale,
                shrink = width > 1.01f * room ? room / width : 1;
    const engine::ScaledFont fitted(font, font.getScaleX() * shrink);
    width *= shrink;
    iconSize *= shrink;
    float x = Settings::jpnLayout ? -lineLimit() * drawScale * descriptionScale / 2 : -width / 2;
    font.setColor(faded(Settings::CREAM_COLOR));
    auto drawPiece = [&, rest = std::string_view(marked)]() mutable {
        const engine::GlyphLayout& layout = font.layOut(takePiece(rest));
        font.drawLayout(batch, layout, x, top, {currentX, currentY, angle});
        x += layout.width;
    };
    drawPiece();
    for (const Word& word : line) {
        if (word.kind != Word::ICON) continue;
        const float y = top - (font.getCapHeight() + iconSize) / 2;
        batch.setTint({1, 1, 1, transparency});
        batch.drawRegionTransformed(FontHelper::getIcon(word.text), currentX + x, currentY + y, -x, -y,
                                    iconSize, iconSize, 1, 1, angle);
        x += iconSize;
        drawPiece();
    }
}

} // namespace quillmarn
