#include "game/dungeons/Vadidova.h"

#include "game/monsters/MonsterHelper.h"
#include "game/scenes/AbstractScene.h"

namespace quillmarn {

namespace {

using enum MonsterHelper::Pool;

void addEncounters(std::vector<std::string>& list, MonsterHelper::Pool pool, int count) {
    const std::string last = list.empty() ? "" : list.back();
    for (std::string& key : MonsterHelper::drawEncounters(1, pool, count, *AbstractDungeon::monsterRng, last))
        list.push_back(std::move(key));
}

} // namespace

Vadidova::Vadidova() : AbstractDungeon("Vadidova", 1, Color(0x1E0F0AFF)) {}

void Vadidova::buildMonsterLists() {
    addEncounters(monsterList, FIRST_FLOORS, 3);
    addStrongEncounters(13);
    addEliteEncounters(10);
}

void Vadidova::addStrongEncounters(int count) { addEncounters(monsterList, LATER, count); }
void Vadidova::addEliteEncounters(int count) { addEncounters(eliteMonsterList, ELITE, count); }
void Vadidova::chooseBosses() { addEncounters(bossList, BOSS, 1); }

std::unique_ptr<AbstractScene> Vadidova::createScene() const {
    return std::make_unique<AbstractScene>("bottomScene");
}

} // namespace quillmarn
