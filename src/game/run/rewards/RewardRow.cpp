// A reward as a row of the reward screen.
#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/map/keyTips.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/vfx/hud/RewardEffects.h"

namespace quillmarn {

namespace {

using enum RewardType;

constexpr float ICON_X = -173, TEXT_X = -127, TEXT_ROOM = 340, TIP_X = -650; // from the screen's middle

float fromMiddle(float pixels) { return onScreenX(0.5f) + scaled(pixels); }

} // namespace

Hitbox RewardItem::rowHitbox() { return {scaled(460), scaled(90), Hitbox::Guard::NONE}; }

void RewardItem::placeAt(float y) {
    hitbox.moveCenter(fromMiddle(0), y);
    if (potion) potion->setPosition(fromMiddle(ICON_X), y);
}

void RewardItem::update(bool isInReach) {
    flashTimer = std::max(flashTimer - frameTime(), 0.0f);
    if (!glow || glow->done) glow = make<RewardGlowEffect>();
    glow->update();
    if (!isInReach) {
        hitbox.hovered = hitbox.clickStarted = false;
        return;
    }
    hitbox.update();
    reticleAlpha =
        hitbox.hovered && Settings::isControllerMode ? std::min(reticleAlpha + 3 * frameTime(), 1.f) : 0;
    if (!hitbox.hovered || isDone) return;
    const bool isSelected = takePress(CInputActionSet::select);
    if (isSelected || InputHelper::justClickedLeft) Services::sound->playWithPitchOffset("UI_CLICK_1", 0.1f);
    if (InputHelper::justClickedLeft) hitbox.clickStarted = true;
    const bool isRead = (relic || potion || linkedReward) && InputHelper::hasRested();
    isDone = (std::exchange(hitbox.clicked, false) && !isRead) || isSelected;
}

void RewardItem::render(SpriteBatch& batch) {
    const TextureRef& panel = Images::REWARD_REWARD_LIST_ITEM_PANEL;
    const float x = hitbox.cX, y = hitbox.cY, light = hitbox.hovered ? 1 : 0.8f;
    batch.setTint({light, light, light, 1});
    drawButtonPicture(batch, panel, x, y, hitbox.clickStarted ? 0.98f : 1);
    if (flashTimer > 0) drawButtonGlow(batch, panel, x, y, {0.6f, 1, 1, flashTimer * 1.5f}, 1.03f);
    if (hitbox.hovered)
        drawButtonGlow(batch, panel, x, y, {1, 1, 1, 0.25f});
    else if (glow)
        glow->renderAt(batch, x, y);
    renderIcon(batch);

    const bool wouldBeLost = linkedReward && linkedReward->hitbox.hovered;
    BitmapFont& font = FontHelper::losePowerFont;
    const float size = std::min(0.8f, scaled(TEXT_ROOM) / FontHelper::measureTextWidth(font, text));
    FontHelper::drawTextCenteredAtScale(
        batch, font, text, fromMiddle(TEXT_X) + FontHelper::measureTextWidth(font, text, size) / 2, y,
        wouldBeLost      ? Settings::RED_TEXT_COLOR
        : hitbox.hovered ? Settings::GOLD_COLOR
                         : Settings::CREAM_COLOR,
        size);
    drawFocusCorners(batch, hitbox, reticleAlpha);
    if (type == SAPPHIRE_KEY && linkedReward) {
        batch.setTint(Color::WHITE);
        drawButtonPicture(batch, Images::REWARD_RELIC_LINK, fromMiddle(180),
                          (y + linkedReward->hitbox.cY) / 2, 0.8f);
    }
    if (hitbox.hovered) queueTips();
    hitbox.render(batch);
}

void RewardItem::renderIcon(SpriteBatch& batch) {
    const auto draw = [&](const TextureRef& picture) {
        batch.setTint(Color::WHITE);
        drawButtonPicture(batch, picture, fromMiddle(ICON_X), hitbox.cY);
    };
    switch (type) {
    case CARD:
        return draw(isBossReward ? Images::REWARD_BOSS_CARD_REWARD : Images::REWARD_NORMAL_CARD_REWARD);
    case GOLD:
    case STOLEN_GOLD: return draw(Images::TOP_PANEL_GOLD);
    case RELIC:
        relic->currentX = fromMiddle(ICON_X);
        relic->currentY = hitbox.cY;
        relic->scale = scaled(0.95f);
        return relic->renderFormB(batch, Settings::QUARTER_BLACK_COLOR);
    case POTION: potion->renderOutline(batch); return potion->render(batch);
    case EMERALD_KEY:
    case SAPPHIRE_KEY:
        if (!keyImage)
            keyImage = Images::loadImage(type == EMERALD_KEY ? "images/relics/emerald_key.png"
                                                             : "images/relics/sapphire_key.png");
        return draw(keyImage);
    }
}

void RewardItem::queueTips() {
    std::vector<PowerTip> tips = relic ? relic->tips : potion ? potion->tips : std::vector<PowerTip>();
    if (type == EMERALD_KEY || type == SAPPHIRE_KEY) tips.push_back(tipOfThreeKeys());
    if (linkedReward) {
        const Texts& texts = LocalizedStrings::getUIStrings("RewardItem").TEXT;
        tips.emplace_back(texts[7],
                          fillIn(texts[8], {{"other", FontHelper::colorizeWords(linkedReward->text, 'y')}}));
    }
    if (tips.empty()) return;
    const float y = hitbox.cY + scaled(30);
    TipHelper::queuePowerTips(fromMiddle(TIP_X), y + TipHelper::overflowOffset(tips, y), tips);
}

} // namespace quillmarn
