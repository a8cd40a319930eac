#include "compat/Json.h"
#include "engine/Engine.h"
#include "game/base/core/Random.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/monsters/MonsterInfo.h"
#include "game/run/monsters/MonsterLibrary.h"
#include "game/run/powers/PowerLibrary.h"
#include "platform/console/ConsoleFiles.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

using namespace quillmarn;

namespace {

// Reads what the game reads: the bundle.
struct Foes : testing::Test {
    platform::ConsoleFiles files;

    Foes() { engine::Engine::files = &files; }
    ~Foes() override { engine::Engine::files = nullptr; }

    std::string contents(const std::string& file) { return files.internalFile(file).readString(); }
    compat::Json texts(const std::string& file) {
        return compat::JSONParser::fromJson(contents("localization/eng/" + file));
    }
};

int lengthOf(const compat::Json& record, const char* list) {
    const compat::Json* field = record.find(list);
    const auto* items = field ? field->get<compat::Json::List>() : nullptr;
    return items ? int(items->size()) : 0;
}

} // namespace

TEST_F(Foes, EveryPowerHasItsTextsAndItsIcon) {
    const auto records = texts("powers.json");
    const std::string icons = contents("powers/powers.atlas");
    std::set<std::string> ids;
    for (const auto& [row, build] : PowerLibrary::all()) {
        EXPECT_TRUE(ids.insert(row.id).second) << row.id << " is there twice";
        const compat::Json* record = records.find(row.id);
        ASSERT_TRUE(record) << row.id;
        EXPECT_GE(lengthOf(*record, "DESCRIPTIONS"), row.canGoNegative && row.type == PowerType::BUFF ? 2 : 1)
            << row.id;
        for (const char* size : {"48/", "128/"})
            EXPECT_NE(icons.find(size + std::string(row.icon) + "\n"), std::string::npos) << row.icon;
    }
}

TEST_F(Foes, EveryMonsterHasItsFigureAndMovesThatFitTheirIntents) {
    const auto records = texts("monsters.json");
    std::set<std::string> ids;
    for (const auto& [row, build, variant] : MonsterLibrary::all()) {
        EXPECT_TRUE(ids.insert(row.id + std::string(variant)).second) << row.id << " is there twice";
        const compat::Json* record = records.find(row.id);
        ASSERT_TRUE(record) << row.id;
        if (row.idle) {
            const std::string figure = contents(
                row.figurePath() + (row.id == std::string("Byrd") ? "/flying.json" : "/skeleton.json"));
            EXPECT_NE(figure.find("\"" + std::string(row.idle) + "\""), std::string::npos) << row.id;
        }
        for (const int level : {0, 7, 20}) {
            AbstractDungeon::ascensionLevel = level;
            EXPECT_LE(int(row.hp.min), int(row.hp.max)) << row.id << " at " << level;
        }
        AbstractDungeon::ascensionLevel = 0;
        for (const Move& move : row.moves) {
            EXPECT_EQ(move.damage >= 0, isAttack(move.intent)) << row.id << int(move.id);
            EXPECT_LT(move.name, lengthOf(*record, "MOVES")) << row.id << int(move.id);
        }
    }
}

TEST(Encounters, ARollPicksByWeightLightestFirst) {
    std::vector<MonsterInfo> pool{{"one", 1}, {"two", 2}, {"another", 1}};
    MonsterInfo::scaleWeightsToUnitSum(pool);
    const std::pair<float, const char*> picks[] = {{0, "one"},    {0.24f, "one"}, {0.25f, "another"},
                                                   {0.5f, "two"}, {0.99f, "two"}, {1, "two"}};
    for (const auto& [roll, name] : picks)
        EXPECT_EQ(MonsterInfo::pickEncounterByRoll(pool, roll), name) << roll;
    EXPECT_EQ(MonsterInfo::pickEncounterByRoll({}, 0), "ERROR");
}
