// Which monsters fight together, and where they stand.
#include <algorithm>
#include <array>

#include "engine/math/MathUtils.h"
#include "game/base/core/Random.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/content/monsters/gangs.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/monsters/MonsterLibrary.h"

namespace quillmarn {

namespace {

using Monster = Ref<AbstractMonster>;

Random& stream() { return *AbstractDungeon::miscRng; }
float jitter() { return engine::MathUtils::randomFloatBetween(-20, 20); }

// Monsters to draw from. `takeFrom` removes the entry that it draws.
using Bag = std::vector<const char*>;

struct Bags {
    Bag gremlins{std::begin(GREMLIN_BAG), std::end(GREMLIN_BAG)};
    Bag smallSlimes{"SpikeSlime_S", "SpikeSlime_S", "SpikeSlime_S", "AcidSlime_S", "AcidSlime_S"};
    Bag shapes{"Repulsor", "Repulsor", "Exploder", "Exploder", "Spiker", "Spiker"};
};

Monster takeFrom(Bag& bag, float x, float y) {
    const auto place = bag.begin() + stream().random(int(bag.size()) - 1);
    const char* const id = *place;
    bag.erase(place);
    return MonsterLibrary::build(id, x, y);
}

// ---- monsters that chance picks for a place

using Picker = Monster (*)(Bags& bags, float x, float y);

Monster gremlinOfGang(Bags& bags, float x, float y) { return takeFrom(bags.gremlins, x, y); }
Monster smallSlime(Bags& bags, float x, float y) { return takeFrom(bags.smallSlimes, x, y); }
Monster shapeOfSet(Bags& bags, float x, float y) { return takeFrom(bags.shapes, x, y); }

Monster anyGremlin(Bags&, float x, float y) {
    Bags fresh;
    return takeFrom(fresh.gremlins, x, y);
}
Monster anyShape(Bags&, float x, float y) {
    constexpr const char* SHAPES[] = {"Spiker", "Repulsor", "Exploder"};
    return MonsterLibrary::build(SHAPES[stream().random(2)], x, y);
}
Monster louse(Bags&, float x, float y) {
    return MonsterLibrary::build(stream().randomBoolean() ? "FuzzyLouseNormal" : "FuzzyLouseDefensive", x, y);
}
Monster slaver(Bags&, float x, float y) {
    return MonsterLibrary::build(stream().randomBoolean() ? "SlaverRed" : "SlaverBlue", x, y);
}
Monster byrd(Bags&, float x, float) {
    return MonsterLibrary::build("Byrd", x, engine::MathUtils::randomFloatBetween(25, 70));
}

// Keeps one of the candidates. All are built, as seeded runs depend on what each draws from the streams.
Monster oneOf(const std::vector<Monster>& candidates) {
    return candidates[size_t(stream().random(int(candidates.size()) - 1))];
}
Monster weakWildlife(Bags& bags, float x, float y) {
    x += jitter(), y += jitter();
    return oneOf({louse(bags, x, y), MonsterLibrary::build("SpikeSlime_M", x, y),
                  MonsterLibrary::build("AcidSlime_M", x, y)});
}
Monster strongWildlife(Bags&, float x, float y) {
    x += jitter(), y += jitter();
    return oneOf({MonsterLibrary::build("FungiBeast", x, y), MonsterLibrary::build("JawWorm", x, y)});
}
Monster strongHumanoid(Bags& bags, float x, float y) {
    x += jitter(), y += jitter();
    return oneOf(
        {MonsterLibrary::build("Cultist", x, y), slaver(bags, x, y), MonsterLibrary::build("Looter", x, y)});
}

// ---- the table

struct Place {
    constexpr Place() = default;
    constexpr Place(const char* id, float x = 0, float y = 0) : id(id), x(x), y(y) {}
    constexpr Place(Picker picker, float x, float y = 0) : picker(picker), x(x), y(y) {}

    constexpr bool isTaken() const { return id || picker; }

    const char* id = nullptr;
    Picker picker = nullptr;
    float x = 0, y = 0;
};

struct Encounter {
    const char* key;
    int mixedName = -1;                          // the index of its name in "RunHistoryMonsterNames"
    const char* namedAfter = nullptr;            // the monster whose name it bears
    std::array<Place, 5> places, otherwise = {}; // if `otherwise` is not empty, chance picks one of the two
};

constexpr Encounter one(const char* key, const char* id, float x = 0, float y = 0) {
    return {.key = key, .namedAfter = id, .places = {Place(id, x, y)}};
}
constexpr Encounter several(const char* key, const char* namedAfter, const std::array<Place, 5>& places) {
    return {.key = key, .namedAfter = namedAfter, .places = places};
}
constexpr Encounter mixed(const char* key, int name, const std::array<Place, 5>& places,
                          const std::array<Place, 5>& otherwise = {}) {
    return {.key = key, .mixedName = name, .places = places, .otherwise = otherwise};
}

constexpr Encounter ENCOUNTERS[] = {
    // The Stair Hall
    one("Blue Slaver", "SlaverBlue"),
    one("Cultist", "Cultist", 0, -10),
    one("Jaw Worm", "JawWorm", 0, 25),
    several("2 Louse", "FuzzyLouseNormal", {{{louse, -200, 10}, {louse, 80, 30}}}),
    mixed("Small Slimes", 5, {{{"SpikeSlime_S", -230, 32}, {"AcidSlime_M", 35, 8}}},
          {{{"AcidSlime_S", -230, 32}, {"SpikeSlime_M", 35, 8}}}),
    mixed("Gremlin Gang", 0,
          {{{gremlinOfGang, -320, 25},
            {gremlinOfGang, -160, -12},
            {gremlinOfGang, 25, -35},
            {gremlinOfGang, 205, 40}}}),
    mixed("Large Slime", 1, {{{"AcidSlime_L"}}}, {{{"SpikeSlime_L"}}}),
    one("Looter", "Looter"),
    mixed("Lots of Slimes", 4,
          {{{smallSlime, -480, 30},
            {smallSlime, -320, 2},
            {smallSlime, -160, 32},
            {smallSlime, 10, -12},
            {smallSlime, 200, 9}}}),
    mixed("Vadidova Thugs", 2, {{{weakWildlife, -160, 20}, {strongHumanoid, 130, 20}}}),
    mixed("Vadidova Wildlife", 3, {{{strongWildlife, -150, 20}, {weakWildlife, 150, 20}}}),
    one("Red Slaver", "SlaverRed"),
    several("3 Louse", "FuzzyLouseNormal", {{{louse, -350, 25}, {louse, -125, 10}, {louse, 80, 30}}}),
    several("2 Fungi Beasts", "FungiBeast", {{{"FungiBeast", -400, 30}, {"FungiBeast", -40, 20}}}),
    one("Gremlin Nob", "GremlinNob"),
    one("Lagavulin", "Lagavulin"),
    mixed("3 Sentries", 23, {{{"Sentry", -330, 25}, {"Sentry", -85, 10}, {"Sentry", 140, 30}}}),
    several("Lagavulin Event", "Lagavulin", {{{"Lagavulin, awake"}}}),
    several("The Mushroom Lair", "FungiBeast",
            {{{"FungiBeast", -450, 30}, {"FungiBeast", -145, 20}, {"FungiBeast", 180, 15}}}),
    one("The Guardian", "TheGuardian"),
    one("Dezavuriz", "Dezavuriz"),
    one("Slime Boss", "SlimeBoss"),

    // The Drowned Market
    one("Chosen", "Chosen"),
    one("Shell Parasite", "Shelled Parasite", -20, 10),
    one("Spheric Guardian", "SphericGuardian"),
    mixed("3 Byrds", 7, {{{byrd, -360}, {byrd, -80}, {byrd, 200}}}),
    mixed("2 Thieves", 6, {{{"Looter", -200, 15}, {"Mugger", 80, 0}}}),
    mixed("Chosen and Byrds", 10, {{{byrd, -170}, {"Chosen", 80, 0}}}),
    mixed("Sentry and Sphere", 11, {{{"Sentry", -305, 30}, {"SphericGuardian"}}}),
    one("Snake Plant", "SnakePlant", -30, -30),
    one("Snecko", "Snecko"),
    mixed("Centurion and Healer", 12, {{{"Centurion", -200, 15}, {"Healer", 120, 0}}}),
    mixed("Cultist and Chosen", 24, {{{"Cultist, silent", -230, 15}, {"Chosen", 100, 25}}}),
    mixed("3 Cultists", 9,
          {{{"Cultist, silent", -465, -20}, {"Cultist, silent", -130, 15}, {"Cultist", 200, -5}}}),
    mixed("Shelled Parasite and Fungi", 13, {{{"Shelled Parasite", -260, 15}, {"FungiBeast", 120, 0}}}),
    several("Gremlin Leader", "GremlinLeader",
            {{{anyGremlin, GREMLIN_PLACES[0].x, GREMLIN_PLACES[0].y},
              {anyGremlin, GREMLIN_PLACES[1].x, GREMLIN_PLACES[1].y},
              {"GremlinLeader"}}}),
    several("Slavers", "SlaverBoss",
            {{{"SlaverBlue", -385, -15}, {"SlaverBoss", -133, 0}, {"SlaverRed", 125, -30}}}),
    one("Book of Stabbing", "BookOfStabbing"),
    mixed("Masked Bandits", 14,
          {{{"BanditChild", -320, 0}, {"BanditLeader", -75, -6}, {"BanditBear", 150, -6}}}),
    mixed("Colosseum Nobs", 15, {{{"SlaverBoss", -270, 15}, {"GremlinNob", 130, 0}}}),
    mixed("Colosseum Slavers", 16, {{{"SlaverBlue", -270, 15}, {"SlaverRed", 130, 0}}}),
    one("Automaton", "BronzeAutomaton"),
    one("Champ", "Champ"),
    one("Collector", "DovIdediduvi"),

    // The Root Lofts
    one("Orb Walker", "Orb Walker", -30, 20),
    several("3 Darklings", "Darkling",
            {{{"Darkling", -440, 10}, {"Darkling", -140, 30}, {"Darkling", 180, -5}}}),
    mixed("3 Shapes", 17, {{{shapeOfSet, -480, 6}, {shapeOfSet, -240, -6}, {shapeOfSet, 0, -12}}}),
    one("Transient", "Transient"),
    mixed("4 Shapes", 19,
          {{{shapeOfSet, -480, 6}, {shapeOfSet, -240, -6}, {shapeOfSet, 0, -12}, {shapeOfSet, 240, 12}}}),
    one("Maw", "Maw", -70, 20),
    mixed("Jaw Worm Horde", 18,
          {{{"JawWorm, hard", -490, -5}, {"JawWorm, hard", -150, 20}, {"JawWorm, hard", 175, 5}}}),
    mixed("Sphere and 2 Shapes", 20,
          {{{anyShape, -435, 10}, {anyShape, -210, 0}, {"SphericGuardian", 110, 10}}}),
    one("Drelt Growth", "Serpent"),
    one("Writhing Mass", "WrithingMass"),
    one("Giant Head", "GiantHead"),
    one("Nemesis", "Nemesis"),
    several("Reptomancer", "Reptomancer", {{{"Dagger", -220, 115}, {"Reptomancer"}, {"Dagger", 210, 75}}}),
    several("Mysterious Sphere", nullptr,
            {{{anyShape, -475, 10}, {anyShape, -250, 0}, {"Orb Walker", 150, 30}}}),
    several("Awakened One", "RazuzuvaZur",
            {{{"Cultist, silent", -590, 10}, {"Cultist, silent", -298, -10}, {"RazuzuvaZur", 100, 15}}}),
    mixed("Donu and Deca", 22, {{{"Deca"}, {"Donu"}}}),
    one("Time Eater", "TimeEater"),

    // The Last Landing
    mixed("Shield and Spear", 28, {{{"DreltShield"}, {"DreltSpear"}}}),
    one("The Heart", "CorruptHeart"),

    // Encounters that neither an act nor an event uses
    mixed("2 Orb Walkers", 21, {{{"Orb Walker", -250, 32}, {"Orb Walker", 150, 26}}}),
    mixed("4 Byrds", 8, {{{byrd, -470}, {byrd, -210}, {byrd, 50}, {byrd, 310}}}),
    mixed("Flame Bruiser 1 Orb", 25, {{{"Reptomancer"}, {"Dagger", 210, 75}}}),
    mixed("Flame Bruiser 2 Orb", 25, {{{"Dagger", -220, 115}, {"Reptomancer"}, {"Dagger", 210, 75}}}),
    mixed("Snecko and Mystics", 27, {{{"Healer", -475, -10}, {"Snecko", -130, -13}, {"Healer", 175, -10}}}),
    mixed("Slaver and Parasite", 26, {{{"Apology Slime"}}}),
};

// Stands in for an encounter that does not exist.
constexpr Encounter NOBODY = one("Apologetic Slime", "Apology Slime");

const Encounter* find(std::string_view key) {
    const auto found = std::ranges::find(ENCOUNTERS, key, &Encounter::key);
    return found == std::end(ENCOUNTERS) ? nullptr : found;
}

std::vector<Monster> lineUp(const Encounter& encounter) {
    const bool isChanceful = encounter.otherwise[0].isTaken();
    const auto& places = isChanceful && !stream().randomBoolean() ? encounter.otherwise : encounter.places;
    Bags bags;
    std::vector<Monster> monsters;
    for (const Place& place : places) {
        if (place.picker)
            monsters.push_back(place.picker(bags, place.x, place.y));
        else if (place.id)
            monsters.push_back(MonsterLibrary::build(place.id, place.x, place.y));
    }
    return monsters;
}

} // namespace

std::vector<std::string> MonsterHelper::allKeys() {
    std::vector<std::string> keys;
    for (const Encounter& encounter : ENCOUNTERS) keys.emplace_back(encounter.key);
    return keys;
}

std::unique_ptr<MonsterGroup> MonsterHelper::getEncounter(std::string_view key) {
    return std::make_unique<MonsterGroup>(lineUp(find(key) ? *find(key) : NOBODY));
}

std::string MonsterHelper::encounterDisplayName(std::string_view key) {
    const Encounter* const encounter = find(key);
    if (!encounter) return {};
    if (encounter->namedAfter) return LocalizedStrings::getMonsterStrings(encounter->namedAfter).NAME;
    if (encounter->mixedName < 0) return LocalizedStrings::getEventStrings(key).NAME;
    return LocalizedStrings::getUIStrings("RunHistoryMonsterNames").TEXT[size_t(encounter->mixedName)];
}

} // namespace quillmarn
