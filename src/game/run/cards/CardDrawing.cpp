// A card on the screen, from its glow up to its cost. All pieces are drawn centred on the card and turn with
// it.
#include <fmt/format.h>

#include "compat/LogManager.h"
#include "engine/Engine.h"
#include "engine/graphics/g2d/BitmapFont.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/math/Interpolation.h"
#include "engine/utils/Stopwatch.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/actions/common/MakeCardActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/cards/expectCards.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/unlock/UnlockTracker.h"
#include "platform/console/ConsoleApplication.h"

#include <cctype>
#include <cmath>

namespace quillmarn {

using engine::AtlasRegion;

namespace {

constexpr float GLOW_INTERVAL = 0.3f;
constexpr Color ABOUT_TO_PLAY{1, 0.815f, 0.314f, 0.8f}, SELECTED{0.5f, 0.9f, 0.9f, 1}, TINT{0x2B2541FF};
constexpr Color TOO_DEAR{0xFF5A3DFF}, CHANGED_COST{0x74DD86FF}, TYPE_LABEL{0x595959FF};
constexpr Color UPGRADED_TITLE{0xC4FF8CFF}; // paler than other green texts: an uncommon card's ribbon is teal

std::unique_ptr<engine::TextureAtlas> portraits, oldPortraits; // the old ones are read when first wanted

enum Outline { ATTACK, SKILL, POWER }; // curses and statuses look like skills
enum Metal { COMMON, UNCOMMON, RARE };

Outline outlineOf(CardType type) {
    return type == CardType::ATTACK ? ATTACK : type == CardType::POWER ? POWER : SKILL;
}

Metal metalOf(CardRarity rarity) {
    if (rarity == CardRarity::UNCOMMON) return UNCOMMON;
    return rarity == CardRarity::RARE ? RARE : COMMON;
}

// What a card is put together from. A large one's pieces have twice the pixels.
struct Pieces {
    const AtlasRegion *backgrounds[3][5], *curse, *frames[3][3], *plates[3][3], *banners[3], *orbs[5];
};

Pieces smallPieces() {
    return {
        {{Images::BG_ATTACK_RED_512, Images::BG_ATTACK_GREEN_512, Images::BG_ATTACK_BLUE_512,
          Images::BG_ATTACK_PURPLE_512, Images::BG_ATTACK_GRAY_512},
         {Images::BG_SKILL_RED_512, Images::BG_SKILL_GREEN_512, Images::BG_SKILL_BLUE_512,
          Images::BG_SKILL_PURPLE_512, Images::BG_SKILL_GRAY_512},
         {Images::BG_POWER_RED_512, Images::BG_POWER_GREEN_512, Images::BG_POWER_BLUE_512,
          Images::BG_POWER_PURPLE_512, Images::BG_POWER_GRAY_512}},
        Images::BG_SKILL_BLACK_512,
        {{Images::FRAME_ATTACK_COMMON_512, Images::FRAME_ATTACK_UNCOMMON_512, Images::FRAME_ATTACK_RARE_512},
         {Images::FRAME_SKILL_COMMON_512, Images::FRAME_SKILL_UNCOMMON_512, Images::FRAME_SKILL_RARE_512},
         {Images::FRAME_POWER_COMMON_512, Images::FRAME_POWER_UNCOMMON_512, Images::FRAME_POWER_RARE_512}},
        {{Images::COMMON_LEFT_512, Images::COMMON_CENTER_512, Images::COMMON_RIGHT_512},
         {Images::UNCOMMON_LEFT_512, Images::UNCOMMON_CENTER_512, Images::UNCOMMON_RIGHT_512},
         {Images::RARE_LEFT_512, Images::RARE_CENTER_512, Images::RARE_RIGHT_512}},
        {Images::BANNER_COMMON_512, Images::BANNER_UNCOMMON_512, Images::BANNER_RARE_512},
        {Images::CARD_RED_ORB_512, Images::CARD_GREEN_ORB_512, Images::CARD_BLUE_ORB_512,
         Images::CARD_PURPLE_ORB_512, Images::CARD_COLORLESS_ORB_512}};
}

Pieces largePieces() {
    return {
        {{Images::BG_ATTACK_RED_1024, Images::BG_ATTACK_GREEN_1024, Images::BG_ATTACK_BLUE_1024,
          Images::BG_ATTACK_PURPLE_1024, Images::BG_ATTACK_COLORLESS_1024},
         {Images::BG_SKILL_RED_1024, Images::BG_SKILL_GREEN_1024, Images::BG_SKILL_BLUE_1024,
          Images::BG_SKILL_PURPLE_1024, Images::BG_SKILL_COLORLESS_1024},
         {Images::BG_POWER_RED_1024, Images::BG_POWER_GREEN_1024, Images::BG_POWER_BLUE_1024,
          Images::BG_POWER_PURPLE_1024, Images::BG_POWER_COLORLESS_1024}},
        Images::BG_SKILL_BLACK_1024,
        {{Images::FRAME_ATTACK_COMMON_1024, Images::FRAME_ATTACK_UNCOMMON_1024,
          Images::FRAME_ATTACK_RARE_1024},
         {Images::FRAME_SKILL_COMMON_1024, Images::FRAME_SKILL_UNCOMMON_1024, Images::FRAME_SKILL_RARE_1024},
         {Images::FRAME_POWER_COMMON_1024, Images::FRAME_POWER_UNCOMMON_1024, Images::FRAME_POWER_RARE_1024}},
        {{Images::COMMON_LEFT_1024, Images::COMMON_CENTER_1024, Images::COMMON_RIGHT_1024},
         {Images::UNCOMMON_LEFT_1024, Images::UNCOMMON_CENTER_1024, Images::UNCOMMON_RIGHT_1024},
         {Images::RARE_LEFT_1024, Images::RARE_CENTER_1024, Images::RARE_RIGHT_1024}},
        {Images::BANNER_COMMON_1024, Images::BANNER_UNCOMMON_1024, Images::BANNER_RARE_1024},
        {Images::CARD_RED_ORB_1024, Images::CARD_GREEN_ORB_1024, Images::CARD_BLUE_ORB_1024,
         Images::CARD_PURPLE_ORB_1024, Images::CARD_COLORLESS_ORB_1024}};
}

bool showsOldArt(const AbstractCard& card) {
    return Settings::playtesterArt || UnlockTracker::prefersOldArt(card.cardId);
}

void drawTurned(SpriteBatch& batch, engine::BitmapFont& font, float scale, std::string_view text,
                const AbstractCard& card, float x, float y, const Color& color) {
    const engine::ScaledFont scaled(font, scale * card.drawScale);
    const float unit = card.drawScale * Settings::scale;
    FontHelper::drawRotatedText(batch, font, text, card.currentX, card.currentY, x * unit, y * unit,
                                card.angle, false, color);
}

// Draws only what shows of an outline round the card, since the card will cover the rest.
void drawRim(SpriteBatch& batch, const AbstractCard& card, const AtlasRegion* region, const Color& tint,
             float scaleX = 1, float scaleY = 1, float x = 0, float y = 0) {
    if (!region) return;
    const bool isSolid = card.transparency == 1;
    constexpr float BODY_LEFT = -130, BODY_RIGHT = 130, BODY_BOTTOM = -180,
                    BODY_TOP = 165; // of the card's body, without its edge
    const auto width = float(region->packedWidth), height = float(region->packedHeight);
    const float originX = region->originalWidth / 2.0f - region->offsetX - x,
                originY = region->originalHeight / 2.0f - region->offsetY - y;
    const float left = originX + BODY_LEFT / scaleX, right = originX + BODY_RIGHT / scaleX,
                bottom = originY + BODY_BOTTOM / scaleY, top = originY + BODY_TOP / scaleY;
    const float unit = card.drawScale * Settings::scale;
    batch.setTint(tint);
    const auto strip = [&](float fromX, float fromY, float toX, float toY) {
        engine::TextureRegion part = *region;
        part.u = std::lerp(region->u, region->u2, fromX / width);
        part.u2 = std::lerp(region->u, region->u2, toX / width);
        part.v = std::lerp(region->v2, region->v, toY / height);
        part.v2 = std::lerp(region->v2, region->v, fromY / height);
        batch.drawRegionTransformed(&part, card.currentX - originX + fromX, card.currentY - originY + fromY,
                                    originX - fromX, originY - fromY, toX - fromX, toY - fromY, scaleX * unit,
                                    scaleY * unit, card.angle);
    };
    if (!isSolid) return strip(0, 0, width, height);
    strip(0, 0, width, bottom);
    strip(0, top, width, height);
    strip(0, bottom, left, top);
    strip(right, bottom, width, top);
}

bool isTooDear(AbstractCard& card) {
    const AbstractPlayer* player = AbstractDungeon::player;
    return player && player->hand.holdsCard(&card) && !card.checkEnergy();
}

} // namespace

const std::string& AbstractCard::typeLabel() const {
    constexpr int ENTRIES[] = {5, 0, 1, 2, 7, 3}; // by CardType, from NONE on
    return LocalizedStrings::getUIStrings("SingleCardViewPopup").TEXT[ENTRIES[int(type) + 1]];
}

void AbstractCard::loadCardAtlases() {
    const engine::Stopwatch watch;
    portraits = std::make_unique<engine::TextureAtlas>("cards/cards.atlas");
    platform::ConsoleApplication::onShutdown([] { portraits.reset(); });
    compat::LogManager::obtainLogger().logInfo(fmt::format("Card Image load time: {}ms", watch.millis()));
}

std::string AbstractCard::imagePath() const {
    constexpr const char *COLORS[] = {"red", "green", "blue", "purple", "colorless"},
                         *TYPES[] = {"attack", "skill", "power"};
    std::string path = type == CardType::STATUS ? "status/"
                       : type == CardType::CURSE
                           ? "curse/"
                           : fmt::format("{}/{}/", COLORS[int(color)], TYPES[int(type)]);
    if (row.image) return std::string_view(row.image).find('/') == path.npos ? path + row.image : row.image;
    char before = ' ';
    for (const char letter : cardId) {
        if (std::isupper(letter) && std::islower(before)) path += '_'; // "BodySlam" becomes "body_slam"
        path += letter == ' ' ? '_' : char(std::tolower(letter));
        before = letter;
    }
    return path;
}

const AtlasRegion* AbstractCard::typeFrameImage() const {
    const AtlasRegion* const regions[] = {ImageMaster::BG_ATTACK_SILHOUETTE_512,
                                          ImageMaster::BG_SKILL_SILHOUETTE_512,
                                          ImageMaster::BG_POWER_SILHOUETTE_512};
    return regions[outlineOf(type)];
}

// The region is moved by (x, y) before the card is scaled and turned.
void AbstractCard::drawPart(SpriteBatch& batch, const AtlasRegion* region, const Color& tint, float scaleX,
                            float scaleY, float x, float y) const {
    if (!region) return;
    const float originX = region->originalWidth / 2.0f - region->offsetX - x;
    const float originY = region->originalHeight / 2.0f - region->offsetY - y;
    const float unit = drawScale * Settings::scale;
    batch.setTint(tint);
    batch.drawRegionTransformed(region, currentX - originX, currentY - originY, originX, originY,
                                float(region->packedWidth), float(region->packedHeight), scaleX * unit,
                                scaleY * unit, angle);
}

void AbstractCard::drawPiece(SpriteBatch& batch, const AtlasRegion* region, float stretch, float x,
                             float y) const {
    const float detail = isLarge ? 2 : 1;
    drawPart(batch, region, {1, 1, 1, transparency}, stretch / detail, 1 / detail, x * detail, y * detail);
}

void expectCardsOf(CardColor color) {
    if (!portraits) return; // there is no window
    constexpr std::string_view FOLDERS[] = {"red/", "green/", "blue/", "purple/"};
    for (const AtlasRegion& region : portraits->getRegions())
        if (!std::ranges::count(FOLDERS, region.name.substr(0, region.name.find('/') + 1)) ||
            (color <= CardColor::PURPLE && region.name.starts_with(FOLDERS[int(color)])))
            region.texture->expect();
}

void expectEnlarged(const AbstractCard& card) {
    const Pieces pieces = largePieces();
    const Outline outline = outlineOf(card.type);
    const Metal metal = metalOf(card.rarity);
    for (const AtlasRegion* piece :
         {pieces.backgrounds[outline][int(std::min(card.color, CardColor::COLORLESS))],
          pieces.frames[outline][metal], pieces.banners[metal]})
        if (piece) ImageMaster::expect(piece->texture);
}

void AbstractCard::enlargeAt(float x, float y) {
    isLarge = true;
    placeAt(x, y, 2);
    if (isLocked) return;
    const char* const folder = showsOldArt(*this) ? "images/1024PortraitsBeta/" : "images/1024Portraits/";
    largePortrait = ImageMaster::loadImage(folder + imagePath() + ".png");
}

void AbstractCard::renderCard(SpriteBatch& batch) { asShown().renderBodyAndHitbox(batch, false); }

void AbstractCard::renderBodyAndHitbox(SpriteBatch& batch, bool selected) {
    const float margin = 200 * Settings::scale;
    if (Settings::hideCards || currentY < -margin || currentY > float(Settings::screenHeight) + margin)
        return;
    if (faceDown) {
        drawPart(batch, ImageMaster::CARD_BACK_512, {1, 1, 1, transparency});
    } else {
        drawLight(batch);
        drawBody(batch, selected);
    }
    hitbox.render(batch);
}

// In the hand a glow says that a card can be played; on a screen of cards, that it was picked.
static bool glowsAsPicked(AbstractCard& card) {
    return !AbstractDungeon::inCombat() || (!AbstractDungeon::player->hand.holdsCard(&card) &&
                                            (AbstractDungeon::screen == CurrentScreen::GRID ||
                                             AbstractDungeon::screen == CurrentScreen::CARD_REWARD));
}

void AbstractCard::drawLight(SpriteBatch& batch) {
    const float frame = engine::Engine::graphics->frameDelta();
    if (isGlowing && (glowTimer -= frame) < 0) {
        glowBorders.push_back({glowsAsPicked(*this) ? Palette::HEAL : glowColor});
        glowTimer = GLOW_INTERVAL;
    }
    std::erase_if(glowBorders, [&](CardGlowBorder& border) { return (border.timeLeft -= frame) < 0; });
    if (!isGlowing && glowBorders.empty() && !flashEffect) return;

    const AtlasRegion* outline = typeFrameImage();
    // The outline is filled, and would shine through a card that is still fading in.
    const auto light = [this](const Color& tint) {
        return withAlpha(tint, tint.a * transparency * transparency);
    };
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    if (flashEffect) {
        const float growth = Interpolation::bounceIn.easeBetween(1.2f, 1.1f, flashEffect->timeLeft * 2) + 1;
        const Color tint = light(withAlpha(flashEffect->color, flashEffect->timeLeft));
        const bool isSuper = flashEffect->isLarge;
        for (const auto& [width, height] : {std::pair{0.52f, 0.53f}, {0.55f, 0.57f}, {0.58f, 0.6f}})
            drawRim(batch, *this, isSuper ? ImageMaster::CARD_FLASH_VFX_512 : outline, tint, width * growth,
                    (isSuper ? height : width) * growth);
    }
    if (isGlowing && glowsAsPicked(*this))
        drawRim(batch, *this, outline, light(Palette::HEAL), 1.1f, 1.07f);
    else if (isGlowing)
        drawRim(batch, *this, outline, light(glowColor), 1.04f, 1.03f);
    for (const CardGlowBorder& border : glowBorders) {
        const float size = 1 + Interpolation::pow2Out.easeBetween(0.03f, 0.11f, 1 - border.timeLeft);
        drawRim(batch, *this, outline, light(withAlpha(border.color, border.timeLeft / 5)), size, size);
    }
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

void AbstractCard::drawBody(SpriteBatch& batch, bool selected) {
    const Outline outline = outlineOf(type);
    const Metal metal = metalOf(rarity);
    if (const AbstractPlayer* player = AbstractDungeon::player) {
        if (selected)
            drawRim(batch, *this, typeFrameImage(), withAlpha(Color::SKY, transparency), 1.03f, 1.03f);
        drawRim(batch, *this, typeFrameImage(), {0, 0, 0, transparency / 4}, 1, 1, 18, -14);
        const bool isHeld = player->isDraggingCard && player->hoveredCard == this;
        if (isHeld && (player->isHoveringDropZone || player->inSingleTargetMode))
            drawRim(batch, *this, typeFrameImage(), ABOUT_TO_PLAY, 1.03f, 1.03f);
        else if (selected)
            drawRim(batch, *this, typeFrameImage(), SELECTED);
    }
    const Pieces pieces = isLarge ? largePieces() : smallPieces();
    drawPiece(batch, color == CardColor::CURSE ? pieces.curse : pieces.backgrounds[outline][int(color)]);
    drawPortrait(batch);
    drawPiece(batch, pieces.frames[outline][metal]);
    // The plate on the frame fits short labels. A longer one gets a wider plate over it.
    constexpr float PLATE = 48;
    const std::string& label = typeLabel();
    const float excess =
        FontHelper::measureTextWidth(FontHelper::cardTypeFont, label) / Settings::scale - PLATE;
    if (const float stretch = 1 + 2 * excess / PLATE; stretch > 1.1f) {
        drawPiece(batch, pieces.plates[metal][1], stretch);
        drawPiece(batch, pieces.plates[metal][0], 1, -excess / 2);
        drawPiece(batch, pieces.plates[metal][2], 1, excess / 2);
    }
    drawPiece(batch, pieces.banners[metal]);

    drawTitle(batch);
    drawTurned(batch, isLarge ? FontHelper::SCP_cardTypeFont : FontHelper::cardTypeFont, isLarge ? 0.5f : 1,
               label, *this, 0, -22, withAlpha(TYPE_LABEL, transparency));
    if (isSeen && !isLocked)
        drawDescription(batch);
    else
        drawTurned(batch, isLarge ? FontHelper::SCP_cardHiddenFont : FontHelper::cardDescFont_L,
                   isLarge ? 0.25f : 1.25f, "? ? ?", *this, 0, -100,
                   withAlpha(Settings::CREAM_COLOR, transparency));
    if (darkness > 0) drawPart(batch, typeFrameImage(), withAlpha(TINT, 0.7f * darkness));
    if (cost == CardRow::UNPLAYABLE || isDarkened || isLocked || !isSeen) return;
    const AtlasRegion* const lantern = pieces.orbs[int(std::min(color, CardColor::COLORLESS))];
    drawPiece(batch, lantern);
    if (isTooDear(*this)) drawPart(batch, lantern, withAlpha(TINT, 0.8f * transparency));
    drawCost(batch);
}

void AbstractCard::drawPortrait(SpriteBatch& batch) {
    constexpr float UP = 72, LARGE_UP = 68;
    if (isLocked && isLarge) {
        const AtlasRegion* const regions[] = {Images::LOCKED_ATTACK_L, Images::LOCKED_SKILL_L,
                                              Images::LOCKED_POWER_L};
        return drawPiece(batch, regions[outlineOf(type)], 1, 0, LARGE_UP);
    }
    const TextureRef locks[] = {Images::CARDS_LOCKED_ATTACK, Images::CARDS_LOCKED_SKILL,
                                Images::CARDS_LOCKED_POWER};
    if (const TextureRef& texture = isLocked ? locks[outlineOf(type)] : largePortrait) {
        AtlasRegion region(texture);
        region.packedWidth = region.originalWidth = texture->getWidth();
        region.packedHeight = region.originalHeight = texture->getHeight();
        return drawPiece(batch, &region, 1, 0, isLarge ? LARGE_UP : UP);
    }
    if (!portrait && portraits) {
        portrait = portraits->findRegion(imagePath());
        if (!portrait) portrait = portraits->findRegion("status/beta");
    }
    const AtlasRegion* picture = portrait;
    if (showsOldArt(*this)) {
        if (!oldPortraits) oldPortraits = std::make_unique<engine::TextureAtlas>("oldCards/cards.atlas");
        if (const AtlasRegion* old = oldPortraits->findRegion(imagePath())) picture = old;
    }
    drawPart(batch, picture, {1, 1, 1, transparency}, 1, 1, 0, UP);
}

void AbstractCard::drawTitle(SpriteBatch& batch) {
    const std::string& title =
        isSeen && !isLocked ? name : LocalizedStrings::getUIStrings("AbstractCard").TEXT[isLocked ? 0 : 1];
    const float room = CARD_WIDTH() * (cost == CardRow::UNPLAYABLE ? 0.7f : 0.6f);
    const float width = FontHelper::measureTextWidth(FontHelper::cardTitleFont, title);
    const bool isGreen = upgraded && isSeen && !isLocked;
    drawTurned(batch, isLarge ? FontHelper::SCP_cardTitleFont : FontHelper::cardTitleFont,
               std::min(1.0f, room / width) * (isLarge ? 0.5f : 1), title, *this, 0, 175,
               withAlpha(isGreen ? UPGRADED_TITLE : Color::WHITE, transparency));
}

void AbstractCard::drawCost(SpriteBatch& batch) {
    // Even an attack that costs 0 is marked as free, since it uses up the power that makes attacks free. A
    // skill is marked only if it would cost something.
    const bool isFree = playsForFree() && (costForTurn != 0 || type == CardType::ATTACK);
    Color tint = Color::WHITE;
    if (isTooDear(*this))
        tint = TOO_DEAR;
    else if (isCostModified || isCostModifiedForTurn || isFree)
        tint = CHANGED_COST;
    const std::string text = cost == CardRow::X ? "X" : std::to_string(isFree ? 0 : costForTurn);
    drawTurned(batch, isLarge ? FontHelper::SCP_cardEnergyFont : FontHelper::cardEnergyFont_L,
               isLarge ? 0.5f : 1, text, *this, -132, 192, withAlpha(tint, transparency));
}

void AbstractCard::renderShadow(SpriteBatch& batch) {
    if (!Settings::hideCards)
        drawRim(batch, *this, ImageMaster::CARD_SUPER_SHADOW_512, Settings::TWO_THIRDS_BLACK_COLOR, 1.15f,
                1.15f);
}

void AbstractCard::renderSilhouette(SpriteBatch& batch) {
    if (Settings::hideCards)
        drawPart(batch, typeFrameImage(), AbstractDungeon::player->colourOfOwnCards(), 1 + darkness / 5,
                 1 + darkness / 5);
}

// The card itself, or an upgraded copy of it while the player wants to see upgrades.
AbstractCard& AbstractCard::asShown() {
    if (!showUpgrades || !isSeen || isLocked) {
        upgradePreview = nullptr;
        return *this;
    }
    if (!upgradePreview) {
        upgradePreview = copyWithStats();
        upgradePreview->applyUpgrade();
        upgradePreview->showUpgradedValues();
    }
    upgradePreview->placeAt(currentX, currentY, drawScale);
    return *upgradePreview;
}

void AbstractCard::placeAt(float x, float y, float scale) {
    currentX = targetX = x;
    currentY = targetY = y;
    drawScale = targetDrawScale = scale;
}

void AbstractCard::renderHoverTips(SpriteBatch& batch, const CardTipSpot* spot) {
    if (!renderTip || Settings::hideCards) return;
    const bool isKnown = isSeen && !isLocked;
    const std::vector<std::string> keywords =
        isKnown ? asShown().tipKeywords() : std::vector<std::string>{isLocked ? "locked" : "unseen"};
    spot ? TipHelper::renderTipForCard(*spot, keywords)
         : TipHelper::renderTipForCard(currentX, currentY, keywords);
    if (isKnown) renderPreviewBeside(batch, spot ? spot->previewX : 0);
}

// What the card makes stands at the row's end on the card's side, and the tips at the other end.
void AbstractCard::renderTipsBesideRow(SpriteBatch& batch, float rowWidth) {
    const float middle = onScreenX(0.5f), apart = rowWidth / 2 + scaled(12), aside = currentX - middle,
                toPreview = apart + 0.4f * CARD_WIDTH() * drawScale;
    const bool isOnTheLeft = (row.preview ? -aside : aside) < -CARD_WIDTH() / 4;
    const CardTipSpot spot{isOnTheLeft ? middle - apart - TipHelper::boxWidth() : middle + apart,
                           currentY + CARD_HEIGHT() / 2, middle + (isOnTheLeft ? toPreview : -toPreview)};
    renderHoverTips(batch, apart + TipHelper::boxWidth() < middle ? &spot : nullptr);
}

void AbstractCard::renderPreviewBeside(SpriteBatch& batch, float x) {
    const float step = (0.9f * CARD_WIDTH() + 16) * drawScale;
    if (x == 0) x = currentX + (hasPreviewOnTheRight() ? step : -step);
    renderPreview(batch, x, currentY + 0.1f * CARD_HEIGHT() * drawScale, 0.8f * drawScale);
}

// The preview stands where all of it is on the screen, and in a fight not on the energy.
bool AbstractCard::hasPreviewOnTheRight() const {
    const float width = float(Settings::screenWidth), reach = (1.3f * CARD_WIDTH() + 16) * drawScale;
    const AbstractPlayer* const player = AbstractDungeon::player;
    const float left = player && player->hand.holdsCard(this) ? scaled(270) : 0;
    return row.preview && (currentX > 0.75f * width ? currentX + reach < width : currentX - reach < left);
}

void AbstractCard::renderPreviewFixed(SpriteBatch& batch) {
    renderPreview(batch, onScreenX(0.5f) + scaled(500), onScreenY(0.5f) + scaled(280), 0.8f);
}

// Gives `made` the numbers that it would have in the hand now, without the bonus that `maker` spends: Vigor
// and Pen Nib go with the next attack, so what an attack makes comes too late for them.
static void computeAsMadeBy(const AbstractCard& maker, AbstractCard& made) {
    auto& powers = AbstractDungeon::player->powers;
    const auto held = powers;
    if (maker.type == CardType::ATTACK)
        std::erase_if(powers,
                      [](const auto& power) { return power->id == "Vigor" || power->id == "Pen Nib"; });
    made.computeOutgoingValues();
    powers = held;
}

void AbstractCard::renderPreview(SpriteBatch& batch, float x, float y, float scale) {
    if (!row.preview) return;
    // It is made anew for each frame, as its numbers change with powers and relics.
    const Ref<AbstractCard> made = CardLibrary::newCardCopy(row.preview);
    if ((upgraded ? row.previewUpgraded.upgraded : row.previewUpgraded.plain) || isMadeUpgraded(*made))
        made->applyUpgrade();
    if (AbstractDungeon::player && AbstractDungeon::player->hand.holdsCard(this))
        computeAsMadeBy(*this, *made);
    made->placeAt(x, y, scale);
    made->renderPlain(batch);
}

} // namespace quillmarn
