#include "platform/console/ConsoleFiles.h"
#include "platform/skeleton/SkeletonData.h"
#include "platform/skeleton/SkeletonJson.h"
#include "support/DrawingTest.h"

#include <algorithm>

namespace {

// What the game asks of each figure, by folder: animations, bones, and an event at each blink.
struct Figure {
    std::string folder;
    std::vector<std::string> animations;
    std::vector<std::string> bones;
    bool blinks = false;
};

const std::vector<Figure> FIGURES{
    {"characters/zezazuzi/idle", {"Idle", "Hit"}},
    {"characters/vodIzuzav/idle", {"Idle", "Hit"}},
    {"characters/defect/idle", {"Idle", "Hit"}},
    {"characters/watcher/idle", {"Idle", "Hit"}, {"eye_anchor"}},
    {"characters/watcher/eye_anim", {"None", "Calm", "Wrath", "Divinity"}},
    {"monsters/theBottom/jawWorm", {"idle", "chomp", "tailslam"}},
    {"monsters/theBottom/cultist", {"waving"}},
    {"monsters/theBottom/fungi", {"Idle", "Attack", "Hit"}},
    {"monsters/theBottom/slimeL", {"Idle"}, {}, true},
    {"monsters/theBottom/slimeM", {"idle"}, {}, true},
    {"monsters/theBottom/slimeS", {"idle"}, {}, true},
    {"monsters/theBottom/slimeAltL", {"idle"}},
    {"monsters/theBottom/slimeAltM", {"idle"}},
    {"monsters/theBottom/slimeAltS", {"idle"}, {}, true},
    {"monsters/theBottom/boss/slime", {"idle", "Attack", "Spray", "Hit"}},
    {"monsters/theBottom/fatGremlin", {"animation"}},
    {"monsters/theBottom/thiefGremlin", {"animation"}},
    {"monsters/theBottom/femaleGremlin", {"idle"}},
    {"monsters/theBottom/angryGremlin", {"idle"}},
    {"monsters/theBottom/wizardGremlin", {"animation"}},
    {"monsters/theBottom/louseRed",
     {"idle", "idle closed", "transitiontoclosed", "transitiontoopened", "rear"}},
    {"monsters/theBottom/louseGreen",
     {"idle", "idle closed", "transitiontoclosed", "transitiontoopened", "rear"}},
    {"monsters/theBottom/looter", {"idle"}},
    {"monsters/theBottom/blueSlaver", {"idle"}},
    {"monsters/theBottom/redSlaver", {"idle", "idleNoNet"}},
    {"monsters/theBottom/nobGremlin", {"animation", "Attack", "Bellow", "Hit"}},
    {"monsters/theBottom/lagavulin", {"Idle_1", "Idle_2", "Attack", "Hit", "Debuff", "Coming_out"}},
    {"monsters/theBottom/sentry", {"idle", "attack", "hit", "spaz1"}},
    {"monsters/theBottom/boss/guardian", {"idle", "transition", "defensive", "Attack", "Hit"}},
    {"monsters/theBottom/boss/ghost", {"idle", "Attack", "Storm", "Hit"}, {"wick0", "wick5"}},
    {"monsters/durAriv/champ", {"Idle", "Hit", "Attack", "Attack_2", "Rage"}},
    {"monsters/durAriv/automaton", {"idle", "Hit", "Attack", "Beam"}},
    {"monsters/durAriv/automaton/orb", {"idle", "Hit", "Attack"}},
    {"monsters/durAriv/collector",
     {"idle", "Hit", "Attack", "Call"},
     {"lefteyefireslot", "righteyefireslot", "fireslot"}},
    {"monsters/durAriv/torchHead", {"idle", "Attack"}, {"fireslot"}},
    {"monsters/durAriv/stabBook", {"Idle", "Hit", "Attack", "Attack_2"}},
    {"monsters/durAriv/gremlinleader", {"Idle", "Hit", "Attack", "Call"}},
    {"monsters/durAriv/slaverMaster", {"idle", "Hit", "Attack"}},
    {"monsters/durAriv/bear", {"Idle", "Hit", "Attack", "Hug"}},
    {"monsters/durAriv/tank", {"Idle", "Hit", "Attack", "Guard"}},
    {"monsters/durAriv/reptile", {"Idle", "Hit", "Attack", "Attack_2"}},
    {"monsters/durAriv/looterAlt", {"idle"}},
    {"monsters/durAriv/romeo", {"Idle", "Hit", "Attack"}},
    {"monsters/durAriv/pointy", {"Idle", "Hit", "Attack"}},
    {"monsters/durAriv/healer", {"Idle", "Hit", "Attack"}},
    {"monsters/durAriv/shellMonster", {"Idle", "Hit", "Attack"}},
    {"monsters/durAriv/chosen", {"Idle", "Hit", "Attack"}},
    {"monsters/durAriv/snakePlant", {"Idle", "Hit", "Attack"}},
    {"monsters/durAriv/sphere", {"Idle", "Hit", "Attack"}},

    {"monsters/theForest/razuzuvaZur",
     {"Idle_1", "Idle_2", "Out", "Hit", "Attack_1", "Attack_2"},
     {"Eye", "Hips"}},
    {"monsters/theForest/deca", {"Idle", "Hit", "Attack_2"}},
    {"monsters/theForest/donu", {"Idle", "Hit", "Attack_2"}},
    {"monsters/theForest/timeEater", {"Idle", "Hit", "Attack"}},
    {"monsters/theForest/head", {"idle_open", "Hit", "Attack"}},
    {"monsters/theForest/nemesis", {"Idle", "Smoke", "Hit", "Attack"}, {"eye0", "eye1", "eye2"}},
    {"monsters/theForest/mage", {"Idle", "Sumon", "Hurt", "Attack"}},
    {"monsters/theForest/mage_dagger", {"Idle", "Hurt", "Attack", "Attack2"}},
    {"monsters/theForest/darkling", {"Idle", "Out", "Hit", "Attack"}},
    {"monsters/theForest/exploder", {"idle", "brimming"}},
    {"monsters/theForest/repulser", {"idle"}},
    {"monsters/theForest/spiker", {"idle"}},
    {"monsters/theForest/maw", {"idle", "Hit", "Attack"}},
    {"monsters/theForest/orbWalker", {"Idle", "Hit", "Attack"}},
    {"monsters/theForest/spaghetti", {"Idle", "Hit", "Attack"}},
    {"monsters/theForest/transient", {"Idle", "Hurt", "Attack"}},
    {"monsters/theForest/dreltGrowth", {"Idle", "Hurt", "Attack"}},
    {"monsters/duvAvuvir/shield", {"Idle", "Hit", "Attack", "old_attack"}},
    {"monsters/duvAvuvir/spear", {"Idle", "Hit", "Attack_1", "Attack_2"}},
    {"npcs/heart", {"idle", "Hit", "Attack"}},
};

TEST(Creatures, EveryFigureOfTheBundleCanDoWhatTheGameAsksOfIt) {
    platform::ConsoleFiles files;
    engine::Engine::files = &files;
    for (const Figure& figure : FIGURES) {
        const auto data = platform::SkeletonJson(nullptr).readSkeletonData(
            files.internalFile("images/" + figure.folder + "/skeleton.json"));
        for (const std::string& name : figure.animations) {
            const platform::Animation* animation = data->findAnimation(name);
            ASSERT_TRUE(animation) << figure.folder << " " << name;
            EXPECT_GT(animation->length, 0.2f) << figure.folder << " " << name;
            EXPECT_TRUE(!figure.blinks || !animation->events.empty())
                << figure.folder << " blinks in silence";
        }
        for (const std::string& name : figure.bones)
            EXPECT_GT(data->findBone(name), 0) << figure.folder << " " << name;
        EXPECT_GT(data->drawingOrder.size(), 3u) << figure.folder;
    }
    // The code starts the blows of these two 0.9 seconds in.
    for (const char* folder : {"defect", "watcher"})
        EXPECT_GT(platform::SkeletonJson(nullptr)
                      .readSkeletonData(files.internalFile("images/characters/" + std::string(folder) +
                                                           "/idle/skeleton.json"))
                      ->findAnimation("Hit")
                      ->length,
                  1.2f);
    engine::Engine::files = nullptr;
}

} // namespace
