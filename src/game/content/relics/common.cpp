#include <algorithm>

#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

bool isShop(const AbstractRoom* room) { return room && room->mapSymbol == "$"; }

// More room for potions.
struct PotionBelt final : RelicOf<PotionBelt> {
    static constexpr RelicRow row{
        .id = "Potion Belt", .image = "potion_belt.png", .tier = COMMON, .sound = FLAT, .lastFloor = 48};
    void reactToAcquired() override { player()->setPotionSlots(player()->potionSlots() + 2); }
};

// Elites start hurt.
struct PreservedInsect final : RelicOf<PreservedInsect> {
    static constexpr RelicRow row{.id = "PreservedInsect",
                                  .image = "insect.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {25},
                                  .lastFloor = 52};
    void reactToCombatStart() override {
        if (!AbstractDungeon::roomOfCurrentNode()->countsAsElite) return;
        startLongGlow();
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters) {
            monster->currentHp = std::min(monster->currentHp, monster->maxHp * (100 - row.numbers[0]) / 100);
            monster->refreshHealthBarTarget();
        }
        showAboveFirst();
    }
};

// Strength while the player has no more than half of the HP.
struct RedSkull final : RelicOf<RedSkull> {
    static constexpr RelicRow row{
        .id = "Red Skull", .image = "red_skull.png", .tier = COMMON, .sound = FLAT, .numbers = {3}};

    void reactToCombatStart() override {
        isActive = false;
        queueLast<WakeIfBloodied>(this);
    }
    void reactToHealthLow() override {
        startLongGlow();
        pulsing = true;
        if (isActive || !AbstractDungeon::inCombat()) return;
        gainFirst<StrengthPower>(row.numbers[0]);
        showAboveFirst();
        isActive = true;
    }
    void reactToHealthRestored() override {
        if (isActive && AbstractDungeon::inCombat()) gainFirst<StrengthPower>(-row.numbers[0]);
        reactToCombatWon();
    }
    void reactToCombatWon() override { pulsing = isActive = false; }

private:
    // Other relics may heal first.
    struct WakeIfBloodied final : CallAction {
        explicit WakeIfBloodied(Ref<RedSkull> skull)
            : CallAction([skull] {
                  if (player()->bloodied) skull->reactToHealthLow();
              }) {}
    };
    bool isActive = false;
};

// Resting heals more. The rest site asks for it.
struct RegalPillow final : RelicOf<RegalPillow> {
    static constexpr RelicRow row{.id = "Zorav Odeziv",
                                  .image = "regal_pillow.png",
                                  .tier = COMMON,
                                  .sound = MAGICAL,
                                  .numbers = {15},
                                  .lastFloor = 48};
};

// Taking cards out always costs the same. The shop asks for it.
struct SmilingMask final : RelicOf<SmilingMask> {
    static constexpr RelicRow row{.id = "Smiling Mask",
                                  .image = "merchantMask.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {50},
                                  .lastFloor = 48};
    void reactToRoomEntered(AbstractRoom& room) override {
        pulsing = isShop(&room);
        if (pulsing) startLongGlow();
    }
    bool canAppearNow() const override {
        return AbstractRelic::canAppearNow() && !isShop(AbstractDungeon::roomOfCurrentNode());
    }
};

// Poison is stronger. Whatever applies it asks for the relic.
struct SneckoSkull final : RelicOf<SneckoSkull> {
    static constexpr RelicRow row{
        .id = "Snake Skull", .image = "snakeSkull.png", .tier = COMMON, .sound = FLAT, .numbers = {1}};
};

// Raise the maximum HP.
struct Strawberry final : RelicOf<Strawberry> {
    static constexpr RelicRow row{
        .id = "Strawberry", .image = "strawberry.png", .tier = COMMON, .sound = FLAT, .numbers = {7}};
    void reactToAcquired() override { player()->raiseMaxHp(row.numbers[0]); }
};

// Heal with every potion.
struct ToyOrnithopter final : RelicOf<ToyOrnithopter> {
    static constexpr RelicRow row{
        .id = "Toy Ornithopter", .image = "ornithopter.png", .tier = COMMON, .sound = FLAT, .numbers = {5}};
    void reactToPotionUsed() override {
        startLongGlow();
        if (!AbstractDungeon::inCombat()) return player()->restoreHp(row.numbers[0]);
        showAboveLast();
        queueLast<HealAction>(player(), player(), row.numbers[0]);
    }
};

// Start each fight with Strength.
struct Vajra final : RelicOf<Vajra> {
    static constexpr RelicRow row{.id = "Vajra", .image = "vajra.png", .tier = COMMON, .numbers = {1}};
    void reactToCombatStart() override {
        startLongGlow();
        gainFirst<StrengthPower>(row.numbers[0]);
        showAboveFirst();
    }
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

RelicList commonRelics() {
    return oneOfEachRelic<PotionBelt, PreservedInsect, RedSkull, RegalPillow, SmilingMask, SneckoSkull,
                          Strawberry, ToyOrnithopter, Vajra, WarPaint, Whetstone>();
}

} // namespace quillmarn
