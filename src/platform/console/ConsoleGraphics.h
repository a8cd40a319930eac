#pragma once
#include "engine/Engine.h"

#include <algorithm>
#include <mutex>

namespace platform {

class Display;

class ConsoleGraphics final : public engine::Graphics {
public:
    explicit ConsoleGraphics(Display& display);

    int getWidth() const override;
    int getHeight() const override;
    float frameDelta() const override { return deltaTime; }
    int framesPerSecond() const override { return fps; }
    int64_t getFrameId() const override { return frameId; }
    void queueTextureDelete(int texture) override;
    void setVerticalSync(bool isOn) override;

    // Keeps the value of the screen-size slider among the settings, which only the game knows.
    static inline std::function<void(float)> storeSliderSetting = [](float) {};

    void updateTime(); // once a frame; also deletes the textures that were queued
    void shortenFrame(float longest) { deltaTime = std::min(deltaTime, longest); }

private:
    Display& display;
    float deltaTime = 0;
    int64_t lastTime;
    int64_t frameStart = 0;
    int64_t frameId = -1;
    int frames = 0, fps = 0;
    std::mutex deleteLock;
    std::vector<int> pendingTextureDeletes;
};

} // namespace platform
