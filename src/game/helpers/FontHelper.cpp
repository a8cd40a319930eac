// The fonts themselves. What is done with them stands in TextDrawing.cpp and RichText.cpp.
#include "game/helpers/FontHelper.h"

#include "engine/FileHandle.h"
#include "engine/graphics/g2d/FreeTypeFontGenerator.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/utils/EngineRuntimeException.h"
#include "engine/utils/TimeUtils.h"
#include "game/core/Settings.h"
#include "game/localization/LocalizedStrings.h"
#include "platform/compat/LogManager.h"
#include "platform/compat/Utf8.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

namespace quillmarn {

using engine::FreeTypeFontGenerator;

BitmapFont FontHelper::charDescFont, FontHelper::charTitleFont, FontHelper::cardTitleFont,
    FontHelper::cardDescFont_N, FontHelper::cardDescFont_L, FontHelper::SCP_cardDescFont,
    FontHelper::SCP_cardTitleFont, FontHelper::panelNameFont, FontHelper::tipBodyFont,
    FontHelper::tipHeaderFont, FontHelper::topPanelAmountFont, FontHelper::topPanelInfoFont,
    FontHelper::panelEndTurnFont, FontHelper::largeDialogOptionFont, FontHelper::smallDialogOptionFont,
    FontHelper::turnNumFont, FontHelper::losePowerFont, FontHelper::buttonLabelFont, FontHelper::cardTypeFont,
    FontHelper::menuBannerFont, FontHelper::SCP_cardHiddenFont, FontHelper::SRV_quoteFont,
    FontHelper::leaderboardFont, FontHelper::damageNumberFont, FontHelper::healthInfoFont,
    FontHelper::energyNumFontRed, FontHelper::energyNumFontGreen, FontHelper::energyNumFontBlue,
    FontHelper::energyNumFontPurple, FontHelper::cardEnergyFont_L, FontHelper::SCP_cardEnergyFont,
    FontHelper::blockInfoFont, FontHelper::powerAmountFont, FontHelper::dungeonTitleFont,
    FontHelper::largeBannerFont;

namespace {

enum Face { TEXT, BOLD, ITALIC, BANNER, NUMBER, NAMES };
constexpr const char* FILES[] = {
    "font/Kreon-Regular.ttf", "font/Kreon-Bold.ttf", "font/ZillaSlab-RegularItalic.otf",
    "font/FeDPrm27C.otf",     "font/04b03.ttf",      "font/zhs/NotoSansMonoCJKsc-Regular.otf"};

enum Use { STILL, MOVING };

constexpr Color INK(0x15121DFF), CLEAR;

struct Row {
    BitmapFont& font;
    Face face;
    Use use;
    float size;           // pixels on a screen 1920 wide
    Color border = CLEAR; // a tenth of the size wide
    float shadow = 0;     // so many pixels to the right and down
};

// Letters get a border where they stand on pictures or wood, and none on dark paper.
const Row ROWS[] = {
    {FontHelper::charDescFont, TEXT, STILL, 31, CLEAR, 3},
    {FontHelper::charTitleFont, TEXT, STILL, 44, CLEAR, 4},
    {FontHelper::cardTitleFont, TEXT, MOVING, 27, INK},
    {FontHelper::cardDescFont_N, TEXT, STILL, 24, CLEAR, 1},
    {FontHelper::cardDescFont_L, TEXT, MOVING, 24, CLEAR, 1},
    {FontHelper::SCP_cardDescFont, TEXT, MOVING, 48, CLEAR, 3},
    {FontHelper::SCP_cardTitleFont, TEXT, MOVING, 46, INK},
    {FontHelper::panelNameFont, TEXT, MOVING, 34, CLEAR, 3},
    {FontHelper::tipBodyFont, TEXT, STILL, 22, CLEAR, 2},
    {FontHelper::tipHeaderFont, BOLD, STILL, 23, CLEAR, 2},
    {FontHelper::topPanelAmountFont, TEXT, STILL, 24, INK},
    {FontHelper::topPanelInfoFont, BOLD, STILL, 26, INK},
    {FontHelper::panelEndTurnFont, TEXT, STILL, 26, INK},
    {FontHelper::largeDialogOptionFont, TEXT, STILL, 30, CLEAR, 3},
    {FontHelper::smallDialogOptionFont, TEXT, STILL, 26, CLEAR, 3},
    {FontHelper::turnNumFont, TEXT, MOVING, 32},
    {FontHelper::losePowerFont, TEXT, MOVING, 36, INK},
    {FontHelper::buttonLabelFont, TEXT, MOVING, 32, INK},
    {FontHelper::cardTypeFont, BOLD, MOVING, 17},
    {FontHelper::menuBannerFont, BOLD, MOVING, 38, CLEAR, 4},
    {FontHelper::SCP_cardHiddenFont, BOLD, MOVING, 120, CLEAR, 12},
    {FontHelper::SRV_quoteFont, ITALIC, STILL, 28, CLEAR, 2},
    {FontHelper::leaderboardFont, NAMES, STILL, 30},
    {FontHelper::damageNumberFont, NUMBER, MOVING, 58, INK},
    {FontHelper::healthInfoFont, TEXT, STILL, 22, INK},
    {FontHelper::energyNumFontRed, NUMBER, MOVING, 46, Color(0x3C141DFF)},
    {FontHelper::energyNumFontGreen, NUMBER, MOVING, 46, Color(0x14302AFF)},
    {FontHelper::energyNumFontBlue, NUMBER, MOVING, 46, Color(0x132847FF)},
    {FontHelper::energyNumFontPurple, NUMBER, MOVING, 46, Color(0x2C194BFF)},
    {FontHelper::cardEnergyFont_L, NUMBER, MOVING, 46, INK},
    {FontHelper::SCP_cardEnergyFont, NUMBER, MOVING, 92, INK},
    {FontHelper::blockInfoFont, NUMBER, STILL, 29, INK},
    {FontHelper::powerAmountFont, NUMBER, STILL, 24, INK},
    {FontHelper::dungeonTitleFont, BANNER, MOVING, 130, INK},
    {FontHelper::largeBannerFont, BANNER, MOVING, 80, INK},
};

// The text faces lack letters that these languages need; the face for names has them.
constexpr GameLanguage MORE_LETTERS[] = {GameLanguage::GRE, GameLanguage::POL, GameLanguage::RUS,
                                         GameLanguage::SRB, GameLanguage::SRP, GameLanguage::TUR,
                                         GameLanguage::UKR, GameLanguage::VIE};

const compat::Logger logger = compat::LogManager::obtainLogger();

std::map<std::string, std::optional<FreeTypeFontGenerator>> generators; // none for a file that is no font

// A file that fails is logged once, and the text face stands in for it.
const FreeTypeFontGenerator* generatorOf(const std::string& file) {
    const auto [found, isNew] = generators.try_emplace(file);
    if (isNew) {
        try {
            found->second.emplace(engine::FileHandle(file, engine::FileType::Internal));
        } catch (const engine::EngineRuntimeException& failure) {
            logger.logError(fmt::format("{}: {}", file, failure.what()));
        }
    }
    if (found->second) return &*found->second;
    return file == FILES[TEXT] ? nullptr : generatorOf(FILES[TEXT]);
}

void generate(const Row& row) {
    const bool lacksLetters =
        row.face != NUMBER && std::ranges::find(MORE_LETTERS, Settings::language) != std::end(MORE_LETTERS);
    const float size = row.size * Settings::scale * (Settings::biggerText ? 1.2f : 1);
    engine::FreeTypeFontParameter style;
    style.size = std::max(1, int(std::lround(size)));
    style.linear = row.use == MOVING;
    style.borderWidth = row.border.a > 0 ? size / 10 : 0;
    style.borderColor = row.border;
    style.shadowOffsetX = style.shadowOffsetY = int(std::lround(row.shadow * Settings::scale));
    style.shadowColor = {0, 0, 0, 0.25f};
    const FreeTypeFontGenerator* generator = generatorOf(FILES[lacksLetters ? NAMES : row.face]);
    row.font = generator ? generator->generateFont(style)
                         : BitmapFont(std::make_unique<engine::BitmapFontData>(style.size), true);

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
    const int64_t start = engine::TimeUtils::nanoTime();
    generators.clear();
    orbAtlas.reset();
    for (const Row& row : ROWS) generate(row);
    // "[Leave] Nothing happens."
    largeDialogOptionFont.getData().markupEnabled = smallDialogOptionFont.getData().markupEnabled = false;
    logger.logInfo(fmt::format("Font load time: {}ms", (engine::TimeUtils::nanoTime() - start) / 1000000));
}

void FontHelper::regenerateCardPopupFonts() {
    logger.logInfo("Clearing SCP font textures...");
    regenerate({&SCP_cardDescFont, &SCP_cardTitleFont, &SCP_cardEnergyFont});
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
