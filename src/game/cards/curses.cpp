// Dead weight in the deck. A curse can neither be played nor upgraded.
#include "game/cards/CardOf.h"

namespace quillmarn {

namespace {

template <class Card> struct Curse : CardOf<Card, CardColor::CURSE, CardType::CURSE> {
    void applyUpgrade() override {}
    void play() {}
};

struct AscendersBane final : Curse<AscendersBane> {
    static constexpr auto row = special("AscendersBane", NONE, {.cost = UNPLAYABLE, .ethereal = true});
};

} // namespace

CardList curses() { return oneOfEach<AscendersBane>(); }

} // namespace quillmarn
