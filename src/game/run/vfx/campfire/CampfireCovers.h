#pragma once
// What the options of a rest site do. The room goes dark, the thing is done, and the visit is complete.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

struct CardQuestion;

class CampfireCover : public AbstractGameEffect {
public:
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    struct Times { // seconds from the effect's start
        float acts = 1, ends = 2;
        float clear = ends; // when the cover has faded away, though the effect may end sooner
        float fading = 1;   // how long the fading takes
    };
    explicit CampfireCover(const Times& times);

    virtual void act() = 0;
    virtual void end();
    // Whether the effect waits while a screen is up: it must not open its own over the player's.
    virtual bool waitsForScreens() const { return !hasActed; }

    bool hasActed = false, hasEnded = false;

private:
    const Times times;
    float age = 0;
};

class CampfireSleepEffect final : public CampfireCover {
public:
    CampfireSleepEffect();
    static int baseHeal();
    static constexpr int PILLOW_HEAL = 15;

private:
    void act() override;
    void end() override;
    bool waitsForScreens() const override { return !hasEnded; }

    int healAmount;
};

class CampfireDigEffect final : public CampfireCover {
public:
    CampfireDigEffect();

private:
    void act() override;
};

class CampfireLiftEffect final : public CampfireCover {
public:
    CampfireLiftEffect();

private:
    void act() override;
};

class CampfireRecallEffect final : public CampfireCover {
public:
    CampfireRecallEffect();

private:
    void act() override;
};

// `act` asks for a card of the deck. A player who picks none gets the options of the rest site back.
class CampfireCardCover : public CampfireCover {
protected:
    CampfireCardCover() : CampfireCover({.acts = 0.5f, .ends = 1.5f, .fading = 1.5f}) {}
    void ask(CardQuestion question);
    virtual void apply(AbstractCard& card) = 0;

private:
    void end() override;
    bool waitsForScreens() const override { return true; }
};

class CampfireSmithEffect final : public CampfireCardCover {
    void act() override;
    void apply(AbstractCard& card) override;
};

class CampfireTokeEffect final : public CampfireCardCover {
    void act() override;
    void apply(AbstractCard& card) override;
};

} // namespace quillmarn
