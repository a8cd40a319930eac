#pragma once
// Runs each job in a process of its own, several at a time. All are forks of the caller's process, so they
// start with what is loaded there, and whatever happens to one leaves the others alone.
#include <cstdint>
#include <functional>
#include <string>

namespace soak {

struct Outcome {
    std::string answer;  // of the job
    std::string output;  // all that it printed
    std::string trouble; // how its process ended, unless that was in order
    double seconds;      // of processor time
};

std::string outputOf(const std::function<void()>& deed); // all that it prints, in this process

struct Processes {
    int atOnce = 1;
    int secondsForEach = 60; // of processor time; one that only waits has ten times as long

    // No other thread may be running.
    void run(int64_t first, int64_t last, const std::function<std::string(int64_t)>& job,
             const std::function<void(int64_t, const Outcome&)>& whenDone) const;
};

} // namespace soak
