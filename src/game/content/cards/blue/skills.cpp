#include "game/content/actions/ChoiceActions.h"
#include "game/content/cards/blue/orbVerbs.h"
#include "game/content/powers/ReplayPowers.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/vfx/WeatherEffects.h"
#include "game/run/cards/GetAllInBattleInstances.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/ui/panels/EnergyPanel.h"

namespace quillmarn {

namespace {

struct AggregateEnergyAction final : VerbAction {
    explicit AggregateEnergyAction(int cardsEach)
        : VerbAction(ActionType::ENERGY, 0.25f, [=] {
              if (cardsEach > 0) player()->addEnergyNow(player()->drawPile.cardCount() / cardsEach);
          }) {}
};

// Gain energy for the cards of the draw pile.
struct Aggregate final : BlueSkill<Aggregate> {
    static constexpr auto row = uncommon("Aggregate", SELF, {.cost = 1, .magic = {4, 3}});
    void play() { queueLast<AggregateEnergyAction>(magicNumber); }
};

struct AmplifyPower final : PowerOf<AmplifyPower, ReplayPower> {
    static constexpr PowerRow row{.id = "Amplify", .icon = "amplify"};
    using PowerOf::PowerOf;
    bool replays(CardType played) const override { return played == CardType::POWER; }
};

// The next Power is played twice.
struct Amplify final : BlueSkill<Amplify> {
    static constexpr auto row = rare("Amplify", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<AmplifyPower>(magicNumber); }
};

// Without Block, gain Block.
struct AutoShields final : BlueSkill<AutoShields> {
    static constexpr auto row = uncommon("Auto Shields", SELF, {.cost = 1, .block = {11, 15}});
    void play() {
        if (player()->block == 0) gainBlock();
    }
};

// Innate. Gain Block. Exhaust.
struct BootSequence final : BlueSkill<BootSequence> {
    static constexpr auto row =
        uncommon("BootSequence", SELF, {.cost = 0, .block = {10, 13}, .exhaust = true, .innate = true});
    void play() { gainBlock(); }
};

// Channel random orbs.
struct Chaos final : BlueSkill<Chaos> {
    static constexpr auto row = uncommon("Chaos", SELF, {.cost = 1, .magic = {1, 2}, .evokes = {1, 2}});
    void play() {
        for (int i = 0; i < magicNumber; ++i) queueLast<ChannelAction>(AbstractOrb::createRandomOrb(true));
    }
};

// Channel Frost for each enemy. Exhaust.
struct Chill final : BlueSkill<Chill> {
    static constexpr auto row = uncommon(
        "Chill", SELF, {.cost = 0, .magic = 1, .exhaust = true, .innate = {false, true}, .evokes = 3});
    void play() { channel<Frost>(int(livingMonsters().size()) * magicNumber); }
};

struct EnergizedBluePower final : PowerOf<EnergizedBluePower, EnergyNextTurnPower> {
    static constexpr PowerRow row{.id = "EnergizedBlue", .icon = "energized_blue"};
    using PowerOf::PowerOf;
};

// Gain Block, and energy next turn.
struct ConserveBattery final : BlueSkill<ConserveBattery> {
    static constexpr auto row =
        common("Conserve Battery", SELF, {.cost = 1, .block = {7, 10}, .image = "charge_battery"});
    void play() {
        gainBlock();
        gain<EnergizedBluePower>(1);
    }
};

struct DecreaseMaxOrbAction final : VerbAction {
    explicit DecreaseMaxOrbAction(int slots)
        : VerbAction(ActionType::BLOCK, 0.25f, [=] {
              for (int i = 0; i < slots; ++i) player()->removeOrbSlots(1);
          }) {}
};

// Gain Focus. Lose an orb slot.
struct Consume final : BlueSkill<Consume> {
    static constexpr auto row = uncommon("Consume", SELF, {.cost = 2, .magic = {2, 3}});
    void play() {
        gain<FocusPower>(magicNumber);
        queueLast<DecreaseMaxOrbAction>(1);
    }
};

// Channel Frost. Draw cards.
struct Coolheaded final : BlueSkill<Coolheaded> {
    static constexpr auto row = common("Coolheaded", SELF, {.cost = 1, .magic = {1, 2}, .evokes = 1});
    void play() {
        channel<Frost>();
        drawCards(magicNumber);
    }
};

// Channel Dark. Upgraded, all Dark grows.
struct Darkness final : BlueSkill<Darkness> {
    static constexpr auto row = uncommon("Darkness", SELF, {.cost = 1, .magic = 1, .evokes = 1});
    void play() {
        channel<Dark>();
        if (upgraded) queueLast<DarkImpulseAction>();
    }
};

struct DoubleEnergyAction final : VerbAction {
    DoubleEnergyAction()
        : VerbAction(ActionType::ENERGY, 0.25f, [] { player()->addEnergyNow(EnergyPanel::totalCount); }) {}
};

// Double the energy. Exhaust.
struct DoubleEnergy final : BlueSkill<DoubleEnergy> {
    static constexpr auto row = uncommon("Double Energy", SELF, {.cost = {1, 0}, .exhaust = true});
    void play() { queueLast<DoubleEnergyAction>(); }
};

// Evoke the front orb twice.
struct Dualcast final : BlueSkill<Dualcast> {
    static constexpr auto row = basic("Dualcast", NONE, {.cost = {1, 0}, .evokes = 0});
    void play() {
        queueLast<AnimateOrbAction>(1);
        queueLast<EvokeWithoutRemovingOrbAction>(1);
        queueLast<AnimateOrbAction>(1);
        queueLast<EvokeOrbAction>(1);
    }
};

// Gain Block. Keep the hand this turn.
struct Equilibrium final : BlueSkill<Equilibrium> {
    static constexpr auto row =
        uncommon("Undo", SELF, {.cost = 2, .block = {13, 16}, .magic = 1, .image = "equilibrium"});
    void play() {
        gainBlock();
        gain<EquilibriumPower>(magicNumber);
    }
};

// Evokes the orbs one by one, so that each has done its work before the next one picks a target.
struct EvokeAllOrbsAction final : VerbAction {
    EvokeAllOrbsAction()
        : VerbAction(ActionType::DAMAGE, 0, [] {
              for (int i = 0; i < player()->maxOrbs; ++i) queueFirst<EvokeOrbAction>(1);
          }) {}
};

struct RemoveAllOrbsAction final : VerbAction {
    RemoveAllOrbsAction()
        : VerbAction([] {
              while (player()->hasFrontOrb()) player()->removeFrontOrb();
          }) {}
};

struct FissionAction final : VerbAction {
    explicit FissionAction(bool evokes)
        : VerbAction(ActionType::ENERGY, 0.1f, [=] {
              const int orbs = player()->countFilledOrbs();
              drawCardsFirst(orbs);
              gainEnergyFirst(orbs);
              evokes ? queueFirst<EvokeAllOrbsAction>() : queueFirst<RemoveAllOrbsAction>();
          }) {}
};

// Each orb becomes an energy and a card. Exhaust.
struct Fission final : BlueSkill<Fission> {
    static constexpr auto row = rare("Fission", NONE, {.cost = 0, .magic = 1, .exhaust = true});
    void play() { queueLast<FissionAction>(upgraded); }
};

// Gain Block. Each Power of this fight makes it cheaper.
struct ForceField final : BlueSkill<ForceField> {
    static constexpr auto row =
        uncommon("Force Field", SELF, {.cost = 4, .block = {12, 16}, .image = "forcefield"});
    ForceField() {
        if (!AbstractDungeon::inCombat()) return;
        for (const auto& card : AbstractDungeon::actionManager->cardsPlayedThisCombat)
            cardPlayedNotice(*card);
    }
    void cardPlayedNotice(AbstractCard& played) override {
        if (played.type == POWER) changeCostForCombat(-1);
    }
    void play() { gainBlock(); }
};

// Channel Plasma.
struct Fusion final : BlueSkill<Fusion> {
    static constexpr auto row = uncommon("Fusion", SELF, {.cost = {2, 1}, .magic = 1});
    void play() { channel<Plasma>(magicNumber); }
};

struct IncreaseMiscAction final : VerbAction {
    IncreaseMiscAction(InstanceId card, int growth)
        : VerbAction([=] { GetAllInBattleInstances::raiseMiscForGood(card, growth); }) {}
};

// Gain Block, and more of it from now on. Exhaust.
struct GeneticAlgorithm final : BlueSkill<GeneticAlgorithm> {
    static constexpr auto row = uncommon(
        "Genetic Algorithm", SELF, {.cost = 1, .block = 1, .magic = {2, 3}, .exhaust = true, .misc = 1});
    void onMiscChanged() override { block = baseBlock = misc; }
    void play() {
        queueLast<IncreaseMiscAction>(instanceId, magicNumber);
        gainBlock();
    }
};

// Gain Block. Channel Frost.
struct Glacier final : BlueSkill<Glacier> {
    static constexpr auto row =
        uncommon("Glacier", SELF, {.cost = 2, .block = {7, 10}, .magic = 2, .evokes = 2});
    void play() {
        gainBlock();
        channel<Frost>(magicNumber);
    }
};

// Gain Block. Take a card back from the discard pile.
struct Hologram final : BlueSkill<Hologram> {
    static constexpr auto row =
        common("Hologram", SELF, {.cost = 1, .block = {3, 5}, .exhaust = {true, false}});
    void play() {
        gainBlock();
        queueLast<BetterDiscardPileToHandAction>(1);
    }
};

// Gain Block.
struct Leap final : BlueSkill<Leap> {
    static constexpr auto row = common("Leap", SELF, {.cost = 1, .block = {9, 12}});
    void play() { gainBlock(); }
};

// Evoke the front orb X times. Without an orb it costs nothing.
struct MultiCast final : BlueSkill<MultiCast> {
    static constexpr auto row = rare("Multi-Cast", NONE, {.cost = X, .evokes = 0, .image = "multicast"});
    static void evoke(int times) {
        for (int i = 1; i < times; ++i) queueLast<EvokeWithoutRemovingOrbAction>(1);
        queueLast<AnimateOrbAction>(1);
        queueLast<EvokeOrbAction>(1);
    }
    void play() {
        if (player()->hasFrontOrb()) spendAllEnergy(evoke, upgraded);
    }
};

// Draw cards. Add a Burn to the discard pile.
struct Overclock final : BlueSkill<Overclock> {
    static constexpr auto row =
        uncommon("Steam Power", SELF, {.cost = 0, .magic = {2, 3}, .preview = "Burn", .image = "overclock"});
    void play() {
        drawCards(magicNumber);
        addToDiscardPile(CardLibrary::newCardCopy("Burn"));
    }
};

// Channel Lightning, Frost and Dark.
struct Rainbow final : BlueSkill<Rainbow> {
    static constexpr auto row = rare("Rainbow", SELF, {.cost = 2, .exhaust = {true, false}, .evokes = 3});
    void play() {
        effectOn<RainbowCardEffect>(player(), 0);
        channel<Lightning>();
        channel<Frost>();
        channel<Dark>();
    }
};

// Puts the discard pile and then the hand into the draw pile. Relics react as soon as this is constructed.
struct ShuffleAllAction final : VerbAction {
    ShuffleAllAction()
        : VerbAction([shuffle = make<EmptyDeckShuffleAction>()] {
              queueFirst<PutOnDeckAction>(player(), player(), 99, true);
              enqueueFirst(shuffle);
          }) {}
};

// Shuffle everything into the draw pile. Draw cards. Exhaust.
struct Reboot final : BlueSkill<Reboot> {
    static constexpr auto row = rare("Reboot", SELF, {.cost = 0, .magic = {4, 6}, .exhaust = true});
    void play() {
        queueLast<ShuffleAllAction>();
        queueLast<ShuffleAction>(player()->drawPile, false);
        drawCards(magicNumber);
    }
};

// Evokes the front orb and channels that very object again, so it keeps what it has gathered.
struct RedoAction final : VerbAction {
    RedoAction()
        : VerbAction(ActionType::DAMAGE, 0, [] {
              if (!player()->hasFrontOrb()) return;
              queueFirst<ChannelAction>(player()->orbs.front(), false);
              queueFirst<EvokeOrbAction>(1);
          }) {}
};

// Evoke the front orb and channel it again.
struct Recursion final : BlueSkill<Recursion> {
    static constexpr auto row = common("Redo", SELF, {.cost = {1, 0}, .image = "recursion"});
    void play() { queueLast<RedoAction>(); }
};

struct RecycleAction final : PickFromHandAction {
    RecycleAction()
        : PickFromHandAction({.prompt = "RecycleAction"}, [](const CardList& picked) {
              for (const auto& card : picked) {
                  const int energy =
                      card->costForTurn == CardRow::X ? EnergyPanel::totalCount : card->costForTurn;
                  if (energy > 0) gainEnergyFirst(energy);
                  hand().sendToExhaust(card);
              }
          }) {}
};

// Exhaust a card, and gain what it costs.
struct Recycle final : BlueSkill<Recycle> {
    static constexpr auto row = uncommon("Recycle", SELF, {.cost = {1, 0}});
    void play() { queueLast<RecycleAction>(); }
};

// Gain Block X times.
struct ReinforcedBody final : BlueSkill<ReinforcedBody> {
    static constexpr auto row = uncommon("Reinforced Body", SELF, {.cost = X, .block = {7, 9}});
    void play() {
        spendAllEnergy([each = block](int x) {
            for (int i = 0; i < x; ++i) Verbs::gainBlock(each);
        });
    }
};

// Lose Focus. Gain Strength and Dexterity.
struct Reprogram final : BlueSkill<Reprogram> {
    static constexpr auto row = uncommon("Reprogram", NONE, {.cost = 1, .magic = {1, 2}});
    void play() {
        gain<FocusPower>(-magicNumber);
        gain<StrengthPower>(magicNumber);
        gain<DexterityPower>(magicNumber);
    }
};

// Take cards out of the draw pile. Exhaust.
struct Seek final : BlueSkill<Seek> {
    static constexpr auto row = rare("Seek", NONE, {.cost = 0, .magic = {1, 2}, .exhaust = true});
    void play() { queueLast<BetterDrawPileToHandAction>(magicNumber); }
};

// Draw cards.
struct Skim final : BlueSkill<Skim> {
    static constexpr auto row = uncommon("Skim", NONE, {.cost = 1, .magic = {3, 4}});
    void play() { drawCards(magicNumber); }
};

// Gain Block for the cards of the discard pile.
struct Stack final : BlueSkill<Stack> {
    static constexpr auto row = common("Stack", SELF, {.cost = 1, .block = {0, 3}});
    void whenComputed(const Compute& compute) override {
        baseBlock = player()->discardPile.cardCount() + (upgraded ? row.block.upgraded : 0);
        compute();
        tell();
    }
    void play() { gainBlock(); }
};

// Gain Block, and less of it from now on.
struct SteamBarrier final : BlueSkill<SteamBarrier> {
    static constexpr auto row = common("Steam", SELF, {.cost = 0, .block = {6, 8}, .image = "steam_barrier"});
    void play() {
        gainBlock();
        queueLast<ModifyBlockAction>(instanceId, -1);
    }
};

// Channel X Lightning. Exhaust.
struct Tempest final : BlueSkill<Tempest> {
    static constexpr auto row = uncommon("Tempest", SELF, {.cost = X, .exhaust = true, .evokes = 3});
    void play() { spendAllEnergy(channel<Lightning>, upgraded); }
};

// Gain energy. Add a Void to the discard pile.
struct Turbo final : BlueSkill<Turbo> {
    static constexpr auto row = common("Turbo", SELF, {.cost = 0, .magic = {2, 3}, .preview = "Void"});
    void play() {
        gainEnergy(magicNumber);
        addToDiscardPile(CardLibrary::newCardCopy("Void"));
    }
};

// Add a random Power to the hand, free this turn. Exhaust.
struct WhiteNoise final : BlueSkill<WhiteNoise> {
    static constexpr auto row = uncommon("White Noise", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { addRandomFreeCard(POWER); }
};

// Channel Lightning.
struct Zap final : BlueSkill<Zap> {
    static constexpr auto row = basic("Zap", SELF, {.cost = {1, 0}, .magic = 1, .evokes = 1});
    void play() { channel<Lightning>(magicNumber); }
};

} // namespace

CardList blueSkills() {
    return oneOfEach<Aggregate, Amplify, AutoShields, BootSequence, Chaos, Chill, ConserveBattery, Consume,
                     Coolheaded, Darkness, DoubleEnergy, Dualcast, Equilibrium, Fission, ForceField, Fusion,
                     GeneticAlgorithm, Glacier, Hologram, Leap, MultiCast, Overclock, Rainbow, Reboot,
                     Recursion, Recycle, ReinforcedBody, Reprogram, Seek, Skim, Stack, SteamBarrier, Tempest,
                     Turbo, WhiteNoise, Zap>();
}
PowerList powersOfBlueSkills() { return powersOf<AmplifyPower, EnergizedBluePower>(); }

} // namespace quillmarn
