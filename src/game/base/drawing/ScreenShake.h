#pragma once
// Shakes the whole picture. A new shake takes the place of the running one.

namespace engine {
class FitViewport;
}

namespace quillmarn {

class ScreenShake {
public:
    enum class ShakeIntensity { LOW, MED, HIGH };
    enum class ShakeDur { SHORT, MED, LONG, XLONG };

    void shake(ShakeIntensity strength, ShakeDur length, bool isVertical);
    void rumble(float seconds);
    void mildRumble(float seconds);
    void update(engine::FitViewport& viewport); // once a frame, before everything else

    bool isShaking() const;
    // What is drawn in between stands still.
    void pause(engine::FitViewport& viewport) const;
    void resume(engine::FitViewport& viewport) const;

private:
    void start(float seconds, float pixels, float swing, bool isVertical);

    float timer = 0, duration = 0; // seconds
    float intensity = 0;           // pixels at the start; it dies away
    float interval = 0;            // the higher, the slower it swings
    bool vertical = false;
};

} // namespace quillmarn
