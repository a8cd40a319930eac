#pragma once
// How a monster is written: a row of what it is, how it chooses a move, and what each move does.
//
//     // Charges, or sprouts and grows strong.
//     struct FungiBeast final : MonsterOf<FungiBeast> {
//         enum : int8_t { STRIKE = 1, SPROUT };
//         static constexpr Move MOVES[] = {{.id = STRIKE, .intent = Intent::ATTACK, .damage = {6, {2, 7}}},
//                                          {.id = SPROUT, .intent = Intent::BUFF, .name = 0}};
//         static constexpr MonsterRow row{.id = "FungiBeast",
//                                         .figure = "theBottom/fungi",
//                                         .idle = "Idle",
//                                         .hp = {{22, {7, 24}}, 28},
//                                         .box = {0, -16, 260, 170},
//                                         .moves = MOVES,
//                                         .flinch = "Hit"};
//         using MonsterOf::MonsterOf;
//
//         void pickMove(int roll) override { chooseMove(roll < 60 ? STRIKE : SPROUT); }
//         void act(int8_t moveId) override {
//             if (moveId == STRIKE) {
//                 animate("Attack", 0.5f);
//                 attack(STRIKE, BLUNT_LIGHT);
//             } else {
//                 gain<StrengthPower>(3);
//             }
//             rollNextMove();
//         }
//     };
//
// {6, {2, 7}} is 6, and 7 from ascension level 2 on; AbstractMonster.h has what else a row can say. The id
// finds the texts, assets/creatures/cast.txt makes the figure, encounters.cpp says whom it stands with, and
// Acts.cpp where they are met.
// Each source ends with the list of its monsters, and MonsterLibrary.cpp names the lists.
#include <type_traits>

#include "engine/math/MathUtils.h"
#include "engine/math/Vector2.h"
#include "game/content/CommonVerbs.h"
#include "game/content/monsters/voiceOf.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/CommonPowers.h"

namespace quillmarn {

// What monsters do, in the words that cards use. All of it is queued, so it happens in the order written;
// what is called ...Now does not wait for its turn.
class MonsterVerbs : public AbstractMonster, protected CommonVerbs {
public:
    void takeHit(DamageInfo& info) override; // also plays the `flinch` animation

protected:
    using AbstractMonster::AbstractMonster;
    using MathUtils = engine::MathUtils;
    using Monsters = std::vector<AbstractMonster*>;

    // ---- choosing
    // Whether the monster fights at its hardest: from ascension level 17 on, elites from 18, bosses from 19.
    bool isHard() const;
    bool isFirstMove() const { return pastMoves.empty(); }
    bool hasChosen(int8_t moveId) const; // at any time of this fight
    static bool chance(float share);     // draws from `aiRng`, as do flipCoin and rollBetween
    static bool flipCoin();
    static int rollBetween(int least, int most);
    void chooseMoveHitting(int8_t moveId, int hits); // for a move without `hits` in its row
    void rollNextMove();
    void setNextMove(int8_t moveId);
    void changeMindNow(int8_t moveId); // chooses the move and shows its intent

    // ---- who is there
    static Monsters standing();     // all that neither die nor flee, this one too, from left to right
    bool standsAtEvenPlace() const; // counted from 0, the fallen too
    static void summon(Ref<AbstractMonster> minion); // the minion rises from the floor
    static bool isFightHeldOpen();                   // the fight goes on even if no monster stands
    static void holdFightOpen(bool isHeld);
    void rollHpAgain() { rollHp(row.hp.min, row.hp.max); } // some monsters roll twice: seeded runs need it

    // ---- hits, block, powers
    void attack(int8_t moveId, AttackEffect look);                      // hits as often as the move says
    void hit(int8_t moveId, AttackEffect look, bool skipsWait = false); // hits once
    void hitAsPlanned(AttackEffect look); // hits once, for a move that was chosen with a damage of its own
    void gainBlock(int amount) { giveBlock(this, amount); }
    void giveBlock(AbstractCreature* target, int amount);
    void apply(Ref<AbstractPower> power); // to the power's owner
    template <class Power, class... Amount> void apply(AbstractCreature* target, Amount... amount) {
        apply(make<Power>(target, amount...));
    }
    template <class Power, class... Amount> void gain(Amount... amount) { apply<Power>(this, amount...); }
    template <class Power> void inflict(int amount) { // fresh debuffs last through the player's next turn
        if constexpr (std::is_constructible_v<Power, AbstractCreature*, int, bool>)
            apply<Power>(player(), amount, true);
        else
            apply<Power>(player(), amount);
    }

    // ---- what is seen and heard
    void animate(const char* animation, float thenWait = 0); // once, then the monster idles again
    void takePose(const char* pose, float seconds = 0.3f);   // at once; `pose` becomes the idle animation
    void lunge() { queueLast<AnimateSlowAttackAction>(this); }
    void lungeFast() { queueLast<AnimateFastAttackAction>(this); }
    void talk(size_t line, float seconds = 2, float bubbleSeconds = 2);
    void shout(size_t line, float seconds = 0.5f, float bubbleSeconds = 3);
    void showStunned();
    void bite(float seconds, const Color& color, float spread); // shows jaws somewhere on the player
    void sayNow(size_t line, float seconds);
    static void soundNow(const std::string& key);
    void shudderNow(); // for a dying monster: it hardly moves any more, and trembles

    // Chooses the wanted one of two moves, but neither of them three times running.
    void chooseOfTwo(bool wantsFirst, int8_t first, int8_t second) {
        chooseMove((wantsFirst ? !previousTwoMovesAre(first) : previousTwoMovesAre(second)) ? first : second);
    }

    // Where the bone is on the screen; without a figure, where the monster's feet are.
    engine::Vector2 placeOf(const char* bone) const;
    template <class Effect> void burnAt(const char* bone) const {
        const auto [x, y] = placeOf(bone);
        show<Effect>(x, y);
    }
    static bool isDue(float& timer, float every); // for updateMonster: true once in `every` seconds

    // ---- bosses
    static bool isInBossRoom();
    static void makeWayForMusic();
    static void startBossMusic(const char* track);
    static void startPreloadedMusic();
    static void noteBossSeen(const char* key);
    void perishAsBoss(const char* key, const char* achievement); // the whole `perish` of a boss
    void countAsBoss(const char* key, const char* achievement);  // what `perishAsBoss` ends with
    static void takeMinionsAlong();

    // The animations between moves and for a hit taken. A monster whose pose changes for good changes them.
    const char *idle = row.idle, *flinch = row.flinch;
};

// Builds a monster from the row of its class. Related monsters share a `Base` that derives from MonsterVerbs.
template <class Monster, class Base = MonsterVerbs> struct MonsterOf : Base {
    explicit MonsterOf(float x = 0, float y = 0, int givenHp = 0) : Base(Monster::row, x, y, givenHp) {}
};

// An entry of a source's list. `variant` is added to the id, MORE to the constructor's arguments:
// variantOf<Cultist, false>(", silent") is "Cultist, silent".
template <class Monster, auto... MORE> MonsterEntry variantOf(const char* variant) {
    return {Monster::row,
            [](float x, float y) -> Ref<AbstractMonster> { return make<Monster>(x, y, MORE...); }, variant};
}
template <class... Monsters> MonsterList monstersOf(std::initializer_list<MonsterEntry> variants = {}) {
    MonsterList monsters{variantOf<Monsters>("")...};
    for (const MonsterEntry& variant : variants) monsters.push_back(variant);
    return monsters;
}

} // namespace quillmarn
