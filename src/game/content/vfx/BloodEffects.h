#pragma once
// Blood on its way from one creature to another, and a heartbeat that crosses the screen.
#include <deque>

#include "game/content/vfx/Comet.h"
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

class Hitbox;

// Drops that circle the player and then strike the target.
struct HemokinesisEffect final : Fountain {
    HemokinesisEffect(const Hitbox& from, const Hitbox& to);
};

// A comet that turns ever faster until it faces its goal, and then races there.
class HomingComet : public Comet {
public:
    void update() override;

protected:
    struct Flight {
        engine::Vector2 from, to;
        float life, reach;                   // it arrives when the goal is within `reach`
        float speed, acceleration, topSpeed; // like `reach`, in pixels of a screen 1920 wide
        float turnRate, turnAcceleration;
    };

    explicit HomingComet(const Flight& flight);
    virtual void arrive() {}
    bool hasLeftScreen() const; // on the side of its goal

private:
    Flight flight;
    bool facesGoal = false;
};

// A drop that circles the point and then flies to the player.
struct FlyingOrbEffect final : HomingComet {
    FlyingOrbEffect(float x, float y);
    void update() override;
    void render(SpriteBatch& batch) override;
};

// A spark that crosses the screen in the line of one heartbeat.
class AdrenalineEffect final : public AbstractGameEffect {
public:
    AdrenalineEffect();
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    void steer();

    engine::Vector2 at, speed;
    std::deque<engine::Vector2> trail; // oldest first
};

} // namespace quillmarn
