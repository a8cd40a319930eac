#include "platform/host/XServer.h"

#include <SDL.h>
#include <SDL_syswm.h>

namespace platform::XServer {

// Calls a function of a library that is there wherever SDL can use an X server.
template <class Result, class... Arguments>
static Result call(const char* library, const char* name, Arguments... arguments) {
    const auto function =
        reinterpret_cast<Result (*)(Arguments...)>(SDL_LoadFunction(SDL_LoadObject(library), name));
    return function ? function(arguments...) : Result();
}

void outliveErrors() {
    const XErrorHandler ignore = [](Display*, XErrorEvent*) { return 0; };
    call<XErrorHandler>("libX11.so.6", "XSetErrorHandler", ignore);
}

void allowScreenSaver(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return;
    Display* const display = info.info.x11.display;
    int event = 0, error = 0;
    if (call<Bool>("libXss.so.1", "XScreenSaverQueryExtension", display, &event, &error))
        call<void>("libXss.so.1", "XScreenSaverSuspend", display, False);
}

} // namespace platform::XServer
