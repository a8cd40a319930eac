#pragma once
#include <algorithm>

#include "game/content/monsters/MonsterOf.h"
#include "game/content/vfx/SmokeEffects.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

// Takes gold with two or three hits, guards itself, and leaves. Killed in time, it gives the gold back.
class Thief : public MonsterVerbs {
protected:
    enum : int8_t { MUG = 1, GUARD, ESCAPE, HEAVY_MUG };
    using MonsterVerbs::MonsterVerbs;

    void rob(int8_t moveId) {
        lunge();
        queueLast<CountGoldAction>(this);
        enqueueLast(DamageAction::stealingGold(player(), damageOf(moveId), GOLD));
        if (++robberies == 1)
            queueLast<SetMoveAction>(this, texts.MOVES[1], MUG, Intent::ATTACK, damageOf(MUG)->base);
        else if (moveId == HEAVY_MUG || chance(0.5f))
            chooseMove(GUARD);
        else
            setNextMove(HEAVY_MUG);
    }

    void guard(int amount) {
        gainBlock(amount);
        setNextMove(ESCAPE);
    }

    void digOff() {
        AbstractDungeon::roomOfCurrentNode()->thiefEscaped = true;
        effectOn<SmokeBombEffect>(this, 0);
        queueLast<EscapeAction>(this);
        setNextMove(ESCAPE);
    }

    void perish() override {
        shudderNow();
        if (stolenGold > 0) AbstractDungeon::roomOfCurrentNode()->addStolenGoldReward(stolenGold);
        MonsterVerbs::perish();
    }

    int robberies = 0;

private:
    static constexpr Scaled GOLD{15, {17, 20}};

    // Counts the gold that the hit queued behind it will take.
    struct CountGoldAction final : CallAction {
        explicit CountGoldAction(Ref<Thief> thief)
            : CallAction([=] { thief->stolenGold += std::min(int(GOLD), player()->gold); }) {}
    };

    void openingSetup() override { gain<ThieveryPower>(GOLD); }
    void pickMove(int) override { chooseMove(MUG); }

    int stolenGold = 0;
};

} // namespace quillmarn
