#pragma once
// A card: what it is, what it costs, its numbers before and after modifiers, its way across the screen, and
// the hooks the game calls. A content card is a row of data and the few operations that make it special; see
// CardOf.h. Sources: AbstractCard.cpp (identity, upgrades, costs), CardValues.cpp (playability, damage,
// block), CardDescription.cpp (layout of the text), CardDrawing.cpp.
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/helpers/Hitbox.h"

namespace quillmarn {

class CardFlashVfx;
class CardGlowBorder;

// A line of a laid-out description.
struct DescriptionLine {
    std::string text;
    float width = 0;
};

using InstanceId = std::array<uint8_t, 16>;

class AbstractCard : public Shared {
public:
    ~AbstractCard() override;
    void init() override;

    // ---- what each card brings
    virtual Ref<AbstractCard> freshCopy() const = 0;
    virtual void playEffect(AbstractPlayer* player, AbstractMonster* target) = 0;
    virtual void applyUpgrade() = 0;

    // ---- hooks, empty unless stated
    virtual bool permitsCardPlay(AbstractCard&) { return true; } // asked of every card in hand
    virtual void otherCardPlayedInHand(AbstractCard&) {}
    virtual void pileCardPlayedNotice(AbstractCard&, AbstractMonster*) {}
    virtual void cardPlayedNotice(AbstractCard&) {}
    virtual void onLeaveDeck() {}
    virtual void onOwnerDamaged() {}
    virtual void onDiscardNoted() {}
    virtual void onDrawn() {}
    virtual void onManualDiscardSelf() {}
    virtual void onExhausted() {}
    virtual void onRetainedInHand() {}
    virtual void onEnergyGainedInHand(int /*amount*/, bool) {}
    virtual void onOptionChosen() {}
    virtual void afterScry() {}
    virtual void addedToHandNotice() {}
    virtual void turnStartNotice() {}
    virtual void endOfTurnInHand() {}
    virtual void endOfTurnEthereal();
    virtual void stanceChangedNotice(AbstractStance&) {}
    virtual void onStanceSwitched() {}
    virtual void resetAndRecompute() {}
    virtual void restoreBaseDescription() {}
    virtual void refreshConditionalGlow() {}

    // ---- identity, upgrades, copies
    bool carriesTag(CardTags tag) const;
    virtual bool isUpgradable() const;
    void showUpgradedValues();
    void raiseBaseDamage(int n);
    void raiseBaseBlock(int n);
    void raiseMagicNumber(int n);
    virtual void markUpgradedName();
    void changeBaseCost(int newCost);
    Ref<AbstractCard> copyWithStats() const;
    Ref<AbstractCard> copySameInstance() const; // the same instance id: piles find the copy again
    std::string idWithUpgradeCount() const;
    int idHashCompute() const; // the 31-multiplier hash of the id's UTF-16 units
    void markLocked();
    void markUnlocked();
    static int priceForRarity(CardRarity rarity);

    // ---- costs
    void changeCostForCombat(int delta);
    void setTurnCost(int cost);
    void adjustCost(int delta);
    void resetValues();
    void resetValuesKeepFlag();
    bool playsForFree() const;

    // ---- playability and values
    virtual bool targetCheck(AbstractMonster* target);
    bool checkEnergy();
    virtual bool checkUsable(AbstractPlayer* player, AbstractMonster* target);
    virtual void computeOutgoingValues();
    virtual void computeValuesAgainst(AbstractMonster* target);
    virtual void computeBlock();

    // ---- description
    void layoutDescription(); // after a change of rawDescription; laid out when first needed
    const std::vector<DescriptionLine>& lines();
    const std::vector<std::string>& tipKeywords();

    // ---- on the screen
    void frameUpdate();
    bool isPointerOver(float scale) const;
    void updateHitboxHover();
    void markHovered();
    void unhoverScaleDown();
    void clearHoverFlags();
    void snapToPileSpot();
    void setAngle(float degrees, bool immediate);
    void setTargetAngle(float degrees) { setAngle(degrees, false); }
    void shrinkTarget();
    void shrinkNow();
    void darken(bool immediate);
    void lighten(bool immediate);
    void startGlow() { isGlowing = true; }
    void stopGlow();
    void flashGold(); // plain
    void flashInColor(const Color& color);
    void flashSuperGold(); // the large one
    void flashSuperInColor(const Color& color);
    void resetRenderState();
    void renderPlain(SpriteBatch& batch);
    void renderCard(SpriteBatch& batch); // with its tips
    void renderShadow(SpriteBatch& batch);
    void renderBodyAndHitbox(SpriteBatch& batch, bool selected);
    void renderSilhouette(SpriteBatch& batch);
    void renderHoverTips(SpriteBatch& batch);
    void renderPreviewFixed(SpriteBatch& batch);
    void renderPreviewBeside(SpriteBatch& batch);
    const engine::AtlasRegion* typeFrameImage() const;

    static void loadCardAtlases();
    static void measureTypeLabels();
    static float CARD_WIDTH();   // 300 x scale
    static float CARD_HEIGHT();  // 420 x scale
    static float HITBOX_WIDTH(); // 0.7 of them
    static float HITBOX_HEIGHT();

    std::string cardId, printedName, name, rawDescription, imagePath;
    InstanceId instanceId{};
    std::string unplayableReason; // why the last check said no

    CardType type;
    CardColor color;
    CardRarity rarity;
    CardTarget target;
    std::vector<CardTags> tags;
    DamageType damageType, damageTypeForTurn;

    int cost, costForTurn; // -1: X, -2: unplayable
    bool isCostModified = false, isCostModifiedForTurn = false, freeToPlayOnce = false;
    int energyOnUse = 0, price = 0;
    bool ignoreEnergyOnUse = false;

    // -1: the card has no such number. The base before modifiers, the other after them.
    int baseDamage = -1, baseBlock = -1, baseMagicNumber = -1;
    int damage = -1, block = -1, magicNumber = -1;
    bool isDamageModified = false, isBlockModified = false, isMagicNumberModified = false;
    bool isMultiDamage = false;
    std::vector<int> multiDamage; // per monster of the room
    int misc = 0;                 // kept across the run and saved

    bool upgraded = false, upgradedCost = false, upgradedDamage = false, upgradedBlock = false,
         upgradedMagicNumber = false;
    int timesUpgraded = 0;

    bool exhaust = false, exhaustOnUseOnce = false, isEthereal = false, isInnate = false, retain = false,
         selfRetain = false;
    bool purgeOnUse = false, returnToHand = false, shuffleBackIntoDrawPile = false;
    bool dontTriggerOnUseCard = false, isInAutoplay = false;
    bool showEvokeValue = false;
    int showEvokeOrbCount = 0;
    bool inBottleFlame = false, inBottleLightning = false, inBottleTornado = false;
    bool isSeen = true, isLocked = false;

    float currentX = 0, currentY = 0, targetX = 0, targetY = 0;
    float drawScale = 0.7f, targetDrawScale = 0.7f, angle = 0, targetAngle = 0;
    Hitbox hitbox{0, 0};
    bool isHovered = false, renderTip = false, fadingOut = false, isGlowing = false, isDarkened = false,
         faceDown = false;
    float hoverDuration = 0, hoverLockTimer = 0, transparency = 1, targetTransparency = 1, glowTimer = 0,
          darkenTimer = 0;
    std::vector<Ref<CardGlowBorder>> glowBorders;
    Ref<CardFlashVfx> flashEffect;
    Color glowColor{0.2f, 0.9f, 1, 0.25f};
    Color tintColor{43 / 255.f, 37 / 255.f, 65 / 255.f, 0};
    Ref<AbstractCard> previewCard; // shown beside this one

    static const Color defaultGlowColor, goldGlowColor;

protected:
    AbstractCard(std::string id, std::string name, std::string imagePath, int cost,
                 std::string rawDescription, CardType type, CardColor color, CardRarity rarity,
                 CardTarget target, DamageType damageType = DamageType::NORMAL);

private:
    struct Layout;
    struct Look;
    std::unique_ptr<Layout> layout; // none until someone asks
    std::unique_ptr<Look> look;     // none until the card is drawn
    mutable int idHashValue = 0;
};

} // namespace quillmarn
