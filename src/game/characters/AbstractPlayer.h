#pragma once
// The combatant the user controls: deck and piles, relics, potions, orbs, stance, energy, and the state of
// card input. Sources: AbstractPlayer.cpp (construction, loadout, gold), PlayerInput.cpp (holding and aiming
// cards), PlayerPlay.cpp (playing them, drawing, energy), PlayerDamage.cpp, PlayerNotices.cpp (who is told of
// what), PlayerBelongings.cpp (relics, belt), PlayerOrbs.cpp, PlayerDrawing.cpp.
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Vector2.h"
#include "game/cards/CardGroup.h"
#include "game/core/AbstractCreature.h"
#include "game/core/EnergyManager.h"

namespace quillmarn {

// What distinguishes a character from the others; a row of the table in Characters.cpp.
struct CharacterRow;

class AbstractPlayer : public AbstractCreature {
public:
    ~AbstractPlayer() override;
    void init() override; // starting relics, store, belt, body

    // ---- the character (from its row unless overridden)
    std::vector<std::string> listStartingDeck() const;
    std::vector<std::string> listStartingRelics() const;
    std::string classTitleText() const;
    std::string displayName() const;
    const char* classKey() const;
    const Color& colourOfOwnCards() const;
    Color themeColor() const;
    CardColor cardColor() const;
    void fillCardPool(std::vector<Ref<AbstractCard>>& pool) const;
    int ascensionMaxHpPenalty() const;
    engine::BitmapFont& energyNumberFont() const;
    TextureRef energyVfxImage() const;
    const engine::AtlasRegion* energyIconRegion() const;
    const char* selectionSoundKey() const;
    std::shared_ptr<Prefs> characterPrefs() const { return prefs; }
    void drawEnergyOrb(SpriteBatch& batch, bool enabled, float x, float y);
    void updateEnergyOrb(int energyCount);
    virtual void reactToStance(std::string_view /*stanceId*/) {}
    const CharacterRow& row() const { return character; }

    // ---- loadout
    void assembleStartingDeck();
    void obtainStartingRelics();
    std::string autosaveFileName() const;
    void disposeAssets();
    void switchToCorpse();
    bool hasRemovableCurse() const;
    void spendGold(int amount) override;
    void addGold(int amount) override;

    // ---- cards in hand and in play
    void handleCardTargeting(); // the card input of one frame
    void releaseCard();
    void playQueuedCard(AbstractCard* card, AbstractMonster* target, int energyOnUse);
    void drawCards(int count);
    void drawCardWithSound();
    void showHandFullThought();
    void refreshHandAfterChange();
    void addEnergyNow(int amount);
    void deductEnergy(int amount);

    // ---- frame
    void updateOwnedThings();
    void updateCombatInput();
    void updateRelicBarFocus();
    void draw(SpriteBatch& batch) override;
    virtual void drawBody(SpriteBatch& batch);
    void drawShoulder(SpriteBatch& batch);
    void updateBodyHover(SpriteBatch& batch);
    void renderHandCards(SpriteBatch& batch);
    void collectPowerTips() override;
    void moveTo(float x, float y);

    // ---- damage
    void takeHit(DamageInfo& info) override;
    void restoreHpWithEffect(int amount) override;

    // ---- who is told of what
    void prepareForCombat();
    void notifyRelicsBeforeCombat();
    void notifyCombatStartBeforeDraw();
    void notifyCombatStart();
    void notifyTurnStartRelics();
    void notifyRelicsAfterTurnDraw();
    void notifyCardsTurnStart();
    void notifyCardsTurnStartB();
    void notifyCardsOfDiscard();
    void notifyCardsOfStanceChange();
    void notifyCombatWon();
    void markTurnEnding();

    // ---- relics, blights, belt
    AbstractRelic* findRelic(std::string_view id) const;
    AbstractBlight* findBlight(std::string_view id) const;
    bool holdsRelic(std::string_view id) const { return findRelic(id) != nullptr; }
    bool holdsBlight(std::string_view id) const { return findBlight(id) != nullptr; }
    bool holdsPotion(std::string_view id) const;
    std::vector<std::string> listRelicIds() const;
    int sumOverRelics() const;
    bool allRelicsPlaced() const;
    bool discardRelicById(std::string_view id);
    void rearrangeRelics();
    void relicLoopWithArg(SpriteBatch& batch);
    void blightLoopWithArg(SpriteBatch& batch);
    void refreshBottleDescriptions(const AbstractCard& card);
    void putPotionInSlot(int index, AbstractPotion* potion);
    bool addPotionToBelt(AbstractPotion* potion);
    void emptyPotionSlot(AbstractPotion* potion);
    AbstractPotion* pickPotionSlot() const;
    void repositionPotions();

    // ---- orbs
    void slotInOrb(AbstractOrb* orb);
    void evokeFrontOrb();
    void evokeFrontOrbKeeping();
    void removeFrontOrb();
    void orbEffectAt(int index);
    void addOrbSlots(int count, bool playSound);
    void removeOrbSlots(int count);
    void triggerOrbsAtTurnStart();
    bool hasEmptyOrbSlot() const;
    bool hasFrontOrb() const;
    int countFilledOrbs() const;

    const PlayerClass chosenClass;
    std::string title;
    int gameHandSize = 5, masterHandSize = 5, startingMaxHp = 0;
    CardGroup masterDeck{CardGroupType::MASTER_DECK}, drawPile{CardGroupType::DRAW_PILE},
        hand{CardGroupType::HAND}, discardPile{CardGroupType::DISCARD_PILE},
        exhaustPile{CardGroupType::EXHAUST_PILE},
        limbo{CardGroupType::UNSPECIFIED}; // limbo: on their way, in no pile
    std::vector<Ref<AbstractRelic>> relics;
    std::vector<Ref<AbstractBlight>> blights;
    int potionSlots = 3;
    std::vector<Ref<AbstractPotion>> potions; // one for each place of the belt
    EnergyManager energy;
    std::vector<Ref<AbstractOrb>> orbs;
    int masterMaxOrbs = 0, maxOrbs = 0;
    Ref<AbstractStance> stance;
    int damagedThisCombat = 0, turnCardPlays = 0;

    // ---- ending the turn: asked for, then carried out once the card queue is empty
    bool endTurnQueued = false, isEndingTurn = false;

    // ---- card input
    Ref<AbstractCard> hoveredCard, toHover, cardInUse;
    AbstractMonster* hoveredMonster = nullptr;
    bool isHoveringCard = false, isHoveringDropZone = false, passedHesitationLine = false,
         isDraggingCard = false, isTapSelected = false, inSingleTargetMode = false, keyboardCardMode = false,
         keyboardModeJustStarted = false;
    float pointerHoldTime = 0, hoverStartTimer = 0;
    int keyboardCardIndex = -1, touchTapCount = 0;
    bool viewingRelics = false, inspectMode = false;
    const Hitbox* inspectHitbox = nullptr;

    TextureRef img, shoulderImg, shoulder2Img, corpseImg;
    bool showCorpse = false;
    float arrowScale = 0, arrowScaleTimer = 0, arrowX = 0, arrowY = 0;
    std::array<engine::Vector2, 20> arrowPoints;

    static std::vector<std::string> customMods; // of the current custom run
    static inline int poisonKillCount = 0;
    static inline float dropLine = 0;
    static float hoverLine(); // 210 x scale

protected:
    AbstractPlayer(std::string name, PlayerClass playerClass);

private:
    void updateHeldCard();
    void updateSingleTargeting();
    void queueHoveredCard(AbstractMonster* target);
    void updateControllerFocus();
    void updateEscape();
    void drawTargetingArrow(SpriteBatch& batch);

    const CharacterRow& character;
    std::shared_ptr<Prefs> prefs;
};

} // namespace quillmarn
