#include "game/run/map/Legend.h"

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/keyTips.h"
#include "game/run/map/mapLook.h"

namespace quillmarn {

namespace {

using mapLook::SIGNS;

constexpr float LINE = 72, WIDTH = 280;
constexpr int TITLE = 18, NO_RELIC = 19; // texts after the three for each line; the second tells of elites

float middleX() { return onScreenX(1) - scaled(200); }
float middleY() { return onScreenY(0.5f) + scaled(70); }
const Texts& texts() { return LocalizedStrings::getUIStrings("Legend").TEXT; }

} // namespace

Legend::Legend() : items(std::size(SIGNS), {{scaled(WIDTH), scaled(LINE - 2)}}) {
    for (float y = middleY() + scaled(2 * LINE); LegendItem & item : items) {
        item.hitbox.moveCenter(middleX(), y);
        y -= scaled(LINE);
    }
}

void Legend::update() {
    updateControllerFocus();
    for (int i = 0; LegendItem & item : items) {
        item.hitbox.update();
        if (item.hitbox.hovered && InputHelper::justClickedLeft) {
            selected = selected == i ? NO_FOCUS : i;
            if (selected == NO_FOCUS) InputHelper::moveCursorAside();
        }
        ++i;
    }
}

void Legend::updateControllerFocus() {
    using Pad = CInputActionSet;
    const bool toggles = takePress(Pad::proceed, items.front().hitbox); // it may repeat what led to the map
    if (hasFocus() && (toggles || takePress(Pad::cancel) || CInputHelper::leftPressed())) {
        focus = NO_FOCUS;
        InputHelper::moveCursorAside(); // on a map that is only looked at, no room takes the focus
    } else if (hasFocus() || toggles) {
        focus = stepFocus(focus, {.count = int(items.size()), .takesRightStick = false});
    }
    if (hasFocus()) pointAt(items[size_t(focus)].hitbox);
}

int Legend::shownItem() const {
    const auto hovered =
        std::ranges::find_if(items, [](const LegendItem& item) { return item.hitbox.hovered; });
    return hovered == items.end() ? selected : int(hovered - items.begin());
}

bool Legend::isIconHovered(const MapRoomNode& node) const {
    const int shown = shownItem();
    return shown != NO_FOCUS && node.isOfKind(SIGNS[shown].kind);
}

void Legend::render(SpriteBatch& batch, float alpha) const {
    const float x = middleX(), titleY = middleY() + scaled(3 * LINE + 8);
    batch.setTint(withAlpha(Color::WHITE, alpha));
    drawCentered(batch, Images::MAP_LEGEND_2, x, middleY(), scaled(1));
    FontHelper::drawTextCentered(batch, FontHelper::panelNameFont, texts()[TITLE], x, titleY,
                                 withAlpha(Settings::GOLD_COLOR, alpha));
    drawButtonKey(batch, CInputActionSet::proceed, x - scaled(110), titleY);

    const int shown = shownItem();
    for (int i = 0; const mapLook::RoomSign& sign : SIGNS) {
        const float y = items[size_t(i)].hitbox.cY;
        if (i == shown) {
            batch.setTint(withAlpha(mapLook::OPEN, alpha * 0.8f));
            drawCentered(batch, Images::MAP_SELECT_BOX, x, y, scaled(0.9f));
            const bool isElite = sign.kind == RoomKind::ELITE;
            const int text = isElite && AbstractDungeon::chestsAreMimics() ? NO_RELIC : 3 * i + 2;
            std::vector<PowerTip> tips{{texts()[3 * i + 1], texts()[text]}};
            if (isElite && std::ranges::any_of(nodesOnWays(AbstractDungeon::actMap), &MapRoomNode::guardsKey))
                tips.push_back(tipOfBurningElite());
            TipHelper::queuePowerTips(x - scaled(160), middleY() - scaled(330), tips);
        }
        batch.setTint(withAlpha(sign.color, alpha));
        drawCentered(batch, sign.icon, x - scaled(88), y, scaled(i == shown ? 0.85f : 0.7f));
        FontHelper::drawTextLeftMiddle(batch, FontHelper::largeDialogOptionFont, texts()[3 * i],
                                       x - scaled(40), y, withAlpha(Settings::CREAM_COLOR, alpha));
        ++i;
    }
}

} // namespace quillmarn
