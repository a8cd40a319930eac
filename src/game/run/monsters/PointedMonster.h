#pragma once
#include "game/base/core/Types.h"

namespace quillmarn {

// The monster that somebody points or aims at; null once it has gone or the fight is over.
class PointedMonster {
public:
    PointedMonster& operator=(AbstractMonster* newMonster) {
        monster = newMonster;
        return *this;
    }
    operator AbstractMonster*() const;
    AbstractMonster* operator->() const { return *this; }

private:
    AbstractMonster* monster = nullptr; // may dangle: looked up in the group before use
};

} // namespace quillmarn
