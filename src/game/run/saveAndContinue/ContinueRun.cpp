// Restores a run from the save that SaveRun.cpp took.
#include <algorithm>
#include <charconv>

#include "game/base/audio/MusicMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/blights/BlightHelper.h"
#include "game/run/cards/CardHelper.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/scenes/AbstractScene.h"
#include "game/run/ui/OverlayMenu.h"

namespace quillmarn {

namespace {

void restoreSettings(const SaveFile& save) {
    Settings::seed = save.seed;
    Settings::specialSeed = save.special_seed ? std::optional(save.special_seed) : std::nullopt;
    Settings::seedSet = save.seed_set;
    Settings::isFinalActAvailable = save.is_final_act_on;
    Settings::hasRubyKey = save.has_ruby_key;
    Settings::hasEmeraldKey = save.has_emerald_key;
    Settings::hasSapphireKey = save.has_sapphire_key;
    Settings::isDailyRun = save.is_daily;
    if (save.is_daily) Settings::dailyDate = save.daily_date;
    Settings::isTrial = save.is_trial;
    Settings::isEndless = save.is_endless_mode;
    ModHelper::setMods(save.daily_mods);
    AbstractPlayer::customMods = save.custom_mods;
}

void restoreScore(const SaveFile& save) {
    CurrentRun::monstersSlain = save.monsters_killed;
    CurrentRun::elites1Slain = save.elites1_killed;
    CurrentRun::elites2Slain = save.elites2_killed;
    CurrentRun::elites3Slain = save.elites3_killed;
    CurrentRun::goldGained = save.gold_gained;
    CurrentRun::champion = save.champions;
    CurrentRun::perfect = save.perfect;
    CurrentRun::combo = save.combo;
    CurrentRun::overkill = save.overkill;
    CurrentRun::mysteryMachine = save.mystery_machine;
    CurrentRun::playtime = double(save.play_time);
    CurrentRun::stopClock = save.stop_clock;
    *CurrentRun::metricData = save.metrics;
}

// Marks the card that was in the bottle, or if it is gone the last one of its id.
void bottle(AbstractPlayer& player, const std::optional<BottleSave>& bottled, bool AbstractCard::*mark) {
    AbstractCard* found = nullptr;
    if (!bottled) return;
    int twinsLeft = bottled->twin;
    for (const Ref<AbstractCard>& card : player.masterDeck.cards) {
        if (card->cardId != bottled->id) continue;
        found = card.get();
        if (bottled->describes(*card) && twinsLeft-- <= 0) break;
    }
    if (!found) return;
    found->*mark = true;
    player.refreshBottleDescriptions(*found);
}

void restoreBelongings(const SaveFile& save, AbstractPlayer& player) {
    player.masterDeck.emptyGroup();
    for (const CardSave& card : save.cards) {
        logRun("{}, {}", card.id, card.upgrades);
        player.masterDeck.putOnTop(CardLibrary::cardFromSave(card));
    }

    player.blights.clear();
    for (size_t i = 0; i < save.blights.size(); ++i) {
        const Ref<AbstractBlight> blight = BlightHelper::blightById(save.blights[i]);
        if (!blight) continue;
        const int increments = i < save.endless_increments.size() ? save.endless_increments[i] : 0;
        for (int n = 0; n < increments; ++n) blight->raiseMultiplier();
        blight->setIncrements(increments);
        blight->placeInBlightBarAt(player, int(player.blights.size()), false);
        if (i < save.blight_counters.size()) blight->assignCounter(save.blight_counters[i]);
        blight->composeOwnerDescription(player.chosenClass);
    }

    player.relics.clear();
    for (size_t i = 0; i < save.relics.size(); ++i) {
        const Ref<AbstractRelic> relic = RelicLibrary::relicById(save.relics[i])->createCopy();
        relic->placeInRelicBarReplacing(player, int(i), false);
        if (i < save.relic_counters.size()) relic->assignCounter(save.relic_counters[i]);
        relic->composeOwnerDescription(player.chosenClass);
    }

    player.potions.clear();
    player.setPotionSlots(save.potion_slots ? save.potion_slots : 3);
    for (size_t i = 0; i < save.potions.size(); ++i)
        player.putPotionInSlot(int(i), PotionHelper::potionById(save.potions[i]));

    const auto holds = [&](const char* relic) { return std::ranges::count(save.relics, relic) > 0; };
    if (holds("Bottled Flame")) bottle(player, save.bottled_flame, &AbstractCard::inBottleFlame);
    if (holds("Bottled Lightning")) bottle(player, save.bottled_lightning, &AbstractCard::inBottleLightning);
    if (holds("Bottled Tornado")) bottle(player, save.bottled_tornado, &AbstractCard::inBottleTornado);
}

} // namespace

bool CurrentRun::loadPlayerSave(AbstractPlayer& player) {
    saveFile = SaveAndContinue::loadSaveFile(player.chosenClass);
    if (!saveFile) return false;
    const SaveFile& save = *saveFile;
    AbstractDungeon::loadingPostCombat = false;
    AbstractDungeon::ascensionLevel = save.ascension_level;
    AbstractDungeon::isAscensionMode = save.is_ascension_mode;
    restoreSettings(save);
    restoreScore(save);

    player.currentHp = save.current_health;
    player.maxHp = save.max_health;
    player.gold = player.displayedGold = save.gold;
    player.masterHandSize = save.hand_size;
    player.masterMaxOrbs = save.max_orbs;
    player.energy = EnergyManager(save.red + save.green + save.blue);
    restoreBelongings(save, player);
    CardHelper::obtainedCards = save.obtained_cards;
    return true;
}

static void restoreReward(const RewardSave& reward, AbstractRoom& room) {
    const auto is = [&](RewardType type) { return reward.type == nameOf(type); };
    if (is(RewardType::GOLD)) return room.addGoldReward(reward.amount);
    if (is(RewardType::STOLEN_GOLD)) return room.addStolenGoldReward(reward.amount);
    if (is(RewardType::RELIC))
        return room.addGivenRelicReward(RelicLibrary::relicById(reward.id)->createCopy());
    if (is(RewardType::EMERALD_KEY)) return room.addEmeraldKeyReward();
    if (is(RewardType::SAPPHIRE_KEY)) { // the key is linked to the relic before it
        if (!room.rewards.empty() && room.rewards.back()->relic)
            room.addSapphireKeyReward(room.rewards.back().get());
    } else if (is(RewardType::POTION)) {
        const Ref<AbstractPotion> potion = PotionHelper::potionById(reward.id);
        if (potion) room.addPotionReward(potion);
    } else if (!is(RewardType::CARD)) { // cards are rolled again
        logRunWarning("Loading unknown type: {}", reward.type);
    }
}

std::vector<EventVisit> SaveFile::eventVisits() const {
    std::vector<EventVisit> visits;
    for (const compat::Json entry : metrics.event_choices) {
        const compat::Json *name = entry.find("event_name"), *floor = entry.find("floor");
        const std::string* const id = name ? name->get<std::string>() : nullptr;
        const auto* const number = floor ? floor->get<compat::Json::Number>() : nullptr;
        if (!id || !number) continue;
        EventVisit& visit = visits.emplace_back(EventVisit{*id});
        std::from_chars(number->text.data(), number->text.data() + number->text.size(), visit.floor);
    }
    return visits;
}

void CurrentRun::restorePostCombatRoom(SaveFile& save) {
    if (!std::exchange(save.post_combat, false)) return;
    AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    if (room.event) room.event->restorePostCombat();
    room.phase = RoomPhase::COMBAT;
    room.battleOver = true;
    room.playerEscaped = save.smoked;
    room.thiefEscaped = save.mugged;
    AbstractDungeon::overlayMenu->hideCombatPanels();
    room.monsters = std::make_unique<MonsterGroup>(std::vector<Ref<AbstractMonster>>());
    AbstractDungeon::actionManager->resetAll();
    AbstractDungeon::actionManager->clearPending();
    if (!save.smoked && save.combat_rewards)
        for (const RewardSave& reward : *save.combat_rewards) restoreReward(reward, room);

    // A boss or an elite may have silenced the ambience when the room was set up.
    AbstractDungeon::scene->fadeAmbienceIn();
    if (room.is<MonsterRoomBoss>()) AbstractMonster::startBossDefeatMusic();
    if (room.is<MonsterRoomElite>()) Services::music->returnToMainTrack();
}

} // namespace quillmarn
