#pragma once
// A game, and all that AutoPlayer can do to it: wait, tap, drag, scroll and type.
#include "game/base/input/Hitbox.h"
#include "support/GameDriver.h"

#include <functional>
#include <stdexcept>

namespace support {

// The game has not done what a player may expect of it.
struct Fault : std::runtime_error {
    using runtime_error::runtime_error;
};

struct Point {
    float x, y;
    bool operator==(const Point&) const = default;
};
inline Point middleOf(const quillmarn::Hitbox& box) { return {box.cX, box.cY}; }

class Hands {
public:
    using Condition = std::function<bool()>;
    using Place = std::function<Point()>; // of something that may move

    explicit Hands(Screen screen = Screen::NONE, ScreenSize size = {}); // starts the game, up to the menu
    ~Hands();
    static void finishWriting(); // waits until no thread of the game is left

    // Repeats `attempt` until `isDone`. False if another screen has come up instead. If it takes too long, a
    // Fault tells `what` could not be done.
    bool insist(const char* what, const Condition& isDone, const std::function<void()>& attempt);
    bool waitFor(const char* what, const Condition& isDone);
    bool tapUntil(const char* what, const quillmarn::Hitbox& box, const Condition& isDone);
    void tapAway(const char* what, const quillmarn::Hitbox& box); // until another screen comes up
    bool waitUntilStill(const Place& place);
    bool scrollTo(const Place& place); // near the middle, or as far as the list goes

    void look();           // waits half a second: the game ignores hasty taps
    void tap(Point point); // a point outside the picture is not tapped
    void drag(Point from, Point to);
    void pointAt(Point point);

    void countFramesAnew(); // so that the same play has the same frames drawn

    int drawsEvery = 0;               // draws one frame in so many; 0: none
    std::function<void()> afterFrame; // called after each frame of a run

private:
    struct Game;
    Point inWindow(Point point) const;

    const std::unique_ptr<Game> game;

public:
    GameDriver driver;
};

} // namespace support
