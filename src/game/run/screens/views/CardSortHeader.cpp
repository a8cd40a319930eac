#include "game/run/screens/views/CardSortHeader.h"

#include "engine/utils/TimeUtils.h"
#include "game/base/core/textOf.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/ui/CardGrid.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

enum Text { RARITY, TYPE, NAME, COST, OBTAINED = 5 };
constexpr float BUTTON_WIDTH = 210, ABOVE_GRID = 50;

void drawSelectBox(SpriteBatch& batch, const Hitbox& box) {
    const float wave = MathUtils::cosDegLookup(float(engine::TimeUtils::nanoTime() / 2'000'000 % 360));
    const float size = 1 + (wave + 1) / 50;
    batch.setTint({1, 0.95f, 0.5f, 0.7f + wave / 5});
    drawStretched(batch, Images::CARDLIBRARY_SELECT_BOX, box.cX, box.cY, size * box.width / 180,
                  scaled(size));
}

// Sorts by the key, and by name among equals; descending turns the whole order round.
SortHeaderButton::Sort byNameWithin(auto key) {
    return [=](CardGroup& group, bool ascending) {
        group.sortByName(ascending);
        std::ranges::stable_sort(group.cards, [=](const auto& a, const auto& b) {
            return ascending ? key(*a) < key(*b) : key(*b) < key(*a);
        });
    };
}

} // namespace

SortHeaderButton::SortHeaderButton(std::string label, Sort sort)
    : Button({.width = BUTTON_WIDTH, .height = 64, .isShown = true, .sounds = HEADER_SOUNDS},
             std::move(label)),
      sort(std::move(sort)) {}

void SortHeaderButton::render(SpriteBatch& batch, bool isActive) const {
    BitmapFont& font = FontHelper::topPanelInfoFont;
    const Color& color = isActive || hitbox.hovered ? Settings::GOLD_COLOR : Settings::CREAM_COLOR;
    FontHelper::drawTextCentered(batch, font, label, x(), y(), color);
    batch.setTint(withAlpha(Color::WHITE, isActive ? 1 : 0.4f));
    drawStretched(batch, Images::FILTER_ARROW,
                  x() + FontHelper::measureTextWidth(font, label) / 2 + scaled(22), y(), Settings::scale,
                  scaled(isAscending ? 1 : -1));
    hitbox.render(batch);
}

void CardSortHeader::addButton(int text, SortHeaderButton::Sort sort) {
    if (text == NAME && Settings::cjkLayout) return; // these scripts have no order that people know
    buttons.emplace_back(LocalizedStrings::getUIStrings("CardLibSortHeader").TEXT[text], std::move(sort));
}

void CardSortHeader::spread(float firstX, float stepX) {
    for (float x = firstX; SortHeaderButton & button : buttons) {
        button.moveTo(onScreenX(0.5f) + scaled(x), 0);
        x += stepX;
    }
}

bool CardSortHeader::update(const CardGrid& grid) {
    barY = grid.top() + scaled(ABOVE_GRID);
    for (SortHeaderButton& button : buttons) button.hitbox.moveY(barY);
    moveFocus(grid);
    for (int i = 0; i < int(buttons.size()); ++i) {
        SortHeaderButton& button = buttons[size_t(i)];
        button.isDisabled = TopPanel::isPointedAt();
        if (!button.update() && !(selectionIndex == i && takePress(Pad::select))) continue;
        button.isAscending = !button.isAscending;
        active = i;
        return true;
    }
    return false;
}

void CardSortHeader::moveFocus(const CardGrid& grid) {
    const bool isFree = !CInputHelper::isPileViewBlocked();
    if (hasFocus() ? isFree && CInputHelper::downPressed()
                   : !(isFree && grid.isFocusInFirstRow() && CInputHelper::upPressed()))
        return dropFocus();
    const int count = int(buttons.size()) + (neighbour != nullptr);
    selectionIndex = stepFocus(selectionIndex, {.count = count, .columns = count});
    if (hasFocus()) pointAt(focused());
}

const Hitbox& CardSortHeader::focused() const {
    return selectionIndex < int(buttons.size()) ? buttons[size_t(selectionIndex)].hitbox : *neighbour;
}

void CardSortHeader::sort(CardGroup& cards) const {
    if (active >= 0) buttons[size_t(active)].sort(cards, buttons[size_t(active)].isAscending);
}

void CardSortHeader::reset() {
    active = -1;
    for (SortHeaderButton& button : buttons) button.isAscending = false;
}

void CardSortHeader::render(SpriteBatch& batch) const {
    for (int i = 0; const SortHeaderButton& button : buttons) button.render(batch, i++ == active);
    if (hasFocus()) drawSelectBox(batch, focused());
}

CardLibSortHeader::CardLibSortHeader() {
    addButton(RARITY, &CardGroup::sortByRarity);
    addButton(TYPE, &CardGroup::sortByType);
    addButton(COST, &CardGroup::sortByCost);
    addButton(NAME, &CardGroup::sortByName);
    spread(-530, 226);
}

void CardLibSortHeader::sortByDefault(CardGroup& cards) {
    cards.sortByName(true);
    cards.sortByRarity(true);
    cards.sortByLockedness(true);
}

MasterDeckSortHeader::MasterDeckSortHeader() {
    addButton(OBTAINED, [](CardGroup& group, bool ascending) {
        if (!ascending) std::ranges::reverse(group.cards);
    });
    addButton(TYPE,
              byNameWithin([](const AbstractCard& card) { return std::string_view(textOf(card.type)); }));
    addButton(COST, byNameWithin([](const AbstractCard& card) { return card.cost; }));
    addButton(NAME, &CardGroup::sortByName);
    spread(-BUTTON_WIDTH * float(buttons.size() - 1) / 2, BUTTON_WIDTH);
    active = 0;
    buttons[0].isAscending = true; // the deck's own order is shown; a press turns it round
}

void drawHeaderBar(SpriteBatch& batch, float y, CardColor color) {
    constexpr Color COLORS[] = {Color(0x8E2A30FF), Color(0x2C6A45FF), Color(0x27599CFF),
                                Color(0x623A9BFF), Color(0x69656AFF), Color(0x2E2336FF)};
    batch.setTint(COLORS[int(color)]);
    drawStretched(batch, Images::CARDLIBRARY_COLOR_TAB_BAR, onScreenX(0.5f), y, Settings::scale,
                  scaled(0.75f));
}

} // namespace quillmarn
