#include "game/content/acts/Vadidova.h"

#include "game/run/monsters/MonsterHelper.h"
#include "game/run/scenes/AbstractScene.h"

namespace quillmarn {

using enum MonsterHelper::Pool;

Vadidova::Vadidova() : AbstractDungeon("Vadidova", 1, Color(0x1E0F0AFF)) {}

void Vadidova::buildMonsterLists() {
    MonsterHelper::addEncounters(monsterList, 1, FIRST_FLOORS, 3, *monsterRng);
    addStrongEncounters(12);
    addEliteEncounters(10);
}

void Vadidova::addStrongEncounters(int count) {
    MonsterHelper::addEncounters(monsterList, 1, LATER, count, *monsterRng);
}
void Vadidova::addEliteEncounters(int count) {
    MonsterHelper::addEncounters(eliteMonsterList, 1, ELITE, count, *monsterRng);
}
void Vadidova::chooseBosses() { bossList = MonsterHelper::chooseBosses(1, *monsterRng); }

std::unique_ptr<AbstractScene> Vadidova::createScene() const {
    return std::make_unique<AbstractScene>("bottomScene");
}

} // namespace quillmarn
