// Relics, blights and the potion belt.
#include <algorithm>

#include "compat/LogManager.h"
#include "game/base/core/Random.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

template <class Thing, class Id>
Thing* findById(const std::vector<Ref<Thing>>& list, Id Thing::*idOf, std::string_view id) {
    const auto place = std::ranges::find_if(list, [&](const auto& thing) { return (*thing).*idOf == id; });
    return place == list.end() ? nullptr : place->get();
}

} // namespace

// ---- relics and blights

AbstractRelic* AbstractPlayer::findRelic(std::string_view id) const {
    return findById(relics, &AbstractRelic::relicId, id);
}
AbstractBlight* AbstractPlayer::findBlight(std::string_view id) const {
    return findById(blights, &AbstractBlight::blightId, id);
}
AbstractPotion* AbstractPlayer::findPotion(std::string_view id) const {
    return findById(potions, &AbstractPotion::potionId, id);
}

std::vector<std::string> AbstractPlayer::listRelicIds() const {
    std::vector<std::string> ids;
    for (const auto& relic : relics) ids.push_back(relic->relicId);
    return ids;
}

int AbstractPlayer::sumOverRelics() const {
    int held = 0, worth = 0;
    for (const auto& relic : relics) {
        if (relic->relicId != "Circlet") continue;
        ++held;
        worth += relic->counter;
    }
    return worth > 0 ? worth : held;
}

bool AbstractPlayer::allRelicsPlaced() const {
    const auto hasArrived = [](const auto& item) { return item->arrived; };
    return std::ranges::all_of(relics, hasArrived) && std::ranges::all_of(blights, hasArrived);
}

bool AbstractPlayer::discardRelicById(std::string_view id) {
    const Ref<AbstractRelic> relic = findRelic(id);
    if (!relic) return false;
    relic->reactToRemoved();
    std::erase(relics, relic);
    for (const auto& potion : potions) potion->prepareDescription(); // the relic may have doubled its effect
    rearrangeRelics();
    return true;
}

void AbstractPlayer::rearrangeRelics() {
    compat::LogManager::obtainLogger().logInfo("Reorganizing relics");
    for (const auto& relic : std::exchange(relics, {}))
        relic->placeInRelicBar(*this, int(relics.size()), false);
    AbstractDungeon::topPanel->layoutRelics();
}

void AbstractPlayer::relicLoopWithArg(SpriteBatch& batch) {
    for (int i = 0; const auto& relic : relics)
        if (i++ / AbstractRelic::relicsPerPage() == AbstractRelic::relicPage) relic->renderHoverTip(batch);
    for (const auto& relic : relics)
        if (relic->hitbox.hovered) relic->queueTipsNearCursor();
}

void AbstractPlayer::blightLoopWithArg(SpriteBatch& batch) {
    for (const auto& blight : blights) blight->renderInTopPanel(batch);
    for (const auto& blight : blights)
        if (blight->hitbox.hovered) blight->renderTip();
}

void AbstractPlayer::refreshBottleDescriptions(const AbstractCard& card) {
    const auto refresh = [this](bool isBottled, std::string_view relicId) {
        AbstractRelic* const relic = isBottled ? findRelic(relicId) : nullptr;
        if (relic) relic->refreshDescription();
    };
    refresh(card.inBottleFlame, "Bottled Flame");
    refresh(card.inBottleLightning, "Bottled Lightning");
    refresh(card.inBottleTornado, "Bottled Tornado");
}

// ---- potions

void AbstractPlayer::setPotionSlots(int count) {
    potions.resize(std::min(potions.size(), size_t(count)));
    while (potionSlots() < count) potions.push_back(make<PotionSlot>(potionSlots()));
}

void AbstractPlayer::putPotionInSlot(int index, Ref<AbstractPotion> potion) {
    if (index < 0 || index >= potionSlots()) return;
    potions[index] = potion ? std::move(potion) : make<PotionSlot>(index);
    potions[index]->assignToSlot(index);
}

bool AbstractPlayer::addPotionToBelt(Ref<AbstractPotion> potion) {
    const auto place = std::ranges::find_if(potions, &AbstractPotion::isPlaceholder);
    if (place == potions.end()) {
        compat::LogManager::obtainLogger().logInfo("NOT ENOUGH POTION SLOTS");
        AbstractDungeon::topPanel->flashPotionBelt();
        return false;
    }
    putPotionInSlot(int(place - potions.begin()), potion);
    potion->flash();
    AbstractPotion::playRandomBottleSound();
    return true;
}

void AbstractPlayer::emptyPotionSlot(const AbstractPotion* potion) {
    const auto place = std::ranges::find(potions, potion, [](const auto& held) { return held.get(); });
    if (place != potions.end()) putPotionInSlot(int(place - potions.begin()), nullptr);
}

AbstractPotion* AbstractPlayer::pickPotionSlot() const {
    std::vector<AbstractPotion*> held;
    for (const auto& potion : potions)
        if (!potion->isPlaceholder()) held.push_back(potion.get());
    if (held.empty()) return nullptr;
    AbstractDungeon::miscRng->shuffle(held, Random::ShuffleSeed::WHOLE);
    return held.front();
}

void AbstractPlayer::repositionPotions() {
    for (int i = 0; i < potionSlots(); ++i) potions[i]->moveToBeltSlot(i);
}

} // namespace quillmarn
