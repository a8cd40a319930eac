#include "game/run/ui/buttons/RewardButtons.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/end/UnlockCharacterScreen.h"
#include "game/run/unlock/AbstractUnlock.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr float TAKE_Y = -356, BESIDE = 175, WIDTH = 300, HEIGHT = 96, POP_TIME = 0.4f;
constexpr int BOWL_HP = 2;

const std::string& text(const char* record, int index) {
    return LocalizedStrings::getUIStrings(record).TEXT[index];
}

ButtonRow plank(float x, float y, CInputAction& key) {
    return {.anchor = MIDDLE, .x = x, .y = y, .width = WIDTH, .height = HEIGHT, .key = &key};
}

} // namespace

void showSkip(Button& button, bool isForGood) {
    button.setLabel(text("CardRewardScreen", 0));
    button.slideIn(isForGood ? Hitbox::Guard::REFUSAL : Hitbox::Guard::BUTTON);
}

SkipCardButton::SkipCardButton() : Button(plank(0, TAKE_Y, Pad::cancel)) {}

void SkipCardButton::show(bool besideBowl, bool isForGood) {
    showSkip(*this, isForGood);
    moveTo(onScreenX(0.5f) - scaled(besideBowl ? BESIDE : 0), y());
    shift = onScreenX(0.5f) - hitbox.cX;
}

SingingBowlButton::SingingBowlButton() : Button(plank(BESIDE, TAKE_Y, Pad::pageRight)) {}

void SingingBowlButton::show() {
    setLabel(fillIn(text("CardRewardScreen", 2), {{"n", AbstractDungeon::player->maxHpGainOf(BOWL_HP)}}));
    showButton();
}

bool SingingBowlButton::update() {
    if (!Button::update()) return false;
    AbstractPlayer& player = *AbstractDungeon::player;
    if (AbstractRelic* bowl = player.findRelic("Singing Bowl")) bowl->startLongGlow();
    Services::sound->playWithPitchOffset("SINGING_BOWL", between(-0.2f, 0.1f));
    player.raiseMaxHp(BOWL_HP);
    return true;
}

ReturnToMenuButton::ReturnToMenuButton() : Button(plank(0, -440, Pad::select)) {}

UnlockConfirmButton::UnlockConfirmButton()
    : Button(plank(0, -410, Pad::select), text("Unlock Confirm Button", 0)) {}

void UnlockConfirmButton::show() {
    slideIn();
    animTimer = POP_TIME;
}

bool UnlockConfirmButton::update() {
    animTimer = std::max(animTimer - frameTime(), 0.0f);
    const bool isHalfwayThere = animTimer < POP_TIME / 2;
    if (!Button::update() || !isHalfwayThere) return false;
    const Ref<AbstractUnlock>& climber = AbstractDungeon::unlockScreen->unlock;
    for (const auto& unlock : climber ? Unlocks{climber} : AbstractDungeon::unlocks)
        UnlockTracker::promoteUnlock(unlock->key);
    AsyncSaver::flush();
    hideButton();
    AbstractDungeon::previousScreen =
        AbstractDungeon::runEndedInVictory ? CurrentScreen::VICTORY : CurrentScreen::DEATH;
    AbstractDungeon::closeCurrentScreen();
    return true;
}

void UnlockConfirmButton::render(SpriteBatch& batch) const {
    if (isGone()) return;
    const float size = Interpolation::elasticIn.easeBetween(1, 0.6f, animTimer / POP_TIME);
    drawFace(batch, Images::REWARD_TAKE_ALL, x(), y(), size);
    drawLabel(batch, size);
}

} // namespace quillmarn
