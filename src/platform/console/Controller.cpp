#include "platform/console/Controller.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

namespace platform {

namespace {
// By SDL's numbers of axes and buttons.
constexpr std::array<int, 6> AXES = {1, 0, 3, 2, 4, 5};
constexpr std::array<int, 15> BUTTON_CODES = {0, 1, 2, 3, 6, 100, 7, 8, 9, 4, 5, -2000, 2000, -2001, 2001};
} // namespace

void Controller::detect() {
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    controllers.clear();
    for (int i = 0; i < SDL_NumJoysticks(); ++i)
        if (SDL_GameController* device = SDL_GameControllerOpen(i))
            controllers.emplace_back(new Controller(device));
}

void Controller::pollAll() {
    for (const auto& controller : controllers) controller->poll();
}

std::string Controller::name() const {
    const char* name = SDL_GameControllerName(device);
    return name ? name : "unnamed";
}

void Controller::addInputListener(ControllerListener* listener) {
    if (std::ranges::find(listeners, listener) == listeners.end()) listeners.push_back(listener);
}

void Controller::poll() {
    for (size_t i = 0; i < AXES.size(); ++i) {
        const float value = float(SDL_GameControllerGetAxis(device, SDL_GameControllerAxis(i))) / 32767;
        if (value == std::exchange(axes[i], value)) continue;
        for (ControllerListener* listener : listeners) listener->onAxisMoved(*this, AXES[i], value);
    }
    const uint32_t before = buttons;
    for (size_t i = 0; i < BUTTON_CODES.size(); ++i) {
        const uint32_t bit = 1u << i;
        const bool isDown = SDL_GameControllerGetButton(device, SDL_GameControllerButton(i));
        buttons = isDown ? buttons | bit : buttons & ~bit;
        if (isDown == bool(before & bit)) continue;
        for (ControllerListener* listener : listeners)
            isDown ? listener->onButtonDown(*this, BUTTON_CODES[i])
                   : listener->onButtonUp(*this, BUTTON_CODES[i]);
    }
}

} // namespace platform
