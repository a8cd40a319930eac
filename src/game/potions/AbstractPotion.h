/*
 * Describes a potion as a mix of data and a few steps that its concrete class supplies:
 * prepareDescription() fills in potency and texts, applyPotionEffect() carries out the use. init()
 * triggers the first of these once the object is fully built. Position, hitbox, colours and
 * particles live in the same object as the rules. An empty belt place is a potion too, one that
 * refuses use and discard, so full and empty places share one type.
 */
#pragma once
// A single-use item in the belt. A potion class brings its use and its texts.
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/helpers/Hitbox.h"
#include "game/helpers/PowerTip.h"
#include "game/localization/LocalizedStrings.h"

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
// NO_SCHEME is -1 so that the schemes after it count up from POISON at 0.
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

class AbstractPotion : public Shared {
public:
    ~AbstractPotion() override;
    // Kept apart from construction because a virtual call inside the AbstractPotion constructor
    // would not yet reach the subclass's prepareDescription().
    void init() override { prepareDescription(); }

    // ---- what each potion brings
    virtual Ref<AbstractPotion> createCopy() const = 0;
    virtual void applyPotionEffect(AbstractCreature* target) = 0;
    virtual void prepareDescription() {} // potency, description, tips
    virtual int potencyForAscension(int /*ascension*/) const { return 0; }
    virtual bool isUsableNow() const;
    virtual bool canDiscard() const;
    virtual bool reactToPlayerDeath() { return false; } // true: the player lives

    int effectivePotency() const; // with the relics that change it
    int priceForRarity() const;
    void flash();
    void setPosition(float x, float y) { posX = x, posY = y; }
    void moveToBeltSlot(int slot);
    void assignToSlot(int slot);
    void update();
    void render(SpriteBatch& batch); // in the belt
    void renderOutline(SpriteBatch& batch);
    void shopRender(SpriteBatch& batch);
    void labRender(SpriteBatch& batch);
    static void playRandomBottleSound();

    std::string potionId, name, description;
    int slot = -1, potency = 0;
    std::vector<PowerTip> tips;
    // Rarity and size have no default value; both constructors demand them.
    PotionRarity rarity;
    PotionSize size;
    PotionColor colorScheme = PotionColor::NO_SCHEME;
    PotionEffect effect = PotionEffect::NONE;
    bool isObtained = false, isThrown = false, targetRequired = false;

    float posX = 0, posY = 0, scale, angle = 0;
    Hitbox hitbox{0, 0};
    Color liquidColor, hybridColor, spotsColor, labOutlineColor{0, 0, 0, 0.5f}; // alpha 0: no such layer
    std::vector<Ref<AbstractGameEffect>> effects;

protected:
    // This one takes a named colour scheme, while the next takes an effect and the three colours
    // themselves.
    AbstractPotion(std::string id, PotionRarity rarity, PotionSize size, PotionColor colors);
    AbstractPotion(std::string id, PotionRarity rarity, PotionSize size, PotionEffect effect, Color liquid,
                   Color hybrid, Color spots);

    // Being a reference, it needs a record that outlives the potion, and it rules out assigning
    // one potion to another.
    const PotionStrings& strings;

private:
    int flashCount = 0;
    float flashTimer = 0, particleTimer = 0;
};

// An empty place of the belt.
class PotionSlot final : public AbstractPotion {
public:
    explicit PotionSlot(int slot);
    Ref<AbstractPotion> createCopy() const override;
    // Empty on purpose: even a call that skips isUsableNow() changes nothing.
    void applyPotionEffect(AbstractCreature*) override {}
    void prepareDescription() override;
    bool isUsableNow() const override { return false; }
    bool canDiscard() const override { return false; }
};

} // namespace quillmarn
