#pragma once
// A question of the machine's own, shown over the game. A background task asks and waits; the frame loop
// shows it and answers.
#include <optional>
#include <string>
#include <vector>

namespace platform {

struct Alert {
    std::string title, message;
    std::vector<std::string> buttons; // the last one cancels

    // Shows the question, and answers which button was chosen: the last one when there are no frames, or as
    // soon as they end. Never call it on the main thread.
    size_t ask() const;

    static std::optional<Alert> shown();
    static void answer(size_t button);
    static void setCanBeShown(bool canBeShown);
};

} // namespace platform
