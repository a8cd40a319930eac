#include "game/menus/leaderboards/LeaderboardTable.h"

#include <algorithm>

#include "engine/graphics/g2d/BitmapFont.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/stats/page.h"
#include "game/run/unlock/CharStat.h"

namespace quillmarn {

namespace {

constexpr int ROWS = 20;
constexpr float TOP = 440, LINE = 38;

enum Text { RANK, NAME, SCORE, TIME, PREVIOUS, MY_RANK, NEXT, WAITING, NOBODY, SIGNED_OUT, WINS };
const std::string& word(Text text) { return LocalizedStrings::getUIStrings("LeaderboardTable").TEXT[text]; }

bool isSignedIn() { return Services::publisherIntegration->isSignedIn(); }
float lineY(float line) { return onScreenY(0.5f) + scaled(TOP - LINE * line); }

} // namespace

LeaderboardTable::Pager::Pager(float x, std::string label)
    : Button({.anchor = MIDDLE, .x = x, .y = -400, .isShown = true}, std::move(label)) {}

void LeaderboardTable::Pager::render(SpriteBatch& batch) const {
    drawFace(batch, isDisabled ? Images::REWARD_TAKE_ALL_USED : Images::REWARD_TAKE_ALL, x(), y(), 0.8f);
    drawLabel(batch, 0.85f);
    // A disabled button can have the focus, too.
    if (Settings::isControllerMode && hitbox.isPointedAt()) drawCorners(batch, hitbox, 1);
}

LeaderboardTable::LeaderboardTable(float middleX)
    : previous(middleX - 285, word(PREVIOUS)), myRank(middleX, word(MY_RANK)),
      next(middleX + 285, word(NEXT)), left(onScreenX(0.5f) + scaled(middleX - WIDTH / 2)) {}

void LeaderboardTable::show(Request board, Count scores) {
    request = std::move(board);
    counted = scores;
    ask(1);
}

void LeaderboardTable::ask(int first, bool aroundPlayer) {
    entries.clear();
    firstRank = first;
    waiting = isSignedIn();
    if (!waiting) return;
    request(first, first + ROWS - 1, aroundPlayer,
            [this, itsLife = std::weak_ptr(life)](std::vector<LeaderboardEntry> rows) {
                if (itsLife.expired()) return;
                if (!rows.empty()) firstRank = rows.front().rank;
                entries = std::move(rows);
                waiting = false;
            });
}

void LeaderboardTable::update() {
    previous.isDisabled = waiting || firstRank <= 1;
    myRank.isDisabled = waiting || !isSignedIn() || entries.empty();
    next.isDisabled = entries.size() < ROWS;
    const auto isPressed = [](Button& button) {
        return button.update() || (!button.isDisabled && button.hitbox.hovered && takePress(Pad::select));
    };
    if (isPressed(previous)) ask(std::max(firstRank - ROWS, 1));
    if (isPressed(myRank)) ask(1, true);
    if (isPressed(next)) ask(firstRank + ROWS);
}

void LeaderboardTable::addBoxesTo(std::vector<const Hitbox*>& boxes) const {
    boxes.insert(boxes.end(), {&previous.hitbox, &myRank.hitbox, &next.hitbox});
}

void LeaderboardTable::render(SpriteBatch& batch) const {
    BitmapFont& font = FontHelper::smallDialogOptionFont;
    const float headY = lineY(-0.2f);
    FontHelper::drawTextRightMiddle(batch, font, word(RANK), left + scaled(100), headY, Settings::GOLD_COLOR);
    FontHelper::drawTextLeftMiddle(batch, font, word(NAME), left + scaled(140), headY, Settings::GOLD_COLOR);
    constexpr Text COUNTED[] = {SCORE, TIME, WINS};
    FontHelper::drawTextRightMiddle(batch, font, word(COUNTED[int(counted)]), left + scaled(WIDTH - 20),
                                    headY, Settings::GOLD_COLOR);
    for (size_t i = 0; i < ROWS; ++i) {
        const float y = lineY(float(i + 1));
        const bool isPlayer = i < entries.size() && entries[i].isPlayer;
        if (i % 2 == 0 || isPlayer) page::drawBand(batch, left, y, scaled(WIDTH), scaled(LINE), isPlayer);
        if (i < entries.size()) renderEntry(batch, entries[i], y);
    }
    if (entries.empty())
        FontHelper::drawTextCentered(batch, font,
                                     word(waiting        ? WAITING
                                          : isSignedIn() ? NOBODY
                                                         : SIGNED_OUT),
                                     left + scaled(WIDTH / 2), lineY(6), page::FAINT);
    for (const Pager* button : {&previous, &myRank, &next}) button->render(batch);
}

void LeaderboardTable::renderEntry(SpriteBatch& batch, const LeaderboardEntry& entry, float y) const {
    BitmapFont& font = FontHelper::leaderboardFont;
    const Color& color = entry.isPlayer ? Settings::GOLD_COLOR : Settings::CREAM_COLOR;
    FontHelper::drawTextRightMiddle(batch, font, std::to_string(entry.rank), left + scaled(100), y, color);
    font.setColor(color);
    font.draw(batch, entry.name, left + scaled(140), y + FontHelper::measureTextHeight(font, "0") / 2,
              {.targetWidth = scaled(WIDTH - 340), .truncate = "..."});
    FontHelper::drawTextRightMiddle(batch, font,
                                    counted == Count::SECONDS ? CharStat::formatTime(std::max(entry.score, 0))
                                                              : std::to_string(entry.score),
                                    left + scaled(WIDTH - 20), y, color);
}

} // namespace quillmarn
