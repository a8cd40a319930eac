// Relics that act when a turn starts or ends, or that count turns.
#include "game/content/powers/StancePowers.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/actions/OrbActions.h"
#include "game/run/actions/common/OfferActions.h"

namespace quillmarn {

namespace {

// ---- each turn

// Each turn gives Strength to the player and to all monsters.
struct Brimstone final : RelicOf<Brimstone> {
    static constexpr RelicRow row{
        .id = "Brimstone", .image = "brimstone.png", .tier = SHOP, .numbers = {2, 1}};
    void reactToTurnStart() override {
        announce();
        gainFirst<StrengthPower>(number());
        for (const auto& monster : monsters())
            queueFirst<ApplyPowerAction>(monster, monster, make<StrengthPower>(monster.get(), number(1)),
                                         number(1));
    }
};

struct Damaru final : RelicOf<Damaru> {
    static constexpr RelicRow row{
        .id = "Damaru", .image = "damaru.png", .tier = COMMON, .sound = SOLID, .numbers = {1}};
    void reactToTurnStart() override {
        announce();
        queueLast<ApplyPowerAction>(player(), nullptr, make<MantraPower>(player(), number()), number());
    }
    void updateRelic() override {
        AbstractRelic::updateRelic();
        chimeWhenTapped("DAMARU");
    }
};

struct MercuryHourglass final : RelicOf<MercuryHourglass> {
    static constexpr RelicRow row{
        .id = "Mercury Hourglass", .image = "hourglass.png", .tier = UNCOMMON, .numbers = {3}};
    void reactToTurnStart() override {
        announce();
        damageAll(nullptr, number(), BLUNT_LIGHT);
    }
};

struct WarpedTongs final : RelicOf<WarpedTongs> {
    static constexpr RelicRow row{.id = "WarpedTongs", .image = "tongs.png", .tier = SPECIAL};
    void reactToTurnStartAfterDraw() override {
        announce();
        queueLast<UpgradeRandomCardAction>();
    }
};

// Block for each card left in the hand.
struct CloakClasp final : RelicOf<CloakClasp> {
    static constexpr RelicRow row{.id = "CloakClasp", .image = "clasp.png", .tier = RARE, .numbers = {1}};
    void reactToPlayerTurnEnd() override {
        if (hand().isEmpty()) return;
        startLongGlow();
        gainBlock(hand().cardCount() * number());
    }
};

// Gives Block when the turn ends without any. It pulses while the player has none.
struct Orichalcum final : RelicOf<Orichalcum> {
    static constexpr RelicRow row{
        .id = "Orichalcum", .image = "orichalcum.png", .tier = COMMON, .sound = HEAVY, .numbers = {6}};
    void reactToTurnStartAfterDraw() override { // by now last turn's Block is gone
        if (player()->block == 0) startGlowPulse();
    }
    void reactToPlayerTurnEnd() override {
        if (player()->block != 0) return;
        stopGlowPulse();
        gainBlockFirst(number());
        announceFirst();
    }
    int adjustBlockGained(float block) override {
        if (block > 0) stopGlowPulse();
        return AbstractRelic::adjustBlockGained(block);
    }
    void reactToCombatWon() override { stopGlowPulse(); }
};

struct NilrysCodex final : RelicOf<NilrysCodex> {
    static constexpr RelicRow row{
        .id = "Nilry's Codex", .image = "codex.png", .tier = SPECIAL, .sound = MAGICAL};
    void reactToPlayerTurnEnd() override {
        showAbove();
        queueLast<CodexAction>();
    }
};

// ---- every few turns, from fight to fight

struct EveryFewTurns : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToAcquired() override { counter = 0; }
    void reactToTurnStart() override {
        if (!countTo(number())) return;
        announce();
        act();
    }
    virtual void act() = 0;
};

struct HappyFlower final : RelicOf<HappyFlower, EveryFewTurns> {
    static constexpr RelicRow row{
        .id = "Happy Flower", .image = "sunflower.png", .tier = COMMON, .sound = SOLID, .numbers = {3}};
    void act() override { gainEnergy(1); }
};

struct IncenseBurner final : RelicOf<IncenseBurner, EveryFewTurns> {
    static constexpr RelicRow row{
        .id = "Incense Burner", .image = "incenseBurner.png", .tier = RARE, .numbers = {6}};
    void act() override {
        queueLast<ApplyPowerAction>(player(), nullptr, make<IntangiblePlayerPower>(player(), 1), 1);
    }
};

struct Inserter final : RelicOf<Inserter, EveryFewTurns> {
    static constexpr RelicRow row{
        .id = "Inserter", .image = "inserter.png", .tier = BOSS, .sound = SOLID, .numbers = {2}};
    void act() override { queueLast<IncreaseMaxOrbAction>(1); }
};

// ---- in one turn of each fight

struct InFirstTurn : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToCombatSetUp() override { isFirstTurn = true; }
    void reactToTurnStart() override {
        if (std::exchange(isFirstTurn, false)) act();
    }
    virtual void act() = 0;

private:
    bool isFirstTurn = true;
};

struct Lantern final : RelicOf<Lantern, InFirstTurn> {
    static constexpr RelicRow row{
        .id = "Lantern", .image = "lantern.png", .tier = COMMON, .sound = SOLID, .numbers = {1}};
    void act() override {
        gainEnergyFirst(number());
        announceFirst();
    }
};

// Energy for the first fight after a rest site.
struct AncientTeaSet final : RelicOf<AncientTeaSet, InFirstTurn> {
    static constexpr RelicRow row{.id = "Ancient Tea Set",
                                  .image = "tea_set.png",
                                  .tier = COMMON,
                                  .sound = SOLID,
                                  .numbers = {2},
                                  .lastFloor = 48};
    static constexpr int CHARGED = -2;
    void reactToRestSiteEntered() override { assignCounter(CHARGED); }
    void assignCounter(int value) override {
        counter = value;
        pulseIf(value == CHARGED);
    }
    void act() override {
        if (counter != CHARGED) return;
        assignCounter(-1);
        gainEnergyFirst(number());
        announceFirst();
    }
};

struct RunicCapacitor final : RelicOf<RunicCapacitor, InFirstTurn> {
    static constexpr RelicRow row{
        .id = "Runic Capacitor", .image = "runicCapacitor.png", .tier = SHOP, .sound = SOLID, .numbers = {3}};
    void act() override {
        announce();
        queueLast<IncreaseMaxOrbAction>(number());
    }
};

// Gives Block in one turn of each fight. Its numbers are the turn and the Block.
struct BlockInOneTurn : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToCombatStart() override {
        counter = 0;
        greyedOut = false;
    }
    void reactToTurnStart() override {
        if (greyedOut || !countTo(number())) return;
        announce();
        gainBlock(number(1));
        counter = -1;
        greyedOut = true;
    }
    void reactToCombatWon() override {
        counter = -1;
        greyedOut = false;
    }
};

struct HornCleat final : RelicOf<HornCleat, BlockInOneTurn> {
    static constexpr RelicRow row{
        .id = "HornCleat", .image = "horn_cleat.png", .tier = UNCOMMON, .sound = HEAVY, .numbers = {2, 14}};
};

struct CaptainsWheel final : RelicOf<CaptainsWheel, BlockInOneTurn> {
    static constexpr RelicRow row{
        .id = "CaptainsWheel", .image = "captain_wheel.png", .tier = RARE, .sound = FLAT, .numbers = {3, 18}};
};

struct StoneCalendar final : RelicOf<StoneCalendar> {
    static constexpr RelicRow row{
        .id = "StoneCalendar", .image = "calendar.png", .tier = RARE, .sound = HEAVY, .numbers = {7, 52}};
    void reactToCombatStart() override { counter = 0; }
    void reactToTurnStart() override {
        if (++counter == number()) startGlowPulse();
    }
    void reactToPlayerTurnEnd() override {
        if (counter != number()) return;
        announce();
        damageAll(nullptr, number(1), BLUNT_HEAVY);
        stopGlowPulse();
        greyedOut = true;
    }
    void reactToCombatWon() override {
        counter = -1;
        stopGlowPulse();
    }
    void reactToRoomEnteredLate(AbstractRoom&) override { greyedOut = false; }
};

// ---- for how the turn before went; they pulse while their condition holds

// Energy after a turn without an attack.
struct ArtOfWar final : RelicOf<ArtOfWar> {
    static constexpr RelicRow row{
        .id = "Art of War", .image = "artOfWar.png", .tier = COMMON, .sound = FLAT, .numbers = {1}};
    void reactToCombatSetUp() override {
        startGlowPulse();
        energyPending = false;
    }
    void reactToTurnStart() override {
        startGlowPulse();
        if (!std::exchange(energyPending, true)) return;
        announce();
        gainEnergy(number());
    }
    void reactToCardUsed(AbstractCard& card, UseCardAction&) override {
        if (card.type == ATTACK) energyPending = pulsing = false;
    }
    void reactToCombatWon() override { stopGlowPulse(); }

private:
    bool energyPending = false;
};

// More cards after a turn in which few were played.
struct Pocketwatch final : RelicOf<Pocketwatch> {
    static constexpr RelicRow row{
        .id = "Pocketwatch", .image = "pocketwatch.png", .tier = RARE, .sound = FLAT, .numbers = {3, 3}};
    void reactToCombatStart() override {
        counter = 0;
        isFirstTurn = true;
    }
    void reactToTurnStartAfterDraw() override {
        if (!std::exchange(isFirstTurn, false) && counter <= number()) drawCards(number(1));
        counter = 0;
        startGlowPulse();
    }
    int cardsDrawnThen() const override { return counter <= number() ? number(1) : 0; }
    void reactToCardPlayStarted(AbstractCard&, AbstractMonster*) override {
        if (++counter > number()) stopGlowPulse();
    }
    void reactToCombatWon() override {
        counter = -1;
        stopGlowPulse();
    }

private:
    bool isFirstTurn = true;
};

// In the turn after a loss of HP, the orbs act once more.
struct EmotionChip final : RelicOf<EmotionChip> {
    static constexpr RelicRow row{.id = "Emotion Chip", .image = "emotionChip.png", .tier = RARE};
    void reactToHpLost(int damage) override {
        if (damage > 0 && AbstractDungeon::inCombat()) pulseIf(true);
    }
    void reactToTurnStart() override {
        if (!std::exchange(pulsing, false)) return;
        startLongGlow();
        queueLast<ImpulseAction>();
    }
    void reactToCombatWon() override { stopGlowPulse(); }
};

} // namespace

RelicList turnRelics() {
    return oneOfEachRelic<Brimstone, Damaru, MercuryHourglass, WarpedTongs, CloakClasp, Orichalcum,
                          NilrysCodex, HappyFlower, IncenseBurner, Inserter, Lantern, AncientTeaSet,
                          RunicCapacitor, HornCleat, CaptainsWheel, StoneCalendar, ArtOfWar, Pocketwatch,
                          EmotionChip>();
}

} // namespace quillmarn
