#pragma once
// A permanent item. Relics are told of events in the order in which they were obtained. How to write one
// stands in RelicOf.h. Sources: AbstractRelic.cpp (texts, obtaining), RelicDrawing.cpp (frames and drawing).
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "game/base/localization/LocalizedStrings.h"
#include "game/run/relics/BarItem.h"

namespace quillmarn {

class AbstractCampfireOption;

struct RelicRow {
    const char* id;    // finds the texts, too
    const char* image; // its name in the folders of relic pictures
    RelicTier tier;
    LandingSound sound = LandingSound::CLINK;
    std::array<int, 3> numbers{}; // "{n}", "{n2}" and "{n3}" in its text
    int lastFloor = 0;            // offered up to this floor, further up in endless runs only; 0: everywhere
    int counter = -1;             // starting value; shown from 0 up
    bool isInEvents = true, isReward = true; // events and won fights hand it out
};

class AbstractRelic : public BarItem {
public:
    void init() override { refreshDescription(); }

    // ---- what each relic brings
    virtual Ref<AbstractRelic> createCopy() const = 0;
    virtual std::string composeDescription() const;            // the text with the row's numbers
    virtual void composeOwnerDescription(PlayerClass) {}       // for a relic whose text names the character
    virtual void assignCounter(int value) { counter = value; } // also called with the saved value
    virtual bool canAppearNow() const;

    // ---- becoming the player's
    virtual void reactToAcquired() {}
    virtual void reactToRemoved() {}

    // ---- rooms, rewards, gold, deck
    virtual void reactToRoomEntered(AbstractRoom&) {}
    virtual void reactToRoomEnteredLate(AbstractRoom&) {}
    virtual void reactToChestOpened(bool /*bossChest*/) {}
    virtual void reactToChestOpenedLate(bool /*bossChest*/) {}
    virtual void reactToRestSiteEntered() {}
    virtual void reactToRestTaken() {}
    virtual void reactToSmithing() {}
    virtual void offerCampfireOptions(std::vector<std::unique_ptr<AbstractCampfireOption>>&) {}
    virtual bool allowsCampfireOption(AbstractCampfireOption&) { return true; }
    virtual void reactToGoldGained() {}
    virtual void reactToGoldLost() {}
    virtual void reactToGoldSpent() {}
    virtual void adjustCardBeforeObtainShown(AbstractCard&) {}
    virtual void reactToCardObtained(AbstractCard&) {}
    virtual void reactToDeckChanged() {}
    virtual int adjustRewardCardCount(int count) { return count; }
    virtual int adjustRareCardChance(int chance) { return chance; }
    virtual int adjustUncommonCardChance(int chance) { return chance; }
    virtual void reactToPotionUsed() {}

    // ---- a fight and its turns
    virtual void reactToCombatSetUp() {}
    virtual void reactToCombatStartBeforeDraw() {}
    virtual void reactToCombatStart() {}
    virtual void reactToTurnStart() {}
    virtual void reactToTurnStartAfterDraw() {}
    virtual int cardsDrawnThen() const { return 0; } // what it adds to the next hand, for tips
    virtual void reactToPlayerTurnEnd() {}
    virtual void reactToEnergyRefill() {}
    virtual void reactToCombatWon() {}
    virtual void reactToMonsterSpawned(AbstractMonster&) {}
    virtual void reactToMonsterKilled(AbstractMonster&) {}
    virtual void reactToEnemyBlockBroken(AbstractMonster&) {}
    virtual void reactToStanceChanged(AbstractStance& /*from*/, AbstractStance& /*to*/) {}

    // ---- cards
    virtual bool allowsCardPlay(AbstractCard&) { return true; }
    virtual void reactToCardPlayStarted(AbstractCard&, AbstractMonster* /*target*/) {}
    virtual void reactToCardUsed(AbstractCard&, UseCardAction&) {}
    virtual void reactToCardDrawn(AbstractCard&) {}
    virtual void reactToCardExhausted(AbstractCard&) {}
    virtual void reactToCardsDiscardedByPlayer() {}
    virtual void reactToDrawPileShuffled() {}
    virtual void reactToHandChecked() {}
    virtual void reactToHandChanged() {}
    virtual float adjustCardDamage(AbstractCard&, float damage) { return damage; }

    // ---- hits, block, healing
    virtual int adjustOutgoingAttack(DamageInfo&, int damage) { return damage; }
    virtual int adjustIncomingAttackLate(DamageInfo&, int damage) { return damage; }
    virtual void observeAttackDamage(DamageInfo&, int /*damage*/, AbstractCreature& /*target*/) {}
    virtual int adjustIncomingAttack(DamageInfo&, int damage) { return damage; }
    virtual int adjustHpLoss(int damage) { return damage; }
    virtual void observeHpLossStep(int /*damage*/) {}
    virtual void reactToHpLost(int /*damage*/) {}
    virtual void reactToHealthLow() {}
    virtual void reactToHealthRestored() {}
    virtual int adjustBlockGained(float block);
    virtual int adjustHealAmount(int amount) const { return amount; } // also asked for previews

    // ---- asked of a single relic, which is found by its id
    virtual void fireSpecialTrigger() {} // "Lizard Tail" and "Meat on the Bone" heal
    virtual void reactToPowerApplied(AbstractCreature& /*target*/) {} // "Champion Belt" adds Weak
    virtual bool answerCardQuery() { return false; } // "Necronomicon": does the dragged attack come twice?
    virtual void suspendUntilTurnEnd() {}            // "Unceasing Top": draws nothing while the turn ends
    virtual void prepareEnergyForCombat() {}         // "SlaversCollar": energy against elites and bosses
    virtual bool useCharge() { return false; }       // "Zozedor": keeps off a curse

    // ---- shared behaviour
    void refreshDescription(); // text and tips anew
    void markSpent();
    void startGlow() { flashTimer = 1; }
    void startGlowPulse() { flashTimer = 1, pulsing = true; }
    void stopGlowPulse() { pulsing = false; }
    int priceForTier() const;
    std::string writeGameDataRow(std::string_view label) const; // all about the relic, between tabs
    void playDropSound() const;
    TextureRef largeImagePath(); // loaded when first asked for

    // ---- into the player's hands
    void appearAt(float x, float y);
    void placeInRelicBar(AbstractPlayer& player, int slot, bool callHook);
    void placeInRelicBarReplacing(AbstractPlayer& player, int slot, bool callHook);
    void placeInRelicBarAnimated();
    void placeAtEndOfRelicBar(); // it flies there, and is told that it was acquired when it arrives
    void placeUnlessStarterReplacement();
    bool joinHeldCirclet(const AbstractPlayer& player); // false for other relics, and for the first Circlet
    static void showFirstAcquireTip();

    // ---- frames and drawing
    virtual void updateRelic();
    void renderHoverTip(SpriteBatch& batch);                    // in the relic bar
    void renderOnScreen(SpriteBatch& batch);                    // in a room or on offer
    void renderFormB(SpriteBatch& batch, const Color& outline); // for sale, as a reward
    // In the history and the compendium: dark while unseen. For a locked relic renderGlowing draws a lock.
    void renderInRelicBar(SpriteBatch& batch, const Color& outline, bool inCompendium = false);
    void renderGlowing(SpriteBatch& batch, const Color& outline);
    void queueTipsAtCenter();
    void queueTipsNearCursor(bool inCompendium = false);
    static void updateRelicBarOffset(); // called once a frame

    const RelicRow& row;
    const std::string relicId, flavorText;
    const RelicTier tier;
    bool spent = false;
    bool greyedOut = false; // has done its work for now
    using BarItem::pulsing;

    static inline int relicPage = 0;
    static inline float barOffsetX = 0; // slides to pageOffsetX()
    static float pageOffsetX();         // of the page that is shown
    static int relicsPerPage();
    static float barStartX();
    static float barY();

protected:
    explicit AbstractRelic(const RelicRow& row);

    const RelicStrings& strings;

private:
    void take() override { placeUnlessStarterReplacement(); }
    void land() override;
    void moveToSlot(int slot);
    void settleIn(bool callHook);

    TextureRef largeImage;
};

} // namespace quillmarn
