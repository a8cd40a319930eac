#pragma once
#include "platform/host/Display.h"

#include <functional>
#include <string>

struct SDL_Window;
union SDL_Event;

namespace platform {

// A window with an OpenGL ES context, which is current from then on: 1920 x 1080 pixels, or the largest of
// that shape that the desktop has room for. The left mouse button is the player's finger; real fingers work
// as well.
class Window final : public Display {
public:
    explicit Window(const std::string& title);
    ~Window() override;

    int getWidth() const override { return width; }
    int getHeight() const override { return height; }
    void processMessages() override; // waits while the window is minimised
    bool isCloseRequested() const override { return closeRequested; }
    void update() override;
    void setVerticalSync(bool isOn) override;

    // Told when the window is minimised and when it is back.
    std::function<void(bool isAway)> onAway = [](bool) {};
    std::function<void(bool hasFocus)> onFocus = [](bool) {};

private:
    void handle(const SDL_Event& event);

    int width = 0, height = 0;
    SDL_Window* window = nullptr;
    void* context = nullptr;
    bool closeRequested = false;
};

} // namespace platform
