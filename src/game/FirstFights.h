#pragma once
// Stands in for the title menu and the map: one fight leads to the next, and after a defeat a new run begins.
// Goes as soon as there is a menu; nothing else knows of it but what calls `start`.
#include <cstdint>

#include "game/content/acts/Vadidova.h"

namespace quillmarn {

class FirstFights final : public Vadidova {
public:
    // A new run that stands in its first fight.
    static void start(PlayerClass playerClass, int64_t seed);
    // The same without a fight: for a deck, relics or `monsterList` of one's own before `enterNextFight`.
    static void prepareRun(PlayerClass playerClass, int64_t seed, int ascension = 0);
    static void enterNextFight();
    // Goes on with the run that was saved, if there is one.
    static bool resume(PlayerClass playerClass);

    void update() override;
    void goToNextRoom() override;

private:
    float pause = 0; // since the fight is over
    bool isOver = false;
};

} // namespace quillmarn
