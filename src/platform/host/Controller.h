#pragma once
#include <array>
#include <deque>
#include <map>
#include <set>
#include <vector>

union SDL_Event;

namespace platform {

class ControllerListener {
public:
    virtual ~ControllerListener() = default;
    // Axes: 0 left stick Y, 1 left stick X, 2 right stick Y, 3 right stick X, 4 and 5 the triggers; up and
    // left are negative.
    virtual void onAxisMoved(int axis, float value) = 0;
    virtual void onButtonDown(int code) = 0;
    virtual void onButtonUp(int code) = 0;
};

// All controllers count as one, since nobody knows which of them the player holds. Each push counts, whatever
// the others hold; one may lie on a button.
class Controller {
public:
    static void detect(); // from then on controllers may come and go
    static bool isConnected() { return !devices.empty(); }
    // Tells the listeners what is new. Each press gets a call of its own, and ends in a later one.
    static void pollAll();

    static void addInputListener(ControllerListener* listener);
    static void removeInputListener(ControllerListener* listener) { std::erase(listeners, listener); }

private:
    static constexpr int BUTTONS = 15, PARTS = BUTTONS + 6;
    struct Device {
        std::array<int, PARTS> values{};
        std::array<int, 2> rests{}; // the least that each trigger has shown: some rest half pressed
    };
    struct Move {
        int part; // a button, or from BUTTONS on an axis
        int value;
    };
    struct Push {
        int device, side;
        int copiesEnd; // the poll from which on the same push by another controller is no copy
    };

    static void connect();
    static int note(void*, SDL_Event* event);
    static void add(Move move, bool isPush);

    static inline std::map<int, Device> devices; // by SDL's number, which no later one gets again
    static inline std::set<int> known;           // also those that are of no use
    static inline bool isNewThere = false;
    static inline std::array<Push, PARTS> pushes{}; // the last one of each part
    static inline int polls = 0;
    static inline std::deque<Move> moves;          // that no listener has heard of
    static inline std::array<int, PARTS> values{}; // that the listeners have heard of
    static inline std::vector<ControllerListener*> listeners;
};

} // namespace platform
