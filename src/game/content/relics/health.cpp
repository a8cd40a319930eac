// Relics that have to do with hits, Block and healing.
#include "compat/LogManager.h"
#include "engine/math/MathUtils.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/powers/HealthPowers.h"

namespace quillmarn {

namespace {

// ---- healing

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
        gainFirst<StrengthPower>(number());
        showAboveFirst();
        isActive = true;
        hand().refreshAllValues();
    }
    void reactToHealthRestored() override {
        if (isActive && AbstractDungeon::inCombat()) gainFirst<StrengthPower>(-number());
        reactToCombatWon();
        hand().refreshAllValues();
    }
    void reactToCombatWon() override { pulsing = isActive = false; }

private:
    // Queued, since other relics may heal the player first.
    struct WakeIfBloodied final : CallAction {
        explicit WakeIfBloodied(Ref<RedSkull> skull)
            : CallAction([skull] {
                  if (player()->bloodied) skull->reactToHealthLow();
              }) {}
    };
    bool isActive = false;
};

// Heal with every potion.
struct ToyOrnithopter final : RelicOf<ToyOrnithopter> {
    static constexpr RelicRow row{
        .id = "Toy Ornithopter", .image = "ornithopter.png", .tier = COMMON, .sound = FLAT, .numbers = {5}};
    void reactToPotionUsed() override {
        startLongGlow();
        if (!AbstractDungeon::inCombat() || isFightWon()) return player()->restoreHp(number());
        showAbove();
        heal(number());
    }
};

struct MagicFlower final : RelicOf<MagicFlower> {
    static constexpr RelicRow row{
        .id = "Magic Flower", .image = "magicFlower.png", .tier = RARE, .sound = MAGICAL, .numbers = {50}};
    int adjustHealAmount(int amount) const override {
        if (!AbstractDungeon::inCombat()) return amount;
        return engine::MathUtils::roundFast(float(amount) * (1 + float(number()) / 100));
    }
};

// No healing, and no rescue from death: AbstractPlayer::isSaved checks for the relic.
struct MarkOfTheBloom final : RelicOf<MarkOfTheBloom> {
    static constexpr RelicRow row{
        .id = "Mark of the Bloom", .image = "bloom.png", .tier = SPECIAL, .sound = MAGICAL};
    int adjustHealAmount(int) const override { return 0; }
};

// Heals after a fight that left half of the HP or less, before the other relics do.
struct MeatOnTheBone final : RelicOf<MeatOnTheBone> {
    static constexpr RelicRow row{.id = "Meat on the Bone",
                                  .image = "meat.png",
                                  .tier = UNCOMMON,
                                  .sound = HEAVY,
                                  .numbers = {12},
                                  .lastFloor = 48};
    void fireSpecialTrigger() override {
        if (player()->currentHp <= 0 || player()->currentHp > player()->maxHp / 2) return;
        announceFirst();
        player()->restoreHp(number());
        stopGlowPulse();
    }
    void reactToHealthLow() override { pulseIf(true); }
    void reactToHealthRestored() override { stopGlowPulse(); }
};

// Saves the player from death, once.
struct LizardTail final : RelicOf<LizardTail> {
    static constexpr RelicRow row{
        .id = "Lizard Tail", .image = "lizardTail.png", .tier = RARE, .sound = MAGICAL};
    static constexpr int USED = -2;
    void assignCounter(int value) override {
        if (value != USED) return;
        counter = USED;
        markSpent();
    }
    void fireSpecialTrigger() override {
        announceFirst();
        player()->restoreHp(std::max(player()->maxHp / 2, 1));
        assignCounter(USED);
    }
};

// ---- when the player is hit

struct Torii final : RelicOf<Torii> {
    static constexpr RelicRow row{
        .id = "Torii", .image = "torii.png", .tier = RARE, .sound = HEAVY, .numbers = {5}};
    int adjustIncomingAttack(DamageInfo& info, int damage) override {
        if (!info.isAttack() || damage <= 1 || damage > number()) return damage;
        announce();
        return 1;
    }
};

struct TungstenRod final : RelicOf<TungstenRod> {
    static constexpr RelicRow row{
        .id = "TungstenRod", .image = "tungsten.png", .tier = RARE, .sound = HEAVY, .numbers = {1}};
    int adjustHpLoss(int damage) override {
        if (damage < 1) return damage;
        startLongGlow();
        return damage - number();
    }
};

struct WhenHurtInFight : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToHpLost(int damage) override {
        if (damage > 0 && AbstractDungeon::inCombat()) act();
    }
    virtual void act() = 0;
};

// Draws cards at the first loss of HP in a fight. It pulses until then.
struct CentennialPuzzle final : RelicOf<CentennialPuzzle, WhenHurtInFight> {
    static constexpr RelicRow row{.id = "Centennial Puzzle",
                                  .image = "centennialPuzzle.png",
                                  .tier = COMMON,
                                  .sound = HEAVY,
                                  .numbers = {3}};
    void reactToCombatSetUp() override {
        greyedOut = false;
        startGlowPulse();
    }
    void act() override {
        if (std::exchange(greyedOut, true)) return;
        stopGlowPulse();
        drawCardsFirst(number());
        announceFirst();
    }
    void reactToCombatWon() override { stopGlowPulse(); }
    void reactToRoomEnteredLate(AbstractRoom&) override { greyedOut = false; }
};

struct RunicCube final : RelicOf<RunicCube, WhenHurtInFight> {
    static constexpr RelicRow row{
        .id = "Runic Cube", .image = "runicCube.png", .tier = BOSS, .sound = FLAT, .numbers = {1}};
    void act() override {
        drawCardsFirst(number());
        announceFirst();
    }
};

struct SelfFormingClay final : RelicOf<SelfFormingClay, WhenHurtInFight> {
    static constexpr RelicRow row{
        .id = "Self Forming Clay", .image = "clay.png", .tier = UNCOMMON, .sound = FLAT, .numbers = {3}};
    void act() override {
        startLongGlow();
        gainFirst<NextTurnBlockPower>(number(), name);
    }
};

// ---- when a monster is hit

// Attack damage below 5 that gets through Block becomes 5.
struct Boot final : RelicOf<Boot> {
    static constexpr RelicRow row{
        .id = "Boot", .image = "boot.png", .tier = COMMON, .sound = HEAVY, .numbers = {5}};
    int adjustOutgoingAttack(DamageInfo& info, int damage) override {
        if (!info.isAttack() || damage < 1 || damage >= number()) return damage;
        announce();
        return number();
    }
};

struct HandDrill final : RelicOf<HandDrill> {
    static constexpr RelicRow row{
        .id = "HandDrill", .image = "drill.png", .tier = SHOP, .sound = FLAT, .numbers = {2}};
    void reactToEnemyBlockBroken(AbstractMonster& monster) override {
        startLongGlow();
        showAbove(&monster);
        apply<VulnerablePower>(&monster, number());
    }
};

// Applying Vulnerable applies Weak, too.
struct ChampionsBelt final : RelicOf<ChampionsBelt> {
    static constexpr RelicRow row{
        .id = "Champion Belt", .image = "championBelt.png", .tier = RARE, .sound = FLAT, .numbers = {1}};
    void reactToPowerApplied(AbstractCreature& target) override {
        showAbove();
        apply<WeakPower>(&target, number());
    }
};

struct GremlinHorn final : RelicOf<GremlinHorn> {
    static constexpr RelicRow row{
        .id = "Gremlin Horn", .image = "gremlin_horn.png", .tier = UNCOMMON, .sound = HEAVY};
    void reactToMonsterKilled(AbstractMonster& monster) override {
        if (monster.currentHp != 0 || isFightWon()) return;
        startLongGlow();
        showAbove(&monster);
        gainEnergy(1);
        drawCards(1);
    }
};

// When a poisoned monster dies, a random other one gets its Poison.
struct TheSpecimen final : RelicOf<TheSpecimen> {
    static constexpr RelicRow row{.id = "The Specimen", .image = "the_specimen.png", .tier = RARE};
    void reactToMonsterKilled(AbstractMonster& monster) override {
        const int poison = monster.amountOf<PoisonPower>();
        if (poison <= 0) return;
        if (isFightWon()) return compat::LogManager::obtainLogger().logInfo("no target for the specimen");
        startLongGlow();
        showAbove(&monster);
        queueLast<ApplyPowerToRandomEnemyAction>(player(), make<PoisonPower>(nullptr, poison, player()),
                                                 poison, false, POISON);
    }
};

} // namespace

RelicList healthRelics() {
    return oneOfEachRelic<RedSkull, ToyOrnithopter, MagicFlower, MarkOfTheBloom, MeatOnTheBone, LizardTail,
                          Torii, TungstenRod, CentennialPuzzle, RunicCube, SelfFormingClay, Boot, HandDrill,
                          ChampionsBelt, GremlinHorn, TheSpecimen>();
}

} // namespace quillmarn
