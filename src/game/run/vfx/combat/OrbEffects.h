#pragma once
// What orbs give off at a point: a little while they hang there, much when they are evoked.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

void sparkleDark(float x, float y);
void sparkleFrost(float x, float y);
void sparkleLightning(float x, float y);
void sparklePlasma(float x, float y);

void burstDark(float x, float y);
void burstFrost(float x, float y);
void burstLightning(float x, float y);
void burstPlasma(float x, float y);

// Light around an orb that acts. It follows the orb.
class OrbFlareEffect final : public AbstractGameEffect {
public:
    OrbFlareEffect(Ref<AbstractOrb> orb, const Color& outer, const Color& inner);
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const Ref<AbstractOrb> orb;
    Color innerColor;
    float scaleY = 0;
};

} // namespace quillmarn
