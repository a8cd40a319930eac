#include "game/run/monsters/PointedMonster.h"

#include <algorithm>

#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"

namespace quillmarn {

PointedMonster::operator AbstractMonster*() const {
    const MonsterGroup* const group =
        AbstractDungeon::inCombat() ? AbstractDungeon::monstersInRoom() : nullptr;
    const auto isMeant = [this](const auto& it) { return it == monster && !it->dying && !it->escaping; };
    return group && std::ranges::any_of(group->monsters, isMeant) ? monster : nullptr;
}

} // namespace quillmarn
