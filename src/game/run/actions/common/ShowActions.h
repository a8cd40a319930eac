#pragma once
// Steps that only show or sound: movements of creatures, speech, effects, waiting.
#include <string>

#include "engine/math/Vector2.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

engine::Vector2 aboveHead(const AbstractCreature& creature); // where texts about the creature rise

struct WaitAction final : AbstractGameAction {
    explicit WaitAction(float seconds); // at most 0.1 in fast mode
};

// The queue goes on before the movement has ended.
struct AnimateFastAttackAction final : CallAction {
    explicit AnimateFastAttackAction(Ref<AbstractCreature> creature);
};
struct AnimateSlowAttackAction final : CallAction {
    explicit AnimateSlowAttackAction(Ref<AbstractCreature> creature);
};
struct AnimateHopAction final : CallAction {
    explicit AnimateHopAction(Ref<AbstractCreature> creature);
};
struct AnimateJumpAction final : CallAction {
    explicit AnimateJumpAction(Ref<AbstractCreature> creature);
};
struct AnimateShakeAction final : CallAction {
    AnimateShakeAction(Ref<AbstractCreature> creature, float shake, float seconds);
};
struct FastShakeAction final : CallAction {
    FastShakeAction(Ref<AbstractCreature> creature, float shake, float seconds);
};
struct SetAnimationAction final : CallAction { // once, then back to its idle loop
    SetAnimationAction(Ref<AbstractCreature> creature, std::string animation);
};

struct TalkAction final : CallAction {
    TalkAction(Ref<AbstractCreature> creature, std::string text, float duration = 2,
               float bubbleDuration = 2);
};
struct ShoutAction final : CallAction {
    ShoutAction(Ref<AbstractCreature> creature, std::string text, float duration = 0.5f,
                float bubbleDuration = 3);
};
struct TextAboveCreatureAction final : CallAction {
    enum class TextType : int8_t { STUNNED, INTERRUPTED };
    TextAboveCreatureAction(Ref<AbstractCreature> creature, TextType type);
    TextAboveCreatureAction(Ref<AbstractCreature> creature, std::string text);
};
struct RelicAboveCreatureAction final : CallAction {
    RelicAboveCreatureAction(Ref<AbstractCreature> creature, Ref<AbstractRelic> relic);
};
struct HideHealthBarAction final : CallAction {
    explicit HideHealthBarAction(Ref<AbstractCreature> creature);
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
struct ShowCardAction final : CallAction { // for a played Power or, with `poof`, any card that burns away
    explicit ShowCardAction(Ref<AbstractCard> card, bool poof = false);
};

} // namespace quillmarn
