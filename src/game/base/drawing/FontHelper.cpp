// Makes the fonts. Texts are drawn and measured in TextDrawing.cpp and RichText.cpp.
#include "game/base/drawing/FontHelper.h"

#include "compat/LogManager.h"
#include "compat/Utf8.h"
#include "engine/FileHandle.h"
#include "engine/graphics/g2d/FreeTypeFontGenerator.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/math/MathUtils.h"
#include "engine/utils/EngineRuntimeException.h"
#include "engine/utils/Stopwatch.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "platform/console/ConsoleApplication.h"
#include "platform/console/SystemPanels.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

namespace quillmarn {

using engine::FreeTypeFontGenerator;

#define FONT(name, ...) BitmapFont FontHelper::name;
#include "game/base/drawing/FontHelper.def"

namespace {

// NAMES has Chinese, Japanese and Korean besides; ALPHABETS all Latin, Greek and Cyrillic letters.
enum Face { TEXT, BOLD, ITALIC, BANNER, NUMBER, NAMES, ALPHABETS, THAI };
constexpr const char* FILES[] = {"font/text.ttf",   "font/bold.ttf",  "font/italic.ttf",    "font/banner.otf",
                                 "font/number.otf", "font/names.ttc", "font/alphabets.ttf", "font/thai.ttf"};

enum Use { STILL, MOVING };

constexpr Color CLEAR, INK(0x15121DFF), RED_INK(0x3C141DFF), GREEN_INK(0x14302AFF), BLUE_INK(0x132847FF),
    PURPLE_INK(0x2C194BFF);

struct Row {
    BitmapFont& font;
    Face face;
    Use use;
    float size;
    Color border;
    float shadow;
};

const Row ROWS[] = {
#define FONT(name, face, use, size, border, shadow) {FontHelper::name, face, use, size, border, shadow},
#include "game/base/drawing/FontHelper.def"
};

// The faces for texts lack the letters of many languages.
Face inShownLanguage(Face face) {
    using enum GameLanguage;
    if (face == NUMBER || face == NAMES) return face;
    switch (Settings::shownLanguage) {
    case ZHS:
    case ZHT:
    case JPN:
    case KOR: return NAMES;
    case EPO:
    case GRE:
    case POL:
    case RUS:
    case SRB:
    case SRP:
    case TUR:
    case UKR:
    case VIE: return ALPHABETS;
    case THA: return THAI;
    default: return face;
    }
}

const compat::Logger logger = compat::LogManager::obtainLogger();

std::map<Face, std::optional<FreeTypeFontGenerator>> generators; // none for a file that is no font

// False when the face's file or the deed fails, which is logged once.
template <class Deed> bool tryWith(Face face, Deed&& deed) {
    const auto [found, isNew] = generators.try_emplace(face);
    auto& generator = found->second;
    try {
        if (isNew) generator.emplace(engine::FileHandle(FILES[face], engine::FileType::Internal));
        if (generator) deed(*generator);
    } catch (const engine::EngineRuntimeException& failure) {
        logger.logError(fmt::format("{}: {}", FILES[face], failure.what()));
        generator.reset();
    }
    return generator.has_value();
}

// The text face stands in for one that fails, and others for each letter that a face lacks: a player's name
// may be written in any script.
BitmapFont fontFrom(Face face, const engine::FreeTypeFontParameter& style) {
    std::vector<FreeTypeFontGenerator> substitutes;
    for (const Face other : {ALPHABETS, NAMES, THAI})
        tryWith(other, [&](const FreeTypeFontGenerator& generator) { substitutes.push_back(generator); });
    BitmapFont font(std::make_unique<engine::BitmapFontData>(style.size), true);
    const auto generate = [&](const FreeTypeFontGenerator& generator) {
        font = generator.generateFont(style, substitutes);
    };
    if (!tryWith(face, generate)) tryWith(TEXT, generate);
    return font;
}

void generate(const Row& row) {
    const Face face = inShownLanguage(row.face);
    const float size =
        row.size * Settings::scale * (Settings::biggerText ? 1.2f : 1) * (face == THAI ? 0.95f : 1);
    engine::FreeTypeFontParameter style;
    style.size = std::max(1, int(std::lround(size)));
    style.hinting = engine::Hinting::AutoSlight; // sharpens horizontal lines and keeps the shapes
    style.gamma = style.borderGamma = 1;
    style.renderCount = 1;
    style.characters.clear();
    style.incremental = true;
    // A page has room for the widest letter, and is far smaller than the screen: any graphics chip takes it.
    style.pageSize = std::max(style.pageSize, engine::MathUtils::roundUpPowerOfTwo(2 * style.size));
    style.minFilter = style.magFilter = engine::TextureFilter::Linear;
    style.borderWidth = row.border.a > 0 ? size / 10 : 0;
    style.borderColor = row.border;
    style.spaceX = -int(style.borderWidth); // the borders of a word run into one another
    style.shadowOffsetX = style.shadowOffsetY = int(std::lround(row.shadow * Settings::scale));
    style.shadowColor = {0, 0, 0, 0.25f};
    row.font = fontFrom(face, style);
    row.font.setUseIntegerPositions(row.use == STILL);

    engine::BitmapFontData& data = row.font.getData();
    data.markupEnabled = true;
    std::string_view breakCharacters = LocalizedStrings::breakCharacters;
    while (!breakCharacters.empty()) data.breakChars += compat::takeCharacter(breakCharacters);
}

void regenerate(std::initializer_list<const BitmapFont*> fonts) {
    for (const Row& row : ROWS)
        if (std::ranges::find(fonts, &row.font) != fonts.end()) generate(row);
}

} // namespace

void FontHelper::initialize() {
    const engine::Stopwatch watch;
    generators.clear();
    orbAtlas.reset();
    for (const Row& row : ROWS) generate(row);
    // Options hold brackets: "[Leave] Nothing happens."
    largeDialogOptionFont.getData().markupEnabled = smallDialogOptionFont.getData().markupEnabled = false;
    platform::SystemPanels::textFont = &charDescFont;
    platform::SystemPanels::typedFont = &leaderboardFont;
    platform::ConsoleApplication::onShutdown([] {
        for (const Row& row : ROWS) row.font = BitmapFont();
        orbAtlas.reset();
    });
    logger.logInfo(fmt::format("Font load time: {}ms", watch.millis()));
}

void FontHelper::regenerateCardPopupFonts() {
    logger.logInfo("Clearing SCP font textures...");
    regenerate({&SCP_cardDescFont, &SCP_cardTitleFont, &SCP_cardTypeFont, &SCP_cardEnergyFont});
}
void FontHelper::regenerateRelicPopupFonts() {
    logger.logInfo("Clearing SRV font textures...");
    regenerate({&SRV_quoteFont, &SCP_cardDescFont});
}
void FontHelper::regenerateLeaderboardFonts() {
    logger.logInfo("Clearing leaderboard font textures...");
    regenerate({&leaderboardFont});
}

} // namespace quillmarn
