#include "game/actions/common/MakeCardActions.h"
#include "game/cards/CardOf.h"
#include "game/cards/statuses.h"

namespace quillmarn {

namespace {

// Lose HP. Gain energy.
struct Bloodletting final : RedSkill<Bloodletting> {
    static constexpr auto row =
        uncommon("Bloodletting", "red/skill/bloodletting", SELF, {.cost = 0, .magic = {2, 3}});
    void play() {
        loseHp(3);
        gainEnergy(magicNumber);
    }
};

// Gain a lot of Block. Exhaust.
struct Impervious final : RedSkill<Impervious> {
    static constexpr auto row =
        rare("Impervious", "red/skill/impervious", SELF, {.cost = 2, .block = {30, 40}, .exhaust = true});
    void play() { gainBlock(); }
};

// Lose HP. Gain energy. Draw cards. Exhaust.
struct Offering final : RedSkill<Offering> {
    static constexpr auto row =
        rare("Offering", "red/skill/offering", SELF, {.cost = 0, .magic = {3, 5}, .exhaust = true});
    void play() {
        loseHp(6);
        gainEnergy(2);
        drawCards(magicNumber);
    }
};

// Add Wounds to the hand. Gain Block.
struct PowerThrough final : RedSkill<PowerThrough> {
    static constexpr auto row = uncommon("Power Through", "red/skill/power_through", SELF,
                                         {.cost = 1, .block = {15, 20}, .preview = "Wound"});
    void play() {
        queueLast<MakeTempCardInHandAction>(make<Wound>().get(), 2);
        gainBlock();
    }
};

// Gain energy. Exhaust.
struct SeeingRed final : RedSkill<SeeingRed> {
    static constexpr auto row =
        uncommon("Seeing Red", "red/skill/seeing_red", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { gainEnergy(2); }
};

// Gain Block. Draw a card.
struct ShrugItOff final : RedSkill<ShrugItOff> {
    static constexpr auto row =
        common("Shrug It Off", "red/skill/shrug_it_off", SELF, {.cost = 1, .block = {8, 11}});
    void play() {
        gainBlock();
        drawCards(1);
    }
};

// Gain Block. Exhaust a card: at random, or of the player's choice once upgraded.
struct TrueGrit final : RedSkill<TrueGrit> {
    static constexpr auto row =
        common("True Grit", "red/skill/true_grit", SELF, {.cost = 1, .block = {7, 9}});
    void play() {
        gainBlock();
        queueLast<ExhaustAction>(1, !upgraded);
    }
};

// Draw cards. Put one on top of the draw pile. Exhaust.
struct Warcry final : RedSkill<Warcry> {
    static constexpr auto row =
        common("Warcry", "red/skill/warcry", SELF, {.cost = 0, .magic = {1, 2}, .exhaust = true});
    void play() {
        drawCards(magicNumber);
        queueLast<PutOnDeckAction>(player(), player(), 1, false);
    }
};

} // namespace

CardList redSkills() {
    return oneOfEach<Bloodletting, Impervious, Offering, PowerThrough, SeeingRed, ShrugItOff, TrueGrit,
                     Warcry>();
}

} // namespace quillmarn
