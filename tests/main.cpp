#include "support/PlayerFolder.h"

#include <gtest/gtest.h>

// Newer versions of libdbus lose a kilobyte when they are asked for controllers.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }

int main(int argc, char** argv) {
    const support::PlayerFolder folder; // no test touches the files of who runs it
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
