/*
 * Holds what orbs have in common, namely their amounts, place in the ring, texts and drawing
 * state, and leaves their effects to the derived classes. The turn hooks do nothing unless
 * overridden, whereas copying, text, evoking, sound and drawing must be supplied.
 */
#pragma once
// An orb in the player's ring: it acts each turn (passive) and once more when it leaves (evoke).
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/core/Types.h"
#include "game/helpers/Hitbox.h"
#include "game/helpers/PowerTip.h"
#include "game/localization/LocalizedStrings.h"

namespace quillmarn {

class BobEffect;

class AbstractOrb : public Shared {
public:
    // Defined out of line, because BobEffect is only declared here and unique_ptr needs the whole
    // type to delete it.
    ~AbstractOrb() override;
    // Kept out of the constructor, where a virtual call would not reach the derived class.
    void init() override { refreshDescription(); }

    virtual Ref<AbstractOrb> makeCopy() const = 0;
    virtual void refreshDescription() = 0; // amounts with Focus, then the text
    virtual void reactToEvoke() = 0;
    virtual void reactToTurnStart() {}
    virtual void reactToTurnEnd() {}
    virtual void playEvokeEffect() {}
    virtual void playChannelSound() = 0;
    virtual void updateAnimation();
    virtual void renderOrb(SpriteBatch& batch) = 0;
    virtual void recomputeWithFocus();

    void update();
    void moveToSlot(int slot, int slots);
    void showEvokeValue();
    void hideEvokeValue() { showsEvoke = false; }

    static Ref<AbstractOrb> createRandomOrb(bool useRunStream);
    static int scaleDamageForLockOn(const AbstractCreature& target, int damage);

    std::string id, name, description;
    int evokeAmount = 0, passiveAmount = 0, baseEvokeAmount = 0, basePassiveAmount = 0;
    std::vector<PowerTip> tips;
    float currentX = 0, currentY = 0, targetX = 0, targetY = 0;
    Hitbox hitbox{0, 0};
    bool showsEvoke = false;

protected:
    explicit AbstractOrb(std::string id);
    virtual void renderValues(SpriteBatch& batch);

    // A reference, so the strings must outlive the orb.
    const OrbStrings& strings;
    Color color, shineColor{1, 1, 1, 0};
    TextureRef image;
    std::unique_ptr<BobEffect> bob;
    float angle = 0, scale = 0, fontScale = 0.7f, channelTimer = 0.5f;
};

} // namespace quillmarn
