#pragma once
// Behind and over the screens at the end of a run.
#include <string>
#include <vector>

#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// What moves behind the score. Its screen updates it, and draws the climber between its two layers.
class Backdrop {
public:
    using Effects = std::vector<Ref<AbstractGameEffect>>;
    static Backdrop ofDeath();
    static Backdrop ofVictory(PlayerClass playerClass);

    void update();
    void render(SpriteBatch& batch, bool behind) const { renderEffects(batch, effects, behind); }

    Effects effects;

private:
    Backdrop(void (*add)(Effects&), float every) : add(add), every(every) {}

    void (*add)(Effects&);
    float every, timer = 0;
};

// A line that springs up, stays for two seconds and fades.
class AnnouncementEffect : public AbstractGameEffect {
public:
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    AnnouncementEffect(std::string text, const Color& color, float x, float y);

private:
    const std::string text;
    const float x, y;
};

struct AscensionUnlockedTextEffect final : AnnouncementEffect {
    AscensionUnlockedTextEffect();
};
struct AscensionLevelUpTextEffect final : AnnouncementEffect {
    AscensionLevelUpTextEffect();
};
struct BetaCardArtUnlockedTextEffect final : AnnouncementEffect {
    explicit BetaCardArtUnlockedTextEffect(int index); // 0 to 3: a class's cards; 4: all cards
};
struct UnlockTextEffect final : AnnouncementEffect {
    UnlockTextEffect();
};

} // namespace quillmarn
