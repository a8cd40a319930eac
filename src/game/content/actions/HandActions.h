#pragma once
// What several cards, relics and potions do to the hand.
#include "game/content/Verbs.h"

namespace quillmarn {

void upgradeForTheFight(const CardList& cards); // skips what cannot be upgraded; cards in the hand flash
void makeFreeOnce(AbstractCard& card);          // unless it costs nothing or X, or cannot be played
void setCostForTheFight(AbstractCard& card, int cost);

// Draws until the hand holds `handSize` cards.
struct ExpertiseAction final : VerbAction {
    explicit ExpertiseAction(int handSize);
};

// Gives each card in hand that has a cost a random one from 0 to 3.
struct RandomizeHandCostAction final : VerbAction {
    RandomizeHandCostAction();
};

// A hit, then an energy and a card if the target held that debuff.
template <class Debuff> struct PressAdvantageAction final : VerbAction {
    PressAdvantageAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit)
        : VerbAction([=] {
              if (target && target->holds<Debuff>()) {
                  drawCardsFirst(1);
                  gainEnergyFirst(1);
              }
              queueFirst<DamageAction>(target, hit, BLUNT_HEAVY);
          }) {}
};
using DropkickAction = PressAdvantageAction<VulnerablePower>;
using HeelHookAction = PressAdvantageAction<WeakPower>;

} // namespace quillmarn
