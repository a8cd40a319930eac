#pragma once
#include "engine/Engine.h"

namespace support {

// A screen of the design size, whose frames last as long as the test says.
struct StillGraphics : engine::Graphics {
    int getWidth() const override { return 1920; }
    int getHeight() const override { return 1080; }
    float frameDelta() const override { return delta; }
    int framesPerSecond() const override { return 60; }
    int64_t getFrameId() const override { return frame; }
    void queueTextureDelete(int texture) override { deletedTextures.push_back(texture); }

    float delta = 1 / 60.0f;
    int64_t frame = 0;
    std::vector<int> deletedTextures;
};

} // namespace support
