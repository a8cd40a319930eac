#include "game/menus/compendium/ItemViewScreens.h"

#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/GameCursor.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/relics/outlineOf.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr int COLUMNS = 10;
constexpr float SPACING = 88, TITLE_HEIGHT = 130;

int rowsOf(int items) { return (items + COLUMNS - 1) / COLUMNS; }
float columnX(float column) { return onScreenX(0.5f) + scaled(SPACING * (column - (COLUMNS - 1) / 2.0f)); }

} // namespace

ItemViewScreen::ItemViewScreen(const char* textsId)
    : MenuScreen(LocalizedStrings::getUIStrings(textsId).TEXT[0]), textsId(textsId),
      scroller({.from = onScreenY(1) - scaled(40), .to = scaled(80)}, ScrollBar()) {}

void ItemViewScreen::open() {
    MenuScreen::open();
    focus = {0, NO_FOCUS};
    scroller.jumpTo(scaled(-300)); // from there the list slides into place
}

float ItemViewScreen::topOf(int shelf) const {
    float top = 0;
    for (int above = 0; above < shelf; ++above)
        top += TITLE_HEIGHT + SPACING * float(rowsOf(shelfSizes[size_t(above)]));
    return scaled(top);
}

float ItemViewScreen::depthOf(Place place) const {
    return topOf(place.shelf) + scaled(TITLE_HEIGHT + SPACING * (float(place.index / COLUMNS) + 0.5f));
}

void ItemViewScreen::update() {
    if (updateCancelButton()) return;
    moveFocus();
    scroller.update(topOf(int(shelfSizes.size())));
    for (Place place{0, 0}; place.shelf < int(shelfSizes.size()); ++place.shelf) {
        for (place.index = 0; place.index < shelfSizes[size_t(place.shelf)]; ++place.index) {
            Hitbox& box =
                moveItem(place, columnX(float(place.index % COLUMNS)), scroller.onScreen(depthOf(place)));
            if (place.shelf == focus.shelf && place.index == focus.index) pointAt(box);
            box.update();
            if (box.hovered) updateHovered(place, scroller.isTap() || takePress(Pad::select));
        }
    }
}

// Left and right go round a shelf; up and down go on to the next one.
void ItemViewScreen::moveFocus() {
    auto& [shelf, index] = focus;
    const int count = shelfSizes[size_t(shelf)], down = stepDown();
    const int row = index / COLUMNS + down, nextShelf = shelf + down;
    if (index == NO_FOCUS || down == 0) {
        index = stepFocus(index, {.count = count, .columns = count});
    } else if (row >= 0 && row < rowsOf(count)) {
        index = std::min(index + down * COLUMNS, count - 1);
    } else if (nextShelf >= 0 && nextShelf < int(shelfSizes.size())) {
        shelf = nextShelf;
        const int last = shelfSizes[size_t(shelf)] - 1;
        index = down > 0 ? std::min(index % COLUMNS, last) : last;
    }
    if (index != NO_FOCUS) scroller.reveal(depthOf(focus) - scaled(250), depthOf(focus) + scaled(250));
}

void ItemViewScreen::render(SpriteBatch& batch) {
    const Texts& texts = LocalizedStrings::getUIStrings(textsId).TEXT;
    const float left = columnX(-0.5f);
    for (Place place{0, 0}; place.shelf < int(shelfSizes.size()); ++place.shelf) {
        const std::string& title = texts[size_t(1 + 2 * place.shelf)];
        const float titleY = scroller.onScreen(topOf(place.shelf) + scaled(TITLE_HEIGHT - 36));
        FontHelper::drawTextLeftMiddle(batch, FontHelper::buttonLabelFont, title, left, titleY,
                                       Settings::GOLD_COLOR);
        FontHelper::drawTextLeftMiddle(
            batch, FontHelper::cardDescFont_N, texts[size_t(2 + 2 * place.shelf)],
            left + FontHelper::measureTextWidth(FontHelper::buttonLabelFont, title) + scaled(16),
            titleY - scaled(2), Settings::CREAM_COLOR);
        for (place.index = 0; place.index < shelfSizes[size_t(place.shelf)]; ++place.index) {
            const float y = scroller.onScreen(depthOf(place));
            if (y < -scaled(SPACING) || y > onScreenY(1) + scaled(SPACING)) continue;
            if (place.index % COLUMNS == 0) {
                batch.setTint(Color(0x7A5037FF));
                drawStretched(batch, Images::CARDLIBRARY_COLOR_TAB_BAR, onScreenX(0.5f), y - scaled(40),
                              scaled(0.69f), scaled(0.14f));
            }
            renderItem(batch, place);
        }
    }
    cancelButton.render(batch);
    scroller.render(batch);
}

// ---- relics

RelicViewScreen::RelicViewScreen() : ItemViewScreen("RelicViewScreen") {}
RelicViewScreen::~RelicViewScreen() = default;

void RelicViewScreen::open() {
    using enum RelicTier;
    shelves.clear();
    shelfSizes.clear();
    for (const RelicTier tier : {STARTER, COMMON, UNCOMMON, RARE, BOSS, SPECIAL, SHOP}) {
        RelicList& shelf =
            shelves.emplace_back(RelicLibrary::sortByStatus(RelicLibrary::relicsOfTier(tier), false));
        for (Ref<AbstractRelic>& relic : shelf) {
            relic = relic->createCopy();
            if (Settings::isDebug) UnlockTracker::noteRelicSeen(relic->relicId);
            relic->seen = UnlockTracker::relicWasSeen(relic->relicId);
        }
        shelfSizes.push_back(int(shelf.size()));
    }
    ItemViewScreen::open();
}

Hitbox& RelicViewScreen::moveItem(Place place, float x, float y) {
    AbstractRelic& relic = *shelves[size_t(place.shelf)][size_t(place.index)];
    relic.currentX = x;
    relic.currentY = y;
    relic.scale =
        relic.hitbox.hovered ? scaled(1.25f) : MathHelper::easeHoverScale(relic.scale, Settings::scale);
    relic.hitbox.moveCenter(x, y);
    return relic.hitbox;
}

void RelicViewScreen::updateHovered(Place place, bool isTapped) {
    const RelicList& shelf = shelves[size_t(place.shelf)];
    Services::cursor.changeType(CursorType::INSPECT);
    if (isTapped) LargeViews::relicPopup->openInCompendium(shelf[size_t(place.index)], shelf);
}

void RelicViewScreen::renderItem(SpriteBatch& batch, Place place) {
    AbstractRelic& relic = *shelves[size_t(place.shelf)][size_t(place.index)];
    if (UnlockTracker::relicIsLocked(relic.relicId))
        relic.renderGlowing(batch, outlineOf(relic));
    else
        relic.renderInRelicBar(batch, outlineOf(relic), true);
}

// ---- potions

PotionViewScreen::PotionViewScreen() : ItemViewScreen("PotionViewScreen") {}
PotionViewScreen::~PotionViewScreen() = default;

void PotionViewScreen::open() {
    shelves.clear();
    shelfSizes.clear();
    for (const PotionRarity rarity : {PotionRarity::COMMON, PotionRarity::UNCOMMON, PotionRarity::RARE})
        shelfSizes.push_back(int(shelves.emplace_back(PotionHelper::potionsOfRarity(rarity)).size()));
    ItemViewScreen::open();
}

Hitbox& PotionViewScreen::moveItem(Place place, float x, float y) {
    AbstractPotion& potion = *shelves[size_t(place.shelf)][size_t(place.index)];
    potion.posX = x;
    potion.posY = y;
    potion.hitbox.moveCenter(x, y);
    return potion.hitbox;
}

void PotionViewScreen::renderItem(SpriteBatch& batch, Place place) {
    AbstractPotion& potion = *shelves[size_t(place.shelf)][size_t(place.index)];
    potion.labRender(batch);
    drawFocusCorners(batch, potion.hitbox);
}

} // namespace quillmarn
