// Relics that act when they are taken, or when a card joins the deck.
#include "game/base/core/Random.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// More room for potions.
struct PotionBelt final : RelicOf<PotionBelt> {
    static constexpr RelicRow row{
        .id = "Potion Belt", .image = "potion_belt.png", .tier = COMMON, .sound = FLAT, .lastFloor = 48};
    void reactToAcquired() override { player()->setPotionSlots(player()->potionSlots() + 2); }
};

// Raise the maximum HP.
struct Strawberry final : RelicOf<Strawberry> {
    static constexpr RelicRow row{
        .id = "Strawberry", .image = "strawberry.png", .tier = COMMON, .sound = FLAT, .numbers = {7}};
    void reactToAcquired() override { player()->raiseMaxHp(row.numbers[0]); }
};

// Upgrade two cards of a type, whichever they are.
void upgradeRandomCards(CardType type) {
    AbstractPlayer& player = *AbstractDungeon::player;
    std::vector<Ref<AbstractCard>> cards;
    std::ranges::copy_if(player.masterDeck.cards, std::back_inserter(cards),
                         [&](const auto& card) { return card->type == type && card->isUpgradable(); });
    AbstractDungeon::miscRng->shuffle(cards, Random::ShuffleSeed::WHOLE);
    if (cards.empty()) return;
    cards.resize(std::min(cards.size(), size_t(2)));

    const float x = float(Settings::screenWidth) / 2, y = float(Settings::screenHeight) / 2;
    float shift = cards.size() > 1 ? -170 * Settings::scale : 0;
    for (const auto& card : cards) {
        card->applyUpgrade();
        player.refreshBottleDescriptions(*card);
        showTopEffect(make<ShowCardBrieflyEffect>(card->copyWithStats().get(), x + shift, y));
        shift = -shift;
    }
    showTopEffect(make<UpgradeShineEffect>(x, y));
}

struct WarPaint final : RelicOf<WarPaint> {
    static constexpr RelicRow row{
        .id = "War Paint", .image = "warPaint.png", .tier = COMMON, .sound = SOLID, .numbers = {2}};
    void reactToAcquired() override { upgradeRandomCards(CardType::SKILL); }
};

struct Whetstone final : RelicOf<Whetstone> {
    static constexpr RelicRow row{
        .id = "Whetstone", .image = "whetstone.png", .tier = COMMON, .sound = SOLID, .numbers = {2}};
    void reactToAcquired() override { upgradeRandomCards(CardType::ATTACK); }
};

} // namespace

RelicList pickupRelics() { return oneOfEachRelic<PotionBelt, Strawberry, WarPaint, Whetstone>(); }

} // namespace quillmarn
