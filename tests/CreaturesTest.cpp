#include "platform/console/ConsoleFiles.h"
#include "platform/skeleton/SkeletonData.h"
#include "platform/skeleton/SkeletonJson.h"
#include "support/DrawingTest.h"

#include <filesystem>

namespace {

struct Creatures : support::DrawingTest {
    Creatures() { engine::Engine::files = &bundle; }
    std::shared_ptr<const platform::SkeletonData> read(const std::string& skeleton) {
        return platform::SkeletonJson(nullptr).readSkeletonData(bundle.internalFile(skeleton + ".json"));
    }
    platform::ConsoleFiles bundle;
};

// What the figures are asked to do in a fight is tried by EveryEncounter.
TEST_F(Creatures, EveryFigureOfTheBundleMoves) {
    namespace fs = std::filesystem;
    const fs::path root = platform::ConsoleFiles::findBundle();
    int figures = 0;
    for (const auto& entry : fs::recursive_directory_iterator(root / "images")) {
        fs::path file = entry.path();
        if (file.extension() != ".atlas" || !fs::exists(file.replace_extension(".json"))) continue;
        const auto data = read(fs::relative(file.replace_extension(), root));
        EXPECT_GT(data->drawingOrder.size(), 3u) << file;
        for (const platform::Animation& animation : data->animations)
            EXPECT_GT(animation.length, 0.2f) << file << " " << animation.name;
        ++figures;
    }
    EXPECT_GT(figures, 60);
}

TEST_F(Creatures, ClimbersAndSlimesCanDoWhatTheGameAsksOfThem) {
    // The game skips the first 0.9 seconds of the animation "Hit" of the last two climbers.
    for (const auto& [climber, length] :
         {std::pair("zezazuzi", 0.2f), {"vodIzuzav", 0.2f}, {"defect", 1.2f}, {"watcher", 1.2f}}) {
        const auto data = read(std::string("images/characters/") + climber + "/idle/skeleton");
        ASSERT_TRUE(data->findAnimation("Idle") && data->findAnimation("Hit")) << climber;
        EXPECT_GT(data->findAnimation("Hit")->length, length) << climber;
    }
    for (const char* mood : {"None", "Calm", "Wrath", "Divinity"})
        EXPECT_TRUE(read("images/characters/watcher/eye_anim/skeleton")->findAnimation(mood)) << mood;
    for (const char* slime : {"slimeL", "slimeM", "slimeS", "slimeAltS"})
        EXPECT_FALSE(read(std::string("images/monsters/theBottom/") + slime + "/skeleton")
                         ->animations[0]
                         .events.empty())
            << slime << " blinks in silence";
}

} // namespace
