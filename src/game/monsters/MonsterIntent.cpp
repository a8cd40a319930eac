// What a monster shows of its plan: a picture, for attacks the damage as it would land now, and a tool-tip.
#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/cards/DamageInfo.h"
#include "game/characters/AbstractPlayer.h"
#include "game/core/Settings.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/helpers/FontHelper.h"
#include "game/helpers/ImageMaster.h"
#include "game/monsters/AbstractMonster.h"

namespace quillmarn {

namespace {

// Attacking intents have no case, because drawIntent shows claws for them while there is damage to
// show. The default also serves NONE while its picture fades out.
const char* pictureOf(Intent intent) {
    switch (intent) {
    case Intent::BUFF: return "buff1L";
    case Intent::DEBUFF: return "debuff1L";
    case Intent::STRONG_DEBUFF: return "debuff2L";
    case Intent::DEFEND:
    case Intent::DEFEND_DEBUFF: return "defendL";
    case Intent::DEFEND_BUFF: return "defendBuffL";
    case Intent::ESCAPE: return "escapeL";
    case Intent::MAGIC: return "magicL";
    case Intent::SLEEP: return "sleepL";
    case Intent::STUN: return "stun";
    default: return "unknownL";
    }
}

// Seven claws, one more for every six points that the whole attack would deal.
std::string clawsFor(int total) {
    // Totals of 0 to 5 give picture 1, and 36 or more give 7. Three hits of 4 make 12, and 1 + 12
    // / 6 is picture 3.
    return "attack/attack_intent_" + std::to_string(1 + std::clamp(total / 6, 0, 6));
}

const TextureRef& picture(const std::string& name) {
    static std::unordered_map<std::string, TextureRef> loaded;
    // Looks up and enters the name in one step, so that each picture is loaded on first use only.
    // References into an unordered_map outlast later insertions, so one can be handed out.
    const auto [place, isNew] = loaded.try_emplace(name);
    if (isNew) place->second = ImageMaster::loadImage("images/ui/intent/" + name + ".png");
    return place->second;
}

} // namespace

void AbstractMonster::buildIntent() {
    // With nothing planned, the last intent, hits and damage stay as they were.
    if (!plannedMove) return;
    intent = plannedMove->intent;
    shownHits = plannedMove->isMultiHit ? plannedMove->hits : 1;
    intentShown = intent != Intent::NONE;
    refreshDamage();
}

void AbstractMonster::refreshDamage() {
    // Brings all moves up to date, not just the planned one. The player must exist by now.
    for (const auto& info : moveDamage) info->applyModifiers(*this, *AbstractDungeon::player);
    const bool attacks = plannedMove && plannedMove->baseDamage >= 0;
    // A negative baseDamage marks a move that does not attack, and -1 passes this on to
    // drawIntent. An attack brought down to 0 still counts as one. The move id is the index into
    // moveDamage.
    shownDamage = attacks ? moveDamage[plannedMove->moveId]->output : -1;
}

// Only drops the flag; updateIntent then fades the picture out over the next frames.
void AbstractMonster::pulseIntent() { intentShown = false; }

void AbstractMonster::updateIntent() {
    const float delta = engine::Engine::graphics->frameDelta();
    intentTime += delta;
    // Moving by twice the frame time makes a full fade last half a second, in or out.
    intentFade = std::clamp(intentFade + (intentShown ? delta : -delta) * 2, 0.f, 1.f);
    intentBox.moveCenter(hitbox.cX, hitbox.y + hitbox.height + 48 * Settings::scale);
}

void AbstractMonster::drawIntent(SpriteBatch& batch) {
    // The clamp in updateIntent ends at exactly 0, so this comparison needs no tolerance.
    if (intentFade == 0) return;
    const float size = 128 * Settings::scale;
    const float y = intentBox.cY + 5 * Settings::scale * std::sin(intentTime * 2.4f);
    const Color color(1, 1, 1, intentFade);
    if (const TextureRef& image =
            picture(shownDamage >= 0 ? clawsFor(shownDamage * shownHits) : pictureOf(intent))) {
        batch.setTint(color);
        batch.drawTextureRect(image, intentBox.cX - size / 2, y - size / 2, size, size);
    }
    if (shownDamage < 0) return;
    std::string number = std::to_string(shownDamage);
    // Damage per hit comes first: three hits of 5 read 5x3.
    if (shownHits > 1) number += "x" + std::to_string(shownHits);
    FontHelper::drawTextCentered(batch, FontHelper::damageNumberFont, number, intentBox.cX, y - size / 4,
                                 color);
}

PowerTip AbstractMonster::intentTip() const {
    const UIStrings& words =
        LocalizedStrings::getUIStrings("Intent"); // headers and bodies in the order of Intent
    std::string body = words.EXTRA_TEXT[size_t(intent)];
    std::string number = std::to_string(shownDamage);
    if (shownHits > 1) number += "x" + std::to_string(shownHits);
    // Fills in the first {n} only. A body without one stays as it is, whatever the number.
    if (const size_t at = body.find("{n}"); at != std::string::npos) body.replace(at, 3, number);
    return {words.TEXT[size_t(intent)], std::move(body)};
}

} // namespace quillmarn
