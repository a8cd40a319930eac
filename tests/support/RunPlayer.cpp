#include "support/RunPlayer.h"

#include "engine/math/MathUtils.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Settings.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventDialog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/rewards/Chests.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/panels/TopPanel.h"

#include <fmt/format.h>

namespace support {

using namespace quillmarn;
using Dungeon = AbstractDungeon;

namespace {

constexpr int UP = 19, DOWN = 20, RIGHT = 22, ENTER = 66, ESCAPE = 131, GO_ON = 33;
constexpr int STEPS_FOR_A_FLOOR = 20'000, TURNS_WITHOUT_HELP = 4;

bool hasEnded() {
    return Dungeon::screen == CurrentScreen::DEATH || Dungeon::screen == CurrentScreen::VICTORY;
}

} // namespace

bool RunPlayer::playToTheEnd() {
    engine::MathUtils::sharedRandom() =
        engine::RandomXS128(dice.nextInt(1000)); // where things lie, and how long they take
    for (int floor = -1, steps = 0; !hasEnded(); ++steps) {
        if (std::exchange(floor, Dungeon::floorNum) != Dungeon::floorNum) steps = 0;
        if (steps == STEPS_FOR_A_FLOOR) return false;
        driver.frames();
        if (!QuillmarnGame::dungeonTransitionScreen && !Dungeon::isFadingOut && !hasEnded()) step();
        driver.recordingGL.calls.clear();
        driver.recordingGL.draws.clear();
    }
    return true;
}

std::string RunPlayer::whereabouts() const {
    const AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    return fmt::format("floor {} of {} with {} cards and {} gold, room \"{}\" in phase {}, {}, screen {}",
                       Dungeon::floorNum, Dungeon::actId, Dungeon::player->masterDeck.cardCount(),
                       Dungeon::player->gold, room.mapSymbol, int(room.phase),
                       room.event ? room.event->row.id : Dungeon::lastCombatKey, int(Dungeon::screen));
}

void RunPlayer::step() {
    using enum CurrentScreen;
    if (way == Way::HELPED) help();
    if (QuillmarnGame::isPopupOpen || Dungeon::topPanel->hasFocus()) return driver.press(ESCAPE);
    switch (Dungeon::screen) {
    case NONE: return Dungeon::inCombat() ? fight() : visitRoom();
    case MAP: return chooseWay();
    case COMBAT_REWARD: return takeRewards();
    case GRID:
    case HAND_SELECT:
    case CARD_REWARD:
    case BOSS_REWARD: return pressKeys({RIGHT, RIGHT, DOWN, ENTER, ENTER, GO_ON});
    case SHOP: return pressKeys({RIGHT, RIGHT, RIGHT, DOWN, DOWN, UP, ENTER, ENTER, ENTER, ESCAPE});
    case DOOR_UNLOCK:
    case NO_INTERACT:
    case FTUE: return pressKeys({ENTER, GO_ON});
    default: return driver.press(ESCAPE);
    }
}

void RunPlayer::help() {
    AbstractPlayer& player = *Dungeon::player;
    player.maxHp = std::max(player.maxHp, 400);
    if (!player.dead) player.currentHp = player.maxHp;
    std::erase_if(player.powers, [](const auto& power) { return power->id == "EndTurnDeath"; });
    if (Dungeon::actNum == 3)
        Settings::hasRubyKey = Settings::hasEmeraldKey = Settings::hasSapphireKey = true;
}

void RunPlayer::fight() {
    if (!gameWaitsForPlayer()) return;
    const int turn = GameActionManager::turn;
    if (std::exchange(helpedTurn, turn) != turn) {
        if (oneIn(3)) return usePotion();
        if (way == Way::HELPED && turn > TURNS_WITHOUT_HELP)
            return queueLast<DamageAllEnemiesAction>(Dungeon::player,
                                                     DamageInfo::buildDamageMatrix(40 * turn, true),
                                                     DamageType::HP_LOSS, AttackEffect::NONE);
    }
    fighter.update();
}

void RunPlayer::usePotion() {
    const Ref<AbstractPotion> potion = anyOf(Dungeon::player->potions);
    tap(potion->hitbox);
    if (!Dungeon::topPanel->hasFocus()) return;
    driver.tap(potion->posX, float(Settings::screenHeight) - 186 * Settings::scale);
    if (!Dungeon::topPanel->hasFocus()) return;
    for (const auto& monster : Dungeon::monstersInRoom()->monsters)
        if (!monster->isGoneFromFight()) return tap(monster->hitbox);
}

void RunPlayer::visitRoom() {
    AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    const AbstractChest* chest = nullptr;
    if (auto* treasure = dynamic_cast<TreasureRoom*>(&room)) chest = treasure->chest.get();
    if (auto* treasure = dynamic_cast<TreasureRoomBoss*>(&room)) chest = treasure->chest.get();
    const ProceedButton& proceed = *Dungeon::overlayMenu->proceedButton;
    if (room.event && room.event->dialog->isShown && !room.event->dialog->options.empty())
        tap(anyOf(room.event->dialog->options).hitbox);
    else if (chest && !chest->isOpen && !oneIn(8))
        tap(chest->hitbox);
    else if (!proceed.isHidden && oneIn(4))
        tap(proceed.hitbox);
    else
        pressKeys({RIGHT, DOWN, ENTER});
}

void RunPlayer::chooseWay() {
    DungeonMapScreen& screen = *Dungeon::dungeonMapScreen;
    if (screen.isLeaving()) return;
    if (!DungeonMapScreen::mayLeaveRoom()) return driver.press(ESCAPE);
    std::vector<const Hitbox*> open;
    for (const auto& landing : screen.map.landings)
        if (landing.state == DungeonMap::Landing::OPEN) open.push_back(&landing.hitbox);
    tap(open.empty() ? screen.map.bossHitbox : *anyOf(open));
}

void RunPlayer::takeRewards() {
    const auto& rewards = Dungeon::combatRewardScreen->rewards;
    tap(rewards.empty() || oneIn(8) ? Dungeon::overlayMenu->proceedButton->hitbox : anyOf(rewards)->hitbox);
}

void RunPlayer::pressKeys(std::initializer_list<int> keys) {
    driver.press(keys.begin()[dice.nextInt(int(keys.size()))]);
}

void RunPlayer::tap(const Hitbox& box) { driver.tap(box.cX, box.cY); }

} // namespace support
