#pragma once
// What cards, relics, potions and the player's powers do, in the words of their texts.
//
// All of it is queued. A plain verb goes last, so things happen in the order written. One that ends in
// "First" goes ahead of all that waits: of two such steps the later one runs first.
#include <algorithm>
#include <array>

#include "game/content/CommonVerbs.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

struct PoisonPower;

class Verbs : protected CommonVerbs {
protected:
    static constexpr auto ATTACK = CardType::ATTACK, SKILL = CardType::SKILL, POWER = CardType::POWER;

    // ---- who is there
    static CardGroup& hand() { return player()->hand; }
    static const std::vector<Ref<AbstractMonster>>& monsters(); // also those that are dead or have fled
    static std::vector<Ref<AbstractMonster>> livingMonsters();
    static AbstractMonster* randomMonster(); // a living one, drawn from the run's seed; null if there is none
    template <class Power> static bool anyMonsterHolds() {
        return std::ranges::any_of(livingMonsters(),
                                   [](const auto& monster) { return monster->template holds<Power>(); });
    }
    static bool isFightWon(); // also while the last monster is still falling; then the queue is emptied

    // ---- the player
    static void gainBlock(int amount);
    static void gainBlockFirst(int amount);
    static void gainEnergy(int amount);
    static void gainEnergyFirst(int amount);
    static void heal(int amount);
    static void healFirst(int amount);
    static void loseHp(int amount, AttackEffect effect = NO_EFFECT);
    static void loseHpFirst(int amount, AttackEffect effect = NO_EFFECT);

    // ---- cards. Those that are added are copies.
    static CardList cardsInHand(CardType type);
    static CardList cardsInHandBut(CardType type);
    static std::array<CardGroup*, 4> piles(); // hand, draw, discard, exhaust
    static void drawCards(int count);
    static void drawCardsFirst(int count);
    static void discardCards(int count); // of the player's choice
    static void addToHand(const Ref<AbstractCard>& card, int count = 1);
    // New cards from the run's pools, drawn from its seed; none that heals. Null if there is none of a type.
    static Ref<AbstractCard> randomCard(CardType type);
    static Ref<AbstractCard> randomColorlessCard();
    static void addRandomFreeCard(CardType type); // to the hand, free this turn
    static Ref<AbstractCard> upgradedIf(bool isUpgraded, Ref<AbstractCard> card);
    static Ref<AbstractCard> freeThisTurn(Ref<AbstractCard> card);

    // ---- damage that is no attack: nothing but Block changes it
    static Ref<DamageInfo> plainHit(int amount);
    static void damageAll(AbstractCreature* source, int amount, AttackEffect effect, bool isFast = false);

    // ---- powers. `more` is what the power's constructor takes after the amount.
    template <class Power> static void gain(int amount, const auto&... more) {
        queueLast<ApplyPowerAction>(player(), player(), make<Power>(player(), amount, more...), amount);
    }
    template <class Power> static void gain() {
        queueLast<ApplyPowerAction>(player(), player(), make<Power>(player()));
    }
    template <class Power> static void gainOnce() { // for a power without an amount
        if (!player()->holds<Power>()) gain<Power>();
    }
    template <class Power> static void gainFirst(int amount, const auto&... more) {
        queueFirst<ApplyPowerAction>(player(), player(), make<Power>(player(), amount, more...), amount);
    }
    template <class Power>
    static void apply(AbstractCreature* target, int amount, AttackEffect effect = NO_EFFECT) {
        enqueueLast(applying<Power>(target, amount, false, effect));
    }
    template <class Power> static void applyFirst(AbstractCreature* target, int amount) {
        enqueueFirst(applying<Power>(target, amount));
    }
    template <class... Powers> static void applyToAll(int amount) { // with shorter pauses than `apply`
        for (const auto& monster : monsters())
            (enqueueLast(applying<Powers>(monster.get(), amount, true)), ...);
    }
    template <class Power>
    static Ref<ApplyPowerAction> applying(AbstractCreature* target, int amount, bool isFast = false,
                                          AttackEffect effect = NO_EFFECT) {
        Ref<AbstractPower> power;
        if constexpr (std::is_same_v<Power, PoisonPower>)
            power = make<Power>(target, amount, player());
        else
            power = make<Power>(target, amount);
        return make<ApplyPowerAction>(target, player(), std::move(power), amount, isFast, effect);
    }
};

// An action that decides what to do only when its turn in the queue has come. Its parameters are `Ref`s, so
// `[=]` is safe; it never captures `this`.
//
//     // Doubles the player's Strength.
//     struct LimitBreakAction final : VerbAction {
//         LimitBreakAction()
//             : VerbAction([] {
//                   if (const int now = player()->amountOf<StrengthPower>()) gainFirst<StrengthPower>(now);
//               }) {}
//     };
//
// One that must run even after the last monster has fallen is of type DAMAGE:
// VerbAction(ActionType::DAMAGE, seconds, [=] {}).
// One that asks the player for cards derives from a class of actions/ChoiceActions.h.
class VerbAction : public CallAction, protected Verbs {
protected:
    using CallAction::CallAction;
};

// A power that the player holds or gives. If one card or relic alone names it, it stands above that one, and
// in the list of powers at the end of their source.
//
//     // Draws a card for each one that is exhausted.
//     struct DarkEmbracePower final : PlayerPower<DarkEmbracePower> {
//         static constexpr PowerRow row{.id = "Dark Embrace", .icon = "darkembrace"};
//         using PlayerPower::PlayerPower;
//         void whenCardExhausted(AbstractCard&) override {
//             flashIcon();
//             drawCards(amount);
//         }
//     };
template <class Power, class Base = AbstractPower>
struct PlayerPower : PowerOf<Power, Base>, protected Verbs {
    using PowerOf<Power, Base>::PowerOf;

protected:
    using Base::applyFirst, Verbs::applyFirst;
};

} // namespace quillmarn
