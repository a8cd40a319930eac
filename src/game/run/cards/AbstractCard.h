#pragma once
// A card: what it is, what it costs, its numbers before and after modifiers, its way across the screen, and
// the hooks the game calls. How to write one stands in CardOf.h.
//
// Cards are light: texts are laid out and pictures looked up when a card is first seen.
// Sources: AbstractCard.cpp (upgrades, copies, costs), CardValues.cpp (playability, damage, block),
// CardDescription.cpp (layout of the text), CardMotion.cpp, CardDrawing.cpp.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "game/base/input/Hitbox.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/cards/CardRow.h"

namespace quillmarn {

struct CardTipSpot;

using InstanceId = uint64_t; // of one card and of its copies in a fight

// A piece of a description between two blanks, with the punctuation behind it.
struct DescriptionWord {
    enum Kind : int8_t { TEXT, KEYWORD, NUMBER, ICON } kind;
    std::string text; // for a NUMBER: "D", "B" or "M"; its value is read when it is drawn
    std::string punctuation;
};
using DescriptionLine = std::vector<DescriptionWord>;

// Light around a card; the card updates and draws it.
struct CardGlowBorder {
    Color color;
    float timeLeft = 1.2f;
};
struct CardFlashVfx {
    Color color;
    bool isLarge;
    float timeLeft = 0.5f;
};

class AbstractCard : public Shared {
public:
    // ---- what each card brings
    virtual Ref<AbstractCard> freshCopy() const = 0;
    virtual void playEffect(AbstractPlayer* player, AbstractMonster* target) = 0;
    virtual void applyUpgrade(); // takes the upgraded numbers of its row, once
    virtual const std::string& typeLabel() const;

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
    virtual void endOfTurnEthereal(); // exhausts an ethereal card
    virtual void stanceChangedNotice(AbstractStance&) {}
    virtual void onStanceSwitched() {}
    virtual void resetAndRecompute() {}
    virtual void restoreBaseDescription() {}
    virtual void refreshConditionalGlow() {}
    virtual void onMiscChanged() {} // `misc` has grown, or comes out of a save

    // ---- upgrades, copies
    bool carriesTag(CardTags tag) const { return row.tags.holds(tag); }
    bool needsTarget() const { return target == CardTarget::ENEMY || target == CardTarget::SELF_AND_ENEMY; }
    bool canLeaveDeck() const; // a few curses never do
    virtual bool isUpgradable() const;
    void showUpgradedValues(bool isInHand = false); // in the hand: with all that the fight adds
    void raiseBaseDamage(int n);
    void raiseBaseBlock(int n);
    void raiseMagicNumber(int n);
    void markUpgradedName();
    void changeBaseCost(int newCost);
    virtual Ref<AbstractCard> copyWithStats() const;
    Ref<AbstractCard> copySameInstance() const;                   // with the same instance id
    std::string idWithUpgradeCount() const;                       // "Bash+1"
    const std::string& printedName() const { return texts.NAME; } // without the marks of upgrades
    int compareById(const AbstractCard& other) const;             // below 0: this one comes first
    std::string gameDataRow();                                    // all about the card, separated by tabs
    void markLocked();
    void markUnlocked();
    static int priceForRarity(CardRarity rarity);

    // ---- costs. Those of X cards and of unplayable cards never change.
    void changeCostForCombat(int delta);
    void setTurnCost(int newCost);
    void adjustCost(int delta);
    void resetValues();
    bool playsForFree() const;

    // ---- playability and values
    // Whether the card waits to be played, and so is out of reach in the hand. While the player is asked for
    // cards of the hand, none waits.
    bool waitsAside() const;
    virtual bool targetCheck(AbstractMonster* target);
    virtual bool checkEnergy();
    virtual bool checkUsable(AbstractPlayer* player, AbstractMonster* target);
    virtual void computeOutgoingValues();
    virtual void computeValuesAgainst(AbstractMonster* target);
    virtual void computeBlock();
    // `damage` becomes what this monster would take, even if the card hits all.
    void showValuesAgainst(AbstractMonster& target);

    // ---- description
    void describe(std::string_view text);                  // the card has this text from now on
    void layoutDescription() { descriptionLines.clear(); } // lines are laid out anew when next asked for
    const std::vector<DescriptionLine>& lines();
    const std::vector<std::string>& tipKeywords();

    // ---- on the screen. Whoever called `takeUp` last controls the card; whoever held it before lets go.
    using Hold = int;
    Hold takeUp();
    bool isHeldBy(Hold hold) const { return hold == lastHold; }
    void resetRenderState(); // calls `takeUp`, and undoes fading and darkening
    void frameUpdate();
    bool isPointerOver(float scale) const;
    void updateHitboxHover();
    void followHover(); // takes over the hitbox's hover state
    void markHovered();
    void unhoverScaleDown();
    void clearHoverFlags();
    void snapToPileSpot();
    void setAngle(float degrees, bool immediate);
    void setTargetAngle(float degrees) { targetAngle = degrees; }
    void shrinkTarget() { targetDrawScale = PILE_SCALE; }
    void shrinkNow() { drawScale = targetDrawScale = PILE_SCALE; }
    void darken(bool immediate) { setDarkened(true, immediate); }
    void lighten(bool immediate) { setDarkened(false, immediate); }
    void startGlow() { isGlowing = true; }
    void stopGlow();
    void flashGold() { flashInColor(FLASH_COLOR); }
    void flashInColor(const Color& color) { flashEffect = {color, false}; }
    void flashSuperGold() { flashSuperInColor(FLASH_COLOR); }
    void flashSuperInColor(const Color& color) { flashEffect = {color, true}; }
    void enlargeAt(float x, float y); // for good: twice the size, with finer pictures and letters
    void renderPlain(SpriteBatch& batch) { renderBodyAndHitbox(batch, false); }
    void renderCard(SpriteBatch& batch); // upgraded, while the player wants to see upgrades
    void renderShadow(SpriteBatch& batch);
    void renderBodyAndHitbox(SpriteBatch& batch, bool selected);
    void renderSilhouette(SpriteBatch& batch);                                   // in place of a hidden card
    void renderHoverTips(SpriteBatch& batch, const CardTipSpot* spot = nullptr); // no spot: beside the card
    // The tips stand beside the row of cards in mid-screen, where they cover none, if there is room.
    void renderTipsBesideRow(SpriteBatch& batch, float rowWidth);
    void renderPreviewFixed(SpriteBatch& batch);
    void renderPreviewBeside(SpriteBatch& batch, float x); // 0: next to this card
    bool hasPreviewOnTheRight() const;
    const engine::AtlasRegion* typeFrameImage() const; // the outline of its type, filled
    std::string imagePath() const;                     // of the portrait: "red/attack/body_slam"

    static void loadCardAtlases();
    static float CARD_WIDTH();   // 300 x scale
    static float CARD_HEIGHT();  // 420 x scale
    static float HITBOX_WIDTH(); // 0.7 x CARD_WIDTH()
    static float HITBOX_HEIGHT();

    const CardRow& row;
    const std::string cardId;
    std::string name, rawDescription;
    InstanceId instanceId;
    std::string unplayableReason; // why the last check said no; may be empty

    const CardType type;
    const CardColor color;
    const CardRarity rarity;
    CardTarget target;
    DamageType damageType = DamageType::NORMAL, damageTypeForTurn = DamageType::NORMAL;

    int cost, costForTurn; // or CardRow::X, CardRow::UNPLAYABLE
    bool isCostModified = false, isCostModifiedForTurn = false, freeToPlayOnce = false;
    int energyOnUse = 0, price = 0;
    bool ignoreEnergyOnUse = false;

    // The numbers before modifiers; `damage`, `block` and `magicNumber` are those after them. -1: the card
    // has no such number.
    int baseDamage, baseBlock, baseMagicNumber;
    int damage, block, magicNumber;
    bool isDamageModified = false, isBlockModified = false, isMagicNumberModified = false;
    bool isMultiDamage;
    std::vector<int> multiDamage; // per monster of the room
    int misc;                     // kept across the run and saved

    bool upgraded = false, upgradedCost = false, upgradedDamage = false, upgradedBlock = false,
         upgradedMagicNumber = false;
    int timesUpgraded = 0;

    bool exhaust, exhaustOnUseOnce = false, isEthereal, isInnate, retain = false, selfRetain;
    bool purgeOnUse = false, returnToHand = false, shuffleBackIntoDrawPile = false;
    bool dontTriggerOnUseCard = false, isInAutoplay = false;
    bool isBeingPutAway = false; // on its way to a pile, still with the numbers and words it had in the hand
    bool showEvokeValue;         // orbs show their evoke value while the card is held over the drop zone
    // How many orbs the card may channel. The orbs that would make room for them show their evoke value; with
    // 0, all orbs do.
    int showEvokeOrbCount;
    bool inBottleFlame = false, inBottleLightning = false, inBottleTornado = false;
    bool isBottled() const { return inBottleFlame || inBottleLightning || inBottleTornado; }
    bool isSeen = true, isLocked = false;

    float currentX = 0, currentY = 0, targetX = 0, targetY = 0;
    float drawScale = 0.7f, targetDrawScale = 0.7f, angle = 0, targetAngle = 0;
    Hitbox hitbox;
    bool isHovered = false, renderTip = false, fadingOut = false, isGlowing = false, isDarkened = false,
         faceDown = false;
    float hoverDuration = 0, hoverLockTimer = 0, transparency = 1, targetTransparency = 1, glowTimer = 0,
          darkness = 0;
    std::vector<CardGlowBorder> glowBorders;
    std::optional<CardFlashVfx> flashEffect;
    Color glowColor = defaultGlowColor;

    static constexpr Color defaultGlowColor{0.2f, 0.9f, 1, 0.25f}, goldGlowColor = Color::GOLD;
    static inline bool showUpgrades = false; // grids and tips show seen cards upgraded

protected:
    AbstractCard(const CardRow& row, CardColor color, CardType type);

    const CardStrings& texts;

private:
    static constexpr float PILE_SCALE = 0.12f;
    static constexpr Color FLASH_COLOR{1, 0.8f, 0.2f, 1};

    int damageAgainst(const AbstractMonster* monster);

    void layOut();
    std::pair<int, const Color*> shownNumber(char letter) const;
    void drawDescription(SpriteBatch& batch);
    void drawLine(SpriteBatch& batch, engine::BitmapFont& font, const DescriptionLine& line, float top);

    void setDarkened(bool dark, bool immediate);
    AbstractCard& asShown();
    void placeAt(float x, float y, float scale);
    void renderPreview(SpriteBatch& batch, float x, float y, float scale);
    void drawPart(SpriteBatch& batch, const engine::AtlasRegion* region, const Color& tint, float scaleX = 1,
                  float scaleY = 1, float x = 0, float y = 0) const;
    void drawPiece(SpriteBatch& batch, const engine::AtlasRegion* region, float stretch = 1, float x = 0,
                   float y = 0) const;
    void drawLight(SpriteBatch& batch);
    void drawBody(SpriteBatch& batch, bool selected);
    void drawPortrait(SpriteBatch& batch);
    void drawTitle(SpriteBatch& batch);
    void drawCost(SpriteBatch& batch);

    Hold lastHold = 0;
    std::vector<DescriptionLine> descriptionLines; // empty: not laid out yet
    float descriptionScale = 1;                    // less than 1 for a text too large for its field
    std::vector<std::string> keywords;
    const engine::AtlasRegion* portrait = nullptr;
    bool isLarge = false;
    TextureRef largePortrait;
    Ref<AbstractCard> upgradePreview;
};

} // namespace quillmarn
