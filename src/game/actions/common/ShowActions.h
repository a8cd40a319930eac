#pragma once
// Steps that only show or sound: movements of creatures, speech, effects, waiting.
#include <string>

#include "game/actions/AbstractGameAction.h"
#include "game/helpers/ScreenShake.h"

namespace quillmarn {

class WaitAction final : public AbstractGameAction {
public:
    explicit WaitAction(float seconds); // at most 0.1 in fast mode
    void frameUpdate() override;
};

// Starts a movement of the creature's body and waits a moment.
class AnimateAction : public AbstractGameAction {
public:
    void frameUpdate() override;

protected:
    using Movement = void (*)(AbstractCreature&, float duration);
    AnimateAction(AbstractCreature* creature, float seconds, Movement movement, float moveDuration = 0);

private:
    Movement movement;
    float moveDuration;
};
struct AnimateFastAttackAction final : AnimateAction {
    explicit AnimateFastAttackAction(AbstractCreature* creature);
};
struct AnimateSlowAttackAction final : AnimateAction {
    explicit AnimateSlowAttackAction(AbstractCreature* creature);
};
struct AnimateHopAction final : AnimateAction {
    explicit AnimateHopAction(AbstractCreature* creature);
};
struct AnimateJumpAction final : AnimateAction {
    explicit AnimateJumpAction(AbstractCreature* creature);
};
struct AnimateShakeAction final : AnimateAction {
    AnimateShakeAction(AbstractCreature* creature, float shake, float seconds);
};
struct FastShakeAction final : AnimateAction {
    FastShakeAction(AbstractCreature* creature, float shake, float seconds);
};

class SetAnimationAction final : public AbstractGameAction {
public:
    SetAnimationAction(AbstractCreature* creature, std::string animation);
    void frameUpdate() override;

private:
    std::string animationName;
};

class TalkAction final : public AbstractGameAction {
public:
    TalkAction(AbstractCreature* creature, std::string text, float duration = 2, float bubbleDuration = 2);
    static Ref<TalkAction> byPlayer(std::string text, float duration, float bubbleDuration);
    void frameUpdate() override;

private:
    std::string text;
    float bubbleDuration;
    bool fromPlayerSpeechPoint = false;
};

class ShoutAction final : public AbstractGameAction {
public:
    ShoutAction(AbstractCreature* creature, std::string text, float duration = 0.5f,
                float bubbleDuration = 3);
    void frameUpdate() override;

private:
    std::string text;
    float bubbleDuration;
};

class VFXAction final : public AbstractGameAction {
public:
    explicit VFXAction(Ref<AbstractGameEffect> effect, float duration = 0);
    VFXAction(AbstractCreature* source, Ref<AbstractGameEffect> effect, float duration,
              bool topLevel = false);
    void frameUpdate() override;

private:
    Ref<AbstractGameEffect> effect;
    bool topLevel = false;
};

class SFXAction final : public AbstractGameAction {
public:
    explicit SFXAction(std::string key, float pitch = 0, bool pitchIsOffset = false);
    void frameUpdate() override;

private:
    std::string soundKey;
    float pitch;
    bool pitchIsOffset;
};

class ShakeScreenAction final : public AbstractGameAction {
public:
    ShakeScreenAction(float seconds, ScreenShake::ShakeDur duration, ScreenShake::ShakeIntensity intensity);
    void frameUpdate() override;

private:
    ScreenShake::ShakeDur shakeDuration;
    ScreenShake::ShakeIntensity intensity;
};

class ShowCardAction final : public AbstractGameAction {
public:
    explicit ShowCardAction(AbstractCard* card, bool poof = false);
    void frameUpdate() override;

private:
    Ref<AbstractCard> card;
    bool poof;
};

class TextAboveCreatureAction final : public AbstractGameAction {
public:
    enum class TextType : int8_t { STUNNED, INTERRUPTED };
    TextAboveCreatureAction(AbstractCreature* creature, TextType type);
    TextAboveCreatureAction(AbstractCreature* creature, std::string text);
    void frameUpdate() override;

private:
    std::string message;
};

class HideHealthBarAction final : public AbstractGameAction {
public:
    explicit HideHealthBarAction(AbstractCreature* creature);
    void frameUpdate() override;
};

} // namespace quillmarn
