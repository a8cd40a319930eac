#include "game/ui/buttons/buttonParts.h"

#include <utility>

#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/audio/SoundMaster.h"
#include "game/core/QuillmarnGame.h"
#include "game/core/Settings.h"
#include "game/helpers/Hitbox.h"
#include "game/helpers/controller/CInputActionSet.h"
#include "game/helpers/input/InputHelper.h"

namespace quillmarn {

bool updateButton(Hitbox& hitbox, CInputAction& key) {
    hitbox.update();
    if (hitbox.justHovered) QuillmarnGame::sound->play("UI_HOVER");
    if (hitbox.hovered && InputHelper::justClickedLeft) {
        InputHelper::justClickedLeft = false; // what lies below is not pressed
        hitbox.clickStarted = true;
        QuillmarnGame::sound->play("UI_CLICK_1");
    }
    if (key.wasJustPressed()) {
        key.clearPress();
        return true;
    }
    return std::exchange(hitbox.clicked, false);
}

void drawButtonPicture(SpriteBatch& batch, const TextureRef& picture, float x, float y, float scale) {
    if (!picture) return;
    const int width = picture->getWidth(), height = picture->getHeight();
    const float halfWidth = float(width) / 2, halfHeight = float(height) / 2;
    batch.drawTextureFull(picture, x - halfWidth, y - halfHeight, halfWidth, halfHeight, float(width),
                          float(height), scale * Settings::scale, scale * Settings::scale, 0, 0, 0, width,
                          height, false, false);
}

void drawButtonGlow(SpriteBatch& batch, const TextureRef& picture, float x, float y, const Color& color,
                    float scale) {
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    batch.setTint(color);
    drawButtonPicture(batch, picture, x, y, scale);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

void drawButtonKey(SpriteBatch& batch, const CInputAction& key, float x, float y) {
    if (!Settings::isControllerMode) return;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, key.buttonImage(), x, y);
}

} // namespace quillmarn
