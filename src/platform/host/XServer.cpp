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

} // namespace platform::XServer
