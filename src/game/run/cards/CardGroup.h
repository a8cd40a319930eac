#pragma once
// A pile of cards: index 0 is the bottom (in the hand: the leftmost), the last one the top.
// Cards are found by identity, never by id, unless the name says so.
// Sources: CardGroup.cpp (queries, picks, sorting), HandLayout.cpp (fan, glow, drawing), CardMoves.cpp.
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardSave.h"

namespace quillmarn {

class CardGroup {
public:
    explicit CardGroup(CardGroupType type);
    CardGroup(const CardGroup& source, CardGroupType type); // copies that keep their instance ids
    ~CardGroup();
    CardGroup(CardGroup&&);
    CardGroup(const CardGroup&) = delete;

    // ---- what is in it
    bool isEmpty() const { return cards.empty(); }
    int cardCount() const { return static_cast<int>(cards.size()); }
    bool holdsCard(const AbstractCard* card) const;
    AbstractCard* findCard(AbstractCard* card) const { return holdsCard(card) ? card : nullptr; }
    AbstractCard* topCard() const { return isEmpty() ? nullptr : cards.back().get(); }
    AbstractCard* bottomCard() const { return isEmpty() ? nullptr : cards.front().get(); }
    std::vector<std::string> idList() const;
    std::vector<std::string> idListWithUpgrades() const;
    std::vector<CardSave> savedForm() const;
    std::string toString() const; // an id on each line
    bool anyCardAffordable() const;
    bool hasUpgradable() const;
    int countIdsHeldFourTimes() const;
    bool hasNoRare() const;
    bool moreThanFourCurses() const;
    bool nonBasicAllDistinct() const;

    // ---- plain changes
    void emptyGroup();
    void putOnTop(Ref<AbstractCard> card);
    void putAtBottom(Ref<AbstractCard> card);
    void putAtRandomSpot(Ref<AbstractCard> card);
    void addClearingHover(Ref<AbstractCard> card);
    void removeTopCard();
    bool removeFirstById(const std::string& id);
    void refreshAllValues();
    void shuffleWithDungeonRng();
    void shuffleWithRng(Random& stream);

    // ---- picks; null when nothing fits
    AbstractCard* randomCardWithRng(Random& stream) const;
    AbstractCard* randomCard(bool useRunStream) const;
    AbstractCard* randomOfRarity(bool useRunStream, CardRarity rarity) const;
    AbstractCard* randomOfRarityWithRng(Random& stream, CardRarity rarity) const;
    AbstractCard* randomOfType(CardType type, bool useRunStream) const;

    // ---- other groups made from it
    CardGroup upgradableCopy() const;
    CardGroup removableCopy() const;
    CardGroup filteredCopy(CardType type) const;
    CardGroup skillsOnly() const { return filteredCopy(CardType::SKILL); }
    CardGroup attacksOnly() const { return filteredCopy(CardType::ATTACK); }
    CardGroup powersOnly() const { return filteredCopy(CardType::POWER); }
    CardGroup sortedByColour() const;
    static CardGroup copyExcludingBottled(const CardGroup& source);

    // Whether `first` belongs before `second`. Cards of which neither does stay in order.
    using Order = std::function<bool(const AbstractCard& first, const AbstractCard& second)>;
    void sortHelper(const Order& precedes, bool ascending);
    void sortByRarity(bool ascending);
    void sortByRarityStatusLast(bool ascending);
    void sortByType(bool ascending);
    void sortByLockedness(bool ascending);
    void sortByName(bool ascending);
    void sortByCost(bool ascending);

    // ---- from pile to pile, with hooks and flights
    void sendToDiscard(Ref<AbstractCard> card);
    void sendAsPower(Ref<AbstractCard> card);
    void sendToExhaust(Ref<AbstractCard> card);
    void sendToHand(Ref<AbstractCard> card, CardGroup& source);
    void sendToHandReset(Ref<AbstractCard> card);
    void sendToDrawPile(Ref<AbstractCard> card, bool randomSpot);
    void sendToDrawPileBottom(Ref<AbstractCard> card);
    void takeOut(AbstractCard& card); // runs the deck hooks when the card leaves the master deck
    void buildDrawPile(const CardGroup& masterDeck);
    void notifyCardPlayed(AbstractCard& played);

    // ---- the hand on the screen, piles in views
    void layoutHand();
    void lowerHand(); // out of sight
    void refreshGlow();
    void stopAllGlow();
    void spreadAroundHovered(AbstractCard* hovered);
    AbstractCard* hoveredCard() const;
    void updateAll();
    void renderAll(SpriteBatch& batch) { renderAllExcept(batch, nullptr); }
    void renderAllExcept(SpriteBatch& batch, const AbstractCard* except);
    void renderMarkingBottles(SpriteBatch& batch) { renderExceptMarkingBottles(batch, nullptr); }
    void renderExceptMarkingBottles(SpriteBatch& batch, const AbstractCard* except);
    // Draws the relic in which the card is bottled.
    static void markBottle(SpriteBatch& batch, const AbstractCard& card);
    void renderHandExcept(SpriteBatch& batch, const AbstractCard* except);
    void renderAllFull(SpriteBatch& batch);
    void renderAllHoverTips(SpriteBatch& batch);

    static float drawPileSpotX();
    static float drawPileSpotY();
    static float discardPileSpotX();
    static float discardPileSpotY() { return 0; }

    std::vector<Ref<AbstractCard>> cards;
    const CardGroupType groupType;

private:
    void detachCard(AbstractCard& card);
    void launch(AbstractCard& card); // detaches the card for a flight
    void removeCard(const AbstractCard& card);
    std::map<std::string, int> countNonBasic() const;
};

} // namespace quillmarn
