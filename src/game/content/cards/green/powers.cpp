#include "game/base/core/Options.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/content/cards/CardOf.h"
#include "game/content/cards/colorless/generated.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/CardEachTurnPower.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/powers/RulePowers.h"

namespace quillmarn {

namespace {

// Raises the damage of all Shivs in the fight. New Shivs check for the power.
struct AccuracyPower final : PlayerPower<AccuracyPower> {
    static constexpr PowerRow row{.id = "Accuracy", .icon = "accuracy"};
    using PlayerPower::PlayerPower;
    void whenFirstApplied() override {
        for (const CardGroup* pile : piles()) updateShivDamage(*pile);
    }
    void stackAmount(int added) override {
        PlayerPower::stackAmount(added);
        whenFirstApplied();
    }
    void whenHandChanges() override { updateShivDamage(hand()); }
    void updateShivDamage(const CardGroup& pile) const {
        for (const auto& card : pile.cards)
            if (&card->row == &Shiv::row)
                card->baseDamage =
                    amount + (card->upgraded ? Shiv::row.damage.upgraded : Shiv::row.damage.plain);
    }
};

// Shivs deal more damage.
struct Accuracy final : GreenPower<Accuracy> {
    static constexpr auto row = uncommon("Accuracy", SELF, {.cost = 1, .magic = {4, 6}, .preview = "Shiv"});
    void play() { gain<AccuracyPower>(magicNumber); }
};

struct AfterImagePower final : PlayerPower<AfterImagePower> {
    static constexpr PowerRow row{.id = "After Image", .icon = "afterImage"};
    using PlayerPower::PlayerPower;
    void whenCardPlayed(AbstractCard&, UseCardAction&) override {
        flashIcon();
        queueLast<GainBlockAction>(owner, amount, Settings::fastMode);
    }
};

// Gain Block for each card played.
struct AfterImage final : GreenPower<AfterImage> {
    static constexpr auto row = rare("After Image", SELF, {.cost = 1, .innate = {false, true}});
    void play() { gain<AfterImagePower>(1); }
};

struct ThousandCutsPower final : PlayerPower<ThousandCutsPower> {
    static constexpr PowerRow row{.id = "Thousand Cuts", .icon = "thousandCuts"};
    using PlayerPower::PlayerPower;
    void afterAnyCardPlayed(AbstractCard&) override {
        flashIcon();
        sound("ATTACK_HEAVY");
        effect<CleaveEffect>(pace(0, 0.2f));
        damageAll(owner, amount, NO_EFFECT, true);
    }
};

// Cut all enemies for each card played.
struct AThousandCuts final : GreenPower<AThousandCuts> {
    static constexpr auto row = rare("A Thousand Cuts", SELF, {.cost = 2, .magic = {1, 2}});
    void play() { gain<ThousandCutsPower>(magicNumber); }
};

// Gain Thorns.
struct Caltrops final : GreenPower<Caltrops> {
    static constexpr auto row = uncommon("Caltrops", SELF, {.cost = 1, .magic = {3, 5}});
    void play() { gain<ThornsPower>(magicNumber); }
};

struct EnvenomPower final : PlayerPower<EnvenomPower> {
    static constexpr PowerRow row{.id = "Envenom", .icon = "envenom"};
    using PlayerPower::PlayerPower;
    void whenOwnerAttackLands(DamageInfo& info, int damage, AbstractCreature& target) override {
        if (damage < 1 || &target == owner || info.type != DamageType::NORMAL) return;
        flashIcon();
        enqueueFirst(applying<PoisonPower>(&target, amount, true));
    }
};

// Each hit that gets through poisons.
struct Envenom final : GreenPower<Envenom> {
    static constexpr auto row = rare("Envenom", SELF, {.cost = {2, 1}});
    void play() { gain<EnvenomPower>(1); }
};

// Gain Dexterity.
struct Footwork final : GreenPower<Footwork> {
    static constexpr auto row = uncommon("Footwork", SELF, {.cost = 1, .magic = {2, 3}});
    void play() { gain<DexterityPower>(magicNumber); }
};

struct InfiniteBladesPower final : CardEachTurnPower<InfiniteBladesPower, Shiv> {
    static constexpr PowerRow row{.id = "Infinite Blades", .icon = "infiniteBlades"};
    using CardEachTurnPower::CardEachTurnPower;
};

// Add a Shiv to the hand each turn.
struct InfiniteBlades final : GreenPower<InfiniteBlades> {
    static constexpr auto row =
        uncommon("Infinite Blades", SELF, {.cost = 1, .innate = {false, true}, .preview = "Shiv"});
    void play() { gain<InfiniteBladesPower>(1); }
};

struct NoxiousFumesPower final : PlayerPower<NoxiousFumesPower> {
    static constexpr PowerRow row{.id = "Noxious Fumes", .icon = "fumes"};
    using PlayerPower::PlayerPower;
    void whenTurnBeginsAfterDraw() override {
        if (isFightWon()) return;
        flashIcon();
        for (const auto& monster : livingMonsters()) apply<PoisonPower>(monster.get(), amount);
    }
};

// Poison all enemies each turn.
struct NoxiousFumes final : GreenPower<NoxiousFumes> {
    static constexpr auto row = uncommon("Noxious Fumes", SELF, {.cost = 1, .magic = {2, 3}});
    void play() { gain<NoxiousFumesPower>(magicNumber); }
};

struct ToolsOfTheTradePower final : PlayerPower<ToolsOfTheTradePower> {
    static constexpr PowerRow row{.id = "Tools Of The Trade", .icon = "tools", .priority = 25};
    using PlayerPower::PlayerPower;
    void whenTurnBeginsAfterDraw() override {
        flashIcon();
        drawCards(amount);
        discardCards(amount);
    }
    int cardsDrawnThen() const override { return amount; }
};

// Each turn, draw a card and discard one.
struct ToolsOfTheTrade final : GreenPower<ToolsOfTheTrade> {
    static constexpr auto row = rare("Tools of the Trade", SELF, {.cost = {1, 0}});
    void play() { gain<ToolsOfTheTradePower>(1); }
};

struct RetainCardsAction final : PickFromHandAction {
    explicit RetainCardsAction(int count)
        : PickFromHandAction({.prompt = "RetainCardsAction", .upTo = count}, [](const CardList& picked) {
              for (const auto& card : picked) card->retain |= !card->isEthereal;
              wait(0.25f);
          }) {}
};

struct RetainCardPower final : PlayerPower<RetainCardPower> {
    static constexpr PowerRow row{.id = "Retain Cards", .icon = "retain"};
    using PlayerPower::PlayerPower;
    void whenTurnEnds(bool isPlayer) override {
        const bool keepsAll = player()->holdsRelic("Runic Pyramid") || player()->holds<EquilibriumPower>();
        if (isPlayer && !keepsAll) queueLast<RetainCardsAction>(amount);
    }
};

// Retain cards after each turn.
struct WellLaidPlans final : GreenPower<WellLaidPlans> {
    static constexpr auto row = uncommon("Well Laid Plans", NONE, {.cost = 1, .magic = {1, 2}});
    void play() { gain<RetainCardPower>(magicNumber); }
};

// Lowers Dexterity after each turn. Its amount is below zero.
struct WraithFormPower final : PlayerPower<WraithFormPower> {
    static constexpr PowerRow row{
        .id = "Wraith Form v2", .icon = "wraithForm", .type = PowerType::DEBUFF, .canGoNegative = true};
    using PlayerPower::PlayerPower;
    void stackAmount(int added) override { changeAmount(amount + added); }
    void whenTurnEnds(bool) override { gain<DexterityPower>(amount); }
};

// Become Intangible. Lose Dexterity after each turn.
struct WraithForm final : GreenPower<WraithForm> {
    static constexpr auto row =
        rare("Wraith Form v2", SELF, {.cost = 3, .magic = {2, 3}, .image = "wraith_form"});
    void play() {
        gain<IntangiblePlayerPower>(magicNumber);
        gain<WraithFormPower>(-1);
    }
};

} // namespace

CardList greenPowers() {
    return oneOfEach<Accuracy, AfterImage, AThousandCuts, Caltrops, Envenom, Footwork, InfiniteBlades,
                     NoxiousFumes, ToolsOfTheTrade, WellLaidPlans, WraithForm>();
}

PowerList powersOfGreenPowers() {
    return powersOf<AccuracyPower, AfterImagePower, ThousandCutsPower, EnvenomPower, InfiniteBladesPower,
                    NoxiousFumesPower, ToolsOfTheTradePower, RetainCardPower, WraithFormPower>();
}

} // namespace quillmarn
