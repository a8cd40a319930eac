#include "engine/Engine.h"
#include "game/monsters/MonsterHelper.h"
#include "game/monsters/stairHall/StairHall.h"
#include "game/powers/PowerLibrary.h"
#include "game/random/Random.h"
#include "platform/console/ConsoleFiles.h"

#include <gtest/gtest.h>

#include <boost/property_tree/json_parser.hpp>

#include <map>
#include <set>
#include <sstream>

using namespace quillmarn;

namespace {

// Reads what the game reads: the bundle.
struct Foes : testing::Test {
    platform::ConsoleFiles files;

    Foes() { engine::Engine::files = &files; }
    ~Foes() override { engine::Engine::files = nullptr; }

    std::string contents(const std::string& file) { return files.internalFile(file).readString(); }
    boost::property_tree::ptree texts(const std::string& file) {
        std::istringstream stream(contents("localization/eng/" + file));
        boost::property_tree::ptree tree;
        read_json(stream, tree);
        return tree;
    }
};

const MonsterRow* const MONSTERS[] = {
    &Kettleback::row,  &Snuffer::row,     &SackBoar::row,    &GravyDrop::row, &GravyPuddle::row,
    &CustardDrop::row, &RedRunner::row,   &GreenRunner::row, &Starcher::row,  &NewelGoat::row,
    &MirrorHeron::row, &NightPorter::row, &Rolltop::row};

} // namespace

TEST_F(Foes, EveryPowerHasItsTextsAndItsIcon) {
    const auto records = texts("powers.json");
    const std::string icons = contents("powers/powers.atlas");
    std::set<std::string> ids;
    for (const auto& [row, build] : PowerLibrary::all()) {
        EXPECT_TRUE(ids.insert(row.id).second) << row.id << " is there twice";
        const auto record = records.find(row.id);
        ASSERT_NE(record, records.not_found()) << row.id;
        EXPECT_GE(record->second.get_child("DESCRIPTIONS").size(), row.canGoNegative ? 2u : 1u) << row.id;
        EXPECT_NE(icons.find("48/" + std::string(row.icon) + "\n"), std::string::npos) << row.icon;
    }
}

TEST_F(Foes, EveryMonsterHasItsFigureAndANameForEachMove) {
    const auto records = texts("monsters.json");
    for (const MonsterRow* row : MONSTERS) {
        const auto record = records.find(row->id);
        ASSERT_NE(record, records.not_found()) << row->id;
        EXPECT_EQ(record->second.get_child("MOVES").size(), row->moves.size()) << row->id;
        const std::string figure = contents("images/monsters/" + std::string(row->figure) + "/skeleton.json");
        EXPECT_NE(figure.find("\"" + std::string(row->idle) + "\""), std::string::npos) << row->id;
        for (const Move& move : row->moves)
            if (move.animation) {
                EXPECT_NE(figure.find("\"" + std::string(move.animation) + "\""), std::string::npos)
                    << row->id << " " << move.animation;
            }
        EXPECT_LE(row->minHp.plain, row->maxHp.plain) << row->id;
        EXPECT_LE(row->minHp.hard, row->maxHp.hard) << row->id;
    }
}

TEST_F(Foes, EncountersComeAsOftenAsTheyWeighAndNeverTwiceRunning) {
    Random stream(1);
    const auto keys =
        MonsterHelper::drawEncounters(1, MonsterHelper::Pool::FIRST_FLOORS, 4000, stream, "Snuffer");
    EXPECT_EQ(stream.counter, 4000);
    EXPECT_NE(keys.front(), "Snuffer");
    std::map<std::string, int> counts;
    for (size_t i = 0; i < keys.size(); ++i) {
        ++counts[keys[i]];
        if (i > 0) {
            ASSERT_NE(keys[i], keys[i - 1]);
        }
    }
    EXPECT_EQ(counts.size(), 4u);
    EXPECT_GT(counts["Kettleback"], counts["Small Spill"]);

    // One boss is no choice: it may come again.
    EXPECT_EQ(MonsterHelper::drawEncounters(1, MonsterHelper::Pool::BOSS, 2, stream),
              (std::vector<std::string>{"The Rolltop", "The Rolltop"}));
    EXPECT_TRUE(MonsterHelper::drawEncounters(9, MonsterHelper::Pool::ELITE, 3, stream).empty());
    EXPECT_FALSE(MonsterHelper::getEncounter("nobody"));
}
