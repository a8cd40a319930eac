#include "game/run/shop/ShopStock.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "compat/toInt.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/player.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/shop/RemovalCost.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr int MASKED_REMOVAL = 50;
constexpr int MOST_DRAWS = 100; // after so many draws any card will do: a small pool may hold no other

bool isRestocked() { return player().holdsRelic("The Courier"); }

// ---- prices

// The factors of the player's discounts, in the order in which they apply.
std::vector<float> discounts() {
    std::vector<float> factors;
    if (player().holdsRelic("The Courier")) factors.push_back(0.8f);
    if (player().holdsRelic("Membership Card")) factors.push_back(0.5f);
    return factors;
}

void scalePrice(Ware& ware, float factor) { ware.price = MathUtils::roundFast(float(ware.price) * factor); }

template <class Small> Small priced(Small ware, const std::vector<float>& factors = {}) {
    if (!Settings::isDailyRun) scalePrice(ware, Dungeon::merchantRng->random(0.95f, 1.05f));
    for (const float factor : factors) scalePrice(ware, factor);
    return ware;
}

StoreCard pricedCard(const AbstractCard& original, const std::vector<float>& factors = {}) {
    StoreCard ware(original.freshCopy());
    float price =
        Dungeon::merchantRng->random(0.9f, 1.1f) * float(AbstractCard::priceForRarity(original.rarity));
    if (original.color == CardColor::COLORLESS) price *= 1.2f;
    for (const float factor : factors) price *= factor;
    ware.price = compat::toInt(price);
    walk(player().relics, [&](AbstractRelic& relic) { relic.adjustCardBeforeObtainShown(*ware.card); });
    return ware;
}

// ---- draws

const AbstractCard* drawColoredCard(CardType type, bool useRng, const AbstractCard* unlike = nullptr) {
    const AbstractCard* card = nullptr;
    for (int draws = 0; draws < MOST_DRAWS; ++draws) {
        card = Dungeon::getCardFromPool(Dungeon::rollCardRarity(), type, useRng);
        if (card && card->color != CardColor::COLORLESS && card != unlike) break;
    }
    return card;
}

const AbstractCard* drawReplacement(const AbstractCard& bought) {
    if (bought.color != CardColor::COLORLESS) return drawColoredCard(bought.type, false);
    const bool isRare = Dungeon::merchantRng->random() < Dungeon::colorlessRareChance;
    return Dungeon::getColorlessCardFromPool(isRare ? CardRarity::RARE : CardRarity::UNCOMMON);
}

RelicTier rollStockRelicTier() {
    const int roll = Dungeon::merchantRng->random(99);
    compat::LogManager::obtainLogger().logInfo("ROLL " + std::to_string(roll));
    return roll < 48 ? RelicTier::COMMON : roll < 82 ? RelicTier::UNCOMMON : RelicTier::RARE;
}

// The loop ends: each draw takes a relic out of the pools, and empty pools give a Circlet.
Ref<AbstractRelic> drawReplacementRelic() {
    constexpr const char* NEVER[] = {"Old Coin", "Smiling Mask", "MawBank", "The Courier"};
    Ref<AbstractRelic> relic;
    do relic = Dungeon::takeRelicFromEnd(rollStockRelicTier());
    while (std::ranges::count(NEVER, relic->relicId) > 0);
    return relic;
}

void pay(Ware& ware) {
    ware.sold = true;
    player().spendGold(ware.price);
    Services::sound->playWithPitchVariation("SHOP_PURCHASE", 0.1f);
}

void payFor(Ware& ware, const std::string& id) {
    pay(ware);
    ware.hitbox().unhover();
    CurrentRun::metricData->addShopPurchase(id);
}

} // namespace

// ---- stocking

ShopStock::ShopStock() {
    stockCards();
    for (int slot = 0; slot < 3; ++slot) {
        const RelicTier tier = slot < 2 ? rollStockRelicTier() : RelicTier::SHOP;
        relics.push_back(priced(StoreRelic(Dungeon::takeRelicFromEnd(tier))));
    }
    for (int slot = 0; slot < 3; ++slot) potions.push_back(priced(StorePotion(Dungeon::rollPotion())));
    removal.sold = ModHelper::isModActive("Hoarder");

    if (Dungeon::ascensionLevel >= 16) scalePrices(1.1f, false);
    for (const float factor : discounts()) scalePrices(factor, true);
    if (player().holdsRelic("Smiling Mask")) removal.price = MASKED_REMOVAL;
}

void ShopStock::stockCards() {
    using enum CardType;
    std::vector<const AbstractCard*> picks;
    for (const CardType type : {ATTACK, ATTACK, SKILL, SKILL, POWER})
        picks.push_back(drawColoredCard(type, true, picks.empty() ? nullptr : picks.back()));
    for (const CardRarity rarity : {CardRarity::UNCOMMON, CardRarity::RARE})
        picks.push_back(Dungeon::getColorlessCardFromPool(rarity));
    for (const AbstractCard* pick : picks)
        if (pick) cards.push_back(pricedCard(*pick));
    const auto reduced = size_t(Dungeon::merchantRng->random(0, COLORED_CARDS - 1));
    if (reduced < cards.size()) cards[reduced].putOnSale();
}

std::vector<Ware*> ShopStock::wares() {
    std::vector<Ware*> all;
    for (Ware& ware : cards) all.push_back(&ware);
    for (Ware& ware : relics) all.push_back(&ware);
    for (Ware& ware : potions) all.push_back(&ware);
    all.push_back(&removal);
    return all;
}

// Multiplies the present prices. The removal's is computed anew
// from its full price, so only the last discount counts for it.
void ShopStock::scalePrices(float multiplier, bool alsoPurge) {
    if (alsoPurge) removal.price = RemovalCost::purgeCost;
    for (Ware* ware : wares())
        if (ware != &removal || alsoPurge) scalePrice(*ware, multiplier);
    if (player().holdsRelic("Smiling Mask")) removal.price = MASKED_REMOVAL;
}

// ---- selling

ShopStock::Deal ShopStock::buy(Ware& ware) {
    if (ware.sold) return Deal::NONE_YET;
    if (auto* potion = dynamic_cast<StorePotion*>(&ware)) return buyPotion(*potion);
    if (!ware.isAffordable()) return Deal::TOO_DEAR;
    if (&ware == &removal) return buyRemoval();
    if (auto* card = dynamic_cast<StoreCard*>(&ware)) buyCard(*card);
    if (auto* relic = dynamic_cast<StoreRelic*>(&ware)) buyRelic(*relic);
    return Deal::MADE;
}

void ShopStock::buyCard(StoreCard& ware) {
    AbstractCard& card = *ware.card;
    card.renderTip = false;
    card.stopGlow();
    showTopEffect(make<FastCardObtainEffect>(&card, card.currentX, card.currentY));
    payFor(ware, card.idWithUpgradeCount());
    if (!isRestocked()) return;
    if (const AbstractCard* next = drawReplacement(card)) ware = pricedCard(*next, discounts());
}

void ShopStock::buyRelic(StoreRelic& ware) {
    AbstractRelic& relic = *ware.relic;
    payFor(ware, relic.relicId);
    relic.placeInRelicBarReplacing(player(), int(player().relics.size()), true);
    relic.startLongGlow();
    if (relic.relicId == "Membership Card") scalePrices(0.5f, true);
    if (relic.relicId == "Smiling Mask") removal.price = MASKED_REMOVAL;
    for (const StoreCard& other : cards)
        if (!other.sold) relic.adjustCardBeforeObtainShown(*other.card);
    if (isRestocked()) ware = priced(StoreRelic(drawReplacementRelic()), discounts());
}

ShopStock::Deal ShopStock::buyPotion(StorePotion& ware) {
    if (AbstractRelic* const refuser = player().findRelic("Ruzo")) {
        refuser->startLongGlow();
        return Deal::NONE_YET;
    }
    if (!ware.isAffordable()) return Deal::TOO_DEAR;
    if (!player().addPotionToBelt(ware.potion)) return Deal::BELT_FULL;
    payFor(ware, ware.potion->potionId);
    if (isRestocked()) ware = priced(StorePotion(Dungeon::rollPotion()), discounts());
    return Deal::MADE;
}

ShopStock::Deal ShopStock::buyRemoval() {
    const CardGroup removable = CardGroup::copyExcludingBottled(player().masterDeck.removableCopy());
    if (removable.isEmpty()) return Deal::NO_CARD;
    Dungeon::previousScreen = CurrentScreen::SHOP;
    Dungeon::gridSelectScreen->open({.prompt = LocalizedStrings::getTutorialStrings("Shop Tip").TEXT[1],
                                     .cards = removable.cards,
                                     .purpose = CardQuestion::REMOVE,
                                     .canCancel = true},
                                    [this](const CardList& chosen) {
                                        if (!chosen.empty()) payForCardRemoval(*chosen.front());
                                    });
    return Deal::NONE_YET;
}

void ShopStock::payForCardRemoval(AbstractCard& card) {
    pay(removal);
    RemovalCost::purgeCost += RemovalCost::RISE;
    if (AbstractRelic* const mask = player().findRelic("Smiling Mask")) mask->stopGlowPulse();
    CurrentRun::metricData->addPurgedItem(card.idWithUpgradeCount());
    showTopEffect(make<PurgeCardEffect>(&card, onScreenX(0.5f), onScreenY(0.5f)));
    player().masterDeck.takeOut(card);
}

} // namespace quillmarn
