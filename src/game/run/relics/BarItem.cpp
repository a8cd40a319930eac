#include "game/run/relics/BarItem.h"

#include <algorithm>
#include <sstream>

#include "compat/Text.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/utils/TimeUtils.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/GameDictionary.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/hud/ItemEffects.h"

namespace quillmarn {

namespace {

// Takes colour marks and punctuation off a word: "#yBlock." becomes "block".
std::string bareWord(std::string word) {
    if (word.starts_with('#')) word.erase(0, 2);
    std::erase_if(word, [](char c) { return c == ',' || c == '.'; });
    return compat::lowered(word);
}

} // namespace

BarItem::BarItem(std::string name)
    : name(std::move(name)), hitbox(barSpacing(), barSpacing()), scale(Settings::scale) {}

float BarItem::barSpacing() { return 72 * Settings::scale; }

// ---- texts

void BarItem::describe(std::string newDescription) {
    description = std::move(newDescription);
    tips = {{name, description}};
    addKeywordTips();
}

void BarItem::addKeywordTips() {
    std::istringstream words(description);
    for (std::string word; words >> word;) {
        const auto parent = GameDictionary::parentWord.find(bareWord(word));
        if (parent == GameDictionary::parentWord.end()) continue;
        const std::string& keyword = parent->second;
        if (std::ranges::none_of(tips,
                                 [&](const PowerTip& tip) { return compat::lowered(tip.header) == keyword; }))
            tips.emplace_back(TipHelper::capitalize(keyword), GameDictionary::keywords[keyword]);
    }
}

// ---- ways into the bar

void BarItem::floatAt(float x, float y) {
    currentX = x;
    currentY = y;
    floating = true;
    obtained = false;
    floatOffset.x = floatOffset.y = 0;
}

void BarItem::flyTo(float x, float y) {
    hitbox.unhover();
    targetX = x;
    targetY = y;
}

void BarItem::placeAt(float x, float y) {
    arrived = obtained = true;
    currentX = targetX = x;
    currentY = targetY = y;
    hitbox.moveCenter(x, y);
}

// ---- each frame

void BarItem::updateFlash() {
    if (flashTimer == 0) return;
    flashTimer -= frameTime();
    if (flashTimer < 0) flashTimer = pulsing ? 1 : 0;
}

void BarItem::updateInBar(bool isOnPage) {
    // A potion's menu hangs over the bar; the ending's pictures and a new climber fill the screen.
    const bool isCovered = (AbstractDungeon::topPanel && AbstractDungeon::topPanel->hasFocus()) ||
                           AbstractDungeon::screen == CurrentScreen::NO_INTERACT ||
                           AbstractDungeon::screen == CurrentScreen::UNLOCK;
    isOnPage && !isCovered ? hitbox.update() : hitbox.unhover();
    if (hitbox.hovered) Services::cursor.changeType(CursorType::INSPECT);
    scale = hitbox.hovered ? 1.25f * Settings::scale : MathHelper::easeHoverScale(scale, Settings::scale);
}

void BarItem::updateAwayFromBar() {
    if (floating) {
        floatOffset.update();
        sparkleTimer -= frameTime();
        if (sparkleTimer < 0) {
            sparkleTimer = 0.5f;
            showItemGlow(image, currentX + floatOffset.x, currentY + floatOffset.y, rotation);
        }
    }
    const float restScale = floating ? 1.1f : 1, hoverScale = floating ? 1.5f : 1.25f;
    scale = hitbox.hovered ? hoverScale * Settings::scale
                           : MathHelper::easeHoverScale(scale, restScale * Settings::scale);
    if (obtained) fly();
    hitbox.update();
    updateChoice();
}

void BarItem::fly() {
    const auto approach = [](float& current, float target) {
        current = MathUtils::lerpFloat(current, target, std::min(frameTime() * 6, 1.f));
        if (std::abs(current - target) < 0.5f) current = target;
    };
    rotation = MathUtils::lerpFloat(rotation, 0, std::min(frameTime() * 12, 1.f));
    approach(currentX, targetX);
    approach(currentY, targetY);
    scale = Settings::scale;
    if (currentX != targetX || currentY != targetY) return;
    arrived = true;
    hitbox.moveCenter(currentX, currentY);
    land();
}

// An item that is merely shown, in the compendium say, cannot be taken.
void BarItem::updateChoice() {
    if (!hitbox.hovered || AbstractDungeon::isScreenUp || !floating || obtained || !AbstractDungeon::player)
        return;
    if (std::exchange(InputHelper::justClickedLeft, false)) hitbox.clickStarted = true;
    if (!hitbox.clicked && !CInputActionSet::select.wasJustPressed()) return;
    CInputActionSet::select.clearPress();
    hitbox.clicked = false;
    take();
}

// ---- drawing

void BarItem::drawPicture(SpriteBatch& batch, const TextureRef& picture, float shiftX, float shiftY,
                          float pictureScale) const {
    batch.drawTextureFull(picture, currentX + shiftX - 64, currentY + shiftY - 64, 64, 64, 128, 128,
                          pictureScale, pictureScale, rotation, 0, 0, 128, 128, false, false);
}

bool BarItem::isOnOffer() const {
    return !obtained && (!AbstractDungeon::isScreenUp || AbstractDungeon::screen == CurrentScreen::SHOP);
}

// A controller has no pointer: there the outline shows which item has the focus.
void BarItem::drawOutline(SpriteBatch& batch, const Color& color, float shiftX) const {
    if (!hitbox.hovered || !Settings::isControllerMode) {
        batch.setTint(color);
        drawPicture(batch, outlineImage, shiftX, 0, scale);
        return;
    }
    const auto degrees = float(engine::TimeUtils::nanoTime() / 2'000'000 % 360);
    batch.setTint({1, 0.9f, 0.4f, 0.6f + MathUtils::cosDegLookup(degrees) / 5});
    drawGlowing(batch, [&] { drawPicture(batch, outlineImage, shiftX, 0, scale); });
}

float BarItem::unlockWobble() {
    return MathUtils::cosDegLookup(float(engine::TimeUtils::nanoTime() / 5'000'000 % 360));
}

void BarItem::drawTintedOutline(SpriteBatch& batch, const Color& color) const {
    if (AbstractDungeon::screen != CurrentScreen::ZERE_UNLOCK) return drawOutline(batch, color);
    batch.setTint(color);
    drawPicture(batch, outlineImage, 0, 0, 2 * Settings::scale * (1 + unlockWobble() / 30));
}

void BarItem::beginLibraryForm(SpriteBatch& batch, const Color& outline) const {
    drawTintedOutline(batch, seen ? outline : Color::LIGHT_GRAY);
    batch.setTint(seen ? Color::WHITE : hitbox.hovered ? Settings::HALF_BLACK_COLOR : Color::BLACK);
}

void BarItem::drawWhereItIs(SpriteBatch& batch) {
    batch.setTint(Color::WHITE);
    drawPicture(batch, image, 0, 0, scale);
    drawCounter(batch);
    if (arrived) drawFlash(batch);
    hitbox.render(batch);
}

void BarItem::drawFlash(SpriteBatch& batch, float shiftX) const {
    if (flashTimer <= 0) return;
    const float growth = Interpolation::exp10In.easeBetween(0, 4, flashTimer / 2);
    batch.setTint({1, 1, 1, flashTimer * 0.2f});
    drawGlowing(batch, [&] {
        for (float share : {1.f, 0.66f, 1 / 3.f})
            drawPicture(batch, image, shiftX, 0, scale + share * growth);
    });
}

void BarItem::drawCounter(SpriteBatch& batch, float shiftX) const {
    if (counter < 0) return;
    FontHelper::drawTextRightAligned(batch, FontHelper::topPanelInfoFont, std::to_string(counter),
                                     currentX + shiftX + 30 * Settings::scale, currentY - 7 * Settings::scale,
                                     Color::WHITE);
}

} // namespace quillmarn
