#include "game/base/drawing/Haze.h"

#include <memory>

#include "engine/GL20.h"
#include "engine/graphics/Canvas.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureRegion.h"
#include "engine/utils/Viewport.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/drawCentered.h"
#include "game/base/drawing/drawLayer.h"
#include "platform/console/ConsoleApplication.h"

namespace quillmarn {

using namespace engine;

namespace {

constexpr int SHRINK = 5; // pixels of the screen to one of the canvas

std::unique_ptr<Canvas> canvas; // made when `paint` is first called
Haze::Kind kind;

void makeCanvas() {
    canvas = std::make_unique<Canvas>(Settings::graphicsWidth / SHRINK, Settings::graphicsHeight / SHRINK);
    platform::ConsoleApplication::onShutdown([] { canvas = nullptr; });
}

} // namespace

void Haze::paint(SpriteBatch& batch, Kind newKind, const std::function<void()>& draw) {
    kind = newKind;
    batch.flush();
    if (!canvas) makeCanvas();
    if (!canvas->isUsable()) {
        if (kind == Kind::LIGHT) return drawGlowing(batch, draw);
        return draw();
    }
    canvas->begin(kind == Kind::LIGHT);
    batch.setBlendFunction(-1, -1); // the canvas has set its own blending
    draw();
    batch.flush();
    canvas->end();
    Services::viewport->apply();
    batch.setBlendFunction(gl::SRC_ALPHA, gl::ONE_MINUS_SRC_ALPHA);
}

void Haze::show(SpriteBatch& batch, const Edges& part, const Edges& covered) {
    if (!canvas->isUsable()) return; // `paint` has drawn on the screen itself
    const auto across = [](float x) {
        return (x + float(Settings::letterboxOffsetX)) / float(Settings::graphicsWidth);
    };
    const auto up = [](float y) {
        return (y + float(Settings::letterboxOffsetY)) / float(Settings::graphicsHeight);
    };
    TextureRegion region;
    region.texture = canvas->texture;
    region.u = across(part.left);
    region.u2 = across(part.right);
    region.v = up(part.top);
    region.v2 = up(part.bottom);
    batch.setBlendFunction(gl::ONE, kind == Kind::LIGHT ? gl::ONE : gl::ONE_MINUS_SRC_ALPHA);
    drawRound(batch, region, part, covered, Color::WHITE);
    batch.setBlendFunction(gl::SRC_ALPHA, gl::ONE_MINUS_SRC_ALPHA);
}

} // namespace quillmarn
