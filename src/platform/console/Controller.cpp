#include "platform/console/Controller.h"

#include <SDL.h>

#include <algorithm>
#include <bitset>
#include <cstdlib>

namespace platform {

namespace {
// The game's numbers for axes and its codes for buttons, in the order in which SDL counts them.
constexpr std::array<int, 6> AXIS_NUMBERS = {1, 0, 3, 2, 4, 5};
constexpr std::array<int, 15> BUTTON_CODES = {0, 1, 2, 3, 6, 100, 7, 8, 9, 4, 5, -2000, 2000, -2001, 2001};

constexpr int FULL = 32767; // an axis pushed as far as it goes, or a pressed button
int sideOf(int value) { return (value > FULL / 2) - (value < -FULL / 2); }
} // namespace

void Controller::detect() {
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    SDL_DelEventWatch(note, nullptr);
    SDL_AddEventWatch(note, nullptr);
    controllers.clear();
    for (int i = 0; i < SDL_NumJoysticks(); ++i)
        if (SDL_GameController* device = SDL_GameControllerOpen(i))
            controllers.emplace_back(new Controller(device));
}

void Controller::pollAll() {
    for (const auto& controller : controllers) controller->poll();
}

int Controller::note(void*, SDL_Event* event) {
    Move move;
    switch (event->type) {
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        if (event->cbutton.button >= BUTTONS) return 0;
        move = {event->cbutton.button, event->cbutton.state * FULL};
        break;
    case SDL_CONTROLLERAXISMOTION: move = {BUTTONS + event->caxis.axis, event->caxis.value}; break;
    default: return 0;
    }
    for (const auto& controller : controllers)
        if (controller->device == SDL_GameControllerFromInstanceID(event->cdevice.which))
            controller->add(move);
    return 0;
}

void Controller::add(Move move) {
    const int push = std::abs(move.value);
    if (push > FULL * 2 / 5 && push <= FULL / 2) return; // a thumb that trembles there would press twice
    const auto isOfSame = [&](const Move& other) { return other.part == move.part; };
    const auto last = std::find_if(moves.rbegin(), moves.rend(), isOfSame);
    const bool isFirst = last == moves.rend();
    if (sideOf(move.value) == sideOf(isFirst ? values[move.part] : last->value)) {
        // A stick that trembles under a thumb presses nothing. Its new value is told ahead of the presses
        // that wait, or replaces its own last value if that waits too.
        isFirst ? moves.push_front(move) : void(last->value = move.value);
        return;
    }
    const bool isStep = move.part >= SDL_CONTROLLER_BUTTON_DPAD_UP; // the d-pad, a stick or a trigger
    const bool isHammered = !isStep && move.value != 0 && moves.size() >= 4 &&
                            std::all_of(moves.end() - 4, moves.end(), isOfSame);
    isHammered ? moves.pop_back() : moves.push_back(move);
}

std::string Controller::name() const {
    const char* name = SDL_GameControllerName(device);
    return name ? name : "unnamed";
}

void Controller::addInputListener(ControllerListener* listener) {
    if (std::ranges::find(listeners, listener) == listeners.end()) listeners.push_back(listener);
}

void Controller::poll() {
    std::bitset<BUTTONS + AXES> pressed;
    for (; !moves.empty(); moves.pop_front()) {
        const auto [part, value] = moves.front();
        const int side = sideOf(value);
        const bool isTurn = side != sideOf(values[part]);
        if (isTurn && (side == 0 ? pressed[part] : pressed.any())) return;
        if (isTurn && side != 0) pressed.set(part);
        values[part] = value;
        for (ControllerListener* listener : listeners)
            if (part >= BUTTONS)
                listener->onAxisMoved(*this, AXIS_NUMBERS[part - BUTTONS], float(value) / FULL);
            else if (isTurn)
                value ? listener->onButtonDown(*this, BUTTON_CODES[part])
                      : listener->onButtonUp(*this, BUTTON_CODES[part]);
    }
}

} // namespace platform
