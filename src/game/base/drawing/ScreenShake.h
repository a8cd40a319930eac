#pragma once
// Shakes the room; panels, cards and screens stand still. A new shake takes the place of the running one.
#include <functional>

namespace engine {
class FitViewport;
class SpriteBatch;
} // namespace engine

namespace quillmarn {

class ScreenShake {
public:
    enum class ShakeIntensity { LOW, MED, HIGH };
    enum class ShakeDur { SHORT, MED, LONG, XLONG };

    void shake(ShakeIntensity strength, ShakeDur length, bool isVertical);
    void rumble(float seconds);
    void mildRumble(float seconds);
    void update(); // once a frame

    void drawShaken(engine::SpriteBatch& batch, engine::FitViewport& viewport,
                    const std::function<void()>& draw) const;

private:
    bool isShaking() const;
    void displace(engine::FitViewport& viewport) const;
    void start(float seconds, float pixels, float swing, bool isVertical);

    float timer = 0, duration = 0; // seconds
    float intensity = 0;           // pixels at the start; it dies away
    float interval = 0;            // the higher, the slower it swings
    bool vertical = false;
};

} // namespace quillmarn
