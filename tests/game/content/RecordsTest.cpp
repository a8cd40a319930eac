// A class that is missing from its family's list still compiles, but leaves a text without a class.
#include "compat/Json.h"
#include "engine/FileHandle.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/events/EventHelper.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "support/Run.h"

#include <gtest/gtest.h>

#include <set>

using namespace quillmarn;

TEST(Records, EveryTextHasItsClassAndNoTwoThingsShareAName) {
    support::Run run;
    const std::pair<std::string, bool (*)(const std::string&)> KINDS[] = {
        {"cards", [](const std::string& id) { return CardLibrary::cardById(id) != nullptr; }},
        {"relics", [](const std::string& id) { return RelicLibrary::isRelicId(id); }},
        {"potions", [](const std::string& id) { return PotionHelper::isPotionId(id); }},
        {"monsters", [](const std::string& id) { return MonsterLibrary::build(id) != nullptr; }},
        {"events", [](const std::string& id) { return EventHelper::eventById(id) != nullptr; }},
        {"powers", [](const std::string& id) {
             return std::ranges::any_of(PowerLibrary::all(),
                                        [&](const PowerEntry& power) { return power.row.id == id; });
         }}};
    // No list has these: the classes that use them make them directly.
    const std::set<std::string> IN_NO_LIST{"Potion Slot", "Wrath", "Calm"};
    std::map<std::string, std::string> idByName;
    for (const auto& [kind, hasClass] : KINDS) {
        const compat::Json texts = compat::JSONParser::fromJson(
            engine::Engine::files->internalFile("localization/eng/" + kind + ".json").readString());
        for (const auto& [id, record] : *texts.get<compat::Json::Map>()) {
            if (IN_NO_LIST.contains(id)) continue;
            EXPECT_TRUE(hasClass(id)) << kind << ": " << id;
            if (kind != "cards" && kind != "relics" && kind != "potions") continue;
            const std::string& name = *record.find("NAME")->get<std::string>();
            if (name == "Strike" || name == "Defend") continue; // each climber has a card of that name
            EXPECT_EQ(idByName.emplace(name, id).first->second, id) << name;
        }
    }
}
