#pragma once
// A texture that is painted on in place of the screen: with fewer pixels, and so in less time.
#include "engine/graphics/Texture.h"

namespace engine {

// Has GL paint on a texture instead of the screen. The platform implements it.
class CanvasPainter {
public:
    virtual ~CanvasPainter() = default;
    virtual int createCanvas() = 0; // on the bound texture; 0 where the machine cannot do that
    virtual void deleteCanvas(int canvas) = 0;
    virtual void paintOn(int canvas) = 0; // 0: the screen
    // Blends colours as glBlendFunc does, while the canvas's alpha grows to how much is covered.
    virtual void blendOnCanvas(int source, int destination) = 0;
};

class Canvas {
public:
    static inline CanvasPainter* painter = nullptr; // none: no canvas is usable

    Canvas(int width, int height);
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;
    ~Canvas();

    bool isUsable() const { return canvas != 0; }
    // Clears the canvas and has GL paint on it until `end`; the caller then sets the viewport again. The
    // texture's colours are premultiplied. With `glows` each new colour is added to what is painted already.
    void begin(bool glows = false);
    void end();

    const std::shared_ptr<Texture> texture; // its first row is the lowest

private:
    int canvas = 0;
};

} // namespace engine
