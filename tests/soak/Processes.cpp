#include "Processes.h"

#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <map>
#include <memory>
#include <system_error>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

namespace soak {

namespace {

int checked(int result) {
    if (result < 0) throw std::system_error(errno, std::generic_category());
    return result;
}

// A file in memory, which a fork shares.
class Sheet {
public:
    Sheet() = default;
    Sheet(const Sheet&) = delete;
    ~Sheet() { close(file); }

    std::string read() const {
        std::string text(size_t(lseek(file, 0, SEEK_END)), 0);
        checked(int(pread(file, text.data(), text.size(), 0)));
        return text;
    }

    const int file = checked(memfd_create("soak", 0));
};

struct Child {
    explicit Child(int64_t number) : number(number) {}

    int64_t number;
    Sheet answer, output;
};

void limit(int resource, rlim_t most) {
    const rlimit both{most, most + 1};
    setrlimit(resource, &both);
}

[[noreturn]] void work(const Child& child, int seconds,
                       const std::function<std::string(int64_t)>& job) noexcept {
    for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(child.output.file, stream);
    limit(RLIMIT_CPU, rlim_t(seconds));
    limit(RLIMIT_CORE, 0);
    alarm(10 * unsigned(seconds));
#ifndef __SANITIZE_ADDRESS__
    limit(RLIMIT_DATA, rlim_t(3) << 30); // an endless loop must not take the machine's memory
#endif
    const std::string answer = job(child.number);
    checked(int(write(child.answer.file, answer.data(), answer.size())));
    std::fflush(stdout);
#ifdef __SANITIZE_ADDRESS__
    __lsan_do_leak_check();
#endif
    _exit(0); // not exit(): static objects are the parent's to clear away
}

std::string troubleOf(int status) {
    if (WIFEXITED(status))
        return WEXITSTATUS(status) == 0 ? "" : fmt::format("crashes: exit code {}", WEXITSTATUS(status));
    const int signal = WTERMSIG(status);
    return signal == SIGXCPU || signal == SIGALRM ? "hangs: its time is up"
                                                  : fmt::format("crashes: {}", strsignal(signal));
}

} // namespace

std::string outputOf(const std::function<void()>& deed) {
    const Sheet sheet;
    std::fflush(stdout);
    const int terminal = checked(dup(STDOUT_FILENO));
    dup2(sheet.file, STDOUT_FILENO);
    deed();
    std::fflush(stdout);
    dup2(terminal, STDOUT_FILENO);
    close(terminal);
    return sheet.read();
}

void Processes::run(int64_t first, int64_t last, const std::function<std::string(int64_t)>& job,
                    const std::function<void(int64_t, const Outcome&)>& whenDone) const {
    std::map<pid_t, std::unique_ptr<Child>> children;
    for (int64_t next = first; next <= last || !children.empty();) {
        if (next <= last && std::ssize(children) < atOnce) {
            auto child = std::make_unique<Child>(next++);
            std::fflush(stdout);
            const pid_t id = checked(fork());
            if (id == 0) work(*child, secondsForEach, job);
            children[id] = std::move(child);
            continue;
        }
        int status = 0;
        rusage used{};
        const auto ended = children.extract(checked(wait4(-1, &status, 0, &used)));
        const Child& child = *ended.mapped();
        const auto secondsOf = [](const timeval& time) {
            return double(time.tv_sec) + double(time.tv_usec) / 1e6;
        };
        whenDone(child.number, {child.answer.read(), child.output.read(), troubleOf(status),
                                secondsOf(used.ru_utime) + secondsOf(used.ru_stime)});
    }
}

} // namespace soak
