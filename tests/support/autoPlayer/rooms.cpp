// How AutoPlayer finds its way on the map, and what it does in a room outside of a fight.
#include "game/base/core/RunFlags.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventDialog.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/shop/Merchant.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/campfire/CampfireUI.h"
#include "support/autoPlayer/table.h"

namespace support {

namespace {

std::set<const MapRoomNode*> waysToEmeraldKey() {
    std::set<const MapRoomNode*> ways;
    const std::vector<MapRoomNode*> nodes = nodesOnWays(Dungeon::actMap);
    for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) {
        const auto comesNext = [&](const MapRoomNode* above) { return (*node)->leadsTo(*above); };
        if ((*node)->holdsEmeraldKey || std::ranges::any_of(ways, comesNext)) ways.insert(*node);
    }
    return ways;
}

bool isKey(const RewardItem& reward) {
    return reward.type == RewardType::EMERALD_KEY || reward.type == RewardType::SAPPHIRE_KEY;
}

bool isWaitingForAnswer(const EventDialog& dialog) {
    return dialog.isShown && !dialog.options.empty() &&
           std::ranges::all_of(dialog.options, &LargeDialogOptionButton::isReady);
}

} // namespace

AbstractChest* chestInRoom() {
    if (auto* treasury = Dungeon::currentRoom<TreasureRoom>()) return treasury->chest.get();
    auto* const bosses = Dungeon::currentRoom<TreasureRoomBoss>();
    return bosses ? bosses->chest.get() : nullptr;
}

void AutoPlayer::chooseWay() {
    const DungeonMapScreen& screen = *Dungeon::dungeonMapScreen;
    if (screen.isLeaving()) return void(hands.driver.frames());
    const MapRoomNode& here = *Dungeon::currMapNode;
    if (!DungeonMapScreen::mayLeaveRoom() || (here.y >= 0 && !here.hasOutgoingEdges())) return goBack();
    journal.noteBelongings();
    if (oneIn(8, WAY) && usePotion()) return;

    const std::set<const MapRoomNode*> wanted =
        plan.seeksKeys && !Settings::hasEmeraldKey ? waysToEmeraldKey() : std::set<const MapRoomNode*>();
    std::vector<const Hitbox*> open, toKey;
    for (const DungeonMap::Landing& landing : screen.map.landings) {
        if (!DungeonMapScreen::isNextRoom(*landing.node)) continue;
        open.push_back(&landing.hitbox);
        if (wanted.contains(landing.node.get())) toKey.push_back(&landing.hitbox);
    }
    const Hitbox& next =
        here.leadsToBoss() ? screen.map.bossHitbox : *anyOf(toKey.empty() ? open : toKey, WAY);
    hands.insist(
        "go on to the next room", [&] { return screen.isLeaving(); },
        [&] {
            if (hands.scrollTo([&] { return middleOf(next); })) hands.tap(middleOf(next));
        });
}

void AutoPlayer::visitRoom() {
    const auto* const rest = Dungeon::currentRoom<RestRoom>();
    const auto* const stall = Dungeon::currentRoom<ShopRoom>();
    if (plan.holdsOddThings && dueCards.empty() && room().phase != RoomPhase::INCOMPLETE &&
        !std::exchange(visit.hasFound, true))
        return findOddThings();
    if (room().event && isWaitingForAnswer(*room().event->dialog)) return answerEvent(*room().event->dialog);
    if (rest && !rest->campfireUI->optionChosen && rest->campfireUI->hasUsableOption())
        return useCampfire(*rest->campfireUI);
    if (AbstractChest* chest = chestInRoom(); chest && !chest->isOpen && isNew(chest))
        return approachChest(*chest);
    if (stall && isNew(stall)) {
        hands.tapAway("call the merchant", stall->merchant->hitbox);
        if (!plan.isRestless || oneIn(2, WHIM)) visit.considered.insert(stall);
        return;
    }
    if (room().is<TrueVictoryRoom>()) return hands.tap({onScreenX(0.5f), onScreenY(0.5f)});
    proceed();
}

void AutoPlayer::answerEvent(EventDialog& dialog) {
    const Ref<AbstractEvent> event = room().event;
    journal.noteBelongings();
    std::vector<Point> possible;
    for (const LargeDialogOptionButton& option : dialog.options)
        if (!option.isDisabled) possible.push_back(middleOf(option.hitbox));
    const Point option = anyOf(possible, ROOM);
    hands.insist(
        "take the option", [&] { return !isWaitingForAnswer(dialog); }, [&] { hands.tap(option); });
}

void AutoPlayer::useCampfire(CampfireUI& fire) {
    auto options = those(fire.options, [](const auto& option) { return option.usable; });
    const auto key =
        those(options, [](const AbstractCampfireOption& option) { return option.is<RecallOption>(); });
    if (plan.seeksKeys && !key.empty() && Dungeon::actNum == 3) options = key;
    const AbstractCampfireOption& option = *anyOf(options, ROOM);
    if (!hands.waitUntilStill([&] { return middleOf(option.hitbox); })) return;
    if (hands.tapUntil("choose at the fire", option.hitbox,
                       [&] { return fire.optionChosen || !fire.confirmButton.isHidden; }))
        hands.tapUntil("confirm at the fire", fire.confirmButton.hitbox, [&] { return fire.optionChosen; });
}

void AutoPlayer::approachChest(AbstractChest& chest) {
    const bool isNeeded = room().is<TreasureRoomBoss>() ? TreasureRoomBoss::holdsBlights()
                                                        : plan.seeksKeys && !Settings::hasSapphireKey;
    if (!isNeeded && oneIn(10, ROOM))
        visit.considered.insert(&chest);
    else
        hands.tapUntil("open the chest", chest.hitbox, [&] { return chest.isOpen; });
}

void AutoPlayer::shop() {
    ShopScreen& screen = *Dungeon::shopScreen;
    const auto wares = those(screen.stock->wares(), [this](const Ware& ware) {
        return !ware.sold && ware.isAffordable() && isNew(&ware);
    });
    if (wares.empty()) return goBack();
    Ware& ware = *anyOf(wares, LOOT);
    visit.considered.insert(&ware);
    const Button& buy = screen.buyButton;
    if (oneIn(4, LOOT) || !hands.waitUntilStill([&] { return middleOf(ware.hitbox()); })) return;
    if (!ware.isAffordable()) return; // gold was lost meanwhile
    if (const auto* offer = dynamic_cast<StoreCard*>(&ware)) expectInDeck(*offer->card);
    if (!plan.hasTouchscreen) return hands.look(), hands.tap(middleOf(ware.hitbox()));
    if (hands.tapUntil("pick the ware", ware.hitbox(), [&] { return !buy.isHidden; }))
        hands.tapUntil("buy the ware", buy.hitbox, [&] { return buy.isHidden; });
}

void AutoPlayer::takeReward() {
    const auto& list = Dungeon::combatRewardScreen->rewards;
    const auto rewards = those(list, [this](const RewardItem& reward) { return isNew(&reward); });
    const auto keys = those(rewards, isKey);
    if (rewards.empty()) return proceed();
    const bool takesKey = plan.seeksKeys && !keys.empty();
    const Ref<RewardItem> reward = anyOf(takesKey ? keys : rewards, LOOT);
    visit.considered.insert(reward.get());
    visit.held.push_back(reward);
    if (!takesKey && oneIn(12, LOOT)) return;

    if (!hands.scrollTo([&] { return middleOf(reward->hitbox); })) return;
    if (reward->type == RewardType::POTION)
        return hands.look(), hands.tap(middleOf(reward->hitbox)); // only one tap, as the belt may be full
    hands.tapUntil("take the reward", reward->hitbox, [&] { return std::ranges::count(list, reward) == 0; });
}

// Leaves the room, or waits a frame while the room has nothing to offer yet.
void AutoPlayer::proceed() {
    const ProceedButton& button = *Dungeon::overlayMenu->proceedButton;
    if (button.isHidden) return void(hands.driver.frames());
    journal.noteBelongings();
    hands.tapUntil("proceed", button.hitbox, [&] { return button.isHidden; });
}

} // namespace support
