// Takes the run as it stands into a save, and decides when.
#include <cxxabi.h>

#include <cstdlib>
#include <typeinfo>

#include "compat/LogManager.h"
#include "game/QuillmarnGame.h"
#include "game/base/core/Random.h"
#include "game/base/core/Settings.h"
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
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/shop/RemovalCost.h"
#include "game/run/vfx/AbstractGameEffect.h"
#include "game/run/vfx/hud/GameSavedEffect.h"

namespace quillmarn {

namespace {

std::string className(const AbstractRoom& room) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(room).name(), nullptr, nullptr, &status), std::free);
    const std::string full = status == 0 ? name.get() : "";
    return full.substr(full.rfind(':') + 1);
}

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

} // namespace

bool BottleSave::describes(const AbstractCard& card) const {
    return card.cardId == id && card.timesUpgraded == upgrades && card.misc == misc;
}

SaveFile::SaveFile(SaveType type) {
    using Dungeon = AbstractDungeon;
    using Game = QuillmarnGame;

    // A card that still flies to the deck belongs to the run.
    for (auto* effects : {&Dungeon::effectList, &Dungeon::effectsQueue, &Dungeon::topLevelEffects,
                          &Dungeon::topLevelEffectsQueue}) {
        walk(*effects, [](AbstractGameEffect& effect) { effect.settle(); });
    }

    const AbstractPlayer& player = *Dungeon::player;
    playerClass = player.chosenClass;
    name = player.name;
    current_health = player.currentHp;
    max_health = player.maxHp;
    max_orbs = player.masterMaxOrbs;
    gold = player.gold;
    hand_size = player.masterHandSize;
    red = player.energy.baseEnergy;
    cards = player.masterDeck.savedForm();
    obtained_cards = CardHelper::obtainedCards;
    for (const Ref<AbstractRelic>& relic : player.relics) {
        relics.push_back(relic->relicId);
        relic_counters.push_back(relic->counter);
    }
    for (const Ref<AbstractPotion>& potion : player.potions) potions.push_back(potion->potionId);
    potion_slots = player.potionSlots();
    for (const Ref<AbstractBlight>& blight : player.blights) {
        blights.push_back(blight->blightId);
        blight_counters.push_back(blight->counter);
        endless_increments.push_back(blight->increments);
    }
    bottled_flame = bottled(player, "Bottled Flame", &AbstractCard::inBottleFlame);
    bottled_lightning = bottled(player, "Bottled Lightning", &AbstractCard::inBottleLightning);
    bottled_tornado = bottled(player, "Bottled Tornado", &AbstractCard::inBottleTornado);

    monsters_killed = Game::monstersSlain;
    elites1_killed = Game::elites1Slain;
    elites2_killed = Game::elites2Slain;
    elites3_killed = Game::elites3Slain;
    gold_gained = Game::goldGained;
    mystery_machine = Game::mysteryMachine;
    champions = Game::champion;
    perfect = Game::perfect;
    overkill = Game::overkill;
    combo = Game::combo;
    play_time = int64_t(Game::playtime);

    seed = Settings::seed.value(); // without it nobody could build the map again
    special_seed = Settings::specialSeed.value_or(0);
    seed_set = Settings::seedSet;
    is_daily = Settings::isDailyRun;
    daily_date = Settings::dailyDate;
    is_trial = Settings::isTrial;
    is_endless_mode = Settings::isEndless;
    is_final_act_on = Settings::isFinalActAvailable;
    has_ruby_key = Settings::hasRubyKey;
    has_emerald_key = Settings::hasEmeraldKey;
    has_sapphire_key = Settings::hasSapphireKey;
    daily_mods = ModHelper::activeModIds();
    custom_mods = AbstractPlayer::customMods;

    is_ascension_mode = Dungeon::isAscensionMode;
    ascension_level = Dungeon::ascensionLevel;
    level_name = Dungeon::actId;
    floor_num = Dungeon::floorNum;
    act_num = Dungeon::actNum;
    spirit_count = Dungeon::bossCount;
    event_list = Dungeon::eventList;
    one_time_event_list = Dungeon::specialOneTimeEventList;
    monster_list = Dungeon::monsterList;
    elite_monster_list = Dungeon::eliteMonsterList;
    boss_list = Dungeon::bossList;
    boss = Dungeon::bossKey;
    common_relics = Dungeon::commonRelicPool;
    uncommon_relics = Dungeon::uncommonRelicPool;
    rare_relics = Dungeon::rareRelicPool;
    shop_relics = Dungeon::shopRelicPool;
    boss_relics = Dungeon::bossRelicPool;
    potion_chance = AbstractRoom::potionChanceBonus;
    monster_seed_count = Dungeon::monsterRng->counter;
    event_seed_count = Dungeon::eventRng->counter;
    merchant_seed_count = Dungeon::merchantRng->counter;
    card_seed_count = Dungeon::cardRng->counter;
    treasure_seed_count = Dungeon::treasureRng->counter;
    relic_seed_count = Dungeon::relicRng->counter;
    potion_seed_count = Dungeon::potionRng->counter;
    if (Dungeon::floorNum == 0) card_random_seed_count = Dungeon::cardRandomRng->counter;
    card_random_seed_randomizer = Dungeon::rareChanceOffset;

    // On the way into a room the run is saved as standing in it.
    const bool isEntering = type == SaveType::ENTER_ROOM && Dungeon::nextRoom;
    const MapRoomNode& node = isEntering ? *Dungeon::nextRoom : *Dungeon::currMapNode;
    const AbstractRoom& room = *node.roomHere();
    path_x = Dungeon::pathX;
    path_y = Dungeon::pathY;
    room_x = node.x;
    room_y = node.y;
    current_room = "com.vorthane.quillmarn.rooms." + className(room);
    compat::LogManager::obtainLogger().logInfo("Next Room: " + current_room);

    chose_zere_reward = type == SaveType::POST_ZERE;
    if (type == SaveType::POST_COMBAT) {
        post_combat = true;
        mugged = room.thiefEscaped;
        smoked = room.playerEscaped;
        combat_rewards.emplace();
        for (const Ref<RewardItem>& reward : room.rewards) combat_rewards->push_back(saved(*reward));
        if (room.fromEventRoll) --event_seed_count; // the same roll leads back into this room
    }
    const bool isRolledAgain = post_combat && node.wasUnknown;
    event_chances = isRolledAgain ? EventHelper::chancesForSave() : EventHelper::chancesAsList();
    purgeCost = RemovalCost::purgeCost;

    metrics = *Game::metricData;
    metric_build_version = Game::versionText;
    metric_seed_played = std::to_string(seed);
}

void SaveHelper::saveIfAppropriate(SaveFile::SaveType type) {
    if (!shouldSave()) return;
    SaveAndContinue::save(SaveFile(type));
    queueTopEffect(make<GameSavedEffect>());
}

bool SaveHelper::shouldSave() {
    const AbstractRoom* room = AbstractDungeon::roomOfCurrentNode();
    return !Settings::isDemo && !(room && className(*room) == "TrueVictoryRoom");
}

bool SaveHelper::shouldDeleteSave() { return !Settings::isDemo; }

} // namespace quillmarn
