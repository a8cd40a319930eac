#pragma once
// A buff or debuff on one creature. A power overrides the hooks that concern it; every hook walks the owner's
// list from front to back, and what a hook queues runs later, in queue order.
//
//     struct WeakPower final : FadingDebuff { ... float adjustDamageDealt(float damage, DamageType type)
//     override; };
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/localization/LocalizedStrings.h"

namespace quillmarn {

class AbstractPower : public Shared {
public:
    ~AbstractPower() override;
    void init() override; // the description, which a subclass composes

    static void loadPowerAtlas();

    // What a power shows and sounds like
    virtual void refreshDescription() {}
    virtual void playAppliedSound();
    virtual void tickEachFrame() {}
    void updateVisuals();
    void drawIcon(SpriteBatch& batch, float x, float y, const Color& color);
    virtual void drawAmount(SpriteBatch& batch, float x, float y, const Color& color);
    void flashIcon();        // with the applied sound
    void flashIconQuietly(); // without

    virtual void stackAmount(int added);
    virtual void reduceAmount(int removed);

    // Damage, in the order of the pipeline: attacker, target, attacker late, target final.
    virtual float adjustDamageDealt(float damage, DamageType) { return damage; }
    virtual float adjustDamageTaken(float damage, DamageType) { return damage; }
    virtual float adjustDamageDealtLate(float damage, DamageType) { return damage; }
    virtual float adjustDamageTakenFinal(float damage, DamageType) { return damage; }
    virtual float adjustDamageDealtForCard(float damage, DamageType type, AbstractCard&) {
        return adjustDamageDealt(damage, type);
    }
    virtual float adjustDamageTakenForCard(float damage, DamageType type, AbstractCard&) {
        return adjustDamageTaken(damage, type);
    }
    virtual float adjustDamageDealtLateForCard(float damage, DamageType type, AbstractCard&) {
        return adjustDamageDealtLate(damage, type);
    }
    virtual float adjustDamageTakenFinalForCard(float damage, DamageType type, AbstractCard&) {
        return adjustDamageTakenFinal(damage, type);
    }

    // Block and healing
    virtual float adjustBlockGained(float block) { return block; }
    virtual float adjustBlockGainedForCard(float block, AbstractCard&) { return adjustBlockGained(block); }
    virtual void whenOwnerGainsBlock(float /*block*/) {}
    virtual int adjustAnyBlockGain(float block);
    virtual int adjustHealing(int amount) { return amount; }

    // While a hit is taken
    virtual int adjustHpLoss(DamageInfo&, int damage) { return damage; } // the attacker's, right after block
    virtual int limitHpLoss(DamageInfo&, int damage) { return damage; }  // the target's
    virtual void whenOwnerAttackLands(DamageInfo&, int /*damage*/, AbstractCreature& /*target*/) {}
    virtual int whenHitBy(DamageInfo&, int damage) { return damage; } // the result replaces the damage
    virtual void whenOwnerInflictsDamage(DamageInfo&, int /*damage*/, AbstractCreature& /*target*/) {}
    virtual void whenHpLost(DamageInfo&, int /*damage*/) {}
    virtual int adjustHpLossFinal(int damage) { return damage; } // the player's, after the relics
    virtual void whenHittingAllEnemies(const std::vector<int>& /*damage*/) {}

    // Turns
    virtual void whenTurnBegins() {}
    virtual void whileOwnTurnRuns() {}
    virtual void whenTurnBeginsAfterDraw() {}
    virtual void whenTurnEndsBeforeHand(bool /*isPlayer*/) {}
    virtual void whenTurnEnds(bool /*isPlayer*/) {}
    virtual void whenRoundEnds() {}
    virtual void whenTurnBannerDone() {}
    virtual void whenEnergyRefilled() {}

    // Cards
    virtual bool allowsCardPlay(AbstractCard&) { return true; }
    virtual void whenCardPlayStarts(AbstractCard&, AbstractMonster* /*target*/) {}
    virtual void whenCardPlayed(AbstractCard&, UseCardAction&) {}
    virtual void afterCardPlayed(AbstractCard&, UseCardAction&) {}
    virtual void afterAnyCardPlayed(AbstractCard&) {}
    virtual void whenCardDrawn(AbstractCard&) {}
    virtual void whenCardExhausted(AbstractCard&) {}
    virtual void whenHandChanges() {}
    virtual void whenScried() {}
    virtual void whenMarksTriggered(AbstractCard&) {}

    // Powers, stances, orbs, endings
    virtual void whenFirstApplied() {}
    virtual void whenOwnerAppliesPower(AbstractPower&, AbstractCreature* /*target*/,
                                       AbstractCreature* /*source*/) {}
    virtual void whenDebuffNegated() {}
    virtual void whenRemoved() {}
    virtual void whenStanceChanges(AbstractStance& /*from*/, AbstractStance& /*to*/) {}
    virtual void whenOrbChanneled(AbstractOrb&) {}
    virtual void whenOwnerDies() {}
    virtual void whenCombatWon() {}

    AbstractCreature* owner = nullptr;
    std::string id, name, description;
    int amount = -1;  // -1: has no amount and does not stack
    int priority = 5; // lower runs first
    PowerType type = PowerType::BUFF;
    bool isTurnBased = false; // the amount counts turns, not strength
    bool canGoNegative = false;
    bool justApplied = false; // the first countdown is skipped

    const engine::AtlasRegion* region48 = nullptr;
    const engine::AtlasRegion* region128 = nullptr;
    float fontScale = 1;
    std::vector<Ref<AbstractGameEffect>> effects;
    static std::unique_ptr<engine::TextureAtlas> atlas;

protected:
    // `texts` stands for the record of another id where a class has several ids.
    AbstractPower(std::string id, AbstractCreature* owner, int amount, const char* icon,
                  std::string_view textsId = {});

    void enqueueLast(Ref<AbstractGameAction> action);
    void enqueueFirst(Ref<AbstractGameAction> action);

    const PowerStrings& texts;
};

} // namespace quillmarn
