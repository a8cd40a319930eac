#pragma once
// The clickable rectangle of everything on screen. Its owner moves it, updates it each frame and reads the
// flags.
#include "game/base/core/Types.h"

namespace quillmarn {

class HitboxListener {
public:
    virtual ~HitboxListener() = default;
    virtual void hoverStarted(Hitbox& hitbox) = 0;
    virtual void startClicking(Hitbox& hitbox) = 0;
    virtual void clicked(Hitbox& hitbox) = 0;
};

class Hitbox {
public:
    // Which hasty presses the box ignores while it is new on the screen. InputHelper tells more.
    enum class Guard : int8_t {
        BUTTON,  // ignores presses that only repeat the one made just before the box came
        OFFER,   // ignores every press of a quick series that began before the box came
        REFUSAL, // gives up an offer for good: ignores all presses at first, then repeated ones
        NONE     // ignores no press, since nothing can be lost
    };

    // Off screen until it is moved.
    Hitbox(float width, float height, Guard guard = Guard::BUTTON)
        : Hitbox(-10000, -10000, width, height, guard) {}
    Hitbox(float x, float y, float width, float height, Guard guard = Guard::BUTTON)
        : width(width), height(height), guard(guard) {
        moveCorner(x, y);
    }

    void update(); // ignores a hasty press on what has only just come
    void stay();   // in place of `update`, while the box is in sight but takes no press
    bool isPressedTooSoon() const;
    void comeAnew(Guard newGuard);         // the box stays but means something else from now on
    void updateAt(float newX, float newY); // moves and hovers only, and not while frozen
    void updateWithListener(HitboxListener& listener);
    bool isPointedAt() const; // right now; `hovered` is as of the last update
    void unhover() { hovered = false; }

    void moveCenter(float centerX, float centerY);
    void moveCorner(float cornerX, float cornerY);
    void moveY(float centerY) { cY = centerY, y = centerY - height / 2; }
    // Leaves the lower left corner where it is.
    void resize(float newWidth, float newHeight) { width = newWidth, height = newHeight; }
    void render(SpriteBatch& sb) const; // for developers

    static inline bool (*isFrozen)() = nullptr; // while this returns true, no box changes its hover
    // The second in which the focus went to its box by itself, or 0 if the player has moved it there.
    static inline double focusArrival = 0;

    float x = 0, y = 0;   // lower left corner
    float cX = 0, cY = 0; // centre, as of the last move
    float width, height;
    bool hovered = false;
    bool justHovered = false;
    bool clickStarted = false; // set by the owner when a press begins over the box
    bool clicked = false;      // a press that began over the box has ended over it; the owner clears this
    Guard guard;

private:
    int lastSeen = 0;   // the frame in which the box was last in sight
    double arrival = 0; // the second in which the box came into sight
    float arrivalX = 0, arrivalY = 0;
};

} // namespace quillmarn
