// The relics with which the characters set out.
#include "game/content/relics/RelicOf.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/orbs/Orbs.h"

namespace quillmarn {

namespace {

// Heal after each won fight.
struct BurningBlood final : RelicOf<BurningBlood> {
    static constexpr RelicRow row{.id = "Burning Blood",
                                  .image = "burningBlood.png",
                                  .tier = STARTER,
                                  .sound = MAGICAL,
                                  .numbers = {6}};
    void reactToCombatWon() override {
        startLongGlow();
        showAboveFirst();
        if (player()->currentHp > 0) player()->restoreHp(row.numbers[0]);
    }
};

// Draw more cards in the first turn of a fight.
struct SnakeRing final : RelicOf<SnakeRing> {
    static constexpr RelicRow row{
        .id = "Ring of the Snake", .image = "snake_ring.png", .tier = STARTER, .sound = FLAT, .numbers = {2}};
    void reactToCombatStart() override {
        showAbove();
        drawCards(row.numbers[0]);
    }
};

// Start each fight with a Lightning orb.
struct CrackedCore final : RelicOf<CrackedCore> {
    static constexpr RelicRow row{.id = "Cracked Core", .image = "crackedOrb.png", .tier = STARTER};
    void reactToCombatSetUp() override { player()->slotInOrb(make<Lightning>().get()); }
};

// Start each fight with a Miracle in hand.
struct PureWater final : RelicOf<PureWater> {
    static constexpr RelicRow row{
        .id = "PureWater", .image = "clean_water.png", .tier = STARTER, .sound = MAGICAL};
    void reactToCombatStartBeforeDraw() override {
        showAbove();
        queueLast<MakeTempCardInHandAction>(CardLibrary::newCardCopy("Miracle").get(), 1, false);
    }
};

} // namespace

RelicList starterRelics() { return oneOfEachRelic<BurningBlood, SnakeRing, CrackedCore, PureWater>(); }

} // namespace quillmarn
