#include "game/base/drawing/FontHelper.h"
#include "game/base/localization/fillIn.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/content/actions/HandActions.h"
#include "game/content/cards/CardOf.h"
#include "game/content/cards/colorless/generated.h"
#include "game/content/powers/ReplayPowers.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/vfx/BloodEffects.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/ThrownEffects.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/powers/RulePowers.h"

namespace quillmarn {

namespace {

// Draw cards. Discard one.
struct Acrobatics final : GreenSkill<Acrobatics> {
    static constexpr auto row = common("Acrobatics", NONE, {.cost = 1, .magic = {3, 4}});
    void play() {
        drawCards(magicNumber);
        discardCards(1);
    }
};

// Gain energy. Draw cards. Exhaust.
struct Adrenaline final : GreenSkill<Adrenaline> {
    static constexpr auto row = rare("Adrenaline", SELF, {.cost = 0, .exhaust = true});
    void play() {
        effect<AdrenalineEffect>(0.15f);
        gainEnergy(upgraded ? 2 : 1);
        drawCards(2);
    }
};

// Get a random potion. Exhaust.
struct Alchemize final : GreenSkill<Alchemize> {
    static constexpr auto row =
        rare("Venomology", SELF, {.cost = {1, 0}, .exhaust = true, .image = "alchemize", .tags = {HEALING}});
    void play() { queueLast<ObtainPotionAction>(AbstractDungeon::rollPotionLimited(true)); }
};

// Gain Block. Draw cards.
struct Backflip final : GreenSkill<Backflip> {
    static constexpr auto row = common("Backflip", SELF, {.cost = 1, .block = {5, 8}});
    void play() {
        gainBlock();
        drawCards(2);
    }
};

// Add Shivs to the hand.
struct BladeDance final : GreenSkill<BladeDance> {
    static constexpr auto row = common("Blade Dance", NONE, {.cost = 1, .magic = {3, 4}, .preview = "Shiv"});
    void play() { addToHand(make<Shiv>(), magicNumber); }
};

// Gain Block, and keep it into the next turn.
struct Blur final : GreenSkill<Blur> {
    static constexpr auto row = uncommon("Blur", SELF, {.cost = 1, .block = {5, 8}});
    void play() {
        gainBlock();
        gain<BlurPower>(1);
    }
};

struct BouncingFlaskAction final : VerbAction {
    BouncingFlaskAction(Ref<AbstractMonster> target, int poison, int bounces)
        : VerbAction([=] {
              if (isFightWon()) return AbstractDungeon::actionManager->pruneAfterCombat();
              if (AbstractMonster* next = bounces > 1 ? randomMonster() : nullptr) {
                  queueFirst<BouncingFlaskAction>(next, poison, bounces - 1);
                  queueFirst<VFXAction>(make<PotionBounceEffect>(target->hitbox, next->hitbox), 0.4f);
              }
              if (target->currentHp <= 0) return;
              enqueueFirst(applying<PoisonPower>(target.get(), poison, true, POISON));
              queueFirst<WaitAction>(0.1f);
          }) {}
};

// Poison a random enemy, some times over.
struct BouncingFlask final : GreenSkill<BouncingFlask> {
    static constexpr auto row = uncommon("Bouncing Flask", ALL_ENEMY, {.cost = 2, .magic = {3, 4}});
    void play() {
        AbstractMonster* const first = randomMonster();
        if (!first) return;
        effect<PotionBounceEffect>(0.4f, player()->hitbox, first->hitbox);
        queueLast<BouncingFlaskAction>(first, 3, magicNumber);
    }
};

struct ApplyBulletTimeAction final : VerbAction {
    ApplyBulletTimeAction()
        : VerbAction([] {
              for (const auto& card : hand().cards) card->setTurnCost(0);
          }) {}
};

// The hand costs nothing this turn, and no more is drawn.
struct BulletTime final : GreenSkill<BulletTime> {
    static constexpr auto row = rare("Bullet Time", NONE, {.cost = {3, 2}});
    void play() {
        gain<NoDrawPower>();
        queueLast<ApplyBulletTimeAction>();
    }
};

// Play the next skills of this turn twice.
struct Burst final : GreenSkill<Burst> {
    static constexpr auto row = rare("Burst", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<BurstPower>(magicNumber); }
};

struct CalculatedGambleAction final : VerbAction {
    explicit CalculatedGambleAction(int moreDrawn = 0)
        : VerbAction([=] {
              const int drawn = hand().cardCount() + moreDrawn;
              if (drawn == 0) return;
              drawCardsFirst(drawn);
              queueFirst<DiscardAction>(player(), player(), hand().cardCount(), true);
          }) {}
};

// Discard the hand and draw as many cards. Exhaust, unless upgraded.
struct CalculatedGamble final : GreenSkill<CalculatedGamble> {
    static constexpr auto row = uncommon("Calculated Gamble", NONE, {.cost = 0, .exhaust = {true, false}});
    void play() { queueLast<CalculatedGambleAction>(); }
};

struct MultiplyPoisonAction final : VerbAction {
    MultiplyPoisonAction(Ref<AbstractMonster> target, int factor)
        : VerbAction([=] {
              const int poison =
                  target ? std::min(target->amountOf<PoisonPower>(), std::numeric_limits<int>::max() / factor)
                         : 0;
              if (poison > 0) applyFirst<PoisonPower>(target.get(), poison * (factor - 1));
          }) {}
};

// Double the enemy's Poison, or triple it once upgraded. Exhaust.
struct Catalyst final : GreenSkill<Catalyst> {
    static constexpr auto row = uncommon("Catalyst", ENEMY, {.cost = 1, .exhaust = true});
    void play(AbstractMonster* target) { queueLast<MultiplyPoisonAction>(target, upgraded ? 3 : 2); }
};

// Gain Block. Add Shivs to the hand.
struct CloakAndDagger final : GreenSkill<CloakAndDagger> {
    static constexpr auto row =
        common("Cloak And Dagger", SELF, {.cost = 1, .block = 6, .magic = {1, 2}, .preview = "Shiv"});
    void play() {
        gainBlock();
        addToHand(make<Shiv>(), magicNumber);
    }
};

// Discard cards. Gain energy.
struct Concentrate final : GreenSkill<Concentrate> {
    static constexpr auto row = uncommon("Concentrate", SELF, {.cost = 0, .magic = {3, 2}});
    void play() {
        discardCards(magicNumber);
        gainEnergy(2);
    }
};

struct CorpseExplosionPower final : PlayerPower<CorpseExplosionPower> {
    static constexpr PowerRow row{
        .id = "CorpseExplosionPower", .icon = "cExplosion", .type = PowerType::DEBUFF};
    using PlayerPower::PlayerPower;
    void whenOwnerDies() override {
        if (!isFightWon() && owner->currentHp <= 0) damageAll(nullptr, owner->maxHp * amount, FIRE);
    }
};

// Apply Poison. When the enemy dies, all others take its maximum HP as damage.
struct CorpseExplosion final : GreenSkill<CorpseExplosion> {
    static constexpr auto row = rare("Corpse Explosion", ENEMY, {.cost = 2, .magic = {6, 9}});
    void play(AbstractMonster* target) {
        apply<PoisonPower>(target, magicNumber, POISON);
        apply<CorpseExplosionPower>(target, 1, POISON);
    }
};

// Apply Poison and Weak to all enemies. Exhaust.
struct CripplingPoison final : GreenSkill<CripplingPoison> {
    static constexpr auto row =
        uncommon("Crippling Poison", ALL_ENEMY, {.cost = 2, .magic = {4, 7}, .exhaust = true});
    void play() {
        flashGold();
        for (const auto& monster : livingMonsters()) {
            apply<PoisonPower>(monster.get(), magicNumber);
            apply<WeakPower>(monster.get(), 2);
        }
    }
};

// Apply Poison.
struct DeadlyPoison final : GreenSkill<DeadlyPoison> {
    static constexpr auto row = common("Deadly Poison", ENEMY, {.cost = 1, .magic = {5, 7}});
    void play(AbstractMonster* target) { apply<PoisonPower>(target, magicNumber, POISON); }
};

// Gain Block.
struct Deflect final : GreenSkill<Deflect> {
    static constexpr auto row = common("Deflect", SELF, {.cost = 0, .block = {4, 7}});
    void play() { gainBlock(); }
};

// Add a random skill to the hand, free this turn. Exhaust.
struct Distraction final : GreenSkill<Distraction> {
    static constexpr auto row = uncommon("Distraction", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { addRandomFreeCard(SKILL); }
};

// Gain Block, now and next turn.
struct DodgeAndRoll final : GreenSkill<DodgeAndRoll> {
    static constexpr auto row = common("Dodge and Roll", SELF, {.cost = 1, .block = {4, 6}});
    void play() {
        gainBlock();
        gain<NextTurnBlockPower>(block);
    }
};

// Gain X energy and X cards next turn. Exhaust.
struct Doppelganger final : GreenSkill<Doppelganger> {
    static constexpr auto row = rare("Doppelganger", SELF, {.cost = X, .exhaust = true});
    void play() {
        const auto promise = [](int x) {
            gain<EnergizedPower>(x);
            gain<DrawCardNextTurnPower>(x);
        };
        spendAllEnergy(promise, upgraded ? 1 : 0);
    }
};

struct EscapePlanAction final : VerbAction {
    explicit EscapePlanAction(int block)
        : VerbAction([=] {
              const auto isSkill = [](const auto& card) { return card->type == SKILL; };
              if (std::ranges::any_of(DrawCardAction::drawnCards, isSkill)) gainBlockFirst(block);
          }) {}
};

// Draw a card. If it is a skill, gain Block.
struct EscapePlan final : GreenSkill<EscapePlan> {
    static constexpr auto row = uncommon("Escape Plan", SELF, {.cost = 0, .block = {3, 5}});
    void play() { queueLast<DrawCardAction>(1, make<EscapePlanAction>(block)); }
};

// Draw until there are six cards in hand, or seven once upgraded.
struct Expertise final : GreenSkill<Expertise> {
    static constexpr auto row = uncommon("Expertise", SELF, {.cost = 1, .magic = {6, 7}});
    void play() { queueLast<ExpertiseAction>(magicNumber); }
};

// Apply Weak. Gain Block.
struct LegSweep final : GreenSkill<LegSweep> {
    static constexpr auto row = uncommon("Leg Sweep", ENEMY, {.cost = 2, .block = {11, 14}, .magic = {2, 3}});
    void play(AbstractMonster* target) {
        apply<WeakPower>(target, magicNumber);
        gainBlock();
    }
};

// The enemy loses X Strength. Apply X Weak. Exhaust.
struct Malaise final : GreenSkill<Malaise> {
    static constexpr auto row = rare("Malaise", ENEMY, {.cost = X, .exhaust = true});
    void play(AbstractMonster* target) {
        const auto sicken = [=](int x) {
            apply<StrengthPower>(target, -x);
            apply<WeakPower>(target, x);
        };
        spendAllEnergy(sicken, upgraded ? 1 : 0);
    }
};

struct NightmarePower final : PlayerPower<NightmarePower> {
    static constexpr PowerRow row{.id = "Night Terror", .icon = "nightmare", .isSeparate = true};
    NightmarePower(AbstractCreature* owner, int amount, const Ref<AbstractCard>& original = make<Shiv>())
        : PlayerPower(owner, amount), card(original->copyWithStats()) {
        card->resetValues();
    }
    void refreshDescription() override {
        description = fillIn(texts.DESCRIPTIONS[0],
                             {{"n", amount}, {"card", FontHelper::colorizeWords(card->name, 'y')}});
    }
    void whenTurnBegins() override {
        addToHand(card, amount);
        removeLast();
    }
    const Ref<AbstractCard> card;
};

struct NightmareAction final : PickFromHandAction {
    explicit NightmareAction(int copies)
        : PickFromHandAction({.prompt = "CopyAction"},
                             [=](const CardList& picked) { gainFirst<NightmarePower>(copies, picked[0]); }) {}
};

// Pick a card. Copies of it come next turn. Exhaust.
struct Nightmare final : GreenSkill<Nightmare> {
    static constexpr auto row =
        rare("Night Terror", NONE, {.cost = {3, 2}, .magic = 3, .exhaust = true, .image = "nightmare"});
    void play() { queueLast<NightmareAction>(magicNumber); }
};

// Gain energy next turn.
struct Outmaneuver final : GreenSkill<Outmaneuver> {
    static constexpr auto row = common("Outmaneuver", NONE, {.cost = 1});
    void play() { gain<EnergizedPower>(upgraded ? 3 : 2); }
};

struct PhantasmalPower final : PlayerPower<PhantasmalPower> {
    static constexpr PowerRow row{.id = "Phantasmal", .icon = "phantasmal"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        flashIcon();
        queueLast<ApplyPowerAction>(owner, owner, make<DoubleDamagePower>(owner, 1), amount);
        reduceLast();
    }
};

// Attacks deal double damage next turn.
struct PhantasmalKiller final : GreenSkill<PhantasmalKiller> {
    static constexpr auto row = rare("Phantasmal Killer", SELF, {.cost = {1, 0}});
    void play() { gain<PhantasmalPower>(1); }
};

// All enemies lose Strength for their next turn. Exhaust.
struct PiercingWail final : GreenSkill<PiercingWail> {
    static constexpr auto row =
        common("PiercingWail", ALL_ENEMY, {.cost = 1, .magic = {6, 8}, .exhaust = true});
    void play() {
        sound("ATTACK_PIERCING_WAIL");
        effectOn<ShockWaveEffect>(player(), pace(0.3f, 1.5f), Palette::POISON,
                                  ShockWaveEffect::ShockWaveType::CHAOTIC);
        applyToAll<StrengthPower>(-magicNumber);
        for (const auto& monster : monsters())
            if (!monster->holds<ArtifactPower>())
                enqueueLast(applying<GainStrengthPower>(monster.get(), magicNumber, true));
    }
};

// Draw cards, and discard as many.
struct Prepared final : GreenSkill<Prepared> {
    static constexpr auto row = common("Prepared", NONE, {.cost = 0, .magic = {1, 2}});
    void play() {
        drawCards(magicNumber);
        discardCards(magicNumber);
    }
};

// Draws cards when it is discarded.
struct Reflex final : GreenSkill<Reflex> {
    static constexpr auto row = uncommon("Reflex", NONE, {.cost = UNPLAYABLE, .magic = {2, 3}});
    bool isAllowed() const override { return false; }
    void onManualDiscardSelf() override { play(); }
    void play() { drawCards(magicNumber); }
};

struct SetupAction final : PickFromHandAction {
    SetupAction()
        : PickFromHandAction({.prompt = "SetupAction"}, [](const CardList& picked) {
              makeFreeOnce(*picked[0]);
              hand().sendToDrawPile(picked[0], false);
          }) {}
};

// Put a card on top of the draw pile. It is free once.
struct Setup final : GreenSkill<Setup> {
    static constexpr auto row = uncommon("Setup", NONE, {.cost = {1, 0}});
    void play() { queueLast<SetupAction>(); }
};

struct BladeFuryAction final : VerbAction {
    explicit BladeFuryAction(bool upgraded)
        : VerbAction([=] {
              queueFirst<MakeTempCardInHandAction>(upgradedIf(upgraded, make<Shiv>()), hand().cardCount());
              queueFirst<DiscardAction>(player(), player(), hand().cardCount(), false);
          }) {}
};

// Discard the hand. Add a Shiv for each of its cards.
struct StormOfSteel final : GreenSkill<StormOfSteel> {
    static constexpr auto row =
        rare("Storm of Steel", NONE, {.cost = 1, .preview = "Shiv", .previewUpgraded = {false, true}});
    void play() { queueLast<BladeFuryAction>(upgraded); }
};

// Gain Block. Discard a card.
struct Survivor final : GreenSkill<Survivor> {
    static constexpr auto row = basic("Survivor", SELF, {.cost = 1, .block = {8, 11}});
    void play() {
        gainBlock();
        discardCards(1);
    }
};

// Gives energy when it is discarded.
struct Tactician final : GreenSkill<Tactician> {
    static constexpr auto row = uncommon("Tactician", NONE, {.cost = UNPLAYABLE, .magic = {1, 2}});
    bool isAllowed() const override { return false; }
    void onManualDiscardSelf() override { gainEnergyFirst(magicNumber); }
    void play() {}
};

// Apply Vulnerable for as long as a fight lasts. Exhaust.
struct Terror final : GreenSkill<Terror> {
    static constexpr auto row = uncommon("Terror", ENEMY, {.cost = {1, 0}, .exhaust = true});
    void play(AbstractMonster* target) { apply<VulnerablePower>(target, 99); }
};

} // namespace

CardList greenSkills() {
    return oneOfEach<Acrobatics, Adrenaline, Alchemize, Backflip, BladeDance, Blur, BouncingFlask, BulletTime,
                     Burst, CalculatedGamble, Catalyst, CloakAndDagger, Concentrate, CorpseExplosion,
                     CripplingPoison, DeadlyPoison, Deflect, Distraction, DodgeAndRoll, Doppelganger,
                     EscapePlan, Expertise, LegSweep, Malaise, Nightmare, Outmaneuver, PhantasmalKiller,
                     PiercingWail, Prepared, Reflex, Setup, StormOfSteel, Survivor, Tactician, Terror>();
}

PowerList powersOfGreenSkills() { return powersOf<CorpseExplosionPower, NightmarePower, PhantasmalPower>(); }

} // namespace quillmarn
