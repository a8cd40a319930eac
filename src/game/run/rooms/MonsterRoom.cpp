#include "game/run/rooms/MonsterRoom.h"

#include "compat/LogManager.h"
#include "game/QuillmarnGame.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Random.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/saveAndContinue/MetricData.h"

namespace quillmarn {

MonsterRoom::MonsterRoom() {
    phase = RoomPhase::COMBAT;
    mapSymbol = "M";
}

void MonsterRoom::enterRoom() {
    if (!monsters) {
        AbstractDungeon::lastCombatKey = nextEncounter();
        compat::LogManager::obtainLogger().logInfo("MONSTER: " + AbstractDungeon::lastCombatKey);
        monsters = MonsterHelper::getEncounter(AbstractDungeon::lastCombatKey);
        if (!monsters) monsters = std::make_unique<MonsterGroup>(std::vector<Ref<AbstractMonster>>{});
        monsters->rollAllMoves();
    }
    combatStartDelay = 0.1f;
}

std::string MonsterRoom::nextEncounter() {
    if (AbstractDungeon::monsterList.empty()) QuillmarnGame::dungeon->addStrongEncounters(12);
    return AbstractDungeon::monsterList.front();
}

MonsterRoomElite::MonsterRoomElite() {
    mapSymbol = "E";
    countsAsElite = true;
    baseRareChance = 10;
    baseUncommonChance = 40;
}

std::string MonsterRoomElite::nextEncounter() {
    if (AbstractDungeon::eliteMonsterList.empty()) QuillmarnGame::dungeon->addEliteEncounters(10);
    return AbstractDungeon::eliteMonsterList.front();
}

void MonsterRoomElite::addCombatRewards() {
    const auto rollTier = [] {
        const int roll = AbstractDungeon::relicRng->random(0, 99);
        return roll < 50 ? RelicTier::COMMON : roll < 83 ? RelicTier::UNCOMMON : RelicTier::RARE;
    };
    addRelicReward(rollTier());
    if (AbstractDungeon::player->holdsRelic("Black Star")) addFilteredRelicReward(rollTier());
}

MonsterRoomBoss::MonsterRoomBoss() { mapSymbol = "B"; }

std::string MonsterRoomBoss::nextEncounter() {
    QuillmarnGame::metricData->path_taken.emplace_back("BOSS");
    QuillmarnGame::music->silenceMainTracks();
    if (!AbstractDungeon::bossList.empty())
        AbstractDungeon::bossList.erase(AbstractDungeon::bossList.begin());
    return AbstractDungeon::bossKey;
}

} // namespace quillmarn
