#pragma once
// How a relic is written: a row, and the hooks of AbstractRelic that concern it.
//
//     // Start each fight with Strength.
//     struct Vajra final : RelicOf<Vajra> {
//         static constexpr RelicRow row{.id = "Vajra", .image = "vajra.png", .tier = COMMON, .numbers = {1}};
//         void reactToCombatStart() override { announceAndGainFirst<StrengthPower>(number()); }
//     };
//
// Verbs.h has what it can do. Its texts stand under its id in assets/localization/eng/relics, with "{n}" for
// the row's number. Each source ends with the list of its relics; RelicLibrary.cpp says who finds which.
// What a few relics have in common is a base between them and RelicVerbs:
// `RelicOf<Kunai, EveryFewInTurn<...>>`. A relic may be only a row: then the code that its rule changes
// checks for its id.
#include "game/content/Verbs.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

class RelicVerbs : public AbstractRelic, protected Verbs {
protected:
    using AbstractRelic::AbstractRelic;
    using enum RelicTier;
    using enum LandingSound;

    int number(size_t index = 0) const { return row.numbers[index]; }
    static AbstractRoom& room() { return *AbstractDungeon::roomOfCurrentNode(); }
    static CardGroup& deck() { return player()->masterDeck; }
    static bool isBossFight();
    static float middleX() { return float(Settings::screenWidth) / 2; }
    static float middleY() { return float(Settings::screenHeight) / 2; }

    // ---- showing that it acts
    // The relic's picture rises above the creature.
    void showAbove(AbstractCreature* creature = player());
    void showAboveFirst(AbstractCreature* creature = player());
    void announce();      // it lights up, and its picture rises above the player
    void announceFirst(); // called after the "First" step that it announces
    template <class Power> void announceAndGainFirst(int amount) {
        gainFirst<Power>(amount);
        announceFirst();
    }
    void pulseIf(bool isDue);
    // To be called in each frame: plays the sound in the frame in which the relic is clicked.
    void chimeWhenTapped(const char* sound, float lowestPitch = -0.2f, float highestPitch = 0.1f);

    // Adds one to the counter. Returns true when that makes `period`, and starts again from 0.
    bool countTo(int period);
    bool isNextTheLast(int period) const { return counter >= period - 1; }

    bool canAppearOutsideShops() const;
    static void showRewards(const std::string& title); // the rewards of the room
};

// Works a few times in a run. The counter, "{n}" in its text, says how many are left; a second text is for
// the last one.
class FewUses : public RelicVerbs {
public:
    void assignCounter(int left) override;
    std::string composeDescription() const override;

protected:
    using RelicVerbs::RelicVerbs;
    bool useOne(); // false when none was left
};

template <class Relic, class Base = RelicVerbs> class RelicOf : public Base {
public:
    Ref<AbstractRelic> createCopy() const override { return make<Relic>(); }

protected:
    RelicOf() : Base(Relic::row) {}
};

template <class... Relics> RelicList oneOfEachRelic() { return {make<Relics>()...}; }

} // namespace quillmarn
