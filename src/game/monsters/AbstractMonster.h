#pragma once
// An enemy: a creature that plans a move, shows it as an intent, and carries it out in its turn.
//
// A monster is a row of hit points and moves, and `pickMove`, which plans the next one. What a row can say
// (damage, hits, block, animation) the base does; `act` adds what is odd about a move.
// Sources: AbstractMonster.cpp (moves, frame, drawing), MonsterDamage.cpp (hits, death, flight),
// MonsterIntent.cpp.
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/AbstractCreature.h"
#include "game/localization/LocalizedStrings.h"

namespace quillmarn {

// {7, 9} is 7, and 9 on a hard climb.
struct Scaled {
    int plain, hard;
    constexpr Scaled(int both) : plain(both), hard(both) {}
    constexpr Scaled(int plain, int hard) : plain(plain), hard(hard) {}
};

struct Move {
    Intent intent;
    Scaled damage = -1; // -1: no attack
    int hits = 1;
    Scaled block = 0;
    AttackEffect effect = AttackEffect::BLUNT_LIGHT;
    const char* animation = nullptr; // none: an attack moves the whole body
};

struct MonsterRow {
    const char* id;     // finds the texts, too; MOVES names the moves
    const char* figure; // its folder
    const char* idle;   // the animation between moves
    Scaled minHp, maxHp;
    float width, height; // of its hit box, which stands on the ground
    std::span<const Move> moves;
    EnemyType kind = EnemyType::NORMAL;
};

struct EnemyMoveInfo {
    int8_t moveId;
    Intent intent;
    int baseDamage = -1;
    int hits = 0;
    bool isMultiHit = false;
};

class AbstractMonster : public AbstractCreature {
public:
    ~AbstractMonster() override;
    void init() override;

    // ---- what each monster brings
    virtual void pickMove(int roll) = 0; // roll 0 to 99; ends with one chooseMove
    virtual void act(int8_t /*moveId*/) {}
    virtual void openingSetup() {}                        // once, before the first turn
    virtual void switchState(std::string_view /*key*/) {} // asked for by ChangeStateAction

    // ---- moves
    virtual void performTurn();
    void chooseMove(int8_t moveId); // as its row says
    void chooseMove(std::string_view label, int8_t moveId, Intent intent, int baseDamage, int hits,
                    bool isMultiHit);
    void chooseMove(int8_t moveId, Intent intent, int baseDamage = -1, int hits = 0,
                    bool isMultiHit = false) {
        chooseMove({}, moveId, intent, baseDamage, hits, isMultiHit);
    }
    void changeHits(int hits); // of the planned attack
    void drawNextMove();       // one draw from the run's stream for monsters
    void drawNextMoveAndRefresh();
    bool previousMoveIs(int8_t moveId) const;
    bool previousTwoMovesAre(int8_t moveId) const;

    // ---- intent
    void buildIntent();
    void refreshDamage(); // of all its attacks, after its or the player's powers changed
    void pulseIntent();   // it fades as the move begins

    // ---- hits, death, flight
    void takeHit(DamageInfo& info) override;
    virtual void perish() { perishRunningHooks(true); }
    void perishRunningHooks(bool runHooks);
    void escape();
    bool isOutOfSight() const { return dead || fled; }

    // ---- frame
    virtual void updateMonster();
    void draw(SpriteBatch& batch) override;
    void unhoverBoxes();
    void showTips();

    const MonsterRow& row;
    const EnemyType kind;
    std::vector<Ref<DamageInfo>> moveDamage; // by move; queued actions share them
    std::optional<EnemyMoveInfo> plannedMove;
    std::vector<int8_t> pastMoves;
    std::string moveLabel;
    bool fled = false;

    Intent intent = Intent::DEBUG; // as shown
    int shownDamage = -1, shownHits = 1;
    Hitbox intentBox{0, 0};

protected:
    AbstractMonster(const MonsterRow& row, float offsetX, float offsetY);

    static int byClimb(Scaled value); // of damage, block and amounts of powers
    void rollHp(int min, int max);
    template <class Power> void gain(Scaled amount) { apply(make<Power>(this, byClimb(amount))); }
    template <class Power> void inflict(Scaled amount) { apply(make<Power>(player(), byClimb(amount))); }
    static AbstractCreature* player();

    const MonsterStrings& texts;

private:
    void apply(Ref<AbstractPower> power);
    void updateIntent();
    void drawIntent(SpriteBatch& batch);
    PowerTip intentTip() const;

    float fade = 1;                       // of a body that dies
    float intentFade = 0, intentTime = 0; // intentTime moves it up and down
    bool intentShown = false;
    float nameFade = 0;
};

// Builds a monster from the row of its class.
template <class Monster> struct MonsterOf : AbstractMonster {
    explicit MonsterOf(float x = 0, float y = 0) : AbstractMonster(Monster::row, x, y) {}
};

} // namespace quillmarn
