#include "game/run/screens/end/UnlockScreen.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/outlineOf.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/unlock/AbstractUnlock.h"
#include "game/run/vfx/hud/EndEffects.h"
#include "game/run/vfx/hud/RewardEffects.h"

namespace quillmarn {

namespace {

constexpr size_t CONES = 30;

Color starlight() { return {1, 1, between(0.6f, 0.9f), between(0.5f, 1)}; }

// Light from the middle of the screen, which turns slowly.
struct ConeEffect final : Particle {
    ConeEffect()
        : Particle({.image = MathUtils::randomIntBetween(1, 6) == 1 ? Images::CONE_9
                                                                    : anyOf({Images::CONE_7, Images::CONE_8}),
                    .life = between(2, 5),
                    .x = onScreenX(0.5f),
                    .y = onScreenY(0.5f),
                    .rotation = between(0, 360),
                    .spin = around(20),
                    .size = 1.1f,
                    .color = {1, between(0.7f, 0.8f), 0.2f, 1 / 3.f},
                    .fadeIn = {1, fades},
                    .fadeOut = {1}}) {}

    void draw(SpriteBatch& batch) override {
        const engine::AtlasRegion* const cone = now.image.region;
        if (!cone) return;
        const float reach = scale * float(cone->packedWidth) / 2;
        drawCentered(batch, cone, now.x + reach * MathUtils::cosDegLookup(rotation),
                     now.y + reach * MathUtils::sinDegLookup(rotation), scale, rotation);
    }
};

struct RoomShineEffect final : Particle {
    RoomShineEffect()
        : Particle({.image = Images::SHINE_1,
                    .life = between(2, 3),
                    .x = onScreenX(between(0.03f, 0.97f)),
                    .y = onScreenY(between(0.1f, 0.85f)),
                    .speedY = scaled(between(10, 50)),
                    .drag = 10,
                    .size = between(0.5f, 1.5f),
                    .flicker = 0.25f,
                    .color = starlight(),
                    .alpha = SparkleEffect::goesOut,
                    .glows = true}) {}
};

struct RoomShineEffect2 final : SparkleEffect {
    RoomShineEffect2()
        : SparkleEffect(onScreenX(between(0.03f, 0.97f)), onScreenY(between(0, 0.9f)), between(1, 3),
                        between(1, 1.5f), starlight()) {}
};

} // namespace

void UnlockScreen::reopen() {
    hideCancelButton();
    std::erase_if(AbstractDungeon::topLevelEffects,
                  [](const auto& effect) { return dynamic_cast<AnnouncementEffect*>(effect.get()); });
    confirmButton.show();
    Services::sound->stopInstance("UNLOCK_SCREEN", soundId);
    soundId = Services::sound->play("UNLOCK_SCREEN");
    lightCones.clear();
    while (lightCones.size() < CONES) lightCones.push_back(make<ConeEffect>());
}

void UnlockScreen::onClose() {
    onRoomLeft();
    RunScreen::onClose();
}

void UnlockScreen::onRoomLeft() {
    if (soundId) Services::sound->stopInstance("UNLOCK_SCREEN", std::exchange(soundId, 0));
    lightCones.clear();
    shines.clear();
}

// ---- the light

void UnlockScreen::updateLights() {
    updateEffects(lightCones);
    updateEffects(shines);
    if (lightCones.size() < CONES) lightCones.push_back(make<ConeEffect>());
    if ((shineTimer -= frameTime()) > 0) return;
    shineTimer = 0.2f;
    shines.insert(shines.end(), {make<RoomShineEffect>(), make<RoomShineEffect>(), make<RoomShineEffect2>()});
}

void UnlockScreen::renderLights(SpriteBatch& batch) {
    coverScreen(batch, {0.05f, 0.15f, 0.18f, 1});
    renderEffects(batch, lightCones, false);
    renderEffects(batch, shines, false); // behind what there is to read
}

// ---- what stands in it

const std::string& UnlockScreen::word(Text text) {
    return LocalizedStrings::getUIStrings("UnlockScreen").TEXT[text];
}

void UnlockScreen::present(AbstractUnlock& unlock, float x) {
    const float y = onScreenY(0.5f);
    const auto announce = [y](Text text) {
        AbstractDungeon::dynamicBanner->appearAt(word(text), y + scaled(text == CLIMBER ? 400 : 300));
    };
    if (AbstractCard* card = unlock.card.get()) {
        card->drawScale = 0.01f;
        card->currentX = card->targetX = x;
        card->currentY = y;
        card->targetY = y - scaled(30);
        announce(CARDS);
    } else if (AbstractRelic* relic = unlock.relic.get()) {
        relic->seen = true;
        relic->hitbox = Hitbox(scaled(160), scaled(160));
        relic->hitbox.moveCenter(relic->currentX = x, relic->currentY = y);
        announce(RELICS);
    } else if (unlock.player) {
        unlock.prepareCharacterPreview();
        announce(CLIMBER);
    }
}

void UnlockScreen::renderUnlock(SpriteBatch& batch, const AbstractUnlock& unlock) {
    unlock.onShownInUnlockScreen(batch);
    if (AbstractCard* card = unlock.card.get()) {
        card->renderPlain(batch);
        card->renderHoverTips(batch);
    } else if (unlock.relic) {
        unlock.relic->renderInRelicBar(batch, outlineOf(*unlock.relic));
    } else if (unlock.player) {
        unlock.player->drawBody(batch);
    }
}

} // namespace quillmarn
