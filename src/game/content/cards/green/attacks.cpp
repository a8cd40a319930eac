#include "game/content/actions/HandActions.h"
#include "game/content/cards/CardOf.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/vfx/StageEffects.h"
#include "game/content/vfx/ThrownEffects.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// Deal damage to all enemies. Discard a random card.
struct AllOutAttack final : GreenAttack<AllOutAttack> {
    static constexpr auto row =
        uncommon("All Out Attack", ALL_ENEMY, {.cost = 1, .damage = {10, 14}, .hitsAll = true});
    void play() {
        attackAll(SLASH_HEAVY);
        queueLast<DiscardAction>(player(), player(), 1, true);
    }
};

// Innate. Deal damage. Exhaust.
struct Backstab final : GreenAttack<Backstab> {
    static constexpr auto row =
        uncommon("Backstab", ENEMY, {.cost = 0, .damage = {11, 15}, .exhaust = true, .innate = true});
    void play(AbstractMonster* target) { attack(target, SLASH_HEAVY); }
};

struct BaneAction final : VerbAction {
    BaneAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit)
        : VerbAction([=] {
              if (target && target->holds<PoisonPower>())
                  queueFirst<DamageAction>(target, hit, SLASH_VERTICAL);
          }) {}
};

// Deal damage, twice if the enemy is poisoned.
struct Bane final : GreenAttack<Bane> {
    static constexpr auto row = common("Bane", ENEMY, {.cost = 1, .damage = {7, 10}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HORIZONTAL);
        queueLast<BaneAction>(target, hit());
    }
};

struct ChokePower final : PowerOf<ChokePower> {
    static constexpr PowerRow row{.id = "Choked", .icon = "choke", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    void whenCardPlayed(AbstractCard&, UseCardAction&) override {
        flashIcon();
        queueLast<LoseHPAction>(owner, nullptr, amount);
    }
    void whenTurnBegins() override { removeLast(); }
};

// Deal damage. The enemy loses HP for each further card of this turn.
struct Choke final : GreenAttack<Choke> {
    static constexpr auto row = uncommon("Choke", ENEMY, {.cost = 2, .damage = 12, .magic = {3, 5}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        apply<ChokePower>(target, magicNumber);
    }
};

// Deal damage to all enemies twice.
struct DaggerSpray final : GreenAttack<DaggerSpray> {
    static constexpr auto row =
        common("Dagger Spray", ALL_ENEMY, {.cost = 1, .damage = {4, 6}, .hitsAll = true});
    void play() {
        for (int i = 0; i < 2; ++i) {
            effect<DaggerSprayEffect>(0, AbstractDungeon::monstersInRoom()->isSpearDown());
            attackAll();
        }
    }
};

// Deal damage. Draw a card. Discard a card.
struct DaggerThrow final : GreenAttack<DaggerThrow> {
    static constexpr auto row = common("Dagger Throw", ENEMY, {.cost = 1, .damage = {9, 12}});
    void play(AbstractMonster* target) {
        effectOn<ThrowDaggerEffect>(target, 0);
        attack(target, NO_EFFECT);
        drawCards(1);
        discardCards(1);
    }
};

// Gain Block. Deal damage.
struct Dash final : GreenAttack<Dash> {
    static constexpr auto row = uncommon("Dash", ENEMY, {.cost = 2, .damage = {10, 13}, .block = {10, 13}});
    void play(AbstractMonster* target) {
        gainBlock();
        attack(target, SLASH_HORIZONTAL);
    }
};

// Deal damage to all enemies. Exhaust.
struct DieDieDie final : GreenAttack<DieDieDie> {
    static constexpr auto row =
        rare("Die Die Die", ALL_ENEMY, {.cost = 1, .damage = {13, 17}, .exhaust = true, .hitsAll = true});
    void play() {
        effect<BorderLongFlashEffect>(0, Color::LIGHT_GRAY);
        effect<DieDieDieEffect>(0.7f);
        queueLast<ShakeScreenAction>(0, ScreenShake::ShakeDur::MED, ScreenShake::ShakeIntensity::HIGH);
        attackAll(SLASH_HORIZONTAL);
    }
};

// Deal damage. Brings a copy along when it is drawn. Exhaust.
struct EndlessAgony final : GreenAttack<EndlessAgony> {
    static constexpr auto row =
        uncommon("Endless Agony", ENEMY, {.cost = 0, .damage = {4, 6}, .exhaust = true});
    void onDrawn() override { queueFirst<MakeTempCardInHandAction>(copyWithStats()); }
    void play(AbstractMonster* target) { attack(target, SMASH); }
};

// Deal damage three times. Costs one less for each card discarded this turn.
struct Eviscerate final : GreenAttack<Eviscerate> {
    static constexpr auto row = uncommon("Eviscerate", ENEMY, {.cost = 3, .damage = {7, 9}});
    void play(AbstractMonster* target) {
        for (int i = 0; i < 3; ++i) attack(target, SLASH_HEAVY);
    }
    void onDrawn() override { setTurnCost(cost - GameActionManager::discardsThisTurn); }
    void onDiscardNoted() override { setTurnCost(costForTurn - 1); }
    void resetAndRecompute() override {
        resetValues();
        computeOutgoingValues();
    }
    Ref<AbstractCard> freshCopy() const override {
        const auto copy = make<Eviscerate>();
        if (AbstractDungeon::inCombat()) copy->onDrawn();
        return copy;
    }
};

int attacksPlayed() {
    return int(std::ranges::count(AbstractDungeon::actionManager->cardsPlayedThisTurn, CardType::ATTACK,
                                  [](const auto& card) { return card->type; }));
}

struct DamagePerAttackPlayedAction final : VerbAction {
    DamagePerAttackPlayedAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit)
        : VerbAction([=] { // the Finisher itself counts as played, too
              for (int i = 1; i < attacksPlayed(); ++i) queueFirst<DamageAction>(target, hit, SLASH_DIAGONAL);
          }) {}
};

// Deal damage for each attack played before it this turn.
struct Finisher final : GreenAttack<Finisher> {
    static constexpr auto row = uncommon("Finisher", ENEMY, {.cost = 1, .damage = {6, 8}});
    void whenComputed(const Compute& compute) override {
        compute();
        tell(attacksPlayed());
    }
    void play(AbstractMonster* target) { queueLast<DamagePerAttackPlayedAction>(target, hit()); }
};

struct FlechetteAction final : VerbAction {
    FlechetteAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit)
        : VerbAction([=] {
              for (size_t left = target ? cardsInHand(SKILL).size() : 0; left > 0; --left) {
                  queueFirst<DamageAction>(target, hit, NO_EFFECT, true);
                  queueFirst<VFXAction>(make<ThrowDaggerEffect>(target->hitbox.cX, target->hitbox.cY));
              }
          }) {}
};

// Deal damage for each skill in hand.
struct Flechettes final : GreenAttack<Flechettes> {
    static constexpr auto row = uncommon("Flechettes", ENEMY, {.cost = 1, .damage = {4, 6}});
    void whenComputed(const Compute& compute) override {
        compute();
        tell(int(cardsInHand(SKILL).size()));
    }
    void play(AbstractMonster* target) { queueLast<FlechetteAction>(target, hit()); }
};

// Deal damage. Gain an energy next turn.
struct FlyingKnee final : GreenAttack<FlyingKnee> {
    static constexpr auto row = common("Flying Knee", ENEMY, {.cost = 1, .damage = {8, 11}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        gain<EnergizedPower>(1);
    }
};

// Deal damage twice, and less for the rest of the fight.
struct GlassKnife final : GreenAttack<GlassKnife> {
    static constexpr auto row = rare("Glass Knife", ENEMY, {.cost = 1, .damage = {8, 12}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        attack(target, SLASH_HEAVY);
        queueLast<ModifyDamageAction>(instanceId, -2);
    }
};

// Deal a lot of damage to all enemies. Can be played only when the draw pile is empty.
struct GrandFinale final : GreenAttack<GrandFinale> {
    static constexpr auto row =
        rare("Grand Finale", ALL_ENEMY, {.cost = 0, .damage = {50, 60}, .hitsAll = true});
    bool isAllowed() const override { return player()->drawPile.isEmpty(); }
    bool glowsGold() const override { return isAllowed(); }
    void play() {
        effect<GrandFinalEffect>(pace(0.7f, 1));
        attackAll(SLASH_HEAVY);
    }
};

// Deal damage. If the enemy is Weak, gain an energy and draw a card.
struct HeelHook final : GreenAttack<HeelHook> {
    static constexpr auto row = uncommon("Heel Hook", ENEMY, {.cost = 1, .damage = {5, 8}});
    bool glowsGold() const override { return anyMonsterHolds<WeakPower>(); }
    void play(AbstractMonster* target) { queueLast<HeelHookAction>(target, hit()); }
};

// Deal damage. Costs one more for each loss of HP in this fight.
struct MasterfulStab final : GreenAttack<MasterfulStab> {
    static constexpr auto row = uncommon("Masterful Stab", ENEMY, {.cost = 0, .damage = {12, 16}});
    void onOwnerDamaged() override { changeCostForCombat(1); }
    void play(AbstractMonster* target) { attack(target, SLASH_HEAVY); }
};

// Deal damage. Apply Weak.
struct Neutralize final : GreenAttack<Neutralize> {
    static constexpr auto row = basic("Neutralize", ENEMY, {.cost = 0, .damage = {3, 4}, .magic = {1, 2}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<WeakPower>(target, magicNumber);
    }
};

// Deal damage. Apply Poison.
struct PoisonedStab final : GreenAttack<PoisonedStab> {
    static constexpr auto row =
        common("Poisoned Stab", ENEMY, {.cost = 1, .damage = {6, 8}, .magic = {3, 4}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_VERTICAL);
        apply<PoisonPower>(target, magicNumber);
    }
};

// Deal damage. Draw more cards next turn.
struct Predator final : GreenAttack<Predator> {
    static constexpr auto row = uncommon("Predator", ENEMY, {.cost = 2, .damage = {15, 20}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        gain<DrawCardNextTurnPower>(2);
    }
};

// Deal damage. Draw a card.
struct QuickSlash final : GreenAttack<QuickSlash> {
    static constexpr auto row = common("Quick Slash", ENEMY, {.cost = 1, .damage = {8, 12}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HORIZONTAL);
        drawCards(1);
    }
};

// Deal damage five times.
struct RiddleWithHoles final : GreenAttack<RiddleWithHoles> {
    static constexpr auto row = uncommon("Riddle With Holes", ENEMY, {.cost = 2, .damage = {3, 4}});
    void play(AbstractMonster* target) {
        for (int i = 0; i < 5; ++i) attack(target, SLASH_HORIZONTAL);
    }
};

// Deal damage X times.
struct Skewer final : GreenAttack<Skewer> {
    static constexpr auto row = uncommon("Skewer", ENEMY, {.cost = X, .damage = {7, 10}});
    void play(AbstractMonster* target) {
        spendAllEnergy([this, target, each = damage](int x) {
            for (int i = 0; i < x; ++i) attackFor(each, target, BLUNT_LIGHT);
        });
    }
};

// Deal damage.
struct Slice final : GreenAttack<Slice> {
    static constexpr auto row = common("Slice", ENEMY, {.cost = 0, .damage = {6, 9}});
    void play(AbstractMonster* target) { attack(target, SLASH_DIAGONAL); }
};

struct GainEnergyIfDiscardAction final : VerbAction {
    explicit GainEnergyIfDiscardAction(int energy)
        : VerbAction([=] {
              if (GameActionManager::discardsThisTurn > 0) gainEnergyFirst(energy);
          }) {}
};

// Deal damage. If a card was discarded this turn, gain energy.
struct SneakyStrike final : GreenAttack<SneakyStrike> {
    static constexpr auto row =
        common("Underhanded Strike", ENEMY,
               {.cost = 2, .damage = {12, 16}, .image = "sneaky_strike", .tags = {STRIKE}});
    bool glowsGold() const override { return GameActionManager::discardsThisTurn > 0; }
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        queueLast<GainEnergyIfDiscardAction>(2);
    }
};

// Deal damage. Apply Weak.
struct SuckerPunch final : GreenAttack<SuckerPunch> {
    static constexpr auto row = common("Sucker Punch", ENEMY, {.cost = 1, .damage = {7, 9}, .magic = {1, 2}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<WeakPower>(target, magicNumber);
    }
};

struct UnloadAction final : VerbAction {
    UnloadAction()
        : VerbAction([] {
              for (const auto& card : cardsInHandBut(ATTACK)) queueFirst<DiscardSpecificCardAction>(card);
          }) {}
};

// Deal damage. Discard all in hand but the attacks.
struct Unload final : GreenAttack<Unload> {
    static constexpr auto row = rare("Unload", ENEMY, {.cost = 1, .damage = {14, 18}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        queueLast<UnloadAction>();
    }
};

} // namespace

CardList greenAttacks() {
    return oneOfEach<AllOutAttack, Backstab, Bane, Choke, DaggerSpray, DaggerThrow, Dash, DieDieDie,
                     EndlessAgony, Eviscerate, Finisher, Flechettes, FlyingKnee, GlassKnife, GrandFinale,
                     HeelHook, MasterfulStab, Neutralize, PoisonedStab, Predator, QuickSlash, RiddleWithHoles,
                     Skewer, Slice, SneakyStrike, SuckerPunch, Unload>();
}

PowerList powersOfGreenAttacks() { return powersOf<ChokePower>(); }

} // namespace quillmarn
