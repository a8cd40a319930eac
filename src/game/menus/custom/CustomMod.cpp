#include "game/menus/custom/CustomMod.h"

#include <algorithm>

#include "game/base/core/Options.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/stats/page.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr float LINE_WIDTH = 1220, LINE_HEIGHT = 70, BOX_WIDTH = 80;

constexpr std::pair<std::string_view, std::string_view> EXCLUSIONS[] = {
    {"The Ending", "Endless"},  {"Insanity", "Shiny"},      {"SealedDeck", "Draft"},
    {"Diverse", "Red Cards"},   {"Diverse", "Green Cards"}, {"Diverse", "Blue Cards"},
    {"Diverse", "Purple Cards"}};

BitmapFont& lineFont() { return FontHelper::smallDialogOptionFont; }
float lineSpacing() { return scaled(Settings::biggerText ? 40 : 32); }

} // namespace

CustomMod::CustomMod(std::string modId, char color) : Button({.isShown = true}), id(std::move(modId)) {
    const RunModStrings& texts = LocalizedStrings::getRunModStrings(id);
    label = FontHelper::colorizeWords(texts.NAME + ":", color) + " " + texts.DESCRIPTION;
    fitToLabel();
}

void CustomMod::fitToLabel() {
    const float furtherLines =
        -FontHelper::measureRichTextHeight(lineFont(), label, scaled(LINE_WIDTH - BOX_WIDTH), lineSpacing());
    hitbox.resize(scaled(LINE_WIDTH), scaled(LINE_HEIGHT) + furtherLines);
}

void CustomMod::placeAt(float left, float top) { hitbox.moveCorner(left, top - hitbox.height); }

bool CustomMod::excludes(const CustomMod& other) const {
    return std::ranges::any_of(EXCLUSIONS, [&](const auto& pair) {
        return (pair.first == id && pair.second == other.id) || (pair.first == other.id && pair.second == id);
    });
}

void CustomMod::nameExcluded(const std::vector<CustomMod>& offered) {
    std::string names;
    for (const CustomMod& other : offered)
        if (excludes(other))
            names += (names.empty() ? "" : ", ") + LocalizedStrings::getRunModStrings(other.id).NAME;
    if (names.empty()) return;
    label +=
        " " + fillIn(LocalizedStrings::getUIStrings("CustomModeScreen").EXTRA_TEXT[1], {{"names", names}});
    fitToLabel();
}

void CustomMod::render(SpriteBatch& batch) const {
    const float boxX = hitbox.x + scaled(32), firstLine = hitbox.y + hitbox.height - scaled(LINE_HEIGHT / 2);
    if (hitbox.hovered)
        page::drawBand(batch, hitbox.x - scaled(8), hitbox.cY, hitbox.width + scaled(16), hitbox.height);
    drawFace(batch, Images::CHECKBOX, boxX, firstLine, hitbox.hovered ? 1.2f : 1);
    if (selected) drawFace(batch, Images::TICK, boxX, firstLine);
    FontHelper::drawRichText(batch, lineFont(), label, hitbox.x + scaled(BOX_WIDTH), firstLine + scaled(11),
                             scaled(LINE_WIDTH - BOX_WIDTH), lineSpacing(),
                             hitbox.hovered ? Settings::LIGHT_YELLOW_COLOR : Settings::CREAM_COLOR);
    hitbox.render(batch);
}

CustomModeCharacterButton::CustomModeCharacterButton(const AbstractPlayer& climber)
    : Button({.width = 130, .height = 130, .picture = climber.character.leaderboardImage, .isShown = true},
             climber.displayName()),
      character(climber.chosenClass), locked(UnlockTracker::characterIsLocked(character)) {}

void CustomModeCharacterButton::render(SpriteBatch& batch, bool isSelected) const {
    if (isSelected)
        drawButtonGlow(batch, Images::LEADERBOARDS_GLOW, x(), y(),
                       {1, 0.8f, 0.2f, (std::cos(pulse) + 1.25f) / 3.5f + 0.25f}, 1.7f);
    batch.setTint(isSelected || hitbox.hovered ? Color::WHITE : Color::GRAY);
    if (locked)
        drawButtonPicture(batch, Images::CHAR_SELECT_LOCKED_BUTTON, x(), y(), 0.6f);
    else
        drawButtonPicture(batch, *row.picture, x(), y(), isSelected ? 1.1f : 1);
    if (!locked)
        FontHelper::drawTextCentered(batch, FontHelper::tipHeaderFont, label, x(), y() - scaled(88),
                                     isSelected ? Settings::GOLD_COLOR : Color::LIGHT_GRAY);
    if (hitbox.hovered) {
        const CharacterStrings& words = CharacterRow::of(character).localizedName();
        TipHelper::renderGenericTip(onScreenX(0.5f) + scaled(200), y() + scaled(50), label,
                                    locked ? LocalizedStrings::getUIStrings("CustomModeScreen").EXTRA_TEXT[0]
                                           : words.TEXT[0]);
    }
    hitbox.render(batch);
}

} // namespace quillmarn
