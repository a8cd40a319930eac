#include "compat/toInt.h"
#include "game/content/actions/ChoiceActions.h"
#include "game/content/cards/colorless/generated.h"
#include "game/content/potions/PotionOf.h"
#include "game/content/vfx/SmokeEffects.h"
#include "game/run/actions/common/OfferActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/powers/HealthPowers.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

// Heal a share of the maximum HP. Can be used between fights, too.
struct BloodPotion final : PotionOf<BloodPotion> {
    static constexpr PotionRow row{.id = "BloodPotion",
                                   .size = H,
                                   .colors = Colors::WHITE,
                                   .potency = 20,
                                   .owner = PlayerClass::ZEZAZUZI};
    void use() {
        const int amount = compat::toInt(float(potency) / 100 * float(player()->maxHp));
        if (AbstractDungeon::inCombat() && !isFightWon()) // the end of a fight empties the queue
            heal(amount);
        else
            player()->restoreHp(amount);
    }
    bool isUsableNow() const override { return isUsableBetweenFights(); }
};

// Gain Focus.
struct FocusPotion final : PotionOf<FocusPotion> {
    static constexpr PotionRow row{.id = "FocusPotion",
                                   .size = S,
                                   .colors = Colors::SWIFT,
                                   .potency = 2,
                                   .keywords = {"FOCUS"},
                                   .owner = PlayerClass::DEFECT};
    void use() { gain<FocusPower>(potency); }
};

// Gain Block.
struct BlockPotion final : PotionOf<BlockPotion> {
    static constexpr PotionRow row{
        .id = "Block Potion", .size = S, .colors = Colors::BLUE, .potency = 12, .keywords = {"BLOCK"}};
    void use() { gainBlock(potency); }
};

// Gain Dexterity.
struct DexterityPotion final : PotionOf<DexterityPotion> {
    static constexpr PotionRow row{.id = "Dexterity Potion",
                                   .size = S,
                                   .colors = Colors::GREEN,
                                   .potency = 2,
                                   .keywords = {"DEXTERITY"}};
    void use() {
        show<FlashAtkImgEffect>(player()->hitbox.cX, player()->hitbox.cY, AttackEffect::SHIELD);
        gain<DexterityPower>(potency);
    }
};

// Gain energy.
struct EnergyPotion final : PotionOf<EnergyPotion> {
    static constexpr PotionRow row{
        .id = "Energy Potion", .size = BOLT, .colors = Colors::ENERGY, .potency = 2, .isForThisTurn = true};
    void use() { gainEnergy(potency); }
};

// Deal damage to all enemies.
struct ExplosivePotion final : PotionOf<ExplosivePotion> {
    static constexpr PotionRow row{
        .id = "Explosive Potion", .size = H, .colors = Colors::EXPLOSIVE, .potency = 10, .isThrown = true};
    void use() {
        for (const auto& monster : livingMonsters()) effectOn<ExplosionSmallEffect>(monster.get(), 0.1f);
        wait(0.5f);
        queueLast<DamageAllEnemiesAction>(nullptr, DamageInfo::buildDamageMatrix(potency, true),
                                          DamageType::NORMAL, AttackEffect::NONE);
    }
};

// Deal damage to an enemy. The player's strength does not count.
struct FirePotion final : PotionOf<FirePotion> {
    static constexpr PotionRow row{
        .id = "Fire Potion", .size = SPHERE, .colors = Colors::FIRE, .potency = 20, .targetRequired = true};
    void use(AbstractCreature* target) {
        const auto info = plainHit(potency);
        info->applyTargetModifiersOnly(*target);
        queueLast<DamageAction>(target, info, AttackEffect::FIRE);
    }
};

// Gain Strength.
struct StrengthPotion final : PotionOf<StrengthPotion> {
    static constexpr PotionRow row{.id = "Strength Potion",
                                   .size = S,
                                   .colors = Colors::STRENGTH,
                                   .potency = 2,
                                   .keywords = {"STRENGTH"}};
    void use() { gain<StrengthPower>(potency); }
};

// Draw cards.
struct SwiftPotion final : PotionOf<SwiftPotion> {
    static constexpr PotionRow row{.id = "Swift Potion", .size = H, .colors = Colors::SWIFT, .potency = 3};
    void use() { drawCards(potency); }
};

// Apply Weak.
struct WeakenPotion final : PotionOf<WeakenPotion> {
    static constexpr PotionRow row{.id = "Weak Potion",
                                   .size = H,
                                   .colors = Colors::WEAK,
                                   .potency = 3,
                                   .targetRequired = true,
                                   .keywords = {"WEAK"}};
    void use(AbstractCreature* target) { apply<WeakPower>(target, potency); }
};

// Apply Vulnerable.
struct FearPotion final : PotionOf<FearPotion> {
    static constexpr PotionRow row{.id = "FearPotion",
                                   .size = H,
                                   .colors = Colors::FEAR,
                                   .potency = 3,
                                   .targetRequired = true,
                                   .keywords = {"VULNERABLE"}};
    void use(AbstractCreature* target) { apply<VulnerablePower>(target, potency); }
};

// Gain Strength for one turn.
struct SteroidPotion final : PotionOf<SteroidPotion> {
    static constexpr PotionRow row{.id = "SteroidPotion",
                                   .size = FAIRY,
                                   .colors = Colors::STEROID,
                                   .potency = 5,
                                   .keywords = {"STRENGTH"}};
    void use() {
        gain<StrengthPower>(potency);
        gain<LoseStrengthPower>(potency);
    }
};

// Gain Dexterity for one turn.
struct SpeedPotion final : PotionOf<SpeedPotion> {
    static constexpr PotionRow row{
        .id = "SpeedPotion", .size = BOLT, .colors = Colors::SKILL, .potency = 5, .keywords = {"DEXTERITY"}};
    void use() {
        gain<DexterityPower>(potency);
        gain<LoseDexterityPower>(potency);
    }
};

// Apply Poison.
struct PoisonPotion final : PotionOf<PoisonPotion> {
    static constexpr PotionRow row{.id = "Poison Potion",
                                   .size = M,
                                   .colors = Colors::POISON,
                                   .potency = 6,
                                   .targetRequired = true,
                                   .keywords = {"POISON"},
                                   .owner = PlayerClass::THE_SILENT};
    void use(AbstractCreature* target) { apply<PoisonPower>(target, potency); }
};

// Add Miracles to the hand.
struct BottledMiracle final : PotionOf<BottledMiracle> {
    static constexpr PotionRow row{.id = "BottledMiracle",
                                   .size = BOTTLE,
                                   .colors = Colors::ENERGY,
                                   .potency = 2,
                                   .owner = PlayerClass::WATCHER};
    void use() { addToHand(make<Miracle>(), potency); }
};

// Choose one of three attacks.
struct AttackPotion final : PotionOf<AttackPotion> {
    static constexpr PotionRow row{.id = "AttackPotion", .size = CARD, .colors = Colors::FIRE, .potency = 1};
    void use() { queueLast<DiscoveryAction>(ATTACK, potency); }
};

// Choose one of three skills.
struct SkillPotion final : PotionOf<SkillPotion> {
    static constexpr PotionRow row{.id = "SkillPotion", .size = CARD, .colors = Colors::GREEN, .potency = 1};
    void use() { queueLast<DiscoveryAction>(SKILL, potency); }
};

// Choose one of three powers.
struct PowerPotion final : PotionOf<PowerPotion> {
    static constexpr PotionRow row{.id = "PowerPotion", .size = CARD, .colors = Colors::BLUE, .potency = 1};
    void use() { queueLast<DiscoveryAction>(POWER, potency); }
};

// Choose one of three colourless cards.
struct ColorlessPotion final : PotionOf<ColorlessPotion> {
    static constexpr PotionRow row{.id = "ColorlessPotion",
                                   .size = CARD,
                                   .colors = Colors::WHITE,
                                   .potency = 1,
                                   .keywords = {"COLORLESS"}};
    void use() { queueLast<DiscoveryAction>(true, potency); }
};

// Upgrade the hand.
struct BlessingOfTheForge final : PotionOf<BlessingOfTheForge> {
    static constexpr PotionRow row{.id = "BlessingOfTheForge",
                                   .size = ANVIL,
                                   .colors = Colors::FIRE,
                                   .isForThisTurn = true,
                                   .keywords = {"UPGRADE"}};
    void use() { queueLast<ArmamentsAction>(true); }
};

} // namespace

PotionList commonPotions() {
    return oneOfEachPotion<BloodPotion, PoisonPotion, FocusPotion, BottledMiracle, BlockPotion,
                           DexterityPotion, EnergyPotion, ExplosivePotion, FirePotion, StrengthPotion,
                           SwiftPotion, WeakenPotion, FearPotion, AttackPotion, SkillPotion, PowerPotion,
                           ColorlessPotion, SteroidPotion, SpeedPotion, BlessingOfTheForge>();
}

} // namespace quillmarn
