#include "game/run/screens/end/EndScreens.h"

#include <algorithm>

#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/GameCursor.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/cutscenes/Cutscene.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/end/UnlockCharacterScreen.h"
#include "game/run/screens/end/ZereUnlockScreen.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/DynamicBanner.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr float FIRST_LINE_AFTER = 0.8f, SECONDS_PER_LINE = 0.2f;
constexpr float SHEET_Y = -16, LINES_TOP = 226, LINES_HEIGHT = 476, TOTAL_Y = -296,
                HALF_WIDTH = 226; // places are measured from the screen's middle
constexpr Color STRAW{0xC9B48AFF};

enum Text { DEATH_TITLE, VICTORY_TITLE, RETURN, SCORE, TRUE_VICTORY_TITLE, GO_ON };
const std::string& word(Text text) { return LocalizedStrings::getUIStrings("DeathScreen").TEXT[text]; }

float fromMiddle(float pixels) { return onScreenY(0.5f) + scaled(pixels); }

bool hasRunEnded() { return Dungeon::deathScreen || Dungeon::victoryScreen; }

} // namespace

// ---- the run ends

void DeathScreen::open() {
    if (!hasRunEnded()) Dungeon::deathScreen = std::make_unique<DeathScreen>();
}

DeathScreen::DeathScreen()
    : EndScreen(Dungeon::player->dead ? RunEnding::DEATH : RunEnding::VICTORY, CurrentScreen::DEATH) {
    if (ending != RunEnding::DEATH) return;
    Dungeon::player->switchToCorpse();
    Dungeon::player->stance->stopLoopSound();
    Services::music->silenceMainTracksAtOnce();
    Services::music->silenceTemporaryTracksAtOnce();
    Services::sound->play("DEATH_STINGER");
    Services::music->startTemporaryTrackLooping("DownYouGo.ogg", false);
}

void VictoryScreen::open() {
    if (!hasRunEnded()) Dungeon::victoryScreen = std::make_unique<VictoryScreen>();
}

VictoryScreen::VictoryScreen() : EndScreen(RunEnding::TRUE_VICTORY, CurrentScreen::VICTORY) {
    Settings::isEndless = GameCursor::hidden = false;
    AbstractPlayer::fireIsOut = true;
}

void VictoryScreen::render(SpriteBatch& batch) {
    if (!summit) summit = Images::loadImage(PICTURE);
    daylight = std::min(daylight + frameTime(), 1.f);
    // The picture is dimmed, so that what glows before it stands out.
    batch.setTint({0.6f * daylight, 0.52f * daylight, 0.62f * daylight, 1});
    drawCovering(batch, summit);
    EndScreen::render(batch);
}

EndScreen::EndScreen(RunEnding ending, CurrentScreen id)
    : ending(ending), lines(scoreLines(ending != RunEnding::DEATH)),
      backdrop(id == CurrentScreen::VICTORY ? Backdrop::ofVictory(Dungeon::player->chosenClass)
                                            : Backdrop::ofDeath()) {
    becomeCurrent(id);
    Dungeon::previousScreen = CurrentScreen::NULL_SCREEN;
    Dungeon::runEndedInVictory = CurrentRun::creditsWithMusic = id == CurrentScreen::VICTORY;
    CurrentRun::stopClock = true;
    gain = recordRunEnd(ending);
    EndScreen::reopen();
}

void EndScreen::reopen() {
    coverRoom();
    hideCancelButton();
    constexpr Text TITLES[] = {DEATH_TITLE, VICTORY_TITLE, TRUE_VICTORY_TITLE};
    Dungeon::dynamicBanner->appearAt(word(TITLES[int(ending)]), fromMiddle(300));
    returnButton.setLabel(word(isMoreToCome() ? GO_ON : RETURN));
}

bool EndScreen::isMoreToCome() const { return gain.climber || !gain.bundle.empty(); }

// ---- frame

void EndScreen::update() {
    time += frameTime();
    backdrop.update();
    if (time > FIRST_LINE_AFTER + float(lines.size()) * SECONDS_PER_LINE) unlockBar.update(gain);
    // The button does not come at once: the key that plays a card would press it.
    if (time > FIRST_LINE_AFTER && !hasLeft) returnButton.showButton();
    if (returnButton.update()) leave();
}

void EndScreen::leave() {
    if (isMoreToCome()) { // each press shows one unlock
        Dungeon::previousScreen = Dungeon::screen;
        if (gain.climber) return Dungeon::unlockScreen->open(std::exchange(gain.climber, nullptr));
        const auto bundle = std::exchange(gain.bundle, {});
        unlockBar = {};
        gain = {.after = gain.after - gain.cost, .cost = gain.nextCost}; // what is left fills the next bar
        return Dungeon::zereUnlockScreen->open(bundle);
    }
    hasLeft = true;
    returnButton.hideButton();
    Services::music->fadeOutAllTracks();
    if (ending == RunEnding::DEATH || Settings::isDailyRun)
        CurrentRun::requestReturnToMenu();
    else
        CurrentRun::requestReturnToMenuWithDoor();
}

void EndScreen::render(SpriteBatch& batch) {
    backdrop.render(batch, true);
    ending == RunEnding::TRUE_VICTORY ? Dungeon::player->drawShoulder(batch) : Dungeon::player->draw(batch);
    backdrop.render(batch, false);
    renderScore(batch);
    unlockBar.render(batch, gain);
    returnButton.render(batch);
}

void EndScreen::renderScore(SpriteBatch& batch) const {
    const auto shareAfter = [this](float start, float seconds) {
        return std::clamp((time - start) / seconds, 0.f, 1.f);
    };
    const float left = onScreenX(0.5f) - scaled(HALF_WIDTH), right = onScreenX(0.5f) + scaled(HALF_WIDTH);
    const auto drawRule = [&](float y, float thickness, float alpha) {
        batch.setTint(withAlpha(STRAW, alpha));
        batch.drawTextureRect(Images::WHITE_SQUARE_32, left, y, right - left,
                              std::max(scaled(thickness), 1.f)); // a thinner line may not show
    };
    const float sheet = shareAfter(0, FIRST_LINE_AFTER);
    batch.setTint({1, 1, 1, sheet});
    drawCentered(batch, Images::REWARD_REWARD_SCREEN_SHEET, onScreenX(0.5f), fromMiddle(SHEET_Y), scaled(1));

    const float step = std::min(LINES_HEIGHT / float(lines.size()), 64.f);
    float total = 0;
    for (float i = 0; const ScoreLine& line : lines) {
        const float shown = shareAfter(FIRST_LINE_AFTER + i * SECONDS_PER_LINE, SECONDS_PER_LINE);
        const float y = fromMiddle(LINES_TOP - step * (i++ + 0.5f));
        BitmapFont& font = FontHelper::topPanelInfoFont;
        FontHelper::drawTextLeftMiddle(batch, font, line.text, left, y,
                                       withAlpha(line.points > 0 ? Settings::CREAM_COLOR : STRAW, shown));
        FontHelper::drawTextRightMiddle(batch, font, std::to_string(line.points), right, y,
                                        withAlpha(line.points > 0 ? Settings::GOLD_COLOR : STRAW, shown));
        if (&line != &lines.back()) drawRule(y - scaled(step / 2), 1, shown / 6);
        total += shown * float(line.points);
    }
    const Color gold = withAlpha(Settings::GOLD_COLOR, sheet);
    drawRule(fromMiddle(TOTAL_Y + 38), 3, sheet);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::charTitleFont, word(SCORE), left, fromMiddle(TOTAL_Y),
                                   gold);
    FontHelper::drawTextRightMiddle(batch, FontHelper::charTitleFont, std::to_string(compat::toInt(total)),
                                    right, fromMiddle(TOTAL_Y), gold);
}

} // namespace quillmarn
