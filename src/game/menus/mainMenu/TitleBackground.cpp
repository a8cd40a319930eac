#include "game/menus/mainMenu/TitleBackground.h"

#include <algorithm>
#include <cmath>

#include "game/base/core/Options.h"
#include "game/base/drawing/Haze.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/drawLayer.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/anyPicture.h"

namespace quillmarn {

namespace {

constexpr float CANVAS_WIDTH = 2208, CANVAS_HEIGHT = 1242; // of every layer; the chain hangs from its top
constexpr float WICK_X = -179, WICK_Y = 110;               // from the logo's middle

struct TitleDustEffect final : Particle {
    TitleDustEffect()
        : Particle({.image = anySmoke(),
                    .life = between(3, 4),
                    .x = scaled(-600),
                    .y = scaled(std::pow(between(1, 20), 2.0f)),
                    .speedX = scaled(between(400, 1200)),
                    .speedY = scaled(around(20)),
                    .spin = around(50),
                    .size = between(2, 2.7f), // small enough not to hide the lantern
                    .growth = 1 / 3.0f,
                    .stretchX = eitherWay(),
                    .stretchY = eitherWay(),
                    .color = {between(0.25f, 0.35f), 0.22f, between(0.35f, 0.45f), 0.1f},
                    .fadeOut = {1}}) {}
};

struct LogoFlameEffect final : Particle {
    LogoFlameEffect(float x, float y)
        : Particle({.image = anyOf({Images::BUFF_VFX_1, Images::BUFF_VFX_2, Images::BUFF_VFX_3}),
                    .life = between(1, 1.5f),
                    .x = x + scaled(around(10)),
                    .y = y + scaled(around(5)),
                    .speedX = scaled(around(10)),
                    .speedY = scaled(between(30, 70)),
                    .size = 0.7f,
                    .color = {1, between(0.4f, 0.8f), 0.2f, 0.5f},
                    .fadeIn = {0.5f, fades},
                    .fadeOut = {0.5f, fades},
                    .swellOut = {0.5f, fades},
                    .glows = true}) {}
};

} // namespace

TitleBackground::TitleBackground() : atlas(loadLayers()), logo(Images::loadImage("images/pellory.png")) {}

std::shared_ptr<engine::TextureAtlas> TitleBackground::loadLayers() {
    return engine::TextureAtlas::shared("titleScene/scene.atlas");
}

float TitleBackground::logoY() const {
    return onScreenY(LOGO_HEIGHT + 0.5f * logoAway) + scaled(5) * std::sin(time * 0.9f);
}

void TitleBackground::update() {
    time += frameTime();
    if (activated) slide = MathHelper::stepTowards(slide, 0, frameTime());
    logoAway = MathHelper::easeMenu(logoAway, showsLogo ? 0 : 1);
    if (!showsLogo) flames.clear();
    emit();
    updateEffects(dust);
    updateEffects(flames);
}

void TitleBackground::emit() {
    emitTimer -= frameTime();
    if (emitTimer > 0 || Settings::disableParticles) return;
    emitTimer = 0.05f;
    dust.push_back(make<TitleDustEffect>());
    if (showsLogo)
        flames.push_back(make<LogoFlameEffect>(onScreenX(0.5f) + scaled(WICK_X), logoY() + scaled(WICK_Y)));
}

void TitleBackground::render(SpriteBatch& batch) {
    drawLayer(batch, "far", 0.3f);
    drawLayer(batch, "middle", 1, 2.2f * std::sin(time * 1.1f));
    Haze::paint(batch, Haze::Kind::FOG, [&] { renderEffects(batch, dust, false); });
    Haze::show(batch, {0, 0, onScreenX(1), onScreenY(1)});
    drawLayer(batch, "front", 1);
    batch.setTint(Color::WHITE);
    drawCentered(batch, logo, onScreenX(0.5f), logoY(), Settings::scale);
    renderEffects(batch, flames, false);
}

// The view sways a little, so that near layers move against far ones. Only a layer of one piece can swing.
void TitleBackground::drawLayer(SpriteBatch& batch, const char* name, float nearness, float swing) {
    const engine::AtlasRegion* const layer = atlas->findRegion(name);
    if (!layer) return;
    const float unit = std::max(Settings::xScale, Settings::yScale);
    const float hookX = onScreenX(0.5f) + 30 * std::sin(time * 0.23f) * nearness * unit,
                hookY = onScreenY(0.5f) + (CANVAS_HEIGHT / 2 + 14 * std::sin(time * 0.31f) * nearness) * unit;
    if (swing == 0)
        return forEachPiece(*atlas, name,
                            {hookX - CANVAS_WIDTH / 2 * unit, hookY - CANVAS_HEIGHT * unit, unit},
                            [&](const auto& piece, const Edges& at) { drawBetween(batch, piece, at); });
    const float originX = CANVAS_WIDTH / 2 - layer->offsetX, originY = CANVAS_HEIGHT - layer->offsetY;
    batch.setTint(Color::WHITE);
    batch.drawRegionTransformed(layer, hookX - originX, hookY - originY, originX, originY,
                                float(layer->packedWidth), float(layer->packedHeight), unit, unit, swing);
}

} // namespace quillmarn
