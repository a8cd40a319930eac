// What a monster shows of its plan: a picture, for attacks the damage as it would land now, and a tool-tip.
#include <algorithm>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/drawCentered.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/fillIn.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/IntentEffects.h"
#include "game/run/vfx/hud/TurnEffects.h"

namespace quillmarn {

namespace {

float signScale() { return Settings::scale * (Settings::isMobile ? 1.2f : 1); }

// Writes all over the screen that a monster's row has a mistake, so that nobody overlooks it.
void reportMissingDamage(const std::string& label) {
    const std::string text = "ENEMY MOVE " + label + " IS SET INCORRECTLY! REPORT TO DEV";
    const auto somewhere = [] { return MathUtils::randomFloatBetween(0.25f, 0.75f); };
    for (int i = 0; i < 8; ++i)
        show<TextAboveCreatureEffect>(onScreenX(somewhere()), onScreenY(somewhere()), text, Palette::DAMAGE);
    logRun("{}", text);
}

// Which of seven pictures an attack shows, by the damage of all its hits.
int clawsFor(int total) { return std::clamp(total / 5, 0, 6); }

struct Icons {
    TextureRef tip, large;
};

Icons iconsOf(Intent intent, int total) {
    const TextureRef& claws = Images::INTENT_ATTACKS[clawsFor(total)];
    switch (intent) {
    case Intent::ATTACK: return {Images::INTENT_TIP_ATTACKS[clawsFor(total)], claws};
    case Intent::ATTACK_BUFF: return {Images::INTENT_ATTACK_BUFF, claws};
    case Intent::ATTACK_DEBUFF: return {Images::INTENT_ATTACK_DEBUFF, claws};
    case Intent::ATTACK_DEFEND: return {Images::INTENT_ATTACK_DEFEND, claws};
    case Intent::BUFF: return {Images::INTENT_BUFF_1, Images::INTENT_BUFF_1_L};
    case Intent::DEBUFF: return {Images::INTENT_DEBUFF_1, Images::INTENT_DEBUFF_1_L};
    case Intent::STRONG_DEBUFF: return {Images::INTENT_DEBUFF_2, Images::INTENT_DEBUFF_2_L};
    case Intent::DEFEND:
    case Intent::DEFEND_DEBUFF: return {Images::INTENT_DEFEND, Images::INTENT_DEFEND_L};
    case Intent::DEFEND_BUFF: return {Images::INTENT_DEFEND_BUFF, Images::INTENT_DEFEND_BUFF_L};
    case Intent::ESCAPE: return {Images::INTENT_ESCAPE, Images::INTENT_ESCAPE_L};
    case Intent::MAGIC: return {Images::INTENT_MAGIC, Images::INTENT_MAGIC_L};
    case Intent::SLEEP: return {Images::INTENT_SLEEP, Images::INTENT_SLEEP_L};
    case Intent::STUN: return {Images::INTENT_STUN, nullptr}; // stars only
    default: return {Images::INTENT_UNKNOWN, Images::INTENT_UNKNOWN_L};
    }
}

// What else the move does: a small sign in the corner of the large one.
TextureRef secondSignOf(Intent intent) {
    switch (intent) {
    case Intent::ATTACK_BUFF: return Images::INTENT_BUFF_1_L;
    case Intent::ATTACK_DEBUFF:
    case Intent::DEFEND_DEBUFF: return Images::INTENT_DEBUFF_1_L;
    case Intent::ATTACK_DEFEND: return Images::INTENT_DEFEND_L;
    default: return nullptr;
    }
}

std::string damageText(const AbstractMonster& monster) { // "7x2"
    const std::string damage = std::to_string(monster.shownDamage);
    return monster.shownHits > 1 ? damage + "x" + std::to_string(monster.shownHits) : damage;
}

} // namespace

// ---- what it plans

void AbstractMonster::buildIntent() {
    shownBaseDamage = plannedMove ? plannedMove->baseDamage : -1;
    if (!plannedMove) return;
    intent = plannedMove->intent;
    if (isAttack(intent) && plannedMove->baseDamage < 0) reportMissingDamage(moveLabel);
    particleTimer = 0.5f;
    intentFade = 0;
    intentIsOn = true;
    computeDamage();
}

void AbstractMonster::computeDamage() {
    for (const auto& info : moveDamage) modifyDamage(*info);
    if (!plannedMove || plannedMove->baseDamage < 0) return;
    const auto hit = make<DamageInfo>(this, plannedMove->baseDamage);
    modifyDamage(*hit);
    shownDamage = hit->output;
    shownHits = plannedMove->isMultiHit ? plannedMove->hits : 1;
}

void AbstractMonster::pulseIntent() {
    if (const TextureRef icon = iconsOf(intent, shownDamage * shownHits).large)
        show<FlashIntentEffect>(icon, this);
    intentIsOn = false;
}

bool AbstractMonster::showsIntent() const {
    return !dying && !escaping && intent != Intent::NONE &&
           !AbstractDungeon::player->holdsRelic("Veraz Idur");
}

PowerTip AbstractMonster::intentTip() const {
    // Headers and bodies in the order of Intent.
    const UIStrings& words = LocalizedStrings::getUIStrings("AbstractMonster");
    return {words.TEXT[size_t(intent)], fillIn(words.EXTRA_TEXT[size_t(intent)], {{"n", damageText(*this)}}),
            iconsOf(intent, shownDamage * shownHits).tip};
}

// ---- frame

void AbstractMonster::updateIntent() {
    const float delta = engine::Engine::graphics->frameDelta();
    intentBob.update();
    intentSpin = intent == Intent::DEBUFF || intent == Intent::STRONG_DEBUFF ? intentSpin + 150 * delta : 0;
    const bool waits = intentFade == 0 && BattleStartEffect::keepsIntentsWaiting();
    intentFade =
        intentIsOn && !waits ? std::min(intentFade + delta, 1.f) : std::max(intentFade - delta / 1.5f, 0.f);
    if (intentFade > 0 && !dying && !escaping && (particleTimer -= delta) < 0) spawnIntentParticle();
    updateEffects(intentEffects);
}

void AbstractMonster::spawnIntentParticle() {
    const auto spawn = [&](Ref<AbstractGameEffect> particle, float pause) {
        intentEffects.push_back(std::move(particle));
        particleTimer = pause;
    };
    const float x = intentBox.cX, y = intentY;
    switch (intent) {
    case Intent::ATTACK_BUFF:
    case Intent::BUFF:
    case Intent::DEFEND_BUFF: return spawn(make<BuffParticleEffect>(x, y), 0.1f);
    case Intent::ATTACK_DEBUFF:
    case Intent::DEBUFF:
    case Intent::STRONG_DEBUFF:
    case Intent::DEFEND_DEBUFF: return spawn(make<DebuffParticleEffect>(x, y), 1);
    case Intent::ATTACK_DEFEND: return spawn(make<ShieldParticleEffect>(x, y), 0.5f);
    case Intent::STUN: return spawn(make<StunStarEffect>(x, y), 0.67f);
    case Intent::UNKNOWN: return spawn(make<UnknownParticleEffect>(x, y), 0.5f);
    default: break;
    }
}

// An attack's sign stands higher, to leave room for the number.
float AbstractMonster::signY() const { return intentY + (isAttack(intent) ? 34 * signScale() : 0); }

void AbstractMonster::drawIntent(SpriteBatch& batch) {
    const float scale = signScale(), x = intentBox.cX, numberY = intentY + intentBob.y - 26 * Settings::scale;
    const float y = signY() + intentBob.y;
    const Color color(1, 1, 1, intentFade);

    // A tall figure leaves no room above it; a shade then sets the sign off from its face.
    const float depth = drawY + figureTop * heightShare - intentBox.y;
    batch.setTint(withAlpha(Palette::NIGHT, intentFade * std::clamp(depth / scaled(80), 0.f, 1.f)));
    drawCentered(batch, Images::EXHAUST_BIG_BLUR, x, (y + intentY + intentBob.y) / 2,
                 (isAttack(intent) ? 1.4f : 1) * scale);

    renderEffects(batch, intentEffects, true);
    batch.setTint(color);
    drawCentered(batch, iconsOf(intent, shownDamage * shownHits).large, x, y, scale, intentSpin);
    renderEffects(batch, intentEffects, false);
    batch.setTint(color);
    drawCentered(batch, secondSignOf(intent), x + 46 * scale, y - 14 * scale, 0.6f * scale);
    const float numberAlpha = intentIsOn ? intentFade : 8 * intentFade - 7; // the move's name takes its place
    if (isAttack(intent) && numberAlpha > 0)
        FontHelper::drawTextCentered(batch, FontHelper::damageNumberFont, damageText(*this), x, numberY,
                                     withAlpha(color, numberAlpha));
}

} // namespace quillmarn
