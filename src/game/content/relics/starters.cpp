// The relics with which the characters set out, and those from bosses that take their place.
#include "game/content/cards/colorless/generated.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/orbs/Orbs.h"

namespace quillmarn {

namespace {

struct HealsAfterFights : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToCombatWon() override {
        announceFirst();
        if (player()->currentHp > 0) player()->restoreHp(number());
    }
};

struct BurningBlood final : RelicOf<BurningBlood, HealsAfterFights> {
    static constexpr RelicRow row{.id = "Burning Blood",
                                  .image = "burningBlood.png",
                                  .tier = STARTER,
                                  .sound = MAGICAL,
                                  .numbers = {6}};
};

// Draw more cards in the first turn of a fight.
struct SnakeRing final : RelicOf<SnakeRing> {
    static constexpr RelicRow row{
        .id = "Ring of the Snake", .image = "snake_ring.png", .tier = STARTER, .sound = FLAT, .numbers = {2}};
    void reactToCombatStart() override {
        showAbove();
        drawCards(number());
    }
};

// Start each fight with a Lightning orb.
struct CrackedCore final : RelicOf<CrackedCore> {
    static constexpr RelicRow row{.id = "Cracked Core", .image = "crackedOrb.png", .tier = STARTER};
    void reactToCombatSetUp() override { player()->slotInOrb(make<Lightning>()); }
};

// Start each fight with a Miracle in hand.
struct PureWater final : RelicOf<PureWater> {
    static constexpr RelicRow row{
        .id = "PureWater", .image = "clean_water.png", .tier = STARTER, .sound = MAGICAL};
    void reactToCombatStartBeforeDraw() override {
        showAbove();
        queueLast<MakeTempCardInHandAction>(make<Miracle>(), 1, false);
    }
};

// ---- from bosses, in place of the starters

struct BlackBlood final : RelicOf<BlackBlood, HealsAfterFights> {
    static constexpr RelicRow row{
        .id = "Black Blood", .image = "blackBlood.png", .tier = BOSS, .sound = FLAT, .numbers = {12}};
    bool canAppearNow() const override { return player()->holdsRelic(BurningBlood::row.id); }
};

// Draw one more card each turn.
struct RingOfTheSerpent final : RelicOf<RingOfTheSerpent> {
    static constexpr RelicRow row{.id = "Ring of the Serpent", .image = "serpent_ring.png", .tier = BOSS};
    void reactToAcquired() override { ++player()->masterHandSize; }
    void reactToRemoved() override { --player()->masterHandSize; }
    void reactToTurnStart() override { startLongGlow(); }
    bool canAppearNow() const override { return player()->holdsRelic(SnakeRing::row.id); }
};

// A slot that is free when the turn ends gets Frost.
struct FrozenCore final : RelicOf<FrozenCore> {
    static constexpr RelicRow row{.id = "FrozenCore", .image = "frozenOrb.png", .tier = BOSS};
    void reactToPlayerTurnEnd() override {
        if (!player()->hasEmptyOrbSlot()) return;
        startLongGlow();
        player()->slotInOrb(make<Frost>());
    }
    bool canAppearNow() const override { return player()->holdsRelic(CrackedCore::row.id); }
};

// Start each fight with Miracles in hand.
struct HolyWater final : RelicOf<HolyWater> {
    static constexpr RelicRow row{
        .id = "HolyWater", .image = "holy_water.png", .tier = BOSS, .sound = MAGICAL, .numbers = {3}};
    void reactToCombatStartBeforeDraw() override {
        showAbove();
        queueLast<MakeTempCardInHandAction>(make<Miracle>(), number(), false);
    }
    bool canAppearNow() const override { return player()->holdsRelic(PureWater::row.id); }
};

} // namespace

RelicList starterRelics() {
    return oneOfEachRelic<BurningBlood, SnakeRing, CrackedCore, PureWater, BlackBlood, RingOfTheSerpent,
                          FrozenCore, HolyWater>();
}

} // namespace quillmarn
