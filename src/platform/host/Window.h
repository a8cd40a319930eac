#pragma once
#include "platform/host/Display.h"
#include "platform/host/Pointer.h"

#include <cstdint>
#include <functional>
#include <string>

struct SDL_Cursor;
struct SDL_Window;
union SDL_Event;

namespace platform {

struct WindowMode {
    enum class Kind { FRAMED, FULL_SCREEN, WHOLE_DESKTOP };
    int width = 1920, height = 1080; // where the desktop has room for it
    Kind kind = Kind::FRAMED;
    bool vsync = true;
};

// A window with an OpenGL ES context, which is current from then on. The left mouse button is the player's
// finger; real fingers work as well.
class Window final : public Display {
public:
    explicit Window(const std::string& title, const WindowMode& mode = {});
    ~Window() override;

    int getWidth() const override { return width; }
    int getHeight() const override { return height; }
    void processMessages() override; // waits while the window is minimised
    bool isCloseRequested() const override { return closeRequested; }
    void update() override;
    void setVerticalSync(bool isOn) override;

    void setIcon(int width, int height, const uint8_t* rgba);

    static bool fitsDesktop(int width, int height); // offscreen any size does

    // Told when the window is minimised and when it is back.
    std::function<void(bool isAway)> onAway = [](bool) {};
    std::function<void(bool hasFocus)> onFocus = [](bool) {};

private:
    enum class Way { GLX, EGL }; // to OpenGL under X11
    bool open(const std::string& title, WindowMode mode, Way way);
    void handle(const SDL_Event& event);
    void handleButton(int button, bool isDown, int x, int y);
    void setFocus(bool isOurs);
    void fitPicture(int windowWidth, int windowHeight);
    void showPointer();

    int width = 0, height = 0;
    SDL_Window* window = nullptr;
    void* context = nullptr;
    SDL_Cursor* hand = nullptr;
    Pointer::Shape shownPointer = Pointer::Shape::ARROW;
    bool closeRequested = false;
    bool hasFocus = true;
    uint32_t heldButtons = 0; // of the mouse
};

} // namespace platform
