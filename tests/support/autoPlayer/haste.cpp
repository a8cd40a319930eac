// How AutoPlayer presses things in haste, and which.
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventDialog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/rewards/Chests.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/shop/Merchant.h"
#include "game/run/shop/ShopScreen.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/campfire/CampfireUI.h"
#include "game/run/ui/panels/PilePanel.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "support/autoPlayer/table.h"

namespace support {

// Where things lie, and where buttons come up. The settings are left out, since they lead out of the run.
static std::vector<Point> temptations() {
    using enum CurrentScreen;
    std::vector<Point> points;
    const auto add = [&](const auto&... things) { (points.push_back(middleOf(things.hitbox)), ...); };
    const auto addAll = [&](const auto& list) {
        for (const auto& item : list) add(*item);
    };
    const TopPanel& bar = *Dungeon::topPanel;
    const OverlayMenu& overlay = *Dungeon::overlayMenu;
    add(bar.map, bar.deck, *overlay.cancelButton, *overlay.proceedButton, Dungeon::shopScreen->buyButton);
    addAll(player().potions);
    for (const Hitbox* button : {&bar.potionPopUp->useButton, &bar.potionPopUp->discardButton})
        if (!bar.potionPopUp->isHidden) points.push_back(middleOf(*button));

    switch (Dungeon::screen) {
    case NONE:
        if (Dungeon::inCombat()) {
            add(*overlay.drawPilePanel, *overlay.discardPilePanel, *overlay.endTurnButton);
            break;
        }
        if (const auto& event = room().event)
            for (const auto& option : event->dialog->options) add(option);
        if (const auto* rest = Dungeon::currentRoom<RestRoom>()) addAll(rest->campfireUI->options);
        if (const auto* stall = Dungeon::currentRoom<ShopRoom>()) add(*stall->merchant);
        if (const auto* chest = chestInRoom()) add(*chest);
        break;
    case MAP:
        for (const auto& landing : Dungeon::dungeonMapScreen->map.landings)
            if (DungeonMapScreen::isNextRoom(*landing.node)) add(landing);
        break;
    case HAND_SELECT:
        add(Dungeon::handCardSelectScreen->confirmButton);
        addAll(player().hand.cards);
        break;
    case CARD_REWARD:
        add(Dungeon::cardRewardScreen->skipButton, Dungeon::cardRewardScreen->bowlButton);
        addAll(Dungeon::cardRewardScreen->cards);
        break;
    case BOSS_REWARD:
        for (const auto& offer : Dungeon::bossRelicScreen->offers) add(offer);
        break;
    case SHOP:
        for (Ware* ware : Dungeon::shopScreen->stock->wares()) points.push_back(middleOf(ware->hitbox()));
        break;
    case GRID: addAll(Dungeon::gridSelectScreen->shownCards().cards); break;
    case COMBAT_REWARD: addAll(Dungeon::combatRewardScreen->rewards); break;
    default: break;
    }
    return points;
}

// For some seconds, presses whatever lies there, mostly cards. The next step sees what has come of it.
void AutoPlayer::hurry() {
    const auto pause = [this] { hands.driver.frames(roll(HASTE, 19)); }; // each tap takes two more frames
    hands.driver.frameLength = 1 / 60.f;
    for (int presses = 5 + roll(HASTE, 20); presses > 0 && Game::dungeon && !hasEnded(); --presses) {
        const auto& hand = player().hand.cards;
        if (!Dungeon::inCombat() || Dungeon::isScreenUp || hand.empty() || oneIn(4, HASTE)) {
            const std::vector<Point> points = temptations();
            hands.tap(anyOf(points, HASTE));
        } else {
            const Point card = placeOf(*anyOf(hand, HASTE));
            const Point target = middleOf(anyOf(room().monsters->monsters, HASTE)->hitbox);
            if (oneIn(2, HASTE)) {
                hands.drag(card, target);
            } else {
                hands.tap(card);
                pause();
                hands.tap(target);
            }
        }
        pause();
    }
    hands.driver.frameLength = plan.frameLength;
    hasHurried = true;
}

} // namespace support
