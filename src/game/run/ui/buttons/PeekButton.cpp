#include "game/run/ui/buttons/PeekButton.h"

#include <cmath>

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/vfx/LightFlareParticleEffect.h"

namespace quillmarn {

PeekButton::PeekButton()
    : Button({.anchor = {0, 0.5f}, .x = 100, .width = 170, .height = 170, .slide = -400, .key = &Pad::peek}) {
}

void PeekButton::show() {
    isPeeking = false;
    AbstractDungeon::inCombat() ? showButton() : hideAtOnce();
}

bool PeekButton::isFightInView() { return !AbstractDungeon::isScreenUp || isPeeking; }

void PeekButton::update() {
    if (Button::update()) toggle();
    if (!isPeeking) return;
    AbstractDungeon::player->handInput->browse();
    if ((particleTimer -= frameTime()) > 0) return;
    particleTimer = 0.2f;
    for (const Color& color : {Settings::BLUE_TEXT_COLOR, Color::WHITE})
        queueEffect(make<LightFlareParticleEffect>(x(), y(), color));
}

void PeekButton::toggle() {
    isPeeking = !isPeeking;
    OverlayMenu& overlay = *AbstractDungeon::overlayMenu;
    overlay.setBlackScreenTarget(isPeeking ? 0 : 0.75f);
    if (isPeeking) {
        AbstractDungeon::dynamicBanner->hide();
        return overlay.showCombatPanels();
    }
    AbstractDungeon::player->handInput->dropFocus();
    if (AbstractDungeon::screen != CurrentScreen::HAND_SELECT) overlay.hideCombatPanels();
    if (AbstractDungeon::screen == CurrentScreen::CARD_REWARD) AbstractDungeon::dynamicBanner->appear();
}

void PeekButton::render(SpriteBatch& batch) const {
    if (isGone()) return;
    const TextureRef& picture = Images::TOP_PANEL_PEEK_BUTTON;
    drawFace(batch, picture, x(), y());
    if (isPeeking) drawButtonGlow(batch, picture, x(), y(), {0.6f, 1, 1, 1}, 1.05f + 0.05f * std::cos(pulse));
    drawButtonKey(batch, Pad::peek, x(), y() - scaled(64));
    hitbox.render(batch);
    if (!hitbox.hovered || isPeeking) return;
    const Texts& texts = LocalizedStrings::getUIStrings("Peek Button").TEXT;
    TipHelper::renderGenericTip(x() + scaled(90), y() + scaled(30), texts[0], texts[1]);
}

} // namespace quillmarn
