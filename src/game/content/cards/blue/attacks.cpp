#include <set>

#include "game/base/core/Options.h"
#include "game/content/cards/blue/orbVerbs.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/vfx/Beams.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/content/vfx/WeatherEffects.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

struct AllCostToHandAction final : VerbAction {
    explicit AllCostToHandAction(int cost)
        : VerbAction([=] {
              for (const auto& card : player()->discardPile.cards)
                  if (card->cost == cost || card->freeToPlayOnce) queueLast<DiscardToHandAction>(card);
          }) {}
};

// Deal damage. Cards that cost nothing come back from the discard pile.
struct AllForOne final : BlueAttack<AllForOne> {
    static constexpr auto row = rare("All For One", ENEMY, {.cost = 2, .damage = {10, 14}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        queueLast<AllCostToHandAction>(0);
    }
};

// Deal damage. Channel Lightning.
struct BallLightning final : BlueAttack<BallLightning> {
    static constexpr auto row =
        common("Ball Lightning", ENEMY, {.cost = 1, .damage = {7, 10}, .magic = 1, .evokes = 1});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        channel<Lightning>(magicNumber);
    }
};

struct BarrageAction final : VerbAction {
    BarrageAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit)
        : VerbAction([=] {
              for (int i = player()->countFilledOrbs(); i > 0; --i)
                  queueFirst<DamageAction>(target, hit, BLUNT_LIGHT, true);
          }) {}
};

// Deal damage for each orb.
struct Barrage final : BlueAttack<Barrage> {
    static constexpr auto row = common("Barrage", ENEMY, {.cost = 1, .damage = {4, 6}});
    void play(AbstractMonster* target) { queueLast<BarrageAction>(target, hit()); }
};

// Deal damage. Apply Vulnerable.
struct BeamCell final : BlueAttack<BeamCell> {
    static constexpr auto row = common("Beam Cell", ENEMY, {.cost = 0, .damage = {3, 4}, .magic = {1, 2}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        enqueueLast(applying<VulnerablePower>(target, magicNumber, true));
    }
};

// Deal damage to all enemies for each Frost of this fight.
struct Blizzard final : BlueAttack<Blizzard> {
    static constexpr auto row =
        uncommon("Blizzard", ALL_ENEMY, {.cost = 1, .damage = 0, .magic = {2, 3}, .hitsAll = true});
    void whenComputed(const Compute& compute) override {
        baseDamage = countChanneledThisCombat<Frost>() * magicNumber;
        compute();
        tell();
    }
    void play() {
        effect<BlizzardEffect>(pace(0.25f, 1), countChanneledThisCombat<Frost>(),
                               AbstractDungeon::monstersInRoom()->isSpearDown());
        attackAll(BLUNT_HEAVY);
    }
};

// Raises the damage of the played card and of all of its kind that are not exhausted.
struct GashAction final : VerbAction {
    GashAction(Ref<AbstractCard> played, int growth)
        : VerbAction([=] {
              CardList claws{played};
              for (const CardGroup* pile : {&player()->discardPile, &player()->drawPile, &hand()})
                  for (const auto& card : pile->cards)
                      if (card->cardId == played->cardId && card != played) claws.push_back(card);
              for (const auto& claw : claws) {
                  claw->baseDamage += growth;
                  claw->computeOutgoingValues();
              }
          }) {}
};

// Deal damage. All cards of this kind deal more.
struct Claw final : BlueAttack<Claw> {
    static constexpr auto row =
        common("Gash", ENEMY, {.cost = 0, .damage = {3, 5}, .magic = 2, .image = "claw"});
    void play(AbstractMonster* target) {
        effectOn<ClawEffect>(target, 0.1f, Palette::WATER, Color::WHITE);
        attack(target, NO_EFFECT);
        queueLast<GashAction>(this, magicNumber);
    }
};

// Deal damage. Channel Frost.
struct ColdSnap final : BlueAttack<ColdSnap> {
    static constexpr auto row =
        common("Cold Snap", ENEMY, {.cost = 1, .damage = {6, 9}, .magic = 1, .evokes = 1});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        channel<Frost>(magicNumber);
    }
};

struct CompileDriverAction final : VerbAction {
    explicit CompileDriverAction(int cardsEach)
        : VerbAction([=] {
              std::set<std::string_view> kinds;
              for (const auto& orb : player()->orbs)
                  if (!orb->is<EmptyOrbSlot>()) kinds.insert(orb->id);
              if (!kinds.empty()) drawCardsFirst(int(kinds.size()) * cardsEach);
          }) {}
};

// Deal damage. Draw for each kind of orb.
struct CompileDriver final : BlueAttack<CompileDriver> {
    static constexpr auto row = common("Compile Driver", ENEMY, {.cost = 1, .damage = {7, 10}, .magic = 1});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_LIGHT);
        queueLast<CompileDriverAction>(magicNumber);
    }
};

// Deal damage. Gain Artifact. Exhaust.
struct CoreSurge final : BlueAttack<CoreSurge> {
    static constexpr auto row =
        rare("Core Surge", ENEMY, {.cost = 1, .damage = {11, 15}, .magic = 1, .exhaust = true});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        gain<ArtifactPower>(magicNumber);
    }
};

// Deal damage to all enemies. Channel Dark.
struct DoomAndGloom final : BlueAttack<DoomAndGloom> {
    static constexpr auto row =
        uncommon("Doom and Gloom", ALL_ENEMY,
                 {.cost = 2, .damage = {10, 14}, .magic = 1, .evokes = 1, .hitsAll = true});
    void play() {
        cleaveAll();
        channel<Dark>();
    }
};

int cardsPlayedThisTurn() { return int(AbstractDungeon::actionManager->cardsPlayedThisTurn.size()); }

// Hits, and draws a card if no more than `limit` were played this turn, this one included.
struct FTLAction final : VerbAction {
    FTLAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit, int limit)
        : VerbAction([=] {
              queueLast<DamageAction>(target, hit, SLASH_HORIZONTAL);
              if (cardsPlayedThisTurn() <= limit) drawCardsFirst(1);
          }) {}
};

// Deal damage. Early in the turn, draw a card.
struct FTL final : BlueAttack<FTL> {
    static constexpr auto row = uncommon("FTL", ENEMY, {.cost = 0, .damage = {5, 6}, .magic = {3, 4}});
    bool glowsGold() const override { return cardsPlayedThisTurn() < magicNumber; }
    void whenComputed(const Compute& compute) override {
        compute();
        tell(cardsPlayedThisTurn());
    }
    void play(AbstractMonster* target) { queueLast<FTLAction>(target, hit(), magicNumber); }
};

bool meansToAttack(const Ref<AbstractMonster>& monster) {
    return monster && monster->getShownBaseDamage() >= 0;
}

struct ForTheEyesAction final : VerbAction {
    ForTheEyesAction(int weak, Ref<AbstractMonster> target)
        : VerbAction([=] {
              if (meansToAttack(target)) applyFirst<WeakPower>(target.get(), weak);
          }) {}
};

// Deal damage. Apply Weak if the enemy means to attack.
struct GoForTheEyes final : BlueAttack<GoForTheEyes> {
    static constexpr auto row =
        common("Go for the Eyes", ENEMY, {.cost = 0, .damage = {3, 4}, .magic = {1, 2}});
    bool glowsGold() const override { return std::ranges::any_of(livingMonsters(), meansToAttack); }
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        queueLast<ForTheEyesAction>(magicNumber, target);
    }
};

// Deal damage to all enemies. Lose Focus.
struct Hyperbeam final : BlueAttack<Hyperbeam> {
    static constexpr auto row =
        rare("Hyperbeam", ALL_ENEMY,
             {.cost = 2, .damage = {26, 34}, .magic = 3, .hitsAll = true, .image = "hyper_beam"});
    void play() {
        sound("ATTACK_HEAVY");
        effect<MindblastEffect>(0.1f, player()->speechX, player()->speechY, player()->flipX);
        attackAll();
        gain<FocusPower>(-magicNumber);
    }
};

// Deal damage. Apply Lock-On.
struct LockOn final : BlueAttack<LockOn> {
    static constexpr auto row =
        uncommon("Lockon", ENEMY, {.cost = 1, .damage = {8, 11}, .magic = {2, 3}, .image = "lock_on"});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_LIGHT);
        apply<LockOnPower>(target, magicNumber);
    }
};

// The enemy loses its Block. Deal damage.
struct Melter final : BlueAttack<Melter> {
    static constexpr auto row = uncommon("Melter", ENEMY, {.cost = 1, .damage = {10, 14}});
    void play(AbstractMonster* target) {
        queueLast<RemoveAllBlockAction>(target, player());
        attack(target, FIRE);
    }
};

// Deal damage. Channel Plasma.
struct MeteorStrike final : BlueAttack<MeteorStrike> {
    static constexpr auto row =
        rare("Meteor Strike", ENEMY, {.cost = 5, .damage = {24, 30}, .magic = 3, .tags = {STRIKE}});
    void play(AbstractMonster* target) {
        effectOn<WeightyImpactEffect>(target, 0);
        wait(0.8f);
        attack(target, NO_EFFECT);
        channel<Plasma>(magicNumber);
    }
};

struct ReboundPower final : PlayerPower<ReboundPower> {
    static constexpr PowerRow row{.id = "Rebound", .icon = "rebound", .isTurnBased = true};
    ReboundPower(AbstractCreature* owner, int amount) : PlayerPower(owner, amount) { justApplied = true; }
    void afterCardPlayed(AbstractCard& card, UseCardAction& use) override {
        if (std::exchange(justApplied, false)) return; // the card that gave this power does not count
        if (card.type != POWER) {
            flashIcon();
            use.reboundCard = true;
        }
        reduceLast();
    }
    void whenTurnEnds(bool isPlayer) override {
        if (isPlayer) removeLast();
    }
};

// Deal damage. The next card goes on top of the draw pile.
struct Rebound final : BlueAttack<Rebound> {
    static constexpr auto row = common("Rebound", ENEMY, {.cost = 1, .damage = {9, 12}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        gain<ReboundPower>(1);
    }
};

// Deals the card's damage to a random monster, after what `announce` puts in front of it in the queue.
struct RandomHitAction : VerbAction {
    RandomHitAction(Ref<AbstractCard> card, void (*announce)(const AbstractMonster& target))
        : VerbAction([=] {
              if (!Settings::fastMode) queueFirst<WaitAction>(0.1f);
              AbstractMonster* const struck = randomMonster();
              if (!struck) return;
              card->computeValuesAgainst(struck);
              queueFirst<DamageAction>(struck,
                                       make<DamageInfo>(player(), card->damage, card->damageTypeForTurn));
              announce(*struck);
          }) {}
};

struct NewRipAndTearAction final : RandomHitAction {
    explicit NewRipAndTearAction(AbstractCard* card)
        : RandomHitAction(card, [](const AbstractMonster& struck) {
              queueFirst<WaitAction>(pace(0.05f, 0.2f));
              queueFirst<VFXAction>(
                  make<RipAndTearEffect>(struck.hitbox.cX, struck.hitbox.cY, Palette::DAMAGE, Color::GOLD));
          }) {}
};

// Deal damage to random enemies.
struct RipAndTear final : BlueAttack<RipAndTear> {
    static constexpr auto row =
        uncommon("Rip and Tear", ALL_ENEMY, {.cost = 1, .damage = {7, 9}, .magic = 2});
    void play() {
        for (int i = 0; i < magicNumber; ++i) queueLast<NewRipAndTearAction>(this);
    }
};

struct ScrapeFollowUpAction final : VerbAction {
    ScrapeFollowUpAction()
        : VerbAction([] {
              queueFirst<WaitAction>(0.4f);
              walk(DrawCardAction::drawnCards, [](AbstractCard& card) {
                  if (card.costForTurn == 0 || card.freeToPlayOnce || !hand().holdsCard(&card)) return;
                  hand().sendToDiscard(&card);
                  card.onManualDiscardSelf();
                  GameActionManager::countDiscard(false);
              });
          }) {}
};

// Deal damage. Draw cards, and keep those that are free.
struct Scrape final : BlueAttack<Scrape> {
    static constexpr auto row = uncommon("Scrape", ENEMY, {.cost = 1, .damage = {7, 10}, .magic = {4, 5}});
    void play(AbstractMonster* target) {
        effectOn<ScrapeEffect>(target, 0.1f);
        attack(target, SLASH_HEAVY);
        queueLast<DrawCardAction>(magicNumber, Ref<AbstractGameAction>(make<ScrapeFollowUpAction>()));
    }
};

// Deal damage. It costs less from now on.
struct Streamline final : BlueAttack<Streamline> {
    static constexpr auto row = common("Streamline", ENEMY, {.cost = 2, .damage = {15, 20}, .magic = 1});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        queueLast<ReduceCostAction>(instanceId);
    }
};

// Hits, and gives energy if that kills: for minions too, unlike FatalHitAction.
struct SunderAction final : VerbAction {
    SunderAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit, int energy)
        : VerbAction(ActionType::DAMAGE, 0.2f, [=] {
              if (!target || target->isGoneFromFight()) return;
              show<FlashAtkImgEffect>(target->hitbox.cX, target->hitbox.cY, BLUNT_HEAVY);
              target->takeHit(*hit);
              if (target->dying || target->currentHp <= 0) gainEnergy(energy);
              if (isFightWon()) AbstractDungeon::actionManager->pruneAfterCombat();
          }) {}
};

// Deal damage. Gain energy if that kills.
struct Sunder final : BlueAttack<Sunder> {
    static constexpr auto row = uncommon("Sunder", ENEMY, {.cost = 3, .damage = {24, 32}});
    void play(AbstractMonster* target) {
        effectOn<WeightyImpactEffect>(target, 0);
        wait(0.8f);
        queueLast<SunderAction>(target, hit(), 3);
    }
};

// Deal damage to all enemies. Draw a card.
struct SweepingBeam final : BlueAttack<SweepingBeam> {
    static constexpr auto row =
        common("Sweeping Beam", ALL_ENEMY, {.cost = 1, .damage = {6, 9}, .magic = 1, .hitsAll = true});
    void play() {
        sound("ATTACK_DEFECT_BEAM");
        effectOn<SweepingBeamEffect>(player(), 0.4f, player()->flipX);
        attackAll(FIRE);
        drawCards(magicNumber);
    }
};

struct NewThunderStrikeAction final : RandomHitAction {
    explicit NewThunderStrikeAction(AbstractCard* card)
        : RandomHitAction(card, [](const AbstractMonster& struck) {
              queueFirst<VFXAction>(make<LightningEffect>(struck.drawX, struck.drawY));
              queueFirst<SFXAction>("ORB_LIGHTNING_EVOKE", 0.1f);
          }) {}
};

// Deal damage to a random enemy for each Lightning of this fight.
struct ThunderStrike final : BlueAttack<ThunderStrike> {
    static constexpr auto row =
        rare("Thunder Strike", ALL_ENEMY, {.cost = 3, .damage = {7, 9}, .magic = 0, .tags = {STRIKE}});
    void whenComputed(const Compute& compute) override {
        compute();
        magicNumber = baseMagicNumber = countChanneledThisCombat<Lightning>();
        if (magicNumber > 0) tell(magicNumber);
    }
    void play() {
        for (int i = countChanneledThisCombat<Lightning>(); i > 0; --i)
            queueLast<NewThunderStrikeAction>(this);
    }
};

} // namespace

CardList blueAttacks() {
    return oneOfEach<AllForOne, BallLightning, Barrage, BeamCell, Blizzard, Claw, ColdSnap, CompileDriver,
                     CoreSurge, DoomAndGloom, FTL, GoForTheEyes, Hyperbeam, LockOn, Melter, MeteorStrike,
                     Rebound, RipAndTear, Scrape, Streamline, Sunder, SweepingBeam, ThunderStrike>();
}
PowerList powersOfBlueAttacks() { return powersOf<ReboundPower>(); }

} // namespace quillmarn
