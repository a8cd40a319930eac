#include "platform/host/Alert.h"

#include <condition_variable>
#include <mutex>

namespace platform {

namespace {
std::mutex oneAtATime, lock;
std::condition_variable changed;
const Alert* question = nullptr;
std::optional<size_t> chosen;
bool isWatched = false;
} // namespace

size_t Alert::ask() const {
    const std::lock_guard turn(oneAtATime);
    std::unique_lock guard(lock);
    question = this;
    chosen.reset();
    changed.wait(guard, [] { return chosen || !isWatched; });
    question = nullptr;
    return chosen.value_or(buttons.size() - 1);
}

std::optional<Alert> Alert::shown() {
    const std::lock_guard guard(lock);
    return question && !chosen ? std::optional(*question) : std::nullopt;
}

void Alert::answer(size_t button) {
    const std::lock_guard guard(lock);
    chosen = button;
    changed.notify_all();
}

void Alert::setCanBeShown(bool canBeShown) {
    const std::lock_guard guard(lock);
    isWatched = canBeShown;
    changed.notify_all();
}

} // namespace platform
