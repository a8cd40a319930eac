#include "platform/console/Controller.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace platform {

namespace {
// By SDL's numbers of axes and buttons.
constexpr std::array<int, 6> AXES = {1, 0, 3, 2, 4, 5};
constexpr std::array<int, 15> BUTTON_CODES = {0, 1, 2, 3, 6, 100, 7, 8, 9, 4, 5, -2000, 2000, -2001, 2001};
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
    if (event->type != SDL_CONTROLLERBUTTONDOWN && event->type != SDL_CONTROLLERAXISMOTION) return 0;
    for (const auto& controller : controllers) {
        if (controller->device != SDL_GameControllerFromInstanceID(event->cbutton.which)) continue;
        if (event->type == SDL_CONTROLLERBUTTONDOWN) {
            controller->pressed |= 1u << event->cbutton.button;
        } else {
            int& furthest = controller->furthest[event->caxis.axis];
            if (std::abs(event->caxis.value) > std::abs(furthest)) furthest = event->caxis.value;
        }
    }
    return 0;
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
        const int now = SDL_GameControllerGetAxis(device, SDL_GameControllerAxis(i)),
                  since = std::exchange(furthest[i], 0);
        const float value = float(std::abs(since) > std::abs(now) ? since : now) / 32767;
        if (value == std::exchange(axes[i], value)) continue;
        for (ControllerListener* listener : listeners) listener->onAxisMoved(*this, AXES[i], value);
    }
    const uint32_t before = buttons, since = std::exchange(pressed, 0) & ~before;
    for (size_t i = 0; i < BUTTON_CODES.size(); ++i) {
        const uint32_t bit = 1u << i;
        const bool isDown = since & bit || SDL_GameControllerGetButton(device, SDL_GameControllerButton(i));
        buttons = isDown ? buttons | bit : buttons & ~bit;
        if (isDown == bool(before & bit)) continue;
        for (ControllerListener* listener : listeners)
            isDown ? listener->onButtonDown(*this, BUTTON_CODES[i])
                   : listener->onButtonUp(*this, BUTTON_CODES[i]);
    }
}

} // namespace platform
