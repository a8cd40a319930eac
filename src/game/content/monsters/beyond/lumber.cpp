// The large monsters of the Root Lofts, each of which fights alone.
#include <algorithm>

#include "game/base/drawing/screenTools.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/powers/HindrancePowers.h"
#include "game/content/powers/LifePowers.h"
#include "game/content/powers/ReactionPowers.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// Weakens you with a cry, then bites more often the longer the fight lasts.
struct Maw final : MonsterOf<Maw> {
    enum : int8_t { CRIPPLE_CRY = 2, BODY_BLOW, GROW_STRONGER, BITES };
    static constexpr Scaled STRENGTH{3, {17, 5}}, DEBUFF_TURNS{3, {17, 5}};
    static constexpr Move MOVES[] = {{.id = CRIPPLE_CRY, .intent = Intent::STRONG_DEBUFF},
                                     {.id = BODY_BLOW, .intent = Intent::ATTACK, .damage = {25, {2, 30}}},
                                     {.id = GROW_STRONGER, .intent = Intent::BUFF},
                                     {.id = BITES, .intent = Intent::ATTACK, .damage = 5}};
    static constexpr MonsterRow row{.id = "Maw",
                                    .figure = "theForest/maw",
                                    .idle = "idle",
                                    .hp = nominalHp(300),
                                    .box = {0, -40, 430, 360},
                                    .moves = MOVES,
                                    .speech = {-190, -10},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        ++turnsSeen;
        if (!hasCried) return chooseMove(CRIPPLE_CRY);
        if (roll < 50 && !previousMoveIs(BITES)) return chooseMoveHitting(BITES, turnsSeen / 2);
        chooseMove(previousMoveIs(BODY_BLOW) || previousMoveIs(BITES) ? GROW_STRONGER : BODY_BLOW);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case CRIPPLE_CRY:
            hasCried = true;
            sound("MAW_DEATH", 0.1f);
            animate("Attack");
            shout(0, 1, 2);
            inflict<WeakPower>(DEBUFF_TURNS);
            inflict<FrailPower>(DEBUFF_TURNS);
            break;
        case BODY_BLOW:
            lunge();
            attack(BODY_BLOW, BLUNT_HEAVY);
            break;
        case GROW_STRONGER: gain<StrengthPower>(STRENGTH); break;
        default:
            lunge();
            animate("Attack");
            for (int count = turnsSeen / 2; count > 0; --count) {
                bite(0, Color::SKY, 50);
                hit(BITES, NO_EFFECT);
            }
        }
        rollNextMove();
    }

    void perish() override {
        MonsterOf::perish();
        soundNow("MAW_DEATH");
    }

    int turnsSeen = 1;
    bool hasCried = false;
};

// Each attack that hurts its owner makes the owner choose its move anew.
struct ReactivePower final : PowerOf<ReactivePower> {
    static constexpr PowerRow row{.id = "Compulsive", .icon = "reactive", .priority = 50};
    explicit ReactivePower(AbstractCreature* owner) : PowerOf(owner) {}

    int whenHitBy(DamageInfo& info, int damage) override {
        auto* const monster = dynamic_cast<AbstractMonster*>(owner);
        if (monster && isWoundingAttack(info, damage, *owner)) {
            flashIcon();
            queueLast<RollMoveAction>(monster);
        }
        return damage;
    }
};

struct AddCardToDeckAction final : CallAction {
    explicit AddCardToDeckAction(Ref<AbstractCard> card)
        : CallAction([=] { show<ShowCardAndObtainEffect>(card, onScreenX(0.5f), onScreenY(0.5f)); }) {}
};

// Chooses its move anew after each hit, and once adds a Parasite to your deck.
struct WrithingMass final : MonsterOf<WrithingMass> {
    enum : int8_t { HEAVY_SLAM, FLAIL, GUARDED_STRIKE, SAPPING_STRIKE, PARASITE_GRAFT };
    static constexpr Move MOVES[] = {
        {.id = HEAVY_SLAM, .intent = Intent::ATTACK, .damage = {32, {2, 38}}},
        {.id = FLAIL, .intent = Intent::ATTACK, .damage = {7, {2, 9}}, .hits = 3},
        {.id = GUARDED_STRIKE, .intent = Intent::ATTACK_DEFEND, .damage = {15, {2, 16}}},
        {.id = SAPPING_STRIKE, .intent = Intent::ATTACK_DEBUFF, .damage = {10, {2, 12}}},
        {.id = PARASITE_GRAFT, .intent = Intent::STRONG_DEBUFF}};
    static constexpr MonsterRow row{.id = "WrithingMass",
                                    .figure = "theForest/spaghetti",
                                    .idle = "Idle",
                                    .hp = {{160, {7, 175}}, {160, {7, 175}}},
                                    .box = {5, -26, 450, 310},
                                    .moves = MOVES,
                                    .place = {0, 15},
                                    .flinch = "Hit"};
    using MonsterOf::MonsterOf;

    void openingSetup() override {
        gain<ReactivePower>();
        gain<MalleablePower>();
    }

    int8_t moveFor(int roll) const {
        const auto reroll = [&](int least, int most) { return moveFor(rollBetween(least, most)); };
        if (roll < 10) {
            if (previousMoveIs(HEAVY_SLAM)) return reroll(10, 99);
            return HEAVY_SLAM;
        }
        if (roll < 20) {
            if (!hasGrafted && !previousMoveIs(PARASITE_GRAFT)) return PARASITE_GRAFT;
            if (chance(0.1f)) return HEAVY_SLAM;
            return reroll(20, 99);
        }
        if (roll < 40) {
            if (!previousMoveIs(SAPPING_STRIKE)) return SAPPING_STRIKE;
            return chance(0.4f) ? reroll(0, 19) : reroll(40, 99);
        }
        if (roll < 70) {
            if (!previousMoveIs(FLAIL)) return FLAIL;
            if (chance(0.3f)) return GUARDED_STRIKE;
            return reroll(0, 39);
        }
        if (previousMoveIs(GUARDED_STRIKE)) return reroll(0, 69);
        return GUARDED_STRIKE;
    }
    void pickMove(int roll) override {
        if (isFirstMove()) return chooseMove(roll < 33 ? FLAIL : roll < 66 ? GUARDED_STRIKE : SAPPING_STRIKE);
        changeMindNow(moveFor(roll));
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case HEAVY_SLAM:
            animate("Attack", 0.4f);
            attack(HEAVY_SLAM, SLASH_HEAVY);
            break;
        case FLAIL:
            lunge();
            attack(FLAIL, BLUNT_LIGHT);
            break;
        case GUARDED_STRIKE:
            lungeFast();
            attack(GUARDED_STRIKE, BLUNT_HEAVY);
            gainBlock(damageOf(GUARDED_STRIKE)->base);
            break;
        case SAPPING_STRIKE:
            attack(SAPPING_STRIKE, BLUNT_HEAVY);
            inflict<WeakPower>(2);
            inflict<VulnerablePower>(2);
            lungeFast();
            break;
        default:
            hasGrafted = true;
            queueLast<FastShakeAction>(this, 0.5f, 0.2f);
            queueLast<AddCardToDeckAction>(CardLibrary::newCardCopy("Parasite"));
        }
        rollNextMove();
    }

    bool hasGrafted = false;
};

// The owner loses as much Strength as hit points, until the end of the turn.
struct ShiftingPower final : PowerOf<ShiftingPower> {
    static constexpr PowerRow row{.id = "Shifting", .icon = "shift"};
    explicit ShiftingPower(AbstractCreature* owner) : PowerOf(owner) {}

    int whenHitBy(DamageInfo&, int damage) override {
        if (damage <= 0) return damage;
        applyFirst(make<StrengthPower>(owner, -damage));
        if (!owner->holds<ArtifactPower>()) applyFirst(make<GainStrengthPower>(owner, damage));
        flashIcon();
        return damage;
    }
};

// Almost too big to beat. Hits harder each turn, and fades away after a few.
struct Transient final : MonsterOf<Transient> {
    static constexpr int8_t GROWING_STRIKE = 1;
    static constexpr Move MOVES[] = {
        {.id = GROWING_STRIKE, .intent = Intent::ATTACK, .damage = {30, {2, 40}}}};
    static constexpr MonsterRow row{.id = "Transient",
                                    .figure = "theForest/transient",
                                    .idle = "Idle",
                                    .hp = nominalHp(999),
                                    .box = {0, -15, 370, 340},
                                    .moves = MOVES,
                                    .speech = {-100, -20},
                                    .place = {0, 20},
                                    .flinch = "Hurt"};
    Transient(float x, float y) : MonsterOf(x, y) { gold = 1; }

    void openingSetup() override {
        gain<FadingPower>(isHard() ? 6 : 5);
        gain<ShiftingPower>();
    }

    int nextDamage() const { return MOVES[0].damage + 10 * std::min(attackCount, 6); }
    void pickMove(int) override { chooseMove(GROWING_STRIKE, Intent::ATTACK, nextDamage()); }

    void act(int8_t) override {
        animate("Attack", 0.4f);
        hitAsPlanned(BLUNT_HEAVY);
        ++attackCount;
        queueLast<SetMoveAction>(this, GROWING_STRIKE, Intent::ATTACK, nextDamage()); // without a roll
    }

    void perish() override { // not called when it fades away
        MonsterOf::perish();
        UnlockTracker::grantAchievement("TRANSIENT");
    }

    int attackCount = 0;
};

// Lashes and slams, and constricts you with its shoots.
struct DreltGrowth final : MonsterOf<DreltGrowth> {
    enum : int8_t { LASH = 1, ENTANGLE, CRUSHING_SLAM };
    static constexpr Move MOVES[] = {
        {.id = LASH, .intent = Intent::ATTACK, .damage = {16, {2, 18}}},
        {.id = ENTANGLE, .intent = Intent::STRONG_DEBUFF},
        {.id = CRUSHING_SLAM, .intent = Intent::ATTACK, .damage = {22, {2, 25}}}};
    static constexpr MonsterRow row{.id = "Serpent",
                                    .figure = "theForest/dreltGrowth",
                                    .idle = "Idle",
                                    .hp = {{170, {7, 190}}, {170, {7, 190}}},
                                    .box = {-10, -35, 480, 430},
                                    .moves = MOVES,
                                    .place = {0, 10},
                                    .pace = 1.3f,
                                    .flinch = "Hurt"};
    using MonsterOf::MonsterOf;

    void pickMove(int roll) override {
        const bool mayEntangle = !player()->holds<ConstrictedPower>() && !previousMoveIs(ENTANGLE);
        const bool wouldLash = roll < 50 && !previousTwoMovesAre(LASH);
        if (mayEntangle && (isHard() || !wouldLash)) return chooseMove(ENTANGLE);
        chooseMove(wouldLash || previousTwoMovesAre(CRUSHING_SLAM) ? LASH : CRUSHING_SLAM);
    }

    void act(int8_t moveId) override {
        switch (moveId) {
        case LASH:
            lungeFast();
            attack(LASH, BLUNT_HEAVY);
            break;
        case ENTANGLE:
            lunge();
            apply<ConstrictedPower>(player(), isHard() ? 12 : 10, this);
            break;
        default: animate("Attack", 0.4f); attack(CRUSHING_SLAM, BLUNT_HEAVY);
        }
        rollNextMove();
    }
};

} // namespace

MonsterList beyondLumber() { return monstersOf<DreltGrowth, Maw, Transient, WrithingMass>(); }
PowerList lumberPowers() { return powersOf<ReactivePower, ShiftingPower>(); }

} // namespace quillmarn
