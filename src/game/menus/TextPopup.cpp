#include "game/menus/TextPopup.h"

#include "compat/Text.h"
#include "compat/Utf8.h"
#include "compat/escapeMarkup.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"
#include "platform/host/TextBox.h"

namespace quillmarn {

using platform::TextBox;

float widthOfTyped(std::string_view text) {
    return FontHelper::measureTextWidth(FontHelper::leaderboardFont, compat::escapeMarkup(text));
}

void drawTyped(SpriteBatch& batch, std::string_view text, float x, float y, float room, const Color& color) {
    const float width = widthOfTyped(text), size = room / std::max(width, room);
    for (const auto& [tint, drop] : {std::pair(Color{0, 0, 0, 0.6f * color.a}, scaled(2)), {color, 0.0f}})
        FontHelper::drawTextCenteredAtScale(batch, FontHelper::leaderboardFont, compat::escapeMarkup(text),
                                            x + width * size / 2 + drop, y - drop, tint, size);
}

std::string longestStart(std::string_view text, const std::function<bool(const std::string&, int)>& fits) {
    std::string start;
    for (int count = 1; !text.empty(); ++count) {
        std::string longer = start;
        compat::appendCharacter(longer, compat::takeCharacter(text));
        if (!fits(longer, count)) break;
        start = std::move(longer);
    }
    return start;
}

TextPopup::TextPopup(std::string title, std::function<void(const std::string&)> whenEntered)
    : ConfirmPopup(std::move(title), "", [this, whenEntered] { whenEntered(text); }),
      field(scaled(320), scaled(90)) {
    field.moveCenter(onScreenX(0.5f), Settings::popupCenterY + scaled(20));
}

void TextPopup::showWith(std::string firstText) {
    text = std::move(firstText);
    engine::Engine::input->setProcessor(std::make_unique<TypeHelper>(isForSeed()));
    show();
    edit();
}

void TextPopup::close() {
    TextBox::finish();
    ScrollInputProcessor::install();
    ConfirmPopup::close();
}

void TextPopup::edit() {
    TextBox::open(text,
                  TextBox::Place{field.cX + float(Settings::letterboxOffsetX),
                                 field.cY + float(Settings::letterboxOffsetY), scaled(284)},
                  text == offer);
}

bool TextPopup::update() {
    const bool hadInput = shown;
    if (shown) readBox();
    return ConfirmPopup::update() || hadInput;
}

void TextPopup::readBox() {
    const std::string typed(compat::trimmed(TextBox::text()));
    text = compat::trimmed(filtered(typed));
    // A text that the player has changed is no offer any more.
    if (text != offer) offer.clear();
    if (text != typed) TextBox::set(text, !isForSeed()); // the box shows no more than will be kept
    yes.isDisabled = text.empty() && TextBox::composition().empty() && !acceptsNothing();
    if (TextBox::isEditing()) return;
    if (TextBox::end() == TextBox::End::GIVEN_UP)
        cancel();
    else if (TextBox::end() == TextBox::End::ENTERED && !yes.isDisabled)
        confirm();
    else
        edit();
}

void TextPopup::render(SpriteBatch& batch) {
    ConfirmPopup::render(batch);
    if (alpha == 0) return;
    batch.setTint({1, 1, 1, alpha});
    drawButtonPicture(batch, Images::OPTION_NAME_BOX, field.cX, field.cY);
    drawTyped(batch, text, field.cX - scaled(124), field.cY, scaled(248),
              withAlpha(Settings::CREAM_COLOR, alpha));
    const auto hint = [&](size_t text, float above) {
        FontHelper::drawTextCentered(batch, FontHelper::cardDescFont_N,
                                     LocalizedStrings::getUIStrings("TextPopup").TEXT[text], field.cX,
                                     field.cY + scaled(above), withAlpha(Settings::CREAM_COLOR, alpha));
    };
    if (yes.isDisabled) hint(1, -78);
    if (Settings::isControllerMode && !CInputHelper::isPlayedWithKeys()) hint(0, 230);
}

} // namespace quillmarn
