#include "game/run/shop/Merchant.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/shop/MerchantLines.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/vfx/speech/SpeechBubble.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

float spotX() { return onScreenX(0.5f) + scaled(330); }

} // namespace

Merchant::Merchant(float offsetX, float offsetY, bool speaks)
    : hitbox(scaled(560), scaled(420), Hitbox::Guard::NONE),
      figure(spotX(), Dungeon::floorY(), "images/npcs/merchant/skeleton.atlas",
             "images/npcs/merchant/skeleton.json", "idle"),
      speaks(speaks) {
    hitbox.moveCenter(spotX() + scaled(offsetX - 110), Dungeon::floorY() + scaled(offsetY + 140));
    Dungeon::shopScreen->stockShop();
}

void Merchant::update() {
    const bool isFree = !Dungeon::isScreenUp && !Dungeon::isFadingOut && !CInputHelper::isPileViewBlocked();
    if (isFree && updateButton(hitbox, &Pad::select)) {
        labelProceedButton("ShopRoom", 1);
        welcomeDone = true;
        hitbox.unhover();
        return Dungeon::shopScreen->open();
    }
    if (!speaks || (nextLineTimer -= frameTime()) > 0) return;
    nextLineTimer = MerchantLines::pause();
    const auto occasion = std::exchange(welcomeDone, true) ? MerchantLines::IDLE : MerchantLines::GREETING;
    const bool isToTheRight = MathUtils::randomBool();
    show<SpeechBubble>(spotX() + scaled(isToTheRight ? 110 : -130), Dungeon::floorY() + scaled(250), 3.f,
                       MerchantLines::utter(occasion), isToTheRight);
}

void Merchant::render(SpriteBatch& batch) {
    figure.draw(batch);
    const float x = hitbox.cX - scaled(150), y = hitbox.cY - scaled(80), size = 0.65f;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, Images::NPCS_MERCHANT_OBJECTS, x, y, size);
    if (hitbox.hovered) drawButtonGlow(batch, Images::NPCS_MERCHANT_OBJECTS, x, y, {1, 1, 1, 0.4f}, size);
    if (!Dungeon::isScreenUp) drawButtonKey(batch, Pad::select, x, y - scaled(165));
    hitbox.render(batch);
}

} // namespace quillmarn
