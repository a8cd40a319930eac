#include "game/content/cards/CardOf.h"
#include "game/content/cards/statuses.h"
#include "game/content/powers/ReplayPowers.h"
#include "game/content/vfx/CardOwnEffects.h"

namespace quillmarn {

namespace {

// Lose HP. Gain energy.
struct Bloodletting final : RedSkill<Bloodletting> {
    static constexpr auto row = uncommon("Bloodletting", SELF, {.cost = 0, .magic = {2, 3}});
    void play() {
        loseHp(3);
        gainEnergy(magicNumber);
    }
};

// Exhaust a card. Draw cards.
struct BurningPact final : RedSkill<BurningPact> {
    static constexpr auto row = uncommon("Burning Pact", NONE, {.cost = 1, .magic = {2, 3}});
    void play() {
        enqueueLast(ExhaustAction::chosen(1));
        drawCards(magicNumber);
    }
};

// Play the next attacks of this turn twice.
struct DoubleTap final : RedSkill<DoubleTap> {
    static constexpr auto row = rare("Double Tap", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<DoubleTapPower>(magicNumber); }
};

// Gain Block. Takes everything ethereal in the hand along when it goes.
struct GhostlyArmor final : RedSkill<GhostlyArmor> {
    static constexpr auto row =
        uncommon("Ghostly Armor", SELF, {.cost = 1, .block = {10, 13}, .ethereal = true});
    void play() { gainBlock(); }
    void endOfTurnEthereal() override { queueFirst<ExhaustAllEtherealAction>(); }
};

// Play the top card of the draw pile and exhaust it.
struct Havoc final : RedSkill<Havoc> {
    static constexpr auto row = common("Havoc", NONE, {.cost = {1, 0}});
    void play() { queueLast<PlayTopCardAction>(randomMonster(), true); }
};

// Gain a lot of Block. Exhaust.
struct Impervious final : RedSkill<Impervious> {
    static constexpr auto row = rare("Impervious", SELF, {.cost = 2, .block = {30, 40}, .exhaust = true});
    void play() { gainBlock(); }
};

// Lose HP. Gain energy. Draw cards. Exhaust.
struct Offering final : RedSkill<Offering> {
    static constexpr auto row = rare("Offering", SELF, {.cost = 0, .magic = {3, 5}, .exhaust = true});
    void play() {
        effect<OfferingEffect>(Settings::fastMode ? 0.1f : 0.5f);
        loseHp(6);
        gainEnergy(2);
        drawCards(magicNumber);
    }
};

// Add Wounds to the hand. Gain Block.
struct PowerThrough final : RedSkill<PowerThrough> {
    static constexpr auto row =
        uncommon("Power Through", SELF, {.cost = 1, .block = {15, 20}, .preview = "Wound"});
    void play() {
        addToHand(make<Wound>(), 2);
        gainBlock();
    }
};

// Gain energy. Exhaust.
struct SeeingRed final : RedSkill<SeeingRed> {
    static constexpr auto row = uncommon("Seeing Red", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { gainEnergy(2); }
};

// Gain Block. Gives energy when it is exhausted.
struct Sentinel final : RedSkill<Sentinel> {
    static constexpr auto row = uncommon("Sentinel", SELF, {.cost = 1, .block = {5, 8}});
    void play() { gainBlock(); }
    void onExhausted() override { gainEnergyFirst(upgraded ? 3 : 2); }
};

// Apply Weak and Vulnerable to all enemies. Exhaust.
struct Shockwave final : RedSkill<Shockwave> {
    static constexpr auto row =
        uncommon("Shockwave", ALL_ENEMY, {.cost = 2, .magic = {3, 5}, .exhaust = true});
    void play() { applyToAll<WeakPower, VulnerablePower>(magicNumber); }
};

// Gain Block. Draw a card.
struct ShrugItOff final : RedSkill<ShrugItOff> {
    static constexpr auto row = common("Shrug It Off", SELF, {.cost = 1, .block = {8, 11}});
    void play() {
        gainBlock();
        drawCards(1);
    }
};

// Gain Block. Exhaust a card: at random, or of the player's choice once upgraded.
struct TrueGrit final : RedSkill<TrueGrit> {
    static constexpr auto row = common("True Grit", SELF, {.cost = 1, .block = {7, 9}});
    void play() {
        gainBlock();
        queueLast<ExhaustAction>(1, !upgraded, false);
    }
};

// Draw cards. Put one on top of the draw pile. Exhaust.
struct Warcry final : RedSkill<Warcry> {
    static constexpr auto row = common("Warcry", SELF, {.cost = 0, .magic = {1, 2}, .exhaust = true});
    void play() {
        effect<ShockWaveEffect>(0.5f, player()->hitbox.cX, player()->hitbox.cY, Settings::RED_TEXT_COLOR,
                                ShockWaveEffect::ShockWaveType::ADDITIVE);
        drawCards(magicNumber);
        queueLast<PutOnDeckAction>(player(), player(), 1, false);
    }
};

} // namespace

CardList redSkills() {
    return oneOfEach<Bloodletting, BurningPact, DoubleTap, GhostlyArmor, Havoc, Impervious, Offering,
                     PowerThrough, SeeingRed, Sentinel, Shockwave, ShrugItOff, TrueGrit, Warcry>();
}

PowerList powersOfRedSkills() { return powersOf<>(); }

} // namespace quillmarn
