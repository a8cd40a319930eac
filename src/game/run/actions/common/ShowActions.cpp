#include "game/run/actions/common/ShowActions.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/speech/SpeechBubble.h"

namespace quillmarn {

namespace {

using Creature = Ref<AbstractCreature>;

engine::Vector2 mouthOf(const AbstractCreature& creature) {
    if (creature.isPlayer) return {creature.speechX, creature.speechY};
    return {creature.hitbox.cX + creature.speechX, creature.hitbox.cY + creature.speechY};
}

float talkTime(float seconds) { return Settings::fastMode ? 0.5f : seconds; }

} // namespace

engine::Vector2 aboveHead(const AbstractCreature& creature) {
    return {creature.hitbox.cX - creature.animOffsetX, creature.hitbox.cY + creature.hitbox.height / 2};
}

WaitAction::WaitAction(float seconds)
    : AbstractGameAction(ActionType::WAIT, Settings::fastMode ? std::min(seconds, 0.1f) : seconds) {}

// ---- bodies

AnimateFastAttackAction::AnimateFastAttackAction(Ref<AbstractCreature> creature)
    : CallAction(ActionType::WAIT, 0.25f, [it = Creature(creature)] { it->animateAttackFast(); }) {}

AnimateSlowAttackAction::AnimateSlowAttackAction(Ref<AbstractCreature> creature)
    : CallAction(ActionType::WAIT, 0.5f, [this, it = Creature(creature)] {
          if (!Settings::fastMode) return it->animateAttackSlow();
          it->animateAttackFast();
          duration = 0.25f;
      }) {}

AnimateHopAction::AnimateHopAction(Ref<AbstractCreature> creature)
    : CallAction(ActionType::WAIT, 0.25f, [it = Creature(creature)] { it->animateHop(); }) {}

AnimateJumpAction::AnimateJumpAction(Ref<AbstractCreature> creature)
    : CallAction(ActionType::WAIT, 0.25f, [it = Creature(creature)] { it->animateJump(); }) {}

AnimateShakeAction::AnimateShakeAction(Ref<AbstractCreature> creature, float shake, float seconds)
    : CallAction(ActionType::WAIT, seconds, [it = Creature(creature), shake] { it->animateShake(shake); }) {}

FastShakeAction::FastShakeAction(Ref<AbstractCreature> creature, float shake, float seconds)
    : CallAction(ActionType::WAIT, seconds,
                 [it = Creature(creature), shake] { it->animateFastShake(shake); }) {}

SetAnimationAction::SetAnimationAction(Ref<AbstractCreature> creature, std::string animation)
    : CallAction(ActionType::WAIT, 0.25f,
                 [it = Creature(creature), animation] { it->playAnimation(animation, "idle"); }) {}

HideHealthBarAction::HideHealthBarAction(Ref<AbstractCreature> creature)
    : CallAction(ActionType::WAIT, 0, [it = Creature(creature)] { it->hideHealthBar(); }) {}

// ---- words

TalkAction::TalkAction(Ref<AbstractCreature> creature, std::string text, float duration, float bubbleDuration)
    : CallAction(ActionType::TEXT, talkTime(duration), [it = Creature(creature), text, bubbleDuration] {
          const auto [x, y] = mouthOf(*it);
          show<SpeechBubble>(x, y, bubbleDuration, text, it->isPlayer);
      }) {}

ShoutAction::ShoutAction(Ref<AbstractCreature> creature, std::string text, float duration,
                         float bubbleDuration)
    : CallAction(ActionType::TEXT, talkTime(duration), [it = Creature(creature), text, bubbleDuration] {
          const auto [x, y] = mouthOf(*it);
          show<MegaSpeechBubble>(x, y, bubbleDuration, text, it->isPlayer);
      }) {}

TextAboveCreatureAction::TextAboveCreatureAction(Ref<AbstractCreature> creature, TextType type)
    : TextAboveCreatureAction(creature,
                              LocalizedStrings::getUIStrings("AbstractCreature").TEXT[3 + size_t(type)]) {}

TextAboveCreatureAction::TextAboveCreatureAction(Ref<AbstractCreature> creature, std::string text)
    : CallAction(ActionType::TEXT, 0.2f, [it = Creature(creature), text] {
          const auto [x, y] = aboveHead(*it);
          show<TextAboveCreatureEffect>(x, y, text, Color::WHITE);
      }) {}

RelicAboveCreatureAction::RelicAboveCreatureAction(Ref<AbstractCreature> creature, Ref<AbstractRelic> relic)
    : CallAction(ActionType::TEXT, 0.1f, [it = Creature(creature), relic] {
          const auto [x, y] = aboveHead(*it);
          show<RelicAboveCreatureEffect>(x, y - it->animOffsetY, relic);
      }) {}

// ---- effects

VFXAction::VFXAction(Ref<AbstractGameEffect> effect, float duration, bool topLevel)
    : CallAction(ActionType::WAIT, duration, [=] { topLevel ? showTopEffect(effect) : showEffect(effect); }) {
}

SFXAction::SFXAction(std::string key, float pitch, bool pitchIsOffset)
    : CallAction(ActionType::WAIT, 0, [=] {
          SoundMaster& sound = *Services::sound;
          pitchIsOffset ? sound.playWithPitchOffset(key, pitch) : sound.playWithPitchVariation(key, pitch);
      }) {}

ShakeScreenAction::ShakeScreenAction(float seconds, ScreenShake::ShakeDur duration,
                                     ScreenShake::ShakeIntensity intensity)
    : CallAction(ActionType::WAIT, seconds,
                 [=] { Services::screenShake->shake(intensity, duration, false); }) {}

ShowCardAction::ShowCardAction(Ref<AbstractCard> card, bool poof)
    : CallAction(ActionType::SPECIAL, 0.2f, [card, poof] {
          if (poof) show<ExhaustCardEffect>(card);
          AbstractDungeon::player->limbo.takeOut(*card);
          AbstractDungeon::player->cardInUse = nullptr;
      }) {}

} // namespace quillmarn
