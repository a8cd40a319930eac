#include "game/menus/charSelect/AscensionSelector.h"

#include <algorithm>

#include "game/base/core/Options.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr float LINE = 108, LEVEL_X = 200;

const Texts& texts() { return LocalizedStrings::getUIStrings("CharacterSelectScreen").TEXT; }

int readLevel(Prefs& prefs, const char* key) {
    if (prefs.readIntOr(key, 1) == 0) {
        prefs.writeInt(key, 1);
        prefs.save();
    }
    return std::clamp(prefs.readIntOr(key, 1), 1, HIGHEST_ASCENSION);
}

Button arrow(float x, const TextureRef& picture) {
    return Button({.anchor = LOWER_MIDDLE,
                   .x = LEVEL_X + x,
                   .y = LINE,
                   .width = 72,
                   .height = 72,
                   .picture = &picture,
                   .isShown = true});
}

// With keys, up and down change the level.
bool hasShoulderButtons() { return !CInputHelper::isPlayedWithKeys(); }
bool isPressed(Button& arrow, CInputAction& button) {
    return arrow.update() || (hasShoulderButtons() && takePress(button));
}

} // namespace

AscensionSelector::AscensionSelector()
    : toggle(
          {.anchor = LOWER_MIDDLE, .x = -200, .y = LINE, .height = 64, .key = &Pad::proceed, .isShown = true},
          texts()[6]),
      lower(arrow(-100, Images::CHAR_SELECT_TINY_LEFT_ARROW)),
      raise(arrow(100, Images::CHAR_SELECT_TINY_RIGHT_ARROW)),
      isAscensionMode(Settings::gamePrefs->readBoolOr("Ascension Mode Default", false)) {}

void AscensionSelector::offerTo(const AbstractPlayer* character) {
    const bool hasWon = character && UnlockTracker::checkAscensionAchievements(*character);
    prefs = hasWon ? character->characterPrefs() : nullptr;
    if (character && !hasWon) isAscensionMode = false;
    if (!prefs) return;
    ascensionLevel = readLevel(*prefs, "LAST_ASCENSION_LEVEL");
    maxAscensionLevel = readLevel(*prefs, "ASCENSION_LEVEL");
    describedLevel = std::min(ascensionLevel, maxAscensionLevel);
}

void AscensionSelector::update() {
    if (!prefs) return;
    if (toggle.update()) {
        isAscensionMode = !isAscensionMode;
        Settings::gamePrefs->writeBool("Ascension Mode Default", isAscensionMode);
        Settings::gamePrefs->save();
        AsyncSaver::flush();
    }
    if (toggle.hitbox.hovered)
        TipHelper::renderGenericTip(toggle.hitbox.x, scaled(495), texts()[8], texts()[9]);
    lower.isDisabled = ascensionLevel <= 1;
    raise.isDisabled = ascensionLevel >= maxAscensionLevel;
    if (isPressed(lower, Pad::pageLeft) || CInputHelper::downPressed()) setLevel(ascensionLevel - 1);
    const bool isRaised = isPressed(raise, Pad::pageRight) || CInputHelper::upPressed();
    if (isRaised && !raise.isDisabled) setLevel(ascensionLevel + 1);
}

void AscensionSelector::setLevel(int level) {
    if (level < 1) return;
    ascensionLevel = describedLevel = level;
    prefs->writeInt("LAST_ASCENSION_LEVEL", level);
    prefs->save();
    AsyncSaver::flush();
}

void AscensionSelector::render(SpriteBatch& batch) const {
    if (!prefs) return;
    toggle.render(batch, isAscensionMode);
    lower.render(batch);
    raise.render(batch);
    const auto drawKey = [&](const Button& arrow, const CInputAction& shoulder, const CInputAction& key) {
        drawButtonKey(batch, hasShoulderButtons() ? shoulder : key, arrow.hitbox.cX,
                      arrow.hitbox.cY + scaled(36));
    };
    drawKey(lower, Pad::pageLeft, Pad::dSouth);
    drawKey(raise, Pad::pageRight, Pad::dNorth);
    FontHelper::drawTextCentered(batch, FontHelper::topPanelInfoFont,
                                 fillIn(texts()[7], {{"n", ascensionLevel}}),
                                 onScreenX(0.5f) + scaled(LEVEL_X), scaled(LINE),
                                 isAscensionMode ? Settings::BLUE_TEXT_COLOR : Color::GRAY);
    if (!isAscensionMode) return;
    FontHelper::drawTextCentered(
        batch, FontHelper::smallDialogOptionFont,
        LocalizedStrings::getUIStrings("AscensionModeDescriptions").TEXT[describedLevel - 1], onScreenX(0.5f),
        scaled(50), Settings::CREAM_COLOR);
}

} // namespace quillmarn
