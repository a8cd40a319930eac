#include "game/run/ui/buttons/ProceedButton.h"

#include <cmath>

#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/views/DungeonMapScreen.h"

namespace quillmarn {

ProceedButton::ProceedButton()
    : Button({.anchor = {1670 / 1920.f, 0},
              .y = 320,
              .width = 280,
              .height = 156,
              .slide = 500,
              .key = &Pad::proceed},
             LocalizedStrings::getUIStrings("Proceed Button").TEXT[0]) {}

void ProceedButton::update() {
    if (shift > scaled(25)) return updateMotion();
    if (!Button::update()) return;
    AbstractDungeon::dungeonMapScreen->open(false);
}

void ProceedButton::render(SpriteBatch& batch) const {
    if (isGone()) return;
    const float wave = std::cos(pulse), size = 1.05f + wave / 100;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, Images::TOP_PANEL_PROCEED_BUTTON_SHADOW, x(), y(), size);
    batch.setTint(AbstractDungeon::screen == CurrentScreen::COMBAT_REWARD
                      ? Color(1, 0.9f, 0.2f, 0.6f + wave / 5)
                      : Settings::QUARTER_BLACK_COLOR);
    drawButtonPicture(batch, Images::TOP_PANEL_PROCEED_BUTTON_OUTLINE, x(), y(), size);
    drawFace(batch, Images::TOP_PANEL_PROCEED_BUTTON, x(), y());
    drawLabel(batch);
}

} // namespace quillmarn
