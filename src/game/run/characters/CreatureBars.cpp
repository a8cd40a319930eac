// What stands under and around a creature: health bar, block, powers with their tips, the target reticle.
#include <algorithm>
#include <cmath>
#include <span>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/ui/buttons/EndTurnButton.h"

namespace quillmarn {

static constexpr float FADE_TIME = 0.7f;
static constexpr float CAP = 20; // the width of a bar's ends, and its height
static constexpr Color HEALTH(0xE0352FFF), GUARDED_HEALTH(0x3F8AD8FF), LOST_HEALTH(0x5F5090FF);
static constexpr Color BLOCK_BLUE{0.6f, 0.93f, 0.98f, 1};

// ---- motion

void AbstractCreature::restartHealthBarFade() {
    bar.showTimer = FADE_TIME;
    bar.alpha = 0;
}

void AbstractCreature::refreshHealthBarTarget() {
    bar.lagTimer = 1.2f;
    bar.targetWidth = hitbox.width * float(currentHp) / float(maxHp);
    if (currentHp == 0 || currentHp == maxHp || bar.targetWidth > bar.width) bar.width = bar.targetWidth;
}

void AbstractCreature::flashBlockText(const Color& color) {
    bar.blockTextColor = {color.r, color.g, color.b, bar.blockTextColor.a};
    bar.blockTextScale = 5;
}

void AbstractCreature::stepBars() {
    const float delta = engine::Engine::graphics->frameDelta();
    bar.textAlpha = MathHelper::stepTowards(bar.textAlpha, healthHitbox.hovered ? 0.2f : 1, 4 * delta);

    if (block > 0) {
        Color& color = bar.blockTextColor;
        if (bar.blockTimer > 0) {
            bar.blockTimer = std::max(bar.blockTimer - delta, 0.0f);
            const float t = 1 - bar.blockTimer / FADE_TIME;
            bar.blockOffsetY = Interpolation::swingOut.easeBetween(36 * Settings::scale, 0, t);
            bar.blockTextScale = Interpolation::pow3In.easeBetween(3, 1, t);
            bar.blockAlpha = Interpolation::pow2Out.ease(t);
            color.a = Interpolation::pow5In.ease(t);
        } else {
            bar.blockTextScale = MathHelper::easeHoverScale(bar.blockTextScale, 1);
        }
        for (float* channel : {&color.r, &color.g, &color.b})
            *channel = MathHelper::easeFadeSlow(*channel, 1);
    }

    if (bar.showTimer > 0) {
        bar.showTimer = std::max(bar.showTimer - delta, 0.0f);
        const float t = 1 - bar.showTimer / FADE_TIME;
        bar.alpha = Interpolation::fade.ease(t);
        bar.offsetY = Interpolation::exp10Out.easeBetween(60 * Settings::scale, 0, t);
    }

    bar.lagTimer -= delta;
    if (bar.lagTimer <= 0 && bar.width > bar.targetWidth)
        bar.width = MathHelper::easePosition(bar.width, bar.targetWidth);
    if (!isPlayer && escaping) {
        bar.alpha = MathHelper::easeFade(bar.alpha, 0);
        bar.targetWidth = 0;
    }
    const bool isEmpty = bar.targetWidth == 0 && bar.lagTimer <= 0;
    bar.emptyFade = isEmpty ? MathHelper::easeFade(bar.emptyFade, 0) : 1;
}

void AbstractCreature::scanPowers() {
    for (const auto& power : powers) power->updateVisuals();
}

// ---- drawing

// The width that a row of powers may take from x on: up to whoever stands next on the right at about the same
// height, or up to the highest cards of a full hand.
static float roomForPowers(float x, float base) {
    const float hand = onScreenX(0.5f) - scaled(130);
    float end = x < hand - scaled(200) ? hand : onScreenX(1) - scaled(10);
    const auto endBefore = [&](const AbstractCreature& other) {
        const float left = other.drawX + other.hitboxOffsetX - other.hitboxWidth / 2;
        const bool isLevel = std::abs(other.drawY + other.hitboxOffsetY - base) < scaled(110);
        if (isLevel && left > x) end = std::min(end, left);
    };
    endBefore(*AbstractDungeon::player);
    if (const MonsterGroup* group = AbstractDungeon::monstersInRoom())
        for (const auto& monster : group->monsters)
            if (!monster->isOutOfSight()) endBefore(*monster);
    return end - x;
}

// Draws the powers' icons below the health bar that starts at (x, base), in a row. Where that gets too long
// the icons are smaller, and stand in two rows if that leaves them larger. No icon covers the amount of its
// neighbour, and End Turn covers none. The icons keep their size while their owner leaps aside.
// Returns how wide and how deep they stand.
static std::pair<float, float> drawPowers(SpriteBatch& batch, const std::vector<Ref<AbstractPower>>& powers,
                                          float x, float leap, float base, float alpha) {
    const float room = roomForPowers(x, base);
    if (room <= 0) return {}; // their owner has fled off the screen
    constexpr float STEP = 55, ICON = 48, LARGEST_OF_TWO_ROWS = 0.6f;
    constexpr float AMOUNT_FROM = 4; // the amount's left edge, from the icon's middle
    constexpr float AMOUNT_TO = 43;  // the amount's lower edge, from the icon's top
    const auto stepOf = [&](const AbstractPower& power) {
        return std::max(STEP, ICON / 2 + AMOUNT_FROM + power.amountWidth() / Settings::scale);
    };
    const auto widthOf = [&](std::span<const Ref<AbstractPower>> row) {
        float width = 0;
        for (const auto& power : row) width += stepOf(*power);
        return scaled(width);
    };
    // Rows end before End Turn or stay above it. Its place counts even while it is away, or they would jump.
    const Edges button = EndTurnButton::shownPlace();
    const float beforeButton = button.left - x, aboveButton = base - scaled(29) - button.top;
    const auto largest = [&](float width, float depth) {
        return std::min(room / width, std::max(beforeButton / width, aboveButton / scaled(depth)));
    };
    const std::span all = powers;
    const size_t half = (all.size() + 1) / 2;
    const float one = widthOf(all), two = std::max(widthOf(all.first(half)), widthOf(all.subspan(half)));
    const float tallness = Settings::yScale / Settings::scale; // on a tall screen the hand lies further below
    const float ofOne = std::min(1.f, largest(one, AMOUNT_TO)),
                ofTwo = std::min(LARGEST_OF_TWO_ROWS * tallness, largest(two, ICON + AMOUNT_TO));
    const size_t perRow = ofOne >= ofTwo ? all.size() : half;
    const float size = std::max(ofOne, ofTwo), unit = scaled(size);

    const auto forEachPower = [&](auto&& draw) {
        float iconX = 0;
        for (size_t i = 0; i < all.size(); ++i) {
            if (i == perRow) iconX = 0;
            draw(*all[i], x + leap - scaled(14) + (iconX + ICON / 2) * unit,
                 base - scaled(29) - (i < perRow ? 0.5f : 1.5f) * ICON * unit);
            iconX += stepOf(*all[i]);
        }
    };
    const Color white{1, 1, 1, alpha};
    forEachPower([&](AbstractPower& it, float iconX, float y) { it.drawIcon(batch, iconX, y, white, size); });
    forEachPower([&](AbstractPower& it, float iconX, float y) {
        it.drawAmount(batch, iconX + AMOUNT_FROM * unit + size * it.amountWidth() / 2, y - 10 * unit, white,
                      size);
    });
    return {size * (ofOne >= ofTwo ? one : two), unit * (ofOne >= ofTwo ? AMOUNT_TO : ICON + AMOUNT_TO)};
}

void AbstractCreature::drawHealthBar(SpriteBatch& batch) {
    if (Settings::hideCombatElements) return;
    const float scale = Settings::scale, cap = CAP * scale;
    // The bar's ends stay inside the hit box, or the bars of close neighbours would be one.
    const float inset = std::max(std::min(cap, hitbox.width / 8), hitbox.width / 2 - 185 * scale);
    const float share = 1 - 2 * inset / std::max(hitbox.width, 1.f);
    const float x = hitbox.cX - hitbox.width / 2 + inset, base = hitbox.cY - hitbox.height / 2 + bar.offsetY;
    const float y = base - 28 * scale, alpha = bar.alpha * bar.emptyFade;
    const auto drawPieces = [&](const Color& color, const TextureRef& left, const TextureRef& body,
                                const TextureRef& right, float width) {
        batch.setTint({color.r, color.g, color.b, color.a * alpha});
        batch.drawTextureRect(left, x - cap, y, cap, cap);
        batch.drawTextureRect(body, x, y, width * share, cap);
        batch.drawTextureRect(right, x + width * share, y, cap, cap);
    };
    const auto drawBar = [&](const Color& color, float width) {
        drawPieces(color, ImageMaster::COMBAT_LEFT_7, ImageMaster::COMBAT_BODY_7, ImageMaster::COMBAT_RIGHT_7,
                   width);
    };

    drawPieces(Palette::INK, ImageMaster::COMBAT_LEFT_BG, ImageMaster::COMBAT_BODY_BG,
               ImageMaster::COMBAT_RIGHT_BG, hitbox.width);
    if (currentHp != maxHp) drawBar(LOST_HEALTH, hitbox.width);
    if (bar.targetWidth != 0) {
        drawBar(Palette::FIRE, bar.width);
        int poison = amountOf<PoisonPower>();
        if (poison > 0) drawBar(Palette::LEAF, bar.targetWidth); // stays in sight where poison will take HP
        if (poison > 0 && (holds<IntangiblePower>() || holds<IntangiblePlayerPower>())) poison = 1;
        if (poison < currentHp)
            drawBar(block > 0 ? GUARDED_HEALTH : HEALTH,
                    bar.targetWidth * float(currentHp - poison) / float(currentHp));
    }
    if (block > 0)
        drawGlowing(batch, [&] {
            drawPieces(BLOCK_BLUE, ImageMaster::COMBAT_BLOCK_LEFT_3, ImageMaster::COMBAT_BLOCK_BODY_3,
                       ImageMaster::COMBAT_BLOCK_RIGHT_3, hitbox.width);
        });

    if (bar.targetWidth != 0)
        FontHelper::drawTextCentered(batch, FontHelper::healthInfoFont,
                                     std::to_string(currentHp) + "/" + std::to_string(maxHp), hitbox.cX,
                                     y + 11 * scale, {1, 1, 1, alpha * bar.textAlpha});
    else
        FontHelper::drawTextCentered(batch, FontHelper::healthInfoFont,
                                     LocalizedStrings::getUIStrings("AbstractCreature").TEXT[0], hitbox.cX,
                                     y + 5 * scale, {1, 1, 1, alpha});

    if (block > 0 && alpha != 0) {
        const float iconX = x - 14 * scale, iconY = base - 14 * scale + bar.blockOffsetY;
        batch.setTint({BLOCK_BLUE.r, BLOCK_BLUE.g, BLOCK_BLUE.b, bar.blockAlpha * alpha});
        batch.drawTextureFull(ImageMaster::COMBAT_BLOCK, iconX - 32, iconY - 32, 32, 32, 64, 64, scale, scale,
                              0, 0, 0, 64, 64, false, false);
        const bool isSwollen = bar.blockTextScale > 1.5f; // drawn in a larger font, to stay sharp
        FontHelper::drawTextCenteredAtScale(
            batch, isSwollen ? FontHelper::flyingNumberFont : FontHelper::blockInfoFont,
            std::to_string(block), iconX, base - 16 * scale, bar.blockTextColor,
            bar.blockTextScale / (isSwollen ? 4.f : 1.f));
    }

    const auto [width, depth] = powers.empty()
                                    ? std::pair(0.f, 43 * scale)
                                    : drawPowers(batch, powers, x - animOffsetX, animOffsetX, base, alpha);
    // Every icon can be pointed at, and nothing below them, such as End Turn.
    healthHitbox.resize(std::max(hitbox.width, x + width - hitbox.x), 29 * scale + depth);
    healthHitbox.moveCorner(hitbox.x, hitbox.y - healthHitbox.height);
}

// ---- tips

void AbstractCreature::collectPowerTips() { queueTipsBeside({}); }

void AbstractCreature::queueTipsBeside(std::vector<PowerTip> tips) const {
    for (const auto& power : powers)
        tips.emplace_back(power->name, power->description, power->smallIcon()).img = power->iconTexture;
    // A raised card hides what is behind it, and has tips of its own.
    if (tips.empty() || AbstractDungeon::player->hoveredCard) return;
    const Hitbox& pointedAt = healthHitbox.hovered ? healthHitbox : hitbox;
    const float right = pointedAt.x + pointedAt.width;
    const bool fitsRight = right < 1544 * Settings::scale;
    const float x =
        fitsRight ? right + 20 * Settings::scale : hitbox.cX - hitbox.width / 2 - 380 * Settings::scale;
    TipHelper::queuePowerTips(x, hitbox.cY + TipHelper::powerTipsOffsetY(tips, hitbox.cY), tips,
                              fitsRight ? TipHelper::RIGHTWARDS : TipHelper::LEFTWARDS);
}

// ---- reticle

void AbstractCreature::drawTargetReticleAround(SpriteBatch& batch, const Hitbox& box) {
    reticle.shown = true;
    const float scale = Settings::scale;
    const float lift = &box == &hitbox && block > 0 ? 30 * scale : 0; // keeps clear of the block's number
    for (const float right : {-1.0f, 1.0f}) {
        for (const float up : {1.0f, -1.0f}) {
            const float x = box.cX + right * (box.width / 2 - reticle.offset),
                        y = box.cY + up * (box.height / 2 - reticle.offset) + (up < 0 ? lift : 0);
            const auto drawCorner = [&](const Color& color, float shift) {
                batch.setTint(color);
                batch.drawTextureFull(ImageMaster::COMBAT_RETICLE_CORNER, x + shift - 18, y - shift - 18, 18,
                                      18, 36, 36, scale, scale, 0, 0, 0, 36, 36, right > 0, up < 0);
            };
            drawCorner({0, 0, 0, reticle.alpha / 4}, 4 * scale);
            drawCorner({1, 1, 1, reticle.alpha}, 0);
        }
    }
}

void AbstractCreature::fadeTargetReticle() {
    const float delta = engine::Engine::graphics->frameDelta();
    if (std::exchange(reticle.shown, false)) {
        reticle.alpha = std::min(reticle.alpha + 3 * delta, 1.0f);
        reticle.timer = std::min(reticle.timer + delta, 1.0f);
    } else {
        reticle.alpha = reticle.timer = 0;
    }
    reticle.offset = Interpolation::elasticOut.easeBetween(15 * Settings::scale, 0, reticle.timer);
}

} // namespace quillmarn
