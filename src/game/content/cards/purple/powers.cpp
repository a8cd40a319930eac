#include "game/content/cards/colorless/generated.h"
#include "game/content/cards/purple/stanceVerbs.h"
#include "game/content/powers/CardEachTurnPower.h"
#include "game/content/powers/StancePowers.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/vfx/LightEffects.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

struct BattleHymnPower final : CardEachTurnPower<BattleHymnPower, Smite> {
    static constexpr PowerRow row{.id = "BattleHymn", .icon = "hymn"};
    using CardEachTurnPower::CardEachTurnPower;
};

// Add a Smite to the hand each turn.
struct BattleHymn final : PurplePower<BattleHymn> {
    static constexpr auto row =
        uncommon("BattleHymn", SELF, {.cost = 1, .magic = 1, .innate = {false, true}, .preview = "Smite"});
    void play() { gain<BattleHymnPower>(magicNumber); }
};

// Gives energy each turn, and more each time: its amount says how much more.
struct DevaPower final : PlayerPower<DevaPower> {
    static constexpr PowerRow row{.id = "DevaForm", .icon = "deva2"};
    using PlayerPower::PlayerPower;
    void refreshDescription() override { describe(0, energyGain); }
    void stackAmount(int added) override {
        ++energyGain;
        PlayerPower::stackAmount(added);
    }
    void whenEnergyRefilled() override {
        flashIcon();
        player()->addEnergyNow(energyGain);
        energyGain += amount;
        refreshDescription();
    }
    int energyGain = 1;
};

// Gain more and more energy each turn.
struct DevaForm final : PurplePower<DevaForm> {
    static constexpr auto row = rare("DevaForm", SELF, {.cost = 3, .magic = 1, .ethereal = {true, false}});
    void play() { gain<DevaPower>(1); }
};

struct DevotionPower final : PlayerPower<DevotionPower> {
    static constexpr PowerRow row{.id = "DevotionPower", .icon = "devotion"};
    using PlayerPower::PlayerPower;
    void whenTurnBeginsAfterDraw() override {
        flashIcon();
        // Mantra becomes Divinity only when it is added to, not when it is new.
        player()->holds<MantraPower>() || amount < 10 ? gain<MantraPower>(amount) : enterStance(DIVINITY);
    }
};

// Gain Mantra each turn.
struct Devotion final : PurplePower<Devotion> {
    static constexpr auto row = rare("Devotion", NONE, {.cost = 1, .magic = {2, 3}});
    void play() {
        queueLast<SFXAction>("HEAL_2", -0.4f, true);
        effect<DevotionEffect>(pace(0, 0.8f));
        gain<DevotionPower>(magicNumber);
    }
};

struct EstablishmentPowerAction final : VerbAction {
    explicit EstablishmentPowerAction(int discount)
        : VerbAction([=] {
              for (const auto& card : hand().cards)
                  if (card->selfRetain || card->retain) card->adjustCost(-discount);
          }) {}
};

struct EstablishmentPower final : PlayerPower<EstablishmentPower> {
    static constexpr PowerRow row{
        .id = "EstablishmentPower", .icon = "establishment", .priority = 25}; // after what retains cards
    using PlayerPower::PlayerPower;
    void whenTurnEnds(bool) override {
        flashIcon();
        queueLast<EstablishmentPowerAction>(amount);
    }
};

// What is retained costs less.
struct Establishment final : PurplePower<Establishment> {
    static constexpr auto row = rare("Establishment", SELF, {.cost = 1, .magic = 1, .innate = {false, true}});
    void play() { gain<EstablishmentPower>(magicNumber); }
};

struct EnergyDownPower final : PlayerPower<EnergyDownPower> {
    static constexpr PowerRow row{.id = "EnergyDownPower", .icon = "fasting", .type = PowerType::DEBUFF};
    EnergyDownPower(AbstractCreature* owner, int amount, bool isFasting = true) : PlayerPower(owner, amount) {
        if (!isFasting) icon = "energized_blue";
    }
    void whenTurnBegins() override {
        queueLast<LoseEnergyAction>(amount);
        flashIcon();
    }
};

// Gain Strength and Dexterity. Lose an energy each turn.
struct Fasting final : PurplePower<Fasting> {
    static constexpr auto row = uncommon("Fasting2", SELF, {.cost = 2, .magic = {3, 4}, .image = "fasting"});
    void play() {
        effectOn<FastingEffect>(player(), 0, Palette::POISON);
        gain<StrengthPower>(magicNumber);
        gain<DexterityPower>(magicNumber);
        gain<EnergyDownPower>(1);
    }
};

struct ForesightPower final : PlayerPower<ForesightPower> {
    static constexpr PowerRow row{.id = "WireheadingPower", .icon = "wireheading"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        if (player()->drawPile.isEmpty()) queueFirst<EmptyDeckShuffleAction>();
        flashIcon();
        scry(amount);
    }
};

// Scry each turn.
struct Foresight final : PurplePower<Foresight> {
    static constexpr auto row =
        uncommon("Wireheading", NONE, {.cost = 1, .magic = {3, 4}, .image = "foresight"});
    void play() {
        effect<BorderFlashEffect>(0, Color::VIOLET, true);
        effect<GiantEyeEffect>(0, player()->hitbox.cX, player()->hitbox.cY + 300 * Settings::scale,
                               Color{1, 0.8f, 1, 1});
        gain<ForesightPower>(magicNumber);
    }
};

struct LikeWaterPower final : PlayerPower<LikeWaterPower, CappedPower> {
    static constexpr PowerRow row{.id = "LikeWaterPower", .icon = "like_water"};
    using PlayerPower::PlayerPower;
    void whenTurnEndsBeforeHand(bool isPlayer) override {
        if (!isPlayer || !isInStance(CALM)) return;
        flashIcon();
        gainBlock(amount);
    }
};

// Gain Block after each turn in Calm.
struct LikeWater final : PurplePower<LikeWater> {
    static constexpr auto row = uncommon("LikeWater", NONE, {.cost = 1, .magic = {5, 7}});
    void play() { gain<LikeWaterPower>(magicNumber); }
};

// Cards that are made in the fight are upgraded. Whatever makes them checks for the power.
struct MasterReality final : PurplePower<MasterReality> {
    static constexpr auto row = rare("MasterReality", SELF, {.cost = {1, 0}});
    void play() { gain<MasterRealityPower>(); }
};

struct MentalFortressPower final : PlayerPower<MentalFortressPower> {
    static constexpr PowerRow row{.id = "Controlled", .icon = "mental_fortress"};
    using PlayerPower::PlayerPower;
    void whenStanceChanges(AbstractStance&, AbstractStance&) override {
        flashIcon();
        gainBlock(amount);
    }
};

// Gain Block for each change of stance.
struct MentalFortress final : PurplePower<MentalFortress> {
    static constexpr auto row = uncommon("MentalFortress", SELF, {.cost = 1, .magic = {4, 6}});
    void play() { gain<MentalFortressPower>(magicNumber); }
};

struct NirvanaPower final : PlayerPower<NirvanaPower> {
    static constexpr PowerRow row{.id = "Nirvana", .icon = "nirvana"};
    using PlayerPower::PlayerPower;
    void whenScried() override {
        flashIcon();
        gainBlock(amount);
    }
};

// Gain Block for each scry.
struct Nirvana final : PurplePower<Nirvana> {
    static constexpr auto row = uncommon("Nirvana", SELF, {.cost = 1, .magic = {3, 4}});
    void play() { gain<NirvanaPower>(magicNumber); }
};

struct RushdownPower final : PlayerPower<RushdownPower> {
    static constexpr PowerRow row{.id = "Adaptation", .icon = "rushdown"};
    using PlayerPower::PlayerPower;
    void whenStanceChanges(AbstractStance&, AbstractStance& to) override {
        if (to.id != WRATH) return;
        flashIcon();
        drawCards(amount);
    }
};

// Draw cards on entering Wrath.
struct Rushdown final : PurplePower<Rushdown> {
    static constexpr auto row =
        uncommon("Adaptation", SELF, {.cost = {1, 0}, .magic = 2, .image = "rushdown"});
    void play() { gain<RushdownPower>(magicNumber); }
};

struct StudyPower final : PlayerPower<StudyPower> {
    static constexpr PowerRow row{.id = "Study", .icon = "draw"};
    using PlayerPower::PlayerPower;
    void whenTurnEnds(bool) override { shuffleIntoDrawPile(make<Insight>(), amount); }
};

// Shuffle in an Insight after each turn.
struct Study final : PurplePower<Study> {
    static constexpr auto row = uncommon("Study", SELF, {.cost = {2, 1}, .magic = 1, .preview = "Insight"});
    void play() { gain<StudyPower>(magicNumber); }
};

} // namespace

CardList purplePowers() {
    return oneOfEach<BattleHymn, DevaForm, Devotion, Establishment, Fasting, Foresight, LikeWater,
                     MasterReality, MentalFortress, Nirvana, Rushdown, Study>();
}
PowerList powersOfPurplePowers() {
    return powersOf<BattleHymnPower, DevaPower, DevotionPower, EstablishmentPower, EnergyDownPower,
                    ForesightPower, LikeWaterPower, MentalFortressPower, NirvanaPower, RushdownPower,
                    StudyPower>();
}

} // namespace quillmarn
