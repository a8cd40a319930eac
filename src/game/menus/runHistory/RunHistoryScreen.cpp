#include "game/menus/runHistory/RunHistoryScreen.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/widgets/buttonParts.h"
#include "game/base/widgets/stepFocusAmong.h"
#include "game/menus/runHistory/runTexts.h"
#include "game/menus/stats/page.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

namespace {

constexpr int ALL = 0, DAILY = 5, FILES_PER_FRAME = 40;
constexpr float HEAD_Y = 50, LIST_TOP = 160, ROW = 88;

std::vector<FilterButton> filters() {
    std::vector<FilterButton> options = FilterRow::climbers();
    options.insert(options.begin(), {Images::LEADERBOARDS_FRIENDS, historyText("all")});
    options.push_back({Images::LEADERBOARDS_GLOBAL, historyText("daily")});
    return options;
}

void drawRow(SpriteBatch& batch, const RunData& run, const Hitbox& box) {
    const float upper = box.cY + scaled(17), lower = box.cY - scaled(17);
    BitmapFont &large = FontHelper::smallDialogOptionFont, &small = FontHelper::cardDescFont_N;
    page::drawBand(batch, box.x, box.cY, box.width, box.height - scaled(6), box.hovered);
    if (run.character_chosen != PlayerClass::NONE)
        page::drawIcon(batch, page::faceOf(run.character_chosen), page::x(46), box.cY, 0.6f);
    FontHelper::drawTextLeftMiddle(batch, large, climberOf(run), page::x(100), upper, Settings::GOLD_COLOR);
    FontHelper::drawTextRightMiddle(batch, small, dateOf(run), page::x(page::WIDTH - 200), upper,
                                    page::FAINT);
    FontHelper::drawTextLeftMiddle(batch, small, outcomeOf(run), page::x(100), lower,
                                   run.victory ? Settings::GREEN_TEXT_COLOR : Settings::CREAM_COLOR);
    const float right = page::x(page::WIDTH - 20);
    FontHelper::drawTextRightMiddle(batch, large, std::to_string(run.score), right, upper,
                                    Settings::GOLD_COLOR);
    FontHelper::drawTextRightMiddle(batch, small, CharStat::formatTime(run.playtime), right, lower,
                                    page::FAINT);
}

} // namespace

RunHistoryScreen::RunHistoryScreen() : filter(filters()), scroller(page::scroller()) {}

void RunHistoryScreen::open() {
    MenuScreen::open();
    shownRun.reset();
    runs.clear();
    unread = RunData::listFiles();
    readSome();
    focus = NO_FOCUS;
    scroller.jumpTo(scaled(-300)); // from there the list slides into place
}

// Reads some files in each frame, as all at once would take several. The newest come first.
void RunHistoryScreen::readSome() {
    for (int i = 0; i < FILES_PER_FRAME && !unread.empty(); ++i, unread.pop_back())
        if (std::optional<RunData> run = RunData::load(unread.back())) runs.push_back(std::move(*run));
    applyFilter();
}

void RunHistoryScreen::applyFilter() {
    rows.clear();
    for (const RunData& run : runs)
        if (filter.chosen == ALL ||
            (filter.chosen == DAILY ? run.is_daily : run.character_chosen == PlayerClass(filter.chosen - 1)))
            rows.push_back({&run, Hitbox(scaled(page::WIDTH), scaled(ROW))});
}

void RunHistoryScreen::update() {
    if (!shownRun) {
        if (!updateCancelButton()) updateList();
    } else if (cancelButton.update()) {
        shownRun.reset();
        cancelButton.hitbox.comeAnew(Hitbox::Guard::BUTTON); // a double click leads back one step
    } else {
        shownRun->update();
    }
}

void RunHistoryScreen::updateList() {
    if (!unread.empty()) readSome();
    const auto filters = int(filter.buttons.size());
    scroller.update(scaled(LIST_TOP + ROW * float(rows.size())));
    if (filter.update(page::x(page::WIDTH - FilterRow::STEP * float(filters)),
                      scroller.onScreen(scaled(HEAD_Y))))
        applyFilter();
    std::vector<const Hitbox*> boxes;
    filter.addBoxesTo(boxes);
    for (float depth = LIST_TOP; auto& [run, box] : rows) {
        box.moveCorner(page::x(0), scroller.onScreen(scaled(depth += ROW)));
        box.update();
        boxes.push_back(&box);
        if (!box.hovered || !(scroller.isTap() || takePress(Pad::select))) continue;
        Services::sound->play("UI_CLICK_1");
        shownRun.emplace(*run);
    }
    focus = stepFocusAmong(focus, boxes);
    if (focus != NO_FOCUS) scroller.reveal(*boxes[size_t(focus)]);
}

void RunHistoryScreen::render(SpriteBatch& batch) {
    shownRun ? shownRun->render(batch) : renderList(batch);
    cancelButton.render(batch);
}

void RunHistoryScreen::renderList(SpriteBatch& batch) {
    page::drawHeader(batch, historyText("title"), scroller.onScreen(scaled(HEAD_Y)));
    filter.render(batch);
    for (const auto& [run, box] : rows)
        if (page::isInSight(box.cY)) drawRow(batch, *run, box);
    if (rows.empty())
        FontHelper::drawTextCentered(batch, FontHelper::charDescFont, historyText("none"), onScreenX(0.5f),
                                     onScreenY(0.5f), page::FAINT);
    scroller.render(batch);
}

} // namespace quillmarn
