#pragma once
// How a potion is written: a row, and what happens when it is used.
//
//     // Gain Block.
//     struct BlockPotion final : PotionOf<BlockPotion> {
//         static constexpr PotionRow row{
//             .id = "Block Potion", .size = S, .colors = Colors::BLUE, .potency = 12, .keywords = {"BLOCK"}};
//         void use() { gainBlock(potency); }
//     };
//
// Verbs.h has what it can do. `use` takes a target when the row asks for one: use(AbstractCreature* target).
// Its texts stand under its id in potions.json; a second one is for a potency of 1 that has been doubled.
// Each source ends with the list of its potions.
#include "game/content/Verbs.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"

namespace quillmarn {

class PotionVerbs : public AbstractPotion, protected Verbs {
protected:
    using AbstractPotion::AbstractPotion;
    using enum PotionRarity;
    using enum PotionSize;
    using Colors = PotionColor; // not `using enum`, for it shares names with PotionSize

    bool isUsableBetweenFights() const { // in a fight, only in the player's turn
        return canDiscard() &&
               (!AbstractDungeon::inCombat() || !AbstractDungeon::actionManager->turnHasEnded);
    }
};

template <class Potion> class PotionOf : public PotionVerbs {
public:
    Ref<AbstractPotion> createCopy() const override { return make<Potion>(); }
    void applyPotionEffect(AbstractCreature* target) final {
        auto& potion = static_cast<Potion&>(*this);
        if constexpr (requires { potion.use(target); })
            potion.use(target);
        else
            potion.use();
    }

protected:
    PotionOf() : PotionVerbs(Potion::row) {}
};

template <class... Potions> PotionList oneOfEachPotion() { return {make<Potions>()...}; }

} // namespace quillmarn
