/*
 * Lays out square buttons side by side, remembers the index of the chosen one and draws them all.
 * update() moves the hitboxes and takes the click, while render() reads its positions from those
 * hitboxes, so update() has to run first. Rendering looks up buttons[chosen] and the front button,
 * so the row must hold at least one.
 */
#include "game/menus/stats/FilterRow.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/stats/page.h"

namespace quillmarn {

FilterRow::FilterRow(std::vector<FilterButton> options) : buttons(std::move(options)) {
    for (FilterButton& button : buttons) button.hitbox.resize(scaled(STEP), scaled(STEP));
}

std::vector<FilterButton> FilterRow::climbers() {
    std::vector<FilterButton> options;
    for (const PlayerClass climber : ALL_CLIMBERS)
        options.push_back({page::faceOf(climber), page::nameOfClimber(climber)});
    return options;
}

bool FilterRow::update(float left, float y) {
    const int before = chosen;
    // Each button is centred half a step into its own square: with STEP 96 the first lies 48 from
    // `left` and the second 144, before scaling.
    for (int i = 0; FilterButton & button : buttons) {
        button.hitbox.moveCenter(left + scaled(STEP * (float(i) + 0.5f)), y);
        if (updateFocusedButton(button.hitbox)) chosen = i;
        ++i;
    }
    // A click on the button already chosen gives false.
    return chosen != before;
}

void FilterRow::render(SpriteBatch& batch) const {
    const FilterButton* named = &buttons[size_t(chosen)];
    page::drawIcon(batch, Images::LEADERBOARDS_GLOW, named->hitbox.cX, named->hitbox.cY, 1.1f,
                   Settings::GOLD_COLOR);
    for (const FilterButton& button : buttons) {
        const Hitbox& box = button.hitbox;
        const bool isChosen = &button == &buttons[size_t(chosen)], isLit = isChosen || box.hovered;
        if (box.hovered && !isChosen) page::drawBand(batch, box.x, box.cY, box.width, box.height, true);
        page::drawIcon(batch, button.icon, box.cX, box.cY, box.hovered ? 0.76f : 0.68f,
                       isLit ? Color::WHITE : Color::GRAY);
        drawFocusCorners(batch, box);
        // Hovering only lends its name to the label, in the faint colour; `chosen` stays as it is.
        if (box.hovered) named = &button;
        box.render(batch);
    }
    const Hitbox& first = buttons.front().hitbox;
    FontHelper::drawTextLeftMiddle(batch, FontHelper::smallDialogOptionFont, named->label,
                                   first.x + scaled(8), first.y - scaled(22),
                                   named == &buttons[size_t(chosen)] ? Settings::GOLD_COLOR : page::FAINT);
}

void FilterRow::addBoxesTo(std::vector<const Hitbox*>& boxes) const {
    // The pointers lead into `buttons`, so they are good only while that vector lives and is not
    // resized.
    for (const FilterButton& button : buttons) boxes.push_back(&button.hitbox);
}

} // namespace quillmarn
