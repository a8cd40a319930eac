// Relics for the time between fights: shops, chests, rewards and the map.
#include "game/base/core/Random.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"

namespace quillmarn {

namespace {

// ---- shops and gold

// Changes the prices of the shop, which checks for the relic.
struct ChangesPrices : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToRoomEntered(AbstractRoom& entered) override { pulseIf(entered.is<ShopRoom>()); }
};

struct MembershipCard final : RelicOf<MembershipCard, ChangesPrices> {
    static constexpr RelicRow row{.id = "Membership Card",
                                  .image = "membershipCard.png",
                                  .tier = SHOP,
                                  .sound = MAGICAL,
                                  .numbers = {50}};
};

struct Courier final : RelicOf<Courier, ChangesPrices> {
    static constexpr RelicRow row{.id = "The Courier",
                                  .image = "courier.png",
                                  .tier = UNCOMMON,
                                  .sound = FLAT,
                                  .numbers = {20},
                                  .lastFloor = 48};
    bool canAppearNow() const override { return canAppearOutsideShops(); }
};

struct SmilingMask final : RelicOf<SmilingMask, ChangesPrices> {
    static constexpr RelicRow row{.id = "Smiling Mask",
                                  .image = "merchantMask.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {50},
                                  .lastFloor = 48};
    bool canAppearNow() const override { return canAppearOutsideShops(); }
};

struct MealTicket final : RelicOf<MealTicket> {
    static constexpr RelicRow row{
        .id = "MealTicket", .image = "mealTicket.png", .tier = COMMON, .numbers = {15}, .lastFloor = 48};
    void reactToRoomEnteredLate(AbstractRoom& entered) override {
        if (!entered.is<ShopRoom>()) return;
        announceFirst();
        player()->restoreHp(number());
    }
};

// Gold on every floor, until some is spent at a shop.
struct MawBank final : RelicOf<MawBank> {
    static constexpr RelicRow row{
        .id = "MawBank", .image = "bank.png", .tier = COMMON, .numbers = {12}, .lastFloor = 48};
    static constexpr int BROKEN = -2;
    void reactToRoomEntered(AbstractRoom&) override {
        if (spent) return;
        startLongGlow();
        player()->addGold(number());
    }
    void reactToGoldSpent() override {
        if (spent) return;
        startLongGlow();
        assignCounter(BROKEN);
    }
    void assignCounter(int value) override {
        counter = value;
        if (value == BROKEN) markSpent();
    }
    bool canAppearNow() const override { return canAppearOutsideShops(); }
};

// More gold from rewards. RewardItem checks for the relic.
struct GoldenIdol final : RelicOf<GoldenIdol> {
    static constexpr RelicRow row{.id = "Golden Idol",
                                  .image = "goldenIdolRelic.png",
                                  .tier = SPECIAL,
                                  .sound = HEAVY,
                                  .numbers = {25}};
};

struct BloodyIdol final : RelicOf<BloodyIdol> {
    static constexpr RelicRow row{
        .id = "Bloody Idol", .image = "bloodyChalice.png", .tier = SPECIAL, .sound = HEAVY, .numbers = {5}};
    void reactToGoldGained() override {
        announceFirst();
        player()->restoreHp(number());
    }
};

// ---- chests

struct Matryoshka final : RelicOf<Matryoshka, FewUses> {
    static constexpr RelicRow row{.id = "Matryoshka",
                                  .image = "matryoshka.png",
                                  .tier = UNCOMMON,
                                  .sound = SOLID,
                                  .lastFloor = 40,
                                  .counter = 2};
    void reactToChestOpened(bool bossChest) override {
        if (bossChest || !useOne()) return;
        showAboveFirst();
        room().addRelicReward(AbstractDungeon::relicRng->randomBoolean(0.75f) ? COMMON : UNCOMMON);
    }
};

struct NlothsMask final : RelicOf<NlothsMask, FewUses> {
    static constexpr RelicRow row{
        .id = "NlothsMask", .image = "nloth.png", .tier = SPECIAL, .sound = FLAT, .counter = 1};
    void reactToChestOpenedLate(bool bossChest) override {
        if (!bossChest && useOne()) room().removeFirstRelicReward();
    }
};

// ---- rewards

// A second relic from elites. Their room checks for the relic.
struct BlackStar final : RelicOf<BlackStar> {
    static constexpr RelicRow row{.id = "Black Star", .image = "blackstar.png", .tier = BOSS, .sound = HEAVY};
    void reactToRoomEntered(AbstractRoom& entered) override { pulseIf(entered.is<MonsterRoomElite>()); }
    void reactToCombatWon() override {
        if (!room().is<MonsterRoomElite>()) return;
        startLongGlow();
        stopGlowPulse();
    }
};

struct QuestionCard final : RelicOf<QuestionCard> {
    static constexpr RelicRow row{.id = "Question Card",
                                  .image = "questionCard.png",
                                  .tier = UNCOMMON,
                                  .sound = FLAT,
                                  .numbers = {1},
                                  .lastFloor = 48};
    int adjustRewardCardCount(int count) override { return count + number(); }
};

struct NlothsGift final : RelicOf<NlothsGift> {
    static constexpr RelicRow row{
        .id = "Nloth's Gift", .image = "nlothsGift.png", .tier = SPECIAL, .sound = FLAT, .numbers = {3}};
    int adjustRareCardChance(int chance) override { return chance * number(); }
};

// Maximum HP in place of a card. The choice of cards checks for the relic.
struct SingingBowl final : RelicOf<SingingBowl> {
    static constexpr RelicRow row{.id = "Singing Bowl",
                                  .image = "singingBowl.png",
                                  .tier = UNCOMMON,
                                  .sound = FLAT,
                                  .numbers = {2},
                                  .lastFloor = 48};
    void updateRelic() override {
        AbstractRelic::updateRelic();
        chimeWhenTapped("SINGING_BOWL");
    }
};

// A second choice of cards after plain fights. The list of rewards checks for the relic.
struct PrayerWheel final : RelicOf<PrayerWheel> {
    static constexpr RelicRow row{
        .id = "Prayer Wheel", .image = "prayerWheel.png", .tier = RARE, .lastFloor = 48};
};

// A potion after every fight. The room checks for the relic.
struct WhiteBeast final : RelicOf<WhiteBeast> {
    static constexpr RelicRow row{
        .id = "White Beast Statue", .image = "whiteBeast.png", .tier = UNCOMMON, .sound = SOLID};
};

// One point more in the final score, which checks for the relic.
struct SpiritPoop final : RelicOf<SpiritPoop> {
    static constexpr RelicRow row{
        .id = "Spirit Poop", .image = "spiritPoop.png", .tier = SPECIAL, .sound = MAGICAL};
};

// ---- the map

struct SsserpentHead final : RelicOf<SsserpentHead> {
    static constexpr RelicRow row{
        .id = "SsserpentHead", .image = "serpentHead.png", .tier = SPECIAL, .numbers = {50}};
    void reactToRoomEntered(AbstractRoom& entered) override {
        if (!entered.is<EventRoom>()) return;
        startLongGlow();
        player()->addGold(number());
    }
};

// No plain fights in unknown rooms. EventHelper checks for the relic.
struct JuzuBracelet final : RelicOf<JuzuBracelet> {
    static constexpr RelicRow row{.id = "Juzu Bracelet",
                                  .image = "juzuBracelet.png",
                                  .tier = COMMON,
                                  .sound = MAGICAL,
                                  .lastFloor = 48};
};

// Every fourth unknown room holds a chest. EventHelper does the counting.
struct TinyChest final : RelicOf<TinyChest> {
    static constexpr RelicRow row{.id = "Tiny Chest",
                                  .image = "tinyChest.png",
                                  .tier = COMMON,
                                  .sound = SOLID,
                                  .numbers = {4},
                                  .lastFloor = 35};
    void reactToAcquired() override { counter = 0; }
};

// Flies the player to any room of the next row, a few times. The map counts the flights.
struct WingBoots final : RelicOf<WingBoots, FewUses> {
    static constexpr RelicRow row{.id = "WingedGreaves",
                                  .image = "winged.png",
                                  .tier = RARE,
                                  .sound = FLAT,
                                  .lastFloor = 40,
                                  .counter = 3};
};

} // namespace

RelicList roomRelics() {
    return oneOfEachRelic<MembershipCard, Courier, SmilingMask, MealTicket, MawBank, GoldenIdol, BloodyIdol,
                          Matryoshka, NlothsMask, BlackStar, QuestionCard, NlothsGift, SingingBowl,
                          PrayerWheel, WhiteBeast, SpiritPoop, SsserpentHead, JuzuBracelet, TinyChest,
                          WingBoots>();
}

} // namespace quillmarn
