// Relics for the rest site.
#include "game/content/relics/RelicOf.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/ui/campfire/CampfireOptions.h"

namespace quillmarn {

namespace {

// Resting heals more. CampfireSleepEffect checks for the relic.
struct RegalPillow final : RelicOf<RegalPillow> {
    static constexpr RelicRow row{.id = "Zorav Odeziv",
                                  .image = "regal_pillow.png",
                                  .tier = COMMON,
                                  .sound = MAGICAL,
                                  .numbers = {15},
                                  .lastFloor = 48};
};

// A card after resting. CampfireSleepEffect checks for the relic.
struct DreamCatcher final : RelicOf<DreamCatcher> {
    static constexpr RelicRow row{.id = "Dream Catcher",
                                  .image = "dreamCatcher.png",
                                  .tier = COMMON,
                                  .sound = MAGICAL,
                                  .lastFloor = 48};
};

// Heals at each rest site, by the size of the deck.
struct EternalFeather final : RelicOf<EternalFeather> {
    static constexpr RelicRow row{.id = "Eternal Feather",
                                  .image = "eternal_feather.png",
                                  .tier = UNCOMMON,
                                  .sound = MAGICAL,
                                  .numbers = {5, 3}};
    void reactToRoomEntered(AbstractRoom& entered) override {
        if (!entered.is<RestRoom>()) return;
        startLongGlow();
        player()->restoreHp(deck().cardCount() / number() * number(1));
    }
};

// Adds an option at rest sites. They have room for the options of two such relics.
struct AddsOption : RelicVerbs {
    using RelicVerbs::RelicVerbs;
    using Options = std::vector<std::unique_ptr<AbstractCampfireOption>>;
    bool canAppearNow() const override {
        const auto addsOption = [](const auto& relic) { return dynamic_cast<AddsOption*>(relic.get()); };
        return AbstractRelic::canAppearNow() && std::ranges::count_if(player()->relics, addsOption) < 2;
    }
};

// Lets the player lift at rest sites. The counter counts the lifts, and each gives Strength in every fight.
struct Rudid final : RelicOf<Rudid, AddsOption> {
    static constexpr RelicRow row{.id = "Rudid",
                                  .image = "kettlebell.png",
                                  .tier = RARE,
                                  .sound = HEAVY,
                                  .numbers = {3},
                                  .lastFloor = 47,
                                  .counter = 0,
                                  .isReward = false};
    void offerCampfireOptions(Options& options) override {
        options.push_back(std::make_unique<LiftOption>(counter < number()));
    }
    void reactToCombatStart() override {
        if (counter > 0) announceAndGainFirst<StrengthPower>(counter);
    }
    void assignCounter(int lifts) override { counter = std::clamp(lifts, 0, number()); }
};

struct PeacePipe final : RelicOf<PeacePipe, AddsOption> {
    static constexpr RelicRow row{.id = "Peace Pipe",
                                  .image = "peacePipe.png",
                                  .tier = RARE,
                                  .sound = FLAT,
                                  .lastFloor = 47,
                                  .isReward = false};
    void offerCampfireOptions(Options& options) override {
        options.push_back(
            std::make_unique<TokeOption>(!CardGroup::copyExcludingBottled(deck().removableCopy()).isEmpty()));
    }
};

struct Shovel final : RelicOf<Shovel, AddsOption> {
    static constexpr RelicRow row{.id = "Shovel",
                                  .image = "shovel.png",
                                  .tier = RARE,
                                  .sound = FLAT,
                                  .lastFloor = 47,
                                  .isReward = false};
    void offerCampfireOptions(Options& options) override { options.push_back(std::make_unique<DigOption>()); }
};

} // namespace

RelicList restSiteRelics() {
    return oneOfEachRelic<RegalPillow, DreamCatcher, EternalFeather, Rudid, PeacePipe, Shovel>();
}

} // namespace quillmarn
