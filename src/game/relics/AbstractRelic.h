#pragma once
// A permanent item. Relics are told of events in the order in which they were obtained.
// A relic class brings its description and overrides the hooks it needs; see RelicOf.h.
// Sources: AbstractRelic.cpp (texts, obtaining), RelicDrawing.cpp.
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/helpers/Hitbox.h"
#include "game/helpers/PowerTip.h"
#include "game/localization/LocalizedStrings.h"

namespace quillmarn {

class AbstractCampfireOption;
class FloatyEffect;

class AbstractRelic : public Shared {
public:
    ~AbstractRelic() override;
    void init() override; // description and tips

    // ---- what each relic brings
    virtual Ref<AbstractRelic> createCopy() const = 0;
    virtual std::string composeDescription() const { return {}; }
    virtual void composeOwnerDescription(PlayerClass) {}
    virtual void assignCounter(int value) { counter = value; }
    virtual bool canAppearNow() const { return true; }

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
    virtual void reactToPlayerTurnEnd() {}
    virtual void reactToEnergyRefill() {}
    virtual void reactToCombatWon() {}
    virtual void reactToMonsterSpawned(AbstractMonster&) {}
    virtual void reactToMonsterKilled(AbstractMonster&) {}
    virtual void reactToEnemyBlockBroken(AbstractMonster&) {}
    virtual void reactToPowerApplied(AbstractCreature&) {}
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
    virtual bool answerCardQuery() { return false; }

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
    virtual int adjustHealAmount(int amount) { return amount; }
    virtual void fireSpecialTrigger() {}
    virtual void suspendUntilTurnEnd() {} // the last card of the hand plays itself

    // ---- shared behaviour
    void markSpent();
    void refreshDescription(); // text and tips anew
    void updateTipsAndKeywords();
    void startGlow() { flashTimer = 1; }
    void startLongGlow() { flashTimer = 2; } // what a relic shows when it acts
    void startGlowPulse() { flashTimer = 1, pulsing = true; }
    void stopGlowPulse() { pulsing = false; }
    int priceForTier() const;
    void playDropSound() const;
    void appearAt(float x, float y);
    void placeInRelicBar(AbstractPlayer& player, int slot, bool callHook);
    void placeInRelicBarReplacing(AbstractPlayer& player, int slot, bool callHook);
    void placeInRelicBarAnimated();
    void placeAtEndOfRelicBar();
    void placeUnlessStarterReplacement();
    void showFirstAcquireTip();
    TextureRef largeImagePath();

    void updateRelic();
    void renderHoverTip(SpriteBatch& batch);                                     // in the relic bar
    void renderOnScreen(SpriteBatch& batch);                                     // in a room
    void renderInRelicBar(SpriteBatch& batch, bool small, const Color& outline); // history, compendium
    void queueTipsAtCenter();
    void queueTipsNearCursor();
    static void updateRelicBarOffset();

    std::string relicId, name, description, flavorText = "missing", imageFile;
    RelicTier tier;
    LandingSound landingSound;
    int counter = -1; // drawn from 0 up
    bool spent = false, greyedOut = false, seen = false;
    bool arrived = false, floating = false, obtained = false, pulsing = false;
    std::vector<PowerTip> tips;

    TextureRef image, outlineImage;
    TextureRef largeImage;
    Hitbox hitbox{0, 0};
    float currentX = 0, currentY = 0, targetX = 0, targetY = 0, scale, rotation = 0, flashTimer = 0,
          sparkleTimer = 0;
    Color flashColor{1, 1, 1, 0}, outlineGlowColor{1, 0.9f, 0.4f, 0};
    std::unique_ptr<FloatyEffect> floatOffset;

    static inline int relicPage = 0;
    static inline float barOffsetX = 0;
    static int relicsPerPage();
    static float barStartX();
    static float barY();
    static float barSpacing(); // also the side of every relic's hitbox

protected:
    AbstractRelic(std::string id, std::string imageFile, RelicTier tier, LandingSound sound);

    const RelicStrings& strings;
};

} // namespace quillmarn
