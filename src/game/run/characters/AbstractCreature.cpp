#include "game/run/characters/AbstractCreature.h"

#include <algorithm>

#include "compat/LogManager.h"
#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

using engine::MathUtils;

namespace {

const std::string& word(int index) { return LocalizedStrings::getUIStrings("AbstractCreature").TEXT[index]; }

} // namespace

AbstractCreature::AbstractCreature() = default;
AbstractCreature::~AbstractCreature() = default;

// ---- block

int AbstractCreature::absorbWithBlock(const DamageInfo& info, int damage) {
    if (info.type == DamageType::HP_LOSS || block <= 0) return damage;
    Services::screenShake->shake(ScreenShake::ShakeIntensity::MED, ScreenShake::ShakeDur::SHORT, false);
    const int absorbed = std::min(block, damage);
    if (Settings::showBlockedDamage && block != damage)
        show<BlockedNumberEffect>(hitbox.cX, hitbox.cY, absorbed);
    if (block > damage) {
        Services::sound->play("BLOCK_ATTACK");
        for (int i = 0; i < 18; ++i) show<BlockImpactLineEffect>(hitbox.cX, hitbox.cY);
        loseBlockAmount(damage);
        return 0;
    }
    if (block == damage) show<BlockedWordEffect>(this, hitbox.cX, hitbox.cY, word(1));
    loseAllBlock();
    breakBlock();
    return damage - absorbed;
}

void AbstractCreature::breakBlock() {
    if (!isPlayer)
        walk(AbstractDungeon::player->relics, [this](AbstractRelic& relic) {
            relic.reactToEnemyBlockBroken(static_cast<AbstractMonster&>(*this));
        });
    Services::sound->play("BLOCK_BREAK");
}

void AbstractCreature::showBlockBroken() {
    const float shift = 14 * Settings::scale;
    show<HbBlockBrokenEffect>(hitbox.cX - hitbox.width / 2 - shift, hitbox.cY - hitbox.height / 2 - shift);
}

void AbstractCreature::gainBlock(int amount) {
    auto gain = float(amount);
    if (isPlayer) {
        walk(AbstractDungeon::player->relics,
             [&](AbstractRelic& relic) { gain = float(relic.adjustBlockGained(gain)); });
        if (gain > 0) walk(powers, [&](AbstractPower& power) { power.whenOwnerGainsBlock(gain); });
    }
    if (const MonsterGroup* monsters = AbstractDungeon::monstersInRoom()) {
        walk(monsters->monsters, [&](AbstractMonster& monster) {
            walk(monster.powers, [&](AbstractPower& power) { gain = float(power.adjustAnyBlockGain(gain)); });
        });
    }

    const int before = block;
    block = std::min(block + MathUtils::floorFast(gain), 999);
    if (isPlayer && block >= 99) UnlockTracker::grantAchievement("IMPERVIOUS");
    if (block == 999) UnlockTracker::grantAchievement("BARRICADED");
    if (before == 0 && block > 0) {
        bar.blockTimer = 0.7f;
        bar.blockAlpha = bar.blockTextColor.a = 0;
    } else if (amount > 0) {
        flashBlockText(Settings::GOLD_COLOR);
    }
}

void AbstractCreature::loseBlockAmount(int amount, bool noEffect) {
    const int before = block;
    block = std::max(before - amount, 0);
    if (before > 0 && block == 0) {
        if (!noEffect) showBlockBroken();
    } else if (amount > 0 && block > 0) {
        flashBlockText(Palette::DAMAGE);
    }
}

// ---- hit points

void AbstractCreature::restoreHp(int amount, bool showEffect) {
    if (dying) return;
    if (isPlayer) {
        for (const auto& relic : AbstractDungeon::player->relics)
            if (relic->adjustHealAmount(amount) != amount) relic->startLongGlow();
        amount = AbstractDungeon::player->healingOf(amount);
    }
    walk(powers, [&](AbstractPower& power) { amount = power.adjustHealing(amount); });

    currentHp = std::min(currentHp + amount, maxHp);
    if (bloodied && currentHp * 2 > maxHp) {
        bloodied = false;
        walk(AbstractDungeon::player->relics, [](AbstractRelic& relic) { relic.reactToHealthRestored(); });
    }
    if (amount <= 0) return;
    if (showEffect) {
        if (isPlayer) AbstractDungeon::topPanel->flashHealth();
        queueEffect(make<HealEffect>(hitbox.cX - animOffsetX, hitbox.cY, amount));
    }
    refreshHealthBarTarget();
}

void AbstractCreature::raiseMaxHp(int amount) {
    if (AbstractDungeon::player->hasFullBelly()) return;
    if (amount < 0)
        compat::LogManager::obtainLogger().logError("Why are we decreasing health with increaseMaxHealth()?");
    maxHp = std::max(maxHp + amount, 1);
    queueEffect(make<TextAboveCreatureEffect>(hitbox.cX - animOffsetX, hitbox.y + hitbox.height,
                                              fillIn(word(2), {{"n", amount}}), Settings::GREEN_TEXT_COLOR));
    restoreHp(amount);
    refreshHealthBarTarget();
}

void AbstractCreature::lowerMaxHp(int amount) {
    if (amount < 0)
        compat::LogManager::obtainLogger().logError("Why are we increasing health with decreaseMaxHealth()?");
    maxHp = std::max(maxHp - amount, 1);
    currentHp = std::min(currentHp, maxHp);
    refreshHealthBarTarget();
}

// ---- gold

void AbstractCreature::spendGold(int amount) {
    if (amount > 0)
        gold = std::max(gold - amount, 0);
    else
        compat::LogManager::obtainLogger().logInfo("NEGATIVE MONEY???");
}

void AbstractCreature::addGold(int amount) {
    if (amount >= 0)
        gold += amount;
    else
        compat::LogManager::obtainLogger().logInfo("NEGATIVE MONEY???");
}

// ---- powers

void AbstractCreature::addPowerInstance(Ref<AbstractPower> power) {
    if (AbstractPower* held = findPower(power->id)) {
        held->stackAmount(power->amount);
        held->refreshDescription();
        return;
    }
    powers.push_back(std::move(power));
    checkPowerfulAchievement();
}

void AbstractCreature::checkPowerfulAchievement() const {
    const auto isBuff = [](const auto& power) { return power->type == PowerType::BUFF; };
    if (isPlayer && std::ranges::count_if(powers, isBuff) >= 10) UnlockTracker::grantAchievement("POWERFUL");
}

AbstractPower* AbstractCreature::findPower(std::string_view powerId) const {
    const auto place = std::ranges::find_if(powers, [&](const auto& power) { return power->id == powerId; });
    return place == powers.end() ? nullptr : place->get();
}

int AbstractCreature::powerAmount(std::string_view powerId) const {
    const AbstractPower* power = findPower(powerId);
    return power ? power->amount : 0;
}

void AbstractCreature::sortPowers() {
    std::ranges::stable_sort(powers, {}, [](const auto& power) { return power->priority; });
}

void AbstractCreature::runTurnStartPowers() {
    walk(powers, [](AbstractPower& power) { power.whenTurnBegins(); });
}
void AbstractCreature::runOwnTurnPowers() {
    walk(powers, [](AbstractPower& power) { power.whileOwnTurnRuns(); });
}
void AbstractCreature::runPostDrawPowers() {
    walk(powers, [](AbstractPower& power) { power.whenTurnBeginsAfterDraw(); });
}
void AbstractCreature::runTurnEndPowers() {
    walk(powers, [this](AbstractPower& power) {
        if (!isPlayer) power.whenTurnEndsBeforeHand(false);
        power.whenTurnEnds(isPlayer);
    });
}

} // namespace quillmarn
