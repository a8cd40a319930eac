#include "game/base/core/Random.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/content/actions/HandActions.h"
#include "game/content/cards/CardOf.h"
#include "game/run/actions/common/OfferActions.h"
#include "game/run/ui/panels/EnergyPanel.h"

namespace quillmarn {

namespace {

struct ApotheosisAction final : VerbAction {
    ApotheosisAction()
        : VerbAction([] {
              for (const CardGroup* pile : piles()) upgradeForTheFight(pile->cards);
          }) {}
};

// Upgrade all cards of the fight. Exhaust.
struct Apotheosis final : ColorlessSkill<Apotheosis> {
    static constexpr auto row = rare("Apotheosis", NONE, {.cost = {2, 1}, .exhaust = true});
    void play() { queueLast<ApotheosisAction>(); }
};

// Ethereal, unless upgraded. Become Intangible. Exhaust.
struct Apparition final : ColorlessSkill<Apparition> {
    static constexpr auto row = special(
        "Ghostly", SELF, {.cost = 1, .exhaust = true, .ethereal = {true, false}, .image = "apparition"});
    void play() { gain<IntangiblePlayerPower>(1); }
};

// Heal. Exhaust.
struct BandageUp final : ColorlessSkill<BandageUp> {
    static constexpr auto row =
        uncommon("Bandage Up", SELF, {.cost = 0, .magic = {4, 6}, .exhaust = true, .tags = {HEALING}});
    void play() { heal(magicNumber); }
};

// A debuff for one enemy or, once upgraded, for all.
template <class Card, class Debuff> struct Trick : ColorlessSkill<Card> {
    void play(AbstractMonster* target) {
        this->upgraded ? Verbs::applyToAll<Debuff>(this->magicNumber)
                       : Verbs::apply<Debuff>(target, this->magicNumber);
    }
    void applyUpgrade() override {
        AbstractCard::applyUpgrade();
        this->target = CardTarget::ALL_ENEMY;
    }
};

// Apply Weak.
struct Blind final : Trick<Blind, WeakPower> {
    static constexpr auto row = uncommon("Blind", ENEMY, {.cost = 0, .magic = 2});
};

// Shuffles random cards of a type into the draw pile. They cost nothing in this fight.
template <class Card, CardType TYPE> struct Hatchery : ColorlessSkill<Card> {
    void play() {
        for (int i = 0; i < this->magicNumber; ++i) {
            const Ref<AbstractCard> card = Verbs::randomCard(TYPE);
            if (!card) return;
            if (card->cost > 0) setCostForTheFight(*card, 0);
            Verbs::shuffleIntoDrawPile(card);
        }
    }
};

// Shuffle free skills into the draw pile. Exhaust.
struct Chrysalis final : Hatchery<Chrysalis, CardType::SKILL> {
    static constexpr auto row = rare("Chrysalis", NONE, {.cost = 2, .magic = {3, 5}, .exhaust = true});
};

// The enemy loses Strength for its next turn. Exhaust.
struct DarkShackles final : ColorlessSkill<DarkShackles> {
    static constexpr auto row =
        uncommon("Dark Shackles", ENEMY, {.cost = 0, .magic = {9, 15}, .exhaust = true});
    void play(AbstractMonster* target) {
        apply<StrengthPower>(target, -magicNumber);
        if (target && !target->holds<ArtifactPower>()) apply<GainStrengthPower>(target, magicNumber);
    }
};

// Shuffle the discard pile into the draw pile. Draw cards.
struct DeepBreath final : ColorlessSkill<DeepBreath> {
    static constexpr auto row = uncommon("Deep Breath", SELF, {.cost = 0, .magic = {1, 2}});
    void play() {
        if (!player()->discardPile.isEmpty()) {
            queueLast<EmptyDeckShuffleAction>();
            queueLast<ShuffleAction>(player()->drawPile, false);
        }
        drawCards(magicNumber);
    }
};

// Pick one of three random cards, free this turn. Exhaust, unless upgraded.
struct Discovery final : ColorlessSkill<Discovery> {
    static constexpr auto row = uncommon("Discovery", SELF, {.cost = 1, .exhaust = {true, false}});
    void play() { queueLast<DiscoveryAction>(); }
};

struct EnlightenmentAction final : VerbAction {
    explicit EnlightenmentAction(bool forTheFight)
        : VerbAction(ActionType::CARD_MANIPULATION, Settings::ACTION_DURATION_FAST, [=] {
              for (const auto& card : hand().cards) {
                  if (card->costForTurn > 1) card->costForTurn = 1, card->isCostModifiedForTurn = true;
                  if (forTheFight && card->cost > 1) card->cost = 1, card->isCostModified = true;
              }
          }) {}
};

// No card in hand costs more than one this turn or, once upgraded, in this fight.
struct Enlightenment final : ColorlessSkill<Enlightenment> {
    static constexpr auto row = uncommon("Enlightenment", SELF, {.cost = 0});
    void play() { queueLast<EnlightenmentAction>(upgraded); }
};

// Gain Block. Draw a card.
struct Finesse final : ColorlessSkill<Finesse> {
    static constexpr auto row = uncommon("Finesse", SELF, {.cost = 0, .block = {2, 4}});
    void play() {
        gainBlock();
        drawCards(1);
    }
};

struct ForethoughtAction final : PickFromHandAction {
    explicit ForethoughtAction(bool pickAny)
        : PickFromHandAction({.prompt = "ForethoughtAction", .upTo = pickAny ? ANY_NUMBER : 0},
                             [](const CardList& picked) {
                                 for (const auto& card : picked) {
                                     makeFreeOnce(*card);
                                     hand().sendToDrawPileBottom(card);
                                 }
                             }) {}
};

// Put a card, or any number of them, under the draw pile. They are free once.
struct Forethought final : ColorlessSkill<Forethought> {
    static constexpr auto row = uncommon("Forethought", NONE, {.cost = 0});
    void play() { queueLast<ForethoughtAction>(upgraded); }
};

// Gain Block.
struct GoodInstincts final : ColorlessSkill<GoodInstincts> {
    static constexpr auto row = uncommon("Good Instincts", SELF, {.cost = 0, .block = {6, 9}});
    void play() { gainBlock(); }
};

// With no attack in hand, draw cards.
struct Impatience final : ColorlessSkill<Impatience> {
    static constexpr auto row = uncommon("Impatience", NONE, {.cost = 0, .magic = {2, 3}});
    bool glowsGold() const override { return cardsInHand(ATTACK).empty(); }
    void play() { queueLast<ConditionalDrawAction>(magicNumber, ATTACK); }
};

// Add random colourless cards to the hand. Exhaust.
struct JackOfAllTrades final : ColorlessSkill<JackOfAllTrades> {
    static constexpr auto row =
        uncommon("Jack Of All Trades", NONE, {.cost = 0, .magic = {1, 2}, .exhaust = true});
    void play() {
        for (int i = 0; i < magicNumber; ++i) addToHand(randomColorlessCard());
    }
};

// Lose HP. Gain Strength.
struct JAX final : ColorlessSkill<JAX> {
    static constexpr auto row = special("J.A.X.", SELF, {.cost = 0, .magic = {2, 3}, .image = "jax"});
    void play() {
        loseHp(3);
        gain<StrengthPower>(magicNumber);
    }
};

// Makes a random card of the hand free, if possible one that costs something this turn.
struct MadnessAction final : VerbAction {
    MadnessAction()
        : VerbAction(ActionType::CARD_MANIPULATION, Settings::ACTION_DURATION_FAST, [] {
              if (!zeroRandomCost(&AbstractCard::costForTurn)) zeroRandomCost(&AbstractCard::cost);
          }) {}
    static bool zeroRandomCost(int AbstractCard::*cost) {
        const auto costs = [=](const Ref<AbstractCard>& card) { return *card.*cost > 0; };
        if (std::ranges::none_of(hand().cards, costs)) return false;
        Ref<AbstractCard> card;
        do card = hand().randomCardWithRng(*AbstractDungeon::cardRandomRng);
        while (!costs(card));
        setCostForTheFight(*card, 0);
        card->flashSuperInColor(Color::GOLD);
        return true;
    }
};

// A random card in hand costs nothing in this fight. Exhaust.
struct Madness final : ColorlessSkill<Madness> {
    static constexpr auto row = uncommon("Madness", SELF, {.cost = {1, 0}, .exhaust = true});
    void play() { queueLast<MadnessAction>(); }
};

// Draw cards. Exhaust.
struct MasterOfStrategy final : ColorlessSkill<MasterOfStrategy> {
    static constexpr auto row =
        rare("Master of Strategy", NONE, {.cost = 0, .magic = {3, 4}, .exhaust = true});
    void play() { drawCards(magicNumber); }
};

// Shuffle free attacks into the draw pile. Exhaust.
struct Metamorphosis final : Hatchery<Metamorphosis, CardType::ATTACK> {
    static constexpr auto row = rare("Metamorphosis", NONE, {.cost = 2, .magic = {3, 5}, .exhaust = true});
};

// Gain Artifact. Exhaust.
struct Panacea final : ColorlessSkill<Panacea> {
    static constexpr auto row = uncommon("Panacea", SELF, {.cost = 0, .magic = {1, 2}, .exhaust = true});
    void play() { gain<ArtifactPower>(magicNumber); }
};

struct NoBlockPower final : PowerOf<NoBlockPower, CountdownPower> {
    static constexpr PowerRow row{.id = "NoBlockPower",
                                  .icon = "noBlock",
                                  .type = PowerType::DEBUFF,
                                  .isTurnBased = true,
                                  .priority = 10}; // acts after Dexterity, which adds Block
    NoBlockPower(AbstractCreature* owner, int amount, bool byMonster = false) : PowerOf(owner, amount) {
        justApplied = byMonster && AbstractDungeon::actionManager->turnHasEnded;
    }
    float adjustBlockGained(float) override { return 0; }
};

// Gain a lot of Block, and none from cards for two turns. Exhaust.
struct PanicButton final : ColorlessSkill<PanicButton> {
    static constexpr auto row =
        uncommon("PanicButton", SELF, {.cost = 0, .block = {30, 40}, .magic = 2, .exhaust = true});
    void play() {
        gainBlock();
        gain<NoBlockPower>(magicNumber);
    }
};

// Exhaust some cards. Exhaust.
struct Purity final : ColorlessSkill<Purity> {
    static constexpr auto row = uncommon("Purity", NONE, {.cost = 0, .magic = {3, 5}, .exhaust = true});
    void play() { queueLast<ExhaustAction>(magicNumber, false, true, true); }
};

struct FromDeckToHandAction final : PickFromPileAction {
    explicit FromDeckToHandAction(CardType type, int count = 1)
        : PickFromPileAction(type == ATTACK ? "AttackFromDeckToHandAction" : "SkillFromDeckToHandAction",
                             count),
          type(type) {}
    void offer(CardGroup& candidates) override { // the order of the draw pile stays a secret
        for (const auto& card : player()->drawPile.cards)
            if (card->type == type) candidates.putAtRandomSpot(card);
    }
    void use(AbstractCard& card) override { fetchFromDrawPile(card); }
    const CardType type;
};

// Fetches a card of a type from the draw pile, and cannot be played without one there.
template <class Card, CardType TYPE> struct Secret : ColorlessSkill<Card> {
    bool isAllowed() const override { return !Verbs::player()->drawPile.filteredCopy(TYPE).isEmpty(); }
    void play() { queueLast<FromDeckToHandAction>(TYPE); }
};

// Fetch a skill from the draw pile. Exhaust, unless upgraded.
struct SecretTechnique final : Secret<SecretTechnique, CardType::SKILL> {
    static constexpr auto row = rare("Secret Technique", NONE, {.cost = 0, .exhaust = {true, false}});
};

// Fetch an attack from the draw pile. Exhaust, unless upgraded.
struct SecretWeapon final : Secret<SecretWeapon, CardType::ATTACK> {
    static constexpr auto row = rare("Secret Weapon", NONE, {.cost = 0, .exhaust = {true, false}});
};

// Hurts all enemies after some turns, which its amount counts down.
struct TheBombPower final : PlayerPower<TheBombPower> {
    static constexpr PowerRow row{.id = "TheBomb", .icon = "the_bomb", .isSeparate = true};
    TheBombPower(AbstractCreature* owner, int turns, int damage = 0)
        : PlayerPower(owner, turns), damage(damage) {}
    void refreshDescription() override { describe(amount == 1, damage); }
    void whenTurnEnds(bool) override {
        if (isFightWon()) return;
        reduceLast();
        if (amount == 1) damageAll(nullptr, damage, FIRE);
    }
    const int damage;
};

// After three turns, burn all enemies.
struct TheBomb final : ColorlessSkill<TheBomb> {
    static constexpr auto row = rare("The Bomb", SELF, {.cost = 2, .magic = {40, 50}});
    void play() { gain<TheBombPower>(3, magicNumber); }
};

// Draw cards. Put one on top of the draw pile. Exhaust, unless upgraded.
struct ThinkingAhead final : ColorlessSkill<ThinkingAhead> {
    static constexpr auto row = rare("Thinking Ahead", NONE, {.cost = 0, .exhaust = {true, false}});
    void play() {
        drawCards(2);
        if (!hand().isEmpty()) queueLast<PutOnDeckAction>(player(), player(), 1, false);
    }
};

// Add X random colourless cards to the hand, free this turn. Exhaust.
struct Transmutation final : ColorlessSkill<Transmutation> {
    static constexpr auto row = rare("Transmutation", SELF, {.cost = X, .exhaust = true});
    void play() {
        energyOnUse = std::max(energyOnUse, EnergyPanel::totalCount);
        spendAllEnergy([this](int x) {
            for (int i = 0; i < x; ++i) addToHand(freeThisTurn(upgradedIf(upgraded, randomColorlessCard())));
        });
    }
};

// Apply Vulnerable.
struct Trip final : Trick<Trip, VulnerablePower> {
    static constexpr auto row = uncommon("Trip", ENEMY, {.cost = 0, .magic = 2});
};

// Fetch random attacks from the draw pile. Exhaust.
struct Violence final : ColorlessSkill<Violence> {
    static constexpr auto row = rare("Violence", NONE, {.cost = 0, .magic = {3, 4}, .exhaust = true});
    void play() { queueLast<DrawPileToHandAction>(magicNumber, ATTACK); }
};

} // namespace

CardList colorlessSkills() {
    return oneOfEach<Apotheosis, Apparition, BandageUp, Blind, Chrysalis, DarkShackles, DeepBreath, Discovery,
                     Enlightenment, Finesse, Forethought, GoodInstincts, Impatience, JackOfAllTrades, JAX,
                     Madness, MasterOfStrategy, Metamorphosis, Panacea, PanicButton, Purity, SecretTechnique,
                     SecretWeapon, TheBomb, ThinkingAhead, Transmutation, Trip, Violence>();
}

PowerList powersOfColorlessSkills() { return powersOf<NoBlockPower, TheBombPower>(); }

} // namespace quillmarn
