#pragma once
// How a card is written: a row of what is printed on it, and what happens when it is played.
//
//     // Deal damage. Apply Weak.
//     struct Clothesline final : RedAttack<Clothesline> {
//         static constexpr auto row =
//             common("Clothesline", ENEMY, {.cost = 2, .damage = {12, 14}, .magic = {2, 3}});
//         void play(AbstractMonster* target) {
//             attack(target, BLUNT_HEAVY);
//             apply<WeakPower>(target, magicNumber);
//         }
//     };
//
// {12, 14} is 12, and 14 upgraded; the upgrade needs no code, and CardRow.h has what else a row can say.
// `play` leaves its parameter out when the card has no target. Verbs.h has most of what a card can do, and
// tells how to write the power or action that only this card uses: above it. A few cards override the hooks
// below, or those of AbstractCard.
//
// The id finds the texts in assets/localization/eng/cards and the portrait: that of "Body Slam" is body_slam.
// Each source ends with the list of its cards and that of its powers.
#include "game/content/Verbs.h"
#include "game/run/actions/EnergyActions.h"
#include "game/run/cards/AbstractCard.h"

namespace quillmarn {

template <CardRarity RARITY>
constexpr CardRow printedAs(const char* id, CardTarget target, const CardValues& values) {
    return {values, id, RARITY, target};
}

// The hooks and verbs that only cards have.
class CardVerbs : public AbstractCard, protected Verbs {
public:
    bool checkUsable(AbstractPlayer* player, AbstractMonster* target) override;
    void computeOutgoingValues() override;
    void computeValuesAgainst(AbstractMonster* target) override;
    void refreshConditionalGlow() override;
    void restoreBaseDescription() override;

protected:
    using AbstractCard::AbstractCard;
    using enum CardTarget;
    using enum CardTags;
    static constexpr int X = CardRow::X, UNPLAYABLE = CardRow::UNPLAYABLE;

    // Each builds the row of a card, of the rarity that it is named after.
    static constexpr auto basic = printedAs<CardRarity::BASIC>, common = printedAs<CardRarity::COMMON>,
                          uncommon = printedAs<CardRarity::UNCOMMON>, rare = printedAs<CardRarity::RARE>,
                          special = printedAs<CardRarity::SPECIAL>, curse = printedAs<CardRarity::CURSE>;

    // ---- hooks
    // Whether the card's own rule lets it be played. If not, the player says its first EXTENDED_DESCRIPTION.
    virtual bool isAllowed() const { return true; }
    virtual bool glowsGold() const { return false; } // whether now is a good moment to play it
    // A card whose numbers depend on the fight overrides whenComputed: it may change them before and after
    // `compute`, or leave `compute` out.
    using Compute = std::function<void()>;
    virtual void whenComputed(const Compute& compute) { compute(); }
    // Until the card leaves the hand, its first EXTENDED_DESCRIPTION follows its text, with the count for
    // "{n}".
    void tell(int count = 0);

    // ---- verbs
    Ref<DamageInfo> hit() const { return hitFor(damage); }
    Ref<DamageInfo> hitFor(int amount) const;
    void attack(AbstractMonster* target, AttackEffect effect) { attackFor(damage, target, effect); }
    void attackFor(int amount, AbstractMonster* target, AttackEffect effect);
    void attackAll(AttackEffect effect = NO_EFFECT, bool isFast = false);
    void attackAllFor(int amount, AttackEffect effect);
    void cleaveAll(); // attackAll, with a sweep
    using Verbs::gainBlock;
    void gainBlock() { gainBlock(block); }
    void spendAllEnergy(std::function<void(int x)> effect, int bonus = 0); // for a card that costs X
    // For endOfTurnInHand: `play` runs with dontTriggerOnUseCard set, and nobody reacts to it.
    void playItself();

private:
    const std::string& printedText() const;

    bool isTelling = false;
};

template <class Card, CardColor COLOR, CardType TYPE> class CardOf : public CardVerbs {
public:
    Ref<AbstractCard> freshCopy() const override { return make<Card>(); }
    void playEffect(AbstractPlayer*, AbstractMonster* target) final {
        auto& card = static_cast<Card&>(*this);
        if constexpr (requires { card.play(target); })
            card.play(target);
        else
            card.play();
        restoreBaseDescription();
    }

protected:
    CardOf() : CardVerbs(Card::row, COLOR, TYPE) {}
};

template <class Card> using RedAttack = CardOf<Card, CardColor::RED, CardType::ATTACK>;
template <class Card> using RedSkill = CardOf<Card, CardColor::RED, CardType::SKILL>;
template <class Card> using RedPower = CardOf<Card, CardColor::RED, CardType::POWER>;
template <class Card> using GreenAttack = CardOf<Card, CardColor::GREEN, CardType::ATTACK>;
template <class Card> using GreenSkill = CardOf<Card, CardColor::GREEN, CardType::SKILL>;
template <class Card> using GreenPower = CardOf<Card, CardColor::GREEN, CardType::POWER>;
template <class Card> using BlueAttack = CardOf<Card, CardColor::BLUE, CardType::ATTACK>;
template <class Card> using BlueSkill = CardOf<Card, CardColor::BLUE, CardType::SKILL>;
template <class Card> using BluePower = CardOf<Card, CardColor::BLUE, CardType::POWER>;
template <class Card> using PurpleAttack = CardOf<Card, CardColor::PURPLE, CardType::ATTACK>;
template <class Card> using PurpleSkill = CardOf<Card, CardColor::PURPLE, CardType::SKILL>;
template <class Card> using PurplePower = CardOf<Card, CardColor::PURPLE, CardType::POWER>;
template <class Card> using ColorlessAttack = CardOf<Card, CardColor::COLORLESS, CardType::ATTACK>;
template <class Card> using ColorlessSkill = CardOf<Card, CardColor::COLORLESS, CardType::SKILL>;
template <class Card> using ColorlessPower = CardOf<Card, CardColor::COLORLESS, CardType::POWER>;

template <class... Cards> CardList oneOfEach() { return {make<Cards>()...}; }

} // namespace quillmarn
