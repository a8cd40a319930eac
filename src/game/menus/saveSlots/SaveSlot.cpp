#include "game/menus/saveSlots/SaveSlot.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/SaveSlots.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/TextPopup.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

namespace {

const Texts& texts() { return LocalizedStrings::getUIStrings("SaveSlot").TEXT; }

float heightOf(int index) { return 40 + 260 * float(1 - index); }

Button sideButton(float y, const TextureRef& picture) {
    return Button({.anchor = MIDDLE,
                   .x = 456,
                   .y = y,
                   .width = 90,
                   .height = 90,
                   .picture = &picture,
                   .isShown = true});
}

std::string completionText(float percent) {
    if (percent >= 100) return "100%";
    return percent > 0 ? fmt::format("{:.1f}%", std::min(percent, 99.9f)) : "0%";
}

} // namespace

SaveSlot::SaveSlot(int index)
    : index(index), slotHb(scaled(800), scaled(234)),
      renameButton(sideButton(heightOf(index) + 48, Images::PROFILE_RENAME_BUTTON)),
      deleteButton(sideButton(heightOf(index) - 48, Images::PROFILE_DELETE_BUTTON)) {
    slotHb.moveCenter(onScreenX(0.5f), onScreenY(0.5f) + scaled(heightOf(index)));
}

std::string SaveSlot::key(const char* name) const { return SaveSlots::slotFileName(name, index); }

std::string SaveSlot::getName() const { return Services::saveSlotPrefs->readString(key("PROFILE_NAME")); }

void SaveSlot::setName(const std::string& name) const {
    if (name == getName()) return;
    Services::saveSlotPrefs->writeString(key("PROFILE_NAME"), name);
    Services::saveSlotPrefs->save();
    AsyncSaver::flush();
}

SaveSlot::Wish SaveSlot::update() {
    if (updateFocusedButton(slotHb)) return Wish::PLAY;
    renameButton.isDisabled = deleteButton.isDisabled = isEmpty();
    const bool takesKeys = slotHb.hovered && !isEmpty() && Settings::isControllerMode;
    if (renameButton.update() || (takesKeys && takePress(Pad::proceed))) return Wish::RENAME;
    if (deleteButton.update() || (takesKeys && takePress(Pad::view))) return Wish::DELETE;
    return Wish::NONE;
}

void SaveSlot::render(SpriteBatch& batch, float alpha) const {
    const float size = scaled(slotHb.hovered ? 1.02f : 1);
    const auto drawPlank = [&](const Color& tint) {
        batch.setTint(withAlpha(tint, tint.a * alpha));
        drawStretched(batch, Images::PROFILE_SAVE_PANEL, slotHb.cX, slotHb.cY, size, 0.9f * size);
    };
    drawPlank(isEmpty() ? Color::LIGHT_GRAY : Color::WHITE);
    if (slotHb.hovered) drawGlowing(batch, [&] { drawPlank({1, 1, 1, 0.3f}); });
    const TextureRef icons[] = {Images::PROFILE_1, Images::PROFILE_2, Images::PROFILE_3};
    batch.setTint({1, 1, 1, alpha});
    drawButtonPicture(batch, icons[index], slotHb.x + scaled(105), slotHb.cY);
    if (isEmpty())
        FontHelper::drawTextCentered(batch, FontHelper::losePowerFont, texts()[1], slotHb.cX, slotHb.cY,
                                     withAlpha(Settings::CREAM_COLOR, alpha));
    else
        renderFilled(batch, alpha);
    drawFocusCorners(batch, slotHb, alpha);
    slotHb.render(batch);
}

void SaveSlot::renderFilled(SpriteBatch& batch, float alpha) const {
    const Prefs& slots = *Services::saveSlotPrefs;
    const int64_t seconds = std::max<int64_t>(slots.readLongOr(key("PLAYTIME"), 0), 0);
    const float left = slotHb.x + scaled(180), y = slotHb.cY;
    drawTyped(batch, getName(), left, y + scaled(26), scaled(380), {1, 1, 1, alpha});
    FontHelper::drawTextLeftMiddle(batch, FontHelper::cardTitleFont,
                                   fillIn(texts()[0], {{"time", CharStat::formatTimeLong(seconds)}}), left,
                                   y - scaled(24), withAlpha(Settings::CREAM_COLOR, alpha));
    FontHelper::drawTextCentered(
        batch, FontHelper::losePowerFont, completionText(slots.readFloatOr(key("COMPLETION"), 0)),
        slotHb.x + scaled(670), y + scaled(12), withAlpha(Settings::GOLD_COLOR, alpha));
    FontHelper::drawTextCentered(batch, FontHelper::topPanelAmountFont, texts()[2], slotHb.x + scaled(670),
                                 y - scaled(28), withAlpha(Settings::CREAM_COLOR, alpha));
    for (const auto& [button, pad] : {std::pair(&renameButton, &Pad::proceed), {&deleteButton, &Pad::view}}) {
        button->render(batch);
        if (slotHb.hovered) drawButtonKey(batch, *pad, button->hitbox.cX + scaled(90), button->hitbox.cY);
    }
}

} // namespace quillmarn
