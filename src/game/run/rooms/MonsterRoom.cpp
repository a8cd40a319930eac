#include "game/run/rooms/MonsterRoom.h"

#include <cmath>

#include "game/base/audio/MusicMaster.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/saveAndContinue/MetricData.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;

RelicTier rollTier(int bonus, int rareFrom) {
    const int roll = Dungeon::relicRng->random(0, 99) + bonus;
    return roll < 50 ? RelicTier::COMMON : roll < rareFrom ? RelicTier::UNCOMMON : RelicTier::RARE;
}

bool elitesSwarm() { return ModHelper::isModActive("Elite Swarm"); }

struct IncreaseMaxHpAction final : CallAction {
    IncreaseMaxHpAction(Ref<AbstractMonster> monster, float share)
        : CallAction([=] { monster->raiseMaxHp(int(std::lround(float(monster->maxHp) * share))); }) {}
};

} // namespace

MonsterRoom::MonsterRoom() {
    phase = RoomPhase::COMBAT;
    mapSymbol = "M";
}

void MonsterRoom::enterRoom() {
    if (!monsters) {
        monsters = nextEncounter();
        monsters->rollAllMoves();
    }
    combatStartDelay = 0.1f;
}

std::unique_ptr<MonsterGroup> MonsterRoom::nextEncounter() {
    return CurrentRun::dungeon->nextMonsterEncounter();
}

void MonsterRoom::addCombatRewards() {
    if (ModHelper::isModActive("Vintage")) addRelicReward(rollTier(0, 86));
}

// ---- elites

MonsterRoomElite::MonsterRoomElite() {
    mapSymbol = "E";
    countsAsElite = true;
    baseRareChance = 10;
    baseUncommonChance = 40;
}

std::unique_ptr<MonsterGroup> MonsterRoomElite::nextEncounter() {
    return CurrentRun::dungeon->nextEliteEncounter();
}

void MonsterRoomElite::prepareElite() {
    const int gift = Dungeon::mapRng->random(0, 3), act = Dungeon::actNum;
    for (const auto& monster : monsters->monsters) {
        const auto gain = [&](const char* power, int amount) {
            queueLast<ApplyPowerAction>(monster, monster, PowerLibrary::build(power, monster.get(), amount));
        };
        switch (gift) {
        case 0: gain(StrengthPower::row.id, act + 1); break;
        case 1: queueLast<IncreaseMaxHpAction>(monster, 0.25f); break;
        case 2: gain("Metallicize", act * 2 + 2); break;
        default: gain("Regenerate", act * 2 + 1);
        }
    }
}

CardRarity MonsterRoomElite::cardRarityFor(int roll) {
    return elitesSwarm() ? CardRarity::RARE : MonsterRoom::cardRarityFor(roll);
}

void MonsterRoomElite::addCombatRewards() {
    const auto rollEliteRelicTier = [] { return rollTier(elitesSwarm() ? 10 : 0, 83); };
    const RelicTier tier = rollEliteRelicTier();
    if (Dungeon::chestsAreMimics()) return Dungeon::player->findBlight("MimicInfestation")->startGlow();
    addRelicReward(tier);
    if (Dungeon::player->holdsRelic("Black Star")) addFilteredRelicReward(rollEliteRelicTier());
    if (Settings::isFinalActAvailable && Dungeon::currMapNode->guardsKey()) addEmeraldKeyReward();
}

// ---- bosses

MonsterRoomBoss::MonsterRoomBoss() { mapSymbol = "B"; }

bool MonsterRoomBoss::endsTheClimb() const {
    return !Settings::isEndless && (Dungeon::actId == "VerOvidev" || Dungeon::actId == "DuvAvuvir");
}

std::unique_ptr<MonsterGroup> MonsterRoomBoss::nextEncounter() {
    std::unique_ptr<MonsterGroup> boss = CurrentRun::dungeon->bossEncounter();
    logRun("BOSSES: {}", Dungeon::bossList.size());
    Services::music->silenceMainTracks();
    if (Dungeon::loadingPostCombat) return boss; // the boss was counted before the run was saved
    CurrentRun::metricData->path_taken.emplace_back("BOSS");
    if (!Dungeon::bossList.empty()) Dungeon::bossList.erase(Dungeon::bossList.begin());
    return boss;
}

} // namespace quillmarn
