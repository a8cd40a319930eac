// Relics that act when they are taken, or when a card joins the deck.
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// ---- for the player

struct PotionBelt final : RelicOf<PotionBelt> {
    static constexpr RelicRow row{
        .id = "Potion Belt", .image = "potion_belt.png", .tier = COMMON, .sound = FLAT, .lastFloor = 48};
    void reactToAcquired() override { player()->setPotionSlots(player()->potionSlots() + 2); }
};

// Potions are twice as strong. AbstractPotion checks for the relic.
struct SacredBark final : RelicOf<SacredBark> {
    static constexpr RelicRow row{.id = "SacredBark", .image = "bark.png", .tier = BOSS, .sound = MAGICAL};
    void reactToAcquired() override {
        for (const auto& potion : player()->potions) potion->prepareDescription();
    }
};

struct RaisesMaxHp : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToAcquired() override { player()->raiseMaxHp(number()); }
};

struct Strawberry final : RelicOf<Strawberry, RaisesMaxHp> {
    static constexpr RelicRow row{
        .id = "Strawberry", .image = "strawberry.png", .tier = COMMON, .sound = FLAT, .numbers = {7}};
};

struct Pear final : RelicOf<Pear, RaisesMaxHp> {
    static constexpr RelicRow row{
        .id = "Pear", .image = "pear.png", .tier = UNCOMMON, .sound = FLAT, .numbers = {10}};
};

struct Mango final : RelicOf<Mango, RaisesMaxHp> {
    static constexpr RelicRow row{
        .id = "Mango", .image = "mango.png", .tier = RARE, .sound = FLAT, .numbers = {14}};
};

struct Waffle final : RelicOf<Waffle> {
    static constexpr RelicRow row{
        .id = "Quibb's Waffle", .image = "waffle.png", .tier = SHOP, .sound = FLAT, .numbers = {7}};
    void reactToAcquired() override {
        player()->raiseMaxHp(number());
        player()->restoreHp(player()->maxHp);
    }
};

struct OldCoin final : RelicOf<OldCoin> {
    static constexpr RelicRow row{
        .id = "Old Coin", .image = "oldCoin.png", .tier = RARE, .numbers = {300}, .lastFloor = 48};
    void reactToAcquired() override {
        Services::sound->play("GOLD_GAIN");
        player()->addGold(number());
    }
    bool canAppearNow() const override { return canAppearOutsideShops(); }
};

// Card rewards may have any colour: rollCardReward checks for the relic. Some cards need an orb slot.
struct PrismaticShard final : RelicOf<PrismaticShard> {
    static constexpr RelicRow row{
        .id = "PrismaticShard", .image = "prism.png", .tier = SHOP, .sound = MAGICAL};
    void reactToAcquired() override {
        if (player()->chosenClass != PlayerClass::DEFECT && player()->masterMaxOrbs == 0)
            player()->masterMaxOrbs = 1;
    }
};

// ---- for the deck

// Upgrades up to `count` random cards of the deck. There is room to show two.
void upgradeRandomCards(size_t count, CardType type = CardType::NONE) {
    CardList cards = AbstractDungeon::player->masterDeck.upgradableCopy().cards;
    if (type != CardType::NONE) std::erase_if(cards, [=](const auto& card) { return card->type != type; });
    AbstractDungeon::miscRng->shuffle(cards, Random::ShuffleSeed::WHOLE);
    if (cards.empty()) return;
    cards.resize(std::min(cards.size(), count));

    const float x = float(Settings::screenWidth) / 2, y = float(Settings::screenHeight) / 2;
    float shift = cards.size() > 1 ? -170 * Settings::scale : 0;
    for (const auto& card : cards) {
        card->applyUpgrade();
        AbstractDungeon::player->refreshBottleDescriptions(*card);
        showTopEffect(make<ShowCardBrieflyEffect>(card->copyWithStats(), x + shift, y));
        shift = -shift;
    }
    showTopEffect(make<UpgradeShineEffect>(x, y));
}

struct WarPaint final : RelicOf<WarPaint> {
    static constexpr RelicRow row{
        .id = "War Paint", .image = "warPaint.png", .tier = COMMON, .sound = SOLID, .numbers = {2}};
    void reactToAcquired() override { upgradeRandomCards(size_t(number()), SKILL); }
};

struct Whetstone final : RelicOf<Whetstone> {
    static constexpr RelicRow row{.id = "Whetstone",
                                  .image = "whetstone.png",
                                  .tier = COMMON,
                                  .sound = SOLID,
                                  .numbers = {2},
                                  .isInEvents = false};
    void reactToAcquired() override { upgradeRandomCards(size_t(number()), ATTACK); }
};

// New cards of a type are upgraded, and are offered that way.
template <CardType TYPE> struct Egg : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToAcquired() override {
        for (const auto& reward : AbstractDungeon::combatRewardScreen->rewards)
            for (const auto& card : reward->cards) reactToCardObtained(*card);
    }
    void adjustCardBeforeObtainShown(AbstractCard& card) override { reactToCardObtained(card); }
    void reactToCardObtained(AbstractCard& card) override {
        if (card.type == TYPE && card.isUpgradable() && !card.upgraded) card.applyUpgrade();
    }
};

struct MoltenEgg2 final : RelicOf<MoltenEgg2, Egg<CardType::ATTACK>> {
    static constexpr RelicRow row{
        .id = "Molten Egg 2", .image = "stoneEgg.png", .tier = UNCOMMON, .sound = SOLID, .lastFloor = 48};
};

struct ToxicEgg2 final : RelicOf<ToxicEgg2, Egg<CardType::SKILL>> {
    static constexpr RelicRow row{
        .id = "Toxic Egg 2", .image = "toxicEgg.png", .tier = UNCOMMON, .sound = SOLID, .lastFloor = 48};
};

struct FrozenEgg2 final : RelicOf<FrozenEgg2, Egg<CardType::POWER>> {
    static constexpr RelicRow row{
        .id = "Frozen Egg 2", .image = "frozenEgg.png", .tier = UNCOMMON, .lastFloor = 48};
};

struct CeramicFish final : RelicOf<CeramicFish> {
    static constexpr RelicRow row{.id = "CeramicFish",
                                  .image = "ceramic_fish.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {9},
                                  .lastFloor = 48};
    void reactToCardObtained(AbstractCard&) override { player()->addGold(number()); }
};

struct DarkstonePeriapt final : RelicOf<DarkstonePeriapt> {
    static constexpr RelicRow row{.id = "Darkstone Periapt",
                                  .image = "darkstone.png",
                                  .tier = UNCOMMON,
                                  .sound = MAGICAL,
                                  .numbers = {6},
                                  .lastFloor = 48};
    void reactToCardObtained(AbstractCard& card) override {
        if (card.color != CardColor::CURSE) return;
        for (int copies = ModHelper::isModActive("Hoarder") ? 3 : 1; copies > 0; --copies)
            player()->raiseMaxHp(number());
    }
};

// Keeps the next curses out of the deck. ObtainCardEffect checks for the relic.
struct Zozedor final : RelicOf<Zozedor, FewUses> {
    static constexpr RelicRow row{.id = "Zozedor",
                                  .image = "zozedor.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .lastFloor = 48,
                                  .counter = 2};
    bool useCharge() override { return useOne(); }
    void assignCounter(int left) override {
        FewUses::assignCounter(left);
        counter = std::max(counter, 0);
    }
};

// ---- with a list of rewards

struct TinyHouse final : RelicOf<TinyHouse> {
    static constexpr RelicRow row{
        .id = "Tiny House", .image = "tinyHouse.png", .tier = BOSS, .sound = FLAT, .numbers = {50, 5}};
    void reactToAcquired() override {
        upgradeRandomCards(1);
        player()->raiseMaxHp(number(1));
        room().addGoldReward(number());
        room().addPotionReward(PotionHelper::randomPotionWith(*AbstractDungeon::miscRng));
        room().addCardReward();
        showRewards(strings.DESCRIPTIONS[1]);
    }
};

struct Orrery final : RelicOf<Orrery> {
    static constexpr RelicRow row{.id = "Orrery", .image = "orrery.png", .tier = SHOP, .numbers = {5}};
    bool canAppearNow() const override { return AbstractDungeon::cardRewardSize() > 0; }
    void reactToAcquired() override {
        for (int i = 0; i < number(); ++i) room().addCardReward();
        showRewards(strings.DESCRIPTIONS[1]);
    }
};

struct Cauldron final : RelicOf<Cauldron> {
    static constexpr RelicRow row{
        .id = "Cauldron", .image = "cauldron.png", .tier = SHOP, .sound = HEAVY, .numbers = {5}};
    void reactToAcquired() override {
        for (int i = 0; i < number(); ++i) room().addPotionReward(PotionHelper::randomPotion());
        showRewards(strings.DESCRIPTIONS[1]);
    }
};

} // namespace

RelicList pickupRelics() {
    return oneOfEachRelic<PotionBelt, SacredBark, Strawberry, Pear, Mango, Waffle, OldCoin, PrismaticShard,
                          WarPaint, Whetstone, MoltenEgg2, ToxicEgg2, FrozenEgg2, CeramicFish,
                          DarkstonePeriapt, Zozedor, TinyHouse, Orrery, Cauldron>();
}

} // namespace quillmarn
