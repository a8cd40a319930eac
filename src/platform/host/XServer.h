#pragma once
struct SDL_Window;

// What SDL leaves undone where an X server shows the window. Elsewhere these functions do nothing.
namespace platform::XServer {

// An error that the server reports does not end the program. GLX has it report one where its driver does not
// load; SDL then goes on with EGL.
void outliveErrors();

// Lets the screen go dark again after SDL_DisableScreenSaver. SDL_EnableScreenSaver tells only the desktop's own
// service, not the server.
void allowScreenSaver(SDL_Window* window);

} // namespace platform::XServer
