#include "game/content/Verbs.h"

namespace quillmarn {

// ---- who is there

const std::vector<Ref<AbstractMonster>>& Verbs::monsters() {
    return AbstractDungeon::monstersInRoom()->monsters;
}

std::vector<Ref<AbstractMonster>> Verbs::livingMonsters() {
    std::vector<Ref<AbstractMonster>> living = monsters();
    std::erase_if(living, [](const auto& monster) { return monster->isGoneFromFight(); });
    return living;
}

AbstractMonster* Verbs::randomMonster() { return AbstractDungeon::monstersInRoom()->randomTarget(); }
bool Verbs::isFightWon() { return AbstractDungeon::monstersInRoom()->allNearlyDead(); }

// ---- the player

void Verbs::gainBlock(int amount) { queueLast<GainBlockAction>(player(), amount); }
void Verbs::gainBlockFirst(int amount) { queueFirst<GainBlockAction>(player(), amount); }
void Verbs::gainEnergy(int amount) { queueLast<GainEnergyAction>(amount); }
void Verbs::gainEnergyFirst(int amount) { queueFirst<GainEnergyAction>(amount); }
void Verbs::heal(int amount) { queueLast<HealAction>(player(), player(), amount); }
void Verbs::healFirst(int amount) { queueFirst<HealAction>(player(), player(), amount); }

void Verbs::loseHp(int amount, AttackEffect effect) {
    queueLast<LoseHPAction>(player(), player(), amount, effect);
}

void Verbs::loseHpFirst(int amount, AttackEffect effect) {
    queueFirst<LoseHPAction>(player(), player(), amount, effect);
}

// ---- cards

static CardList selectFrom(CardList cards, CardType type, bool isOfType) {
    std::erase_if(cards, [=](const auto& card) { return (card->type == type) != isOfType; });
    return cards;
}

CardList Verbs::cardsInHand(CardType type) { return selectFrom(hand().cards, type, true); }
CardList Verbs::cardsInHandBut(CardType type) { return selectFrom(hand().cards, type, false); }

std::array<CardGroup*, 4> Verbs::piles() {
    return {&hand(), &player()->drawPile, &player()->discardPile, &player()->exhaustPile};
}

void Verbs::drawCards(int count) { queueLast<DrawCardAction>(player(), count); }
void Verbs::drawCardsFirst(int count) { queueFirst<DrawCardAction>(player(), count); }
void Verbs::discardCards(int count) { queueLast<DiscardAction>(player(), player(), count, false); }

void Verbs::addToHand(const Ref<AbstractCard>& card, int count) {
    queueLast<MakeTempCardInHandAction>(card, count);
}

Ref<AbstractCard> Verbs::randomCard(CardType type) {
    const AbstractCard* const card = AbstractDungeon::randomCombatCardOfType(type);
    return card ? card->freshCopy() : nullptr;
}

Ref<AbstractCard> Verbs::randomColorlessCard() {
    return AbstractDungeon::randomColorlessCombatCard()->freshCopy();
}

void Verbs::addRandomFreeCard(CardType type) {
    if (const Ref<AbstractCard> card = randomCard(type)) addToHand(freeThisTurn(card));
}

Ref<AbstractCard> Verbs::upgradedIf(bool isUpgraded, Ref<AbstractCard> card) {
    if (isUpgraded) card->applyUpgrade();
    return card;
}

Ref<AbstractCard> Verbs::freeThisTurn(Ref<AbstractCard> card) {
    card->setTurnCost(0);
    return card;
}

// ---- damage

Ref<DamageInfo> Verbs::plainHit(int amount) { return make<DamageInfo>(player(), amount, DamageType::THORNS); }

void Verbs::damageAll(AbstractCreature* source, int amount, AttackEffect effect, bool isFast) {
    queueLast<DamageAllEnemiesAction>(source, DamageInfo::buildDamageMatrix(amount, true), DamageType::THORNS,
                                      effect, isFast);
}

} // namespace quillmarn
