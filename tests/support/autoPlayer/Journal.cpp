#include "support/autoPlayer/Journal.h"

#include "compat/LogManager.h"
#include "game/QuillmarnGame.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"

#include <fmt/format.h>

namespace support {

using namespace quillmarn;
using Dungeon = AbstractDungeon;

static std::string describeRoom() {
    const AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    return fmt::format("floor {} of {}, room \"{}\" {}", Dungeon::floorNum, Dungeon::actId, room.mapSymbol,
                       room.event      ? room.event->row.id
                       : room.monsters ? Dungeon::lastCombatKey
                                       : "");
}

std::string whereabouts() {
    if (const auto& menu = QuillmarnGame::mainMenuScreen)
        return fmt::format("menu screen {}", int(menu->screen));
    if (!QuillmarnGame::dungeon) return "between two acts";
    return fmt::format("{}, phase {}, turn {}, screen {}", describeRoom(),
                       int(Dungeon::roomOfCurrentNode()->phase), GameActionManager::turn,
                       int(Dungeon::screen));
}

void Journal::noteState() {
    const AbstractPlayer& player = *Dungeon::player;
    std::string line =
        fmt::format("{}: {}/{} HP, {} gold;", describeRoom(), player.currentHp, player.maxHp, player.gold);
    for (const auto& card : player.masterDeck.cards) line += " " + card->idWithUpgradeCount() + ",";
    for (const auto& relic : player.relics) line += " " + relic->relicId + ",";
    for (const auto& potion : player.potions) line += " " + potion->potionId + ",";
    compat::LogManager::obtainLogger().logPlain(line);
    lines.push_back(std::move(line));
    floor = Dungeon::floorNum;
}

void Journal::noteBelongings() {
    const AbstractPlayer& player = *Dungeon::player;
    for (const auto& card : player.masterDeck.cards) noteMet("card", card->cardId);
    for (const auto& relic : player.relics) noteMet("relic", relic->relicId);
    for (const auto& potion : player.potions) noteMet("potion", potion->potionId);
    if (const auto& event = Dungeon::roomOfCurrentNode()->event) noteMet("event", event->row.id);
}

void Journal::noteMet(std::string_view kind, std::string_view id) {
    met.insert(fmt::format("{} {}", kind, id));
}

uint64_t Journal::fingerprint() const {
    uint64_t hash = 0xCBF29CE484222325;
    for (const std::string& line : lines)
        for (const char c : line) hash = (hash ^ uint8_t(c)) * 0x100000001B3;
    return hash;
}

} // namespace support
