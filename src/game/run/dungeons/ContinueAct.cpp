// The act of a run that goes on after the game was closed.
#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/saveAndContinue/SaveFile.h"

namespace quillmarn {

void AbstractDungeon::continueAct(std::unique_ptr<AbstractDungeon> act, const SaveFile& save) {
    QuillmarnGame::dungeon = std::move(act);
    QuillmarnGame::dungeon->open();

    floorNum = save.floor_num;
    actNum = save.act_num;
    bossCount = save.spirit_count;
    restoreRunRngs(save);
    monsterList = save.monster_list;
    eliteMonsterList = save.elite_monster_list;
    bossList = save.boss_list;
    bossKey = save.boss;
    eventList = save.event_list;
    specialOneTimeEventList = save.one_time_event_list;
    commonRelicPool = save.common_relics;
    uncommonRelicPool = save.uncommon_relics;
    rareRelicPool = save.rare_relics;
    shopRelicPool = save.shop_relics;
    bossRelicPool = save.boss_relics;
    pathX = save.path_x;
    pathY = save.path_y;
    AbstractRoom::potionChanceBonus = save.potion_chance;

    QuillmarnGame::dungeon->furnish();
}

void AbstractDungeon::restoreRunRngs(const SaveFile& save) {
    const auto restore = [](std::unique_ptr<Random>& stream, int32_t counter) {
        stream = std::make_unique<Random>(*Settings::seed, counter);
    };
    restore(monsterRng, save.monster_seed_count);
    restore(eventRng, save.event_seed_count);
    restore(merchantRng, save.merchant_seed_count);
    restore(cardRng, save.card_seed_count);
    restore(treasureRng, save.treasure_seed_count);
    restore(relicRng, save.relic_seed_count);
    restore(potionRng, save.potion_seed_count);
    rareChanceOffset = save.card_random_seed_randomizer;
    createFloorRngs();
}

} // namespace quillmarn
