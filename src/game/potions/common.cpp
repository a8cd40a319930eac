/*
 * Defines the potions as small structs, each pairing a constant row of data with a use() that
 * turns the potency into an effect. In combat the effects go to the end of the action queue, so
 * they happen when the queue reaches them, not inside use(). Healing outside combat is the
 * exception and takes effect directly. commonPotions() gathers the structs into one list.
 */
#include "game/cards/DamageInfo.h"
#include "game/monsters/AbstractMonster.h"
#include "game/potions/PotionOf.h"
#include "game/rooms/AbstractRoom.h"
#include "platform/compat/toInt.h"

namespace quillmarn {

namespace {

// Heal a share of the maximum HP, between fights, too.
struct BloodPotion final : PotionOf<BloodPotion> {
    static constexpr PotionRow row{.id = "BloodPotion",
                                   .size = H,
                                   .colors = Colors::WHITE,
                                   .potency = 20,
                                   .owner = PlayerClass::ZEZAZUZI};
    void use() {
        // The cast keeps the fraction: 20 / 100 in whole numbers would be 0. With potency 20 and
        // 75 maximum HP the amount is 15.
        const int amount = compat::toInt(float(potency) / 100 * float(player()->maxHp));
        if (AbstractDungeon::inCombat())
            queueLast<HealAction>(player(), player(), amount);
        else
            player()->restoreHp(amount);
    }
    // Outside combat the first test settles it and the action manager is not touched. In combat
    // the potion works until the player's turn has ended.
    bool isUsableNow() const override {
        return !AbstractDungeon::inCombat() || !AbstractDungeon::actionManager->turnHasEnded;
    }
};

// Gain Block.
struct BlockPotion final : PotionOf<BlockPotion> {
    static constexpr PotionRow row{
        .id = "Block Potion", .size = S, .colors = Colors::BLUE, .potency = 12, .keywords = {"BLOCK"}};
    void use() { queueLast<GainBlockAction>(player(), player(), potency); }
};

// Gain energy.
struct EnergyPotion final : PotionOf<EnergyPotion> {
    static constexpr PotionRow row{
        .id = "Energy Potion", .size = BOLT, .colors = Colors::ENERGY, .potency = 2};
    void use() { queueLast<GainEnergyAction>(potency); }
};

// Deal damage to all enemies.
struct ExplosivePotion final : PotionOf<ExplosivePotion> {
    static constexpr PotionRow row{
        .id = "Explosive Potion", .size = H, .colors = Colors::EXPLOSIVE, .potency = 10, .isThrown = true};
    // The wait is queued first so that the damage follows it. The damage matrix, however, is
    // worked out right here, before the wait has run.
    void use() {
        queueLast<WaitAction>(0.5f);
        queueLast<DamageAllEnemiesAction>(nullptr, DamageInfo::buildDamageMatrix(potency, true),
                                          DamageType::NORMAL, AttackEffect::NONE);
    }
};

// Deal damage to an enemy. The player's strength does not count.
struct FirePotion final : PotionOf<FirePotion> {
    // targetRequired goes together with a use() that takes a target; the potions without it have a
    // use() with no parameter.
    static constexpr PotionRow row{
        .id = "Fire Potion", .size = SPHERE, .colors = Colors::FIRE, .potency = 20, .targetRequired = true};
    void use(AbstractCreature* target) {
        // THORNS keeps out modifiers that look for NORMAL damage: Heft adds nothing, and
        // Vulnerable and Chipped leave the number as it is.
        const auto info = make<DamageInfo>(player(), potency, DamageType::THORNS);
        info->applyTargetModifiersOnly(*target);
        queueLast<DamageAction>(target, info, AttackEffect::FIRE);
    }
};

// Draw cards.
struct SwiftPotion final : PotionOf<SwiftPotion> {
    static constexpr PotionRow row{
        .id = "Swift Potion", .size = H, .colors = Colors::SWIFT, .potency = 3, .texts = {1, 2}};
    void use() { queueLast<DrawCardAction>(player(), potency); }
};

} // namespace

// A new potion struct must be named here to be in the list.
PotionList commonPotions() {
    return oneOfEachPotion<BloodPotion, BlockPotion, EnergyPotion, ExplosivePotion, FirePotion,
                           SwiftPotion>();
}

} // namespace quillmarn
