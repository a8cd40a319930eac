#pragma once

namespace engine {
class ApplicationListener;
}

namespace platform {

class Launcher {
public:
    // Opens the window and plays the game in it until the player leaves. Answers the program's exit code.
    static int main(engine::ApplicationListener& game);
};

} // namespace platform
