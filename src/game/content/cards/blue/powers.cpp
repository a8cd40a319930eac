#include "game/content/cards/blue/orbVerbs.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/powers/RulePowers.h"

namespace quillmarn {

namespace {

struct BiasPower final : PlayerPower<BiasPower> {
    static constexpr PowerRow row{.id = "Bias", .icon = "bias", .type = PowerType::DEBUFF};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        flashIcon();
        gain<FocusPower>(-amount);
    }
};

// Gain Focus, and lose some each turn.
struct BiasedCognition final : BluePower<BiasedCognition> {
    static constexpr auto row = rare("Biased Cognition", SELF, {.cost = 1, .magic = {4, 5}});
    void play() {
        gain<FocusPower>(magicNumber);
        gain<BiasPower>(1);
    }
};

// Gain Buffer.
struct Buffer final : BluePower<Buffer> {
    static constexpr auto row = rare("Buffer", SELF, {.cost = 2, .magic = {1, 2}});
    void play() { gain<BufferPower>(magicNumber); }
};

// Gain orb slots.
struct Capacitor final : BluePower<Capacitor> {
    static constexpr auto row = uncommon("Capacitor", SELF, {.cost = 1, .magic = {2, 3}});
    void play() { queueLast<IncreaseMaxOrbAction>(magicNumber); }
};

struct CreativeAIPower final : PlayerPower<CreativeAIPower> {
    static constexpr PowerRow row{.id = "Creative AI", .icon = "ai"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        for (int i = 0; i < amount; ++i)
            if (const Ref<AbstractCard> card = randomCard(POWER)) addToHand(card);
    }
};

// Add a random Power to the hand each turn.
struct CreativeAI final : BluePower<CreativeAI> {
    static constexpr auto row = rare("Creative AI", SELF, {.cost = {3, 2}, .magic = 1});
    void play() { gain<CreativeAIPower>(magicNumber); }
};

// Gain Focus.
struct Defragment final : BluePower<Defragment> {
    static constexpr auto row = uncommon("Defragment", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<FocusPower>(magicNumber); }
};

struct EchoPower final : PlayerPower<EchoPower> {
    static constexpr PowerRow row{.id = "Echo Form", .icon = "echo"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override { cardsDoubledThisTurn = 0; }
    void whenCardPlayed(AbstractCard& card, UseCardAction& use) override {
        // A card that is played twice counts as two cards played.
        const int played = int(AbstractDungeon::actionManager->cardsPlayedThisTurn.size());
        if (card.purgeOnUse || played - cardsDoubledThisTurn > amount) return;
        ++cardsDoubledThisTurn;
        flashIcon();
        playAgain(card, use);
    }
    int cardsDoubledThisTurn = 0;
};

// The first card of each turn is played twice.
struct EchoForm final : BluePower<EchoForm> {
    static constexpr auto row = rare("Echo Form", SELF, {.cost = 3, .ethereal = {true, false}});
    void play() { gain<EchoPower>(1); }
};

// Lightning strikes all enemies. Channel Lightning.
struct Electrodynamics final : BluePower<Electrodynamics> {
    static constexpr auto row = rare("Electrodynamics", SELF, {.cost = 2, .magic = {2, 3}});
    void play() {
        gainOnce<ElectroPower>();
        channel<Lightning>(magicNumber);
    }
};

struct HeatsinkPower final : PlayerPower<HeatsinkPower> {
    static constexpr PowerRow row{.id = "Heatsink", .icon = "heatsink"};
    using PlayerPower::PlayerPower;
    void whenCardPlayed(AbstractCard& card, UseCardAction&) override {
        if (card.type != POWER) return;
        flashIcon();
        drawCardsFirst(amount);
    }
};

// Draw for each Power.
struct Heatsinks final : BluePower<Heatsinks> {
    static constexpr auto row = uncommon("Heatsinks", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<HeatsinkPower>(magicNumber); }
};

struct HelloPower final : PlayerPower<HelloPower> {
    static constexpr PowerRow row{.id = "Hello", .icon = "hello"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        if (isFightWon()) return;
        flashIcon();
        for (int i = 0; i < amount; ++i)
            if (const auto* card =
                    AbstractDungeon::getCardUsingRng(CardRarity::COMMON, *AbstractDungeon::cardRandomRng))
                queueLast<MakeTempCardInHandAction>(card->freshCopy(), 1, false);
    }
};

// Add a random common card to the hand each turn.
struct HelloWorld final : BluePower<HelloWorld> {
    static constexpr auto row = uncommon("Hello World", SELF, {.cost = 1, .innate = {false, true}});
    void play() { gain<HelloPower>(1); }
};

struct LoopPower final : PlayerPower<LoopPower> {
    static constexpr PowerRow row{.id = "Loop", .icon = "loop"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        if (player()->orbs.empty()) return;
        flashIcon();
        for (int i = 0; i < amount; ++i) {
            player()->orbs.front()->reactToTurnStart();
            player()->orbs.front()->reactToTurnEnd();
        }
    }
};

// The front orb acts once more each turn.
struct Loop final : BluePower<Loop> {
    static constexpr auto row = uncommon("Loop", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<LoopPower>(magicNumber); }
};

// Changes how many cards are drawn each turn. Its texts: more, one more, fewer, one fewer.
struct DrawPower final : PlayerPower<DrawPower> {
    static constexpr PowerRow row{.id = "Draw", .icon = "parrot"};
    DrawPower(AbstractCreature* owner, int amount) : PlayerPower(owner, amount) {
        if (amount < 0) icon = "draw2";
    }
    void refreshDescription() override {
        type = amount > 0 ? PowerType::BUFF : PowerType::DEBUFF;
        describe((amount > 0 ? 0 : 2) + (std::abs(amount) == 1));
    }
    void whenFirstApplied() override { player()->gameHandSize += amount; }
    void stackAmount(int added) override {
        const int before = amount;
        PlayerPower::stackAmount(added);
        player()->gameHandSize += amount - before;
    }
    void reduceAmount(int removed) override {
        changeAmount(amount - removed);
        player()->gameHandSize -= removed;
        if (amount == 0) removeFirst();
    }
    void whenRemoved() override { player()->gameHandSize -= amount; }
};

// Draw one more card each turn.
struct MachineLearning final : BluePower<MachineLearning> {
    static constexpr auto row =
        rare("Machine Learning", SELF, {.cost = 1, .magic = 1, .innate = {false, true}});
    void play() { gain<DrawPower>(magicNumber); }
};

struct RepairPower final : PlayerPower<RepairPower> {
    static constexpr PowerRow row{.id = "Repair", .icon = "repair"};
    using PlayerPower::PlayerPower;
    void whenCombatWon() override {
        if (player()->currentHp > 0) player()->restoreHp(amount);
    }
};

// Heal after the fight.
struct SelfRepair final : BluePower<SelfRepair> {
    static constexpr auto row =
        uncommon("Self Repair", SELF, {.cost = 1, .magic = {7, 10}, .tags = {HEALING}});
    void play() { gain<RepairPower>(magicNumber); }
};

struct StaticDischargePower final : PlayerPower<StaticDischargePower> {
    static constexpr PowerRow row{.id = "StaticDischarge", .icon = "static_discharge"};
    using PlayerPower::PlayerPower;
    int whenHitBy(DamageInfo& info, int damage) override {
        if (info.isAttackOn(*owner) && damage > 0) {
            flashIcon();
            for (int i = 0; i < amount; ++i) queueFirst<ChannelAction>(make<Lightning>());
        }
        return damage;
    }
};

// Channel Lightning for each hit that gets through.
struct StaticDischarge final : BluePower<StaticDischarge> {
    static constexpr auto row = uncommon("Static Discharge", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<StaticDischargePower>(magicNumber); }
};

struct StormPower final : PlayerPower<StormPower> {
    static constexpr PowerRow row{.id = "Storm", .icon = "storm"};
    using PlayerPower::PlayerPower;
    void whenCardPlayed(AbstractCard& card, UseCardAction&) override {
        if (card.type != POWER) return;
        flashIcon();
        channel<Lightning>(amount);
    }
};

// Channel Lightning for each Power.
struct Storm final : BluePower<Storm> {
    static constexpr auto row = uncommon("Storm", SELF, {.cost = 1, .magic = 1, .innate = {false, true}});
    void play() { gain<StormPower>(magicNumber); }
};

} // namespace

CardList bluePowers() {
    return oneOfEach<BiasedCognition, Buffer, Capacitor, CreativeAI, Defragment, EchoForm, Electrodynamics,
                     Heatsinks, HelloWorld, Loop, MachineLearning, SelfRepair, StaticDischarge, Storm>();
}
PowerList powersOfBluePowers() {
    return powersOf<BiasPower, CreativeAIPower, EchoPower, HeatsinkPower, HelloPower, LoopPower, DrawPower,
                    RepairPower, StaticDischargePower, StormPower>();
}

} // namespace quillmarn
