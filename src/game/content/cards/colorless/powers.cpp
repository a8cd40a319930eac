#include "game/content/cards/CardOf.h"

namespace quillmarn {

namespace {

struct MagnetismPower final : PlayerPower<MagnetismPower> {
    static constexpr PowerRow row{.id = "Magnetism", .icon = "magnet"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        if (isFightWon()) return;
        flashIcon();
        for (int i = 0; i < amount; ++i) queueLast<MakeTempCardInHandAction>(randomColorlessCard(), 1, false);
    }
};

// Add a random colourless card to the hand each turn.
struct Magnetism final : ColorlessPower<Magnetism> {
    static constexpr auto row = rare("Magnetism", SELF, {.cost = {2, 1}, .magic = 1});
    void play() { gain<MagnetismPower>(magicNumber); }
};

// Plays the top card of the draw pile. Its target is picked only when this runs.
struct PlayTopCardAtRandomAction final : VerbAction {
    PlayTopCardAtRandomAction() : VerbAction([] { queueLast<PlayTopCardAction>(randomMonster(), false); }) {}
};

struct MayhemPower final : PlayerPower<MayhemPower> {
    static constexpr PowerRow row{.id = "Mayhem", .icon = "mayhem"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        flashIcon();
        for (int i = 0; i < amount; ++i) queueLast<PlayTopCardAtRandomAction>();
    }
};

// Play the top card of the draw pile each turn.
struct Mayhem final : ColorlessPower<Mayhem> {
    static constexpr auto row = rare("Mayhem", SELF, {.cost = {2, 1}, .magic = 1});
    void play() { gain<MayhemPower>(magicNumber); }
};

// Hurts all enemies with every fifth card of a turn. Its amount counts the cards down.
struct PanachePower final : PlayerPower<PanachePower> {
    static constexpr int CARDS = 5;
    static constexpr PowerRow row{.id = "Panache", .icon = "panache"};
    PanachePower(AbstractCreature* owner, int damage) : PlayerPower(owner, CARDS), damage(damage) {}
    void refreshDescription() override { describe(amount == 1, damage); }
    void stackAmount(int added) override {
        damage += added;
        changeAmount(amount);
    }
    void whenTurnBegins() override {
        amount = CARDS;
        refreshDescription();
    }
    void whenCardPlayed(AbstractCard&, UseCardAction&) override {
        if (--amount == 0) {
            flashIcon();
            amount = CARDS;
            damageAll(owner, damage, SLASH_DIAGONAL);
        }
        refreshDescription();
    }
    int damage;
};

// Every fifth card of a turn hurts all enemies.
struct Panache final : ColorlessPower<Panache> {
    static constexpr auto row = rare("Panache", SELF, {.cost = 0, .magic = {10, 14}});
    void play() { gain<PanachePower>(magicNumber); }
};

struct SadisticPower final : PlayerPower<SadisticPower> {
    static constexpr PowerRow row{.id = "Sadistic", .icon = "sadistic"};
    using PlayerPower::PlayerPower;
    void whenOwnerAppliesPower(AbstractPower& power, AbstractCreature* target, AbstractCreature*) override {
        const bool isDebuff = power.type == PowerType::DEBUFF && power.id != GainStrengthPower::row.id;
        if (!isDebuff || target == owner || target->holds<ArtifactPower>()) return;
        flashIcon();
        queueLast<DamageAction>(target, plainHit(amount), FIRE);
    }
};

// Each debuff hurts the enemy who gets it.
struct SadisticNature final : ColorlessPower<SadisticNature> {
    static constexpr auto row = rare("Sadistic Nature", SELF, {.cost = 0, .magic = {5, 7}});
    void play() { gain<SadisticPower>(magicNumber); }
};

} // namespace

CardList colorlessPowers() { return oneOfEach<Magnetism, Mayhem, Panache, SadisticNature>(); }

PowerList powersOfColorlessPowers() {
    return powersOf<MagnetismPower, MayhemPower, PanachePower, SadisticPower>();
}

} // namespace quillmarn
