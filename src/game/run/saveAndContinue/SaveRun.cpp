// Takes the run as it stands into a save, and decides when.
#include "compat/LogManager.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/run/CurrentRun.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/EventHelper.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/shop/RemovalCost.h"
#include "game/run/vfx/AbstractGameEffect.h"
#include "game/run/vfx/hud/GameSavedEffect.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

namespace {

std::optional<BottleSave> bottled(const AbstractPlayer& player, const char* relic, bool AbstractCard::*mark) {
    const auto& deck = player.masterDeck.cards;
    const auto place = std::ranges::find_if(deck, [&](const auto& card) { return (*card).*mark; });
    if (!player.holdsRelic(relic) || place == deck.end()) return {};
    BottleSave bottle{{(*place)->cardId, (*place)->timesUpgraded, (*place)->misc}};
    bottle.twin =
        int(std::count_if(deck.begin(), place, [&](const auto& card) { return bottle.describes(*card); }));
    return bottle;
}

RewardSave saved(const RewardItem& reward) {
    return {nameOf(reward.type),
            reward.relic    ? reward.relic->relicId
            : reward.potion ? reward.potion->potionId
                            : "",
            reward.goldAmount, reward.bonusGold};
}

void takePlayer(SaveFile& save, const AbstractPlayer& player) {
    save.playerClass = player.chosenClass;
    save.name = player.name;
    save.current_health = player.currentHp;
    save.max_health = player.maxHp;
    save.max_orbs = player.masterMaxOrbs;
    save.gold = player.gold;
    save.hand_size = player.masterHandSize;
    save.red = player.energy.baseEnergy;
    save.cards = player.masterDeck.savedForm();
    save.obtained_cards = CardHelper::obtainedCards;
    for (const Ref<AbstractRelic>& relic : player.relics) {
        save.relics.push_back(relic->relicId);
        save.relic_counters.push_back(relic->counter);
    }
    for (const Ref<AbstractPotion>& potion : player.potions) save.potions.push_back(potion->potionId);
    save.potion_slots = player.potionSlots();
    for (const Ref<AbstractBlight>& blight : player.blights) {
        save.blights.push_back(blight->blightId);
        save.blight_counters.push_back(blight->counter);
        save.endless_increments.push_back(blight->increments);
    }
    save.bottled_flame = bottled(player, "Bottled Flame", &AbstractCard::inBottleFlame);
    save.bottled_lightning = bottled(player, "Bottled Lightning", &AbstractCard::inBottleLightning);
    save.bottled_tornado = bottled(player, "Bottled Tornado", &AbstractCard::inBottleTornado);
}

void takeScore(SaveFile& save) {
    save.monsters_killed = CurrentRun::monstersSlain;
    save.elites1_killed = CurrentRun::elites1Slain;
    save.elites2_killed = CurrentRun::elites2Slain;
    save.elites3_killed = CurrentRun::elites3Slain;
    save.gold_gained = CurrentRun::goldGained;
    save.mystery_machine = CurrentRun::mysteryMachine;
    save.champions = CurrentRun::champion;
    save.perfect = CurrentRun::perfect;
    save.overkill = CurrentRun::overkill;
    save.combo = CurrentRun::combo;
    save.play_time = int64_t(CurrentRun::playtime);
    save.stop_clock = CurrentRun::stopClock;
}

void takeKindOfRun(SaveFile& save) {
    save.seed = Settings::seed.value(); // without it nobody could build the map again
    save.special_seed = Settings::specialSeed.value_or(0);
    save.seed_set = Settings::seedSet;
    save.is_daily = Settings::isDailyRun;
    save.daily_date = Settings::dailyDate;
    save.is_trial = Settings::isTrial;
    save.is_endless_mode = Settings::isEndless;
    save.is_final_act_on = Settings::isFinalActAvailable;
    save.has_ruby_key = Settings::hasRubyKey;
    save.has_emerald_key = Settings::hasEmeraldKey;
    save.has_sapphire_key = Settings::hasSapphireKey;
    save.daily_mods = ModHelper::activeModIds();
    save.custom_mods = AbstractPlayer::customMods;
    save.is_ascension_mode = Dungeon::isAscensionMode;
    save.ascension_level = Dungeon::ascensionLevel;
}

void takeAct(SaveFile& save) {
    save.level_name = Dungeon::actId;
    save.floor_num = Dungeon::floorNum;
    save.act_num = Dungeon::actNum;
    save.spirit_count = Dungeon::bossCount;
    save.event_list = Dungeon::eventList;
    save.one_time_event_list = Dungeon::specialOneTimeEventList;
    save.monster_list = Dungeon::monsterList;
    save.elite_monster_list = Dungeon::eliteMonsterList;
    save.boss_list = Dungeon::bossList;
    save.boss = Dungeon::bossKey;
    save.common_relics = Dungeon::commonRelicPool;
    save.uncommon_relics = Dungeon::uncommonRelicPool;
    save.rare_relics = Dungeon::rareRelicPool;
    save.shop_relics = Dungeon::shopRelicPool;
    save.boss_relics = Dungeon::bossRelicPool;
    save.potion_chance = AbstractRoom::potionChanceBonus;
    save.purgeCost = RemovalCost::purgeCost;
}

void takeStreams(SaveFile& save) {
    save.monster_seed_count = Dungeon::monsterRng->counter;
    save.event_seed_count = Dungeon::eventRng->counter;
    save.merchant_seed_count = Dungeon::merchantRng->counter;
    save.card_seed_count = Dungeon::cardRng->counter;
    save.treasure_seed_count = Dungeon::treasureRng->counter;
    save.relic_seed_count = Dungeon::relicRng->counter;
    save.potion_seed_count = Dungeon::potionRng->counter;
    if (Dungeon::floorNum == 0) save.card_random_seed_count = Dungeon::cardRandomRng->counter;
    save.card_random_seed_randomizer = Dungeon::rareChanceOffset;
}

// On the way into a room the run is saved as standing in it.
void takeRoom(SaveFile& save, SaveFile::SaveType type) {
    const bool isEntering = type == SaveFile::SaveType::ENTER_ROOM && Dungeon::nextRoom;
    const MapRoomNode& node = isEntering ? *Dungeon::nextRoom : *Dungeon::currMapNode;
    const AbstractRoom& room = *node.roomHere();
    save.path_x = Dungeon::pathX;
    save.path_y = Dungeon::pathY;
    save.room_x = node.x;
    save.room_y = node.y;
    save.current_room = std::string("com.vorthane.quillmarn.rooms.") + room.savedName();
    compat::LogManager::obtainLogger().logInfo("Next Room: " + save.current_room);

    save.chose_zere_reward = type == SaveFile::SaveType::POST_ZERE;
    if (type == SaveFile::SaveType::POST_COMBAT) {
        save.post_combat = true;
        save.mugged = room.thiefEscaped;
        save.smoked = room.playerEscaped;
        save.combat_rewards.emplace();
        for (const Ref<RewardItem>& reward : room.rewards) save.combat_rewards->push_back(saved(*reward));
        if (room.fromEventRoll) --save.event_seed_count; // the same roll leads back into this room
    }
    const bool isRolledAgain = save.post_combat && node.wasUnknown;
    save.event_chances = isRolledAgain ? EventHelper::chancesForSave() : EventHelper::chancesAsList();
}

} // namespace

bool BottleSave::describes(const AbstractCard& card) const {
    return card.cardId == id && card.timesUpgraded == upgrades && card.misc == misc;
}

SaveFile::SaveFile(SaveType type) {
    // A card that still flies to the deck belongs to the run.
    for (auto* effects : {&Dungeon::effectList, &Dungeon::effectsQueue, &Dungeon::topLevelEffects,
                          &Dungeon::topLevelEffectsQueue}) {
        walk(*effects, [](AbstractGameEffect& effect) { effect.settle(); });
    }

    takePlayer(*this, *Dungeon::player);
    takeScore(*this);
    takeKindOfRun(*this);
    takeAct(*this);
    takeStreams(*this);
    takeRoom(*this, type); // after takeStreams: it may lower a counter that was stored there
    metrics = *CurrentRun::metricData;
    metric_build_version = Services::versionText;
    metric_seed_played = std::to_string(seed);
}

void SaveHelper::saveIfAppropriate(SaveFile::SaveType type) {
    if (!shouldSave()) return;
    Dungeon::player->characterPrefs()->save();
    SaveAndContinue::save(SaveFile(type));
    queueTopEffect(make<GameSavedEffect>());
}

bool SaveHelper::shouldSave() { return !Settings::isDemo && !Dungeon::currentRoom<TrueVictoryRoom>(); }

bool SaveHelper::shouldDeleteSave() { return !Settings::isDemo; }

} // namespace quillmarn
