#pragma once
// How a potion is written: a row, and what happens when it is used.
//
//     // Gain Block.
//     struct BlockPotion final : PotionOf<BlockPotion> {
//         static constexpr PotionRow row{
//             .id = "Block Potion", .size = S, .colors = Colors::BLUE, .potency = 12, .keywords = {"BLOCK"}};
//         void use() { queueLast<GainBlockAction>(player(), player(), potency); }
//     };
//
// `use` takes a target when the row asks for one: use(AbstractCreature* target). Each file ends with the list
// of its potions, and PotionHelper.cpp names the lists.
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"

namespace quillmarn {

class PotionVerbs : public AbstractPotion {
protected:
    using AbstractPotion::AbstractPotion;
    using enum PotionRarity;
    using enum PotionSize;
    using Colors = PotionColor; // shares names with the sizes

    static AbstractPlayer* player() { return AbstractDungeon::player; }
    static bool isUsableBetweenFights() { // and in the player's turn
        return !AbstractDungeon::inCombat() || !AbstractDungeon::actionManager->turnHasEnded;
    }

    template <class Power> void apply(AbstractCreature* target) {
        queueLast<ApplyPowerAction>(target, player(), make<Power>(target, potency), potency);
    }
    template <class Power> void gain() { apply<Power>(player()); }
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
