#pragma once

namespace platform {

// The screen the frame loop draws on. Its size in pixels is the same for the whole run.
class Display {
public:
    virtual ~Display() = default;
    virtual int getWidth() const = 0;
    virtual int getHeight() const = 0;
    // Takes in what the player did since the last frame. Returns only when there is a frame to draw or the
    // game is to end.
    virtual void processMessages() = 0;
    virtual bool isCloseRequested() const = 0;
    virtual void update() = 0; // shows what was drawn
    virtual void setVerticalSync(bool /*isOn*/) {}
};

} // namespace platform
