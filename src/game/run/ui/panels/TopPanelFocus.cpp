// How a controller moves along the top panel, the last stop on its way up from the hand, above the relics.
#include <algorithm>

#include "engine/utils/TimeUtils.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

using Pad = CInputActionSet;

static bool isWithinReach() {
    using enum CurrentScreen;
    const CurrentScreen screen = AbstractDungeon::screen;
    return screen != SETTINGS && screen != INPUT_SETTINGS && screen != FTUE;
}

std::vector<const Hitbox*> TopPanel::sections() const {
    std::vector<const Hitbox*> boxes{&hpHitbox, &goldHitbox};
    if (showsKeys()) boxes.insert(boxes.begin(), &keysHitbox);
    for (const auto& potion : AbstractDungeon::player->potions) boxes.push_back(&potion->hitbox);
    if (AbstractDungeon::floorNum > 0) boxes.push_back(&floorHitbox);
    if (AbstractDungeon::isAscensionMode) boxes.push_back(&ascensionHitbox);
    for (const ModBar::Place& place : mods.places) boxes.push_back(&place.hitbox);
    return boxes;
}

void TopPanel::updateFocus() {
    AbstractPlayer& player = *AbstractDungeon::player;
    const auto leave = [this] {
        selectionMode = false;
        InputHelper::moveCursorAside();
    };
    if (Pad::view.wasJustPressed() && isWithinReach()) {
        Pad::view.clearPress();
        player.viewingRelics = false;
        if (selectionMode) return leave();
        player.handInput->dropFocus();
        selectionMode = true;
        CInputHelper::moveCursorToHitbox(player.potions.empty() ? &goldHitbox
                                                                : &player.potions.front()->hitbox);
    } else if (selectionMode && (Pad::cancel.wasJustPressed() || Pad::pageLeft.wasJustPressed())) {
        Pad::cancel.clearPress();
        leave();
    } else if (selectionMode && !potionPopUp->isInUse()) {
        moveFocus();
    } else if (player.viewingRelics) {
        player.handInput->updateRelicBarFocus();
    }
}

void TopPanel::moveFocus() {
    const std::vector<const Hitbox*> boxes = sections();
    const auto current = std::ranges::find_if(boxes, [](const Hitbox* box) { return box->hovered; });
    const int next =
        int(current - boxes.begin()) + CInputHelper::rightPressed() - CInputHelper::leftPressed();
    if (CInputHelper::downPressed()) {
        selectionMode = false;
        AbstractDungeon::player->viewingRelics = !AbstractDungeon::player->relics.empty();
        CInputHelper::clearUpAndDown();
    } else if (current != boxes.end() && next >= 0 && next < int(boxes.size())) {
        if (boxes[next] != *current) CInputHelper::moveCursorToHitbox(boxes[next]);
    }
}

// Draws the buttons' keys, and around the section in focus a frame of light that breathes.
void TopPanel::drawFocus(SpriteBatch& batch) const {
    const float keysY = onScreenY(1) - scaled(84);
    const auto drawKey = [&](const Button& button, const InputAction& key, const CInputAction& pad) {
        if (!button.isEnabled) return;
        drawKeyCap(batch, CInputHelper::isPlayedWithKeys() ? key.displayName() : pad.displayName(),
                   button.hitbox.cX, keysY, 0.7f);
    };
    drawKey(map, InputActionSet::map, Pad::map);
    drawKey(deck, InputActionSet::masterDeck, Pad::pageLeft);
    if (!CInputHelper::isPlayedWithKeys() || isEscapeFree())
        drawKey(settings, InputActionSet::cancel, Pad::settings);
    if (!isWithinReach()) return;
    // The key that leads a controller to the bar stands beside the potions.
    if (!selectionMode) return drawButtonKey(batch, Pad::view, potionX - scaled(48), keysY + scaled(7), 0.7f);
    const float wave = MathUtils::cosDegLookup(float(engine::TimeUtils::nanoTime() / 2'000'000 % 360));
    batch.setTint({1, 0.9f, 0.4f, 0.6f + wave / 5});
    for (const Hitbox* box : sections()) {
        if (!box->hovered) continue;
        const float width = box->width + scaled(24), height = box->height + scaled(12 + 2 * wave);
        batch.drawTextureRect(Images::POTION_POP_UP_POTION_SELECT_BOX, box->cX - width / 2,
                              box->cY - height / 2, width, height);
    }
}

} // namespace quillmarn
