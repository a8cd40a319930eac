// Relics that act on what the player does in a fight: cards played, drawn, discarded or exhausted.
#include "compat/LogManager.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/Services.h"
#include "game/base/localization/fillIn.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// ---- counting cards

// Acts after every `number()` cards of a type within one turn.
template <CardType TYPE> struct EveryFewInTurn : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    void reactToTurnStart() override { counter = 0; }
    void reactToCombatWon() override { counter = -1; }
    void reactToCardUsed(AbstractCard& card, UseCardAction&) override {
        if (card.type != TYPE || !countTo(number())) return;
        announce();
        act(number(1));
    }
    virtual void act(int amount) = 0;
};

struct Kunai final : RelicOf<Kunai, EveryFewInTurn<CardType::ATTACK>> {
    static constexpr RelicRow row{.id = "Kunai", .image = "kunai.png", .tier = UNCOMMON, .numbers = {3, 1}};
    void act(int amount) override { gain<DexterityPower>(amount); }
};

struct Shuriken final : RelicOf<Shuriken, EveryFewInTurn<CardType::ATTACK>> {
    static constexpr RelicRow row{
        .id = "Shuriken", .image = "shuriken.png", .tier = UNCOMMON, .numbers = {3, 1}};
    void act(int amount) override { gain<StrengthPower>(amount); }
};

struct OrnamentalFan final : RelicOf<OrnamentalFan, EveryFewInTurn<CardType::ATTACK>> {
    static constexpr RelicRow row{.id = "Ornamental Fan",
                                  .image = "ornamentalFan.png",
                                  .tier = UNCOMMON,
                                  .sound = FLAT,
                                  .numbers = {3, 4}};
    void act(int amount) override { gainBlock(amount); }
};

struct LetterOpener final : RelicOf<LetterOpener, EveryFewInTurn<CardType::SKILL>> {
    static constexpr RelicRow row{
        .id = "Letter Opener", .image = "letterOpener.png", .tier = UNCOMMON, .numbers = {3, 5}};
    void act(int amount) override { damageAll(nullptr, amount, SLASH_HEAVY); }
};

struct Nunchaku final : RelicOf<Nunchaku> {
    static constexpr RelicRow row{.id = "Nunchaku",
                                  .image = "nunchaku.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {10},
                                  .counter = 0};
    void reactToCardUsed(AbstractCard& card, UseCardAction&) override {
        if (card.type != ATTACK || !countTo(number())) return;
        announce();
        gainEnergy(1);
    }
};

struct InkBottle final : RelicOf<InkBottle> {
    static constexpr RelicRow row{
        .id = "InkBottle", .image = "ink_bottle.png", .tier = UNCOMMON, .numbers = {10}, .counter = 0};
    void reactToCardUsed(AbstractCard&, UseCardAction&) override {
        if (!countTo(number())) return pulseBeforeLast();
        stopGlowPulse();
        announce();
        drawCards(1);
    }
    void reactToCombatStart() override { pulseBeforeLast(); }

private:
    void pulseBeforeLast() {
        if (isNextTheLast(number())) startGlowPulse();
    }
};

// Every tenth attack deals double damage.
struct PenNib final : RelicOf<PenNib> {
    static constexpr RelicRow row{
        .id = "Pen Nib", .image = "penNib.png", .tier = COMMON, .numbers = {10}, .counter = 0};
    void reactToCardUsed(AbstractCard& card, UseCardAction&) override {
        if (card.type != ATTACK) return;
        if (countTo(number())) {
            startLongGlow();
            stopGlowPulse();
        } else if (isNextTheLast(number())) {
            showAbove();
            doubleNextAttack();
        }
    }
    void reactToCombatStart() override {
        if (isNextTheLast(number())) doubleNextAttack();
    }

private:
    void doubleNextAttack() {
        startGlowPulse();
        hand().layoutHand();
        enqueueLast(applying<PenNibPower>(player(), 1, true));
    }
};

// An attack, a skill and a power in one turn take all debuffs away.
struct OrangePellets final : RelicOf<OrangePellets> {
    static constexpr RelicRow row{.id = "OrangePellets", .image = "pellets.png", .tier = SHOP};
    void reactToTurnStart() override { attackPlayed = skillPlayed = powerPlayed = false; }
    void reactToCardUsed(AbstractCard& card, UseCardAction&) override {
        attackPlayed |= card.type == ATTACK;
        skillPlayed |= card.type == SKILL;
        powerPlayed |= card.type == POWER;
        if (!attackPlayed || !skillPlayed || !powerPlayed) return;
        announce();
        queueLast<RemoveDebuffsAction>(player());
        reactToTurnStart();
    }

private:
    bool attackPlayed = false, skillPlayed = false, powerPlayed = false;
};

// ---- cards of a kind

// Dexterity for the turn with each attack.
struct Duality final : RelicOf<Duality> {
    static constexpr RelicRow row{
        .id = "Yang", .image = "duality.png", .tier = UNCOMMON, .sound = MAGICAL, .numbers = {1}};
    void reactToCardUsed(AbstractCard& card, UseCardAction&) override {
        if (card.type != ATTACK) return;
        announce();
        gain<DexterityPower>(number());
        gain<LoseDexterityPower>(number());
    }
};

struct StrikeDummy final : RelicOf<StrikeDummy> {
    static constexpr RelicRow row{
        .id = "StrikeDummy", .image = "dummy.png", .tier = UNCOMMON, .sound = HEAVY, .numbers = {3}};
    float adjustCardDamage(AbstractCard& card, float damage) override {
        return card.carriesTag(CardTags::STRIKE) ? damage + float(number()) : damage;
    }
};

struct WristBlade final : RelicOf<WristBlade> {
    static constexpr RelicRow row{
        .id = "WristBlade", .image = "wBlade.png", .tier = BOSS, .sound = FLAT, .numbers = {4}};
    float adjustCardDamage(AbstractCard& card, float damage) override {
        const bool isFree = card.costForTurn == 0 || (card.playsForFree() && card.cost != CardRow::X);
        return isFree ? damage + float(number()) : damage;
    }
};

// The first costly attack of each turn is played twice. A curse comes with the relic.
struct Necronomicon final : RelicOf<Necronomicon> {
    static constexpr RelicRow row{
        .id = "Necronomicon", .image = "necronomicon.png", .tier = SPECIAL, .sound = FLAT, .numbers = {2}};
    static constexpr const char* CURSE = "Zezarovovedovi";
    void reactToAcquired() override {
        Services::sound->play("NECRONOMICON");
        show<ShowCardAndObtainEffect>(CardLibrary::newCardCopy(CURSE), middleX(), middleY());
        UnlockTracker::noteCardSeen(CURSE);
        refreshDescription();
    }
    std::string composeDescription() const override {
        return fillIn(strings.DESCRIPTIONS[obtained], {{"n", number()}});
    }
    void composeOwnerDescription(PlayerClass) override { refreshDescription(); }
    void reactToRemoved() override { // without `takeOut`, which would bring the curse back
        if (deck().removeFirstById(CURSE))
            walk(player()->relics, [](auto& relic) { relic.reactToDeckChanged(); });
    }
    void reactToTurnStart() override { activated = true; }
    bool answerCardQuery() override { return activated; }
    void reactToCardUsed(AbstractCard& card, UseCardAction& use) override {
        const int paid = card.cost == CardRow::X ? card.energyOnUse
                         : card.freeToPlayOnce   ? 0
                                                 : card.costForTurn;
        if (card.type != ATTACK || paid < number() || !activated) return;
        activated = pulsing = false;
        announceFirst();
        playAgain(card, use);
    }

private:
    bool activated = true;
};

struct BirdFacedUrn final : RelicOf<BirdFacedUrn> {
    static constexpr RelicRow row{
        .id = "Bird Faced Urn", .image = "bird_urn.png", .tier = RARE, .sound = SOLID, .numbers = {2}};
    void reactToCardUsed(AbstractCard& card, UseCardAction&) override {
        if (card.type != POWER) return;
        healFirst(number());
        announceFirst();
    }
};

// Playing a power makes a random card in hand free this turn.
struct MummifiedHand final : RelicOf<MummifiedHand> {
    static constexpr RelicRow row{
        .id = "Mummified Hand", .image = "mummifiedHand.png", .tier = UNCOMMON, .sound = FLAT};
    void reactToCardUsed(AbstractCard& played, UseCardAction&) override {
        if (played.type != POWER) return;
        announceFirst();
        const compat::Logger logger = compat::LogManager::obtainLogger();
        CardList cards;
        for (const auto& card : hand().cards) {
            if (card->cost <= 0 || card->costForTurn <= 0 || card->freeToPlayOnce)
                logger.logInfo("COST IS 0: " + card->name);
            else if (card == &played || isWaiting(card.get()))
                logger.logInfo("INVALID: " + card->name);
            else
                cards.push_back(card);
        }
        if (cards.empty()) {
            logger.logInfo("NO VALID CARDS");
            return logger.logInfo("MUMMIFIED HAND NOT WORKING");
        }
        logger.logInfo("VALID CARDS: ");
        for (const auto& card : cards) logger.logInfo(card->name);
        AbstractCard& chosen =
            *cards[size_t(AbstractDungeon::cardRandomRng->random(0, int(cards.size()) - 1))];
        logger.logInfo("Mummified hand: " + chosen.name);
        chosen.setTurnCost(0);
    }
    static bool isWaiting(const AbstractCard* card) {
        return std::ranges::any_of(AbstractDungeon::actionManager->cardQueue,
                                   [=](const CardQueueItem& item) { return item.card == card; });
    }
};

// Curses can be played, at a price. The card checks for the relic.
struct BlueCandle final : RelicOf<BlueCandle> {
    static constexpr RelicRow row{
        .id = "Blue Candle", .image = "blueCandle.png", .tier = UNCOMMON, .sound = MAGICAL, .numbers = {1}};
    void reactToCardUsed(AbstractCard& card, UseCardAction& use) override {
        if (card.type != CardType::CURSE) return;
        startLongGlow();
        loseHp(number(), FIRE);
        card.exhaust = use.exhaustCard = true;
    }
};

// Statuses can be played. The card checks for the relic.
struct MedicalKit final : RelicOf<MedicalKit> {
    static constexpr RelicRow row{
        .id = "Medical Kit", .image = "medicalKit.png", .tier = SHOP, .sound = MAGICAL};
    void reactToCardUsed(AbstractCard& card, UseCardAction& use) override {
        if (card.type != CardType::STATUS) return;
        startLongGlow();
        card.exhaust = use.exhaustCard = true;
    }
};

struct VioletLotus final : RelicOf<VioletLotus> {
    static constexpr RelicRow row{
        .id = "VioletLotus", .image = "violet_lotus.png", .tier = BOSS, .sound = MAGICAL, .numbers = {1}};
    void reactToStanceChanged(AbstractStance& from, AbstractStance& to) override {
        if (from.id != "Calm" || to.id == from.id) return;
        startLongGlow();
        gainEnergy(number());
    }
};

// ---- cards that are discarded, exhausted or shuffled

struct HoveringKite final : RelicOf<HoveringKite> {
    static constexpr RelicRow row{
        .id = "HoveringKite", .image = "kite.png", .tier = BOSS, .sound = MAGICAL, .numbers = {1}};
    void reactToTurnStart() override { triggeredThisTurn = false; }
    void reactToCardsDiscardedByPlayer() override {
        if (std::exchange(triggeredThisTurn, true)) return;
        announce();
        gainEnergy(number());
    }

private:
    bool triggeredThisTurn = false;
};

struct Tingsha final : RelicOf<Tingsha> {
    static constexpr RelicRow row{.id = "Tingsha", .image = "tingsha.png", .tier = RARE, .numbers = {3}};
    void reactToCardsDiscardedByPlayer() override {
        Services::sound->play("TINGSHA");
        announce();
        queueLast<DamageRandomEnemyAction>(plainHit(number()), FIRE);
    }
    void updateRelic() override {
        AbstractRelic::updateRelic();
        chimeWhenTapped("TINGSHA");
    }
};

struct ToughBandages final : RelicOf<ToughBandages> {
    static constexpr RelicRow row{
        .id = "Tough Bandages", .image = "tough_bandages.png", .tier = RARE, .sound = FLAT, .numbers = {3}};
    void reactToCardsDiscardedByPlayer() override {
        announce();
        queueLast<GainBlockAction>(player(), player(), number(), true);
    }
};

struct CharonsAshes final : RelicOf<CharonsAshes> {
    static constexpr RelicRow row{
        .id = "Charon's Ashes", .image = "ashes.png", .tier = RARE, .sound = MAGICAL, .numbers = {3}};
    void reactToCardExhausted(AbstractCard&) override {
        startLongGlow();
        queueFirst<DamageAllEnemiesAction>(nullptr, DamageInfo::buildDamageMatrix(number(), true),
                                           DamageType::THORNS, FIRE);
        for (const auto& monster : monsters())
            if (!monster->dead) showAboveFirst(monster.get());
    }
};

struct DeadBranch final : RelicOf<DeadBranch> {
    static constexpr RelicRow row{
        .id = "Dead Branch", .image = "deadBranch.png", .tier = RARE, .sound = FLAT};
    void reactToCardExhausted(AbstractCard&) override {
        if (isFightWon()) return;
        announce();
        if (const AbstractCard* const card = AbstractDungeon::randomCombatCard())
            queueLast<MakeTempCardInHandAction>(card->freshCopy(), false);
    }
};

struct Abacus final : RelicOf<Abacus> {
    static constexpr RelicRow row{
        .id = "TheAbacus", .image = "abacus.png", .tier = SHOP, .sound = SOLID, .numbers = {6}};
    void reactToDrawPileShuffled() override {
        announce();
        gainBlock(number());
    }
};

struct Melange final : RelicOf<Melange> {
    static constexpr RelicRow row{
        .id = "Melange", .image = "melange.png", .tier = SHOP, .sound = MAGICAL, .numbers = {3}};
    void reactToDrawPileShuffled() override {
        announce();
        queueLast<ScryAction>(number());
    }
};

struct Sundial final : RelicOf<Sundial> {
    static constexpr RelicRow row{
        .id = "Sundial", .image = "sundial.png", .tier = UNCOMMON, .sound = SOLID, .numbers = {3, 2}};
    void reactToAcquired() override { counter = 0; }
    void reactToDrawPileShuffled() override {
        if (!countTo(number())) return;
        announce();
        gainEnergy(number(1));
    }
};

// Draws a card whenever the hand is empty.
struct UnceasingTop final : RelicOf<UnceasingTop> {
    static constexpr RelicRow row{.id = "Unceasing Top", .image = "top.png", .tier = RARE};
    void reactToCombatSetUp() override { canDraw = false; }
    void reactToTurnStart() override { canDraw = true; }
    void suspendUntilTurnEnd() override { canDraw = false; }
    void reactToHandChecked() override {
        if (!canDraw || !hand().isEmpty() || AbstractDungeon::isScreenUp || !AbstractDungeon::inCombat())
            return;
        const GameActionManager& manager = *AbstractDungeon::actionManager;
        if (!manager.queueIsEmpty() || manager.turnHasEnded || player()->holds<NoDrawPower>()) return;
        if (player()->drawPile.isEmpty() && player()->discardPile.isEmpty()) return;
        announceFirst();
        drawCards(1);
    }

private:
    bool canDraw = false;
};

} // namespace

RelicList cardPlayRelics() {
    return oneOfEachRelic<Kunai, Shuriken, OrnamentalFan, LetterOpener, Nunchaku, InkBottle, PenNib,
                          OrangePellets, Duality, StrikeDummy, WristBlade, Necronomicon, BirdFacedUrn,
                          MummifiedHand, BlueCandle, MedicalKit, VioletLotus, HoveringKite, Tingsha,
                          ToughBandages, CharonsAshes, DeadBranch, Abacus, Melange, Sundial, UnceasingTop>();
}

} // namespace quillmarn
