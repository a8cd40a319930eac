#pragma once
// The combatant the user controls: deck and piles, relics, potions, orbs, stance and energy. Sources:
// AbstractPlayer.cpp (loadout, frame, gold), PlayerPlay.cpp (playing, drawing, energy), PlayerDamage.cpp,
// PlayerNotices.cpp (who is told of what), PlayerBelongings.cpp (relics, belt), PlayerOrbs.cpp,
// PlayerDrawing.cpp. HandInput.h is about how the user takes and plays cards.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/run/cards/CardGroup.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/characters/Characters.h"
#include "game/run/characters/EnergyManager.h"
#include "game/run/monsters/PointedMonster.h"

namespace quillmarn {

class HandInput;
struct CharStat;

class AbstractPlayer : public AbstractCreature {
public:
    AbstractPlayer(const CharacterRow& character, std::string name);
    ~AbstractPlayer() override;
    void init() override; // starting relics and potion belt

    // ---- character and loadout
    std::string displayName() const;
    const Color& colourOfOwnCards() const { return character.ownCards; }
    std::vector<std::string> listStartingDeck() const;
    std::vector<std::string> listStartingRelics() const;
    void fillCardPool(std::vector<Ref<AbstractCard>>& pool) const;
    Ref<AbstractCard> signatureStarterCard() const; // a new copy of the card
    void assembleStartingDeck();
    void playSelectionFlourish() const;
    std::shared_ptr<Prefs> characterPrefs() const; // streaks and statistics; opened when first asked for
    void closePrefs() { prefs = nullptr; }         // unsaved changes are dropped
    const CharStat& createStats();                 // reads the stored statistics anew
    const CharStat& statsRecord();
    int unlockedItemCount() const;
    int seenCardCount() const;
    int colourCardCount() const;
    bool hasRemovableCurse() const;
    void spendGold(int amount) override;
    void addGold(int amount) override;

    // ---- cards
    void playQueuedCard(AbstractCard* card, AbstractMonster* target, int energyOnUse);
    void drawCards(int count);
    void drawCardWithSound(); // unless the hand is full
    void showHandFullThought();
    static constexpr int FULL_HAND = 10;
    int roomInHand() const { return FULL_HAND - hand.cardCount(); }
    bool isHandFull() const { return roomInHand() <= 0; }
    void refreshHandAfterChange();
    void addEnergyNow(int amount);
    void deductEnergy(int amount);
    void think(std::string text);               // in a bubble, for a moment
    void turnTo(const AbstractMonster& target); // only while foes stand on both sides

    // ---- frame
    void updateOwnedThings();
    void updateCombatInput();
    void releaseCard(); // whatever the user holds or points at goes back to the hand

    // ---- drawing
    void draw(SpriteBatch& batch) override;
    void drawShoulder(SpriteBatch& batch); // large, from behind: at rest sites and after the true ending
    virtual void drawBody(SpriteBatch& batch);
    void updateBodyHover();
    void collectPowerTips() override;
    void renderHandCards(SpriteBatch& batch);
    void moveTo(float x, float y);
    virtual void disposeAssets();
    void switchToCorpse() { showCorpse = true; }
    virtual void reactToStance(std::string_view /*stanceId*/) {}

    void takeHit(DamageInfo& info) override;

    // ---- who is told of what
    void prepareForCombat();
    void notifyCombatStartBeforeDraw();
    void notifyCombatStart();
    void notifyTurnStartRelics();
    void notifyRelicsAfterTurnDraw();
    void notifyCardsTurnStart();
    void notifyCardsTurnStartB();
    void notifyCardsOfDiscard();
    void notifyCardsOfStanceChange();
    void notifyCombatWon();

    // ---- relics, blights, belt
    AbstractRelic* findRelic(std::string_view id) const;
    AbstractBlight* findBlight(std::string_view id) const;
    AbstractPotion* findPotion(std::string_view id) const;
    bool holdsRelic(std::string_view id) const { return findRelic(id) != nullptr; }
    bool holdsBlight(std::string_view id) const { return findBlight(id) != nullptr; }
    bool holdsPotion(std::string_view id) const { return findPotion(id) != nullptr; }
    bool hasFullBelly() const; // healing is halved, and nobody's maximum HP rises
    // What the player will really get, after all relics and blights.
    int healingOf(int amount) const;
    int maxHpGainOf(int amount) const;
    int goldGainOf(int amount) const;
    std::vector<std::string> listRelicIds() const;
    int sumOverRelics() const;    // what all Circlets together are worth
    bool allRelicsPlaced() const; // no relic and no blight is still on its way
    bool discardRelicById(std::string_view id);
    void rearrangeRelics();
    void relicLoopWithArg(SpriteBatch& batch);
    void blightLoopWithArg(SpriteBatch& batch);
    void refreshBottleDescriptions(const AbstractCard& card);
    int potionSlots() const { return int(potions.size()); }
    void setPotionSlots(int count);
    void putPotionInSlot(int index, Ref<AbstractPotion> potion); // null empties the place
    bool addPotionToBelt(Ref<AbstractPotion> potion);
    void emptyPotionSlot(const AbstractPotion* potion);
    AbstractPotion* pickPotionSlot() const; // a random potion from the belt, or null
    void repositionPotions();

    // ---- orbs
    void slotInOrb(Ref<AbstractOrb> orb);
    void evokeFrontOrb();
    void evokeFrontOrbKeeping();
    void removeFrontOrb();
    void orbEffectAt(int index);
    void addOrbSlots(int count, bool playSound);
    void removeOrbSlots(int count);
    void triggerOrbsAtTurnStart();
    bool hasEmptyOrbSlot() const { return countFilledOrbs() < int(orbs.size()); }
    bool hasFrontOrb() const { return countFilledOrbs() > 0; }
    int countFilledOrbs() const;

    const CharacterRow& character;
    const PlayerClass chosenClass;
    const std::string title;
    int startingMaxHp = 0;
    int masterHandSize = 5, gameHandSize = 5; // cards drawn for a turn: in the run, in this fight
    int nextHandSize() const;                 // of the next turn, as far as is known now
    bool keepsHand() const;                   // when the turn ends
    CardGroup masterDeck{CardGroupType::MASTER_DECK}, drawPile{CardGroupType::DRAW_PILE},
        hand{CardGroupType::HAND}, discardPile{CardGroupType::DISCARD_PILE},
        exhaustPile{CardGroupType::EXHAUST_PILE},
        limbo{CardGroupType::UNSPECIFIED}; // limbo: cards on their way, in no pile
    std::vector<Ref<AbstractRelic>> relics;
    std::vector<Ref<AbstractBlight>> blights;
    std::vector<Ref<AbstractPotion>> potions; // one for each place of the belt; a PotionSlot where it is free
    EnergyManager energy;
    std::vector<Ref<AbstractOrb>> orbs; // the next to be evoked in front, free places behind
    int masterMaxOrbs = 0, maxOrbs = 0;
    Ref<AbstractStance> stance;
    int turnCardPlays = 0, damagedThisCombat = 0;
    int displayedGold = 0; // what the top panel shows, on its way to `gold`

    bool endTurnQueued = false; // the player has ended the turn; cards that wait are played first
    bool isEndingTurn = false;  // the room ends the turn in this frame

    const std::unique_ptr<HandInput> handInput; // sets most of the fields below
    Ref<AbstractCard> hoveredCard;              // raised out of the hand: pointed at, held or aiming
    Ref<AbstractCard> cardInUse;                // being played
    bool isDraggingCard = false;                // hoveredCard is held
    bool isHoveringDropZone = false, inSingleTargetMode = false;
    PointedMonster hoveredMonster; // the one a held card would hit
    float hoverStartTimer = 0;     // once it has run out, tips of monsters may show

    bool viewingRelics = false; // a controller walks the relic bar
    bool inspectMode = false;   // a controller walks the creatures and orbs
    const Hitbox* inspectHitbox = nullptr;

    static inline std::function<void()> onDeath = [] {}; // ends the run
    static inline bool fireIsOut = false; // at the rest site, where the climber is seen from behind
    static inline std::vector<std::string> customMods; // of the current custom run
    static inline int poisonKillCount = 0;

protected:
    virtual void loadBody(); // called at each drawing; loads only at the first

private:
    void updateEscape();
    void loseHp(DamageInfo& info, int damage);
    bool isSaved();
    void die();
    void placeOrbs();
    AbstractMonster* likelyTarget() const;
    void drawTargetReticles(SpriteBatch& batch);
    void drawHotkeyLabels(SpriteBatch& batch);
    static const std::string& tipText(int index);

    mutable std::shared_ptr<Prefs> prefs;
    std::unique_ptr<CharStat> charStat;

    bool isBodyLoaded = false, showCorpse = false;
    TextureRef shoulderImg, shoulder2Img, corpseImg;
};

} // namespace quillmarn
