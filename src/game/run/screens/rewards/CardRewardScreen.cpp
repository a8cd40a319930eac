#include "game/run/screens/rewards/CardRewardScreen.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/TipTracker.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/expectCards.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr int CARDS_IN_SIGHT = 5, DRAFT_PICKS = 10, DRAFT_OFFER = 3;
constexpr float CARD_SCALE = 0.85f;

const Texts& texts() { return LocalizedStrings::getUIStrings("CardRewardScreen").TEXT; }
float cardStep() { return CARD_SCALE * AbstractCard::CARD_WIDTH() + scaled(40); }
float rowY() { return onScreenY(0.5f) - scaled(24); }

} // namespace

CardRewardScreen::CardRewardScreen()
    : scroller({.from = onScreenX(0.5f) - CARDS_IN_SIGHT * cardStep() / 2,
                .to = onScreenX(0.5f) + CARDS_IN_SIGHT * cardStep() / 2,
                .isHorizontal = true,
                .barFrom = scaled(1)},
               HorizontalScrollBar(onScreenX(0.5f), rowY() - scaled(232), scaled(900))) {}

CardRewardScreen::~CardRewardScreen() = default;

// ---- open and close

void CardRewardScreen::open(CardList offer, RewardItem* reward, std::string newHeader) {
    rewardItem = reward;
    begin(Mode::DECK, std::move(offer), std::move(newHeader), true);
}

void CardRewardScreen::openChoice(CardQuestion question, CardAnswer then) {
    if (question.cards.empty()) return then({});
    answer = std::move(then);
    begin(Mode::CHOICE, std::move(question.cards), std::move(question.prompt), question.maySkip);
}

void CardRewardScreen::openDraft() {
    draftedCards = 0;
    offerDraft();
}

void CardRewardScreen::offerDraft() {
    CardList offer;
    for (int tries = 0; offer.size() < DRAFT_OFFER; ++tries) {
        const AbstractCard* const card = Dungeon::rollCardFromPools();
        if (!card) break;
        const auto isSame = [&](const auto& other) { return other->cardId == card->cardId; };
        if (tries > 100 || std::ranges::none_of(offer, isSame)) offer.push_back(card->freshCopy());
    }
    begin(Mode::DRAFT, std::move(offer), fillIn(texts()[3], {{"n", draftedCards + 1}, {"all", DRAFT_PICKS}}),
          false);
}

void CardRewardScreen::begin(Mode newMode, CardList offer, std::string newHeader, bool skipAllowed) {
    if (newMode != Mode::DECK) rewardItem = nullptr;
    if (offer.empty()) return;
    mode = newMode;
    cards = std::move(offer);
    header = std::move(newHeader);
    maySkip = skipAllowed;
    hovered = selected = nullptr;
    focus = NO_FOCUS;
    scroller.jumpTo(0);
    for (const auto& card : cards) { // the cards spread from the middle
        UnlockTracker::noteCardSeen(card->cardId);
        card->unhoverScaleDown();
        card->setAngle(0, true);
        card->hitbox.guard = Hitbox::Guard::OFFER;
        card->currentX = onScreenX(0.5f);
        card->currentY = rowY();
        card->drawScale = CARD_SCALE;
    }
    confirmButton.hideAtOnce();
    peekButton.hideAtOnce();
    becomeCurrent(CurrentScreen::CARD_REWARD);
    reopen();
}

void CardRewardScreen::reopen() {
    coverRoom(0.75f);
    hideCancelButton();
    Dungeon::dynamicBanner->appearAt(header, DynamicBanner::DEFAULT_Y() + scaled(20));
    if (rewardItem) Dungeon::previousScreen = CurrentScreen::COMBAT_REWARD;

    peekButton.show();
    skipButton.hideAtOnce();
    bowlButton.hideAtOnce();
    const bool hasBowl = mode == Mode::DECK && Dungeon::player->holdsRelic("Singing Bowl");
    if (hasBowl) bowlButton.show();
    if (maySkip) skipButton.show(hasBowl, !rewardItem); // a skipped reward stays on its list
}

void CardRewardScreen::onClose() {
    select(nullptr);
    Dungeon::dynamicBanner->hide();
    RunScreen::onClose();
    if (Settings::isControllerMode) InputHelper::moveCursorAside();
}

void CardRewardScreen::onRoomLeft() {
    CardQuestionScreen::onRoomLeft();
    cards.clear();
    hovered = selected = nullptr;
    rewardItem = nullptr;
    draftedCards = 0;
}

// ---- frame

void CardRewardScreen::update() {
    peekButton.update();
    if (PeekButton::isPeeking) return;
    if (Settings::isControllerMode) select(nullptr);
    if (confirmButton.update()) return take(*selected);
    if (skipButton.update()) return Dungeon::closeCurrentScreen();
    if (bowlButton.update()) {
        recordPick("Singing Bowl", cards);
        Dungeon::combatRewardScreen->remove(rewardItem.get());
        return Dungeon::closeCurrentScreen();
    }
    updateCards();
    if (showPowerTip() || !hovered) return;
    expectEnlarged(*hovered);
    if (InputHelper::justClickedRight || takePress(Pad::proceed) || (hovered == selected && scroller.isTap()))
        LargeViews::cardPopup->open(hovered);
    else if (takePress(Pad::select))
        take(*hovered);
    else if (scroller.isTap() && !InputHelper::hasOnlyRead())
        Settings::isTouchScreen ? select(hovered.get()) : take(*hovered);
}

void CardRewardScreen::updateCards() {
    const int count = int(cards.size());
    scroller.update(float(count) * cardStep());
    focus = stepFocus(focus, {.count = count, .columns = count});
    if (focus != NO_FOCUS) {
        scroller.reveal(float(focus) * cardStep(), float(focus + 1) * cardStep());
        pointAt(cards[focus]->hitbox);
    }
    hovered = nullptr;
    float place = float(std::max(CARDS_IN_SIGHT - count, 0)) / 2 + 0.5f;
    for (const auto& card : cards) {
        card->targetX = scroller.onScreen(place++ * cardStep());
        card->targetY = rowY();
        card->frameUpdate();
        card->updateHitboxHover();
        if (card->hitbox.hovered && !hovered) hovered = card; // two cards that have grown overlap
        card->targetDrawScale = card == hovered || card == selected ? 1 : CARD_SCALE;
    }
}

bool CardRewardScreen::showPowerTip() {
    const auto power = std::ranges::find(cards, CardType::POWER, [](const auto& card) { return card->type; });
    if (mode != Mode::DECK || power == cards.end() || TipTracker::isRetired("POWER_TIP")) return false;
    const Ref<AbstractCard> shown = (*power)->copyWithStats();
    shown->currentX = onScreenX(0.5f) + scaled(200);
    shown->currentY = onScreenY(0.5f);
    shown->drawScale = 1;
    const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("Power Tip");
    FtueTip::open(FtueTip::TipType::POWER, tip.LABEL[0], tip.TEXT[0], onScreenX(0.5f) - scaled(300),
                  onScreenY(0.5f), [shown](SpriteBatch& batch) { shown->renderPlain(batch); });
    TipTracker::retireTip("POWER_TIP");
    return true;
}

void CardRewardScreen::select(AbstractCard* card) {
    if (selected == card) return;
    if (selected) selected->stopGlow();
    selected = card;
    if (!card) return confirmButton.hideButton();
    Services::sound->play("UI_CLICK_1");
    card->startGlow();
    confirmButton.showButton();
}

// ---- the pick

void CardRewardScreen::take(AbstractCard& card) {
    const Ref<AbstractCard> picked = &card;
    select(nullptr);
    picked->unhoverScaleDown();
    picked->hitbox.guard = Hitbox::Guard::BUTTON;
    switch (mode) {
    case Mode::DECK:
        obtain(card);
        Dungeon::combatRewardScreen->remove(rewardItem.get());
        break;
    case Mode::DRAFT:
        obtain(card);
        if (++draftedCards < DRAFT_PICKS) return offerDraft();
        break;
    case Mode::CHOICE:
        chosen = {picked};
        InputHelper::expectNeedlessConfirm(confirmButton.hitbox);
        break;
    }
    Dungeon::closeCurrentScreen();
}

void CardRewardScreen::obtain(AbstractCard& card) {
    showTopEffect(make<FastCardObtainEffect>(&card, card.currentX, card.currentY));
    CardList others = cards;
    std::erase(others, &card);
    recordPick(card.idWithUpgradeCount(), others);
}

void CardRewardScreen::recordPick(const std::string& picked, const CardList& others) const {
    rewardItem ? rewardItem->recordPick(picked, others) : void(recordCardChoice(picked, others));
}

void CardRewardScreen::render(SpriteBatch& batch) {
    if (!PeekButton::isPeeking) {
        scroller.render(batch);
        skipButton.render(batch);
        bowlButton.render(batch);
        for (const auto& card : cards)
            if (card != hovered) card->renderPlain(batch);
        if (hovered) {
            hovered->renderShadow(batch);
            hovered->renderPlain(batch);
            hovered->renderTipsBesideRow(batch, float(cards.size()) * cardStep());
        }
        confirmButton.render(batch);
    }
    peekButton.render(batch);
}

} // namespace quillmarn
