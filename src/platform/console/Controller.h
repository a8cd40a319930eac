#pragma once
#include <array>
#include <deque>
#include <memory>
#include <string>
#include <vector>

struct _SDL_GameController;
union SDL_Event;

namespace platform {

class Controller;

class ControllerListener {
public:
    virtual ~ControllerListener() = default;
    // Axes: 0 left stick Y, 1 left stick X, 2 right stick Y, 3 right stick X, 4 and 5 the triggers; up and
    // left are negative.
    virtual void onAxisMoved(Controller& controller, int axis, float value) = 0;
    virtual void onButtonDown(Controller& controller, int code) = 0;
    virtual void onButtonUp(Controller& controller, int code) = 0;
};

class Controller {
public:
    static inline std::vector<std::unique_ptr<Controller>> controllers; // those connected when detect ran
    static void detect();
    // Tells the listeners what is new. Each press gets a call of its own, and ends in a later one.
    static void pollAll();

    std::string name() const;
    void addInputListener(ControllerListener* listener);
    void removeInputListener(ControllerListener* listener) { std::erase(listeners, listener); }

private:
    static constexpr int BUTTONS = 15, AXES = 6;
    struct Move {
        int part; // a button, or from BUTTONS on an axis
        int value;
    };

    explicit Controller(_SDL_GameController* device) : device(device) {}
    static int note(void*, SDL_Event* event);
    void add(Move move);
    void poll();

    _SDL_GameController* device;
    std::deque<Move> moves; // that no listener has heard of
    std::array<int, BUTTONS + AXES> values{};
    std::vector<ControllerListener*> listeners;
};

} // namespace platform
