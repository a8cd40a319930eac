#include "game/run/blights/AbstractBlight.h"

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/vfx/hud/ItemEffects.h"

namespace quillmarn {

namespace {

// Blights hang in a row of their own below the relics.
float barX(int index) { return 64 * Settings::xScale + float(index) * BarItem::barSpacing(); }
float barY() { return float(Settings::screenHeight) - (Settings::isMobile ? 206 : 176) * Settings::scale; }

} // namespace

AbstractBlight::AbstractBlight(const BlightRow& row)
    : BarItem(LocalizedStrings::getBlightStrings(row.id).NAME), row(row), blightId(row.id),
      strings(LocalizedStrings::getBlightStrings(row.id)) {
    counter = row.counter;
    if (!engine::Engine::gl) return;
    image = ImageMaster::loadImage(std::string("images/blights/") + row.image);
    outlineImage = ImageMaster::loadImage(std::string("images/blights/outline/") + row.image);
}

void AbstractBlight::composeDescription() { describe(fillIn(strings.DESCRIPTION[0], {{"n", row.number}})); }

// ---- into the player's hands

void AbstractBlight::appearAt(float x, float y) {
    showSmokePuff(x, y);
    floatAt(x, y);
}

void AbstractBlight::obtain() {
    if (AbstractBlight* held = AbstractDungeon::player->findBlight(blightId)) {
        held->reactToDuplicateObtained();
        arrived = true; // a second copy does not fly to the bar
    } else {
        addToBlightBar();
    }
    obtained = true;
    floatOffset.x = floatOffset.y = 0;
    InputHelper::justClickedLeft = false;
}

void AbstractBlight::addToBlightBar() {
    auto& blights = AbstractDungeon::player->blights;
    flyTo(barX(int(blights.size())), barY());
    blights.emplace_back(this);
}

void AbstractBlight::placeInBlightBarAt(AbstractPlayer& player, int index, bool callHook) {
    const Ref<AbstractBlight> self = this;
    if (index < int(player.blights.size()))
        player.blights[index] = self;
    else
        player.blights.push_back(self);
    placeAt(barX(index), barY());
    if (callHook) reactToAcquired();
}

// ---- frames and drawing

bool AbstractBlight::isRowInView() {
    return PeekButton::isFightInView() || AbstractDungeon::screen == CurrentScreen::MAP;
}

void AbstractBlight::update() {
    updateFlash();
    if (!arrived) return updateAwayFromBar();
    updateInBar(isRowInView());
}

void AbstractBlight::renderInTopPanel(SpriteBatch& batch) {
    if (Settings::hideRelics || (arrived && !isRowInView())) return;
    drawOutline(batch, PASSIVE_OUTLINE);
    drawWhereItIs(batch);
}

void AbstractBlight::render(SpriteBatch& batch) {
    if (Settings::hideRelics) return;
    if (isOnOffer() && hitbox.hovered) renderTip();
    if (arrived) drawOutline(batch, PASSIVE_OUTLINE);
    drawWhereItIs(batch);
}

void AbstractBlight::renderInLibrary(SpriteBatch& batch, const Color& outline) {
    beginLibraryForm(batch, outline);
    drawPicture(batch, image, 0, 0, scale);
    if (hitbox.hovered) renderTip();
    hitbox.render(batch);
}

void AbstractBlight::renderTip() {
    const bool isFarRight = float(InputHelper::mX) >= 1400 * Settings::scale;
    const float x = isFarRight ? -350 : 50, y = isFarRight ? -50 : 50;
    TipHelper::queuePowerTips(float(InputHelper::mX) + x * Settings::scale,
                              float(InputHelper::mY) + y * Settings::scale, tips);
}

} // namespace quillmarn
