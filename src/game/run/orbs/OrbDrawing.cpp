// How orbs are drawn: pictures that turn, and their amounts.
#include <cmath>

#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/drawCentered.h"
#include "game/run/orbs/Orbs.h"

namespace quillmarn {

namespace {

float wobble(float angle) { return std::sin(angle / 12.566371f); }

} // namespace

void AbstractOrb::drawPicture(SpriteBatch& batch, const TextureRef& texture, const Picture& how) const {
    batch.drawTextureFull(texture, currentX - 48 + how.shiftX, currentY - 48 + how.shiftY, 48, 48, 96, 96,
                          scale * how.scaleX, scale * how.scaleY, how.angle, 0, 0, 96, 96, how.flipX, false);
}

void AbstractOrb::drawAmount(SpriteBatch& batch, int amount, bool isEvoke, float shiftY) const {
    const Color evokeColor{0.2f, 1, 1, color.a};
    FontHelper::drawTextCenteredAtScale(
        batch, FontHelper::cardEnergyFont_L, std::to_string(amount), currentX + 20 * Settings::scale,
        currentY + bob.y / 2 + (shiftY - 12) * Settings::scale, isEvoke ? evokeColor : color, fontScale);
}

void AbstractOrb::drawShownAmount(SpriteBatch& batch) const {
    drawAmount(batch, showsEvoke ? evokeAmount : passiveAmount, showsEvoke);
}

void EmptyOrbSlot::renderOrb(SpriteBatch& batch) {
    const float sway = bob.y / 8;
    batch.setTint(color);
    drawPicture(batch, ImageMaster::ORBS_EMPTY_2, {.shiftX = -sway, .shiftY = sway});
    drawPicture(batch, ImageMaster::ORBS_EMPTY_1, {.shiftX = sway, .shiftY = -sway, .angle = angle});
    hitbox.render(batch);
}

void Dark::renderOrb(SpriteBatch& batch) {
    const auto draw = [&](float size, float turn) {
        drawPicture(batch, ImageMaster::ORBS_DARK,
                    {.shiftY = bob.y, .scaleX = size, .scaleY = size, .angle = turn});
    };
    batch.setTint(color);
    draw(1, angle);
    drawGlowing(batch, [&] {
        batch.setTint({1, 1, 1, color.a / 3});
        draw(1.2f, angle / 1.2f);
        draw(1.5f, angle / 1.4f);
    });
    drawAmount(batch, evokeAmount, true, -4);
    drawAmount(batch, passiveAmount, false, 20);
    hitbox.render(batch);
}

void Frost::renderOrb(SpriteBatch& batch) {
    const float sway = bob.y / 4;
    batch.setTint(color);
    drawPicture(batch, ImageMaster::ORBS_FROST_RIGHT, {.shiftX = sway, .shiftY = sway, .flipX = flipsSides});
    drawPicture(batch, ImageMaster::ORBS_FROST_LEFT, {.shiftX = sway, .shiftY = -sway, .flipX = flipsSides});
    drawPicture(batch, ImageMaster::ORBS_FROST_MID,
                {.shiftX = -sway, .shiftY = 2 * sway, .flipX = flipsMiddle});
    drawShownAmount(batch);
    hitbox.render(batch);
}

void Lightning::renderOrb(SpriteBatch& batch) {
    const float stretch = 1 + (0.05f * wobble(angle) + 0.19634955f) / scale;
    drawGlowing(batch, [&] {
        batch.setTint({1, 1, 1, color.a / 2});
        drawPicture(batch, ImageMaster::ORBS_LIGHTNING,
                    {.shiftY = bob.y, .scaleX = stretch, .scaleY = 1.2f, .angle = angle});
        drawPicture(batch, ImageMaster::ORBS_LIGHTNING,
                    {.shiftY = bob.y, .scaleX = 1.2f, .scaleY = stretch, .angle = -angle});
    });
    batch.setTint(color);
    drawPicture(batch, ImageMaster::ORBS_LIGHTNING, {.shiftY = bob.y, .angle = angle / 12});
    drawShownAmount(batch);
    hitbox.render(batch);
}

void Plasma::renderOrb(SpriteBatch& batch) {
    const float stretch = 1 + 0.04f * Settings::scale * wobble(angle) / scale;
    batch.setTint({1, 1, 1, color.a / 2});
    drawPicture(batch, ImageMaster::ORBS_PLASMA, {.shiftY = bob.y, .scaleX = stretch, .angle = angle});
    drawGlowing(batch, [&] {
        drawPicture(batch, ImageMaster::ORBS_PLASMA, {.shiftY = bob.y, .scaleY = stretch, .angle = -angle});
    });
    if (showsEvoke) drawAmount(batch, evokeAmount, true, -4);
    hitbox.render(batch);
}

} // namespace quillmarn
