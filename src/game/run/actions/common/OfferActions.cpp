#include "game/run/actions/common/OfferActions.h"

#include <algorithm>
#include <set>

#include "game/base/core/Random.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/actions/common/MakeCardActions.h"
#include "game/run/actions/player.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

OfferCardsAction::OfferCardsAction(const Offer& offer)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, Settings::ACTION_DURATION_FAST), offer(offer) {}

// Counts the different cards that can be offered, so that `act` does not roll in vain for a third one.
size_t OfferCardsAction::countKinds() const {
    std::set<std::string_view> kinds;
    const auto count = [&](const CardGroup& pool) {
        for (const auto& card : pool.cards)
            if (!card->carriesTag(CardTags::HEALING) && card->type == offer.type.value_or(card->type))
                kinds.insert(card->cardId);
    };
    if (offer.isColorless)
        count(Dungeon::srcColorlessCardPool);
    else
        for (const CardGroup* pool :
             {&Dungeon::srcCommonCardPool, &Dungeon::srcUncommonCardPool, &Dungeon::srcRareCardPool})
            count(*pool);
    return kinds.size();
}

const AbstractCard* OfferCardsAction::roll() const {
    if (offer.isColorless) return Dungeon::randomColorlessCombatCard();
    return offer.type ? Dungeon::randomCombatCardOfType(*offer.type) : Dungeon::randomCombatCard();
}

void OfferCardsAction::act() {
    isDone = Dungeon::monstersInRoom()->allNearlyDead();
    if (isDone) return;
    CardList cards;
    const size_t count = std::min<size_t>(countKinds(), 3);
    for (int rollsLeft = 1000; cards.size() < count && rollsLeft > 0; --rollsLeft) {
        const AbstractCard* const card = roll();
        if (!card) continue;
        if (std::ranges::any_of(cards, [&](const auto& offered) { return offered->cardId == card->cardId; }))
            continue;
        cards.push_back(card->freshCopy());
        // What makes a card cheap for this turn is of no use once it ends.
        if (player().endTurnQueued) cards.back()->resetValues();
        if (isMadeUpgraded(*card)) cards.back()->applyUpgrade();
        if (offer.isFree) cards.back()->setTurnCost(0);
    }
    isDone = cards.empty(); // the player could not get out of an empty screen
    if (isDone) return;
    Dungeon::cardRewardScreen->openChoice(
        {.prompt = LocalizedStrings::getUIStrings("CardRewardScreen").TEXT[1],
         .cards = cards,
         .maySkip = offer.maySkip},
        [self = Ref<OfferCardsAction>(this)](const CardList& chosen) {
            if (!chosen.empty()) self->take(*chosen.front());
        });
}

// The copies appear side by side in mid-screen. Those that the hand has no room for are discarded.
static void giveCopies(const AbstractCard& pick, int copies) {
    const int room = player().roomInHand();
    if (copies > room) player().showHandFullThought();
    for (int i = 0; i < copies; ++i) {
        const Ref<AbstractCard> card = pick.copyWithStats();
        card->currentX = -1000 * Settings::xScale;
        const float x = onScreenX(0.5f) + (float(i) - float(copies - 1) / 2) * AbstractCard::CARD_WIDTH();
        if (i < room)
            show<ShowCardAndAddToHandEffect>(card, x, onScreenY(0.5f));
        else
            show<ShowCardAndAddToDiscardEffect>(card, x, onScreenY(0.5f));
    }
}

void ChooseOneColorless::take(const AbstractCard& pick) { giveCopies(pick, 1); }

DiscoveryAction::DiscoveryAction(bool isColorless, int copies)
    : OfferCardsAction({.isColorless = isColorless, .isFree = true}) {
    amount = copies;
}

DiscoveryAction::DiscoveryAction(CardType type, int copies)
    : OfferCardsAction({.type = type, .maySkip = true, .isFree = true}) {
    amount = copies;
}

void DiscoveryAction::take(const AbstractCard& pick) { giveCopies(pick, amount); }

void CodexAction::take(const AbstractCard& pick) {
    show<ShowCardAndAddToDrawPileEffect>(pick.copyWithStats(), onScreenX(0.5f), onScreenY(0.5f), true);
}

const AbstractCard* ForeignInfluenceAction::roll() const {
    using enum CardRarity;
    const int roll = Dungeon::cardRandomRng->random(99);
    return CardLibrary::randomAnyColorOfTypeAndRarity(CardType::ATTACK, roll < 55   ? COMMON
                                                                        : roll < 85 ? UNCOMMON
                                                                                    : RARE);
}

void ForeignInfluenceAction::take(const AbstractCard& pick) { giveCopies(pick, 1); }

} // namespace quillmarn
