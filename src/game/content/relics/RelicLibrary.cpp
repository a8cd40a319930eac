#include "game/run/relics/RelicLibrary.h"

#include <algorithm>
#include <array>
#include <span>

#include "compat/LogManager.h"
#include "engine/utils/Stopwatch.h"
#include "game/base/core/RunFlags.h"
#include "game/content/joinFamilies.h"
#include "game/content/relics/RelicOf.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

// Each list stands at the end of the source that holds its relics.
RelicList starterRelics(), combatStartRelics(), turnRelics(), cardPlayRelics();
RelicList healthRelics(), energyRelics(), pickupRelics(), choiceRelics(), roomRelics();
RelicList restSiteRelics(), ruleRelics();

namespace {

// The relic that is handed out when no other is left. Its counter tells how many the player has.
struct Circlet final : RelicOf<Circlet> {
    static constexpr RelicRow row{.id = "Circlet", .image = "circlet.png", .tier = SPECIAL, .counter = 1};
    void reactToAcquired() override { startLongGlow(); }
};

constexpr RelicList (*FAMILIES[])() = {starterRelics, combatStartRelics, turnRelics,   cardPlayRelics,
                                       healthRelics,  energyRelics,      pickupRelics, choiceRelics,
                                       roomRelics,    restSiteRelics,    ruleRelics};

// Which character finds which relics. Seeded runs draw from these lists, so their order stays as it is.
// clang-format off
constexpr const char* SHARED[] = {
    "TheAbacus", "Akabeko", "Anchor", "Ancient Tea Set", "Art of War", "Astrolabe", "Bag of Marbles",
    "Bag of Preparation", "Bird Faced Urn", "Black Star", "Blood Vial", "Bloody Idol", "Blue Candle", "Boot",
    "Bottled Flame", "Bottled Lightning", "Bottled Tornado", "Bronze Scales", "Busted Crown", "Calipers",
    "Calling Bell", "CaptainsWheel", "Cauldron", "Centennial Puzzle", "CeramicFish", "Chemical X",
    "ClockworkSouvenir", "Coffee Dripper", "The Courier", "CultistMask", "Cursed Key", "Darkstone Periapt",
    "Dead Branch", "DollysMirror", "Dream Catcher", "Du-Vu Doll", "Ectoplasm", "Empty Cage", "Enchiridion",
    "Eternal Feather", "FaceOfCleric", "FossilizedHelix", "Frozen Egg 2", "Frozen Eye", "Fusion Hammer",
    "Gambling Chip", "Ginger", "Rudid", "Golden Idol", "Gremlin Horn", "GremlinMask", "HandDrill",
    "Happy Flower", "HornCleat", "Ice Cream", "Incense Burner", "InkBottle", "Juzu Bracelet", "Kunai",
    "Lantern", "Letter Opener", "Lizard Tail", "Mango", "Mark of the Bloom", "Matryoshka", "MawBank",
    "MealTicket", "Meat on the Bone", "Medical Kit", "Membership Card", "Mercury Hourglass", "Molten Egg 2",
    "Mummified Hand", "MutagenicStrength", "Necronomicon", "DazudIzazader", "Nilry's Codex", "Nloth's Gift",
    "NlothsMask", "Nunchaku", "Oddly Smooth Stone", "Odd Mushroom", "Old Coin", "Zozedor", "OrangePellets",
    "Orichalcum", "Ornamental Fan", "Orrery", "Pandora's Box", "Pantograph", "Peace Pipe", "Pear", "Pen Nib",
    "Philosopher's Stone", "Pocketwatch", "Potion Belt", "Prayer Wheel", "PreservedInsect", "PrismaticShard",
    "Question Card", "Red Mask", "Zorav Odeziv", "Veraz Idur", "Runic Pyramid", "SacredBark", "Shovel",
    "Shuriken", "Singing Bowl", "SlaversCollar", "Sling", "Smiling Mask", "Deriri Ruz", "Ruzo", "Spirit Poop",
    "SsserpentHead", "StoneCalendar", "Strange Spoon", "Strawberry", "StrikeDummy", "Sundial",
    "Thread and Needle", "Tiny Chest", "Tiny House", "Toolbox", "Torii", "Toxic Egg 2", "Toy Ornithopter",
    "TungstenRod", "Turnip", "Unceasing Top", "Vajra", "Velvet Choker", "Quibb's Waffle", "War Paint",
    "WarpedTongs", "Whetstone", "White Beast Statue", "WingedGreaves"};
constexpr const char* RED[] = {
    "Black Blood", "Brimstone", "Burning Blood", "Champion Belt", "Charon's Ashes", "Magic Flower",
    "Mark of Pain", "Paper Frog", "Red Skull", "Runic Cube", "Self Forming Clay"};
constexpr const char* GREEN[] = {
    "HoveringKite", "Ninja Scroll", "Paper Crane", "Ring of the Serpent", "Ring of the Snake", "Snake Skull",
    "The Specimen", "Tingsha", "Tough Bandages", "TwistedFunnel", "WristBlade"};
constexpr const char* BLUE[] = {
    "Cracked Core", "DataDisk", "Emotion Chip", "FrozenCore", "Cables", "Inserter", "Nuclear Battery",
    "Runic Capacitor", "Symbiotic Virus"};
constexpr const char* PURPLE[] = {
    "CloakClasp", "Damaru", "GoldenEye", "HolyWater", "Melange", "PureWater", "VioletLotus", "TeardropLocket",
    "Yang"};

// clang-format on
constexpr std::array<std::span<const char* const>, 5> IDS{SHARED, RED, GREEN, BLUE, PURPLE};

std::array<RelicList, 5> tables; // by owner, from PlayerClass::NONE

const std::array<RelicList, 5>& loadedTables() {
    if (RelicLibrary::totalCount == 0) RelicLibrary::loadAllRelics();
    return tables;
}

AbstractRelic* find(std::string_view id) {
    for (const RelicList& table : loadedTables())
        for (const auto& relic : table)
            if (relic->relicId == id) return relic.get();
    return nullptr;
}

int statusOf(const AbstractRelic& relic) {
    if (UnlockTracker::relicIsLocked(relic.relicId)) return 0;
    return UnlockTracker::relicWasSeen(relic.relicId) ? 2 : 1;
}

} // namespace

void RelicLibrary::loadAllRelics() {
    const engine::Stopwatch watch;
    const RelicList relics = joinFamilies(FAMILIES);
    totalCount = int(relics.size());
    seenCount = 0;
    for (size_t owner = 0; owner < tables.size(); ++owner) {
        tables[owner].clear();
        for (std::string_view id : IDS[owner]) {
            const auto relic = std::ranges::find(relics, id, [](const auto& each) { return each->relicId; });
            if (relic == relics.end()) continue;
            (*relic)->seen = UnlockTracker::relicWasSeen(id);
            seenCount += (*relic)->seen;
            tables[owner].push_back(*relic);
        }
    }
    compat::LogManager::obtainLogger().logInfo("Relic load time: " + std::to_string(watch.millis()) + "ms");
}

Ref<AbstractRelic> RelicLibrary::relicById(std::string_view id) {
    AbstractRelic* const relic = find(id);
    return relic ? Ref<AbstractRelic>(relic) : make<Circlet>();
}

bool RelicLibrary::isRelicId(std::string_view id) { return id == Circlet::row.id || find(id) != nullptr; }

const RelicList& RelicLibrary::relicsOf(PlayerClass owner) { return loadedTables()[size_t(owner) + 1]; }

RelicList RelicLibrary::relicsOfTier(RelicTier tier) {
    RelicList relics;
    for (const RelicList& table : loadedTables())
        std::ranges::copy_if(table, std::back_inserter(relics),
                             [&](const auto& relic) { return relic->tier == tier; });
    std::ranges::stable_sort(relics, {}, [](const auto& relic) { return relic->name; });
    return relics;
}

void RelicLibrary::addTierToPool(std::vector<std::string>& pool, RelicTier tier, PlayerClass playerClass) {
    const auto add = [&](const RelicList& relics) {
        for (const auto& relic : relics)
            if (relic->tier == tier &&
                (!UnlockTracker::relicIsLocked(relic->relicId) || Settings::isDailyOrTrialRun()))
                pool.push_back(relic->relicId);
    };
    add(relicsOf(PlayerClass::NONE));
    if (playerClass != PlayerClass::NONE) add(relicsOf(playerClass));
}

RelicList RelicLibrary::sortByStatus(RelicList relics, bool ascending) {
    std::ranges::stable_sort(relics, [&](const auto& a, const auto& b) {
        return ascending ? statusOf(*a) < statusOf(*b) : statusOf(*a) > statusOf(*b);
    });
    return relics;
}

} // namespace quillmarn
