#include "game/menus/charSelect/CharacterOption.h"

#include <cmath>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

struct OptionRow {
    size_t lockedTip;
    const TextureRef& button;
    const char* portrait;
};
const OptionRow OPTIONS[] = { // in the order of PlayerClass
    {0, Images::CHAR_SELECT_ZEZAZUZI_BUTTON, "images/ui/charSelect/zezazuziPortrait.jpg"},
    {1, Images::CHAR_SELECT_SILENT_BUTTON, "images/ui/charSelect/silentPortrait.jpg"},
    {3, Images::CHAR_SELECT_DEFECT_BUTTON, "images/ui/charSelect/defectPortrait.jpg"},
    {10, Images::CHAR_SELECT_WATCHER_BUTTON, "images/ui/charSelect/watcherPortrait.jpg"}};

constexpr float INFO_WIDTH = 640;

const OptionRow& rowOf(const AbstractPlayer& character) { return OPTIONS[size_t(character.chosenClass)]; }
const Texts& texts() { return LocalizedStrings::getUIStrings("CharacterOption").TEXT; }
float hiddenInfoX() { return -800 * Settings::xScale; }

} // namespace

CharacterOption::CharacterOption(AbstractPlayer& character)
    : character(character), locked(UnlockTracker::characterIsLocked(character.chosenClass)),
      hitbox(scaled(180), scaled(180)), infoX(hiddenInfoX()) {
    hitbox.moveCenter(onScreenX(0.5f) + scaled(220 * float(character.chosenClass) - 330), scaled(250));
}

TextureRef CharacterOption::loadPortrait() const { return Images::loadImage(rowOf(character).portrait); }

bool CharacterOption::update() {
    infoX = MathHelper::easePosition(infoX, selected ? 160 * Settings::xScale : hiddenInfoX());
    glowTime = selected ? glowTime + frameTime() : 0;
    if (!locked) return updateButton(hitbox);
    hitbox.update();
    if (hitbox.hovered)
        TipHelper::renderGenericTip(hitbox.cX - scaled(150), hitbox.cY + scaled(250), texts()[0],
                                    texts()[rowOf(character).lockedTip]);
    return false;
}

void CharacterOption::render(SpriteBatch& batch) const {
    const float pulse = (std::cos(glowTime * 4.4f) + 1.25f) / 3.5f + 0.25f, size = selected ? 0.92f : 0.84f;
    batch.setTint(selected ? Color{1, 0.8f, 0.2f, pulse} : Settings::HALF_BLACK_COLOR);
    drawButtonPicture(batch, Images::CHAR_SELECT_HIGHLIGHT_BUTTON_2, hitbox.cX, hitbox.cY, size);
    batch.setTint(selected || hitbox.hovered ? Color::WHITE : Color::LIGHT_GRAY);
    drawButtonPicture(batch, locked ? Images::CHAR_SELECT_LOCKED_BUTTON : rowOf(character).button, hitbox.cX,
                      hitbox.cY, size);
    if (infoX > hiddenInfoX()) renderInfo(batch);
    hitbox.render(batch);
}

void CharacterOption::renderInfo(SpriteBatch& batch) const {
    const CharacterRow& row = character.character;
    const float y = onScreenY(0.5f) + scaled(40);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::largeBannerFont, character.displayName(),
                                   infoX - scaled(30), y + scaled(320), Settings::GOLD_COLOR);
    const auto drawNumber = [&](float x, const TextureRef& icon, size_t text, int n, const Color& color) {
        batch.setTint(Color::WHITE);
        drawButtonPicture(batch, icon, infoX + scaled(x), y + scaled(230));
        FontHelper::drawTextLeftMiddle(batch, FontHelper::buttonLabelFont, fillIn(texts()[text], {{"n", n}}),
                                       infoX + scaled(x + 36), y + scaled(230), color);
    };
    drawNumber(-4, Images::TOP_PANEL_PANEL_HEART, 4, row.maxHp, Settings::RED_TEXT_COLOR);
    drawNumber(200, Images::TOP_PANEL_PANEL_GOLD_BAG, 5, CharacterRow::STARTING_GOLD, Settings::GOLD_COLOR);
    FontHelper::drawRichText(batch, FontHelper::charDescFont,
                             LocalizedStrings::getCharacterStrings(row.stringsId).TEXT[0], infoX - scaled(26),
                             y + scaled(170), scaled(INFO_WIDTH), scaled(40), Settings::CREAM_COLOR);
    renderRelic(batch, y - scaled(20));
    const int toCome = UnlockTracker::LEVELS - UnlockTracker::storedUnlockLevel(row.playerClass);
    if (toCome == 0) return;
    const std::string progress =
        fillIn(texts()[9], {{"progress", UnlockTracker::storedProgress(row.playerClass)},
                            {"cost", UnlockTracker::storedUnlockCost(row.playerClass)}});
    FontHelper::drawText(batch, FontHelper::smallDialogOptionFont,
                         fillIn(texts()[6], {{"n", toCome}}) + "\n" + progress, infoX - scaled(26),
                         y - scaled(130), Settings::BLUE_TEXT_COLOR);
}

void CharacterOption::renderRelic(SpriteBatch& batch, float y) const {
    const AbstractRelic& relic = *RelicLibrary::relicById(character.character.relic);
    batch.setTint(Settings::QUARTER_BLACK_COLOR);
    drawButtonPicture(batch, relic.outlineImage, infoX + scaled(20), y, 1.3f);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, relic.image, infoX + scaled(20), y, 1.3f);
    const float left = infoX + scaled(90);
    FontHelper::drawText(batch, FontHelper::topPanelInfoFont, relic.name, left, y + scaled(32),
                         Settings::GOLD_COLOR);
    FontHelper::drawRichText(batch, FontHelper::smallDialogOptionFont, relic.description, left, y - scaled(6),
                             scaled(INFO_WIDTH - 116), scaled(32), Settings::CREAM_COLOR);
}

} // namespace quillmarn
