#pragma once
// A buff or debuff on one creature. A power overrides the hooks that concern it; every hook walks the owner's
// list from front to back, and what a hook queues runs later, in queue order.
//
//     // Gains Strength whenever the player plays a Power.
//     struct CuriosityPower final : PowerOf<CuriosityPower> {
//         static constexpr PowerRow row{.id = "Curiosity", .icon = "curiosity"};
//         using PowerOf::PowerOf;
//         void whenCardPlayed(AbstractCard& card, UseCardAction&) override {
//             if (card.type != CardType::POWER) return;
//             flashIcon();
//             applyLast(make<StrengthPower>(owner, amount));
//         }
//     };
//
// A power with one user stands above that card or monster, and in the `powersOf<...>()` at the end of their
// source; PowerLibrary.cpp names those lists. One of the player's is a PlayerPower (content/Verbs.h).
//
// Its texts stand under its id in assets/localization/eng/powers: the first for any amount, the second, if
// there is one, for an amount of one. In them "{n}" is the amount without its sign, "{owner}" the owner's
// name, and "{percent}" or "{n2}" what `describe` is given. Its icon is a row of assets/tables/powers.txt.
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "game/base/localization/LocalizedStrings.h"

namespace quillmarn {

struct PowerRow {
    const char* id;   // finds the texts, too
    const char* icon; // its name in the atlas
    PowerType type = PowerType::BUFF;
    bool canGoNegative = false;
    bool isTurnBased = false;    // the amount counts turns, not strength
    int priority = 5;            // lower runs first
    const char* sound = nullptr; // none: one of those that all buffs or debuffs share
    bool isSeparate = false;     // a second one stands beside the first and does not add to it
};

class AbstractPower : public Shared {
public:
    ~AbstractPower() override;
    void init() override; // the description, which a subclass composes

    static void loadPowerAtlas();
    template <class Power> bool is() const { return id == Power::row.id; }

    // What a power shows and sounds like
    virtual void refreshDescription(); // after each change of the amount
    virtual void playAppliedSound();
    virtual void tickEachFrame() {}
    void updateVisuals();
    // `share` is of the full size: less than 1 in a crowded row.
    void drawIcon(SpriteBatch& batch, float x, float y, const Color& color, float share = 1);
    void drawAmount(SpriteBatch& batch, float x, float y, const Color& color, float share = 1);
    float amountWidth() const; // at full size
    void flashIcon();          // with the sound of playAppliedSound
    void flashIconQuietly();   // without a sound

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
    // Asked of the attacker's powers, right after block. The result replaces the damage.
    virtual int adjustHpLoss(DamageInfo&, int damage) { return damage; }
    // Asked of the target's powers, after `adjustHpLoss`.
    virtual int limitHpLoss(DamageInfo&, int damage) { return damage; }
    virtual void whenOwnerAttackLands(DamageInfo&, int /*damage*/, AbstractCreature& /*target*/) {}
    virtual int whenHitBy(DamageInfo&, int damage) { return damage; } // the result replaces the damage
    virtual void whenOwnerInflictsDamage(DamageInfo&, int /*damage*/, AbstractCreature& /*target*/) {}
    virtual void whenHpLost(DamageInfo&, int /*damage*/) {}
    // Asked of the player's powers, after the relics.
    virtual int adjustHpLossFinal(int damage) { return damage; }
    virtual void whenHittingAllEnemies(const std::vector<int>& /*damage*/) {}

    // Turns
    virtual void whenTurnBegins() {}
    virtual void whileOwnTurnRuns() {}
    virtual void whenTurnBeginsAfterDraw() {}
    virtual int cardsDrawnThen() const { return 0; } // what it adds to the next hand, for tips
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

    const PowerRow& row;
    AbstractCreature* owner; // set late for a power that goes to a random monster
    const std::string id;
    std::string name;
    std::string description;
    int amount;               // -1: has no amount and does not stack
    bool justApplied = false; // the first countdown is skipped
    const int priority;
    PowerType type;
    const bool isTurnBased, canGoNegative;

    TextureRef iconTexture; // a picture of 32 by 32 pixels, in place of the icons of the atlas
    // Null without a window, or where `iconTexture` replaces it.
    const engine::AtlasRegion* smallIcon() const;
    const engine::AtlasRegion* largeIcon() const { return largeIconOf(icon); }
    static const engine::AtlasRegion* largeIconOf(const char* icon);

protected:
    AbstractPower(const PowerRow& row, AbstractCreature* owner, int amount);

    void describe(size_t text, int number = 0); // the text at that index, with `number` in it
    void changeAmount(int newAmount);           // also renews the text, and the number on the icon swells

    // Each queues an action: one named "Last" at the end, one named "First" before what already waits.
    void applyLast(Ref<AbstractPower> power); // to the owner of `power`; the source is this one's owner
    void applyFirst(Ref<AbstractPower> power);
    void reduceLast(int by = 1); // this power
    void reduceFirst(int by = 1);
    void removeLast();
    void removeFirst();

    const PowerStrings& texts;
    const char* icon;

private:
    std::string amountText() const; // empty: the power shows no number
    template <class Glow> void flash();
    template <class Action, class... More> Ref<AbstractGameAction> onItself(More... more);

    static std::unique_ptr<engine::TextureAtlas> atlas;
    std::vector<Ref<AbstractGameEffect>> effects; // over the icon
    float fontScale = 1;                          // of the amount, which jumps up when it changes
};

// Builds a power from the row of its class.
template <class Power, class Base = AbstractPower> struct PowerOf : Base {
    explicit PowerOf(AbstractCreature* owner, int amount = -1) : Base(Power::row, owner, amount) {}
};

} // namespace quillmarn
