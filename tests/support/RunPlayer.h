#pragma once
// Plays a run of the real game to its end screen, at random. Ways, rewards, chests, potions and options are
// tapped, all other choices are made with the keys; the cards of a fight are AutoPlayer's.
#include "support/AutoPlayer.h"
#include "support/GameDriver.h"

namespace quillmarn {
class Hitbox;
}

namespace support {

class RunPlayer {
public:
    enum class Way {
        HONEST,
        HELPED // hit points are kept up, long fights are cut short, and the three keys are given
    };

    RunPlayer(GameDriver& driver, int64_t seed, Way way)
        : driver(driver), way(way), dice(seed), fighter(seed) {}

    bool playToTheEnd();             // false when a floor cannot be left
    std::string whereabouts() const; // for a failure's message

private:
    void step();
    void help();
    void fight();
    void usePotion();
    void visitRoom();
    void chooseWay();
    void takeRewards();
    void pressKeys(std::initializer_list<int> keys); // one of them
    void tap(const quillmarn::Hitbox& box);
    bool oneIn(int times) { return dice.nextInt(times) == 0; }
    template <class List> auto& anyOf(List& list) { return list[size_t(dice.nextInt(int(list.size())))]; }

    GameDriver& driver;
    const Way way;
    compat::util::Random dice;
    AutoPlayer fighter;
    int helpedTurn = 0;
};

} // namespace support
