#include "game/run/unlock/AchievementNotice.h"

#include <algorithm>

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"

namespace quillmarn {

static constexpr float SECONDS = 4, SLIDE_SECONDS = 0.4f;

void AchievementNotice::tellOf(std::string_view key) {
    // A notice that shows already stays; one that was on its way out comes back.
    secondsLeft = keys.empty() ? SECONDS : std::max(secondsLeft, SECONDS - SLIDE_SECONDS);
    keys.emplace_back(key);
}

// No notice covers the pictures of the ending.
static bool isWaiting() { return AbstractDungeon::screen == CurrentScreen::NO_INTERACT; }

void AchievementNotice::update() {
    if (!keys.empty() && !isWaiting() && (secondsLeft -= frameTime()) <= 0) keys.clear();
}

// Draws the notice below the relics, at the edge, where there is nothing to click on.
void AchievementNotice::render(SpriteBatch& batch) {
    if (keys.empty() || isWaiting()) return;
    std::string names;
    for (const std::string& key : keys)
        names += (names.empty() ? "" : " NL ") + LocalizedStrings::getAchievementStrings(key).NAMES[0];
    const float way = std::min({SECONDS - secondsLeft, secondsLeft, SLIDE_SECONDS}) / SLIDE_SECONDS;
    const float shown = Interpolation::fade.ease(std::max(way, 0.f));
    const float margin = scaled(16), width = TipHelper::boxWidth() + margin;
    TipHelper::renderBox(
        batch, margin - (1 - shown) * width, onScreenY(1) - scaled(220),
        {LocalizedStrings::getUIStrings("AchievementNotice").TEXT[0], names, Images::LEADERBOARDS_SCORE});
}

} // namespace quillmarn
