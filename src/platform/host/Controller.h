#pragma once
#include <array>
#include <deque>
#include <vector>

struct _SDL_GameController;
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

// All controllers count as one: nobody knows which of them the player holds, and Steam adds copies, which
// press along or do nothing.
class Controller {
public:
    static void detect(); // from then on controllers may come and go
    static bool isConnected() { return !devices.empty(); }
    // Tells the listeners what is new. Each press gets a call of its own, and ends in a later one.
    static void pollAll();

    static void addInputListener(ControllerListener* listener);
    static void removeInputListener(ControllerListener* listener) { std::erase(listeners, listener); }

private:
    static constexpr int BUTTONS = 15, AXES = 6;
    using Values = std::array<int, BUTTONS + AXES>;
    struct Device {
        _SDL_GameController* handle;
        Values values{};
    };
    struct Move {
        int part; // a button, or from BUTTONS on an axis
        int value;
    };

    static void connect();
    static int note(void*, SDL_Event* event);
    static void add(Move move);

    static inline std::vector<Device> devices;
    static inline bool isNewThere = false;
    static inline std::deque<Move> moves; // that no listener has heard of
    static inline Values values{};        // that the listeners have heard of
    static inline std::vector<ControllerListener*> listeners;
};

} // namespace platform
