#include "game/run/vfx/cardManip/CardEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardHelper.h"
#include "game/run/cards/SoulGroup.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/countShown.h"

namespace quillmarn {

namespace {

constexpr float SECONDS_BEFORE_FLIGHT = 1.5f;

void sound(const char* key) { Services::sound->play(key); }

// Quicker fights shall not hurry those who read what else they get.
float secondsToRead(float usual) { return Settings::fastMode && AbstractDungeon::inCombat() ? 0.5f : usual; }

void poofAt(const AbstractCard& card) { queueEffect(make<CardPoofEffect>(card.targetX, card.targetY)); }

void addToDrawPile(const Ref<AbstractCard>& card, bool randomSpot, bool toBottom) {
    CardGroup& pile = AbstractDungeon::player->drawPile;
    if (toBottom) return pile.putAtBottom(card);
    randomSpot ? pile.putAtRandomSpot(card) : pile.putOnTop(card);
}

void addToHand(const Ref<AbstractCard>& card) { // the hand has room: the action behind it checks that
    AbstractPlayer& player = *AbstractDungeon::player;
    player.hand.addClearingHover(card);
    card->addedToHandNotice();
    player.hand.layoutHand();
    player.hand.refreshAllValues();
    player.refreshHandAfterChange();
    if (card->type == CardType::SKILL && player.holds<CorruptionPower>()) card->setTurnCost(-9);
}

} // namespace

// ---- showing

CardEffect::CardEffect(Ref<AbstractCard> shown, float seconds)
    : card(std::move(shown)), hold(card->takeUp()) {
    duration = startDuration = seconds;
}

CardEffect::~CardEffect() = default;

void CardEffect::update() {
    if (!card->isHeldBy(hold)) {
        settle();
        done = true;
    }
    if (!done) advance();
}

void CardEffect::advance() {
    duration -= frameTime();
    card->frameUpdate();
    if (duration > 0) return;
    done = true;
    finish();
}

void CardEffect::render(SpriteBatch& batch) {
    if (!done) card->renderPlain(batch);
}

void CardEffect::growTowards(float x, float y) {
    card->targetX = x;
    card->targetY = y;
    card->drawScale = 0.01f;
    card->targetDrawScale = 1;
}

void CardEffect::growAt(float x, float y) { growTowards(card->currentX = x, card->currentY = y); }

void CardEffect::takePlace(int others, float gap) {
    constexpr float PLACES[] = {0, -1, 1, -2, 2};
    if (others < int(std::size(PLACES))) {
        card->targetX = onScreenX(0.5f) + PLACES[others] * (scaled(gap) + AbstractCard::CARD_WIDTH());
        card->targetY = onScreenY(0.5f);
    } else {
        card->targetX = onScreenX(between(0.1f, 0.9f));
        card->targetY = onScreenY(between(0.2f, 0.8f));
    }
}

// ---- into the hand

ShowCardAndAddToHandEffect::ShowCardAndAddToHandEffect(Ref<AbstractCard> card, float x, float y)
    : CardEffect(card, 0.8f) {
    UnlockTracker::noteCardSeen(card->cardId);
    card->currentX = onScreenX(0.5f);
    card->currentY = onScreenY(0.5f);
    card->targetX = x;
    card->targetY = y;
    if (countShown<ShowCardAndAddToHandEffect>() <= 1) sound("CARD_OBTAIN");
    enterHand();
}

ShowCardAndAddToHandEffect::ShowCardAndAddToHandEffect(Ref<AbstractCard> card) : CardEffect(card, 0.8f) {
    takePlace(countShown<ShowCardAndAddToHandEffect>(), 25);
    card->currentX = card->targetX;
    card->currentY = card->targetY - scaled(200);
    poofAt(*card);
    enterHand();
}

void ShowCardAndAddToHandEffect::enterHand() {
    card->drawScale = card->targetDrawScale = 0.75f;
    addToHand(card);
    takeUpAgain();
    card->transparency = 0.01f;
}

// ---- onto the discard pile

ShowCardAndAddToDiscardEffect::ShowCardAndAddToDiscardEffect(Ref<AbstractCard> card, float x, float y)
    : CardEffect(card, SECONDS_BEFORE_FLIGHT) {
    card->targetX = x;
    card->targetY = y;
    poofAt(*card);
    card->drawScale = card->targetDrawScale = 0.75f;
    sound("CARD_OBTAIN");
    AbstractDungeon::player->discardPile.putOnTop(card);
}

ShowCardAndAddToDiscardEffect::ShowCardAndAddToDiscardEffect(Ref<AbstractCard> card)
    : CardEffect(card, SECONDS_BEFORE_FLIGHT) {
    takePlace(countShown<ShowCardAndAddToDiscardEffect>());
    poofAt(*card);
    card->drawScale = card->targetDrawScale = 0.75f;
    AbstractDungeon::player->discardPile.putOnTop(card);
}

void ShowCardAndAddToDiscardEffect::finish() {
    card->shrinkTarget();
    SoulGroup::ofRoom().discard(card, true);
}

// ---- into the draw pile

ShowCardAndAddToDrawPileEffect::ShowCardAndAddToDrawPileEffect(Ref<AbstractCard> card, float x, float y,
                                                               bool randomSpot, bool spreadInSlots,
                                                               bool toBottom)
    : CardEffect(card, SECONDS_BEFORE_FLIGHT), randomSpot(randomSpot) {
    spreadInSlots ? growAt(x, y) : growTowards(x, y);
    if (spreadInSlots) takePlace(1 + countShown<ShowCardAndAddToDrawPileEffect>());
    poofAt(*card);
    sound("CARD_OBTAIN");
    addToDrawPile(card, randomSpot, toBottom);
}

ShowCardAndAddToDrawPileEffect::ShowCardAndAddToDrawPileEffect(Ref<AbstractCard> card, bool randomSpot,
                                                               bool toBottom)
    : CardEffect(card, SECONDS_BEFORE_FLIGHT), randomSpot(randomSpot) {
    growTowards(onScreenX(between(0.1f, 0.9f)), onScreenY(between(0.2f, 0.8f)));
    poofAt(*card);
    addToDrawPile(card, randomSpot, toBottom);
}

void ShowCardAndAddToDrawPileEffect::finish() {
    card->shrinkTarget();
    SoulGroup::ofRoom().onToDeck(card, randomSpot, true);
}

// ---- into the deck

ObtainCardEffect::ObtainCardEffect(Ref<AbstractCard> card, float seconds) : CardEffect(card, seconds) {
    if (card->color == CardColor::CURSE) {
        AbstractRelic* const charm = AbstractDungeon::player->findRelic("Zozedor");
        done = charm && charm->counter != 0;
        if (done) charm->useCharge();
    }
    CardHelper::recordObtainedCard(card->cardId, card->rarity);
}

void ObtainCardEffect::settle() {
    if (!std::exchange(done, true)) finish();
}

void ObtainCardEffect::finish() {
    const auto& relics = AbstractDungeon::player->relics;
    walk(relics, [this](AbstractRelic& relic) { relic.reactToCardObtained(*card); });
    card->shrinkTarget();
    SoulGroup::ofRoom().obtain(card, true);
    walk(relics, [](AbstractRelic& relic) { relic.reactToDeckChanged(); });
}

ShowCardAndObtainEffect::ShowCardAndObtainEffect(Ref<AbstractCard> card, float x, float y, bool spreadInSlots)
    : ObtainCardEffect(card, secondsToRead(2)) {
    UnlockTracker::noteCardSeen(card->cardId);
    growAt(x, y);
    if (spreadInSlots) takePlace(countShown<ShowCardAndObtainEffect>());
    poofAt(*card);
}

FastCardObtainEffect::FastCardObtainEffect(Ref<AbstractCard> card, float x, float y)
    : ObtainCardEffect(card, 0.01f) {
    card->currentX = x;
    card->currentY = y;
    sound("CARD_SELECT");
}

ZezarovovedoviEffect::ZezarovovedoviEffect(Ref<AbstractCard> card, float x, float y)
    : CardEffect(card, secondsToRead(1.5f)) {
    growAt(x, y);
    takePlace(countShown<ZezarovovedoviEffect>());
    sound("CARD_SELECT");
    AbstractDungeon::player->masterDeck.putOnTop(card);
}

void ZezarovovedoviEffect::advance() {
    if (delay > 0) {
        delay -= frameTime();
        return;
    }
    card->currentX += scaled(around(10));
    card->currentY += scaled(around(10));
    CardEffect::advance();
}

void ZezarovovedoviEffect::render(SpriteBatch& batch) {
    if (delay <= 0) CardEffect::render(batch);
}

void ZezarovovedoviEffect::finish() {
    card->shrinkTarget();
    SoulGroup::ofRoom().obtain(card, false);
}

// ---- only looked at

ShowCardBrieflyEffect::ShowCardBrieflyEffect(Ref<AbstractCard> card, float x, float y)
    : CardEffect(card, 2.5f) {
    growAt(onScreenX(0.5f), onScreenY(0.5f));
    growTowards(x, y);
}

ShowCardBrieflyEffect::ShowCardBrieflyEffect(Ref<AbstractCard> card)
    : ShowCardBrieflyEffect(card, onScreenX(0.5f), onScreenY(0.5f)) {
    takePlace(countShown<ShowCardBrieflyEffect>());
}

void ShowCardBrieflyEffect::advance() {
    card->fadingOut |= duration < 0.6f;
    CardEffect::advance();
}

} // namespace quillmarn
