#include "game/run/shop/ShopScreen.h"

#include <algorithm>
#include <span>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/base/widgets/stepFocusAmong.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

// Places of the wares, on a screen of 1920 x 1080. The lower row keeps clear of the buttons in the corners.
constexpr float UPPER_X = 280, UPPER_Y = 730, LOWER_X = 450, LOWER_Y = 325, CARD_STEP = 255;
constexpr float SMALL_X = 935, SMALL_STEP = 150, RELIC_Y = 410, POTION_Y = 225, REMOVAL_X = 1470;
constexpr float CORNER_X = 1650, CORNER_Y = 720; // the merchant's own things and speech bubble

float stallX(float x) { return onScreenX(0.5f) + scaled(x - 960); }
float stallY(float y) { return onScreenY(0.5f) + (y - 540) * Settings::yScale; }

float approach(float from, float to, float speed) {
    return MathUtils::lerpFloat(from, to, std::min(speed * frameTime(), 1.f));
}

} // namespace

ShopScreen::ShopScreen() : buyButton(LocalizedStrings::getUIStrings("ShopRoom").TEXT[3]) {}
ShopScreen::~ShopScreen() = default;

// ---- coming and going

void ShopScreen::stockShop() {
    stock = std::make_unique<ShopStock>();
    rugTexture = Images::loadImage("images/npcs/rug/eng.png");
    handTexture = Images::loadImage("images/npcs/merchantHand.png");
}

void ShopScreen::open() {
    becomeCurrent(CurrentScreen::SHOP);
    Services::sound->play("SHOP_OPEN");
    coverRoom();
    showCancelButton(LocalizedStrings::getUIStrings("ShopRoom").TEXT[2]);
    hovered = picked = nullptr;
    buyButton.hideAtOnce();
    rugOffsetY = handPosY = handGoalY = onScreenY(1);
    handPosX = handGoalX = onScreenX(0.5f);
    handDelay = 1;
    nextLineTimer = 1.5f;
    lineBubble = nullptr;
    noteWaresSeen();
    layOutWares();
}

void ShopScreen::noteWaresSeen() const {
    for (const StoreCard& ware : stock->cards) UnlockTracker::noteCardSeen(ware.card->cardId);
    for (const StoreRelic& ware : stock->relics) UnlockTracker::noteRelicSeen(ware.relic->relicId);
}

void ShopScreen::onClose() {
    Services::sound->play("SHOP_CLOSE");
    hideCancelButton();
    RunScreen::onClose();
}

void ShopScreen::onRoomLeft() {
    hovered = picked = nullptr;
    focus = NO_FOCUS;
    stock = nullptr;
    lineBubble = nullptr;
    rugTexture = handTexture = nullptr;
}

// ---- update

void ShopScreen::update() {
    rugOffsetY = rugOffsetY < 0.5f ? 0 : approach(rugOffsetY, 0, 5);
    updateIdleLines();
    handleWares();
    layOutWares();
    steerHand();
}

void ShopScreen::layOutWares() {
    const auto place = [this](Ware& ware, float x, float y) {
        if (ware.sold && &ware != &stock->removal) return; // a sold ware is the player's
        ware.update(stallX(x), stallY(y) + rugOffsetY, &ware == picked);
    };
    const auto placeRow = [&](auto&& row, float x, float step, float y) {
        for (int i = 0; Ware & ware : row) place(ware, x + step * float(i++), y);
    };
    const size_t upper = std::min<size_t>(ShopStock::COLORED_CARDS, stock->cards.size());
    placeRow(std::span(stock->cards).first(upper), UPPER_X, CARD_STEP, UPPER_Y);
    placeRow(std::span(stock->cards).subspan(upper), LOWER_X, CARD_STEP, LOWER_Y);
    placeRow(stock->relics, SMALL_X, SMALL_STEP, RELIC_Y);
    placeRow(stock->potions, SMALL_X, SMALL_STEP, POTION_Y);
    place(stock->removal, REMOVAL_X, LOWER_Y);
}

bool ShopScreen::areWaresInPlace() const { return rugOffsetY < scaled(40); }

// False while the wares slide in, while the top bar or a potion's menu has the focus, and under a button.
bool ShopScreen::areWaresInReach() const {
    const auto covers = [](const Button& button) { return !button.isHidden && button.hitbox.isPointedAt(); };
    return areWaresInPlace() && !CInputHelper::isPileViewBlocked() && !covers(buyButton) &&
           !covers(*Dungeon::overlayMenu->cancelButton);
}

void ShopScreen::handleWares() {
    if (!Settings::isTouchScreen) pick(nullptr);
    if (buyButton.update()) return buy(*picked);

    std::vector<Ware*> wares = stock->wares();
    std::erase_if(wares, [](const Ware* ware) { return ware->sold; });
    std::vector<const Hitbox*> boxes;
    for (Ware* ware : wares) boxes.push_back(&ware->hitbox());
    focus = stepFocusAmong(focus, boxes, areWaresInPlace());

    hovered = nullptr;
    bool isTapped = false;
    for (Ware* ware : wares) {
        Hitbox& box = ware->hitbox();
        if (hovered || !areWaresInReach()) {
            if (hovered) box.stay();
            box.hovered = box.clickStarted = false;
        } else {
            isTapped = updateButton(box) && !InputHelper::hasOnlyRead();
            if (box.hovered) hovered = ware;
        }
    }
    if (hovered && (isTapped || takePress(Pad::select)))
        tap(*hovered);
    else if (hovered && (InputHelper::justClickedRight || takePress(Pad::proceed)))
        hovered->inspect();
    else if (InputHelper::justReleasedClickLeft)
        pick(nullptr);
}

void ShopScreen::tap(Ware& ware) {
    if (!Settings::isTouchScreen || !ware.isAffordable()) return buy(ware);
    &ware == picked ? ware.inspect() : pick(&ware);
}

void ShopScreen::pick(Ware* ware) {
    picked = ware;
    if (!ware) return buyButton.hideButton();
    buyButton.slideIn();
}

void ShopScreen::buy(Ware& ware) {
    using enum ShopStock::Deal;
    pick(nullptr);
    hovered = nullptr;
    switch (stock->buy(ware)) {
    case MADE:
        noteWaresSeen(); // a new ware may have taken the place of the sold one
        pointingTime = 0;
        return sayLine(MerchantLines::PURCHASE);
    case TOO_DEAR: return sayLine(MerchantLines::REFUSAL);
    case BELT_FULL: return sayLine(MerchantLines::BELT_FULL);
    case NO_CARD: return sayLine(MerchantLines::NO_CARD);
    case NONE_YET: return;
    }
}

// ---- his arm and his words

// The arm goes away after a while, for it covers other wares.
void ShopScreen::steerHand() {
    handWobble.update();
    if (hovered && hovered->hitbox().justHovered) pointingTime = 1.5f + handDelay;
    if ((pointingTime -= frameTime()) <= 0) {
        handGoalY = onScreenY(1);
    } else if (hovered) {
        const Hitbox& box = hovered->hitbox();
        handGoalX = box.cX;
        handGoalY = box.y + box.height + scaled(10);
    }
    handDelay = std::max(handDelay - frameTime(), 0.f);
    if (handDelay > 0) return;
    handPosX = approach(handPosX, handGoalX, 6);
    handPosY = approach(handPosY, handGoalY, handGoalY < handPosY ? 6 : 1.5f); // fast down, slowly up
}

void ShopScreen::sayLine(MerchantLines::Occasion occasion) {
    nextLineTimer = MerchantLines::pause();
    lineBubble = make<ShopSpeechBubble>(stallX(CORNER_X), stallY(CORNER_Y), MerchantLines::utter(occasion));
}

void ShopScreen::updateIdleLines() {
    if (lineBubble) lineBubble->update();
    if (lineBubble && lineBubble->done) lineBubble = nullptr;
    if ((nextLineTimer -= frameTime()) <= 0)
        sayLine(std::exchange(welcomeDone, true) ? MerchantLines::CHAT : MerchantLines::WELCOME);
}

// ---- render

void ShopScreen::render(SpriteBatch& batch) {
    batch.setTint(Color::WHITE);
    batch.drawTextureRect(rugTexture, 0, rugOffsetY, onScreenX(1), onScreenY(1));
    drawButtonPicture(batch, Images::NPCS_MERCHANT_OBJECTS, stallX(CORNER_X - 20),
                      stallY(CORNER_Y + 50) + rugOffsetY, 0.7f);
    Ware* const raised = hovered ? hovered : picked;
    for (Ware* ware : stock->wares())
        if (ware != raised && (!ware->sold || ware == &stock->removal)) ware->render(batch);
    batch.setTint(Color::WHITE);
    const float armY = handPosY + handWobble.y;
    batch.drawTextureRect(handTexture, handPosX + handWobble.x - scaled(50), armY, scaled(260),
                          std::max(scaled(960), onScreenY(1) - armY));
    if (lineBubble) lineBubble->render(batch);
    if (raised) raised->render(batch);
    buyButton.render(batch);
}

} // namespace quillmarn
