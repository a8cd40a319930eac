#include "support/PlayerFolder.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

// A failure stands somewhere in the thousands of lines that the game logs, so it is told again behind them. It
// goes to stderr: a test that crashes may have captured stdout.
static void tellFailures() {
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    for (int i = 0; test && i < test->result()->total_part_count(); ++i)
        if (const testing::TestPartResult& part = test->result()->GetTestPartResult(i); part.failed())
            std::cerr << part;
}

struct FailuresLast final : testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { tellFailures(); }
};

// Newer versions of libdbus lose a kilobyte when they are asked for controllers, and newer ones of Mesa lose what
// belongs to a window that is still open at the end.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus\nleak:libEGL_mesa"; }

// AddressSanitizer would guess where a library keeps what belongs to a thread, and now and then look for leaks
// where there is no memory.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

int main(int argc, char** argv) {
    const support::PlayerFolder folder;       // keeps the tests away from the files of whoever runs them
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0); // or Ctrl+C would only ask the game to close
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FailuresLast);
#ifdef __SANITIZE_ADDRESS__
    __sanitizer_set_death_callback(tellFailures); // a test may crash over what it has just found wrong
#endif
    const int code = RUN_ALL_TESTS();
#ifdef __SANITIZE_ADDRESS__
    __sanitizer_set_death_callback(nullptr); // leaks are looked for when the list of tests is gone
#endif
    return code;
}
