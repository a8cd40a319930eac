#include "game/actions/common/MakeCardActions.h"
#include "game/cards/CardOf.h"
#include "game/cards/statuses.h"
#include "game/powers/CommonPowers.h"

namespace quillmarn {

namespace {

// Deal damage. Add a copy of this card to the discard pile.
struct Anger final : RedAttack<Anger> {
    static constexpr auto row = common("Anger", "red/attack/anger", ENEMY, {.cost = 0, .damage = {6, 8}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        queueLast<MakeTempCardInDiscardAction>(copyWithStats().get());
    }
};

// Deal damage. Apply Vulnerable.
struct Bash final : RedAttack<Bash> {
    static constexpr auto row =
        basic("Bash", "red/attack/bash", ENEMY, {.cost = 2, .damage = {8, 10}, .magic = {2, 3}});
    void play(AbstractMonster* target) {
        attack(target, BLUNT_HEAVY);
        apply<VulnerablePower>(target, magicNumber);
    }
};

// Deal damage equal to the player's Block.
struct BodySlam final : RedAttack<BodySlam> {
    static constexpr auto row =
        common("Body Slam", "red/attack/body_slam", ENEMY, {.cost = {1, 0}, .damage = 0});
    void play(AbstractMonster* target) { attack(target, BLUNT_HEAVY); }
    void computeOutgoingValues() override {
        countBlock();
        CardOf::computeOutgoingValues();
    }
    void computeValuesAgainst(AbstractMonster* target) override {
        countBlock();
        CardOf::computeValuesAgainst(target);
    }
    void restoreBaseDescription() override { describe(texts.DESCRIPTION); }
    // From then on the text tells the number, too.
    void countBlock() {
        baseDamage = player()->block;
        describe(texts.DESCRIPTION + ' ' + texts.EXTENDED_DESCRIPTION[0]);
    }
};

// Deal damage to all enemies.
struct Cleave final : RedAttack<Cleave> {
    static constexpr auto row =
        common("Cleave", "red/attack/cleave", ALL_ENEMY, {.cost = 1, .damage = {8, 11}, .hitsAll = true});
    void play() {
        sound("ATTACK_HEAVY");
        attackAll(SLASH_HEAVY);
    }
};

// Deal a lot of damage.
struct Bludgeon final : RedAttack<Bludgeon> {
    static constexpr auto row =
        rare("Bludgeon", "red/attack/bludgeon", ENEMY, {.cost = 3, .damage = {32, 42}});
    void play(AbstractMonster* target) { attack(target, SMASH); }
};

// Deal damage to all enemies. Add a Burn to the discard pile.
struct Immolate final : RedAttack<Immolate> {
    static constexpr auto row = rare("Immolate", "red/attack/immolate", ALL_ENEMY,
                                     {.cost = 2, .damage = {21, 28}, .hitsAll = true, .preview = "Burn"});
    void play() {
        attackAll(FIRE);
        queueLast<MakeTempCardInDiscardAction>(make<Burn>().get());
    }
};

// Gain Block. Deal damage.
struct IronWave final : RedAttack<IronWave> {
    static constexpr auto row =
        common("Iron Wave", "red/attack/iron_wave", ENEMY, {.cost = 1, .damage = {5, 7}, .block = {5, 7}});
    void play(AbstractMonster* target) {
        gainBlock();
        attack(target, SLASH_VERTICAL);
    }
};

// Deal damage. Draw cards.
struct PommelStrike final : RedAttack<PommelStrike> {
    static constexpr auto row = common("Pommel Strike", "red/attack/pommel_strike", ENEMY,
                                       {.cost = 1, .damage = {9, 10}, .magic = {1, 2}, .tags = {STRIKE}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        drawCards(magicNumber);
    }
};

// Deal damage. This card deals more damage for the rest of the fight.
struct Rampage final : RedAttack<Rampage> {
    static constexpr auto row =
        uncommon("Rampage", "red/attack/rampage", ENEMY, {.cost = 1, .damage = 8, .magic = {5, 8}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_DIAGONAL);
        queueLast<ModifyDamageAction>(instanceId, magicNumber);
    }
};

// Deal damage. Shuffle a Dazed into the draw pile.
struct RecklessCharge final : RedAttack<RecklessCharge> {
    static constexpr auto row = uncommon("Reckless Charge", "red/attack/reckless_charge", ENEMY,
                                         {.cost = 0, .damage = {7, 10}, .preview = "Dazed"});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HEAVY);
        queueLast<MakeTempCardInDrawPileAction>(make<Dazed>().get(), 1, true, true);
    }
};

// Deal damage to a random enemy, some times over.
struct SwordBoomerang final : RedAttack<SwordBoomerang> {
    static constexpr auto row = common("Sword Boomerang", "red/attack/sword_boomerang", ALL_ENEMY,
                                       {.cost = 1, .damage = 3, .magic = {3, 4}});
    void play() {
        for (int i = 0; i < magicNumber; ++i)
            queueLast<AttackDamageRandomEnemyAction>(this, SLASH_HORIZONTAL);
    }
};

// Deal damage twice.
struct TwinStrike final : RedAttack<TwinStrike> {
    static constexpr auto row = common("Twin Strike", "red/attack/twin_strike", ENEMY,
                                       {.cost = 1, .damage = {5, 7}, .tags = {STRIKE}});
    void play(AbstractMonster* target) {
        attack(target, SLASH_HORIZONTAL);
        attack(target, SLASH_VERTICAL);
    }
};

} // namespace

CardList redAttacks() {
    return oneOfEach<Anger, Bash, Bludgeon, BodySlam, Cleave, Immolate, IronWave, PommelStrike, Rampage,
                     RecklessCharge, SwordBoomerang, TwinStrike>();
}

} // namespace quillmarn
