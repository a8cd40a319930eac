#include "game/content/actions/ChoiceActions.h"
#include "game/content/actions/HandActions.h"
#include "game/content/cards/colorless/generated.h"
#include "game/content/cards/purple/stanceVerbs.h"
#include "game/content/powers/StancePowers.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/LightEffects.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/actions/common/OfferActions.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// Shuffle in a Beta. Exhaust.
struct Alpha final : PurpleSkill<Alpha> {
    static constexpr auto row =
        rare("Alpha", NONE, {.cost = 1, .exhaust = true, .innate = {false, true}, .preview = "Beta"});
    void play() { shuffleIntoDrawPile(make<Beta>()); }
};

struct EndTurnDeathPower final : PlayerPower<EndTurnDeathPower> {
    static constexpr PowerRow row{.id = "EndTurnDeath", .icon = "end_turn_death"};
    explicit EndTurnDeathPower(AbstractCreature* owner) : PlayerPower(owner) {}
    void whenTurnBegins() override {
        flashIcon();
        effectOn<LightningEffect>(owner, 0);
        loseHp(99999);
        removeLast();
    }
};

// Enter Divinity. Die next turn. Exhaust.
struct Blasphemy final : PurpleSkill<Blasphemy> {
    static constexpr auto row =
        rare("Blasphemy", SELF, {.cost = 1, .exhaust = true, .selfRetain = {false, true}});
    void play() {
        enterStance(DIVINITY);
        gain<EndTurnDeathPower>();
    }
};

// Add an upgraded Miracle to the hand in each of the next X turns. Exhaust.
struct Collect final : PurpleSkill<Collect> {
    static constexpr auto row = uncommon(
        "Collect", SELF, {.cost = X, .exhaust = true, .preview = "Miracle", .previewUpgraded = true});
    void play() {
        spendAllEnergy([](int x) { gain<CollectPower>(x); }, upgraded);
    }
};

// Shuffle in an Expunger of X hits. Exhaust.
struct ConjureBlade final : PurpleSkill<ConjureBlade> {
    static constexpr auto row =
        rare("ConjureBlade", SELF, {.cost = X, .exhaust = true, .preview = "Expunger"});
    // For an X of 0 no Expunger would be made. So this is added to X, and taken off the Expunger's hits.
    static constexpr int SPARE = 1;
    static void conjure(int x) {
        const auto blade = make<Expunger>();
        blade->setHitCount(x - SPARE);
        shuffleIntoDrawPile(blade);
    }
    void play() { spendAllEnergy(conjure, upgraded + SPARE); }
};

// Retain. Enter Wrath. Exhaust.
struct Crescendo final : PurpleSkill<Crescendo> {
    static constexpr auto row =
        common("Crescendo", SELF, {.cost = {1, 0}, .exhaust = true, .selfRetain = true});
    void play() { enterStance(WRATH); }
};

// Gain Block. Add a Safety to the hand.
struct DeceiveReality final : PurpleSkill<DeceiveReality> {
    static constexpr auto row =
        uncommon("DeceiveReality", SELF, {.cost = 1, .block = {4, 7}, .preview = "Safety"});
    void play() {
        gainBlock();
        addToHand(make<Safety>());
    }
};

// When drawn, it exhausts and adds Miracles to the hand.
struct DeusExMachina final : PurpleSkill<DeusExMachina> {
    static constexpr auto row = rare(
        "DeusExMachina", SELF, {.cost = UNPLAYABLE, .magic = {2, 3}, .exhaust = true, .preview = "Miracle"});
    bool checkUsable(AbstractPlayer*, AbstractMonster*) override { return false; }
    void onDrawn() override {
        queueFirst<MakeTempCardInHandAction>(make<Miracle>(), magicNumber);
        queueFirst<ExhaustSpecificCardAction>(this, hand());
    }
    void play() {}
};

// Gain Block. Leave the stance.
struct EmptyBody final : PurpleSkill<EmptyBody> {
    static constexpr auto row = common("EmptyBody", SELF, {.cost = 1, .block = {7, 10}, .tags = {EMPTY}});
    void play() {
        gainBlock();
        leaveStance();
    }
};

// Draw cards. Leave the stance.
struct EmptyMind final : PurpleSkill<EmptyMind> {
    static constexpr auto row = uncommon("EmptyMind", SELF, {.cost = 1, .magic = {2, 3}, .tags = {EMPTY}});
    void play() {
        drawCards(magicNumber);
        leaveStance();
    }
};

// Gain Block. Shuffle in an Insight.
struct Evaluate final : PurpleSkill<Evaluate> {
    static constexpr auto row = common("Evaluate", SELF, {.cost = 1, .block = {6, 10}, .preview = "Insight"});
    void play() {
        gainBlock();
        shuffleIntoDrawPile(make<Insight>());
    }
};

// Choose one of three Attacks of any colour. Exhaust.
struct ForeignInfluence final : PurpleSkill<ForeignInfluence> {
    static constexpr auto row = uncommon("ForeignInfluence", NONE, {.cost = 0, .exhaust = true});
    void play() { queueLast<ForeignInfluenceAction>(upgraded); }
};

struct HaltAction final : VerbAction {
    HaltAction(int block, int moreInWrath)
        : VerbAction([=] { gainBlockFirst(isInStance(WRATH) ? block + moreInWrath : block); }) {}
};

// Gain Block, and more in Wrath.
struct Halt final : PurpleSkill<Halt> {
    static constexpr auto row = common("Halt", SELF, {.cost = 0, .block = {3, 4}, .magic = {9, 14}});
    // The magic number is the additional Block in Wrath: what changes Block changes it, too.
    void whenComputed(const Compute& compute) override {
        const int plainBlock = std::exchange(baseBlock, baseMagicNumber);
        compute();
        magicNumber = block;
        isMagicNumberModified = isBlockModified;
        baseBlock = plainBlock;
        compute();
    }
    void play() { queueLast<HaltAction>(block, magicNumber); }
};

struct IndignationAction final : VerbAction {
    explicit IndignationAction(int turns)
        : VerbAction([=] { isInStance(WRATH) ? applyToAll<VulnerablePower>(turns) : enterStance(WRATH); }) {}
};

// Enter Wrath or, in it, apply Vulnerable to all enemies.
struct Indignation final : PurpleSkill<Indignation> {
    static constexpr auto row = uncommon("Indignation", NONE, {.cost = 1, .magic = {3, 5}});
    void play() { queueLast<IndignationAction>(magicNumber); }
};

struct InnerPeaceAction final : VerbAction {
    explicit InnerPeaceAction(int cards)
        : VerbAction(
              [=] { isInStance(CALM) ? drawCardsFirst(cards) : queueFirst<ChangeStanceAction>(CALM); }) {}
};

// Enter Calm or, in it, draw cards.
struct InnerPeace final : PurpleSkill<InnerPeace> {
    static constexpr auto row = uncommon("InnerPeace", SELF, {.cost = 1, .magic = {3, 4}});
    void play() { queueLast<InnerPeaceAction>(magicNumber); }
};

struct JudgementAction final : VerbAction {
    JudgementAction(Ref<AbstractMonster> target, int cutoff)
        : VerbAction([=] {
              if (target && target->currentHp <= cutoff) queueFirst<InstantKillAction>(target);
          }) {}
};

// An enemy with few hit points dies.
struct Judgement final : PurpleSkill<Judgement> {
    static constexpr auto row = rare("Judgement", ENEMY, {.cost = 1, .magic = {30, 40}, .image = "judgment"});
    void play(AbstractMonster* target) {
        effectOn<WeightyImpactEffect>(target, 0, Color::GOLD);
        wait(0.8f);
        effectOn<GiantTextEffect>(target, 0, texts.EXTENDED_DESCRIPTION[0]);
        queueLast<JudgementAction>(target, magicNumber);
    }
};

struct MeditateAction final : PickFromPileAction {
    explicit MeditateAction(int count) : PickFromPileAction("MeditateAction", count) {}
    void offer(CardGroup& candidates) override { candidates.cards = player()->discardPile.cards; }
    void use(AbstractCard& card) override {
        if (player()->isHandFull()) return player()->showHandFullThought();
        card.retain = true;
        hand().addClearingHover(&card);
        player()->discardPile.takeOut(card);
        hand().layoutHand();
    }
};

// Take cards back and keep them. Enter Calm. End the turn.
struct Meditate final : PurpleSkill<Meditate> {
    static constexpr auto row = uncommon("Meditate", NONE, {.cost = 1, .magic = {1, 2}});
    void play() {
        queueLast<MeditateAction>(magicNumber);
        enterStance(CALM);
        endTurn();
    }
};

struct OmniscienceAction final : PickFromPileAction {
    explicit OmniscienceAction(int plays) : PickFromPileAction("WishAction"), plays(plays) {}
    void offer(CardGroup& candidates) override {
        candidates.cards = player()->drawPile.cards;
        candidates.sortByName(true);
        candidates.sortByRarityStatusLast(false);
    }
    void use(AbstractCard& card) override {
        card.exhaust = true;
        player()->drawPile.takeOut(card);
        card.resetRenderState();
        enqueueLast(NewQueueCardAction::atRandomTarget(&card, false, true));
        for (int i = 1; i < plays; ++i) {
            const Ref<AbstractCard> copy = card.copyWithStats();
            copy->purgeOnUse = true;
            enqueueLast(NewQueueCardAction::atRandomTarget(copy, false, true));
        }
    }
    const int plays;
};

// Play a card of the draw pile twice, and exhaust it. Exhaust.
struct Omniscience final : PurpleSkill<Omniscience> {
    static constexpr auto row = rare("Omniscience", NONE, {.cost = {4, 3}, .magic = 2, .exhaust = true});
    void play() { queueLast<OmniscienceAction>(magicNumber); }
};

// Gain Block. Retain, and give more each time.
struct Perseverance final : PurpleSkill<Perseverance> {
    static constexpr auto row =
        uncommon("Perseverance", SELF, {.cost = 1, .block = {5, 7}, .magic = {2, 3}, .selfRetain = true});
    void onRetainedInHand() override { raiseBaseBlock(magicNumber); }
    void play() { gainBlock(); }
};

// Gain Mantra. Shuffle in an Insight.
struct Pray final : PurpleSkill<Pray> {
    static constexpr auto row = uncommon("Pray", SELF, {.cost = 1, .magic = {3, 4}, .preview = "Insight"});
    void play() {
        gain<MantraPower>(magicNumber);
        shuffleIntoDrawPile(make<Insight>());
    }
};

struct MarkPower final : PowerOf<MarkPower> {
    static constexpr PowerRow row{
        .id = "PathToVictoryPower", .icon = "pressure_points", .type = PowerType::DEBUFF};
    using PowerOf::PowerOf;
    void whenMarksTriggered(AbstractCard& card) override {
        if (card.cardId == "PathToVictory")
            queueLast<LoseHPAction>(owner, nullptr, amount, AttackEffect::FIRE);
    }
};

struct TriggerMarksAction final : VerbAction {
    explicit TriggerMarksAction(Ref<AbstractCard> card)
        : VerbAction([=] {
              for (const auto& monster : monsters())
                  walk(monster->powers, [&](AbstractPower& power) { power.whenMarksTriggered(*card); });
          }) {}
};

// Apply Mark. Every enemy loses as many hit points as it has Mark.
struct PressurePoints final : PurpleSkill<PressurePoints> {
    static constexpr auto row =
        common("PathToVictory", ENEMY, {.cost = 1, .magic = {8, 11}, .image = "pressure_points"});
    void play(AbstractMonster* target) {
        effectOn<PressurePointEffect>(target, 0);
        apply<MarkPower>(target, magicNumber);
        queueLast<TriggerMarksAction>(this);
    }
};

// Gain Mantra and Block.
struct Prostrate final : PurpleSkill<Prostrate> {
    static constexpr auto row = common("Prostrate", SELF, {.cost = 0, .block = 4, .magic = {2, 3}});
    void play() {
        gain<MantraPower>(magicNumber);
        gainBlock();
    }
};

// Retain. Gain Block.
struct Protect final : PurpleSkill<Protect> {
    static constexpr auto row = common("Protect", SELF, {.cost = 2, .block = {12, 16}, .selfRetain = true});
    void play() { gainBlock(); }
};

struct SanctityAction final : AfterCardAction {
    explicit SanctityAction(int cards)
        : AfterCardAction(SKILL, [=] {
              drawCardsFirst(cards);
              queueFirst<VFXAction>(make<SanctityEffect>(player()->hitbox.cX, player()->hitbox.cY));
              queueFirst<SFXAction>("HEAL_1");
              queueFirst<VFXAction>(make<BorderFlashEffect>(Color::GOLD, true), 0.1f);
          }) {}
};

// Gain Block. After a Skill, draw cards.
struct Sanctity final : PurpleSkill<Sanctity> {
    static constexpr auto row = uncommon("Sanctity", SELF, {.cost = 1, .block = {6, 9}, .magic = 2});
    bool glowsGold() const override { return lastCardWas(SKILL); }
    void play() {
        gainBlock();
        queueLast<SanctityAction>(magicNumber);
    }
};

// Draw until the hand is full. Exhaust.
struct Scrawl final : PurpleSkill<Scrawl> {
    static constexpr auto row = rare("Scrawl", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { queueLast<ExpertiseAction>(10); }
};

struct WrathNextTurnPower final : PlayerPower<WrathNextTurnPower> {
    static constexpr PowerRow row{.id = "WrathNextTurnPower", .icon = "slowBoil"};
    explicit WrathNextTurnPower(AbstractCreature* owner) : PlayerPower(owner) {}
    void whenTurnBegins() override {
        enterStance(WRATH);
        removeLast();
    }
};

// Next turn, enter Wrath and draw cards.
struct SimmeringFury final : PurpleSkill<SimmeringFury> {
    static constexpr auto row =
        uncommon("Vengeance", NONE, {.cost = 1, .magic = {2, 3}, .image = "simmering_fury"});
    void play() {
        gain<WrathNextTurnPower>();
        gain<DrawCardNextTurnPower>(magicNumber);
    }
};

// Gain Block for each other card in hand.
struct SpiritShield final : PurpleSkill<SpiritShield> {
    static constexpr auto row = rare("SpiritShield", SELF, {.cost = 2, .magic = {3, 4}});
    void whenComputed(const Compute& compute) override {
        baseBlock = magicNumber * (hand().cardCount() - hand().holdsCard(this));
        compute();
        tell();
    }
    void play() { gainBlock(); }
};

// Gain Block. The next Attack is free.
struct Swivel final : PurpleSkill<Swivel> {
    static constexpr auto row = uncommon("Swivel", SELF, {.cost = 2, .block = {8, 11}});
    void play() {
        gainBlock();
        gain<FreeAttackPower>(1);
    }
};

// Gain Block. Scry.
struct ThirdEye final : PurpleSkill<ThirdEye> {
    static constexpr auto row = common("ThirdEye", SELF, {.cost = 1, .block = {7, 9}, .magic = {3, 5}});
    void play() {
        effectOn<ThirdEyeEffect>(player(), 0);
        gainBlock();
        scry(magicNumber);
    }
};

// Retain. Enter Calm. Exhaust.
struct Tranquility final : PurpleSkill<Tranquility> {
    static constexpr auto row = common(
        "ClearTheMind", SELF, {.cost = {1, 0}, .exhaust = true, .selfRetain = true, .image = "tranquility"});
    void play() { enterStance(CALM); }
};

struct SkipEnemiesTurnAction final : VerbAction {
    SkipEnemiesTurnAction()
        : VerbAction([] { AbstractDungeon::roomOfCurrentNode()->skipEnemyTurn = true; }) {}
};

// End the turn, and take another. Exhaust.
struct Vault final : PurpleSkill<Vault> {
    static constexpr auto row = rare("Vault", ALL, {.cost = {3, 2}, .exhaust = true});
    void play() {
        effect<WhirlwindEffect>(0, Color{1, 0.9f, 0.4f, 1}, true);
        queueLast<SkipEnemiesTurnAction>();
        endTurn();
    }
};

// Gain Block. Enter Calm.
struct Vigilance final : PurpleSkill<Vigilance> {
    static constexpr auto row = basic("Vigilance", SELF, {.cost = 2, .block = {8, 12}});
    void play() {
        gainBlock();
        enterStance(CALM);
    }
};

struct WaveOfTheHandPower final : PlayerPower<WaveOfTheHandPower> {
    static constexpr PowerRow row{.id = "WaveOfTheHandPower", .icon = "wave_of_the_hand"};
    using PlayerPower::PlayerPower;
    void whenOwnerGainsBlock(float block) override {
        if (block <= 0) return;
        flashIcon();
        applyToAll<WeakPower>(amount);
    }
    void whenRoundEnds() override { removeLast(); }
};

// This turn, gaining Block applies Weak to all enemies.
struct WaveOfTheHand final : PurpleSkill<WaveOfTheHand> {
    static constexpr auto row = uncommon("WaveOfTheHand", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<WaveOfTheHandPower>(magicNumber); }
};

// Choose Strength, gold or Plated Armor. Exhaust. Its numbers are those of the options: nothing changes them.
struct Wish final : PurpleSkill<Wish> {
    static constexpr auto row = rare("Wish", NONE,
                                     {.cost = 3,
                                      .damage = {3, 4},
                                      .block = {6, 8},
                                      .magic = {25, 30},
                                      .exhaust = true,
                                      .tags = {HEALING}});
    void whenComputed(const Compute&) override {}
    void play() {
        CardList options;
        for (const char* id : {"BecomeAlmighty", "FameAndFortune", "LiveForever"})
            options.push_back(upgradedIf(upgraded, CardLibrary::newCardCopy(id)));
        queueLast<ChooseOneAction>(options);
    }
};

// Gain Mantra.
struct Worship final : PurpleSkill<Worship> {
    static constexpr auto row =
        uncommon("Worship", SELF, {.cost = 2, .magic = 5, .selfRetain = {false, true}});
    void play() { gain<MantraPower>(magicNumber); }
};

// Gain Vigor.
struct WreathOfFlame final : PurpleSkill<WreathOfFlame> {
    static constexpr auto row =
        uncommon("WreathOfFlame", SELF, {.cost = 1, .magic = {5, 8}, .image = "wreathe_of_flame"});
    void play() {
        effectOn<FlameBarrierEffect>(player(), pace(0.1f, 0.5f));
        gain<VigorPower>(magicNumber);
    }
};

} // namespace

CardList purpleSkills() {
    return oneOfEach<Alpha, Blasphemy, Collect, ConjureBlade, Crescendo, DeceiveReality, DeusExMachina,
                     EmptyBody, EmptyMind, Evaluate, ForeignInfluence, Halt, Indignation, InnerPeace,
                     Judgement, Meditate, Omniscience, Perseverance, Pray, PressurePoints, Prostrate, Protect,
                     Sanctity, Scrawl, SimmeringFury, SpiritShield, Swivel, ThirdEye, Tranquility, Vault,
                     Vigilance, WaveOfTheHand, Wish, Worship, WreathOfFlame>();
}
PowerList powersOfPurpleSkills() {
    return powersOf<EndTurnDeathPower, MarkPower, WrathNextTurnPower, WaveOfTheHandPower>();
}

} // namespace quillmarn
