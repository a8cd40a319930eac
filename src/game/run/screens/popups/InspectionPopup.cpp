#include "game/run/screens/popups/InspectionPopup.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/screens/popups/LargeViews.h"

namespace quillmarn {

static constexpr float FADE_SECONDS = 0.25f, DARKNESS = 0.9f;

InspectionPopup::Arrow::Arrow(int step, CInputAction& key)
    : Button({.anchor = MIDDLE, .x = 400.0f * float(step), .width = 160, .height = 160, .key = &key}),
      step(step) {}

void InspectionPopup::Arrow::render(SpriteBatch& batch) const {
    if (isHidden) return;
    const auto draw = [&](const Color& tint) {
        batch.setTint(tint);
        drawStretched(batch, Images::POPUP_ARROW, x(), y(), scaled(float(-step)), Settings::scale);
    };
    draw(Color::WHITE);
    if (hitbox.hovered) drawGlowing(batch, [&] { draw({1, 1, 1, 0.5f}); });
    if (!CInputHelper::isPlayedWithKeys()) drawButtonKey(batch, *row.key, x(), y() + scaled(100));
    hitbox.render(batch);
}

InspectionPopup::InspectionPopup(float width, float height, Closes closes)
    : body(scaled(width), scaled(height)), closes(closes) {
    body.moveCenter(onScreenX(0.5f), onScreenY(0.5f));
}

void InspectionPopup::openAt(int firstPage, int pageCount) {
    isOpen = LargeViews::isPopupOpen = true;
    wasPressedOutside = false;
    fadeLeft = FADE_SECONDS;
    pages = pageCount;
    backButton.showInstantly(LocalizedStrings::getUIStrings("Cancel Button").TEXT[0]);
    turnTo(firstPage);
}

void InspectionPopup::turnTo(int newPage) {
    page = newPage;
    page > 0 ? previous.showAtOnce() : previous.hideAtOnce();
    page + 1 < pages ? next.showAtOnce() : next.hideAtOnce();
    showPage(page);
}

void InspectionPopup::close() {
    isOpen = LargeViews::isPopupOpen = false;
    release();
}

void InspectionPopup::update() {
    fadeLeft = std::max(fadeLeft - frameTime(), 0.0f);
    updateBody();
    const int pushed = int(CInputHelper::rightPressed()) - int(CInputHelper::leftPressed());
    for (Arrow* arrow : {&previous, &next})
        if (arrow->update() || (!arrow->isHidden && pushed == arrow->step)) return turnTo(page + arrow->step);
    if (isDismissed()) close();
}

bool InspectionPopup::isDismissed() {
    if (backButton.update() || InputHelper::pressedEscape || InputHelper::justClickedRight) return true;
    if (InputHelper::justClickedLeft) wasPressedOutside = !body.isPointedAt();
    if (closes == Closes::ON_PRESS) return wasPressedOutside;
    return InputHelper::justReleasedClickLeft && std::exchange(wasPressedOutside, false) &&
           !body.isPointedAt();
}

void InspectionPopup::render(SpriteBatch& batch) {
    TipHelper::discard(); // the tips of what lies below
    const float darkness = Interpolation::pow2In.easeBetween(DARKNESS, 0, fadeLeft / FADE_SECONDS);
    coverScreen(batch, {0, 0, 0, darkness});
    coverEdge(batch, 0, scaled(100), darkness); // or a caption down there would shine through the popup's own
    renderBody(batch);
    backButton.render(batch);
    previous.render(batch);
    next.render(batch);
    body.render(batch);
}

} // namespace quillmarn
