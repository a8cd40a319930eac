// Cards that only other things make. They stay in the fight.
#include "game/content/cards/CardOf.h"
#include "game/content/vfx/AuraEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// Gain energy. Exhaust.
struct Miracle final : ColorlessSkill<Miracle> {
    static constexpr auto row = special("Miracle", NONE, {.cost = 0, .exhaust = true, .selfRetain = true});
    void play() {
        if (!Settings::disableParticles) effect<BorderFlashEffect>(0, Color::GOLDENROD, true);
        effect<MiracleEffect>(0);
        gainEnergy(upgraded ? 2 : 1);
    }
};

} // namespace

CardList generatedCards() { return oneOfEach<Miracle>(); }
PowerList powersOfGeneratedCards() { return powersOf<>(); }

} // namespace quillmarn
