// What the deeds of events are made of.
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/player.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

// ---- needs

Need AbstractEvent::gold(int price) {
    return {player().gold >= price, phrase(Phrase::NEEDS_GOLD, {{"n", price}})};
}

Need AbstractEvent::relic(std::string_view id) {
    return {player().holdsRelic(id), phrase(Phrase::NEEDS_RELIC, {{"n", RelicLibrary::relicById(id)->name}})};
}

Need AbstractEvent::removableCard() { return {!removableCards().isEmpty(), phrase(Phrase::NEEDS_REMOVABLE)}; }

Need AbstractEvent::upgradableCard() {
    return {player().masterDeck.hasUpgradable(), phrase(Phrase::NEEDS_UPGRADABLE)};
}

std::string AbstractEvent::lostRelicName(std::string_view id) {
    return FontHelper::colorizeWords(RelicLibrary::relicById(id)->name, 'r');
}

bool AbstractEvent::mayObtainPotions() { return !player().holdsRelic("Ruzo"); }

int AbstractEvent::freePotionSlots() {
    return int(std::ranges::count_if(player().potions, &AbstractPotion::isPlaceholder));
}

// ---- gold and health

AbstractEvent::Gold::operator int() const { return player().goldGainOf(amount); }
AbstractEvent::Healing::operator int() const { return player().healingOf(amount); }
AbstractEvent::MaxHp::operator int() const { return player().maxHpGainOf(amount); }

void AbstractEvent::gainGold(const Gold& gift) {
    show<RainingGoldEffect>(gift.amount);
    gainGoldQuietly(gift);
}

void AbstractEvent::gainGoldQuietly(const Gold& gift) {
    outcome.goldGained += gift.amount;
    player().addGold(gift.amount);
}

void AbstractEvent::loseGold(int amount) {
    outcome.goldLost += std::min(amount, player().gold);
    player().spendGold(amount);
}

void AbstractEvent::heal(const Healing& gift) {
    outcome.healed += gift.amount;
    player().restoreHp(gift.amount);
}

void AbstractEvent::gainMaxHp(const MaxHp& gift) {
    outcome.maxHpGained += gift.amount;
    player().raiseMaxHp(gift.amount);
}

void AbstractEvent::loseMaxHp(int amount) {
    outcome.maxHpLost += amount;
    player().lowerMaxHp(amount);
}

bool AbstractEvent::survivesBurn(int damage) {
    show<FlashAtkImgEffect>(player().hitbox.cX, player().hitbox.cY, AttackEffect::FIRE);
    return survives(damage, DamageType::NORMAL, &player());
}

bool AbstractEvent::survives(int amount, DamageType type, AbstractCreature* source) {
    outcome.damageTaken += amount;
    // A death writes the run's record at once, so the entry has to be there before.
    MetricData::Entries& entries = CurrentRun::metricData->event_choices;
    entries.push_back(outcome.entry(row.id, "Died"));
    player().takeHit(*make<DamageInfo>(source, amount, type));
    if (player().dead) return false;
    entries.pop_back();
    return true;
}

// ---- belongings

void AbstractEvent::obtainCard(std::string_view id, int copies) {
    for (int i = 0; i < copies; ++i) obtainCard(CardLibrary::newCardCopy(id));
}

void AbstractEvent::obtainCard(const Ref<AbstractCard>& card) {
    outcome.cardsObtained.push_back(card->cardId);
    show<ShowCardAndObtainEffect>(card, onScreenX(0.5f), onScreenY(0.5f));
}

void AbstractEvent::obtainRelic(const Ref<AbstractRelic>& relic) {
    obtainRelicAt(relic, onScreenX(0.5f), onScreenY(0.5f));
}

void AbstractEvent::obtainRelicAt(const Ref<AbstractRelic>& relic, float x, float y) {
    outcome.relicsObtained.push_back(relic->relicId);
    room().dropRelicAt(relic, x, y);
}

void AbstractEvent::loseRelic(const std::string& id) {
    outcome.relicsLost.push_back(id);
    player().discardRelicById(id);
}

void AbstractEvent::obtainPotion(Random& stream) {
    if (AbstractRelic* const refuser = player().findRelic("Ruzo")) return refuser->startLongGlow();
    const Ref<AbstractPotion> potion = PotionHelper::randomPotionWith(stream);
    outcome.potionsObtained.push_back(potion->potionId);
    player().addPotionToBelt(potion);
}

void AbstractEvent::showRewards() {
    skipCardReward = true;
    room().phase = RoomPhase::COMPLETE;
    Dungeon::combatRewardScreen->open();
}

// ---- the deck

void AbstractEvent::remove(AbstractCard& card, float across) {
    outcome.cardsRemoved.push_back(card.cardId);
    Services::sound->play("CARD_EXHAUST");
    showTopEffect(make<PurgeCardEffect>(&card, onScreenX(across), onScreenY(0.5f)));
    player().masterDeck.takeOut(card);
}

void AbstractEvent::transform(AbstractCard& card, float across) {
    const Ref<AbstractCard> old = &card;
    player().masterDeck.takeOut(card);
    Dungeon::transformCard(card, false, *Dungeon::miscRng);
    const Ref<AbstractCard> replacement = Dungeon::takeTransformedCard();
    outcome.cardsTransformed.push_back(old->cardId);
    outcome.cardsObtained.push_back(replacement->cardId);
    show<ShowCardAndObtainEffect>(replacement, onScreenX(across), onScreenY(0.5f), false);
}

void AbstractEvent::upgrade(AbstractCard& card, float across, float up) {
    outcome.cardsUpgraded.push_back(card.cardId);
    card.applyUpgrade();
    player().refreshBottleDescriptions(card);
    show<ShowCardBrieflyEffect>(card.copyWithStats(), onScreenX(across), onScreenY(up));
}

void AbstractEvent::upgradeRandomCards(int count, float across) {
    CardList cards = player().masterDeck.upgradableCopy().cards;
    Dungeon::miscRng->shuffle(cards, Random::ShuffleSeed::WHOLE);
    count = std::min(count, int(cards.size()));
    if (count > 0) showTopEffect(make<UpgradeShineEffect>(onScreenX(across), onScreenY(0.5f)));
    for (int i = 0; i < count; ++i) upgrade(*cards[i], across + 0.1f * float(2 * i + 1 - count));
}

void AbstractEvent::pickCards(CardQuestion question, CardAnswer then) {
    Dungeon::gridSelectScreen->open(std::move(question), [then = std::move(then)](const CardList& cards) {
        if (!cards.empty()) then(cards);
    });
}

void AbstractEvent::changeCard(CardQuestion::Purpose change, std::string choice, int closingText, Deed then) {
    const Phrase prompt = change == REMOVE      ? Phrase::PICK_REMOVE
                          : change == TRANSFORM ? Phrase::PICK_TRANSFORM
                                                : Phrase::PICK_UPGRADE;
    const CardGroup cards = change == UPGRADE ? player().masterDeck.upgradableCopy() : removableCards();
    pickCards({.prompt = phrase(prompt), .cards = cards.cards, .purpose = change},
              [=, this](const CardList& chosen) {
                  AbstractCard& card = *chosen.front();
                  if (change == REMOVE) remove(card);
                  if (change == TRANSFORM) transform(card);
                  if (change == UPGRADE) {
                      upgrade(card);
                      showTopEffect(make<UpgradeShineEffect>(onScreenX(0.5f), onScreenY(0.5f)));
                  }
                  if (then) then();
                  recordOutcome(choice);
              });
    offerProceed(text(closingText));
}

// ---- what there is to give

CardGroup AbstractEvent::removableCards() {
    return CardGroup::copyExcludingBottled(player().masterDeck.removableCopy());
}

Ref<AbstractCard> AbstractEvent::randomCard(CardColor color, std::optional<CardRarity> rarity) {
    CardList pool;
    CardLibrary::addCardsToPool(color, pool);
    std::erase_if(pool, [&](const auto& card) { return rarity && card->rarity != *rarity; });
    const Ref<AbstractCard> card = pool.at(Dungeon::miscRng->random(int(pool.size()) - 1))->freshCopy();
    walk(player().relics, [&](AbstractRelic& relic) { relic.adjustCardBeforeObtainShown(*card); });
    return card;
}

Ref<AbstractRelic> AbstractEvent::randomRelic() {
    return Dungeon::takeRelicForEvent(Dungeon::rollRelicTier());
}

Ref<AbstractRelic> AbstractEvent::relicOrCirclet(std::string_view id) {
    return RelicLibrary::relicById(player().holdsRelic(id) ? "Circlet" : id)->createCopy();
}

std::vector<std::string> AbstractEvent::notHeldOf(std::vector<std::string> relicIds) {
    std::erase_if(relicIds, [](const std::string& id) { return player().holdsRelic(id); });
    return relicIds;
}

} // namespace quillmarn
