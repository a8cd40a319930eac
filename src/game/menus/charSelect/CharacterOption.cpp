#include "game/menus/charSelect/CharacterOption.h"

#include <cmath>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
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

constexpr float INFO_WIDTH = 640, RELICS_DEPTH = 325;
constexpr ButtonSounds SOUNDS{.hoverPitch = -0.3f, .clickPitch = -0.4f};

const OptionRow& rowOf(const AbstractPlayer& character) { return OPTIONS[size_t(character.chosenClass)]; }
const Texts& texts() { return LocalizedStrings::getUIStrings("CharacterOption").TEXT; }
float hiddenInfoX() { return -800 * Settings::xScale; }
float belowName(float depth) { return onScreenY(0.5f) + scaled(400 - depth); }

void drawRelic(SpriteBatch& batch, const AbstractRelic& relic, float x, float size) {
    batch.setTint(Settings::QUARTER_BLACK_COLOR);
    drawButtonPicture(batch, relic.outlineImage, x, belowName(RELICS_DEPTH), size);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, relic.image, x, belowName(RELICS_DEPTH), size);
}

} // namespace

CharacterOption::CharacterOption(AbstractPlayer& character)
    : character(character), charInfo(CharSelectInfo::describeLoadout(character)),
      locked(UnlockTracker::characterIsLocked(character.chosenClass)),
      portrait(locked ? nullptr : Images::loadImage(rowOf(character).portrait)),
      hitbox(scaled(180), scaled(180), Hitbox::Guard::NONE), infoX(hiddenInfoX()) {
    hitbox.moveCenter(onScreenX(0.5f) + scaled(220 * float(character.chosenClass) - 330), scaled(250));
}

bool CharacterOption::update() {
    infoX = MathHelper::easePosition(infoX, selected ? 160 * Settings::xScale : hiddenInfoX());
    glowTime = selected ? glowTime + frameTime() : 0;
    if (selected && charInfo.relics.size() != 1) offerRelicTips();
    if (!locked) return updateButton(hitbox, nullptr, SOUNDS);
    updateHover(hitbox, SOUNDS);
    if (hitbox.hovered)
        TipHelper::renderGenericTip(hitbox.cX - scaled(150), hitbox.cY + scaled(250), texts()[0],
                                    texts()[rowOf(character).lockedTip]);
    return false;
}

void CharacterOption::hideInfoAtOnce() { infoX = hiddenInfoX(); }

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
    const float left = infoX - scaled(26);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::largeBannerFont, charInfo.name, left - scaled(4),
                                   belowName(0), Settings::GOLD_COLOR);
    const auto drawAmount = [&](float x, const TextureRef& icon, const std::string& text,
                                const Color& color) {
        batch.setTint(Color::WHITE);
        drawButtonPicture(batch, icon, infoX + scaled(x), belowName(90));
        FontHelper::drawTextLeftMiddle(batch, FontHelper::buttonLabelFont, text, infoX + scaled(x + 36),
                                       belowName(90), color);
    };
    drawAmount(-4, Images::TOP_PANEL_PANEL_HEART, fillIn(texts()[4], {{"n", charInfo.hpText}}),
               Settings::RED_TEXT_COLOR);
    drawAmount(260, Images::TOP_PANEL_PANEL_GOLD_BAG, fillIn(texts()[5], {{"n", charInfo.gold}}),
               Settings::GOLD_COLOR);
    FontHelper::drawRichText(batch, FontHelper::charDescFont, charInfo.flavorText, left, belowName(145),
                             scaled(INFO_WIDTH), scaled(40), Settings::CREAM_COLOR);
    charInfo.relics.size() == 1 ? renderOnlyRelic(batch) : renderRelicRow(batch);
    FontHelper::drawRichText(batch, FontHelper::tipBodyFont, charInfo.startingDeckText, left, belowName(425),
                             scaled(INFO_WIDTH + 80), scaled(32), Settings::CREAM_COLOR);

    const PlayerClass climber = character.chosenClass;
    const int toCome = UnlockTracker::LEVELS - UnlockTracker::storedUnlockLevel(climber);
    if (toCome == 0) return;
    const std::string progress = fillIn(texts()[9], {{"progress", UnlockTracker::storedProgress(climber)},
                                                     {"cost", UnlockTracker::storedUnlockCost(climber)}});
    FontHelper::drawText(batch, FontHelper::smallDialogOptionFont,
                         fillIn(texts()[6], {{"n", toCome}}) + "\n" + progress, left, belowName(480),
                         Settings::BLUE_TEXT_COLOR);
}

void CharacterOption::renderOnlyRelic(SpriteBatch& batch) const {
    const AbstractRelic& relic = *RelicLibrary::relicById(charInfo.relics.front());
    drawRelic(batch, relic, infoX + scaled(20), 1.3f);
    const float left = infoX + scaled(90);
    FontHelper::drawText(batch, FontHelper::topPanelInfoFont, relic.name, left, belowName(RELICS_DEPTH - 32),
                         Settings::GOLD_COLOR);
    // A language may have its own words for one climber's relic: text 7 names the climber, text 8 has them.
    const bool hasOwnWords = charInfo.name == texts()[7];
    FontHelper::drawRichText(batch, FontHelper::smallDialogOptionFont,
                             hasOwnWords ? texts()[8] : relic.description, left, belowName(RELICS_DEPTH + 6),
                             scaled(INFO_WIDTH - 116), scaled(32), Settings::CREAM_COLOR);
}

// ---- several relics: pictures only, the smaller the more there are

Hitbox CharacterOption::placeInRow(size_t relic) const {
    const float size = 1.01f - 0.019f * float(charInfo.relics.size());
    Hitbox place(scaled(80 * size), scaled(80));
    place.moveCenter(infoX + scaled(72 * size) * float(relic), belowName(RELICS_DEPTH));
    return place;
}

void CharacterOption::renderRelicRow(SpriteBatch& batch) const {
    for (size_t i = 0; i < charInfo.relics.size(); ++i) {
        const Hitbox place = placeInRow(i);
        drawRelic(batch, *RelicLibrary::relicById(charInfo.relics[i]), place.cX, place.width / place.height);
        place.render(batch);
    }
}

void CharacterOption::offerRelicTips() const {
    const auto x = float(InputHelper::mX), y = float(InputHelper::mY);
    for (size_t i = 0; i < charInfo.relics.size(); ++i) {
        if (!placeInRow(i).isPointedAt()) continue;
        const auto relic = RelicLibrary::relicById(charInfo.relics[i])->createCopy();
        relic->composeOwnerDescription(character.chosenClass);
        TipHelper::queuePowerTips(x + scaled(x < scaled(1400) ? 60 : -350), y - scaled(50), relic->tips);
    }
}

} // namespace quillmarn
