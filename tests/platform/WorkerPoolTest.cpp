#include "compat/WorkerPool.h"

#include <gtest/gtest.h>

#include <atomic>
#include <future>
#include <stdexcept>

using compat::WorkerPool;

namespace {

TEST(WorkerPool, ASaveGoesOnWhileAllWorkersAreBlocked) {
    std::promise<void> answer;
    const std::shared_future<void> service = answer.get_future().share();
    WorkerPool::Task blocked;
    for (int i = 0; i < 4; ++i) blocked = WorkerPool::run([service] { service.wait(); });
    WorkerPool::runSave([] {}).wait();
    EXPECT_EQ(blocked.state(), WorkerPool::State::SCHEDULED);
    answer.set_value();
    blocked.wait();
    EXPECT_TRUE(blocked.isFinished());
}

TEST(WorkerPool, FinishingRunsWhatTasksStartAndTheNextTaskStartsAnew) {
    std::atomic<int> done = 0;
    WorkerPool::run([&] { WorkerPool::runSave([&] { WorkerPool::run([&] { ++done; }); }); });
    WorkerPool::finish();
    EXPECT_EQ(done, 1);
    WorkerPool::run([&] { throw std::runtime_error("no answer"); }).wait();
    WorkerPool::run([&] { ++done; }).wait();
    EXPECT_EQ(done, 2);
}

} // namespace
