#include "game/run/actions/common/MakeCardActions.h"

#include <algorithm>

#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/actions/player.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

float makingTime() { return Settings::fastMode ? 0.25f : 0.5f; }

// In place of a position: the effect chooses by itself where it shows the card.
constexpr int OWN = 100;
using Places = std::initializer_list<int>;
// Where up to three made cards are shown, in half card widths to the right of mid-screen. Indexed by how many
// are made, then by how many of them go into the hand, or onto the discard pile.
constexpr Places IN_HAND[4][4] = {
    {},
    {{}, {-2}},
    {{}, {-1}, {2, -2}},
    {{}, {-2}, {2, -2}, {OWN, OWN, OWN}},
};
constexpr Places IN_DISCARD[4][4] = {
    {},
    {{}, {2}},
    {{}, {-1}, {-1, 1}},
    {{}, {2}, {0, 2}, {0, -2, 2}},
};

template <class Effect, class Copy> void showAt(int place, const Copy& copy) {
    if (place == OWN) return show<Effect>(copy());
    const float gap = 25 * Settings::scale * float((place > 0) - (place < 0));
    show<Effect>(copy(), onScreenX(0.5f) + gap + float(place) * AbstractCard::CARD_WIDTH() / 2,
                 onScreenY(0.5f));
}

template <class Effect, class Copy> void showAnywhere(int count, const Copy& copy) {
    for (; count > 0; --count) {
        const Ref<AbstractCard> card = copy();
        const float x = MathUtils::randomFloatBetween(onScreenX(0.2f), onScreenX(0.8f));
        const float y = MathUtils::randomFloatBetween(onScreenY(0.3f), onScreenY(0.7f));
        show<Effect>(card, x, y);
    }
}

} // namespace

bool isMadeUpgraded(const AbstractCard& card) {
    return card.type != CardType::STATUS && card.type != CardType::CURSE && AbstractDungeon::inCombat() &&
           player().holds<MasterRealityPower>();
}

Ref<AbstractCard> makeCard(const AbstractCard& pattern, bool sameUuid) {
    Ref<AbstractCard> card = sameUuid ? pattern.copySameInstance() : pattern.copyWithStats();
    if (isMadeUpgraded(*card)) card->applyUpgrade();
    return card;
}

// ---- into the hand

MakeTempCardInHandAction::MakeTempCardInHandAction(Ref<AbstractCard> card, int amount,
                                                   bool isOtherCardInCenter, bool sameUuid)
    : AbstractGameAction(ActionType::CARD_MANIPULATION, 0, nullptr, nullptr, amount), cardToMake(card),
      isOtherCardInCenter(isOtherCardInCenter), sameUuid(sameUuid) {
    UnlockTracker::noteCardSeen(card->cardId);
}

MakeTempCardInHandAction::MakeTempCardInHandAction(Ref<AbstractCard> card, bool isOtherCardInCenter,
                                                   bool sameUuid)
    : MakeTempCardInHandAction(card, 1, isOtherCardInCenter, sameUuid) {}

void MakeTempCardInHandAction::act() {
    if (amount <= 0) return;
    const int inHand = std::clamp(player().roomInHand(), 0, amount), inDiscard = amount - inHand;
    if (inDiscard > 0) player().showHandFullThought();

    const auto copy = [this] { return makeCard(*cardToMake, sameUuid); };
    if (amount > 3) {
        showAnywhere<ShowCardAndAddToHandEffect>(inHand, copy);
        showAnywhere<ShowCardAndAddToDiscardEffect>(inDiscard, copy);
    } else {
        for (const int place : IN_HAND[amount][inHand])
            showAt<ShowCardAndAddToHandEffect>(amount == 1 && !isOtherCardInCenter ? OWN : place, copy);
        for (const int place : IN_DISCARD[amount][inDiscard])
            showAt<ShowCardAndAddToDiscardEffect>(place, copy);
    }
    queueFirst<WaitAction>(0.8f);
}

// ---- into the piles

MakeTempCardInDiscardAction::MakeTempCardInDiscardAction(Ref<AbstractCard> card, int count)
    : CallAction(ActionType::CARD_MANIPULATION, makingTime(), [card, count] {
          for (int i = 0; i < count; ++i) show<ShowCardAndAddToDiscardEffect>(makeCard(*card));
      }) {
    UnlockTracker::noteCardSeen(card->cardId);
}

MakeTempCardInDiscardAction::MakeTempCardInDiscardAction(Ref<AbstractCard> card, bool sameUuid)
    : CallAction(ActionType::CARD_MANIPULATION, makingTime(),
                 [card, sameUuid] { show<ShowCardAndAddToDiscardEffect>(makeCard(*card, sameUuid)); }) {
    UnlockTracker::noteCardSeen(card->cardId);
}

MakeTempCardInDrawPileAction::MakeTempCardInDrawPileAction(Ref<AbstractCard> card, int amount,
                                                           bool randomSpot, bool autoPosition, bool toBottom)
    : MakeTempCardInDrawPileAction(card, amount, randomSpot, autoPosition, toBottom, onScreenX(0.5f),
                                   onScreenY(0.5f)) {}

MakeTempCardInDrawPileAction::MakeTempCardInDrawPileAction(Ref<AbstractCard> card, int amount,
                                                           bool randomSpot, bool autoPosition, bool toBottom,
                                                           float x, float y)
    : CallAction(ActionType::CARD_MANIPULATION, makingTime(), [=] {
          for (int i = 0; i < amount; ++i) {
              const Ref<AbstractCard> copy = makeCard(*card);
              if (amount > 5)
                  show<ShowCardAndAddToDrawPileEffect>(copy, randomSpot, toBottom);
              else
                  show<ShowCardAndAddToDrawPileEffect>(copy, x, y, randomSpot, autoPosition, toBottom);
          }
      }) {
    UnlockTracker::noteCardSeen(card->cardId);
}

MakeTempCardAtBottomOfDeckAction::MakeTempCardAtBottomOfDeckAction(int amount)
    : CallAction(ActionType::CARD_MANIPULATION, makingTime(), [amount] {
          for (int i = 0; i < amount; ++i) {
              const AbstractCard* const drawn = AbstractDungeon::randomCombatCard();
              if (!drawn) return;
              UnlockTracker::noteCardSeen(drawn->cardId);
              player().drawPile.putAtBottom(makeCard(*drawn));
          }
      }) {}

MakeTempCardInDiscardAndDeckAction::MakeTempCardInDiscardAndDeckAction(Ref<AbstractCard> card)
    : CallAction(ActionType::CARD_MANIPULATION, makingTime(), [card] {
          const float shift = AbstractCard::CARD_WIDTH() / 2 + 10 * Settings::xScale;
          show<ShowCardAndAddToDrawPileEffect>(makeCard(*card), onScreenX(0.5f) - shift, onScreenY(0.5f),
                                               true);
          const Ref<AbstractCard> discarded = makeCard(*card);
          show<ShowCardAndAddToDiscardEffect>(discarded);
          discarded->currentX = discarded->targetX = onScreenX(0.5f) + shift;
      }) {
    UnlockTracker::noteCardSeen(card->cardId);
}

} // namespace quillmarn
