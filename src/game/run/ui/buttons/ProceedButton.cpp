#include "game/run/ui/buttons/ProceedButton.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/base/audio/MusicMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/prefs/TipTracker.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/Chests.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/ui/OverlayMenu.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

bool areRewardsUp() { return Dungeon::screen == CurrentScreen::COMBAT_REWARD; }
const std::vector<Ref<RewardItem>>& rewards() { return Dungeon::combatRewardScreen->rewards; }

void closeScreen() {
    Dungeon::previousScreen = CurrentScreen::NULL_SCREEN;
    if (Dungeon::screen != CurrentScreen::NONE) Dungeon::closeCurrentScreen();
}

// Whoever closes the map again is back at the rewards.
void openMapOverRewards() {
    closeScreen();
    Dungeon::dungeonMapScreen->open(false);
    Dungeon::previousScreen = CurrentScreen::COMBAT_REWARD;
}

void openTip(int text) {
    const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("Rewards Tip");
    FtueTip::open(FtueTip::TipType::CARD_REWARD, tip.LABEL[0], tip.TEXT[text], onScreenX(0.5f),
                  onScreenY(0.5f));
}

// Warns every player once. Where nothing leads back to the rewards, whoever has taken none is warned again:
// a press that was meant for something else may have come as they appeared.
bool warnOfRewards(bool isForGood) {
    if (!areRewardsUp() || rewards().empty()) return false;
    const bool isUntouched = std::exchange(Dungeon::combatRewardScreen->isUntouched, false);
    if (!(isForGood && isUntouched) && TipTracker::isRetired("CARD_REWARD_TIP")) return false;
    openTip(1);
    TipTracker::retireTip("CARD_REWARD_TIP");
    return true;
}

void changeMusic() {
    Services::music->fadeOutMainTracks();
    Services::music->returnToMainTrack();
}

} // namespace

void labelProceedButton(const char* record, int text) {
    Dungeon::overlayMenu->proceedButton->setLabel(LocalizedStrings::getUIStrings(record).TEXT[text]);
}

ProceedButton::ProceedButton()
    : Button({.anchor = {1670 / 1920.f, 0},
              .y = 320,
              .width = 280,
              .height = 156,
              .slide = 500,
              .key = &Pad::proceed},
             LocalizedStrings::getUIStrings("Proceed Button").TEXT[0]) {
    // Needs no guard: the map usually leads back to the rewards, and after a boss a warning comes first.
    hitbox.guard = Hitbox::Guard::NONE;
}

void ProceedButton::update() {
    // A relic that is still on its way may have something to ask.
    const bool canBePressed = shift < scaled(25) && !Dungeon::isFadingOut &&
                              Dungeon::player->allRelicsPlaced() && (!Dungeon::isScreenUp || areRewardsUp());
    if (!canBePressed) return updateMotion();
    if (Button::update() || isOnlyChoice()) return press();
    if (hitbox.justHovered && areRewardsUp())
        for (const auto& reward : rewards()) reward->startFlash();
}

// Enter presses the button, unless the top bar has the focus, a reward is left or a relic is pointed at.
bool ProceedButton::isOnlyChoice() const {
    const auto isHovered = [](const auto& relic) { return relic->hitbox.hovered; };
    const bool isElsewhere = CInputHelper::isPileViewBlocked() || (areRewardsUp() && !rewards().empty()) ||
                             std::ranges::any_of(Dungeon::player->relics, isHovered);
    return !isHidden && !isElsewhere && takePress(Pad::select, hitbox);
}

// ---- where it leads

void ProceedButton::press() {
    AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    if (room.is<MonsterRoomBoss>()) return leaveBoss();
    if (room.is<TreasureRoomBoss>()) return leaveAct(room);
    if (areRewardsUp()) return leaveRewards(room);
    Dungeon::dungeonMapScreen->open(false);
    hideButton();
}

void ProceedButton::leaveBoss() {
    if (warnOfRewards(true)) return;
    const bool isThirdAct = Dungeon::actId == "VerOvidev";
    if (isThirdAct && Dungeon::ascensionLevel >= 20 && Dungeon::bossList.size() == 2) {
        Dungeon::bossKey = Dungeon::bossList.front();
        changeMusic();
        goTo(make<MonsterRoomBoss>());
    } else if (isThirdAct && !Settings::isEndless) {
        changeMusic();
        goTo(make<VictoryRoom>(VictoryRoom::EventType::HEART));
    } else if (Dungeon::actId == "DuvAvuvir") {
        Services::music->fadeOutMainTracks();
        goTo(make<TrueVictoryRoom>(), 3, 4);
    } else if (areRewardsUp()) {
        Services::music->returnToMainTrack();
        goTo(make<TreasureRoomBoss>());
    }
}

void ProceedButton::goTo(Ref<AbstractRoom> room, int x, int y) {
    closeScreen();
    Dungeon::leaveFor(room, x, y);
}

void ProceedButton::leaveAct(AbstractRoom& room) {
    if (warnOfRewards(true) || showRewardTip()) return;
    auto& treasury = static_cast<TreasureRoomBoss&>(room);
    if (!treasury.choseRelic && !std::exchange(treasury.isWarned, true)) return openTip(2);
    if (!treasury.choseRelic) BossRelicSelectScreen::recordSkip(*treasury.chest);
    changeMusic();
    Dungeon::startFadeOut();
    Dungeon::dungeonFinished = true;
    hideButton();
}

void ProceedButton::leaveRewards(AbstractRoom& room) {
    if (room.is<EventRoom>()) {
        if (room.event && room.event->endsWithRewards) return openMapOverRewards();
        if (warnOfRewards(true)) return;
        closeScreen(); // the event goes on
        return hideButton();
    }
    const bool isShop = room.is<ShopRoom>();
    if (warnOfRewards(isShop) || showRewardTip()) return;
    if (room.is<ZereRoom>()) room.phase = RoomPhase::COMPLETE;
    for (const auto& reward : rewards()) reward->recordSkip();
    if (!isShop) return openMapOverRewards();
    // A shop's rewards came with something bought, and there may be more to buy.
    room.rewards.clear();
    room.rewardScreenShown = false;
    Dungeon::combatRewardScreen->clear();
    labelProceedButton("ShopRoom", 1);
    closeScreen();
}

// Three relics at once look like a choice of one, so the first time a tip says that all may be taken.
bool ProceedButton::showRewardTip() {
    const auto isRelic = [](const auto& reward) { return reward->type == RewardType::RELIC; };
    if (std::ranges::count_if(rewards(), isRelic) != 3 || !std::exchange(rewardTipPending, false))
        return false;
    openTip(0);
    return true;
}

// ---- drawing

void ProceedButton::render(SpriteBatch& batch) const {
    if (isGone()) return;
    const float wave = std::cos(pulse), size = 1.05f + wave / 100;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, Images::TOP_PANEL_PROCEED_BUTTON_SHADOW, x(), y(), size);
    const bool isInviting = areRewardsUp() && rewards().empty();
    batch.setTint(isInviting ? Color(1, 0.9f, 0.2f, 0.6f + wave / 5) : Settings::QUARTER_BLACK_COLOR);
    drawButtonPicture(batch, Images::TOP_PANEL_PROCEED_BUTTON_OUTLINE, x(), y(), size);
    drawFace(batch, Images::TOP_PANEL_PROCEED_BUTTON, x(), y());
    drawLabel(batch);
}

} // namespace quillmarn
