#pragma once
#include "game/base/core/Types.h"

namespace quillmarn {

// Whom somebody points or aims at: nobody any more once that monster has gone, or the fight is over.
class PointedMonster {
public:
    PointedMonster& operator=(AbstractMonster* newMonster) {
        monster = newMonster;
        return *this;
    }
    operator AbstractMonster*() const;
    AbstractMonster* operator->() const { return *this; }

private:
    AbstractMonster* monster = nullptr; // it may be long gone
};

} // namespace quillmarn
