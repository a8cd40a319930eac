#pragma once
// Runs each job in a process of its own, several at a time. All are forks of the caller's process, so they
// start with what is loaded there, and whatever happens to one leaves the others alone.
#include <cstdint>
#include <functional>
#include <string>

namespace soak {

struct Outcome {
    std::string answer;  // of the job
    std::string output;  // all that the job printed
    std::string trouble; // how the job's process failed; empty if it did not
    double seconds;      // of processor time
};

// Does the deed in this process and returns all that it prints.
std::string outputOf(const std::function<void()>& deed);

struct Processes {
    int atOnce = 1;
    // The most processor time that a job may take. One that only waits is ended after ten times as long.
    int secondsForEach = 60;

    // Forks and runs `job` for each number from `first` to `last`. No other thread may be running.
    void run(int64_t first, int64_t last, const std::function<std::string(int64_t)>& job,
             const std::function<void(int64_t, const Outcome&)>& whenDone) const;
};

} // namespace soak
