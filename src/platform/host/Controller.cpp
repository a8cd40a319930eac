#include "platform/host/Controller.h"

#include "compat/LogManager.h"

#include <SDL.h>

#include <algorithm>
#include <bitset>
#include <cstdlib>
#include <string>
#include <utility>

namespace platform {

namespace {
// The game's numbers for axes and its codes for buttons, in the order in which SDL counts them.
constexpr std::array<int, 6> AXIS_NUMBERS = {1, 0, 3, 2, 4, 5};
constexpr std::array<int, 15> BUTTON_CODES = {0, 1, 2, 3, 6, 100, 7, 8, 9, 4, 5, -2000, 2000, -2001, 2001};

// Steam and others add controllers that repeat what one does. Their push comes within so many polls, sooner than
// a second player can react to the first.
constexpr int COPY_DELAY = 10;

constexpr int FULL = 32767; // an axis pushed as far as it goes, or a pressed button
int sideOf(int value) { return (value > FULL / 2) - (value < -FULL / 2); }

// Since their firmware of 2021 Xbox One S and Elite 2 controllers have the buttons of the Series X by
// Bluetooth. SDL 2.26 knows only that one, and takes X for Y on the others; later releases ask the device.
void introduceXboxControllers() {
    char* const seriesX =
        SDL_GameControllerMappingForGUID(SDL_JoystickGetGUIDFromString("050000005e040000130b000011050000"));
    if (!seriesX) return;
    for (const char* const model : {"200b", "220b"})
        SDL_GameControllerAddMapping(std::string(seriesX).replace(16, 4, model).c_str());
    SDL_free(seriesX);
}
} // namespace

void Controller::detect() {
    // A running Steam adds a controller for the games that it has started itself. In those its own value of this
    // hint goes before ours. Later releases of SDL leave that controller out by themselves.
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_IGNORE_DEVICES, "0x28de/0x11ff");
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    introduceXboxControllers();
    SDL_DelEventWatch(note, nullptr);
    SDL_AddEventWatch(note, nullptr);
    connect();
}

void Controller::connect() {
    const compat::Logger logger = compat::LogManager::obtainLogger();
    isNewThere = false;
    for (int i = 0; i < SDL_NumJoysticks(); ++i) {
        const int id = SDL_JoystickGetDeviceInstanceID(i);
        if (!known.insert(id).second) continue;
        const char* const given = SDL_JoystickNameForIndex(i);
        const std::string name = given ? given : "unnamed";
        if (SDL_GameControllerOpen(i)) {
            devices[id] = {.rests = {FULL / 2, FULL / 2}};
            logger.logInfo("Controller: " + name);
        } else // some keyboards and mice pass for joysticks, too
            logger.logInfo("Not used as a controller: " + name + ". " + SDL_GetError());
    }
}

int Controller::note(void*, SDL_Event* event) {
    Move move;
    switch (event->type) {
    case SDL_JOYDEVICEADDED: isNewThere = true; return 0;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        if (event->cbutton.button >= BUTTONS) return 0;
        move = {event->cbutton.button, event->cbutton.state * FULL};
        break;
    case SDL_CONTROLLERAXISMOTION: move = {BUTTONS + event->caxis.axis, event->caxis.value}; break;
    default: return 0;
    }
    const int id = event->cdevice.which;
    const auto device = devices.find(id);
    if (device == devices.end()) return 0;
    auto& [values, rests] = device->second;

    if (const int trigger = move.part - BUTTONS - SDL_CONTROLLER_AXIS_TRIGGERLEFT; trigger >= 0) {
        int& rest = rests[trigger];
        rest = std::min(rest, move.value);
        move.value = (move.value - rest) * FULL / (FULL - rest);
    }
    const int push = std::abs(move.value);
    if (push > FULL * 2 / 5 && push <= FULL / 2) return 0; // a thumb that trembles there would press twice

    const int side = sideOf(move.value), before = sideOf(std::exchange(values[move.part], move.value));
    const bool isPush = side != 0 && side != before;
    Push& last = pushes[move.part];
    const bool isCopy = last.device != id && last.side == side && polls < last.copiesEnd;
    if (isPush && !isCopy) last = {id, side, polls + COPY_DELAY};
    if (last.device == id) add(move, isPush); // what the others hold or let go counts for nothing
    return 0;
}

void Controller::add(Move move, bool isPush) {
    const auto isSamePart = [&](const Move& other) { return other.part == move.part; };
    const auto last = std::find_if(moves.rbegin(), moves.rend(), isSamePart);
    const bool isFirst = last == moves.rend();
    const bool isSameSide = sideOf(move.value) == sideOf(isFirst ? values[move.part] : last->value);
    if (isSameSide && !isPush) {
        // A stick that trembles under a thumb presses nothing. Its new value is told ahead of the presses
        // that wait, or replaces its own last value if that waits too.
        isFirst ? moves.push_front(move) : void(last->value = move.value);
        return;
    }
    if (isSameSide) moves.push_back({move.part, 0}); // another controller holds it

    const bool isStep = move.part >= SDL_CONTROLLER_BUTTON_DPAD_UP; // the d-pad, a stick or a trigger
    const bool isHammered = !isStep && move.value != 0 && moves.size() >= 4 &&
                            std::all_of(moves.end() - 4, moves.end(), isSamePart);
    isHammered ? moves.pop_back() : moves.push_back(move);
}

void Controller::addInputListener(ControllerListener* listener) {
    if (std::ranges::find(listeners, listener) == listeners.end()) listeners.push_back(listener);
}

void Controller::pollAll() {
    ++polls;
    std::erase_if(devices, [](const auto& device) {
        SDL_GameController* const handle = SDL_GameControllerFromInstanceID(device.first);
        if (SDL_GameControllerGetAttached(handle)) return false;
        // SDL has let go of what was held on a controller that has gone, but may half press a trigger first.
        std::erase_if(moves, [](const Move& move) { return sideOf(move.value) != 0; });
        SDL_GameControllerClose(handle);
        return true;
    });
    if (isNewThere) connect();

    const auto isShorterPush = [](const Move& one, const Move& other) {
        return std::min(one.part, other.part) >= BUTTONS && one.part != other.part &&
               sideOf(one.value) != 0 && std::abs(one.value) < std::abs(other.value);
    };
    std::bitset<PARTS> pressed;
    for (; !moves.empty(); moves.pop_front()) {
        // Both ways of a slanting push may come at once. The longer one is told first.
        if (moves.size() > 1 && isShorterPush(moves[0], moves[1])) std::swap(moves[0], moves[1]);
        const auto [part, value] = moves.front();
        const int side = sideOf(value);
        const bool isTurn = side != sideOf(values[part]);
        if (isTurn && (side == 0 ? pressed[part] : pressed.any())) return;
        if (isTurn && side != 0) pressed.set(part);
        values[part] = value;
        for (ControllerListener* listener : listeners)
            if (part >= BUTTONS)
                listener->onAxisMoved(AXIS_NUMBERS[part - BUTTONS], float(value) / FULL);
            else if (isTurn)
                value ? listener->onButtonDown(BUTTON_CODES[part]) : listener->onButtonUp(BUTTON_CODES[part]);
    }
}

} // namespace platform
