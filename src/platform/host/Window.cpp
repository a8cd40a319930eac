#include "platform/host/Window.h"

#include "platform/host/Keyboard.h"
#include "platform/host/Picture.h"
#include "platform/host/TextBox.h"
#include "platform/host/TouchScreen.h"
#include "platform/host/Typing.h"
#include "platform/host/XServer.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>
#include <string_view>
#include <unordered_map>
#include <utility>

namespace platform {

namespace {

[[noreturn]] void fail(const std::string& what) { throw std::runtime_error(what + SDL_GetError()); }

int codeOf(SDL_Keycode key) {
    if (key >= SDLK_a && key <= SDLK_z) return 29 + key - SDLK_a;
    if (key >= SDLK_0 && key <= SDLK_9) return 7 + key - SDLK_0;
    if (key >= SDLK_F1 && key <= SDLK_F12) return 244 + key - SDLK_F1;
    if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return 145 + key - SDLK_KP_1;
    static const std::unordered_map<SDL_Keycode, int> OTHERS = {
        {SDLK_UP, 19},        {SDLK_DOWN, 20},      {SDLK_LEFT, 21},        {SDLK_RIGHT, 22},
        {SDLK_COMMA, 55},     {SDLK_PERIOD, 56},    {SDLK_LALT, 57},        {SDLK_RALT, 58},
        {SDLK_LSHIFT, 59},    {SDLK_RSHIFT, 60},    {SDLK_TAB, 61},         {SDLK_SPACE, 62},
        {SDLK_RETURN, 66},    {SDLK_KP_ENTER, 66},  {SDLK_BACKSPACE, 67},   {SDLK_BACKQUOTE, 68},
        {SDLK_MINUS, 69},     {SDLK_EQUALS, 70},    {SDLK_LEFTBRACKET, 71}, {SDLK_RIGHTBRACKET, 72},
        {SDLK_BACKSLASH, 73}, {SDLK_SEMICOLON, 74}, {SDLK_QUOTE, 75},       {SDLK_SLASH, 76},
        {SDLK_PAGEUP, 92},    {SDLK_PAGEDOWN, 93},  {SDLK_HOME, 3},         {SDLK_DELETE, 112},
        {SDLK_LCTRL, 129},    {SDLK_RCTRL, 130},    {SDLK_ESCAPE, 131},     {SDLK_END, 132},
        {SDLK_INSERT, 133},   {SDLK_KP_0, 144},     {SDLK_COLON, 243},
    };
    const auto found = OTHERS.find(key);
    return found == OTHERS.end() ? 0 : found->second;
}

// Goes by what stands on the key, or by the key's place where the layout has no Latin letter or number there:
// on a Russian keyboard "у" is E.
int engineKey(const SDL_Keysym& key) {
    const int code = codeOf(key.sym), letter = key.scancode - SDL_SCANCODE_A,
              number = key.scancode - SDL_SCANCODE_1;
    if (code == 0 && letter >= 0 && letter < 26) return 29 + letter;
    if (code == 0 && number >= 0 && number < 10) return 7 + (number + 1) % 10;
    return code;
}

void pasteIntoTextBox() {
    char* text = SDL_GetClipboardText();
    TextBox::type(text);
    SDL_free(text);
}

bool isOffscreen() {
    const char* const driver = SDL_GetCurrentVideoDriver();
    return !driver || driver == std::string_view("offscreen");
}

SDL_Rect desktop() {
    SDL_Rect bounds;
    if (SDL_GetDisplayBounds(0, &bounds) != 0) fail("The size of the display is unknown: ");
    return bounds;
}

bool hasTouchScreen() {
    for (int i = 0; i < SDL_GetNumTouchDevices(); ++i)
        if (SDL_GetTouchDeviceType(SDL_GetTouchDevice(i)) == SDL_TOUCH_DEVICE_DIRECT) return true;
    return false;
}

// Settles the size that the mode gets on this desktop, and answers the flags of its window.
Uint32 fitToDesktop(WindowMode& mode) {
    if (isOffscreen()) return 0;
    const SDL_Rect room = desktop();
    // The window's frame and the desktop's panels need room too, or they would cover some of it.
    if (mode.kind == WindowMode::Kind::FRAMED && mode.width <= room.w - 16 && mode.height <= room.h - 80)
        return 0;
    if (mode.kind != WindowMode::Kind::FULL_SCREEN) {
        mode.width = room.w;
        mode.height = room.h;
        return SDL_WINDOW_FULLSCREEN_DESKTOP;
    }
    const double share = std::min({1.0, double(room.w) / mode.width, double(room.h) / mode.height});
    mode.width = int(std::lround(mode.width * share));
    mode.height = int(std::lround(mode.height * share));

    // With several screens X11 may lose one when the mode changes, and the game with it.
    SDL_DisplayMode wanted{0, mode.width, mode.height, 0, nullptr}, nearest;
    if (SDL_GetNumVideoDisplays() > 1 || !SDL_GetClosestDisplayMode(0, &wanted, &nearest))
        return SDL_WINDOW_FULLSCREEN_DESKTOP;
    mode.width = nearest.w;
    mode.height = nearest.h;
    // A window with a mode of its own is minimised whenever another one gets the focus.
    const bool isDesktops = nearest.w == room.w && nearest.h == room.h;
    return isDesktops ? SDL_WINDOW_FULLSCREEN_DESKTOP : SDL_WINDOW_FULLSCREEN;
}

// Each press gets a frame of its own: else one would be lost, come before the last one has taken effect, or
// count where the pointer has gone since. What is hammered on counts once: nobody has seen what it brings.
bool waitsForFrame(const SDL_Event& next) {
    const bool isPressUnseen = Keyboard::hasPress() || TouchScreen::hasSecondPress();
    switch (next.type) {
    case SDL_KEYDOWN:
        if (next.key.repeat || TextBox::isEditing()) return false;
        return TouchScreen::isReporting() ||
               (isPressUnseen && !Keyboard::isHammeredOn(engineKey(next.key.keysym)));
    case SDL_MOUSEMOTION:
        return isPressUnseen &&
               TouchScreen::isElsewhere(Picture::across(next.motion.x), Picture::down(next.motion.y));
    case SDL_MOUSEBUTTONDOWN: {
        const bool isHammered =
            next.button.button == SDL_BUTTON_LEFT &&
            TouchScreen::isHammeredOn(Picture::across(next.button.x), Picture::down(next.button.y));
        return isPressUnseen || (TouchScreen::isReporting() && !isHammered);
    }
    default: return false;
    }
}

} // namespace

Window::Window(const std::string& title, const WindowMode& wanted) {
    unsetenv("LIBGL_DRIVERS_PATH"); // the rpath finds the system's Mesa, which takes no drivers but its own
    SDL_setenv("__GL_YIELD", "USLEEP", 0); // NVIDIA's driver would wait for the screen with a core busy
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());      // the desktop tells who keeps the screen on
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"); // until the window has the focus
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // KDE would turn off all windows' effects
    // SDL goes back to this handler when it quits.
    XServer::outliveErrors();
    // By EGL, NVIDIA's driver opens no window for SDL under X11, and under Xwayland none that the card draws.
    if (!open(title, wanted, Way::GLX) && !open(title, wanted, Way::EGL)) fail("The window does not open: ");
    SDL_GL_SetSwapInterval(wanted.vsync);
    if (!isOffscreen()) TouchScreen::isThere = hasTouchScreen();
    hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    SDL_StopTextInput(); // SDL starts with text input, and an input method would swallow keys
    fitPicture(width, height);
}

bool Window::open(const std::string& title, WindowMode mode, Way way) {
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, way == Way::EGL ? "1" : "0");
    if (SDL_Init(SDL_INIT_VIDEO) != 0) {
        // The player may have set SDL_VIDEODRIVER to Wayland's for all sessions, where this one has an X server.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, nullptr, SDL_HINT_OVERRIDE);
        if (SDL_Init(SDL_INIT_VIDEO) != 0) fail("There is no display to open the window on: ");
    }
    // SDL has just set a handler of its own, which hangs while the screen's mode is not the desktop's.
    XServer::outliveErrors();
    // Without a display SDL falls back to the offscreen driver, and nobody would see the game.
    if (isOffscreen() && !SDL_GetHint(SDL_HINT_VIDEODRIVER))
        throw std::runtime_error("There is no display to open the window on.");
    // EGL finds out itself what kind of display SDL has. The session's kind may be another, and it would crash.
    if (!isOffscreen()) unsetenv("EGL_PLATFORM");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);

    const Uint32 flags = fitToDesktop(mode);
    width = mode.width;
    height = mode.height;
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_OPENGL | flags);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) SDL_QuitSubSystem(SDL_INIT_VIDEO); // closes the window, too
    return context;
}

Window::~Window() {
    SDL_FreeCursor(hand);
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_Quit();
}

bool Window::fitsDesktop(int width, int height) {
    return isOffscreen() || (width <= desktop().w && height <= desktop().h);
}

void Window::showPointer() {
    if (std::exchange(shownPointer, Pointer::shape) == Pointer::shape) return;
    SDL_ShowCursor(shownPointer != Pointer::Shape::NONE);
    SDL_SetCursor(shownPointer == Pointer::Shape::HAND ? hand : SDL_GetDefaultCursor());
}

void Window::processMessages() {
    showPointer();
    Typing::follow(height);

    SDL_PumpEvents();
    closeRequested |= SDL_HasEvent(SDL_QUIT) == SDL_TRUE; // ahead of the presses that wait for a frame
    SDL_Event event;
    const auto next = [&event](SDL_eventaction what) {
        return SDL_PeepEvents(&event, 1, what, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1;
    };
    while (next(SDL_PEEKEVENT) && !waitsForFrame(event) && next(SDL_GETEVENT)) handle(event);
    Typing::endFrame();
    const auto isMinimised = [this] { return SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED; };
    if (!isMinimised() || closeRequested) return;
    onAway(true);
    while (isMinimised() && !closeRequested)
        if (SDL_WaitEvent(&event)) handle(event);
    onAway(false);
}

void Window::fitPicture(int windowWidth, int windowHeight) {
    Picture::scale = std::min(float(windowWidth) / float(width), float(windowHeight) / float(height));
    Picture::x = (windowWidth - Picture::scaled(width)) / 2;
    Picture::y = (windowHeight - Picture::scaled(height)) / 2;
}

void Window::setFocus(bool isOurs) {
    hasFocus = isOurs;
    onFocus(isOurs);
    isOurs ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    if (!isOurs) XServer::allowScreenSaver(window);
    if (!isOurs && heldButtons & SDL_BUTTON_LMASK) TouchScreen::letGo();
    if (!isOurs) TouchScreen::setSecondButton(false);
    // A button that is already held when the window gets the focus makes no click when it is let go.
    heldButtons = isOurs ? SDL_GetGlobalMouseState(nullptr, nullptr) : 0;
}

void Window::handleButton(int button, bool isDown, int x, int y) {
    const uint32_t mask = SDL_BUTTON(button);
    const bool wasDown = heldButtons & mask;
    // If a button was let go outside the window, SDL misses that, and tells only the end of its next press.
    if (!isDown && !wasDown && hasFocus) handleButton(button, true, x, y);
    heldButtons = isDown ? heldButtons | mask : heldButtons & ~mask;
    if (button == SDL_BUTTON_LEFT) isDown ? TouchScreen::touchDown(x, y) : TouchScreen::touchUp(x, y);
    if (button == SDL_BUTTON_RIGHT) TouchScreen::setSecondButton(isDown);
}

void Window::handle(const SDL_Event& event) {
    if (Typing::handle(event)) return;
    switch (event.type) {
    case SDL_QUIT: closeRequested = true; break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) setFocus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) setFocus(false);
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
            fitPicture(event.window.data1, event.window.data2);
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        TouchScreen::isFinger = event.button.which == SDL_TOUCH_MOUSEID;
        handleButton(event.button.button, event.type == SDL_MOUSEBUTTONDOWN, Picture::across(event.button.x),
                     Picture::down(event.button.y));
        break;
    case SDL_MOUSEMOTION:
        // SDL reports neither the press nor the release of the click that brings the window to the front,
        // so a button counts as held only if this event says so, too.
        (heldButtons & event.motion.state & SDL_BUTTON_LMASK
             ? TouchScreen::touchMoved
             : TouchScreen::pointAt)(Picture::across(event.motion.x), Picture::down(event.motion.y));
        break;
    case SDL_MOUSEWHEEL: TouchScreen::turnWheel(event.wheel.y); break;
    case SDL_KEYDOWN:
        if (event.key.keysym.mod & KMOD_GUI) break; // meant for the desktop: Super+E would end the turn
        if (TextBox::isEditing() && engineKey(event.key.keysym) == codeOf(SDLK_v) &&
            event.key.keysym.mod & KMOD_CTRL)
            pasteIntoTextBox();
        else
            Keyboard::press(engineKey(event.key.keysym), event.key.repeat);
        break;
    case SDL_KEYUP: Keyboard::release(engineKey(event.key.keysym)); break;
    }
}

void Window::setIcon(int iconWidth, int iconHeight, const uint8_t* rgba) {
    SDL_Surface* const icon = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<uint8_t*>(rgba), iconWidth, iconHeight, 32, 4 * iconWidth, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, icon); // takes a copy
    SDL_FreeSurface(icon);
}

void Window::update() {
    SDL_GL_SwapWindow(window);
    if (isOffscreen()) glFinish(); // offscreen a swap waits for nothing, and unpainted frames would pile up
}

void Window::setVerticalSync(bool isOn) { SDL_GL_SetSwapInterval(isOn); }

} // namespace platform
