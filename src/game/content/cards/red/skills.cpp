#include "game/content/actions/ChoiceActions.h"
#include "game/content/actions/HandActions.h"
#include "game/content/cards/CardOf.h"
#include "game/content/cards/statuses.h"
#include "game/content/powers/ReplayPowers.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/FireEffects.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// Gain Block. Upgrade a card in hand, or all of them.
struct Armaments final : RedSkill<Armaments> {
    static constexpr auto row = common("Armaments", SELF, {.cost = 1, .block = 5});
    void play() {
        gainBlock();
        queueLast<ArmamentsAction>(upgraded);
    }
};

// Draw cards, and no more this turn.
struct BattleTrance final : RedSkill<BattleTrance> {
    static constexpr auto row = uncommon("Battle Trance", NONE, {.cost = 0, .magic = {3, 4}});
    void play() {
        drawCards(magicNumber);
        gain<NoDrawPower>();
    }
};

// Lose HP. Gain energy.
struct Bloodletting final : RedSkill<Bloodletting> {
    static constexpr auto row = uncommon("Bloodletting", SELF, {.cost = 0, .magic = {2, 3}});
    void play() {
        loseHp(3);
        gainEnergy(magicNumber);
    }
};

// Exhaust a card. Draw cards.
struct BurningPact final : RedSkill<BurningPact> {
    static constexpr auto row = uncommon("Burning Pact", NONE, {.cost = 1, .magic = {2, 3}});
    void play() {
        enqueueLast(ExhaustAction::chosen(1));
        drawCards(magicNumber);
    }
};

// The enemy loses Strength. Exhaust.
struct Disarm final : RedSkill<Disarm> {
    static constexpr auto row = uncommon("Disarm", ENEMY, {.cost = 1, .magic = {2, 3}, .exhaust = true});
    void play(AbstractMonster* target) { apply<StrengthPower>(target, -magicNumber); }
};

// Play the next attacks of this turn twice.
struct DoubleTap final : RedSkill<DoubleTap> {
    static constexpr auto row = rare("Double Tap", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<DoubleTapPower>(magicNumber); }
};

struct DualWieldAction final : PickFromHandAction {
    static bool canBeCopied(const AbstractCard& card) { return card.type == ATTACK || card.type == POWER; }
    explicit DualWieldAction(int copies)
        : PickFromHandAction({.prompt = "DualWieldAction", .fits = canBeCopied}, [=](const CardList& picked) {
              for (int i = 0; i < copies; ++i)
                  queueFirst<MakeTempCardInHandAction>(picked[0]->copyWithStats());
          }) {}
};

// Copy an attack or a power in hand.
struct DualWield final : RedSkill<DualWield> {
    static constexpr auto row = uncommon("Dual Wield", NONE, {.cost = 1, .magic = {1, 2}});
    void play() { queueLast<DualWieldAction>(magicNumber); }
};

struct DoubleYourBlockAction final : VerbAction {
    DoubleYourBlockAction()
        : VerbAction(ActionType::BLOCK, 0.5f, [] {
              if (player()->block == 0) return;
              show<FlashAtkImgEffect>(player()->hitbox.cX, player()->hitbox.cY, SHIELD);
              player()->gainBlock(player()->block);
              hand().refreshAllValues();
          }) {}
};

// Double the Block.
struct Entrench final : RedSkill<Entrench> {
    static constexpr auto row = uncommon("Entrench", SELF, {.cost = {2, 1}});
    void play() { queueLast<DoubleYourBlockAction>(); }
    void endOfTurnEthereal() override { queueFirst<ExhaustAllEtherealAction>(); }
};

struct ExhumeAction final : PickFromPileAction {
    explicit ExhumeAction(bool upgrades = false) : PickFromPileAction("ExhumeAction"), upgrades(upgrades) {}
    void offer(CardGroup& candidates) override {
        if (player()->isHandFull()) return player()->showHandFullThought();
        for (const auto& card : player()->exhaustPile.cards)
            if (card->cardId != "Exhume") candidates.putOnTop(card); // two would fetch each other for ever
    }
    void use(AbstractCard& card) override {
        hand().sendToHand(&card, player()->exhaustPile);
        if (card.type == SKILL && player()->holds<CorruptionPower>()) card.setTurnCost(0);
        if (upgrades) upgradeForTheFight({&card});
    }
    const bool upgrades;
};

// Put an exhausted card into the hand. Exhaust.
struct Exhume final : RedSkill<Exhume> {
    static constexpr auto row = rare("Exhume", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { queueLast<ExhumeAction>(); }
};

struct FlameBarrierPower final : PlayerPower<FlameBarrierPower> {
    static constexpr PowerRow row{.id = "Flame Barrier", .icon = "flameBarrier"};
    using PlayerPower::PlayerPower;
    int whenHitBy(DamageInfo& info, int damage) override {
        if (info.isAttackOn(*owner)) {
            flashIcon();
            queueFirst<DamageAction>(info.owner, plainHit(amount), FIRE);
        }
        return damage;
    }
    void whenTurnBegins() override { removeLast(); }
};

// Gain Block. Until the next turn, whoever attacks is burnt.
struct FlameBarrier final : RedSkill<FlameBarrier> {
    static constexpr auto row =
        uncommon("Flame Barrier", SELF, {.cost = 2, .block = {12, 16}, .magic = {4, 6}});
    void play() {
        effectOn<FlameBarrierEffect>(player(), pace(0.1f, 0.5f));
        gainBlock();
        gain<FlameBarrierPower>(magicNumber);
    }
};

// Gain Strength for this turn.
struct Flex final : RedSkill<Flex> {
    static constexpr auto row = common("Flex", SELF, {.cost = 0, .magic = {2, 4}});
    void play() {
        gain<StrengthPower>(magicNumber);
        gain<LoseStrengthPower>(magicNumber);
    }
};

// Gain Block. If it is in the hand at the end of the turn, all ethereal cards there exhaust with it.
struct GhostlyArmor final : RedSkill<GhostlyArmor> {
    static constexpr auto row =
        uncommon("Ghostly Armor", SELF, {.cost = 1, .block = {10, 13}, .ethereal = true});
    void play() { gainBlock(); }
    void endOfTurnEthereal() override { queueFirst<ExhaustAllEtherealAction>(); }
};

// Play the top card of the draw pile and exhaust it.
struct Havoc final : RedSkill<Havoc> {
    static constexpr auto row = common("Havoc", NONE, {.cost = {1, 0}});
    void play() { queueLast<PlayTopCardAction>(randomMonster(), true); }
};

// Gain a lot of Block. Exhaust.
struct Impervious final : RedSkill<Impervious> {
    static constexpr auto row = rare("Impervious", SELF, {.cost = 2, .block = {30, 40}, .exhaust = true});
    void play() { gainBlock(); }
};

// Add a random attack to the hand, free this turn. Exhaust.
struct InfernalBlade final : RedSkill<InfernalBlade> {
    static constexpr auto row = uncommon("Infernal Blade", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { addRandomFreeCard(ATTACK); }
};

// Apply Weak to all enemies. Exhaust.
struct Intimidate final : RedSkill<Intimidate> {
    static constexpr auto row =
        uncommon("Intimidate", ALL_ENEMY, {.cost = 0, .magic = {1, 2}, .exhaust = true});
    void play() {
        sound("INTIMIDATE");
        effectOn<IntimidateEffect>(player(), 1);
        applyToAll<WeakPower>(magicNumber);
    }
};

struct LimitBreakAction final : VerbAction {
    LimitBreakAction()
        : VerbAction([] {
              if (const int now = player()->amountOf<StrengthPower>()) gainFirst<StrengthPower>(now);
          }) {}
};

// Double the Strength. Exhaust, unless upgraded.
struct LimitBreak final : RedSkill<LimitBreak> {
    static constexpr auto row = rare("Limit Break", SELF, {.cost = 1, .exhaust = {true, false}});
    void play() { queueLast<LimitBreakAction>(); }
};

// Lose HP. Gain energy. Draw cards. Exhaust.
struct Offering final : RedSkill<Offering> {
    static constexpr auto row = rare("Offering", SELF, {.cost = 0, .magic = {3, 5}, .exhaust = true});
    void play() {
        effect<OfferingEffect>(pace(0.1f, 0.5f));
        loseHp(6);
        gainEnergy(2);
        drawCards(magicNumber);
    }
};

// Add Wounds to the hand. Gain Block.
struct PowerThrough final : RedSkill<PowerThrough> {
    static constexpr auto row =
        uncommon("Power Through", SELF, {.cost = 1, .block = {15, 20}, .preview = "Wound"});
    void play() {
        addToHand(make<Wound>(), 2);
        gainBlock();
    }
};

struct RagePower final : PlayerPower<RagePower> {
    static constexpr PowerRow row{.id = "Rage", .icon = "pigHeaded"};
    using PlayerPower::PlayerPower;
    void whenCardPlayed(AbstractCard& card, UseCardAction&) override {
        if (card.type != ATTACK) return;
        flashIcon();
        gainBlock(amount);
    }
    void whenTurnEnds(bool) override { removeLast(); }
};

// Gain Block for each attack of this turn.
struct Rage final : RedSkill<Rage> {
    static constexpr auto row = uncommon("Rage", SELF, {.cost = 0, .magic = {3, 5}});
    void play() {
        sound("RAGE");
        effectOn<ShockWaveEffect>(player(), 1, Color::ORANGE, ShockWaveEffect::ShockWaveType::CHAOTIC);
        gain<RagePower>(magicNumber);
    }
};

struct BlockPerNonAttackAction final : VerbAction {
    explicit BlockPerNonAttackAction(int block)
        : VerbAction([=] {
              const CardList others = cardsInHandBut(ATTACK);
              for (size_t i = 0; i < others.size(); ++i) gainBlockFirst(block);
              for (const auto& card : others) queueFirst<ExhaustSpecificCardAction>(card, hand());
          }) {}
};

// Exhaust all in hand but the attacks. Gain Block for each.
struct SecondWind final : RedSkill<SecondWind> {
    static constexpr auto row = uncommon("Second Wind", SELF, {.cost = 1, .block = {5, 7}});
    void play() { queueLast<BlockPerNonAttackAction>(block); }
};

// Gain energy. Exhaust.
struct SeeingRed final : RedSkill<SeeingRed> {
    static constexpr auto row = uncommon("Seeing Red", NONE, {.cost = {1, 0}, .exhaust = true});
    void play() { gainEnergy(2); }
};

// Gain Block. Gives energy when it is exhausted.
struct Sentinel final : RedSkill<Sentinel> {
    static constexpr auto row = uncommon("Sentinel", SELF, {.cost = 1, .block = {5, 8}});
    void play() { gainBlock(); }
    void onExhausted() override { gainEnergyFirst(upgraded ? 3 : 2); }
};

// Apply Weak and Vulnerable to all enemies. Exhaust.
struct Shockwave final : RedSkill<Shockwave> {
    static constexpr auto row =
        uncommon("Shockwave", ALL_ENEMY, {.cost = 2, .magic = {3, 5}, .exhaust = true});
    void play() { applyToAll<WeakPower, VulnerablePower>(magicNumber); }
};

// Gain Block. Draw a card.
struct ShrugItOff final : RedSkill<ShrugItOff> {
    static constexpr auto row = common("Shrug It Off", SELF, {.cost = 1, .block = {8, 11}});
    void play() {
        gainBlock();
        drawCards(1);
    }
};

struct SpotWeaknessAction final : VerbAction {
    SpotWeaknessAction(int strength, Ref<AbstractMonster> target)
        : VerbAction([=] {
              if (!target) return;
              if (target->getShownBaseDamage() >= 0)
                  gain<StrengthPower>(strength);
              else
                  player()->think(LocalizedStrings::getUIStrings("OpeningAction").TEXT[0]);
          }) {}
};

// If the enemy is about to attack, gain Strength.
struct SpotWeakness final : RedSkill<SpotWeakness> {
    static constexpr auto row = uncommon("Spot Weakness", SELF_AND_ENEMY, {.cost = 1, .magic = {3, 4}});
    void play(AbstractMonster* target) { queueLast<SpotWeaknessAction>(magicNumber, target); }
};

// Gain Block. Exhaust a card: at random, or of the player's choice once upgraded.
struct TrueGrit final : RedSkill<TrueGrit> {
    static constexpr auto row = common("True Grit", SELF, {.cost = 1, .block = {7, 9}});
    void play() {
        gainBlock();
        queueLast<ExhaustAction>(1, !upgraded, false);
    }
};

// Draw cards. Put one on top of the draw pile. Exhaust.
struct Warcry final : RedSkill<Warcry> {
    static constexpr auto row = common("Warcry", SELF, {.cost = 0, .magic = {1, 2}, .exhaust = true});
    void play() {
        effectOn<ShockWaveEffect>(player(), 0.5f, Settings::RED_TEXT_COLOR,
                                  ShockWaveEffect::ShockWaveType::ADDITIVE);
        drawCards(magicNumber);
        queueLast<PutOnDeckAction>(player(), player(), 1, false);
    }
};

} // namespace

CardList redSkills() {
    return oneOfEach<Armaments, BattleTrance, Bloodletting, BurningPact, Disarm, DoubleTap, DualWield,
                     Entrench, Exhume, FlameBarrier, Flex, GhostlyArmor, Havoc, Impervious, InfernalBlade,
                     Intimidate, LimitBreak, Offering, PowerThrough, Rage, SecondWind, SeeingRed, Sentinel,
                     Shockwave, ShrugItOff, SpotWeakness, TrueGrit, Warcry>();
}

PowerList powersOfRedSkills() { return powersOf<FlameBarrierPower, RagePower>(); }

} // namespace quillmarn
