#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/cards/colorless/generated.h"
#include "game/content/cards/purple/stanceVerbs.h"
#include "game/content/vfx/AuraEffects.h"
#include "game/content/vfx/LightEffects.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// Deal damage for each enemy.
struct BowlingBash final : PurpleAttack<BowlingBash> {
    static constexpr auto row = common("BowlingBash", ENEMY, {.cost = 1, .damage = {7, 10}});
    void play(AbstractMonster* target) {
        const size_t hits = livingMonsters().size();
        for (size_t i = 0; i < hits; ++i) attack(target, BLUNT_HEAVY);
        if (hits >= 3) sound("ATTACK_BOWLING");
    }
};

// Deal damage, and more for the Mantra of this fight.
struct Brilliance final : PurpleAttack<Brilliance> {
    static constexpr auto row = rare("Brilliance", ENEMY, {.cost = 1, .damage = {12, 16}, .magic = 0});
    void whenComputed(const Compute& compute) override {
        magicNumber = baseMagicNumber = AbstractDungeon::actionManager->mantraGainedThisCombat;
        baseDamage += magicNumber;
        compute();
        baseDamage -= magicNumber;
        isDamageModified = damage != baseDamage;
        tell();
    }
    void play(AbstractMonster* target) { queueLast<DamageAction>(target, hit(), FIRE, true); }
};

// Deal damage. Add a Smite to the hand.
struct CarveReality final : PurpleAttack<CarveReality> {
    static constexpr auto row =
        uncommon("CarveReality", ENEMY, {.cost = 1, .damage = {6, 10}, .preview = "Smite"});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        addToHand(make<Smite>());
    }
};

// Deal damage to all enemies. End the turn.
struct Conclude final : PurpleAttack<Conclude> {
    static constexpr auto row =
        uncommon("Conclude", ALL_ENEMY, {.cost = 1, .damage = {12, 16}, .hitsAll = true});
    void play() {
        cleaveAll();
        endTurn();
    }
};

// Deal damage to all enemies.
struct Consecrate final : PurpleAttack<Consecrate> {
    static constexpr auto row =
        common("Consecrate", ALL_ENEMY, {.cost = 0, .damage = {5, 8}, .hitsAll = true});
    void play() { cleaveAll(); }
};

template <CardType TYPE, class Debuff> struct DebuffAfterCardAction final : AfterCardAction {
    DebuffAfterCardAction(Ref<AbstractMonster> target, int turns)
        : AfterCardAction(TYPE, [=] { applyFirst<Debuff>(target.get(), turns); }) {}
};
using CrushJointsAction = DebuffAfterCardAction<CardType::SKILL, VulnerablePower>;
using HeadStompAction = DebuffAfterCardAction<CardType::ATTACK, WeakPower>;

// Deal damage. After a Skill, apply Vulnerable.
struct CrushJoints final : PurpleAttack<CrushJoints> {
    static constexpr auto row = common("CrushJoints", ENEMY, {.cost = 1, .damage = {8, 10}, .magic = {1, 2}});
    bool glowsGold() const override { return lastCardWas(SKILL); }
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        queueLast<CrushJointsAction>(target, magicNumber);
    }
};

// Deal damage. Scry. Draw a card.
struct CutThroughFate final : PurpleAttack<CutThroughFate> {
    static constexpr auto row =
        common("CutThroughFate", ENEMY, {.cost = 1, .damage = {7, 9}, .magic = {2, 3}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        scry(magicNumber);
        drawCards(1);
    }
};

// Deal damage. Leave the stance.
struct EmptyFist final : PurpleAttack<EmptyFist> {
    static constexpr auto row = common("EmptyFist", ENEMY, {.cost = 1, .damage = {9, 14}, .tags = {EMPTY}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_LIGHT);
        leaveStance();
    }
};

// Deal damage. Enter Wrath.
struct Eruption final : PurpleAttack<Eruption> {
    static constexpr auto row = basic("Eruption", ENEMY, {.cost = {2, 1}, .damage = 9});
    void play(AbstractMonster* target) {
        attack(target, FIRE);
        enterStance(WRATH);
    }
};

struct FearNoEvilAction final : VerbAction {
    FearNoEvilAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit)
        : VerbAction([=] {
              if (target && isAttack(target->intent)) queueFirst<ChangeStanceAction>(CALM);
              queueFirst<DamageAction>(target, hit, SLASH_HEAVY);
          }) {}
};

// Deal damage. Enter Calm if the enemy means to attack.
struct FearNoEvil final : PurpleAttack<FearNoEvil> {
    static constexpr auto row = uncommon("FearNoEvil", ENEMY, {.cost = 1, .damage = {8, 11}});
    void play(AbstractMonster* target) { queueLast<FearNoEvilAction>(target, hit()); }
};

// Deal damage. Each change of stance brings it back from the discard pile.
struct FlurryOfBlows final : PurpleAttack<FlurryOfBlows> {
    static constexpr auto row = common("FlurryOfBlows", ENEMY, {.cost = 0, .damage = {4, 6}});
    void stanceChangedNotice(AbstractStance&) override { queueLast<DiscardToHandAction>(this); }
    void play(AbstractMonster* target) { attack(target, BLUNT_HEAVY); }
};

// Retain. Deal damage twice.
struct FlyingSleeves final : PurpleAttack<FlyingSleeves> {
    static constexpr auto row =
        common("FlyingSleeves", ENEMY, {.cost = 1, .damage = {4, 6}, .selfRetain = true});
    void swing(AbstractMonster* struck, const char* whiff, float variation, float rise, float degrees) {
        if (struck) {
            sound(whiff, variation);
            sound("ATTACK_FAST", 0.2f);
            effect<AnimatedSlashEffect>(0, struck->hitbox.cX, struck->hitbox.cY - scaled(30), 500, rise,
                                        degrees, 3, Color::VIOLET, Color::PINK);
        }
        attack(struck, NO_EFFECT);
    }
    void play(AbstractMonster* target) {
        swing(target, "ATTACK_WHIFF_2", 0.3f, 200, 290);
        swing(target, "ATTACK_WHIFF_1", 0.2f, -200, 250);
    }
};

struct FollowUpAction final : AfterCardAction {
    FollowUpAction()
        : AfterCardAction(ATTACK, [] {
              gainEnergyFirst(1);
              queueFirst<VFXAction>(make<MiracleEffect>(Palette::WATER, Color::PURPLE, "ATTACK_MAGIC_SLOW_1"),
                                    pace(0, 0.3f));
          }) {}
};

// Deal damage. After an Attack, gain energy.
struct FollowUp final : PurpleAttack<FollowUp> {
    static constexpr auto row = common("FollowUp", ENEMY, {.cost = 1, .damage = {7, 11}});
    bool glowsGold() const override { return lastCardWas(ATTACK); }
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        queueLast<FollowUpAction>();
    }
};

// Scry. Gain Block. Deal damage.
struct JustLucky final : PurpleAttack<JustLucky> {
    static constexpr auto row =
        common("JustLucky", ENEMY, {.cost = 0, .damage = {3, 4}, .block = {2, 3}, .magic = {1, 2}});
    void play(AbstractMonster* target) {
        scry(magicNumber);
        if (target) effectOn<FlickCoinEffect>(player(), 0.3f, target->hitbox.cX, target->hitbox.cY);
        gainBlock();
        attack(target, NO_EFFECT);
    }
};

struct LessonLearnedAction final : FatalHitAction, Verbs {
    LessonLearnedAction(AbstractMonster* struck, Ref<DamageInfo> hit)
        : FatalHitAction(struck, hit, NO_EFFECT, upgradeDeckCard) {
        duration = 0.5f;
    }
    static void upgradeDeckCard() {
        const CardList cards = player()->masterDeck.upgradableCopy().cards;
        if (cards.empty()) return;
        AbstractCard& card = *cards[AbstractDungeon::miscRng->random(int(cards.size()) - 1)];
        card.applyUpgrade();
        player()->refreshBottleDescriptions(card);
        queueEffect(make<Emitter>(Emitter::Beats{.after = 0.5f}, [shown = card.copyWithStats()](int) {
            queueEffect(make<UpgradeShineEffect>(onScreenX(0.5f), onScreenY(0.5f)));
            queueTopEffect(make<ShowCardBrieflyEffect>(shown));
        }));
        queueFirst<WaitAction>(0.5f);
    }
};

// Deal damage. If fatal, upgrade a card of the deck. Exhaust.
struct LessonLearned final : PurpleAttack<LessonLearned> {
    static constexpr auto row =
        rare("LessonLearned", ENEMY,
             {.cost = 2, .damage = {10, 13}, .exhaust = true, .image = "lessons_learned", .tags = {HEALING}});
    void play(AbstractMonster* target) { queueLast<LessonLearnedAction>(target, hit()); }
};

// Deal damage to random enemies.
struct Ragnarok final : PurpleAttack<Ragnarok> {
    static constexpr auto row = rare("Ragnarok", ALL_ENEMY, {.cost = 3, .damage = {5, 6}, .magic = {5, 6}});
    void play() {
        for (int i = 0; i < magicNumber; ++i) queueLast<AttackDamageRandomEnemyAction>(this, LIGHTNING);
    }
};

// Deal damage. Shuffle in a Through Violence.
struct ReachHeaven final : PurpleAttack<ReachHeaven> {
    static constexpr auto row =
        uncommon("ReachHeaven", ENEMY, {.cost = 2, .damage = {10, 15}, .preview = "ThroughViolence"});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        shuffleIntoDrawPile(make<ThroughViolence>());
    }
};

// Deal damage. Retain, and cost less each time.
struct SandsOfTime final : PurpleAttack<SandsOfTime> {
    static constexpr auto row =
        uncommon("SandsOfTime", ENEMY, {.cost = 4, .damage = {20, 26}, .selfRetain = true});
    void onRetainedInHand() override { queueLast<ReduceCostAction>(this); }
    void play(AbstractMonster* target) { attack(target, SMASH); }
};

// Deal damage. After an Attack, apply Weak.
struct SashWhip final : PurpleAttack<SashWhip> {
    static constexpr auto row = common("SashWhip", ENEMY, {.cost = 1, .damage = {8, 10}, .magic = {1, 2}});
    bool glowsGold() const override { return lastCardWas(ATTACK); }
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        queueLast<HeadStompAction>(target, magicNumber);
    }
};

// Deal damage. Can be played only with no other Attack in hand.
struct SignatureMove final : PurpleAttack<SignatureMove> {
    static constexpr auto row = uncommon("SignatureMove", ENEMY, {.cost = 2, .damage = {30, 40}});
    bool isAllowed() const override {
        return std::ranges::all_of(cardsInHand(ATTACK),
                                   [this](const auto& card) { return card.get() == this; });
    }
    bool glowsGold() const override { return isAllowed(); }
    void play(AbstractMonster* target) {
        effectOn<ClashEffect>(target, 0.1f);
        attack(target, NO_EFFECT);
    }
};

struct BlockReturnPower final : PlayerPower<BlockReturnPower> {
    static constexpr PowerRow row{
        .id = "BlockReturnPower", .icon = "talk_to_hand", .type = PowerType::DEBUFF};
    using PlayerPower::PlayerPower;
    int whenHitBy(DamageInfo& info, int damage) override {
        if (info.isAttackOn(*owner)) {
            flashIcon();
            queueFirst<GainBlockAction>(player(), amount, Settings::fastMode);
        }
        return damage;
    }
};

// Deal damage. Hits on the enemy give Block from now on. Exhaust.
struct TalkToTheHand final : PurpleAttack<TalkToTheHand> {
    static constexpr auto row =
        uncommon("TalkToTheHand", ENEMY, {.cost = 1, .damage = {5, 7}, .magic = {2, 3}, .exhaust = true});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<BlockReturnPower>(target, magicNumber);
    }
};

// Deal damage several times. Enter Wrath. It goes back into the draw pile.
struct Tantrum final : PurpleAttack<Tantrum> {
    static constexpr auto row = uncommon("Tantrum", ENEMY, {.cost = 1, .damage = 3, .magic = {3, 4}});
    Tantrum() { shuffleBackIntoDrawPile = true; }
    void play(AbstractMonster* target) {
        for (int i = 0; i < magicNumber; ++i) attack(target, BLUNT_LIGHT);
        enterStance(WRATH);
    }
};

struct WallopAction final : HitAction, Verbs {
    WallopAction(AbstractMonster* struck, Ref<DamageInfo> hit)
        : HitAction(ActionType::DAMAGE, 0.25f, struck, player()), hit(std::move(hit)) {}
    bool isCalledOff() const override { return shouldAbandon(); }
    void announce() override {}
    void land() override {
        const float x = target->hitbox.cX, y = target->hitbox.cY;
        show<FlashAtkImgEffect>(x, y, BLUNT_HEAVY);
        target->takeHit(*hit);
        if (const int lost = target->lastDamageTaken; lost > 0) {
            gainBlockFirst(lost);
            queueFirst<VFXAction>(make<WallopEffect>(lost, x, y));
        }
        isFightWon() ? AbstractDungeon::actionManager->pruneAfterCombat() : queueFirst<WaitAction>(0.1f);
    }
    const Ref<DamageInfo> hit;
};

// Deal damage. Gain as much Block as gets through.
struct Wallop final : PurpleAttack<Wallop> {
    static constexpr auto row = uncommon("Wallop", ENEMY, {.cost = 2, .damage = {9, 12}});
    void play(AbstractMonster* target) { queueLast<WallopAction>(target, hit()); }
};

// Deal damage. Each scry brings it back from the discard pile.
struct Weave final : PurpleAttack<Weave> {
    static constexpr auto row = uncommon("Weave", ENEMY, {.cost = 0, .damage = {4, 6}});
    void afterScry() override { queueLast<DiscardToHandAction>(this); }
    void play(AbstractMonster* target) { attack(target, BLUNT_LIGHT); }
};

// Deal damage. Draw cards.
struct WheelKick final : PurpleAttack<WheelKick> {
    static constexpr auto row = uncommon("WheelKick", ENEMY, {.cost = 2, .damage = {15, 20}, .magic = 2});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        drawCards(magicNumber);
    }
};

// Deal damage. Retain, and deal more each time.
struct WindmillStrike final : PurpleAttack<WindmillStrike> {
    static constexpr auto row =
        uncommon("WindmillStrike", ENEMY,
                 {.cost = 2, .damage = {7, 10}, .magic = {4, 5}, .selfRetain = true, .tags = {STRIKE}});
    void onRetainedInHand() override { raiseBaseDamage(magicNumber); }
    void play(AbstractMonster* target) { attack(target, BLUNT_LIGHT); }
};

} // namespace

CardList purpleAttacks() {
    return oneOfEach<BowlingBash, Brilliance, CarveReality, Conclude, Consecrate, CrushJoints, CutThroughFate,
                     EmptyFist, Eruption, FearNoEvil, FlurryOfBlows, FlyingSleeves, FollowUp, JustLucky,
                     LessonLearned, Ragnarok, ReachHeaven, SandsOfTime, SashWhip, SignatureMove,
                     TalkToTheHand, Tantrum, Wallop, Weave, WheelKick, WindmillStrike>();
}
PowerList powersOfPurpleAttacks() { return powersOf<BlockReturnPower>(); }

} // namespace quillmarn
