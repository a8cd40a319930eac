#include "game/run/ui/panels/ModBar.h"

#include <algorithm>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/drawCentered.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/daily/ModHelper.h"

namespace quillmarn {

namespace {

constexpr float LARGE = 54, SMALL = 36, LABEL_GAP = 14; // LARGE, SMALL: the side of a place

enum Text { LABEL, COUNT, MORE };
const std::string& word(Text text) { return LocalizedStrings::getUIStrings("ModBar").TEXT[text]; }

} // namespace

void ModBar::layOut(float left, float right, float y) {
    const std::vector<std::string>& ids = ModHelper::activeModIds();
    places.clear();
    if (ids.empty()) return;
    const float spare = right - left - scaled(LARGE) * float(ids.size());
    const float label =
        FontHelper::measureTextWidth(FontHelper::tipBodyFont, word(LABEL)) + scaled(LABEL_GAP);
    hasLabel = spare >= label;
    if (hasLabel) left += label;

    const int rows = spare >= 0 ? 1 : 2;
    const float side = scaled(rows == 1 ? LARGE : SMALL), top = y + side * float(rows) / 2;
    const int most = rows == 1 ? int(ids.size()) : rows * std::max(int((right - left) / side), 1);
    for (const std::string& id : ids) {
        if (const int i = int(places.size()); i < most)
            places.push_back(
                {{}, Hitbox(left + side * float(i / rows), top - side * float(i % rows + 1), side, side)});
        places.back().ids.push_back(id);
    }
}

void ModBar::update() {
    for (Place& place : places) place.hitbox.update();
}

void ModBar::queueTip(float x, float y) const {
    const auto place = std::ranges::find_if(places, [](const Place& each) { return each.hitbox.hovered; });
    if (place == places.end()) return;
    if (place->ids.size() == 1) {
        const RunModStrings& rule = LocalizedStrings::getRunModStrings(place->ids.front());
        return TipHelper::renderGenericTip(x, y, rule.NAME, rule.DESCRIPTION);
    }
    std::string names;
    for (const std::string& id : place->ids)
        names += (names.empty() ? "" : " NL ") + LocalizedStrings::getRunModStrings(id).NAME;
    TipHelper::renderGenericTip(x, y, word(MORE), names);
}

void ModBar::render(SpriteBatch& batch) {
    if (places.empty()) return;
    if (const Hitbox& first = places.front().hitbox; hasLabel)
        FontHelper::drawTextRightMiddle(batch, FontHelper::tipBodyFont, word(LABEL),
                                        first.x - scaled(LABEL_GAP), first.cY, Settings::GOLD_COLOR);
    for (auto& [ids, box, icon] : places) {
        if (ids.size() > 1) {
            FontHelper::drawTextCentered(batch, FontHelper::tipBodyFont,
                                         fillIn(word(COUNT), {{"n", int(ids.size())}}), box.cX, box.cY,
                                         box.hovered ? Settings::CREAM_COLOR : Settings::GOLD_COLOR);
        } else {
            if (!icon) icon = ModHelper::modById(ids.front())->loadImage();
            batch.setTint(Color::WHITE);
            drawCentered(batch, icon, box.cX, box.cY, box.width / LARGE * (box.hovered ? 1.3f : 1));
        }
        box.render(batch);
    }
}

} // namespace quillmarn
