#include "game/content/monsters/MonsterOf.h"

#include <algorithm>

#include "engine/Engine.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/speech/SpeechBubble.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/Skeleton.h"

namespace quillmarn {

namespace {

struct PlayAnimationAction final : CallAction {
    explicit PlayAnimationAction(Call call) : CallAction(ActionType::SPECIAL, 0, std::move(call)) {}
};

} // namespace

void MonsterVerbs::takeHit(DamageInfo& info) {
    AbstractMonster::takeHit(info);
    if (flinch && info.owner && info.type != DamageType::THORNS && info.output > 0)
        playAnimation(flinch, idle);
}

// ---- choosing

bool MonsterVerbs::isHard() const { return AbstractDungeon::ascensionLevel >= 17 + int(kind); }
bool MonsterVerbs::hasChosen(int8_t moveId) const { return std::ranges::count(pastMoves, moveId) > 0; }
bool MonsterVerbs::chance(float share) { return AbstractDungeon::aiRng->randomBoolean(share); }
bool MonsterVerbs::flipCoin() { return AbstractDungeon::aiRng->randomBoolean(); }
int MonsterVerbs::rollBetween(int least, int most) { return AbstractDungeon::aiRng->random(least, most); }

void MonsterVerbs::chooseMoveHitting(int8_t moveId, int hits) {
    chooseMove(moveId);
    plannedMove->hits = hits;
    plannedMove->isMultiHit = true;
}

void MonsterVerbs::rollNextMove() { queueLast<RollMoveAction>(this); }
void MonsterVerbs::setNextMove(int8_t moveId) { queueLast<SetMoveAction>(this, moveId); }

void MonsterVerbs::changeMindNow(int8_t moveId) {
    chooseMove(moveId);
    buildIntent();
}

// ---- who is there

MonsterVerbs::Monsters MonsterVerbs::standing() {
    Monsters monsters;
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
        if (!monster->dying && !monster->escaping) monsters.push_back(monster.get());
    return monsters;
}

bool MonsterVerbs::standsAtEvenPlace() const {
    const auto& all = AbstractDungeon::monstersInRoom()->monsters;
    const auto place = std::ranges::find(all, this, &Ref<AbstractMonster>::get);
    return place != all.end() && (place - all.begin()) % 2 == 0;
}

void MonsterVerbs::summon(Ref<AbstractMonster> minion) {
    minion->animateRise();
    queueLast<SpawnMonsterAction>(std::move(minion), true);
}

bool MonsterVerbs::isFightHeldOpen() { return AbstractDungeon::roomOfCurrentNode()->holdCombatOpen; }
void MonsterVerbs::holdFightOpen(bool isHeld) {
    AbstractDungeon::roomOfCurrentNode()->holdCombatOpen = isHeld;
}

// ---- hits, block, powers

void MonsterVerbs::attack(int8_t moveId, AttackEffect look) {
    for (int count = moveOf(moveId).hits; count > 0; --count) hit(moveId, look);
}

void MonsterVerbs::hit(int8_t moveId, AttackEffect look, bool skipsWait) {
    queueLast<DamageAction>(player(), damageOf(moveId), look, skipsWait);
}

void MonsterVerbs::hitAsPlanned(AttackEffect look) {
    damageOf(plannedMove->moveId)->base = plannedMove->baseDamage;
    refreshDamage();
    hit(plannedMove->moveId, look);
}

void MonsterVerbs::giveBlock(AbstractCreature* target, int amount) {
    queueLast<GainBlockAction>(target, this, amount);
}

void MonsterVerbs::apply(Ref<AbstractPower> power) {
    AbstractCreature* const target = power->owner;
    queueLast<ApplyPowerAction>(target, this, std::move(power));
}

// ---- what is seen and heard

void MonsterVerbs::animate(const char* animation, float thenWait) {
    queueLast<PlayAnimationAction>(
        [it = Ref<MonsterVerbs>(this), animation] { it->playAnimation(animation, it->idle); });
    if (thenWait > 0) wait(thenWait);
}

void MonsterVerbs::takePose(const char* pose, float seconds) {
    if (std::string_view(pose) == idle) return;
    if (animStateData) animStateData->setMix(idle, pose, seconds);
    loopAnimation(idle = pose, row.pace);
}

void MonsterVerbs::talk(size_t line, float seconds, float bubbleSeconds) {
    queueLast<TalkAction>(this, texts.DIALOG[line], seconds, bubbleSeconds);
}

void MonsterVerbs::shout(size_t line, float seconds, float bubbleSeconds) {
    queueLast<ShoutAction>(this, texts.DIALOG[line], seconds, bubbleSeconds);
}

void MonsterVerbs::showStunned() {
    queueLast<TextAboveCreatureAction>(this, TextAboveCreatureAction::TextType::STUNNED);
}

void MonsterVerbs::bite(float seconds, const Color& color, float spread) {
    const auto stray = [=] { return MathUtils::randomFloatBetween(-spread, spread) * Settings::scale; };
    effect<BiteEffect>(seconds, player()->hitbox.cX + stray(), player()->hitbox.cY + stray(), color);
}

void MonsterVerbs::sayNow(size_t line, float seconds) {
    show<SpeechBubble>(hitbox.cX + speechX, hitbox.cY + speechY, seconds, texts.DIALOG[line], false);
}

void MonsterVerbs::soundNow(const std::string& key) { Services::sound->play(key); }

void MonsterVerbs::shudderNow() {
    if (animState) animState->setTimeScale(0.1f);
    animateShake(5);
}

engine::Vector2 MonsterVerbs::placeOf(const char* name) const {
    if (!skeleton) return {drawX, drawY};
    const platform::Bone& bone = *skeleton->findBone(name);
    return {drawX + animOffsetX + bone.worldX, drawY + animOffsetY + bone.worldY};
}

bool MonsterVerbs::isDue(float& timer, float every) {
    timer -= engine::Engine::graphics->frameDelta();
    if (timer >= 0) return false;
    timer = every;
    return true;
}

// ---- bosses

bool MonsterVerbs::isInBossRoom() { return AbstractDungeon::currentRoom<MonsterRoomBoss>(); }

void MonsterVerbs::makeWayForMusic() {
    Services::music->restoreMainTracks();
    AbstractDungeon::scene->fadeAmbienceOut();
}

void MonsterVerbs::startBossMusic(const char* track) {
    makeWayForMusic();
    AbstractDungeon::roomOfCurrentNode()->playTempTrackNow(track);
}

void MonsterVerbs::startPreloadedMusic() {
    makeWayForMusic();
    Services::music->startPreloadedTrack();
}

void MonsterVerbs::noteBossSeen(const char* key) { UnlockTracker::noteBossSeen(key); }

void MonsterVerbs::perishAsBoss(const char* key, const char* achievement) {
    animateFastShake(5);
    Services::screenShake->rumble(4);
    AbstractMonster::perish();
    countAsBoss(key, achievement);
}

void MonsterVerbs::countAsBoss(const char* key, const char* achievement) {
    handleBossDefeat();
    UnlockTracker::forceUnlock(key);
    UnlockTracker::grantAchievement(achievement);
}

void MonsterVerbs::takeMinionsAlong() {
    for (AbstractMonster* minion : standing()) {
        queueFirst<HideHealthBarAction>(minion);
        queueFirst<SuicideAction>(minion);
        queueFirst<VFXAction>(make<InflameEffect>(*minion), 0.2f);
    }
}

} // namespace quillmarn
