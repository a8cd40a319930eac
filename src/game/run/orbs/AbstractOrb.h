#pragma once
// An orb in the player's ring: it acts each turn (passive) and once more when it leaves (evoke).
// Sources: AbstractOrb.cpp (what all share), Orbs.cpp (what they do), OrbDrawing.cpp.
#include <string>
#include <utility>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "game/base/drawing/BobEffect.h"
#include "game/base/input/Hitbox.h"
#include "game/base/localization/LocalizedStrings.h"

namespace quillmarn {

struct OrbRow {
    const char* id; // finds the texts, too
    int passive, evoke;
    float spin = 0; // degrees per second
    const char *channelSound = nullptr, *evokeSound = nullptr;
    void (*sparkle)(float x, float y) = nullptr; // shown now and then
    float sparkleMin = 0, sparkleMax = 0;        // seconds from one sparkle to the next
    void (*burst)(float x, float y) = nullptr;   // shown when the orb is evoked
    Color flare{}, innerFlare{};                 // colours of the orb's light when it acts
    float firstSparkle = 1;                      // seconds
};

class AbstractOrb : public Shared {
public:
    void init() override { refreshDescription(); }
    template <class Orb> bool is() const { return dynamic_cast<const Orb*>(this) != nullptr; }

    virtual Ref<AbstractOrb> makeCopy() const = 0;
    virtual void reactToEvoke() = 0;
    Ref<AbstractGameEffect> flareEffect();
    virtual void reactToTurnStart() {}
    virtual void reactToTurnEnd() {}
    virtual void recomputeWithFocus(); // the amounts
    void refreshDescription();         // amounts and text

    void playChannelSound() const;
    void playEvokeEffect() const;
    void showEvokeValue() {
        if (!std::exchange(showsEvoke, true)) fontScale = 1.5f;
    }
    void hideEvokeValue() { showsEvoke = false; }

    void moveToSlot(int slot, int slots); // the orb flies there
    void update();
    void updateAnimation();
    virtual void renderOrb(SpriteBatch& batch) = 0;

    static Ref<AbstractOrb> createRandomOrb(bool useRunStream);
    static float shareOf(float seconds); // one orb's share of the time for all; none in fast mode
    static int scaleDamageForLockOn(const AbstractCreature& target, int damage);

    const OrbRow& row;
    const std::string id, name;
    std::string description;
    int evokeAmount, passiveAmount;
    float currentX = 0, currentY = 0, targetX = 0, targetY = 0;
    Hitbox hitbox;

protected:
    explicit AbstractOrb(const OrbRow& row);
    static int focused(int base); // with the player's Focus
    void flare(float seconds);    // queued

    struct Picture {
        float shiftX = 0, shiftY = 0, scaleX = 1, scaleY = 1, angle = 0;
        bool flipX = false;
    };
    void drawPicture(SpriteBatch& batch, const TextureRef& texture, const Picture& how) const;
    void drawAmount(SpriteBatch& batch, int amount, bool isEvoke, float shiftY = 0) const;
    void drawShownAmount(SpriteBatch& batch) const;

    const OrbStrings& strings;
    Color color;
    BobEffect bob;
    float angle, scale = 0.01f, fontScale = 0.7f;
    bool showsEvoke = false;

private:
    float channelTimer = 0.5f; // seconds in which a new orb grows
    float sparkleTimer = row.firstSparkle;
};

} // namespace quillmarn
