#include "support/PlayerFolder.h"

#include <gtest/gtest.h>

int main(int argc, char** argv) {
    const support::PlayerFolder folder; // no test touches the files of who runs it
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
