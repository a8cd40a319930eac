#include "game/run/screens/end/ZereUnlockScreen.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/stepFocus.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/outlineOf.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/unlock/AbstractUnlock.h"
#include "game/run/vfx/hud/RewardEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr size_t CONES = 30, FOOTER = 3;

const Texts& texts() { return LocalizedStrings::getUIStrings("UnlockScreen").TEXT; }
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
                    .fadeOut = {1},
                    .glows = true}) {}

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

void place(AbstractUnlock& unlock, float x) {
    const float y = onScreenY(0.5f);
    if (AbstractCard* card = unlock.card.get()) {
        card->drawScale = 0.01f;
        card->currentX = card->targetX = x;
        card->currentY = y;
        card->targetY = y - scaled(30);
    } else if (AbstractRelic* relic = unlock.relic.get()) {
        relic->seen = true;
        relic->hitbox = Hitbox(scaled(160), scaled(160));
        relic->hitbox.moveCenter(relic->currentX = x, relic->currentY = y);
    } else {
        unlock.prepareCharacterPreview();
    }
}

Hitbox& hitboxOf(const AbstractUnlock& unlock) {
    return unlock.card ? unlock.card->hitbox : unlock.relic ? unlock.relic->hitbox : unlock.player->hitbox;
}

void drawName(SpriteBatch& batch, const std::string& name, float x, float below) {
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::buttonLabelFont, name, x,
                                        onScreenY(0.5f) - scaled(below), Settings::GOLD_COLOR, 1.2f);
}

void draw(SpriteBatch& batch, const AbstractUnlock& unlock) {
    if (AbstractCard* card = unlock.card.get()) {
        card->renderShadow(batch);
        card->renderPlain(batch);
        card->renderHoverTips(batch);
    } else if (AbstractRelic* relic = unlock.relic.get()) {
        relic->renderInRelicBar(batch, outlineOf(*relic));
        drawName(batch, relic->name, relic->currentX, 150);
    } else {
        unlock.player->drawBody(batch);
        drawName(batch, unlock.player->displayName(), onScreenX(0.5f), 200);
    }
}

} // namespace

void ZereUnlockScreen::open(Unlocks bundle) {
    Dungeon::unlocks = std::move(bundle);
    for (const auto& unlock : Dungeon::unlocks) {
        if (unlock->card) UnlockTracker::unlockCardNow(unlock->key);
        if (!unlock->relic) continue;
        UnlockTracker::forceUnlock(unlock->key);
        UnlockTracker::noteRelicSeen(unlock->key);
    }
    becomeCurrent(CurrentScreen::ZERE_UNLOCK);
    reopen();
}

void ZereUnlockScreen::reopen() {
    hideCancelButton();
    confirmButton.show();
    Services::sound->stopInstance("UNLOCK_SCREEN", soundId);
    soundId = Services::sound->play("UNLOCK_SCREEN");
    focus = NO_FOCUS;
    lightCones.clear();
    while (lightCones.size() < CONES) lightCones.push_back(make<ConeEffect>());
    for (float i = 0; const auto& unlock : Dungeon::unlocks) {
        place(*unlock, onScreenX(0.25f * ++i));
        Dungeon::dynamicBanner->appearWith(texts()[size_t(unlock->type)]);
    }
}

void ZereUnlockScreen::onClose() {
    onRoomLeft();
    RunScreen::onClose();
}

void ZereUnlockScreen::onRoomLeft() {
    if (soundId) Services::sound->stopInstance("UNLOCK_SCREEN", std::exchange(soundId, 0));
    lightCones.clear();
    Dungeon::unlocks.clear();
}

void ZereUnlockScreen::update() {
    updateLights();
    const int count = int(Dungeon::unlocks.size());
    focus = stepFocus(focus, {.count = count, .columns = count});
    if (focus != NO_FOCUS) pointAt(hitboxOf(*Dungeon::unlocks[size_t(focus)]));
    for (const auto& unlock : Dungeon::unlocks) {
        if (unlock->relic) unlock->relic->hitbox.update();
        if (!unlock->card) continue;
        unlock->card->frameUpdate();
        unlock->card->updateHitboxHover();
        unlock->card->targetDrawScale = 1;
    }
    confirmButton.update();
}

void ZereUnlockScreen::updateLights() {
    updateEffects(lightCones);
    if (lightCones.size() < CONES) lightCones.push_back(make<ConeEffect>());
    if ((shineTimer -= frameTime()) > 0) return;
    shineTimer = 0.2f;
    showTopEffect(make<RoomShineEffect>());
    showTopEffect(make<RoomShineEffect>());
    showTopEffect(make<RoomShineEffect2>());
}

void ZereUnlockScreen::render(SpriteBatch& batch) {
    coverScreen(batch, {0.05f, 0.15f, 0.18f, 1});
    renderEffects(batch, lightCones, false);
    for (const auto& unlock : Dungeon::unlocks) draw(batch, *unlock);
    if (!Dungeon::unlocks.empty() && !Dungeon::unlocks.front()->player) {
        const float x = onScreenX(0.5f), y = onScreenY(0.5f) - scaled(315);
        batch.setTint(Settings::HALF_BLACK_COLOR);
        drawStretched(batch, Images::UNLOCK_BLUR, x, y, scaled(1.2f), scaled(0.5f));
        FontHelper::drawTextCentered(batch, FontHelper::charDescFont, texts()[FOOTER], x, y,
                                     Settings::CREAM_COLOR);
    }
    confirmButton.render(batch);
}

} // namespace quillmarn
