#pragma once
// Threads for what must not hold up a frame. An error that escapes a task is logged and ends only that task.
#include <functional>
#include <memory>

namespace compat {

class WorkerPool {
public:
    enum class State { SCHEDULED, RUNNING, FINISHED };

    // One started action. A task that was never started counts as finished.
    class Task {
    public:
        State state() const;
        bool isFinished() const { return state() == State::FINISHED; }
        void wait() const;

    private:
        friend class WorkerPool;
        struct Job;
        std::shared_ptr<Job> job;
    };

    // Runs the action on one of three threads and returns at once. If no thread can be started, the action
    // waits for one.
    static Task run(std::function<void()> action);
    // Runs the action on a thread kept for saving, so that slow services never hold up a save. If that thread
    // cannot be started, the action runs on the caller's.
    static Task runSave(std::function<void()> action);
    // Waits for all that was started and ends the threads. A later task starts them anew.
    static void finish();

private:
    struct Crew;
    static Crew& background();
    static Crew& saving();
};

} // namespace compat
