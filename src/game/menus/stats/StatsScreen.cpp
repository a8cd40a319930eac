/*
 * Shows a table of statistics, with one column for all climbers together and one for each unlocked
 * climber, above a list of achievements in two columns. open() has refreshData() turn the numbers
 * into finished texts, which rendering merely reads; the achievements are asked for anew in each
 * frame. Places on the page are unscaled depths, and yOf() turns them into screen heights through
 * the scroller that update() moves.
 */
#include "game/menus/stats/StatsScreen.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/menus/stats/page.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr float TABLE_TOP = 170, LINE = 44, COLUMN = 176, ACHIEVEMENTS_TOP = 780, ACHIEVEMENT = 112;

// The values are indices into TEXT. ALL is set to 6 to leave room for the four names, and SHARE
// follows as 7.
enum Text { TITLE, ACHIEVEMENTS, ALL = 6, SHARE }; // 2 to 5 are the climbers' names
const UIStrings& strings() { return LocalizedStrings::getUIStrings("StatsScreen"); }

// The values of a column of the table, in the order of their labels.
std::vector<std::string> valuesOf(const CharStat& stat) {
    const auto share = [](int n, int all) { return fillIn(strings().TEXT[SHARE], {{"n", n}, {"all", all}}); };
    // Ten values come out, and renderStats() labels each with the EXTRA_TEXT of the same index. A
    // value added or moved here needs its label added or moved as well.
    std::vector values{CharStat::formatTimeLong(stat.playSeconds)};
    for (const int count : {stat.wins, stat.losses, stat.floors, stat.enemyKills, stat.bossKills,
                            stat.highestDaily, stat.ascension})
        values.push_back(std::to_string(count));
    values.push_back(share(stat.unlockedItems, stat.lockableItems));
    values.push_back(share(stat.seenCards, stat.allCards));
    return values;
}

float depthOfAchievement(size_t index) { return ACHIEVEMENTS_TOP + ACHIEVEMENT * (float(index / 2) + 0.5f); }

} // namespace

StatsScreen::StatsScreen() : scroller(page::scroller(true)) {}

void StatsScreen::open() {
    MenuScreen::open();
    refreshData();
    scroller.jumpTo(scaled(-300)); // from there the page slides into place
}

// The columns hold texts and not numbers, so later changes of the statistics show only after
// another call of this.
void StatsScreen::refreshData() {
    std::vector<CharStat> each = CurrentRun::characterManager->allCharStats();
    // The time of the saved run is added before the sum is formed, so it counts both there and in
    // the climber's own column.
    if (const auto run = CurrentRun::characterManager->savedRunThatCounts())
        each[size_t(run->playerClass)].playSeconds += run->play_time;
    // The sum includes locked climbers, although they get no column. It must come first, and be
    // there even if all are locked, because renderStats() takes the number of lines from
    // columns.front().
    columns = {{PlayerClass::NONE, valuesOf(CharStat(each))}};
    for (const PlayerClass climber : ALL_CLIMBERS)
        if (!UnlockTracker::characterIsLocked(climber))
            columns.push_back({climber, valuesOf(each[size_t(climber)])});
}

void StatsScreen::update() {
    // Once the screen is cancelled, the scroller is left alone for this frame.
    if (updateCancelButton()) return void(Services::sound->playWithPitchVariation("DECK_CLOSE", 0.1f));
    scroller.update(
        scaled(depthOfAchievement(UnlockTracker::allAchievements().size() - 1) + ACHIEVEMENT / 2));
}

float StatsScreen::yOf(float depth) const { return scroller.onScreen(scaled(depth)); }

void StatsScreen::render(SpriteBatch& batch) {
    renderStats(batch);
    renderAchievements(batch);
    cancelButton.render(batch);
    scroller.render(batch);
}

void StatsScreen::renderStats(SpriteBatch& batch) const {
    BitmapFont& font = FontHelper::smallDialogOptionFont;
    const auto lineY = [&](size_t line) { return yOf(TABLE_TOP + LINE * (float(line) + 0.5f)); };
    page::drawHeader(batch, strings().TEXT[TITLE], yOf(56));
    for (size_t line = 0; line < columns.front().values.size(); ++line) {
        // The band is drawn before the texts of its line, as it would otherwise lie over them.
        if (line % 2 == 0) page::drawBand(batch, page::x(0), lineY(line), scaled(page::WIDTH), scaled(LINE));
        FontHelper::drawTextLeftMiddle(batch, font, strings().EXTRA_TEXT[line], page::x(16), lineY(line),
                                       page::FAINT);
    }
    // x is the middle of a column. Beginning 4.5 columns from the right edge lets five columns,
    // 880 units, end flush with it; with fewer the room stays free on the right.
    float x = page::x(page::WIDTH - 4.5f * COLUMN);
    for (const auto& [climber, values] : columns) {
        // NONE stands for the sum, which has its own picture and text here, so CharacterRow is
        // asked only about real climbers.
        const bool isSum = climber == PlayerClass::NONE;
        page::drawIcon(batch, isSum ? Images::LEADERBOARDS_FRIENDS : page::faceOf(climber), x, yOf(56),
                       0.85f);
        FontHelper::drawTextCentered(batch, FontHelper::tipBodyFont,
                                     strings().TEXT[isSum ? ALL : CharacterRow::of(climber).statsText], x,
                                     yOf(136), Settings::GOLD_COLOR);
        for (size_t line = 0; line < values.size(); ++line)
            FontHelper::drawTextCentered(batch, font, values[line], x, lineY(line),
                                         isSum ? Settings::GOLD_COLOR : Settings::CREAM_COLOR);
        x += scaled(COLUMN);
    }
}

void StatsScreen::renderAchievements(SpriteBatch& batch) const {
    const auto keys = UnlockTracker::allAchievements();
    const auto held = int(std::ranges::count_if(keys, UnlockTracker::hasAchievement));
    page::drawHeader(batch, fillIn(strings().TEXT[ACHIEVEMENTS], {{"n", held}, {"all", int(keys.size())}}),
                     yOf(ACHIEVEMENTS_TOP - 56));
    for (size_t i = 0; i < keys.size(); ++i) {
        // Even indices go left and odd ones right. The left band runs from 0 to 576 and the right
        // one from 584 to 1160, which leaves a gap of 8.
        const float left = page::x(i % 2 == 0 ? 0 : page::WIDTH / 2 + 4), y = yOf(depthOfAchievement(i));
        // Rows out of sight are skipped before their texts are looked up. The margin in
        // isInSight() is larger than half a row, so a row that is still partly visible is drawn.
        if (!page::isInSight(y)) continue;
        const bool isHeld = UnlockTracker::hasAchievement(keys[i]);
        const AchievementStrings& words = LocalizedStrings::getAchievementStrings(keys[i]);
        page::drawBand(batch, left, y, scaled(page::WIDTH / 2 - 4), scaled(ACHIEVEMENT - 8));
        page::drawIcon(batch, Images::LEADERBOARDS_SCORE, left + scaled(52), y, 0.7f,
                       isHeld ? Color::WHITE : Settings::HALF_BLACK_COLOR);
        FontHelper::drawTextLeftMiddle(batch, FontHelper::smallDialogOptionFont, words.NAMES[0],
                                       left + scaled(104), y + scaled(28),
                                       isHeld ? Settings::GOLD_COLOR : Color::LIGHT_GRAY);
        FontHelper::drawRichText(batch, FontHelper::tipBodyFont, words.TEXT[0], left + scaled(104),
                                 y + scaled(5), scaled(page::WIDTH / 2 - 124), scaled(26),
                                 isHeld ? Settings::CREAM_COLOR : page::FAINT);
    }
}

} // namespace quillmarn
