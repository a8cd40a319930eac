#include "game/content/actions/HandActions.h"

#include "game/base/core/Random.h"

namespace quillmarn {

void upgradeForTheFight(const CardList& cards) {
    for (const auto& card : cards) {
        if (!card->isUpgradable()) continue;
        if (AbstractDungeon::player->hand.holdsCard(card.get())) card->flashSuperGold();
        card->applyUpgrade();
        card->computeOutgoingValues();
    }
}

void makeFreeOnce(AbstractCard& card) { card.freeToPlayOnce |= card.cost > 0; }

void setCostForTheFight(AbstractCard& card, int cost) {
    card.cost = card.costForTurn = cost;
    card.isCostModified = true;
}

ExpertiseAction::ExpertiseAction(int handSize)
    : VerbAction([=] {
          if (hand().cardCount() < handSize) drawCardsFirst(handSize - hand().cardCount());
      }) {}

RandomizeHandCostAction::RandomizeHandCostAction()
    : VerbAction([] {
          for (const auto& card : hand().cards) {
              if (card->cost < 0) continue;
              const int cost = AbstractDungeon::cardRandomRng->random(3);
              if (cost != card->cost) setCostForTheFight(*card, cost);
          }
      }) {}

} // namespace quillmarn
