#pragma once
// An enemy: a creature that plans a move, shows it as an intent, and carries it out in its turn.
// A monster class brings `performTurn` (what the planned move does) and `pickMove` (which comes next).
// Sources: AbstractMonster.cpp (moves, update, drawing), MonsterDamage.cpp (hits, death, flight, victory),
// MonsterIntent.cpp.
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/AbstractCreature.h"
#include "game/localization/LocalizedStrings.h"

namespace quillmarn {

class BobEffect;

struct EnemyMoveInfo {
    int8_t moveId;
    Intent intent;
    int baseDamage = -1; // -1: no attack
    int hits = 0;
    bool isMultiHit = false;
};

class AbstractMonster : public AbstractCreature {
public:
    ~AbstractMonster() override;

    // ---- what each monster brings
    virtual void performTurn() = 0;
    virtual void pickMove(int roll) = 0; // roll 0 to 99; ends with one chooseMove

    // ---- hooks
    virtual void openingSetup() {}                        // once, before the first turn
    virtual void switchState(std::string_view /*key*/) {} // asked for by ChangeStateAction
    virtual void startEscape() {}                         // a companion's death makes it flee
    virtual void perish() { perishRunningHooks(true); }

    // ---- moves
    void chooseMove(std::string_view label, int8_t moveId, Intent intent, int baseDamage, int hits,
                    bool isMultiHit);
    void chooseMove(int8_t moveId, Intent intent, int baseDamage = -1, int hits = 0,
                    bool isMultiHit = false) {
        chooseMove({}, moveId, intent, baseDamage, hits, isMultiHit);
    }
    void chooseMove(std::string_view label, int8_t moveId, Intent intent, int baseDamage) {
        chooseMove(label, moveId, intent, baseDamage, 0, false);
    }
    void chooseMoveNamed(std::string_view label, int8_t moveId, Intent intent); // one without damage
    void drawNextMove();
    void drawNextMoveAndRefresh();
    bool previousMoveIs(int8_t moveId) const;
    bool secondPreviousMoveIs(int8_t moveId) const;
    bool previousTwoMovesAre(int8_t moveId) const;

    // ---- intent
    void buildIntent();
    void refreshDamage(); // of all its attacks, after its or the player's powers changed
    void removeBackAttack();
    void pulseIntent();
    void placeIntentBox();
    virtual TextureRef attackIntentImage() const;
    int getShownBaseDamage() const { return shownBaseDamage; }

    // ---- hits, death, flight
    void takeHit(DamageInfo& info) override;
    virtual void perishRunningHooks(bool runHooks);
    void escape();
    void applyRunModsAtSpawn();
    void handleBossDefeat();
    void checkFinalVictoryAchievements();
    void disposeImages();

    // ---- frame
    virtual void updateMonster();
    void draw(SpriteBatch& batch) override;
    void unhoverBoxes();
    void showTips();

    EnemyType kind = EnemyType::NORMAL;
    std::vector<Ref<DamageInfo>> moveDamage; // the hits of its attacks, shared with queued actions
    std::optional<EnemyMoveInfo> plannedMove;
    int8_t plannedMoveId = -1; // what performTurn switches on; buildIntent takes it over
    std::vector<int8_t> pastMoves;
    std::string moveLabel;
    bool fled = false, deathFadeStarted = false;
    float deathFadeTimer = 0;

    Intent intent = Intent::DEBUG;
    Hitbox intentBox{0, 0};
    float intentShiftX = 0;
    int shownDamage = -1, shownBaseDamage = -1, shownHits = 0;
    bool shownMultiHit = false;
    PowerTip intentTip;
    TextureRef intentIcon, intentBackdrop;
    float intentFade = 0, intentFadeTarget = 0, intentSpin = 0, intentParticleTimer = 0;
    std::vector<Ref<AbstractGameEffect>> intentEffects;
    Color intentTextColor{1, 1, 1, 1}, nameColor{1, 1, 1, 1}, nameShadowColor{0, 0, 0, 0};
    float nameFade = 0;
    TextureRef staticImage; // of a monster without a skeleton

protected:
    AbstractMonster(std::string name, std::string id, int maxHp, float hitBoxX, float hitBoxY,
                    float hitBoxWidth, float hitBoxHeight, const char* imagePath, float offsetX = 0,
                    float offsetY = 0, bool skipBlightFactor = false);

    void rollHp(int min, int max);
    void fixHp(int hp) { rollHp(hp, hp); }
    void realignHitbox(float x, float y, float width, float height);
    void addMoveDamage(int base); // appends a hit to moveDamage
    void queueLast(Ref<AbstractGameAction> action);
    void queueFirst(Ref<AbstractGameAction> action);

private:
    void updateIntent();
    void renderIntent(SpriteBatch& batch);
    void updateDeath();
    void updateFlight();

    Intent intentForTip = Intent::DEBUG;
    std::unique_ptr<BobEffect> intentBob;
};

} // namespace quillmarn
