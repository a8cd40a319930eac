// What the fall of a boss means to the run.
#include <algorithm>

#include "engine/math/MathUtils.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

void AbstractMonster::startBossDefeatMusic() {
    MusicMaster& music = *Services::music;
    music.silenceTemporaryTracksAtOnce();
    music.silenceMainTracksAtOnce();
    Services::sound->play("BOSS_VICTORY_STINGER");
    const int stinger = engine::MathUtils::randomIntBetween(1, 4);
    music.startTemporaryTrackLooping(AbstractDungeon::actId == "DuvAvuvir"
                                         ? "KDR_EndingStinger_v1.ogg"
                                         : "KDR_BossVictoryStinger_" + std::to_string(stinger) +
                                               "_v3_MUSIC.ogg",
                                     false);
}

static void countBoss() {
    ++AbstractDungeon::bossCount;
    StatsCounters::countBossKill();
    if (GameActionManager::turn < 2) UnlockTracker::grantAchievement("YOU_ARE_NOTHING");
    if (GameActionManager::damageReceivedThisCombat <= GameActionManager::hpLossThisCombat) {
        UnlockTracker::grantAchievement("PERFECT");
        ++CurrentRun::perfect;
    }
}

void AbstractMonster::handleBossDefeat() {
    deathFadeTimer += Settings::fastMode ? 0.7f : 1.5f;
    AbstractDungeon::scene->fadeAmbienceIn();
    if (!AbstractDungeon::roomOfCurrentNode()->event) countBoss();
    startBossDefeatMusic();
    walk(AbstractDungeon::player->blights, [](AbstractBlight& it) { it.reactToBossDefeated(); });
}

void AbstractMonster::checkFinalVictoryAchievements() {
    // The run is not over yet: it is endless, or a second boss is still to come.
    if (Settings::isEndless ||
        (AbstractDungeon::ascensionLevel >= 20 && AbstractDungeon::bossList.size() == 2))
        return;
    if (!Settings::isFinalActAvailable || !Settings::hasRubyKey || !Settings::hasEmeraldKey ||
        !Settings::hasSapphireKey)
        CurrentRun::stopClock = true;
    const AbstractPlayer& climber = *AbstractDungeon::player;
    const auto& deck = climber.masterDeck.cards;
    const std::pair<bool, const char*> achievements[] = {
        {CurrentRun::playtime <= 1200, "SPEED_CLIMBER"},
        {deck.size() <= 5, "MINIMALIST"},
        {std::ranges::none_of(deck,
                              [](const auto& card) {
                                  return card->rarity == CardRarity::UNCOMMON ||
                                         card->rarity == CardRarity::RARE;
                              }),
         "COMMON_SENSE"},
        {climber.relics.size() == 1, "ONE_RELIC"}};
    for (const auto& [isEarned, key] : achievements)
        if (isEarned) UnlockTracker::grantAchievement(key);
    if (Settings::isDailyRun && !Settings::seedSet) UnlockTracker::unlockLuckyDay();
}

} // namespace quillmarn
