#pragma once
// How a card is written: a row of what is printed on it, and what happens when it is played.
//
//     // Deal damage. Apply Vulnerable.
//     struct Bash final : RedAttack<Bash> {
//         static constexpr auto row =
//             basic("Bash", ENEMY, {.cost = 2, .damage = {8, 10}, .magic = {2, 3}});
//         void play(AbstractMonster* target) {
//             attack(target, BLUNT_HEAVY);
//             apply<VulnerablePower>(target, magicNumber);
//         }
//     };
//
// {8, 10} is 8, and 10 upgraded; the upgrade needs no code, and CardRow.h has what else a row can say. `play`
// leaves its parameter out when the card has no target. A few cards override hooks of AbstractCard besides.
// The id finds the texts in cards.json and the portrait: that of "Body Slam" is body_slam. Each file ends
// with the list of its cards, and CardLibrary.cpp names the lists.
#include "game/run/actions/EnergyActions.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// What cards do, in the words of their texts. All of it is queued, so it happens in this order.
class CardVerbs : public AbstractCard {
protected:
    using AbstractCard::AbstractCard;
    using enum CardTarget;
    using enum CardTags;
    using AttackEffect::BLUNT_LIGHT, AttackEffect::BLUNT_HEAVY, AttackEffect::SLASH_DIAGONAL,
        AttackEffect::SMASH, AttackEffect::SLASH_HEAVY, AttackEffect::SLASH_HORIZONTAL,
        AttackEffect::SLASH_VERTICAL, AttackEffect::FIRE, AttackEffect::POISON, AttackEffect::SHIELD,
        AttackEffect::LIGHTNING;
    static constexpr int X = CardRow::X, UNPLAYABLE = CardRow::UNPLAYABLE;

    // The row of a card, by its rarity.
    template <CardRarity RARITY>
    static constexpr CardRow print(const char* id, CardTarget target, const CardValues& values) {
        return {values, id, RARITY, target};
    }
    static constexpr auto basic = print<CardRarity::BASIC>, common = print<CardRarity::COMMON>,
                          uncommon = print<CardRarity::UNCOMMON>, rare = print<CardRarity::RARE>,
                          special = print<CardRarity::SPECIAL>, curse = print<CardRarity::CURSE>;

    static AbstractPlayer* player() { return AbstractDungeon::player; }

    Ref<DamageInfo> hit() const { return hitFor(damage); }
    Ref<DamageInfo> hitFor(int amount) const { return make<DamageInfo>(player(), amount, damageTypeForTurn); }
    void attack(AbstractMonster* target, AttackEffect effect) { attackFor(damage, target, effect); }
    void attackFor(int amount, AbstractMonster* target, AttackEffect effect) {
        queueLast<DamageAction>(target, hitFor(amount), effect);
    }
    void attackAll(AttackEffect effect = AttackEffect::NONE, bool isFast = false) {
        queueLast<DamageAllEnemiesAction>(player(), multiDamage, damageTypeForTurn, effect, isFast);
    }
    void attackAllFor(int amount, AttackEffect effect) {
        queueLast<DamageAllEnemiesAction>(player(), DamageInfo::buildDamageMatrix(amount, true),
                                          damageTypeForTurn, effect);
    }
    void gainBlock() { gainBlock(block); }
    void gainBlock(int amount) { queueLast<GainBlockAction>(player(), player(), amount); }
    void gainEnergy(int amount) { queueLast<GainEnergyAction>(amount); }
    void spendAllEnergy(std::function<void(int x)> effect) { // of an X card
        queueLast<XCostAction>(this, std::move(effect));
    }
    void loseHp(int amount) { queueLast<LoseHPAction>(player(), player(), amount); }
    void drawCards(int count) { queueLast<DrawCardAction>(player(), count); }

    template <class Power> void apply(AbstractCreature* target, int amount) {
        queueLast<ApplyPowerAction>(target, player(), make<Power>(target, amount), amount);
    }
    template <class Power> void gain(int amount) { apply<Power>(player(), amount); }
    template <class... Powers> void applyToAll(int amount) {
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
            (queueLast<ApplyPowerAction>(monster.get(), player(), make<Powers>(monster.get(), amount), amount,
                                         true),
             ...);
    }

    // For endOfTurnInHand: `play` runs with dontTriggerOnUseCard set, and nobody reacts to it.
    void playItself() {
        AbstractDungeon::actionManager->cardQueue.push_back(CardQueueItem::atEndOfTurn(this));
    }

    static AbstractMonster* randomMonster() { // a living one, by the run's chance
        return AbstractDungeon::monstersInRoom()->randomTarget();
    }

    // A pause, a sound, or an effect that the next action waits for.
    void wait(float seconds) { queueLast<WaitAction>(seconds); }
    void sound(const char* key) { queueLast<SFXAction>(key); }
    template <class Effect, class... Args> void effect(float seconds, Args&&... args) {
        queueLast<VFXAction>(make<Effect>(std::forward<Args>(args)...), seconds);
    }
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
