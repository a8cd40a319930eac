#pragma once
// What is printed on a card.
#include <initializer_list>

#include "game/base/core/Types.h"

namespace quillmarn {

// A number or a flag, and what the upgrade makes of it: {8, 10}. One value stands for both.
template <class Value> struct Printed {
    Value plain, upgraded;
    constexpr Printed(Value both) : plain(both), upgraded(both) {}
    constexpr Printed(Value plain, Value upgraded) : plain(plain), upgraded(upgraded) {}
};

class CardTagSet {
public:
    constexpr CardTagSet(std::initializer_list<CardTags> tags = {}) {
        for (CardTags tag : tags) bits |= 1 << int(tag);
    }
    constexpr bool holds(CardTags tag) const { return bits >> int(tag) & 1; }

private:
    int bits = 0;
};

struct CardValues {
    Printed<int> cost;                                // X: all the energy there is
    Printed<int> damage = -1, block = -1, magic = -1; // -1: has no such number
    Printed<bool> exhaust = false, ethereal = false, innate = false, selfRetain = false;
    // How many orbs the card may channel. The orbs that would make room for them show their evoke value while
    // the card is held over the fight; with 0 all orbs do, with -1 none.
    Printed<int> evokes = -1;
    bool hitsAll = false;          // its damage is computed for each monster
    const char* preview = nullptr; // id of a card shown beside it, such as one that it makes
    Printed<bool> previewUpgraded = false;
    int misc = 0;                // starting value of the number that it keeps across the run
    const char* image = nullptr; // the portrait, if it is not named after the id; with "/", its whole path
    CardTagSet tags = {};

    static constexpr int X = -1, UNPLAYABLE = -2;
};

struct CardRow : CardValues {
    const char* id; // finds the texts and the portrait, too
    CardRarity rarity;
    CardTarget target;
};

} // namespace quillmarn
