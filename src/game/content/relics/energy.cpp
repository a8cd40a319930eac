// Relics that give energy each turn, at a price.
#include "game/base/localization/fillIn.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/ui/campfire/CampfireOptions.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

struct GivesEnergy : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToAcquired() override { ++player()->energy.baseEnergy; }
    void reactToRemoved() override { --player()->energy.baseEnergy; }
};

struct BustedCrown final : RelicOf<BustedCrown, GivesEnergy> {
    static constexpr RelicRow row{.id = "Busted Crown", .image = "crown.png", .tier = BOSS, .numbers = {2}};
    int adjustRewardCardCount(int count) override { return count - number(); }
};

// No resting.
struct CoffeeDripper final : RelicOf<CoffeeDripper, GivesEnergy> {
    static constexpr RelicRow row{.id = "Coffee Dripper", .image = "coffeeDripper.png", .tier = BOSS};
    bool allowsCampfireOption(AbstractCampfireOption& option) override { return !option.is<RestOption>(); }
};

// No smithing.
struct FusionHammer final : RelicOf<FusionHammer, GivesEnergy> {
    static constexpr RelicRow row{
        .id = "Fusion Hammer", .image = "burnHammer.png", .tier = BOSS, .sound = HEAVY};
    bool allowsCampfireOption(AbstractCampfireOption& option) override { return !option.is<SmithOption>(); }
};

struct CursedKey final : RelicOf<CursedKey, GivesEnergy> {
    static constexpr RelicRow row{.id = "Cursed Key", .image = "cursedKey.png", .tier = BOSS};
    void reactToRoomEnteredLate(AbstractRoom& entered) override { pulseIf(entered.is<TreasureRoom>()); }
    void reactToChestOpened(bool bossChest) override {
        if (bossChest) return;
        showTopEffect(make<ShowCardAndObtainEffect>(AbstractDungeon::newRandomCurse(), middleX(), middleY()));
        showAboveFirst();
    }
};

// No gold. AbstractPlayer checks for the relic.
struct Ectoplasm final : RelicOf<Ectoplasm, GivesEnergy> {
    static constexpr RelicRow row{.id = "Ectoplasm", .image = "ectoplasm.png", .tier = BOSS, .sound = FLAT};
    bool canAppearNow() const override { return AbstractDungeon::actNum < 2; }
};

// No intents are shown. AbstractMonster checks for the relic.
struct RunicDome final : RelicOf<RunicDome, GivesEnergy> {
    static constexpr RelicRow row{.id = "Veraz Idur", .image = "runicDome.png", .tier = BOSS, .sound = HEAVY};
};

// No potions. Whatever gives potions checks for the relic.
struct Ruzo final : RelicOf<Ruzo, GivesEnergy> {
    static constexpr RelicRow row{.id = "Ruzo", .image = "ruzo.png", .tier = BOSS, .sound = FLAT};
};

struct MarkOfPain final : RelicOf<MarkOfPain, GivesEnergy> {
    static constexpr RelicRow row{
        .id = "Mark of Pain", .image = "mark_of_pain.png", .tier = BOSS, .sound = MAGICAL, .numbers = {2}};
    void reactToCombatStart() override {
        announce();
        shuffleIntoDrawPile(CardLibrary::newCardCopy("Wound"), number());
    }
};

// All monsters are stronger, also those that join the fight later.
struct PhilosopherStone final : RelicOf<PhilosopherStone, GivesEnergy> {
    static constexpr RelicRow row{
        .id = "Philosopher's Stone", .image = "philosopherStone.png", .tier = BOSS, .numbers = {1}};
    void reactToCombatStart() override {
        for (const auto& monster : monsters()) {
            showAboveFirst(monster.get());
            strengthen(*monster);
        }
        AbstractDungeon::refreshOrbsAndMonsters();
    }
    void reactToMonsterSpawned(AbstractMonster& monster) override {
        strengthen(monster);
        AbstractDungeon::refreshOrbsAndMonsters();
    }

private:
    void strengthen(AbstractMonster& monster) {
        monster.addPowerInstance(make<StrengthPower>(&monster, number()));
    }
};

// Only so many cards a turn.
struct VelvetChoker final : RelicOf<VelvetChoker, GivesEnergy> {
    static constexpr RelicRow row{
        .id = "Velvet Choker", .image = "redChoker.png", .tier = BOSS, .sound = FLAT, .numbers = {6}};
    void reactToCombatStart() override { counter = 0; }
    void reactToTurnStart() override { counter = 0; }
    void reactToCombatWon() override { counter = -1; }
    void reactToCardPlayStarted(AbstractCard&, AbstractMonster*) override {
        if (counter < number() && ++counter == number()) startLongGlow();
    }
    bool allowsCardPlay(AbstractCard& card) override {
        if (counter < number()) return true;
        card.unplayableReason = fillIn(strings.DESCRIPTIONS[1], {{"n", number()}});
        return false;
    }
};

// Gives energy only against elites and bosses. It pulses meanwhile.
struct SlaversCollar final : RelicOf<SlaversCollar> {
    static constexpr RelicRow row{.id = "SlaversCollar", .image = "collar.png", .tier = BOSS, .sound = FLAT};
    void prepareEnergyForCombat() override {
        if (pulsing || !(room().countsAsElite || isBossFight())) return;
        pulseIf(true);
        ++player()->energy.baseEnergy;
    }
    void reactToCombatWon() override {
        if (std::exchange(pulsing, false)) --player()->energy.baseEnergy;
    }
};

} // namespace

RelicList energyRelics() {
    return oneOfEachRelic<BustedCrown, CoffeeDripper, FusionHammer, CursedKey, Ectoplasm, RunicDome, Ruzo,
                          MarkOfPain, PhilosopherStone, VelvetChoker, SlaversCollar>();
}

} // namespace quillmarn
