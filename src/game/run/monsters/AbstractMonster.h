#pragma once
// An enemy: a creature that plans a move, shows it as an intent, and carries it out in its turn.
// content/monsters/MonsterOf.h shows how one is written.
// Sources: AbstractMonster.cpp (moves, frame, drawing), MonsterDamage.cpp (hits, death, flight, what the run
// does to monsters), MonsterVictory.cpp, MonsterIntent.cpp.
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/drawing/BobEffect.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/dungeons/Scaled.h"

namespace quillmarn {

struct Move {
    int8_t id;
    Intent intent;
    Scaled damage = -1; // of each hit; -1: no attack
    Scaled hits = 1;
    int name = -1; // index of its text, shown as the move begins; -1: none
};

struct HpRange {
    Scaled min, max;
    bool isNominal = false;
};
// Fixed hit points: they are not rolled. A blight raises them, but no modifier of the run does.
constexpr HpRange nominalHp(Scaled hp) { return {hp, hp, true}; }

struct MonsterRow {
    const char* id;     // finds the texts, too
    const char* figure; // below images/monsters: a folder, or a picture of that name where there is no idle
    const char* idle;   // the animation between moves
    HpRange hp;         // {40, 44} is rolled; nominalHp(300) is not
    struct {
        float x, y, width, height;
    } box; // around the body, from the middle of its feet
    std::span<const Move> moves;
    EnemyType kind = EnemyType::NORMAL;
    struct {
        float x = 0, y = 0;
    } speech = {},                // where its bubbles start, from the middle of its box
        place = {};               // its feet, from where the encounter puts it
    float pace = 1;               // of its idle animation
    const char* flinch = nullptr; // the animation for a hit that it takes

    std::string figurePath() const; // `figure` may also be a whole path, "images/..."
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
    virtual void pickMove(int roll) = 0; // roll 0 to 99
    virtual void act(int8_t moveId) = 0;
    virtual void openingSetup() {}                        // once, before the first turn
    virtual void startEscape() {}                         // a companion's death makes it flee
    virtual void switchState(std::string_view /*key*/) {} // asked for by ChangeStateAction

    // ---- moves
    void performTurn();
    void chooseMove(int8_t moveId); // with the intent and damage of its row
    void chooseMove(std::string_view label, int8_t moveId, Intent intent, int baseDamage, int hits = 0,
                    bool isMultiHit = false);
    void chooseMove(int8_t moveId, Intent intent, int baseDamage = -1, int hits = 0,
                    bool isMultiHit = false) {
        chooseMove({}, moveId, intent, baseDamage, hits, isMultiHit);
    }
    void drawNextMove(); // draws once from `aiRng`
    void drawNextMoveAndRefresh();
    bool previousMoveIs(int8_t moveId) const;
    bool secondPreviousMoveIs(int8_t moveId) const;
    bool previousTwoMovesAre(int8_t moveId) const;

    // ---- intent
    void buildIntent();
    int getShownBaseDamage() const { return shownBaseDamage; } // -1: it shows no attack
    void pulseIntent();   // the intent flashes and fades as the move begins
    void refreshDamage(); // of all its attacks, after its or the player's powers changed
    bool attackedFromBehind() const;
    void removeBackAttack(); // the player has turned round

    // ---- hits, death, flight
    void takeHit(DamageInfo& info) override;
    virtual void perish() { perishRunningHooks(true); }
    void perishRunningHooks(bool runHooks);
    void escape();
    bool isOutOfSight() const { return dead || fled; }
    void applyRunModsAtSpawn();
    void handleBossDefeat();              // called by bosses as they perish
    void checkFinalVictoryAchievements(); // called by the bosses that can end a run
    static void startBossDefeatMusic();
    virtual void disposeImages();

    // ---- frame
    virtual void updateMonster();
    void draw(SpriteBatch& batch) override;
    void drawSigns(SpriteBatch& batch); // intent, name and health bar: after all figures
    void repositionHitboxes() override;
    void unhoverBoxes();
    void showTips();

    const MonsterRow& row;
    const EnemyType kind;
    // The damage of each attack, in the order of the row; queued hits share these objects.
    std::vector<Ref<DamageInfo>> moveDamage;
    std::optional<EnemyMoveInfo> plannedMove;
    std::vector<int8_t> pastMoves; // of the whole fight
    std::string moveLabel;
    float deathFadeTimer = 0;
    bool fled = false;

    Intent intent = Intent::DEBUG; // as shown; DEBUG: not yet
    int shownDamage = -1, shownHits = 1;
    Hitbox intentBox{0, 0, Hitbox::Guard::NONE}; // around the intent's sign and number
    float signY() const;                         // the middle of the intent's sign
    float intentShiftX = 0, intentShiftY = 0;    // moves the intent from its place above the box
    std::vector<Ref<AbstractGameEffect>> intentEffects;

protected:
    // `givenHp` is for a part of a monster that has split; without it the row decides.
    AbstractMonster(const MonsterRow& row, float offsetX, float offsetY, int givenHp = 0);

    void rollHp(int min, int max);
    float blightFactor() const; // on hit points
    void setNominalHp(int hp);
    void realignHitbox(float x, float y, float width, float height);

    const Move& moveOf(int8_t moveId) const;
    DamageInfo* damageOf(int8_t moveId) const;

    virtual PowerTip intentTip() const;

    virtual void loadFigure();                                             // only where there is a window
    void showFigure(const char* file, const char* loop, float shrink = 1); // `file` is in its folder

    const MonsterStrings& texts;
    float heightShare = 1; // the intent stands at this share of the figure's height: less while it crouches

private:
    void showNothingLost(bool isStopped, bool hadBlock);
    void fall();
    void updateDeath();
    void updateFlight();
    void modifyDamage(DamageInfo& info);
    void computeDamage(); // of each attack, and what is shown of the next one
    void updateIntent();
    void spawnIntentParticle();
    void drawBody(SpriteBatch& batch);
    void drawIntent(SpriteBatch& batch);
    void drawName(SpriteBatch& batch);
    bool showsIntent() const;

    TextureRef staticImage; // of a monster without a skeleton
    float figureTop = 0;    // above its feet
    float intentY = 0;      // where a sign without a number has its middle
    bool isFading = false;
    BobEffect intentBob;
    float intentFade = 0, intentSpin = 0, particleTimer = 0;
    bool intentIsOn = false;
    int shownBaseDamage = -1;
    float nameFade = 0;
};

} // namespace quillmarn
