// Relics that act when a fight starts or is won.
#include "game/base/localization/fillIn.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/content/cards/colorless/generated.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/HindrancePowers.h"
#include "game/content/powers/StancePowers.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/actions/common/OfferActions.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

namespace {

// ---- for the player

// Start each fight with Artifact.
struct ClockworkSouvenir final : RelicOf<ClockworkSouvenir> {
    static constexpr RelicRow row{
        .id = "ClockworkSouvenir", .image = "clockwork.png", .tier = SHOP, .sound = HEAVY};
    void reactToCombatStart() override {
        startLongGlow();
        gainFirst<ArtifactPower>(1);
    }
};

// The player talks like a cultist when a fight starts.
struct CultistMask final : RelicOf<CultistMask> {
    static constexpr RelicRow row{.id = "CultistMask", .image = "cultistMask.png", .tier = SPECIAL};
    void reactToCombatStart() override {
        announce();
        sound("VO_CULTIST_1A");
        queueLast<TalkAction>(player(), strings.DESCRIPTIONS[1], 1.f, 2.f);
    }
};

// Start each fight with Focus.
struct DataDisk final : RelicOf<DataDisk> {
    static constexpr RelicRow row{
        .id = "DataDisk", .image = "dataDisk.png", .tier = COMMON, .sound = FLAT, .numbers = {1}};
    void reactToCombatStart() override { announceAndGainFirst<FocusPower>(number()); }
};

// The first loss of HP in each fight does not happen.
struct FossilizedHelix final : RelicOf<FossilizedHelix> {
    static constexpr RelicRow row{
        .id = "FossilizedHelix", .image = "helix.png", .tier = RARE, .sound = HEAVY};
    void reactToCombatStart() override {
        announce();
        gain<BufferPower>(1);
        greyedOut = true;
    }
    void reactToRoomEnteredLate(AbstractRoom&) override { greyedOut = false; }
};

// Raise the maximum HP after each won fight.
struct FaceOfCleric final : RelicOf<FaceOfCleric> {
    static constexpr RelicRow row{.id = "FaceOfCleric", .image = "clericFace.png", .tier = SPECIAL};
    void reactToCombatWon() override {
        startLongGlow();
        player()->raiseMaxHp(1);
    }
};

// Elites start with less HP.
struct PreservedInsect final : RelicOf<PreservedInsect> {
    static constexpr RelicRow row{.id = "PreservedInsect",
                                  .image = "insect.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {25},
                                  .lastFloor = 52};
    void reactToCombatStart() override {
        if (!room().countsAsElite) return;
        startLongGlow();
        for (const auto& monster : monsters()) {
            monster->currentHp = std::min(monster->currentHp, monster->maxHp * (100 - number()) / 100);
            monster->refreshHealthBarTarget();
        }
        showAboveFirst();
    }
};

// Start each fight with Strength.
struct Vajra final : RelicOf<Vajra> {
    static constexpr RelicRow row{.id = "Vajra", .image = "vajra.png", .tier = COMMON, .numbers = {1}};
    void reactToCombatStart() override { announceAndGainFirst<StrengthPower>(number()); }
};

struct Akabeko final : RelicOf<Akabeko> {
    static constexpr RelicRow row{.id = "Akabeko", .image = "akabeko.png", .tier = COMMON, .numbers = {8}};
    void reactToCombatStart() override { announceAndGainFirst<VigorPower>(number()); }
};

struct OddlySmoothStone final : RelicOf<OddlySmoothStone> {
    static constexpr RelicRow row{.id = "Oddly Smooth Stone",
                                  .image = "smooth_stone.png",
                                  .tier = COMMON,
                                  .sound = SOLID,
                                  .numbers = {1}};
    void reactToCombatStart() override { announceAndGainFirst<DexterityPower>(number()); }
};

struct ThreadAndNeedle final : RelicOf<ThreadAndNeedle> {
    static constexpr RelicRow row{
        .id = "Thread and Needle", .image = "threadAndNeedle.png", .tier = RARE, .numbers = {4}};
    void reactToCombatStart() override { announceAndGainFirst<PlatedArmorPower>(number()); }
};

struct Sling final : RelicOf<Sling> {
    static constexpr RelicRow row{.id = "Sling", .image = "sling.png", .tier = SHOP, .numbers = {2}};
    void reactToCombatStart() override {
        if (room().countsAsElite) announceAndGainFirst<StrengthPower>(number());
    }
};

// Strength for the first turn.
struct MutagenicStrength final : RelicOf<MutagenicStrength> {
    static constexpr RelicRow row{
        .id = "MutagenicStrength", .image = "mutagen.png", .tier = SPECIAL, .numbers = {3}};
    void reactToCombatStart() override {
        gainFirst<StrengthPower>(number());
        announceAndGainFirst<LoseStrengthPower>(number());
    }
};

// Strength for each curse in the deck. The counter tells how many there are.
struct DuVuDoll final : RelicOf<DuVuDoll> {
    static constexpr RelicRow row{
        .id = "Du-Vu Doll", .image = "duvuDoll.png", .tier = RARE, .sound = MAGICAL};
    void reactToAcquired() override { reactToDeckChanged(); }
    void reactToDeckChanged() override { assignCounter(deck().filteredCopy(CardType::CURSE).cardCount()); }
    void assignCounter(int curses) override {
        counter = curses;
        refreshDescription();
    }
    std::string composeDescription() const override {
        return fillIn(strings.DESCRIPTIONS[size_t(std::clamp(counter, -1, 1) + 1)], {{"n", counter}});
    }
    void reactToCombatStart() override {
        if (counter > 0) announceAndGainFirst<StrengthPower>(counter);
    }
};

struct BronzeScales final : RelicOf<BronzeScales> {
    static constexpr RelicRow row{
        .id = "Bronze Scales", .image = "bronzeScales.png", .tier = COMMON, .numbers = {3}};
    void reactToCombatStart() override {
        startLongGlow();
        gainFirst<ThornsPower>(number());
    }
};

struct GremlinMask final : RelicOf<GremlinMask> {
    static constexpr RelicRow row{
        .id = "GremlinMask", .image = "gremlinMask.png", .tier = SPECIAL, .numbers = {1}};
    void reactToCombatStart() override {
        announce();
        gain<WeakPower>(number());
    }
};

struct Anchor final : RelicOf<Anchor> {
    static constexpr RelicRow row{
        .id = "Anchor", .image = "anchor.png", .tier = COMMON, .sound = HEAVY, .numbers = {10}};
    void reactToCombatStart() override {
        announce();
        gainBlock(number());
        greyedOut = true;
    }
    void reactToRoomEnteredLate(AbstractRoom&) override { greyedOut = false; }
};

struct BloodVial final : RelicOf<BloodVial> {
    static constexpr RelicRow row{
        .id = "Blood Vial", .image = "blood_vial.png", .tier = COMMON, .numbers = {2}};
    void reactToCombatStart() override {
        announceFirst();
        queueFirst<HealAction>(player(), player(), number(), 0.f);
    }
};

struct Pantograph final : RelicOf<Pantograph> {
    static constexpr RelicRow row{
        .id = "Pantograph", .image = "pantograph.png", .tier = UNCOMMON, .numbers = {25}};
    void reactToCombatStart() override {
        if (!isBossFight()) return;
        queueFirst<HealAction>(player(), player(), number(), 0.f);
        announceFirst();
    }
};

struct TeardropLocket final : RelicOf<TeardropLocket> {
    static constexpr RelicRow row{.id = "TeardropLocket", .image = "tear_drop_locket.png", .tier = UNCOMMON};
    void reactToCombatStart() override {
        queueFirst<ChangeStanceAction>("Calm");
        announceFirst();
    }
};

struct NuclearBattery final : RelicOf<NuclearBattery> {
    static constexpr RelicRow row{
        .id = "Nuclear Battery", .image = "battery.png", .tier = BOSS, .sound = HEAVY};
    void reactToCombatSetUp() override { player()->slotInOrb(make<Plasma>()); }
};

struct SymbioticVirus final : RelicOf<SymbioticVirus> {
    static constexpr RelicRow row{
        .id = "Symbiotic Virus", .image = "virus.png", .tier = UNCOMMON, .sound = MAGICAL};
    void reactToCombatSetUp() override { player()->slotInOrb(make<Dark>()); }
};

// ---- for the first hand

struct BagOfPreparation final : RelicOf<BagOfPreparation> {
    static constexpr RelicRow row{.id = "Bag of Preparation",
                                  .image = "bag_of_prep.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {2}};
    void reactToCombatStart() override {
        announce();
        drawCards(number());
    }
};

// More cards each turn, at random costs.
struct SneckoEye final : RelicOf<SneckoEye> {
    static constexpr RelicRow row{
        .id = "Deriri Ruz", .image = "sneckoEye.png", .tier = BOSS, .sound = FLAT, .numbers = {2}};
    void reactToAcquired() override { player()->masterHandSize += number(); }
    void reactToRemoved() override { player()->masterHandSize -= number(); }
    void reactToCombatSetUp() override {
        startLongGlow();
        gain<ConfusionPower>();
    }
};

struct Enchiridion final : RelicOf<Enchiridion> {
    static constexpr RelicRow row{
        .id = "Enchiridion", .image = "enchiridion.png", .tier = SPECIAL, .sound = FLAT};
    void reactToCombatSetUp() override {
        startLongGlow();
        addRandomFreeCard(POWER);
    }
};

struct NinjaScroll final : RelicOf<NinjaScroll> {
    static constexpr RelicRow row{
        .id = "Ninja Scroll", .image = "ninjaScroll.png", .tier = UNCOMMON, .sound = FLAT, .numbers = {3}};
    void reactToCombatStartBeforeDraw() override {
        showAbove();
        queueLast<MakeTempCardInHandAction>(make<Shiv>(), number(), false);
    }
};

struct Toolbox final : RelicOf<Toolbox> {
    static constexpr RelicRow row{.id = "Toolbox", .image = "toolbox.png", .tier = SHOP, .sound = HEAVY};
    void reactToCombatStartBeforeDraw() override {
        showAbove();
        queueLast<ChooseOneColorless>();
    }
};

// Swap any cards of the first hand.
struct GamblingChip final : RelicOf<GamblingChip> {
    static constexpr RelicRow row{
        .id = "Gambling Chip", .image = "gamblingChip.png", .tier = RARE, .sound = FLAT};
    void reactToCombatStartBeforeDraw() override { offeredThisCombat = false; }
    void reactToTurnStartAfterDraw() override {
        if (std::exchange(offeredThisCombat, true)) return;
        announce();
        queueLast<GamblingChipAction>();
    }

private:
    bool offeredThisCombat = false;
};

// ---- against the monsters

template <class Power> struct HindersAll : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToCombatStart() override {
        startLongGlow();
        for (const auto& monster : monsters()) {
            showAbove(monster.get());
            enqueueLast(applying<Power>(monster.get(), number(), true));
        }
    }
};

struct BagOfMarbles final : RelicOf<BagOfMarbles, HindersAll<VulnerablePower>> {
    static constexpr RelicRow row{
        .id = "Bag of Marbles", .image = "marbles.png", .tier = COMMON, .sound = FLAT, .numbers = {1}};
};

struct RedMask final : RelicOf<RedMask, HindersAll<WeakPower>> {
    static constexpr RelicRow row{
        .id = "Red Mask", .image = "redMask.png", .tier = SPECIAL, .sound = SOLID, .numbers = {1}};
};

struct TwistedFunnel final : RelicOf<TwistedFunnel> {
    static constexpr RelicRow row{
        .id = "TwistedFunnel", .image = "funnel.png", .tier = SHOP, .sound = HEAVY, .numbers = {4}};
    void reactToCombatStart() override {
        startLongGlow();
        for (const auto& monster : livingMonsters()) apply<PoisonPower>(monster.get(), number());
    }
};

// The monsters of the next fights have a single hit point.
struct DozizEzudar final : RelicOf<DozizEzudar, FewUses> {
    static constexpr RelicRow row{
        .id = "DazudIzazader", .image = "lament.png", .tier = SPECIAL, .sound = FLAT, .counter = 3};
    void reactToCombatStart() override {
        if (!useOne()) return;
        for (const auto& monster : monsters()) {
            monster->currentHp = 1;
            monster->refreshHealthBarTarget();
        }
        showAboveFirst();
    }
};

} // namespace

RelicList combatStartRelics() {
    return oneOfEachRelic<ClockworkSouvenir, CultistMask, DataDisk, FossilizedHelix, FaceOfCleric,
                          PreservedInsect, Vajra, Akabeko, OddlySmoothStone, ThreadAndNeedle, Sling,
                          MutagenicStrength, DuVuDoll, BronzeScales, GremlinMask, Anchor, BloodVial,
                          Pantograph, TeardropLocket, NuclearBattery, SymbioticVirus, BagOfPreparation,
                          SneckoEye, Enchiridion, NinjaScroll, Toolbox, GamblingChip, BagOfMarbles, RedMask,
                          TwistedFunnel, DozizEzudar>();
}

} // namespace quillmarn
