#include "game/run/shop/Wares.h"

#include "engine/utils/TimeUtils.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/actions/player.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"
#include "game/run/shop/RemovalCost.h"

namespace quillmarn {

namespace {

constexpr float CARD_SCALE = 0.75f;
constexpr Color TOO_DEAR{0xFA8072FF};

float belowCard(float y, float size) { return y - scaled(210 * size + 30); }

} // namespace

bool Ware::isAffordable() const { return player().gold >= price; }

void Ware::renderPrice(SpriteBatch& batch, float x, float y, bool isReduced) const {
    const Color& color = !isAffordable() ? TOO_DEAR : isReduced ? Settings::BLUE_TEXT_COLOR : Color::WHITE;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, Images::TOP_PANEL_GOLD, x - scaled(26), y, 0.75f);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::topPanelInfoFont, std::to_string(price), x, y, color);
}

// ---- cards

StoreCard::StoreCard(Ref<AbstractCard> offered) : card(std::move(offered)) {
    card->drawScale = card->targetDrawScale = CARD_SCALE;
}

void StoreCard::putOnSale() {
    price /= 2;
    isOnSale = true;
    discountTag = Images::loadImage("images/npcs/sale_tag/eng.png");
}

Hitbox& StoreCard::hitbox() { return card->hitbox; }

void StoreCard::update(float x, float y, bool isPicked) {
    const bool isRaised = isPicked || card->hitbox.hovered;
    card->currentX = card->targetX = x;
    card->currentY = card->targetY = y;
    // The price below a larger card would reach the relics.
    card->targetDrawScale = isRaised ? 0.9f : CARD_SCALE;
    if (isPicked != card->isGlowing) isPicked ? card->startGlow() : card->stopGlow();
    card->frameUpdate();
    card->renderTip = card->hitbox.hovered;
}

void StoreCard::render(SpriteBatch& batch) {
    card->renderPlain(batch);
    renderPrice(batch, card->currentX, belowCard(card->currentY, card->drawScale), isOnSale);
    if (isOnSale) renderSaleTag(batch);
    card->renderHoverTips(batch);
}

void StoreCard::renderSaleTag(SpriteBatch& batch) const {
    const float size = card->drawScale, x = card->currentX + scaled(125 * size),
                y = card->currentY + scaled(85 * size);
    const auto degrees = float(engine::TimeUtils::nanoTime() / 5'000'000 % 360);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, discountTag, x, y, size);
    drawButtonGlow(batch, discountTag, x, y, {1, 1, 1, (MathUtils::cosDegLookup(degrees) + 1.25f) / 6}, size);
}

void StoreCard::inspect() { LargeViews::cardPopup->open(card); }

// ---- relics

StoreRelic::StoreRelic(Ref<AbstractRelic> offered) : relic(std::move(offered)) {
    price = relic->priceForTier();
}

Hitbox& StoreRelic::hitbox() { return relic->hitbox; }

void StoreRelic::update(float x, float y, bool isPicked) {
    relic->currentX = x;
    relic->currentY = y;
    relic->hitbox.moveCenter(x, y);
    const bool isRaised = isPicked || relic->hitbox.hovered;
    relic->scale = MathHelper::easeHoverScale(relic->scale, scaled(isRaised ? 1.6f : 1.25f));
}

void StoreRelic::render(SpriteBatch& batch) {
    relic->renderFormB(batch, Settings::QUARTER_BLACK_COLOR);
    renderPrice(batch, relic->currentX, relic->currentY - scaled(74));
}

void StoreRelic::inspect() { LargeViews::relicPopup->openSingle(relic); }

// ---- potions

StorePotion::StorePotion(Ref<AbstractPotion> offered) : potion(std::move(offered)) {
    price = potion->priceForRarity();
}

Hitbox& StorePotion::hitbox() { return potion->hitbox; }

void StorePotion::update(float x, float y, bool) {
    potion->setPosition(x, y);
    potion->hitbox.moveCenter(x, y);
}

void StorePotion::render(SpriteBatch& batch) {
    potion->shopRender(batch);
    renderPrice(batch, potion->posX, potion->posY - scaled(70));
}

// ---- the removal of a card

RemovalService::RemovalService()
    : removalTexture(Images::loadImage("images/npcs/purge/eng.png")),
      soldOutTexture(Images::loadImage("images/npcs/sold_out/eng.png")), box(scaled(220), scaled(300)) {
    price = RemovalCost::purgeCost;
}

void RemovalService::update(float x, float y, bool isPicked) {
    box.moveCenter(x, y);
    const bool isRaised = !sold && (isPicked || box.hovered);
    removalScale = MathHelper::easeScale(removalScale, isRaised ? 1 : CARD_SCALE);
    if (sold || !box.hovered) return;
    const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("Shop Tip");
    const bool isPriceFixed = player().holdsRelic("Smiling Mask");
    TipHelper::renderGenericTip(x - scaled(490), y + scaled(200), tip.LABEL[0],
                                tip.TEXT[0] + (isPriceFixed ? "" : " NL " + tip.TEXT[2]));
}

void RemovalService::render(SpriteBatch& batch) {
    const TextureRef& board = sold ? soldOutTexture : removalTexture;
    batch.setTint(Settings::QUARTER_BLACK_COLOR);
    drawButtonPicture(batch, board, box.cX + scaled(18), box.cY - scaled(14), removalScale);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, board, box.cX, box.cY, removalScale);
    const std::string& label = LocalizedStrings::getTutorialStrings("Shop Tip").LABEL[sold ? 2 : 1];
    BitmapFont& font = FontHelper::buttonLabelFont;
    const float fittingScale = scaled(176) / FontHelper::measureTextWidth(font, label);
    FontHelper::drawTextCenteredAtScale(batch, font, label, box.cX, box.cY + scaled(152 * removalScale),
                                        Settings::CREAM_COLOR, std::min(removalScale, fittingScale));
    if (!sold) renderPrice(batch, box.cX, belowCard(box.cY, removalScale));
}

} // namespace quillmarn
