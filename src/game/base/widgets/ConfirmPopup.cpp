#include "game/base/widgets/ConfirmPopup.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "platform/host/TextBox.h"

namespace quillmarn {

static Button answer(size_t text, float x, CInputAction& key, const TextureRef& picture) {
    Button button({.width = 160, .height = 74, .key = &key, .picture = &picture},
                  LocalizedStrings::getUIStrings("ConfirmPopup").TEXT[text]);
    button.moveTo(onScreenX(0.5f) + scaled(x), Settings::popupCenterY - scaled(130));
    return button;
}

ConfirmPopup::ConfirmPopup(std::string title, std::string body, std::function<void()> whenYes, Weight weight)
    : yes(answer(0, -106, Pad::proceed, Images::OPTION_YES)),
      no(answer(1, 106, Pad::cancel, Images::OPTION_NO)), title(std::move(title)), body(std::move(body)),
      whenYes(std::move(whenYes)), firstFocus(weight == FOR_GOOD) {
    if (weight == FOR_GOOD) yes.hitbox.guard = Hitbox::Guard::REFUSAL;
}

void ConfirmPopup::show() {
    shown = true, yes.isHidden = no.isHidden = false;
    focus = NO_FOCUS;
}
void ConfirmPopup::close() { shown = false, yes.isHidden = no.isHidden = true; }

void ConfirmPopup::confirm() {
    close();
    whenYes();
}

bool ConfirmPopup::update() {
    alpha = MathHelper::easeFade(alpha, shown ? 1 : 0);
    if (shown) updateFocus();
    const bool isYes = yes.update(), isNo = no.update();
    if (!shown) return false;
    InputHelper::pressedEscape = false;
    const bool isChosen = takePress(Pad::select, answerInFocus().hitbox);
    if (isNo || (isChosen && &answerInFocus() == &no))
        cancel();
    else if (isYes || (isChosen && !yes.isDisabled))
        confirm();
    return true;
}

const Button& ConfirmPopup::answerInFocus() const {
    return (focus == NO_FOCUS ? firstFocus : focus) == 0 ? yes : no;
}

void ConfirmPopup::updateFocus() {
    if (platform::TextBox::isEditing()) return; // a controller spells with the same buttons
    const int stepped = stepFocus(focus, {.count = 2, .columns = 2});
    focus = focus == NO_FOCUS && stepped != NO_FOCUS ? firstFocus : stepped;
    if (focus != NO_FOCUS) pointAt(focus == 0 ? yes.hitbox : no.hitbox);
}

void ConfirmPopup::render(SpriteBatch& batch) {
    if (alpha == 0) return;
    const float x = onScreenX(0.5f), y = Settings::popupCenterY;
    coverScreen(batch, {0, 0, 0, 0.75f * alpha});
    batch.setTint({1, 1, 1, alpha});
    drawStretched(batch, Images::OPTION_CONFIRM, x, y, scaled(1.4f), scaled(1));
    FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont, title, x, y + scaled(135),
                                 withAlpha(Settings::GOLD_COLOR, alpha));
    FontHelper::drawWrappedTextCentered(batch, FontHelper::cardDescFont_N, body, x, y + scaled(20),
                                        scaled(400), 1, withAlpha(Settings::CREAM_COLOR, alpha));
    yes.render(batch);
    no.render(batch);
    const Button& answer = answerInFocus();
    if (!answer.isDisabled) drawCorners(batch, answer.hitbox, alpha);
}

} // namespace quillmarn
