#include "game/run/screens/end/ZereUnlockScreen.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/drawCentered.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/stepFocusAmong.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/unlock/AbstractUnlock.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

// The cards and relics, among which the focus moves.
static std::vector<const Hitbox*> itemBoxes() {
    std::vector<const Hitbox*> boxes;
    for (const auto& unlock : Dungeon::unlocks) {
        if (unlock->card) boxes.push_back(&unlock->card->hitbox);
        if (unlock->relic) boxes.push_back(&unlock->relic->hitbox);
    }
    return boxes;
}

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
    UnlockScreen::reopen();
    focus = NO_FOCUS;
    for (float i = 0; const auto& unlock : Dungeon::unlocks) present(*unlock, onScreenX(0.25f * ++i));
}

void ZereUnlockScreen::onRoomLeft() {
    UnlockScreen::onRoomLeft();
    Dungeon::unlocks.clear();
}

void ZereUnlockScreen::update() {
    updateLights();
    focus = stepFocusAmong(focus, itemBoxes());
    for (const auto& unlock : Dungeon::unlocks) {
        if (unlock->relic) unlock->relic->hitbox.update();
        if (!unlock->card) continue;
        unlock->card->frameUpdate();
        unlock->card->updateHitboxHover();
        unlock->card->targetDrawScale = 1;
    }
    confirmButton.update();
}

void ZereUnlockScreen::render(SpriteBatch& batch) {
    renderLights(batch);
    for (const auto& unlock : Dungeon::unlocks) renderUnlock(batch, *unlock);
    if (!itemBoxes().empty()) {
        const float x = onScreenX(0.5f), y = onScreenY(0.5f) - scaled(315);
        batch.setTint(Settings::HALF_BLACK_COLOR);
        drawStretched(batch, Images::UNLOCK_BLUR, x, y, scaled(1.2f), scaled(0.5f));
        FontHelper::drawTextCentered(batch, FontHelper::charDescFont, word(FOOTER), x, y,
                                     Settings::CREAM_COLOR);
    }
    confirmButton.render(batch);
}

} // namespace quillmarn
