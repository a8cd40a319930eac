#pragma once
// Steps that only show or sound: movements of creatures, speech, effects, waiting.
#include <string>

#include "engine/math/Vector2.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

engine::Vector2 aboveHead(const AbstractCreature& creature); // where texts about it rise

struct WaitAction final : AbstractGameAction {
    explicit WaitAction(float seconds); // at most 0.1 in fast mode
};

// The body goes on moving when the queue does.
struct AnimateFastAttackAction final : CallAction {
    explicit AnimateFastAttackAction(AbstractCreature* creature);
};
struct AnimateSlowAttackAction final : CallAction {
    explicit AnimateSlowAttackAction(AbstractCreature* creature);
};
struct AnimateHopAction final : CallAction {
    explicit AnimateHopAction(AbstractCreature* creature);
};
struct AnimateJumpAction final : CallAction {
    explicit AnimateJumpAction(AbstractCreature* creature);
};
struct AnimateShakeAction final : CallAction {
    AnimateShakeAction(AbstractCreature* creature, float shake, float seconds);
};
struct FastShakeAction final : CallAction {
    FastShakeAction(AbstractCreature* creature, float shake, float seconds);
};
struct SetAnimationAction final : CallAction { // once, then back to its idle loop
    SetAnimationAction(AbstractCreature* creature, std::string animation);
};

struct TalkAction final : CallAction {
    TalkAction(AbstractCreature* creature, std::string text, float duration = 2, float bubbleDuration = 2);
};
struct ShoutAction final : CallAction {
    ShoutAction(AbstractCreature* creature, std::string text, float duration = 0.5f,
                float bubbleDuration = 3);
};
struct TextAboveCreatureAction final : CallAction {
    enum class TextType : int8_t { STUNNED, INTERRUPTED };
    TextAboveCreatureAction(AbstractCreature* creature, TextType type);
    TextAboveCreatureAction(AbstractCreature* creature, std::string text);
};
struct RelicAboveCreatureAction final : CallAction {
    RelicAboveCreatureAction(AbstractCreature* creature, AbstractRelic* relic);
};
struct HideHealthBarAction final : CallAction {
    explicit HideHealthBarAction(AbstractCreature* creature);
};

struct VFXAction final : CallAction {
    explicit VFXAction(Ref<AbstractGameEffect> effect, float duration = 0, bool topLevel = false);
};
struct SFXAction final : CallAction {
    explicit SFXAction(std::string key, float pitch = 0, bool pitchIsOffset = false);
};
struct ShakeScreenAction final : CallAction {
    ShakeScreenAction(float seconds, ScreenShake::ShakeDur duration, ScreenShake::ShakeIntensity intensity);
};
struct ShowCardAction final : CallAction { // a played power or, with poof, a card that burns away
    explicit ShowCardAction(AbstractCard* card, bool poof = false);
};

} // namespace quillmarn
