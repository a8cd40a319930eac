#include "game/base/widgets/TipHelper.h"

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/localization/GameDictionary.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace quillmarn {

namespace {

// In pixels of a screen 1920 wide. A box has an upper rim, a middle that stretches and a lower rim.
constexpr float BOX_WIDTH = 320, RIM = 32, BOX_GAP = 5, COLUMN_STEP = 324;
constexpr float INSET = 22, TEXT_WIDTH = 280, ICON_SIZE = 32;
constexpr float CARD_WIDTH = 300, CARD_HEIGHT = 420;
constexpr Color BODY_COLOR(1, 0.9725f, 0.8745f, 1);

struct Box {
    const PowerTip* tip;
    float x, y;   // the lower left corner of its upper rim
    float middle; // the height between the rims
    float bottom() const { return y - middle - RIM * Settings::scale; }
};

struct Request {
    bool made = false;
    float x = 0, y = 0;
    TipHelper::Columns columns = TipHelper::ONE_COLUMN;
    std::vector<PowerTip> tips;
} request;

// How far the body's top lies below the upper rim, in which the header stands.
float bodyDrop() { return FontHelper::tipHeaderFont.getLineHeight() - 8 * Settings::scale; }

float mostOfAColumn() { return 0.7f * Settings::screenHeight; }

float middleOf(const PowerTip& tip) {
    BitmapFont& font = FontHelper::tipBodyFont;
    const float lines = -FontHelper::measureRichTextHeight(font, tip.body, TEXT_WIDTH * Settings::scale,
                                                           font.getLineHeight());
    return lines + font.getCapHeight() + bodyDrop() - 10 * Settings::scale;
}

float heightOf(const PowerTip& tip) { return middleOf(tip) + (2 * RIM + BOX_GAP) * Settings::scale; }

// Places boxes below one another, and in a further column
// where one is full. Returns the height of the tallest column.
float arrange(const std::vector<PowerTip>& tips, float x, float y,
              TipHelper::Columns columns = TipHelper::RIGHTWARDS, std::vector<Box>* boxes = nullptr) {
    const float step = (columns == TipHelper::LEFTWARDS ? -COLUMN_STEP : COLUMN_STEP) * Settings::scale;
    float used = 0, tallest = 0;
    for (const PowerTip& tip : tips) {
        const float height = heightOf(tip);
        if (columns != TipHelper::ONE_COLUMN && used > 0 && used + height >= mostOfAColumn()) {
            x += step;
            used = 0;
        }
        if (boxes) boxes->push_back({&tip, x, y - used, middleOf(tip)});
        used += height;
        tallest = std::max(tallest, used);
    }
    return tallest;
}

// Splits a tip that is taller than a column into tips of
// about the same height, to be read from left to right.
std::vector<PowerTip> inColumns(const PowerTip& tip, TipHelper::Columns columns) {
    const float height = heightOf(tip), share = height / std::ceil(height / mostOfAColumn());
    std::vector<PowerTip> parts;
    constexpr std::string_view LINE_END = " NL ";
    for (std::string_view rest = tip.body; !rest.empty();) {
        const size_t end = std::min(rest.find(LINE_END), rest.size());
        if (parts.empty() || heightOf(parts.back()) >= share) {
            parts.push_back(tip);
            parts.back().body = rest.substr(0, end);
        } else {
            parts.back().body.append(LINE_END).append(rest.substr(0, end));
        }
        rest.remove_prefix(std::min(end + LINE_END.size(), rest.size()));
    }
    if (columns == TipHelper::LEFTWARDS) std::ranges::reverse(parts);
    return parts;
}

void keepOnScreen(std::vector<Box>& boxes) {
    const float unit = Settings::scale;
    float left = 0, right = 0, up = 0, down = 0; // how far to move
    for (const Box& box : boxes) {
        right = std::max(right, -box.x);
        left = std::max(left, box.x + BOX_WIDTH * unit - Settings::screenWidth);
        up = std::max(up, -box.bottom());
        down = std::max(down, box.y + RIM * unit - Settings::screenHeight);
    }
    for (Box& box : boxes) {
        box.x += right > 0 ? right : -left;
        box.y += down > 0 ? -down : up;
    }
}

void drawPaper(SpriteBatch& sb, const Box& box, float x, float y) {
    const float width = BOX_WIDTH * Settings::scale, rim = RIM * Settings::scale;
    sb.drawTextureRect(ImageMaster::TIP_TIP_TOP, x, y, width, rim);
    sb.drawTextureRect(ImageMaster::TIP_TIP_MID, x, y - box.middle, width, box.middle);
    sb.drawTextureRect(ImageMaster::TIP_TIP_BOT, x, y - box.middle - rim, width, rim);
}

void drawIcon(SpriteBatch& sb, const PowerTip& tip, float x, float y) {
    const float size = ICON_SIZE * Settings::scale;
    sb.setTint(Color::WHITE);
    if (tip.img) {
        sb.drawTextureRect(tip.img, x, y - size / 2, size, size);
    } else if (const engine::AtlasRegion* region = tip.imgRegion) {
        const float scale = size / std::max(region->packedWidth, region->packedHeight);
        const float width = region->packedWidth * scale, height = region->packedHeight * scale;
        sb.drawRegion(region, x + (size - width) / 2, y - height / 2, width, height);
    }
}

void drawBox(SpriteBatch& sb, const Box& box) {
    const float unit = Settings::scale, textX = box.x + INSET * unit;
    sb.setTint(Settings::TIP_SHADOW_COLOR);
    drawPaper(sb, box, box.x + 9 * unit, box.y - 14 * unit);
    sb.setTint(Color::WHITE);
    drawPaper(sb, box, box.x, box.y);

    BitmapFont &headerFont = FontHelper::tipHeaderFont, &bodyFont = FontHelper::tipBodyFont;
    const float headerY = box.y + 12 * unit;
    FontHelper::drawText(sb, headerFont, box.tip->header, textX, headerY, Settings::GOLD_COLOR);
    drawIcon(sb, *box.tip, textX + FontHelper::measureTextWidth(headerFont, box.tip->header) + 5 * unit,
             headerY - headerFont.getCapHeight() / 2);
    FontHelper::drawRichText(sb, bodyFont, box.tip->body, textX, box.y - bodyDrop(), TEXT_WIDTH * unit,
                             bodyFont.getLineHeight(), BODY_COLOR);
}

} // namespace

void TipHelper::queuePowerTips(float x, float y, const std::vector<PowerTip>& tips) {
    queuePowerTips(x, y, tips, x <= Settings::screenWidth / 2.0f ? RIGHTWARDS : LEFTWARDS);
}

void TipHelper::queuePowerTips(float x, float y, const std::vector<PowerTip>& tips, Columns columns) {
    if (request.made || Settings::hideTips) return;
    request = {true, x, y, columns, {}};
    for (const PowerTip& tip : tips) {
        if (heightOf(tip) < mostOfAColumn())
            request.tips.push_back(tip);
        else
            std::ranges::move(inColumns(tip, columns), std::back_inserter(request.tips));
    }
}

void TipHelper::renderGenericTip(float x, float y, std::string_view header, std::string_view body) {
    if (!request.made) queuePowerTips(x, y, {{std::string(header), std::string(body)}});
}

std::vector<PowerTip> TipHelper::tipsOfKeywords(const std::vector<std::string>& keywords) {
    std::vector<PowerTip> tips;
    for (const std::string& keyword : keywords) {
        const auto entry = GameDictionary::keywords.find(keyword);
        if (entry == GameDictionary::keywords.end()) {
            compat::LogManager::obtainLogger().logWarning("MISSING: " + keyword + " in Dictionary!");
        } else if (keyword.starts_with('[')) {
            tips.emplace_back(capitalize(GameDictionary::energyName), entry->second,
                              FontHelper::getIcon(keyword));
        } else {
            tips.emplace_back(capitalize(keyword), entry->second);
        }
    }
    return tips;
}

PowerTip TipHelper::tipOfKeyword(const char* id) {
    const KeywordStrings& dictionary = LocalizedStrings::getKeywordStrings("Game Dictionary");
    const auto entry = dictionary.keywords.find(id);
    if (entry == dictionary.keywords.end()) return {id, ""};
    return {capitalize(entry->second.NAMES[0]), entry->second.DESCRIPTION};
}

float TipHelper::boxWidth() { return BOX_WIDTH * Settings::scale; }

float TipHelper::columnHeight(const std::vector<std::string>& keywords) {
    return arrange(tipsOfKeywords(keywords), 0, 0, ONE_COLUMN);
}

void TipHelper::renderTipForCard(float cardX, float cardY, const std::vector<std::string>& keywords) {
    const float unit = Settings::scale, beside = (CARD_WIDTH / 2 + 12) * unit;
    const bool onTheRight = cardX <= 0.75f * Settings::screenWidth;
    renderTipForCard(
        {onTheRight ? cardX + beside : cardX - beside - boxWidth(), cardY + CARD_HEIGHT / 2 * unit},
        keywords);
}

void TipHelper::renderTipForCard(const CardTipSpot& spot, const std::vector<std::string>& keywords) {
    if (!request.made)
        queuePowerTips(spot.x, spot.y - RIM * Settings::scale, tipsOfKeywords(keywords), ONE_COLUMN);
}

void TipHelper::render(SpriteBatch& sb) {
    std::vector<Box> boxes;
    arrange(request.tips, request.x, request.y, request.columns, &boxes);
    keepOnScreen(boxes);
    for (const Box& box : boxes) drawBox(sb, box);
    discard();
}

void TipHelper::discard() { request = {}; }

void TipHelper::renderBox(SpriteBatch& sb, float x, float y, const PowerTip& tip) {
    drawBox(sb, {&tip, x, y, middleOf(tip)});
}

float TipHelper::powerTipsOffsetY(const std::vector<PowerTip>& tips, float y) {
    if (tips.empty()) return 0;
    return (1 - y / Settings::screenHeight) * arrange(tips, 0, 0) - heightOf(tips.front()) / 2;
}

float TipHelper::overflowOffset(const std::vector<PowerTip>& tips, float y) {
    return std::max(0.0f, arrange(tips, 0, 0) - y);
}

std::string TipHelper::capitalize(std::string_view text) {
    const size_t space = text.find(' ');
    if (space == std::string_view::npos) return compat::capitalized(text);
    return compat::capitalized(text.substr(0, space)) + ' ' + capitalize(text.substr(space + 1));
}

} // namespace quillmarn
