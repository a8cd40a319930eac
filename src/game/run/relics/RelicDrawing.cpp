// A relic on the screen: in the bar, in a room, on offer, in the history and the compendium.
#include <algorithm>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ShaderHelper.h"
#include "game/base/drawing/drawCentered.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"

namespace quillmarn {

namespace {

bool isOnScreen(CurrentScreen screen) { return AbstractDungeon::screen == screen; }

// Tips open to the left of a pointer that is far to the right.
bool isPointerFarRight() { return float(InputHelper::mX) >= 1400 * Settings::scale; }

const TutorialStrings& relicTips() { return LocalizedStrings::getTutorialStrings("Relic Tip"); }

void queueHint(const std::string& header, const std::string& body, float offsetY) {
    TipHelper::renderGenericTip(float(InputHelper::mX) + (isPointerFarRight() ? -350 : 60) * Settings::scale,
                                float(InputHelper::mY) + offsetY * Settings::scale, header, body);
}

} // namespace

// ---- each frame

void AbstractRelic::updateRelic() {
    updateFlash();
    if (!arrived) return updateAwayFromBar();
    const auto& relics = AbstractDungeon::player->relics;
    const auto place = std::ranges::find(relics, this, [](const auto& relic) { return relic.get(); });
    updateInBar(int(place - relics.begin()) / relicsPerPage() == relicPage);
    if (hitbox.hovered && InputHelper::justClickedLeft) hitbox.clickStarted = true;
    if (std::exchange(hitbox.clicked, false) || (hitbox.hovered && takePress(Pad::select)))
        LargeViews::relicPopup->openInGroup(this, relics);
}

float AbstractRelic::pageOffsetX() {
    const bool hasArrows = int(AbstractDungeon::player->relics.size()) > relicsPerPage();
    const float onePage = -float(relicsPerPage()) * barSpacing();
    return float(relicPage) * onePage + (hasArrows ? 36 * Settings::scale : 0);
}

void AbstractRelic::updateRelicBarOffset() {
    barOffsetX = MathHelper::easePosition(barOffsetX, pageOffsetX());
}

// ---- drawing

void AbstractRelic::renderHoverTip(SpriteBatch& batch) {
    using enum ShaderHelper::Shader;
    drawOutline(batch, PASSIVE_OUTLINE, barOffsetX);
    if (greyedOut) ShaderHelper::setShader(batch, GRAYSCALE);
    batch.setTint(Color::WHITE);
    drawPicture(batch, image, barOffsetX, 0, scale);
    if (greyedOut) ShaderHelper::setShader(batch, DEFAULT);
    drawCounter(batch, barOffsetX);
    drawFlash(batch, barOffsetX);
    hitbox.render(batch);
}

void AbstractRelic::renderOnScreen(SpriteBatch& batch) {
    drawOutline(batch, PASSIVE_OUTLINE);
    if (isOnOffer() && hitbox.hovered) queueTipsAtCenter();
    drawWhereItIs(batch);
}

void AbstractRelic::renderFormB(SpriteBatch& batch, const Color& outline) {
    drawTintedOutline(batch, outline);
    batch.setTint(Color::WHITE);
    drawPicture(batch, image, 0, 0, scale);
    hitbox.render(batch);
    if (hitbox.hovered) queueTipsNearCursor();
}

void AbstractRelic::renderInRelicBar(SpriteBatch& batch, const Color& outline, bool inCompendium) {
    beginLibraryForm(batch, outline);
    if (isOnScreen(CurrentScreen::ZERE_UNLOCK)) {
        drawCentered(batch, largeImagePath(), currentX, currentY,
                     Settings::scale * (1 + unlockWobble() / 30));
    } else {
        drawPicture(batch, image, 0, 0, scale);
        if (relicId == "Circlet") drawCounter(batch);
    }
    hitbox.render(batch);
    if (!hitbox.hovered) return;
    if (seen) return queueTipsNearCursor(inCompendium);
    queueHint(relicTips().LABEL[1], relicTips().TEXT[1], -50);
}

void AbstractRelic::renderGlowing(SpriteBatch& batch, const Color& outline) {
    batch.setTint(outline);
    drawPicture(batch, ImageMaster::RELICS_OUTLINE_LOCK, 0, 0, scale);
    batch.setTint(Color::WHITE);
    drawPicture(batch, ImageMaster::RELICS_LOCK, 0, 0, scale);
    hitbox.render(batch);
    if (!hitbox.hovered) return;
    const bool isLow = !isPointerFarRight() && InputHelper::mY < Settings::screenHeight / 5;
    queueHint(relicTips().LABEL[3], relicTips().LABEL[2], isLow ? 100 : -50);
}

// ---- tips

void AbstractRelic::queueTipsAtCenter() {
    TipHelper::queuePowerTips(0.63f * float(Settings::screenWidth), 0.63f * float(Settings::screenHeight),
                              tips);
}

void AbstractRelic::queueTipsNearCursor(bool inCompendium) {
    const AbstractPlayer* player = AbstractDungeon::player;
    const bool isHeld = player && player->holdsRelic(relicId);
    const auto queueAt = [&](float offsetX, float offsetY) {
        TipHelper::queuePowerTips(float(InputHelper::mX) + offsetX * Settings::scale,
                                  float(InputHelper::mY) + offsetY * Settings::scale, tips);
    };
    if (isPointerFarRight())
        queueAt(-350, -50);
    else if (inCompendium)
        TipHelper::queuePowerTips(180 * Settings::scale, 0.7f * float(Settings::screenHeight), tips);
    else if (isOnScreen(CurrentScreen::SHOP) && tips.size() >= 3 && !isHeld)
        queueAt(60, 180); // higher up: a tall column would leave the screen below
    else if (isHeld)
        queueAt(60, -30);
    else if (isOnScreen(CurrentScreen::COMBAT_REWARD))
        TipHelper::queuePowerTips(360 * Settings::scale, float(InputHelper::mY) + 50 * Settings::scale, tips);
    else
        queueAt(50, 50);
}

} // namespace quillmarn
