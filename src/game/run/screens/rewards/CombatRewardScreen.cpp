#include "game/run/screens/rewards/CombatRewardScreen.h"

#include <algorithm>

#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/GameTips.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

constexpr float SHEET_Y = -68, WINDOW_TOP = 190, WINDOW_BOTTOM = -386; // from the screen's middle
constexpr float ROW_STEP = 96;

float fromMiddle(float pixels) { return onScreenY(0.5f) + scaled(pixels); }

int cardRewardsOf(const AbstractRoom& room) {
    if (room.is<EventRoom>()) return room.event && !room.event->skipCardReward;
    if (!room.is<MonsterRoom>()) return 0;
    const bool isOrdinary = !room.is<MonsterRoomElite>() && !room.is<MonsterRoomBoss>();
    return 1 + (isOrdinary && Dungeon::player->holdsRelic("Prayer Wheel"));
}

} // namespace

CombatRewardScreen::CombatRewardScreen()
    : scroller({.from = fromMiddle(WINDOW_TOP), .to = fromMiddle(WINDOW_BOTTOM), .barFrom = scaled(1)},
               ScrollBar(0, 0, scaled(480))) {}

// ---- the list

void CombatRewardScreen::open() {
    openLabelled(LocalizedStrings::getUIStrings("CombatRewardScreen").TEXT[0]);
}

void CombatRewardScreen::openLabelled(std::string label, bool escaped) {
    AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    escaped ? clear() : buildRewardList(room);
    room.rewardScreenShown = isUntouched = true;
    for (const auto& reward : rewards)
        if (reward->relic) UnlockTracker::noteRelicSeen(reward->relic->relicId);
    if (room.is<ShopRoom>()) // where the button leads back to the wares
        labelProceedButton("ShopRoom", 2);
    title = std::move(label);
    tip = Services::gameTips->nextTip();
    scroller.jumpTo(0);
    focus = NO_FOCUS;
    lower(1);
    becomeCurrent(CurrentScreen::COMBAT_REWARD);
    reopen();
}

// Card rewards for a fight are rolled here and are not among the room's rewards, so a list that is built anew
// takes them over from the old one.
void CombatRewardScreen::buildRewardList(AbstractRoom& room) {
    const std::vector<Ref<RewardItem>> before = std::exchange(rewards, room.rewards);
    if (room.rewardScreenShown) {
        for (const auto& reward : before)
            if (reward->type == RewardType::CARD && std::ranges::count(rewards, reward) == 0)
                rewards.push_back(reward);
        return;
    }
    for (int count = cardRewardsOf(room); count > 0; --count)
        if (const auto reward = make<RewardItem>(); !reward->cards.empty()) rewards.push_back(reward);
}

void CombatRewardScreen::reopen() {
    positionRewards();
    coverRoom();
    hideCancelButton();
    Dungeon::overlayMenu->proceedButton->showButton();
    Dungeon::dynamicBanner->appearWith(title);
}

void CombatRewardScreen::onClose() {
    Dungeon::dynamicBanner->hide();
    RunScreen::onClose();
}

void CombatRewardScreen::lower(float share) {
    below = share;
    scroller.bar->setCenter(onScreenX(0.5f) + scaled(340),
                            lowered(fromMiddle((WINDOW_TOP + WINDOW_BOTTOM) / 2)));
}

float CombatRewardScreen::lowered(float y) const { return y - below * onScreenY(1); }

void CombatRewardScreen::positionRewards() {
    for (int i = 0; const auto& reward : rewards)
        reward->placeAt(lowered(scroller.onScreen(scaled(ROW_STEP) * (float(i++) + 0.5f))));
}

void CombatRewardScreen::remove(const RewardItem* reward) {
    isUntouched = false;
    std::erase(Dungeon::roomOfCurrentNode()->rewards, reward);
    std::erase(rewards, reward);
    positionRewards();
}

void CombatRewardScreen::clear() { rewards.clear(); }

// ---- frame

bool CombatRewardScreen::isInWindow(const RewardItem& reward) const {
    const float margin = scaled(ROW_STEP / 4), y = reward.hitbox.cY;
    return y < lowered(fromMiddle(WINDOW_TOP)) - margin && y > lowered(fromMiddle(WINDOW_BOTTOM)) + margin;
}

void CombatRewardScreen::update() {
    if (below > 0) lower(MathHelper::easeScaleFast(below, 0));
    const bool isInPlace = below < 0.04f; // within half a row; while the list rises, it takes no press
    const int count = int(rewards.size());
    scroller.update(scaled(ROW_STEP) * float(count));
    positionRewards();
    focus = stepFocus(focus, {.count = count});
    if (focus != NO_FOCUS && isInPlace) {
        scroller.reveal(rewards[focus]->hitbox);
        pointAt(rewards[focus]->hitbox);
    }
    for (const auto& reward : rewards) reward->update(isInPlace && isInWindow(*reward) && !scroller.isDrag());
    claimOne();
}

// Claims one reward in a frame: a relic may build the list anew, or open another screen.
void CombatRewardScreen::claimOne() {
    const auto asked = std::ranges::find_if(rewards, [](const auto& reward) { return reward->isDone; });
    if (asked == rewards.end()) return;
    const Ref<RewardItem> reward = *asked;
    reward->isDone = false;
    if (reward->claim()) remove(reward.get());
}

void CombatRewardScreen::render(SpriteBatch& batch) {
    const float middle = onScreenX(0.5f);
    batch.setTint(Color::WHITE);
    drawCentered(batch, Images::REWARD_REWARD_SCREEN_SHEET, middle, lowered(fromMiddle(SHEET_Y)), scaled(1));
    for (const auto& reward : rewards)
        if (isInWindow(*reward)) reward->render(batch);
    scroller.render(batch);
    Dungeon::overlayMenu->proceedButton->render(batch); // over the dimming
    if (rewards.empty())
        FontHelper::drawTextCentered(batch, FontHelper::SRV_quoteFont,
                                     LocalizedStrings::getUIStrings("CombatRewardScreen").TEXT[1], middle,
                                     lowered(fromMiddle(SHEET_Y)), Color(0xC9B48AFF));
    FontHelper::drawTextCentered(batch, FontHelper::tipHeaderFont, Services::gameTips->tipLabel(), middle,
                                 lowered(fromMiddle(-452)), Settings::GOLD_COLOR);
    FontHelper::drawTextCentered(batch, FontHelper::SRV_quoteFont, tip, middle, lowered(fromMiddle(-490)),
                                 Settings::CREAM_COLOR);
}

} // namespace quillmarn
