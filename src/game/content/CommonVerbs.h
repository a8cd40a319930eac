#pragma once
// The verbs that cards and monsters share. Verbs.h adds those of the player's things, MonsterOf.h those of
// monsters.
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/MakeCardActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

class CommonVerbs {
protected:
    // Not `using enum AttackEffect`: GCC 12 fails on such names in templates.
    static constexpr auto BLUNT_LIGHT = AttackEffect::BLUNT_LIGHT, BLUNT_HEAVY = AttackEffect::BLUNT_HEAVY,
                          SLASH_DIAGONAL = AttackEffect::SLASH_DIAGONAL, SMASH = AttackEffect::SMASH,
                          SLASH_HEAVY = AttackEffect::SLASH_HEAVY,
                          SLASH_HORIZONTAL = AttackEffect::SLASH_HORIZONTAL,
                          SLASH_VERTICAL = AttackEffect::SLASH_VERTICAL, FIRE = AttackEffect::FIRE,
                          POISON = AttackEffect::POISON, SHIELD = AttackEffect::SHIELD,
                          LIGHTNING = AttackEffect::LIGHTNING, NO_EFFECT = AttackEffect::NONE;

    static AbstractPlayer* player() { return AbstractDungeon::player; }

    // ---- adding copies of a card
    static void addToDiscardPile(const Ref<AbstractCard>& card, int count = 1);
    static void shuffleIntoDrawPile(const Ref<AbstractCard>& card, int count = 1);

    // ---- a pause, a sound, or an effect that the next action waits for
    static void wait(float seconds);
    static void sound(std::string key, float pitchVariation = 0);
    template <class Effect, class... Args> static void effect(float seconds, Args&&... args) {
        queueLast<VFXAction>(make<Effect>(std::forward<Args>(args)...), seconds);
    }
    // Shows an effect on the middle of a creature, or none if it is null.
    template <class Effect, class... Args>
    static void effectOn(const AbstractCreature* creature, float seconds, Args&&... args) {
        if (creature)
            effect<Effect>(seconds, creature->hitbox.cX, creature->hitbox.cY, std::forward<Args>(args)...);
    }
    static float pace(float inFastMode, float seconds);
};

} // namespace quillmarn
