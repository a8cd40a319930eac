#pragma once
// A burden that lasts the whole run. Blights are told of events after the relics.
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/helpers/Hitbox.h"
#include "game/helpers/PowerTip.h"
#include "game/localization/LocalizedStrings.h"

namespace quillmarn {

class FloatyEffect;

class AbstractBlight : public Shared {
public:
    ~AbstractBlight() override;
    void init() override;

    virtual void composeDescription() {}
    virtual void composeOwnerDescription(PlayerClass) {}

    virtual void reactToAcquired() {}
    virtual void reactToDuplicateObtained() {} // told to the copy already held
    virtual void reactToCombatStart() {}
    virtual void reactToCombatWon() {}
    virtual void reactToTurnStart() {}
    virtual void reactToPlayerTurnEnd() {}
    virtual void reactToBossDefeated() {}
    virtual void reactToEnemyCreated(AbstractMonster&) {}
    virtual void reactToCardPlayedCount(AbstractCard&, AbstractMonster* /*target*/) {}
    virtual bool allowsCardPlay(AbstractCard&) { return true; }
    virtual float effectMultiplier() const { return 0; }
    virtual void raiseMultiplier() {}
    virtual void assignCounter(int value) { counter = value; }
    void setIncrements(int value) { increments = value; }

    void startGlow() { flashTimer = 2; }
    void appearAt(float x, float y);
    void obtain();
    void addToBlightBar();
    void placeInBlightBarAt(AbstractPlayer& player, int index, bool callHook);
    void update();
    void renderInTopPanel(SpriteBatch& batch);
    void render(SpriteBatch& batch);
    void renderTip();

    std::string blightId, name, description;
    bool unique;
    int increments = 0, counter = -1;
    bool arrived = false, floating = false, obtained = false, seen = false;
    std::vector<PowerTip> tips;

    TextureRef image, outlineImage;
    Hitbox hitbox{0, 0};
    float currentX = 0, currentY = 0, targetX = 0, targetY = 0, scale, rotation = 0, flashTimer = 0,
          sparkleTimer = 0;
    Color flashColor{1, 1, 1, 0}, outlineGlowColor{1, 0.9f, 0.4f, 0};
    std::unique_ptr<FloatyEffect> floatOffset;

protected:
    AbstractBlight(std::string id, const std::string& imageFile, bool unique);

    const BlightStrings& strings;
};

} // namespace quillmarn
