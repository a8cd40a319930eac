#pragma once
// A texture that is painted on in place of the screen: with fewer pixels, and so in less time.
#include "engine/graphics/Texture.h"

namespace engine {

// Paints elsewhere than on the screen.
class CanvasPainter {
public:
    virtual ~CanvasPainter() = default;
    virtual int createCanvas() = 0; // on the bound texture; 0 where the machine cannot do that
    virtual void deleteCanvas(int canvas) = 0;
    virtual void paintOn(int canvas) = 0; // 0: the screen
    // Colours as glBlendFunc does, and besides the canvas keeps how much it covers.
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
    // From here on GL paints on it, once it has been cleared, and keeps what shines through: the texture's
    // colours are premultiplied. What glows adds up. Whoever ends it sets the viewport again.
    void begin(bool glows = false);
    void end();

    const std::shared_ptr<Texture> texture; // its first row is the lowest

private:
    int canvas = 0;
};

} // namespace engine
