#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/content/actions/HandActions.h"
#include "game/content/cards/CardOf.h"
#include "game/content/cards/statuses.h"
#include "game/content/vfx/AuraEffects.h"
#include "game/content/vfx/BloodEffects.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

namespace {

// Deal damage. Add a copy of this card to the discard pile.
struct Anger final : RedAttack<Anger> {
    static constexpr auto row = common("Anger", ENEMY, {.cost = 0, .damage = {6, 8}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        effect<VerticalAuraEffect>(0, Color::FIREBRICK, player()->hitbox.cX, player()->hitbox.cY);
        addToDiscardPile(copyWithStats());
    }
};

// Deal damage. Apply Vulnerable.
struct Bash final : RedAttack<Bash> {
    static constexpr auto row = basic("Bash", ENEMY, {.cost = 2, .damage = {8, 10}, .magic = {2, 3}});
    void play(AbstractMonster* target) {
        Settings::isDebug ? attackAllFor(100, BLUNT_HEAVY) : attack(target, BLUNT_HEAVY);
        apply<VulnerablePower>(target, magicNumber);
    }
};

// Costs one less for each time the player lost HP in this fight.
struct BloodForBlood final : RedAttack<BloodForBlood> {
    static constexpr auto row = uncommon("Blood for Blood", ENEMY, {.cost = 4, .damage = {18, 22}});
    void play(AbstractMonster* target) { attack(target, SLASH_HEAVY); }
    void onOwnerDamaged() override { changeCostForCombat(-1); }
    void applyUpgrade() override {
        if (upgraded) return;
        CardOf::applyUpgrade();
        changeBaseCost(std::max(0, cost - 1));
    }
    Ref<AbstractCard> freshCopy() const override {
        const auto copy = make<BloodForBlood>();
        if (player() && AbstractDungeon::inCombat()) copy->changeCostForCombat(-player()->damagedThisCombat);
        return copy;
    }
};

// Deal a lot of damage.
struct Bludgeon final : RedAttack<Bludgeon> {
    static constexpr auto row = rare("Bludgeon", ENEMY, {.cost = 3, .damage = {32, 42}});
    void play(AbstractMonster* target) {
        effectOn<WeightyImpactEffect>(target, 0);
        wait(0.8f);
        attack(target, NO_EFFECT);
    }
};

// Deal damage equal to the player's Block.
struct BodySlam final : RedAttack<BodySlam> {
    static constexpr auto row = common("Body Slam", ENEMY, {.cost = {1, 0}, .damage = 0});
    void play(AbstractMonster* target) { attack(target, BLUNT_HEAVY); }
    void whenComputed(const Compute& compute) override {
        baseDamage = player()->block;
        compute();
        tell();
    }
};

// Deal damage. Ethereal.
struct Carnage final : RedAttack<Carnage> {
    static constexpr auto row = uncommon("Carnage", ENEMY, {.cost = 2, .damage = {20, 28}, .ethereal = true});
    void play(AbstractMonster* target) {
        effectOn<ViolentAttackEffect>(target, pace(0, 0.4f), Palette::DAMAGE);
        effectOn<StarBounceEffect>(target, 0, 5);
        attack(target, BLUNT_HEAVY);
    }
};

// Deal damage. Can be played only with nothing but attacks in hand.
struct Clash final : RedAttack<Clash> {
    static constexpr auto row = common("Clash", ENEMY, {.cost = 0, .damage = {14, 18}});
    bool isAllowed() const override { return cardsInHandBut(ATTACK).empty(); }
    void play(AbstractMonster* target) {
        effectOn<ClashEffect>(target, 0.1f);
        attack(target, NO_EFFECT);
    }
};

// Deal damage to all enemies.
struct Cleave final : RedAttack<Cleave> {
    static constexpr auto row = common("Cleave", ALL_ENEMY, {.cost = 1, .damage = {8, 11}, .hitsAll = true});
    void play() { cleaveAll(); }
};

// Deal damage. Apply Weak.
struct Clothesline final : RedAttack<Clothesline> {
    static constexpr auto row =
        common("Clothesline", ENEMY, {.cost = 2, .damage = {12, 14}, .magic = {2, 3}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<WeakPower>(target, magicNumber);
    }
};

// Deal damage. If the enemy is Vulnerable, gain an energy and draw a card.
struct Dropkick final : RedAttack<Dropkick> {
    static constexpr auto row =
        uncommon("Dropkick", ENEMY, {.cost = 1, .damage = {5, 8}, .image = "drop_kick"});
    bool glowsGold() const override { return anyMonsterHolds<VulnerablePower>(); }
    void play(AbstractMonster* target) { queueLast<DropkickAction>(target, hit()); }
};

struct FeedAction final : FatalHitAction {
    FeedAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit, int maxHp)
        : FatalHitAction(target, hit, AttackEffect::NONE, [=] {
              AbstractDungeon::player->raiseMaxHp(maxHp);
              if (target->id == "Donu") UnlockTracker::grantAchievement("DONUT");
          }) {}
};

// Deal damage. If that kills, raise the maximum HP. Exhaust.
struct Feed final : RedAttack<Feed> {
    static constexpr auto row = rare(
        "Feed", ENEMY, {.cost = 1, .damage = {10, 12}, .magic = {3, 4}, .exhaust = true, .tags = {HEALING}});
    void play(AbstractMonster* target) {
        if (target)
            effect<BiteEffect>(0.3f, target->hitbox.cX, target->hitbox.cY - scaled(40), Color::SCARLET);
        queueLast<FeedAction>(target, hit(), magicNumber);
    }
};

struct FiendFireAction final : VerbAction {
    FiendFireAction(Ref<AbstractMonster> target, Ref<DamageInfo> hit)
        : VerbAction([=] {
              const int count = hand().cardCount();
              for (int i = 0; i < count; ++i) queueFirst<DamageAction>(target, hit, FIRE);
              for (int i = 0; i < count; ++i)
                  queueFirst<ExhaustAction>(1, true, true, false, pace(0.1f, 0.25f));
          }) {}
};

// Exhaust the hand. Deal damage for each of its cards. Exhaust.
struct FiendFire final : RedAttack<FiendFire> {
    static constexpr auto row = rare("Fiend Fire", ENEMY, {.cost = 2, .damage = {7, 10}, .exhaust = true});
    void play(AbstractMonster* target) { queueLast<FiendFireAction>(target, hit()); }
};

struct DiscardPileToTopOfDeckAction final : PickFromPileAction {
    DiscardPileToTopOfDeckAction() : PickFromPileAction("DiscardPileToTopOfDeckAction") {}
    void offer(CardGroup& candidates) override { candidates.cards = player()->discardPile.cards; }
    void use(AbstractCard& card) override { player()->discardPile.sendToDrawPile(&card, false); }
};

// Deal damage. Put a discarded card on top of the draw pile.
struct Headbutt final : RedAttack<Headbutt> {
    static constexpr auto row = common("Headbutt", ENEMY, {.cost = 1, .damage = {9, 12}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        queueLast<DiscardPileToTopOfDeckAction>();
    }
};

// Deal damage. Strength counts several times.
struct HeavyBlade final : RedAttack<HeavyBlade> {
    static constexpr auto row = common("Heavy Blade", ENEMY, {.cost = 2, .damage = 14, .magic = {3, 5}});
    void play(AbstractMonster* target) {
        if (target) {
            const Hitbox& box = target->hitbox;
            effect<VerticalImpactEffect>(0, box.cX + box.width / 4, box.cY - box.height / 4);
        }
        attack(target, BLUNT_HEAVY);
    }
    void whenComputed(const Compute& compute) override {
        const Ref<AbstractPower> strength = player()->find<StrengthPower>();
        if (!strength) return compute();
        const int amount = strength->amount;
        strength->amount *= magicNumber;
        compute();
        strength->amount = amount;
    }
};

// Lose HP. Deal damage.
struct Hemokinesis final : RedAttack<Hemokinesis> {
    static constexpr auto row = uncommon("Hemokinesis", ENEMY, {.cost = 1, .damage = {15, 20}, .magic = 2});
    void play(AbstractMonster* target) {
        if (target) effect<HemokinesisEffect>(0.5f, player()->hitbox, target->hitbox);
        loseHp(magicNumber);
        attack(target, BLUNT_HEAVY);
    }
};

// Deal damage to all enemies. Add a Burn to the discard pile.
struct Immolate final : RedAttack<Immolate> {
    static constexpr auto row =
        rare("Immolate", ALL_ENEMY, {.cost = 2, .damage = {21, 28}, .hitsAll = true, .preview = "Burn"});
    void play() {
        attackAll(FIRE);
        addToDiscardPile(make<Burn>());
    }
};

// Gain Block. Deal damage.
struct IronWave final : RedAttack<IronWave> {
    static constexpr auto row = common("Iron Wave", ENEMY, {.cost = 1, .damage = {5, 7}, .block = {5, 7}});
    void play(AbstractMonster* target) {
        gainBlock();
        wait(0.1f);
        const Hitbox& from = player()->hitbox;
        if (target) effect<IronWaveEffect>(0.5f, from.cX, from.cY, target->hitbox.cX);
        attack(target, SLASH_VERTICAL);
    }
};

// Deal damage, and more for each Strike in the hand, the draw pile and the discard pile.
struct PerfectedStrike final : RedAttack<PerfectedStrike> {
    static constexpr auto row =
        common("Perfected Strike", ENEMY, {.cost = 2, .damage = 6, .magic = {2, 3}, .tags = {STRIKE}});
    void play(AbstractMonster* target) { attack(target, SLASH_DIAGONAL); }
    void whenComputed(const Compute& compute) override {
        const int printed = baseDamage;
        for (const CardGroup* pile : {&player()->hand, &player()->drawPile, &player()->discardPile})
            for (const auto& card : pile->cards)
                if (card->carriesTag(STRIKE)) baseDamage += magicNumber;
        compute();
        baseDamage = printed;
        isDamageModified = damage != baseDamage;
        tell();
    }
};

// Deal damage. Draw cards.
struct PommelStrike final : RedAttack<PommelStrike> {
    static constexpr auto row =
        common("Pommel Strike", ENEMY, {.cost = 1, .damage = {9, 10}, .magic = {1, 2}, .tags = {STRIKE}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        drawCards(magicNumber);
    }
};

// Deal a little damage many times. Exhaust.
struct Pummel final : RedAttack<Pummel> {
    static constexpr auto row =
        uncommon("Pummel", ENEMY, {.cost = 1, .damage = 2, .magic = {4, 5}, .exhaust = true});
    void play(AbstractMonster* target) {
        for (int i = 1; i < magicNumber; ++i) queueLast<PummelDamageAction>(target, hit());
        attack(target, BLUNT_HEAVY);
    }
};

// Deal damage. This card deals more damage for the rest of the fight.
struct Rampage final : RedAttack<Rampage> {
    static constexpr auto row = uncommon("Rampage", ENEMY, {.cost = 1, .damage = 8, .magic = {5, 8}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        queueLast<ModifyDamageAction>(instanceId, magicNumber);
    }
};

// Lightning strikes all living monsters.
struct ReaperEffect final : Emitter, Verbs {
    ReaperEffect()
        : Emitter({}, [](int) {
              Services::sound->playWithPitchOffset("ORB_LIGHTNING_EVOKE", 0.9f);
              Services::sound->playWithPitchOffset("ORB_LIGHTNING_PASSIVE", -0.3f);
              for (const auto& monster : livingMonsters())
                  queueEffect(make<LightningEffect>(monster->hitbox.cX, monster->hitbox.cY));
          }) {}
};

struct VampireDamageAllEnemiesAction final : DamageAllEnemiesAction, Verbs {
    using DamageAllEnemiesAction::DamageAllEnemiesAction;
    void afterHits(const std::vector<AbstractMonster*>& struck) override {
        int total = 0;
        for (const AbstractMonster* monster : struck) {
            total += monster->lastDamageTaken;
            for (int i = std::min(monster->lastDamageTaken / 2, 10); i > 0; --i)
                effectOn<FlyingOrbEffect>(monster, 0);
        }
        if (total == 0) return;
        if (!Settings::fastMode) wait(0.3f);
        heal(total);
    }
};

// Deal damage to all enemies. Heal what they lose. Exhaust.
struct Reaper final : RedAttack<Reaper> {
    static constexpr auto row =
        rare("Reaper", ALL_ENEMY,
             {.cost = 2, .damage = {4, 5}, .exhaust = true, .hitsAll = true, .tags = {HEALING}});
    void play() {
        effect<ReaperEffect>(0);
        queueLast<VampireDamageAllEnemiesAction>(player(), multiDamage, damageTypeForTurn, NO_EFFECT);
    }
};

// Deal damage. Shuffle a Dazed into the draw pile.
struct RecklessCharge final : RedAttack<RecklessCharge> {
    static constexpr auto row =
        uncommon("Reckless Charge", ENEMY, {.cost = 0, .damage = {7, 10}, .preview = "Dazed"});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        shuffleIntoDrawPile(make<Dazed>());
    }
};

// Deal damage. Can be upgraded any number of times, each time by more.
struct SearingBlow final : RedAttack<SearingBlow> {
    static constexpr auto row = uncommon("Searing Blow", ENEMY, {.cost = 2, .damage = 12});
    void play(AbstractMonster* target) {
        effectOn<SearingBlowEffect>(target, 0.2f, timesUpgraded);
        attack(target, BLUNT_HEAVY);
    }
    bool isUpgradable() const override { return true; }
    void applyUpgrade() override {
        raiseBaseDamage(timesUpgraded + 4);
        markUpgradedName();
        name = texts.NAME + '+' + std::to_string(timesUpgraded);
    }
};

struct ExhaustAllNonAttackAction final : VerbAction {
    ExhaustAllNonAttackAction()
        : VerbAction([] {
              for (const auto& card : cardsInHandBut(ATTACK))
                  queueFirst<ExhaustSpecificCardAction>(card, hand());
              AbstractDungeon::checkPactAchievement();
          }) {}
};

// Exhaust all in hand but the attacks. Deal damage.
struct SeverSoul final : RedAttack<SeverSoul> {
    static constexpr auto row = uncommon("Sever Soul", ENEMY, {.cost = 2, .damage = {16, 22}});
    void play(AbstractMonster* target) {
        queueLast<ExhaustAllNonAttackAction>();
        attack(target, FIRE);
    }
};

// Deal damage to a random enemy, some times over.
struct SwordBoomerang final : RedAttack<SwordBoomerang> {
    static constexpr auto row =
        common("Sword Boomerang", ALL_ENEMY, {.cost = 1, .damage = 3, .magic = {3, 4}});
    void play() {
        for (int i = 0; i < magicNumber; ++i)
            queueLast<AttackDamageRandomEnemyAction>(this, SLASH_HORIZONTAL);
    }
};

// Deal damage and apply Vulnerable to all enemies.
struct ThunderClap final : RedAttack<ThunderClap> {
    static constexpr auto row = common(
        "Thunderclap", ALL_ENEMY, {.cost = 1, .damage = {4, 7}, .hitsAll = true, .image = "thunder_clap"});
    void play() {
        sound("THUNDERCLAP", 0.05f);
        for (const auto& monster : livingMonsters())
            effect<LightningEffect>(0.05f, monster->drawX, monster->drawY);
        attackAll();
        applyToAll<VulnerablePower>(1);
    }
};

// Deal damage twice.
struct TwinStrike final : RedAttack<TwinStrike> {
    static constexpr auto row = common("Twin Strike", ENEMY, {.cost = 1, .damage = {5, 7}, .tags = {STRIKE}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HORIZONTAL);
        attack(target, SLASH_VERTICAL);
    }
};

// Deal damage. Apply Weak and Vulnerable.
struct Uppercut final : RedAttack<Uppercut> {
    static constexpr auto row = uncommon("Uppercut", ENEMY, {.cost = 2, .damage = 13, .magic = {1, 2}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<WeakPower>(target, magicNumber);
        apply<VulnerablePower>(target, magicNumber);
    }
};

// Deal damage to all enemies, X times.
struct Whirlwind final : RedAttack<Whirlwind> {
    static constexpr auto row =
        uncommon("Whirlwind", ALL_ENEMY, {.cost = X, .damage = {5, 8}, .hitsAll = true});
    void play() {
        spendAllEnergy([each = multiDamage, kind = damageTypeForTurn](int x) {
            sound("ATTACK_WHIRLWIND");
            effect<WhirlwindEffect>(0);
            for (int i = 0; i < x; ++i) {
                sound("ATTACK_HEAVY");
                effect<CleaveEffect>(0);
                queueLast<DamageAllEnemiesAction>(player(), each, kind, NO_EFFECT, true);
            }
        });
    }
};

// Deal damage. Shuffle a Wound into the draw pile.
struct WildStrike final : RedAttack<WildStrike> {
    static constexpr auto row =
        common("Wild Strike", ENEMY, {.cost = 1, .damage = {12, 17}, .preview = "Wound", .tags = {STRIKE}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        shuffleIntoDrawPile(make<Wound>());
    }
};

} // namespace

CardList redAttacks() {
    return oneOfEach<Anger, Bash, BloodForBlood, Bludgeon, BodySlam, Carnage, Clash, Cleave, Clothesline,
                     Dropkick, Feed, FiendFire, Headbutt, HeavyBlade, Hemokinesis, Immolate, IronWave,
                     PerfectedStrike, PommelStrike, Pummel, Rampage, Reaper, RecklessCharge, SearingBlow,
                     SeverSoul, SwordBoomerang, ThunderClap, TwinStrike, Uppercut, Whirlwind, WildStrike>();
}

PowerList powersOfRedAttacks() { return powersOf<>(); }

} // namespace quillmarn
