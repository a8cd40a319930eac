#pragma once
// A single-use item in the belt. How to write one stands in PotionOf.h. Sources: AbstractPotion.cpp (texts,
// use, belt), PotionDrawing.cpp.
#include <array>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "game/base/input/Hitbox.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/PowerTip.h"

namespace quillmarn {

enum class PotionRarity : int8_t { PLACEHOLDER, COMMON, UNCOMMON, RARE };
enum class PotionSize : int8_t {
    T,
    S,
    M,
    SPHERE,
    H,
    BOTTLE,
    HEART,
    SNECKO,
    FAIRY,
    GHOST,
    JAR,
    BOLT,
    CARD,
    MOON,
    SPIKY,
    EYE,
    ANVIL
};
enum class PotionColor : int8_t {
    NO_SCHEME = -1,
    POISON,
    BLUE,
    FIRE,
    GREEN,
    EXPLOSIVE,
    WEAK,
    FEAR,
    STRENGTH,
    WHITE,
    FAIRY,
    ANCIENT,
    ELIXIR,
    NONE,
    ENERGY,
    SWIFT,
    FRUIT,
    SNECKO,
    SMOKE,
    STEROID,
    SKILL,
    ATTACK,
    POWER
};
enum class PotionEffect : int8_t { NONE, RAINBOW, OSCILLATE };

struct PotionRow {
    const char* id; // finds the texts, too
    PotionRarity rarity = PotionRarity::COMMON;
    PotionSize size;
    PotionColor colors = PotionColor::NO_SCHEME;
    int potency = 0; // "{n}" in its text, and what its use applies; relics may change it
    bool isThrown = false, targetRequired = false; // targetRequired: at a monster that the player picks
    bool worksByItself = false;                    // the player cannot use it
    bool isForThisTurn = false;                    // of no use once the hand is put away
    std::array<const char*, 3> keywords{};         // explained beside it
    PlayerClass owner = PlayerClass::NONE;         // who finds it; NONE: everybody
    // For potions without a colour scheme in `colors`.
    PotionEffect effect = PotionEffect::NONE;
    Color liquid{}, hybrid{}, spots{}; // alpha 0: no such layer
};

class AbstractPotion : public Shared {
public:
    void init() override { prepareDescription(); }

    // ---- what each potion brings
    virtual Ref<AbstractPotion> createCopy() const = 0;
    virtual void applyPotionEffect(AbstractCreature* target) = 0;
    virtual std::string composeDescription() const; // its text, with the potency filled in
    virtual int potencyForAscension(int /*ascension*/) const { return row.potency; }
    virtual bool isUsableNow() const;

    bool canDiscard() const;
    void prepareDescription();    // sets potency, description and tips; called again when relics change them
    int effectivePotency() const; // with the relics that change it
    int priceForRarity() const;

    // ---- the belt
    bool isPlaceholder() const { return rarity == PotionRarity::PLACEHOLDER; } // an empty place
    void flash() { flashTime = 1; }
    void setPosition(float x, float y) { posX = x, posY = y; }
    void moveToBeltSlot(int slot);
    void assignToSlot(int slot);
    static void playRandomBottleSound();

    // ---- frames and drawing
    void updateHitbox();
    void render(SpriteBatch& batch); // in the belt and as a reward
    void renderOutline(SpriteBatch& batch) { renderOutlineInColor(batch, {0, 0, 0, 0.25f}); }
    void renderLightOutline(SpriteBatch& batch) { renderOutlineInColor(batch, {0, 0, 0, 0.5f}); }
    void renderOutlineInColor(SpriteBatch& batch, const Color& color);
    void renderShiny(SpriteBatch& batch);
    void shopRender(SpriteBatch& batch);
    void labRender(SpriteBatch& batch); // in the compendium
    void updateRarityParticles();

    const PotionRow& row;
    const std::string potionId;
    std::string name, description;
    const PotionRarity rarity;
    const PotionSize size;
    const bool isThrown, targetRequired;
    int slot = -1, potency = 0;
    std::vector<PowerTip> tips;
    bool isObtained = false; // it is in the belt

    float posX = 0, posY = 0, scale, angle = 0;
    Hitbox hitbox;
    Color liquidColor, hybridColor, spotsColor; // alpha 0: no such layer
    Color labOutlineColor;

protected:
    explicit AbstractPotion(const PotionRow& row);

    const PotionStrings& strings;

private:
    void updateFlash();
    void grow();
    void drawBottle(SpriteBatch& batch);
    void drawFlash(SpriteBatch& batch) const;
    void drawLayer(SpriteBatch& batch, const TextureRef& picture, const Color& color, float layerScale) const;

    float flashTime = 0, particleTimer = 0; // seconds left
};

// An empty place of the belt.
class PotionSlot final : public AbstractPotion {
public:
    explicit PotionSlot(int slot);
    Ref<AbstractPotion> createCopy() const override { return make<PotionSlot>(slot); }
    void applyPotionEffect(AbstractCreature*) override {}
    std::string composeDescription() const override { return strings.DESCRIPTIONS[0]; }
    bool isUsableNow() const override { return false; }
};

} // namespace quillmarn
