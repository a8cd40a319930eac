#include "compat/WorkerPool.h"

#include "compat/LogManager.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <queue>
#include <system_error>
#include <thread>
#include <utility>
#include <vector>

namespace compat {

struct WorkerPool::Task::Job {
    std::function<void()> action;
    std::atomic<State> state{State::SCHEDULED};

    void run() {
        state = State::RUNNING;
        try {
            action();
        } catch (const std::exception& error) {
            LogManager::obtainLogger().logErrorWithCause("A background task failed: ", error);
        }
        action = nullptr; // frees what the action holds before those who wait for it go on
        state = State::FINISHED;
        state.notify_all();
    }
};

WorkerPool::State WorkerPool::Task::state() const { return job ? job->state.load() : State::FINISHED; }

void WorkerPool::Task::wait() const {
    for (State now; (now = state()) != State::FINISHED;) job->state.wait(now);
}

struct WorkerPool::Crew {
    explicit Crew(size_t size) : size(size) {}
    ~Crew() { finish(); }

    Task add(std::function<void()> action) {
        Task task;
        task.job = std::make_shared<Task::Job>();
        task.job->action = std::move(action);
        std::lock_guard lock(mutex);
        jobs.push(task.job);
        if (threads.size() < size) addThread();
        wake.notify_one();
        return task;
    }

    // Runs the jobs on the caller's thread when no other could be started.
    void workWithoutThreads() {
        std::unique_lock lock(mutex);
        while (threads.empty() && !jobs.empty()) runNext(lock);
    }

    void finish() {
        std::unique_lock lock(mutex);
        closing = true;
        while (!threads.empty() || !jobs.empty()) { // a task may start others, and with them threads
            std::vector<std::thread> leaving = std::exchange(threads, {});
            lock.unlock();
            wake.notify_all();
            for (std::thread& thread : leaving) thread.join();
            workWithoutThreads();
            lock.lock();
        }
        closing = false;
    }

private:
    void addThread() {
        try {
            threads.emplace_back([this] { work(); });
        } catch (const std::system_error& error) {
            LogManager::obtainLogger().logErrorWithCause("No thread can be had: ", error);
        }
    }

    void work() {
        std::unique_lock lock(mutex);
        for (;;) {
            wake.wait(lock, [this] { return closing || !jobs.empty(); });
            if (jobs.empty()) return;
            runNext(lock);
        }
    }

    void runNext(std::unique_lock<std::mutex>& lock) {
        const auto job = std::move(jobs.front());
        jobs.pop();
        lock.unlock();
        job->run();
        lock.lock();
    }

    const size_t size;
    std::mutex mutex;
    std::condition_variable wake;
    std::queue<std::shared_ptr<Task::Job>> jobs;
    std::vector<std::thread> threads;
    bool closing = false;
};

WorkerPool::Crew& WorkerPool::background() {
    static Crew crew(3);
    return crew;
}

WorkerPool::Crew& WorkerPool::saving() {
    static Crew crew(1);
    return crew;
}

WorkerPool::Task WorkerPool::run(std::function<void()> action) { return background().add(std::move(action)); }

WorkerPool::Task WorkerPool::runSave(std::function<void()> action) {
    Task task = saving().add(std::move(action));
    saving().workWithoutThreads();
    return task;
}

void WorkerPool::finish() {
    background().finish();
    saving().finish();
    background().finish(); // waits for a synchronisation that a save has started
}

} // namespace compat
