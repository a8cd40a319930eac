#include "kit/Workshop.h"
#include "support/PlayerFolder.h"

#include <gtest/gtest.h>

namespace {

// Makes a bundle of one atlas. How many pages that has is known only when it is made.
void makeBundle(const support::PlayerFolder& folder) {
    bundle::Workshop workshop(folder.path, folder.path + "bundle");
    workshop.make({"a.atlas"}, "recipe", {[&] {
                      folder.write("bundle/a.atlas", "atlas");
                      folder.write("bundle/a.png", "page");
                      workshop.also("a.atlas", "a.png");
                  }});
    EXPECT_TRUE(workshop.finish());
}

TEST(Workshop, MakesAnewWhatWasDamaged) {
    const support::PlayerFolder folder;
    makeBundle(folder);
    const std::string list = folder.read("bundle/contents.txt");
    const std::pair<std::string, std::string> damages[] = {
        // a file, and what is left of it
        {"a.png", ""},
        {"contents.txt", ""},
        {"contents.txt", list.substr(0, list.find('\n') + 1)}, // names the atlas, and not its page
    };
    for (const auto& [file, left] : damages) {
        SCOPED_TRACE(file + ": " + left);
        folder.write("bundle/" + file, left);
        makeBundle(folder);
        EXPECT_EQ(folder.read("bundle/a.png"), "page");
        EXPECT_EQ(folder.read("bundle/contents.txt"), list);
    }
}

} // namespace
