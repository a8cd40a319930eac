#include "support/PlayerFolder.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <csignal>
#include <iostream>
#include <utility>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace {

void tellFailuresOf(const testing::TestResult& result) {
    for (int i = 0; i < result.total_part_count(); ++i)
        if (const testing::TestPartResult& part = result.GetTestPartResult(i); part.failed())
            std::cout << part;
}

// A failure stands somewhere in thousands of lines that the game has logged, so all are told again at the end.
void tellFailures() {
    static bool areTold = false;
    if (std::exchange(areTold, true)) return;
    const testing::UnitTest& tests = *testing::UnitTest::GetInstance();
    tellFailuresOf(tests.ad_hoc_test_result());
    for (int i = 0; i < tests.total_test_suite_count(); ++i) {
        const testing::TestSuite& suite = *tests.GetTestSuite(i);
        tellFailuresOf(suite.ad_hoc_test_result());
        for (int j = 0; j < suite.total_test_count(); ++j) tellFailuresOf(*suite.GetTestInfo(j)->result());
    }
    std::cout.flush();
}

// A test often crashes over what it has found wrong just before.
void tellFailuresInACrashToo() {
#ifdef __SANITIZE_ADDRESS__
    __sanitizer_set_death_callback(tellFailures); // behind its own report
    const auto crashes = {SIGABRT};
#else
    const auto crashes = {SIGABRT, SIGSEGV, SIGFPE};
#endif
    for (const int crash : crashes)
        std::signal(crash, [](int signal) {
            std::signal(signal, SIG_DFL); // it crashes again when this returns
            alarm(5);                     // should the crash have left a lock behind
            tellFailures();
        });
}

} // namespace

// Newer ones lose a kilobyte when they are asked for controllers.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }

int main(int argc, char** argv) {
    const support::PlayerFolder folder;       // no test touches the files of who runs it
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0); // or Ctrl+C would only ask the game to close
    testing::InitGoogleTest(&argc, argv);
    tellFailuresInACrashToo();
    const int code = RUN_ALL_TESTS();
    tellFailures();
    return code;
}
